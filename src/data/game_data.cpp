/*
 * Turns the JSON text of level lists into tables that the game reads. A Bind function parses the
 * text, drops entries that this version can't use, has a list from the server checked as a whole,
 * and then puts the result in place in one step, so a refused list leaves the old table as it was.
 * A table can also wait: BindOnFirstUse stores a function that fills it, and the first read runs
 * that function. Rows of the item CSV files and of LevelTable.json are loaded once, on first use,
 * and aren't replaced.
 */
#include "data/game_data.h"

#include <algorithm>
#include <list>
#include <numeric>
#include <set>
#include <utility>

#include "data/global.h"
#include "data/lists.h"
#include "data/playable.h"
#include "data/user_data.h"
#include "engine/random.h"
#include "engine/store/formats.h"
#include "foundation/res_manager.h"
#include "foundation/str.h"
#include "foundation/texts.h"

namespace {

using namespace GameData;

// Functions that fill a list when it is first read, by the list's name
std::map<std::string, std::function<void()>> late;

// A table that keeps its older versions, since references to them may still be in use. There are never more than a few
// versions.
template <class T> class Table {
 public:
  explicit Table(std::string list) : list_(std::move(list)) {}
  // Runs the waiting fill function, if there is one. It is taken out of the map first, so it runs
  // once even if it fails, and it can read this table itself without starting again. After a
  // failure, the newest version that was there before is returned.
  const T& operator*() const {
    if (auto found = late.extract(list_)) found.mapped()();
    return versions_.back();
  }
  // A fill function that is still waiting is dropped. Otherwise the first read would run it and
  // put its list on top of this one.
  void Replace(T fresh) { late.erase(list_), versions_.push_back(std::move(fresh)); }

 private:
  const std::string list_;
  // Starts with one empty version, so that back() is valid before a list has been bound. A
  // std::list doesn't move its elements when it grows, which keeps older references valid; a
  // vector would break them.
  std::list<T> versions_ = std::list<T>(1);
};
template <class T> using List = Table<std::vector<T>>;

List<GameCategory> categories("GameCategoryList");
List<CalmoGameLevel> calmoGameLevels("CalmoGame_Level");
std::map<std::string, CalmoGameLevel> calmoGameLevelsById;
// Has the same list name as calmoGameLevels, because BindCalmoGameData fills both: whichever is
// read first runs the one waiting function.
List<std::string> vaseCollection("CalmoGame_Level");
List<WaterSortLevel> waterSortLevels("WaterSort_Level");
List<RiseUpLevel> riseUpLevels("RiseUp_Level");
List<std::string> oneLineLevels("Dot_Level"), dominoLevels("Domino_Level"), tapAwayLevels("TapAway_Level"),
    polySphereLevels("PolySphere_Level"), jigsawLevels("Jigsaw_Level"), paperFoldLevels("PaperFold_Level");
// The boards of tap-away share their list name with tapAwayLevels in the same way, so the ids and
// the boards come from one text.
Table<Json> dotPositions("Dot_Pos"), tapAwayJson("TapAway_Level");
Table<TripleMatch> tripleMatch("TripleMatch_Level");
std::set<std::pair<std::string, std::string>> noBannerLevels;  // category and level id

struct NoBannerLevelInfo {
  std::string CategoryName, LevelID;
  RECORD(CategoryName, LevelID)
};

// Logs only a warning if the text is invalid, since it may come from the server.
std::optional<Json> Parse(std::string_view text, std::string_view table) {
  std::string message;
  std::optional<Json> json = Json::Parse(text, table, message, Json::Comments::Allowed);
  if (!json) LogWarning("Can't read a table: " + message);
  return json;
}

// Ids are used in file names and in comma-separated lists, so only some characters are allowed.
bool IsPlain(std::string_view id) {
  auto fits = [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-' || c == '.'; };
  // An empty id passes, since it has no character to reject; IsId is for ids that must not be
  // empty. "level-1.5" fits, but "a/b" and "a..b" don't, so an id can't lead to another folder
  // when it is put into a path.
  bool isPlain = std::ranges::all_of(id, fits) && id.find("..") == id.npos;
  if (!isPlain) LogWarning("Invalid id \"" + std::string(id) + "\"");
  return isPlain;
}
bool IsId(std::string_view text) { return !text.empty() && IsPlain(text); }

// Reads a list: the given member of the JSON, or all of it if `member` is empty.
template <class T>
std::optional<std::vector<T>> ReadList(const std::optional<Json>& json, std::string_view table,
                                       std::string_view member = "") {
  // Points into `json`, which must therefore outlive the loop below. It is null if the text
  // couldn't be parsed or the member is missing.
  const Json* items = json && !member.empty() ? json->Find(member) : json ? &*json : nullptr;
  if (!items || !items->IsList()) {
    LogWarning("Expected a list in the table " + std::string(table));
    return std::nullopt;
  }
  std::vector<T> list;
  for (const Json& item : items->Items()) {
    T entry;
    // A null becomes a default entry instead of being dropped, so that the caller can decide
    // whether it keeps its place in the order. An invalid entry is skipped, and the rest of the
    // list is still used.
    if (item.IsNull() || FromJson(item, entry)) list.push_back(std::move(entry));
    else LogWarning(item.Where() + ": invalid entry");
  }
  return list;
}

template <class T>
std::optional<std::vector<T>> ReadList(std::string_view text, std::string_view table, std::string_view member = "") {
  return ReadList<T>(Parse(text, table), table, member);
}

// Replaces a table. A list from the server must be playable.
template <class T> bool Use(List<T>& table, std::vector<T> list, std::string_view name, From from) {
  // Comes before the table is touched, so that the game goes on with its present list after a
  // refusal. Lists from the package skip this check.
  if (from == From::Server && !IsWellFormed(list)) return false;
  Log(std::string(name) + ".Count = " + std::to_string(list.size()));
  table.Replace(std::move(list));
  return true;
}

// Returns `isThere`, and logs if it is false: a list from the server may contain levels of a newer version of the game.
bool IsInThisVersion(const std::string& level, bool isThere) {
  if (!isThere) Log("Level " + level + " is left out: this version doesn't have it");
  return isThere;
}

// A level without a row in LevelTable.json uses the scene of its own name.
bool HasScene(const std::string& kind) {
  const Json* rows = LevelRows().Find("levels");
  return (rows && rows->Find(kind)) || ResManager::IsExist(kind);
}

// Which entries to keep of a list of ids. Ids: only texts that aren't empty; EmptyOnes: also empty texts; Everything:
// also null. An empty entry stands for a missing level, so that the levels after it keep their numbers. `file`: path of
// a level's file, with a placeholder for the id; "" if the levels have no files of their own.
enum class Keep { Ids, EmptyOnes, Everything };
std::optional<std::vector<std::string>> ReadIds(const std::optional<Json>& json, std::string_view name, Keep keep,
                                                std::string_view file = "") {
  // The optional tells a null from an empty text, which Keep treats differently.
  auto entries = ReadList<std::optional<std::string>>(json, name, "Levels");
  if (!entries) return std::nullopt;
  std::vector<std::string> ids;
  for (const auto& entry : *entries) {
    const std::string id = entry.value_or("");
    // For example, the entries "a", "", null, "b" give a, b with Ids; a, "", b with EmptyOnes; and
    // a, "", "", b with Everything.
    bool isKept = keep == Keep::Everything || (entry && (keep == Keep::EmptyOnes || !id.empty()));
    if (!isKept || !IsPlain(id)) continue;
    // An empty id has no file to look for, so it counts as present. A level whose file is missing
    // is left out without a gap, so the levels after it move up by one.
    bool isThere = file.empty() || id.empty() || ResManager::IsExist(TextFormatter::Format(file, id));
    if (IsInThisVersion(id, isThere)) ids.push_back(id);
  }
  return ids;
}

bool BindIds(std::string_view text, From from, List<std::string>& table, std::string_view name, Keep keep,
             std::string_view file) {
  auto ids = ReadIds(Parse(text, name), name, keep, file);
  return ids && Use(table, std::move(*ids), name, from);
}

// Allows blanks and a sign, as lists are written by hand: " +3 " is 3.
std::optional<int> ReadColor(std::string_view text) {
  constexpr char blanks[] = " \t\r\n";
  // If the text is all blanks, find_last_not_of returns npos, and npos + 1 wraps to 0, which
  // leaves an empty text. The next line needs the min for the same case, since npos is more than
  // can be removed.
  text = text.substr(0, text.find_last_not_of(blanks) + 1);
  text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
  if (text.starts_with('+')) text.remove_prefix(1);
  auto number = ParseWhole(text);
  // A number that doesn't fit into an int is refused here; the cast alone would turn it into some
  // other colour.
  return number && std::in_range<int>(*number) ? std::optional(int(*number)) : std::nullopt;
}

// "1,2,3;4,4" becomes {{1, 2, 3}, {4, 4}}.
std::optional<std::vector<std::vector<int>>> ReadTubes(std::string_view lanes) {
  std::vector<std::vector<int>> tubes;
  for (const std::string& lane : Str::SplitAt(lanes, ';')) {
    tubes.emplace_back();
    for (const std::string& slot : Str::SplitAt(lane, ',')) {
      auto color = ReadColor(slot);
      // One unreadable slot makes the whole text invalid, as skipping it would silently change the
      // puzzle.
      if (!color) return std::nullopt;
      tubes.back().push_back(*color);
    }
  }
  return tubes;
}
// At most four slots and nine colours, and no empty slot below a filled one.
bool CanBeFilled(const std::vector<int>& tube) {
  // The slots run from the top, so the zeros must come first: {0, 0, 3, 1} passes, while {3, 0, 1,
  // 1} has a gap below the 3 and fails. A tube without slots passes too.
  return tube.size() <= 4 && std::ranges::all_of(tube, [](int color) { return 0 <= color && color <= 9; }) &&
         std::ranges::is_partitioned(tube, [](int color) { return color == 0; });
}

template <class E> bool ReadNameOrNumber(const Json& from, E& to) {
  auto number = from.Int();
  // The call names engine:: on purpose: the overloads of FromJson for these enums in GameData call
  // this function, so using them here would never end.
  if (!number) return engine::FromJson<E>(from, to);
  if (*number > 0 && !NameOf(E(*number)).empty()) to = E(*number);
  // True if the number was taken over. For a PropId, 4 gives Snowflake; 7 has no name, so `to`
  // keeps its old value and the comparison fails. A 0 is accepted if `to` is still 0, and means
  // that no prop is set.
  return to == E(*number);
}

// Returns the first match, or null. The pointer leads into `rows`, so the callers pass tables that
// live as long as the program.
const CsvRow* FindRow(const std::vector<CsvRow>& rows, std::string_view column, std::string_view value) {
  auto row = std::ranges::find_if(rows, [&](const CsvRow& row) { return row[column] == value; });
  return row == rows.end() ? nullptr : &*row;
}

std::string CategoryPicture(std::string_view name) { return "Main/Sprite/Category/" + std::string(name) + ".jpg"; }

}  // namespace

// A reference from these functions stays with the version it was taken from. Code that should
// notice a newer list has to call the function again.
const std::vector<GameCategory>& GameData::categoryList() { return *categories; }
const std::vector<CalmoGameLevel>& GameData::calmoGameLevelList() { return *calmoGameLevels; }
const std::vector<std::string>& GameData::vaseCollectionList() { return *vaseCollection; }
const std::vector<WaterSortLevel>& GameData::waterSortLevelList() { return *waterSortLevels; }
const std::vector<RiseUpLevel>& GameData::riseUpLevelList() { return *riseUpLevels; }
const std::vector<std::string>& GameData::OneLineLevelList() { return *oneLineLevels; }
const std::vector<std::string>& GameData::DominoLevelList() { return *dominoLevels; }
const std::vector<std::string>& GameData::tapAwayLevelList() { return *tapAwayLevels; }
const std::vector<std::string>& GameData::PolySphereLevelList() { return *polySphereLevels; }
const std::vector<std::string>& GameData::JigsawLevelList() { return *jigsawLevels; }
const std::vector<std::string>& GameData::PaperFoldLevelList() { return *paperFoldLevels; }
const std::map<std::string, CalmoGameLevel>& GameData::CalmoGameLevelsById() { return calmoGameLevelsById; }
const Json& GameData::DotPositionJsonData() { return *dotPositions; }
const Json& GameData::tapAwayJsonData() { return *tapAwayJson; }
const Json& GameData::LevelRows() {
  static const Json rows = ResManager::Load<Json>("LevelTable.json");
  return rows;
}
const TripleMatch& GameData::tripleMatchData() { return *tripleMatch; }
const std::vector<DataSource_LevelTable>& GameData::tripleMatchLevelList() { return tripleMatchData().LevelDataSource; }

// ---- Lookups

std::string GameData::GetGameCategorySpriteIcon(std::string_view categoryId) { return CategoryPicture(categoryId); }
// "WaterSort" gives "Main/Sprite/Category/WaterSort_Lock.jpg".
std::string GameData::GetGameCategoryLockSpriteIcon(std::string_view categoryId) {
  return CategoryPicture(std::string(categoryId) + "_Lock");
}
bool GameData::IsNoBannerLevel(std::string_view categoryId, std::string_view levelId) {
  return noBannerLevels.contains({std::string(categoryId), std::string(levelId)});
}
// Null if there is no prop of this name. Otherwise the pointer leads into the present version of
// the table, and a newer table doesn't change what it shows.
const PropData* GameData::GetPropData(std::string_view name) {
  const auto& props = tripleMatchData().PropData;
  auto prop = std::ranges::find(props, name, &PropData::name);
  return prop == props.end() ? nullptr : &*prop;
}
float GameData::BaseScale() { return Global::IS_IPHONEX ? 1 : 1.2f; }

// ---- Triple match

bool GameData::FromJson(const Json& from, PropId& to) { return ReadNameOrNumber(from, to); }
bool GameData::FromJson(const Json& from, RushPropId& to) { return ReadNameOrNumber(from, to); }

// Can be called again: the id lists and Sequence are built anew, and the order is drawn again
// where it is random. With AimType {cup, pen}, AimNum {2, 1}, ModelType {hat} and ModelNum {1},
// the target ids are "0" and "1", the model id is "2", and the items are 0,0,1,2 before shuffling.
void DataSource_LevelTable::RefreshData() {
  std::vector<std::string> items;
  int number = 0;
  auto add = [&](const std::vector<std::string>& types, const std::vector<int>& counts) {
    std::vector<std::string> numbers;
    for (size_t i = 0; i < types.size(); i++) {
      numbers.push_back(std::to_string(number++));
      // A type without a count still gets its number, so that the ids stay in step with the types,
      // but no items. A negative count is taken as 0, because insert would read it as a huge one.
      if (i < counts.size()) items.insert(items.end(), std::max(counts[i], 0), numbers.back());
    }
    return numbers;
  };
  // The targets must be added before the models: `number` runs on across both calls, and this
  // order puts the items to collect first when nothing is shuffled.
  Target_Item_Ids = add(AimType, AimNum);
  Model_Item_Ids = add(ModelType, ModelNum);
  if (Level > 1) Random::Shuffle(items);
  Sequence.clear();
  for (const std::string& item : items) Sequence += (Sequence.empty() ? "" : ",") + item;
}

const CsvRow* DataSource_LevelTable::GetItemConfig(std::string_view number) const {
  // If the number isn't found, the index equals the size of the list, which the checks below use.
  // Before RefreshData has run, both id lists are empty and the result is null.
  size_t aim = std::ranges::find(Target_Item_Ids, number) - Target_Item_Ids.begin();
  size_t model = std::ranges::find(Model_Item_Ids, number) - Model_Item_Ids.begin();
  // The index in the ids is also the index in the types, since RefreshData adds one id for each
  // type. In the example there, "2" isn't a target but is the first model id, so it leads to
  // "hat".
  if (aim < Target_Item_Ids.size()) return FindWithId(AimType[aim]);
  return model < Model_Item_Ids.size() ? FindWithId(ModelType[model]) : nullptr;
}
const CsvRow* DataSource_LevelTable::FindWithId(std::string_view itemType) {
  static const auto items = [] {
    auto rows = ParseCsv(ResManager::Load<std::string>("Main/Json/3D_items_config_combined.csv"));
    std::erase_if(rows, [](const CsvRow& row) {
      // A row needs a prefab, while portrait and texture may be empty. Texture and format are
      // checked as one text because they form one file name: "a." and ".png" pass separately, but
      // "a..png" doesn't. An item type whose row is dropped here is then not found.
      return !IsId(row["prefab"]) || !IsPlain(row["portrait"]) || !IsPlain(row["texture"] + row["format"]);
    });
    return rows;
  }();
  return FindRow(items, "id", itemType);
}
const CsvRow* DataSource_LevelTable::FindScaleWithPrefabId(std::string_view prefab) {
  static const auto looks =
      ParseCsv(ResManager::Load<std::string>("Main/Json/3D_item_performance_config_combined.csv"));
  return FindRow(looks, "prefab", prefab);
}
int DataSource_LevelTable::GetAllCount() const { return std::accumulate(ModelNum.begin(), ModelNum.end(), 0); }

// ---- Filling the tables

void GameData::BindOnFirstUse(const std::string& list, std::function<void()> bind) { late[list] = std::move(bind); }

bool GameData::BindGameCategoryData(std::string_view text, From from) {
  auto list = ReadList<GameCategory>(text, "categoryList");
  if (!list) return false;
  // Also removes null entries, which ReadList turned into categories with an empty id.
  std::erase_if(*list, [](const GameCategory& category) { return !IsId(category.categoryId); });
  for (GameCategory& category : *list)
    category.gameCategoryEnumName = ValueNamed<GameCategoryEnum>(category.categoryId).value_or(GameCategoryEnum::None);
  if (!Use(categories, std::move(*list), "categoryList", from)) return false;
  // Comes after Use, so that a refused list unlocks nothing in the saved game. `list` has been
  // moved from by then, so the loop reads the table.
  for (const GameCategory& category : categoryList())
    if (category.defaultUnlock) UserData::SetGameCategoryUnlock(category.categoryId);
  UserData::SetGameCategoryUnlock("ComingSoon");
  return true;
}

bool GameData::BindCalmoGameData(std::string_view text, From from) {
  auto list = ReadList<CalmoGameLevel>(text, "calmoGameLevelList", "Levels");
  if (!list) return false;
  // Null entries have an empty id and go here too. The scene is looked up last, for ids that are
  // already known to be plain.
  std::erase_if(*list, [](const CalmoGameLevel& level) {
    return !IsId(level.levelId) || !IsInThisVersion(level.levelId, HasScene(level.levelId));
  });
  // A level with 90 seconds can be revived even if its entry says false; without a countdown, the
  // entry's own value stays. This has to happen before Use, as the table is read-only afterwards.
  for (CalmoGameLevel& level : *list) level.canRevive |= level.levelTime > 0s;
  if (!Use(calmoGameLevels, std::move(*list), "calmoGameLevelList", from)) return false;
  std::vector<std::string> vases;
  for (const CalmoGameLevel& level : calmoGameLevelList()) {
    // Adds or overwrites, but doesn't remove. A reference to an existing entry stays valid and
    // shows the new values, unlike one into calmoGameLevelList.
    calmoGameLevelsById[level.levelId] = level;
    if (level.isVaseCollection) vases.push_back(level.levelId);
  }
  // Built from the list that was just accepted, so that the album and the levels match.
  vaseCollection.Replace(std::move(vases));
  return true;
}

bool GameData::BindWaterSortLevelData(std::string_view text, From from) {
  auto list = ReadList<WaterSortLevel>(text, "waterSortLevelList", "levels");
  if (!list) return false;
  std::erase_if(*list, [](const WaterSortLevel& level) { return !IsPlain(level.id); });
  for (WaterSortLevel& level : *list) {
    auto tubes = ReadTubes(level.lanes);
    if (!tubes) {
      LogWarning("Level " + level.id + " has invalid tubes: " + level.lanes);
      // Text that isn't made of numbers refuses the whole list, even one from the package. A
      // readable tube that breaks the rules, such as "1,2,3,4,5" with its five slots, costs just
      // its own level below.
      return false;
    }
    level.tubeData = std::move(*tubes);
  }
  std::erase_if(*list, [](const WaterSortLevel& level) {
    bool isSound = std::ranges::all_of(level.tubeData, CanBeFilled);
    if (!isSound) LogWarning("Level " + level.id + " is left out because it can't be played: " + level.lanes);
    return !isSound;
  });
  return Use(waterSortLevels, std::move(*list), "waterSortLevelList", from);
}

bool GameData::BindRiseUpLevelData(std::string_view text, From from) {
  auto list = ReadList<RiseUpLevel>(text, "riseUpLevelList", "Levels");
  if (!list) return false;
  // Must come before the check, which looks at the separate ids: the joined text "3,5,9" would
  // fail because of its commas. One bad id in the group drops the level.
  for (RiseUpLevel& level : *list) level.levelGroupIdList = Str::SplitAt(level.levelGroup, ',');
  std::erase_if(*list, [](const RiseUpLevel& level) {
    return !IsPlain(level.levelId) || !std::ranges::all_of(level.levelGroupIdList, IsPlain);
  });
  return Use(riseUpLevels, std::move(*list), "riseUpLevelList", from);
}

bool GameData::BindDotLevelData(std::string_view text, From from) {
  return BindIds(text, from, oneLineLevels, "OneLineLevelList", Keep::Ids, "Main/Json/Dot/{0}.json");
}
bool GameData::BindDominoLevelData(std::string_view text, From from) {
  return BindIds(text, from, dominoLevels, "DominoLevelList", Keep::Ids, "Main/Json/Domino/{0}.json");
}
bool GameData::BindPolySphereLevelData(std::string_view text, From from) {
  return BindIds(text, from, polySphereLevels, "PolySphereLevelList", Keep::Ids, "Main/Svg/PolyData/{0}.bytes");
}
bool GameData::BindJigsawLevelData(std::string_view text, From from) {
  // Empty entries are kept here and for the paper folds, so a level can be taken out of the list
  // without renumbering those after it.
  return BindIds(text, from, jigsawLevels, "JigsawLevelList", Keep::EmptyOnes, "Main/Json/Jigsaw/{0}.json");
}
bool GameData::BindPaperFoldLevelData(std::string_view text, From from) {
  return BindIds(text, from, paperFoldLevels, "PaperFoldLevelList", Keep::EmptyOnes, "Main/Json/Fold/{0}.json");
}
bool GameData::BindTapAwayLevelData(std::string_view text, From from) {
  // The parsed JSON is kept, because the boards are in the same text as the ids. That is also why
  // no file is looked up for these levels.
  auto json = Parse(text, "TapAwayList");
  auto ids = ReadIds(json, "TapAwayList", Keep::Everything);
  // If there are ids, there is JSON as well, so it can be dereferenced. A list from the server has
  // its ids checked together with their boards before either table changes.
  if (!ids || (from == From::Server && !IsWellFormed(*ids, *json))) return false;
  if (!Use(tapAwayLevels, std::move(*ids), "TapAwayList", from)) return false;
  // Follows the ids, so that the boards also stay as they were if Use refuses the list.
  tapAwayJson.Replace(std::move(*json));
  return true;
}
// Accepts whatever can be parsed; the content isn't checked here.
bool GameData::BindDotPosData(std::string_view text) {
  auto json = Parse(text, "DotPositionJsonData");
  if (json) dotPositions.Replace(std::move(*json));
  return json.has_value();
}

bool GameData::BindTripleMatchLevelData(std::string_view text, From from) {
  auto json = Parse(text, "tripleMatchLevelList");
  TripleMatch table;
  const Json* levels = json ? json->Find("LevelDataSource") : nullptr;
  // Stricter than ReadList, which skips an invalid entry: if the conversion fails, the whole table
  // is refused.
  if (!levels || !levels->IsList() || !engine::FromJson(*json, table)) return false;
  if (from == From::Server && !IsWellFormed(table.LevelDataSource)) return false;
  Log("tripleMatchLevelList.Count = " + std::to_string(table.LevelDataSource.size()));
  tripleMatch.Replace(std::move(table));
  // The starting counts are given out once for each saved game. Without this check, a newer table
  // would reset what the player has used or bought.
  if (UserData::HasSetPropData()) return true;
  UserData::SetHasSetPropData();
  for (const PropData& prop : tripleMatchData().PropData)
    UserData::SetPropDataDefaultCount(prop.name, prop.defaultCount);
  return true;
}

bool GameData::GetNoBannerLevelData(std::string_view text) {
  auto list = ReadList<NoBannerLevelInfo>(text, "NoBannerLevelDic", "NoBannerLevelInfos");
  if (!list) return false;
  // The old set is cleared after the new list has been read, so an invalid text leaves it as it
  // was. Repeated entries merge into one.
  noBannerLevels.clear();
  for (const NoBannerLevelInfo& level : *list) noBannerLevels.insert({level.CategoryName, level.LevelID});
  return true;
}
