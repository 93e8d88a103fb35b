// All texts are written in English; this gives them in the player's language.
#ifndef DATA_TRANSLATIONS_H
#define DATA_TRANSLATIONS_H

#include <string>
#include <string_view>

// The text itself if it is not known. "_N_" in it stands for a number: whoever shows the text puts that in afterwards.
std::string Translate(std::string_view english);

#endif
