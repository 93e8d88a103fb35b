/*
 * Turns written notes into a sound by playing an instrument for single notes and mixing the
 * results. Play and Arpeggio read their text into beats, each a chord with a start and a length,
 * and Perform mixes these. Arpeggio first replaces each chord with a sequence of its notes.
 * Scatter needs no text and mixes random pitches at random times.
 */
#include "notes.h"

#include <cmath>
#include <sstream>

#include "synth.h"

namespace sounds {

namespace {

// The pitch is in Hz; a strength of 1 is full volume.
struct Note {
  float pitch, strength;
};
using Chord = std::vector<Note>;  // empty: a rest
// Times are in the unit given to ReadBeats: seconds, or words when Arpeggio measures its order.
struct Beat {
  Chord chord;
  float at, length;
};

std::vector<std::string> Split(const std::string& text, char end) {
  std::vector<std::string> parts;
  std::istringstream in(text);
  for (std::string part; std::getline(in, part, end);) parts.push_back(part);
  return parts;
}

// A small first letter means a soft note: "c4+E4" is a soft C with a full E. Only that letter is
// capitalized for PitchOf, so the sign for flat survives: "bb3" becomes "Bb3".
Chord ReadChord(const std::string& word) {
  constexpr float soft = 0.55f;
  Chord chord;
  if (word == ".") return chord;
  for (const std::string& note : Split(word, '+')) {
    bool isSoft = std::islower(note[0]);
    std::string name = note;
    name[0] = char(std::toupper(name[0]));
    float pitch = PitchOf(name);
    if (pitch == 0) throw std::runtime_error("unknown note \"" + note + "\"");
    chord.push_back({pitch, isSoft ? soft : 1});
  }
  return chord;
}

// Converts each word with `read`. Each word lasts `seconds`.
template <class Read> std::vector<Beat> ReadBeats(const std::string& text, float seconds, Read read) {
  // "-" prolongs the beat before it and "|" takes no time: at 0.5 seconds, "C4 - | E4" gives C4
  // from 0 to 1 and E4 from 1 to 1.5. A rest is a beat too, so "-" after "." prolongs the rest. A
  // "-" at the very start just passes time.
  std::vector<Beat> beats;
  std::istringstream words(text);
  float at = 0;
  for (std::string word; words >> word;) {
    if (word == "|") continue;
    if (word != "-") beats.push_back({read(word), at, seconds});
    else if (!beats.empty()) beats.back().length += seconds;
    at += seconds;
  }
  return beats;
}

// Varies the times and strengths of the notes a little, like a human player.
Sound Perform(const Instrument& instrument, const std::vector<Beat>& beats) {
  constexpr float spread = 0.009f, late = 0.008f;
  // Sounds already made, by pitch and length in milliseconds. Rounding lets lengths that differ
  // only by float errors share a sound.
  std::map<std::pair<float, float>, Sound> known;
  Sound all;
  for (const Beat& beat : beats) {
    float at = beat.at + late * Random();
    for (const Note& note : beat.chord) {
      Sound& sound = known[{note.pitch, std::round(beat.length * 1000)}];
      if (sound.Length() == 0) sound = instrument({note.pitch, beat.length});
      Add(all, sound, Samples(at), note.strength * (0.85f + 0.15f * Random()));
      // The delays add up, so the notes of a chord start one after another.
      at += spread * Random();
    }
  }
  return all;
}

}  // namespace

// Returns the pitch in Hz, or 0 if the note is malformed. A letter's position in `names` is its
// distance from C in half tones, with spaces for the black keys. A4 gives 9 - 9 + 0 = 0, hence 440
// Hz; C5 gives 0 - 9 + 12 = 3, hence about 523 Hz.
float PitchOf(std::string_view note) {
  constexpr std::string_view names = "C D EF G A B";
  size_t half = note.empty() ? names.npos : names.find(note[0]);
  if (half == names.npos || note[0] == ' ') return 0;
  note.remove_prefix(1);
  int change = note.starts_with('#') ? 1 : note.starts_with('b') ? -1 : 0;
  if (change) note.remove_prefix(1);
  if (note.size() != 1 || !std::isdigit(note[0])) return 0;
  return 440 * std::exp2(float(int(half) + change - 9 + 12 * (note[0] - '4')) / 12);
}

Sound Play(const Instrument& instrument, float seconds, const std::string& notes) {
  return Perform(instrument, ReadBeats(notes, seconds, ReadChord));
}

Sound Arpeggio(const Instrument& instrument, float seconds, const std::string& chords, const std::string& order) {
  constexpr float light = 0.75f;  // strength of all notes but the first of a chord
  std::vector<Beat> beats;
  for (const Beat& whole : ReadBeats(chords, seconds, ReadChord)) {
    // A rest has no notes to choose from, and the modulo in Choose would divide by zero. Its time
    // still passes, since later beats hold their own start.
    if (whole.chord.empty()) continue;
    // Read once with a length of 1 just to measure the order: "1 2 - 3" takes 4 words, so each
    // step is a quarter of `seconds`.
    auto count = ReadBeats(order, 1, [](const std::string&) { return Chord(); });
    float step = seconds / (count.back().at + count.back().length);
    auto Choose = [&](const std::string& word) {
      Chord chosen;
      if (word == ".") return chosen;
      for (const std::string& number : Split(word, '+')) {
        size_t index = std::stoul(number) - 1, size = whole.chord.size();
        // Numbers beyond the chord continue in higher octaves: with three notes, "5" has index 4,
        // which is the second note one octave up.
        Note note = whole.chord[index % size];
        note.pitch *= std::exp2(float(index / size));
        chosen.push_back(note);
      }
      return chosen;
    };
    // A prolonged chord repeats the order. Subtracting half a step keeps rounding errors from
    // starting one round too many.
    for (float begin = 0; begin < whole.length - step / 2; begin += seconds)
      for (Beat beat : ReadBeats(order, step, Choose)) {
        // Must precede the shift below, while `at` still counts from the start of the round.
        for (Note& note : beat.chord) note.strength *= beat.at > 0 ? light : 1;
        beat.at += whole.at + begin;
        beats.push_back(beat);
      }
  }
  return Perform(instrument, beats);
}

Sound Scatter(const Instrument& instrument, float length, float perSecond, float lowest, float highest) {
  // The instrument plays only 16 notes, which are then reused. Each lies in its own sixteenth of
  // the range, measured in octaves, so low and high pitches are equally covered.
  constexpr int kinds = 16;
  std::vector<Sound> some;
  for (int i = 0; i < kinds; i++)
    some.push_back(instrument({lowest * std::pow(highest / lowest, (float(i) + Random()) / kinds)}));
  Sound all{Wave(Samples(length))};
  for (float at = 0;;) {
    // Exponentially distributed gaps, as between independent random events, with a mean of 1 /
    // perSecond: 0.05 seconds for 20.
    at -= std::log(1 - Random()) / perSecond;
    if (at >= length) return all;
    // Squaring makes loud notes rarer: 0.5 becomes 0.25.
    float strength = Random();
    Add(all, some[size_t(Random() * kinds) % kinds], Samples(at), strength * strength);
  }
}

}  // namespace sounds
