// Music, and other things that are many small sounds.
#ifndef SOUNDS_NOTES_H
#define SOUNDS_NOTES_H

#include <string_view>

#include "words.h"

namespace sounds {

// "C4" or "Bb3" in Hz; 0 if it is no note.
float PitchOf(std::string_view note);

// Notes of so many seconds each: "C4 E4+G4 - . | c5". "-" holds the one before, "." is a rest, small letters are soft,
// and "|" is only for the eye. The instrument is a recipe that needs a pitch and a length.
Sound Play(const Instrument&, float seconds, const std::string& notes);

// The same, but each chord is broken: "1 3 2+4 ." are its notes from the first on, which go on an octave higher.
Sound Arpeggio(const Instrument&, float seconds, const std::string& chords, const std::string& order);

// A rain of small sounds with pitches between two. The recipe needs a pitch.
Sound Scatter(const Instrument&, float length, float perSecond, float lowest, float highest);

}  // namespace sounds
#endif
