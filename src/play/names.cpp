/*
 * Finds out why a name from the command line can't be used. The checks run from files to the level
 * table, and the first that applies decides; an empty result means that nothing is wrong. A name
 * that none of them recognizes is compared with the known names by edit distance, to propose
 * similar ones.
 */
#include "play/names.h"

#include <filesystem>
#include <numeric>
#include <set>

#include "engine/assets/package.h"
#include "play/game.h"
#include "play/script.h"

namespace play {

namespace {

namespace fs = std::filesystem;

constexpr size_t mostSlips = 2, mostProposed = 6;

// The names of all scripts and scenes, and of the levels that are played in the scenes
std::set<std::string> AllNames() {
  std::set<std::string> names;
  for (const auto& [name, file] : AllScripts()) names.insert({name, LevelNamed(name)});
  for (const auto& entry : fs::directory_iterator(inside::PackageFolder()))
    if (entry.path().extension() == ".scene") names.insert(entry.path().stem());
  return names;
}

std::string InSmallLetters(std::string text) {
  for (char& letter : text) letter = char(std::tolower((unsigned char)letter));
  return text;
}

// The edit distance: how many letters are wrong, missing or too many
size_t Slips(const std::string& typed, const std::string& name) {
  // Keeps a single row of the distance table: row[i] is the distance from the letters typed so far
  // to the first i letters of the name. Before the first letter, that is i.
  std::vector<size_t> row(name.size() + 1);
  std::iota(row.begin(), row.end(), 0);
  for (char letter : typed) {
    // Saves the upper left neighbour, which the loop overwrites. For "cat" and "cart", the last
    // entry goes from 4 to 3, 2 and 1, so there is one slip.
    size_t before = row[0]++;
    for (size_t i = 1; i < row.size(); i++)
      before = std::exchange(row[i], std::min({row[i] + 1, row[i - 1] + 1, before + (letter != name[i - 1])}));
  }
  return row.back();
}

// Similar names as "A, B, C", the most similar first
std::string NamesLike(const std::string& typed) {
  // Sorted by slips; names with equally many stay in alphabetical order, as the set delivers them.
  std::multimap<size_t, std::string> near;
  for (const std::string& name : AllNames()) {
    std::string a = InSmallLetters(typed), b = InSmallLetters(name);
    // A typed part of a name counts too, however many letters are missing.
    if (size_t slips = Slips(a, b); slips <= mostSlips || b.find(a) != b.npos) near.emplace(slips, name);
  }
  while (near.size() > mostProposed) near.erase(std::prev(near.end()));
  std::string list;
  for (const auto& [slips, name] : near) list += (list.empty() ? "" : ", ") + name;
  return list;
}

}  // namespace

std::string WhatIsWrongWith(const std::string& name, bool needsScript) {
  if (name.ends_with(".play")) return fs::exists(name) ? "" : "The file " + name + " doesn't exist.";
  if (fs::exists(ReadScriptOf(name).file)) return "";
  std::string scene = SceneOf(name);
  if (inside::IsInPackage(scene + ".scene"))
    return needsScript ? name + " has no play script yet: add " + name + ".play beside " + scene + ".svg." : "";
  if (!LevelOfScene(name).empty())
    return name + " is in the level table, but its picture " + scene + ".svg is missing.";
  std::string like = NamesLike(name);
  return "Unknown level, scene or play script \"" + name + "\". " +
         (like.empty() ? "The levels are listed in content/tables/CalmoGame_Level.json."
                       : "Did you mean " + like + "?");
}

}  // namespace play
