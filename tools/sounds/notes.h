// Music, and other sounds made of many notes.
#ifndef SOUNDS_NOTES_H
#define SOUNDS_NOTES_H

#include <string_view>

#include "words.h"

namespace sounds {

// Converts a note such as "C4" or "Bb3" to Hz; 0 if it isn't a note.
float PitchOf(std::string_view note);

// Plays notes of `seconds` each, such as "C4 E4+G4 - . | c5": "+" makes a chord, "-" extends the note before, "." is a
// rest, lower-case notes are soft, and "|" is ignored. The instrument is a recipe with the parameters pitch and length.
Sound Play(const Instrument&, float seconds, const std::string& notes);

// Plays the notes of each chord in an order such as "1 3 2+4 .", where 1 is the chord's first note. Numbers beyond its
// last note continue an octave higher. The whole order takes `seconds`, and is repeated in longer chords.
Sound Arpeggio(const Instrument&, float seconds, const std::string& chords, const std::string& order);

// Many short sounds at random times, like rain, with pitches from `lowest` to `highest`. The instrument is a recipe
// with the parameter pitch.
Sound Scatter(const Instrument&, float length, float perSecond, float lowest, float highest);

}  // namespace sounds
#endif
