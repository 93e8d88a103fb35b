/*
 * Filters the levels of a collection by the play scripts that exist. KeepPlayable parses both
 * tables and copies the rows that pass HasScript into a new list, in their old order; the rest of
 * the collection stays. HasScript relies on SceneOf to resolve which scene a level plays in.
 */
#include "collection.h"

#include <algorithm>
#include <stdexcept>

#include "engine/store/json.h"

namespace content {
namespace {

using engine::Json;

Json Parse(std::string_view text, std::string_view file, Json::Comments comments) {
  std::string message;
  std::optional<Json> json = Json::Parse(text, file, message, comments);
  if (!json) throw std::runtime_error(message);
  return *json;
}

std::string Word(const Json* row, std::string_view name) {
  const Json* said = row ? row->Find(name) : nullptr;
  return said && said->Text() ? *said->Text() : "";
}

// A row's own "scene" wins, else "like" leads to another row, and a level with neither is its own
// scene. If B is like A and A has the scene "Hall", B gets "Hall". The links mustn't form a
// circle, or this wouldn't end.
std::string SceneOf(const Json& rows, const std::string& level) {
  std::string scene = Word(rows.Find(level), "scene"), like = Word(rows.Find(level), "like");
  if (!scene.empty()) return scene;
  return like.empty() ? level : SceneOf(rows, like);
}

bool HasScript(const Json& rows, const std::string& level, const std::set<std::string>& scripts) {
  std::string scene = SceneOf(rows, level);
  auto playsThere = [&](const Json::Member& row) { return SceneOf(rows, row.name) == scene; };
  return scripts.contains(level) ||
         (scripts.contains(scene) && std::ranges::count_if(rows.AllMembers(), playsThere) == 1);
}

}  // namespace

std::string KeepPlayable(std::string_view collection, std::string_view levelTable,
                         const std::set<std::string>& scripts) {
  Json list = Parse(collection, collectionFile, Json::Comments::Allowed);
  const Json rows = Parse(levelTable, levelTableFile, Json::Comments::Allowed)["levels"];
  Json playable = Json::List();
  for (const Json& level : list["Levels"].Items()) {
    std::string id = Word(&level, "levelId");
    // Must come before HasScript, which counts the level's own row: a count of 1 means that no
    // other level shares the scene.
    if (!rows.Find(id)) throw std::runtime_error(level.Where() + ": \"" + id + "\" has no row in " + levelTableFile);
    if (HasScript(rows, id, scripts)) playable.Add(level);
  }
  list["Levels"] = playable;
  return list.ToText();
}

}  // namespace content
