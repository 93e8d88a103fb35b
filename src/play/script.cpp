/*
 * Turns the text of play scripts into lines of words and plays them. Names are resolved to script
 * files and levels first, then the text is parsed, and one shared loop hands each line to a
 * Player. That loop listens to the log while it plays, so a logged error fails the script even if
 * the player's moves succeeded. Failures inside the loop are thrown, and come out as a string with
 * file and line.
 */
#include "play/script.h"

#include <fstream>
#include <sstream>

#include "engine/assets/package.h"
#include "engine/log.h"
#include "play/game.h"
#include "play/player.h"
#include "play/watchdog.h"

namespace play {

namespace {

// Splits at white space; quotes keep a text with spaces together and are removed. A # starts a
// comment only where a word would begin, so "a#b" stays one word.
std::vector<std::string> SplitWords(const std::string& text) {
  std::vector<std::string> words;
  for (size_t i = 0; i < text.size();) {
    if (text[i] == '#') break;
    if (std::isspace((unsigned char)text[i])) {
      i++;
      continue;
    }
    bool isQuoted = text[i] == '"';
    size_t begin = i + isQuoted, end = isQuoted ? text.find('"', begin) : text.find_first_of(" \t\r", begin);
    // Without a closing quote, `end` is npos, and the word reaches to the end of the text.
    end = std::min(end, text.size());
    words.push_back(text.substr(begin, end - begin));
    i = end + isQuoted;
  }
  return words;
}

constexpr Seconds afterwards = 0.5s;  // errors that follow soon after the last line count, too

std::string PlayLines(const Script& script, Hand& hand, const BeforeLine& beforeLine, bool startsLevel) {
  const Watchdog watchdog(script.name.empty() ? script.file : script.name);
  std::string error;
  ListenToLog([&](LogLevel level, const std::string& text) {
    // Only the first error is kept, as later ones are often its consequences.
    if (level == LogLevel::Error && error.empty()) error = text;
    return level >= LogLevel::Warning;
  });
  // If the level doesn't start, the failure names the script's first line, but "the beginning" as
  // its text.
  int number = script.lines.empty() ? 1 : script.lines[0].number;
  std::string text = "the beginning";
  try {
    if (script.lines.empty()) throw Player::Failure{"the play script is missing or empty"};
    if (startsLevel && !Start(script.name)) throw Player::Failure{"the level doesn't start"};
    Player player(script, hand);
    for (const Line& line : script.lines) {
      number = line.number, text = line.text;
      if (beforeLine) beforeLine(line);
      player.Do(line);
      // Must come before the check for errors, or late ones would be missed.
      if (&line == &script.lines.back()) hand.Wait(afterwards);
      if (!error.empty()) throw Player::Failure{"an error was logged: " + error};
      if (std::string sound = StraySound(); !sound.empty())
        throw Player::Failure{"the looping sound " + sound + " doesn't stop"};
    }
  } catch (const Player::Failure& failure) {
    // The listener refers to the local `error`, so it must be removed on both ways out.
    ListenToLog({});
    return script.file + ":" + std::to_string(number) + ": " + text + ": " + failure.message;
  }
  ListenToLog({});
  return {};
}

}  // namespace

// An empty script counts as one that begins by itself.
bool BeginsByItself(const Script& script) {
  const std::string& first = script.lines.empty() ? "" : script.lines[0].words[0];
  return first != "category" && first != "open" && first != "restart";
}

std::string FindScript(const std::string& name) {
  if (name.ends_with(".play")) return name;
  auto found = AllScripts().find(name);
  return found == AllScripts().end() ? name + ".play" : found->second;
}

const std::map<std::string, std::string>& AllScripts() {
  static const auto scripts = [] {
    std::map<std::string, std::string> all;
    // Written by the build: searching the source tree in each test would take longer than most plays.
    std::ifstream list(LIST_OF_SCRIPTS);
    // If two files have the same name, the first in the list wins.
    for (std::string file; std::getline(list, file);) all.emplace(inside::NameIn(file), file);
    return all;
  }();
  return scripts;
}

Script ReadScript(const std::string& file) {
  // A file that can't be read gives a script without lines, which fails only when it is played.
  Script script = ScriptFrom((std::ostringstream() << std::ifstream(file).rdbuf()).str(), file);
  script.name = inside::NameIn(file);
  return script;
}

Script ScriptFrom(const std::string& lines, const std::string& origin) {
  Script script{.file = origin};
  std::istringstream in(lines);
  int number = 0;
  for (std::string text; std::getline(in, text);) {
    number++;
    std::vector<std::string> words = SplitWords(text);
    // Blank lines and comments are dropped but counted, so every line kept has at least one word
    // and its number in the file.
    if (!words.empty()) script.lines.push_back({number, text.substr(0, text.find(" #")), words});
  }
  return script;
}

Script ReadScriptOf(const std::string& name) {
  if (name.ends_with(".play") || AllScripts().contains(name)) return ReadScript(FindScript(name));
  std::string level = LevelNamed(name);
  // The name is set again below, because a script borrowed from the scene would otherwise start
  // under its own name.
  Script script = ReadScript(FindScript(AllScripts().contains(level) ? level : SceneOf(level)));
  script.name = level;
  return script;
}

std::string LevelNamed(const std::string& name) {
  if (LevelOfScene(name) == name) return name;
  // The map is sorted, so among several levels with scripts the alphabetically first is taken.
  for (const auto& [level, file] : AllScripts())
    if (level != name && SceneOf(level) == name) return level;
  return LevelOfScene(name).empty() ? name : LevelOfScene(name);
}

bool Begin(const std::string& name) {
  if (!LevelOfScene(name).empty() || inside::IsInPackage(name + ".scene")) return Start(LevelNamed(name));
  Script script = ReadScriptOf(name);
  if (BeginsByItself(script)) return Start(script.name);
  // Only the line that says what to start is played, such as "category WaterSort 2". There is one,
  // since an empty script has returned above.
  script.lines.resize(1);
  Hand hand([] {});
  std::string failure = Play(script, hand);
  if (!failure.empty()) LogError(failure);
  return failure.empty();
}

std::string Play(const Script& script, Hand& hand, BeforeLine beforeLine) {
  // A script without a name goes on in the running level, and one that begins with "open" does its
  // own start.
  return PlayLines(script, hand, beforeLine, !script.name.empty() && BeginsByItself(script));
}

std::string PlayOn(const Script& script, Hand& hand) { return PlayLines(script, hand, {}, false); }

}  // namespace play
