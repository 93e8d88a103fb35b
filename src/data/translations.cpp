#include "data/translations.h"

std::string Translate(std::string_view english) { return std::string(english); }
