#include "play/rough_play.h"

#include <iostream>
#include <random>
#include <set>
#include <span>

namespace play {

namespace {

using Lines = std::vector<Line>;

constexpr int gesturesBetween = 120, gesturesAlone = 240;  // in all: between the lines of a script, and without it
constexpr int fewestAtOnce = 8;
constexpr int triesAfterwards = 4;  // to undo what they have done: what lies on top has to go first

bool Says(const Line& line, std::string_view verb) { return line.words[0] == verb; }

Line Fumbling(const Line& before, int gestures, std::mt19937& chance) {
  return {before.number, "random fingers", {"fumble", std::to_string(gestures), std::to_string(chance() % 1000000)}};
}

Line IfPossible(Line line) {
  line.mayFail = true;
  return line;
}

Lines BrokenOff(std::span<const Line> course, std::mt19937& chance) {
  std::set<std::string> named;
  for (const Line& line : course)
    if (!Says(line, "pick")) named.insert(line.words.begin() + 1, line.words.end());  // those are kinds, not things
  named.erase("times");  // at the end of a line that would repeat it
  size_t played = chance() % (course.size() / 2 + 1);
  Lines lines(course.begin(), course.begin() + played);
  for (int i = 0; i < gesturesAlone; i += fewestAtOnce) {
    std::vector<std::string>& words = lines.emplace_back(Fumbling(course[played], fewestAtOnce, chance)).words;
    words.insert(words.end(), named.begin(), named.end());
  }
  return lines;
}

Lines Disturbed(std::span<const Line> course, std::mt19937& chance) {
  Lines lines;
  for (const Line& line : course) {
    lines.push_back(Fumbling(line, std::max(fewestAtOnce, gesturesBetween / int(course.size())), chance));
    lines.push_back(IfPossible(line));
  }
  for (int tries = 0; tries < triesAfterwards; tries++)
    for (const Line& line : course) lines.push_back(IfPossible(line));
  lines.back().mayFail = false;
  return lines;
}

Script WithRandomFingers(Script script, unsigned seed) {
  std::mt19937 chance(seed);
  auto won = std::ranges::find_if(script.lines, [](const Line& line) { return Says(line, "won"); });
  if (won == script.lines.end()) return LogError("Random fingers need a script that wins a level"), Script{script.file};
  auto first = script.lines.begin() + (BeginsByItself(script) ? 0 : 1);
  std::span<const Line> course(first, won + 1);
  bool isOnlyFromStart = std::ranges::any_of(course, [](const Line& line) { return Says(line, "only"); });
  Lines rough = isOnlyFromStart ? BrokenOff(course, chance) : Disturbed(course, chance);
  rough.insert(rough.begin(), script.lines.begin(), first);
  script.lines = std::move(rough);
  return script;
}

}  // namespace

Script ScriptFor(const Options& options) {
  Script script = ReadScriptOf(options.name);
  if (!options.fingers) return script;
  std::cerr << "To see these random fingers: ./play sheet " << options.name << " --fingers " << *options.fingers
            << " --screen " << options.screen.x << "x" << options.screen.y << "\n";
  return WithRandomFingers(script, *options.fingers);
}

}  // namespace play
