#include "data/game_data.h"

#include <algorithm>
#include <charconv>
#include <list>
#include <set>

#include "engine/assets/package.h"
#include "engine/random.h"

namespace {

using namespace GameData;

// Older ones are kept, as somebody may still read them. There are never more than a few.
template <class T> class Table {
 public:
  const T& operator*() const { return versions_.back(); }
  const T* operator->() const { return &versions_.back(); }
  void Replace(T fresh) { versions_.push_back(std::move(fresh)); }

 private:
  std::list<T> versions_ = std::list<T>(1);
};
template <class T> using List = Table<std::vector<T>>;

List<GameCategory> categories;
List<CalmoGameLevel> calmoGameLevels;
List<std::string> vaseCollection;
List<WaterSortLevel> waterSortLevels;
List<RiseUpLevel> riseUpLevels;
List<std::string> oneLineLevels, dominoLevels, tapAwayLevels, polySphereLevels, jigsawLevels, paperFoldLevels;
Table<TripleMatch> tripleMatch;
Table<Json> dotPositions, tapAwayJson;
std::map<std::string, CalmoGameLevel> calmoGameLevelsById;
std::map<std::string, std::set<std::string, std::less<>>, std::less<>> noBannerLevels;

// Nothing if the text is broken. Lists come from the net, so that is no error of ours.
std::optional<Json> Parse(std::string_view text, std::string_view name) {
  std::string message;
  std::optional<Json> json = Json::Parse(text, name, message);
  if (!json) LogWarning("This is no list: " + message);
  return json;
}

// Ids become parts of file names and of saved lists.
bool IsPlainId(std::string_view id) {
  return std::ranges::all_of(id, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-' || c == '.'; }) &&
         id.find("..") == id.npos;
}

// `add` gets each entry that could be read, and answers whether it belongs to the list.
template <class T, class F> std::optional<std::vector<T>> ReadList(const Json* from, std::string_view name, F add) {
  if (!from || !from->IsList()) {
    LogWarning("This is no list: " + std::string(name));
    return std::nullopt;
  }
  std::vector<T> list;
  for (const Json& item : from->Items()) {
    T entry;
    if (!FromJson(item, entry) && !item.IsNull()) LogWarning(item.Where() + ": this is no entry of " + std::string(name));
    else if (add(entry, item)) list.push_back(std::move(entry));
  }
  return list;
}

}  // namespace

const std::vector<GameCategory>& GameData::categoryList() { return *categories; }
const std::vector<CalmoGameLevel>& GameData::calmoGameLevelList() { return *calmoGameLevels; }
const std::map<std::string, CalmoGameLevel>& GameData::m_CalmoGameLevel_Dic() { return calmoGameLevelsById; }
const std::vector<std::string>& GameData::vaseCollectionList() { return *vaseCollection; }
const std::vector<WaterSortLevel>& GameData::waterSortLevelList() { return *waterSortLevels; }
const std::vector<RiseUpLevel>& GameData::riseUpLevelList() { return *riseUpLevels; }
const std::vector<std::string>& GameData::OneLineLevelList() { return *oneLineLevels; }
const std::vector<std::string>& GameData::DominoLevelList() { return *dominoLevels; }
const std::vector<std::string>& GameData::tapAwayLevelList() { return *tapAwayLevels; }
const std::vector<std::string>& GameData::PolySphereLevelList() { return *polySphereLevels; }
const std::vector<std::string>& GameData::JigsawLevelList() { return *jigsawLevels; }
const std::vector<std::string>& GameData::PaperFoldLevelList() { return *paperFoldLevels; }
const Json& GameData::DotPositionJsonData() { return *dotPositions; }
const Json& GameData::tapAwayJsonData() { return *tapAwayJson; }
const TripleMatch& GameData::tripleMatchData() { return *tripleMatch; }
const std::vector<DataSource_LevelTable>& GameData::tripleMatchLevelList() { return tripleMatch->LevelDataSource; }

std::vector<std::string> GameData::LevelIds(GameCategoryEnum category) {
  std::vector<std::string> ids;
  switch (category) {
    case GameCategoryEnum::CalmoGame: for (auto& level : calmoGameLevelList()) ids.push_back(level.levelId); break;
    case GameCategoryEnum::WaterSort: for (auto& level : waterSortLevelList()) ids.push_back(level.id); break;
    case GameCategoryEnum::TapAway: return tapAwayLevelList();
    case GameCategoryEnum::OneLine: return OneLineLevelList();
    case GameCategoryEnum::RiseUp: for (auto& level : riseUpLevelList()) ids.push_back(level.levelId); break;
    case GameCategoryEnum::Domino: return DominoLevelList();
    case GameCategoryEnum::PolySphere: return PolySphereLevelList();
    case GameCategoryEnum::Jigsaw: return JigsawLevelList();
    case GameCategoryEnum::PaperFold: return PaperFoldLevelList();
    case GameCategoryEnum::TripleMatch:
      for (auto& level : tripleMatchLevelList()) ids.push_back(std::to_string(level.Level));
      break;
    case GameCategoryEnum::None: break;
  }
  return ids;
}
