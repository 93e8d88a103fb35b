#include "play/rough_play.h"

#include <iostream>
#include <span>

namespace play {

namespace {

using Lines = std::vector<Line>;

constexpr int gesturesBetween = 40;  // random gestures of the second hand in total, spread over the lines of the script
// Runs of the script after the second hand has left. One may not be enough, as nodes that this hand has put on top must
// be moved away first.
constexpr int triesAfterwards = 4;
constexpr int triesAnew = 2;  // runs of the script after the final restart: a pile may fall differently

bool Says(const Line& line, std::string_view verb) { return line.words[0] == verb; }

Line Beside(const Line& line, std::vector<std::string> words) { return {line.number, "a second hand", words}; }

// Returns the lines for `tries` runs of the script. Only the last line, "won", must succeed.
Lines InSeveralTries(std::span<const Line> course, int tries) {
  Lines lines;
  for (; tries > 0; tries--) lines.insert(lines.end(), course.begin(), course.end());
  for (Line& line : lines) line.mayFail = &line != &lines.back();
  return lines;
}

Lines MeddledWith(std::span<const Line> course, unsigned seed, bool isOnlyFromStart) {
  const int gestures = std::max(1, gesturesBetween / int(course.size()));
  std::vector<std::string> meddle{"meddle", std::to_string(seed), std::to_string(gestures)};
  // After the second hand has left, the script is repeated, to show that nothing needed was lost. A script that only
  // works from the start can't be repeated. Instead, all nodes that are within reach now must stay there.
  if (isOnlyFromStart) meddle.insert(meddle.end(), {"within", "reach"});
  Lines lines;
  for (const Line& line : course) {
    lines.push_back(Beside(line, meddle));
    lines.push_back(line);
    lines.back().mayFail = true;
  }
  return lines;
}

// Whether the line may fail because the finger stayed down after the previous line: the tool may have completed this
// step already, and what the line looks for may be gone.
bool CanBeOverEarly(const Line& line) {
  return std::ranges::any_of(std::array{"drag", "rub", "see", "gone"},
                             [&](const char* verb) { return Says(line, verb); });
}

// Returns the lines for one run of the script without pauses. Each move must count at once, as players give up if they
// have to repeat moves. `how` is the argument of "hurry", and an index of `hows`.
Lines InHurry(std::span<const Line> course, int how) {
  constexpr const char* hows[] = {" (in a hurry)", " (in a hurry, held by the rim, the finger on the place)",
                                  " (in a hurry, the finger stays down after a tool)"};
  // Single lines may fail: a quick finger may undo a mistake that the script makes on purpose
  Lines lines = InSeveralTries(course, 1);
  for (Line& line : lines) {
    line.text += hows[how];
    if (how == 2) line.mayFail &= CanBeOverEarly(line);
  }
  lines.insert(lines.begin(), Beside(course.front(), {"hurry", std::to_string(how)}));
  lines.push_back(Beside(course.back(), {"replay"}));
  return lines;
}

Lines WithSecondHand(std::span<const Line> course, unsigned seed) {
  const bool isOnlyFromStart = std::ranges::any_of(course, [](const Line& line) { return Says(line, "only"); });
  Lines lines = InHurry(course, seed % 4 >= 2 ? 1 : seed % 4 == 0 ? 2 : 0);
  auto add = [&](const Lines& more) { lines.insert(lines.end(), more.begin(), more.end()); };
  add(MeddledWith(course, seed, isOnlyFromStart));
  add({Beside(course.back(), {"alone"})});
  if (!isOnlyFromStart) add(InSeveralTries(course, triesAfterwards));
  add({Beside(course.back(), {"replay"})});
  add(InSeveralTries(course, triesAnew));
  return lines;
}

Script WithSecondHand(Script script, unsigned seed) {
  auto won = std::ranges::find_if(script.lines, [](const Line& line) { return Says(line, "won"); });
  if (won == script.lines.end())
    return LogError("--fingers needs a play script with the line \"won\""), Script{script.file};
  auto first = script.lines.begin() + (BeginsByItself(script) ? 0 : 1);
  Lines meddled = WithSecondHand({first, won + 1}, seed);
  meddled.insert(meddled.begin(), script.lines.begin(), first);
  script.lines = std::move(meddled);
  return script;
}

}  // namespace

Script ScriptFor(const Options& options) {
  Script script = ReadScriptOf(options.name);
  if (!options.fingers) return script;
  std::cerr << "To see this run: ./play sheet " << options.name << " --fingers " << *options.fingers << " --screen "
            << options.screen.x << "x" << options.screen.y << "\n";
  return WithSecondHand(script, *options.fingers);
}

}  // namespace play
