#include "data/server_config.h"

#include "data/game_setup.h"
#include "data/global.h"
#include "data/late_lists.h"
#include "data/pet_data.h"
#include "data/playable.h"
#include "data/user_data.h"
#include "engine/log.h"
#include "engine/messages.h"

namespace {

using QZVClient::QZVSwitcherConfig;

// Lists that the server may have newer than the package has them
struct List {
  std::string file;
  const char* key;     // what was downloaded is kept under it,
  Kept<int>& version;  // and this is its version
  int QZVSwitcherConfig::* newest;
  bool (*bind)(std::string_view text);
  GameCategoryEnum category;  // whose levels it lists; None: it lists the categories
};
// In the order of JsonType
const List lists[] = {
    {"GameCategoryList", Global::GAME_CATEGORY_LIST_JSON, UserData::gameCategoryList_Version,
     &QZVSwitcherConfig::GameCategoryJson_version, GameData::BindGameCategoryData, GameCategoryEnum::None},
    {"CalmoGame_Level", Global::CALMO_GAME_JSON, UserData::calmoGameLevelList_Version,
     &QZVSwitcherConfig::CalmoGameLevelJson_version, GameData::BindCalmoGameData, GameCategoryEnum::CalmoGame},
    {"PaperFold_Level", Global::PAPER_FOLD_GAME_JSON, UserData::paperFoldLevelList_Version,
     &QZVSwitcherConfig::PaperFoldLevelList_Version, GameData::BindPaperFoldLevelData, GameCategoryEnum::PaperFold},
    {"WaterSort_Level", Global::WATER_SORT_GAME_JSON, UserData::waterSortLevelList_Version,
     &QZVSwitcherConfig::WaterSortLevelList_Version, GameData::BindWaterSortLevelData, GameCategoryEnum::WaterSort},
    {"Dot_Level", Global::ONE_LINE_GAME_JSON, UserData::oneLineLevelList_Version,
     &QZVSwitcherConfig::OneLineLevelList_Version, GameData::BindDotLevelData, GameCategoryEnum::OneLine},
    {"RiseUp_Level", Global::RISE_UP_GAME_JSON, UserData::riseUpLevelList_Version,
     &QZVSwitcherConfig::RiseUpLevelList_Version, GameData::BindRiseUpLevelData, GameCategoryEnum::RiseUp},
    {"PolySphere_Level", Global::POLY_SPHERE_GAME_JSON, UserData::polySphereLevelList_Version,
     &QZVSwitcherConfig::PolySphereLevelList_Version, GameData::BindPolySphereLevelData, GameCategoryEnum::PolySphere},
    {"TapAway_Level", Global::TAP_AWAY_GAME_JSON, UserData::tapAwayLevelList_Version,
     &QZVSwitcherConfig::TapAwayLevelList_Version, GameData::BindTapAwayLevelData, GameCategoryEnum::TapAway},
    {"Jigsaw_Level", Global::JIGSAW_GAME_JSON, UserData::jigsawLevelList_Version,
     &QZVSwitcherConfig::JigsawLevelList_Version, GameData::BindJigsawLevelData, GameCategoryEnum::Jigsaw},
    {"TripleMatch_Level", Global::TRIPLE_MATCH_GAME_JSON, UserData::tripleMatchData_Version,
     &QZVSwitcherConfig::TripleMatchData_Version, GameData::BindTripleMatchLevelData, GameCategoryEnum::TripleMatch},
};

static_assert(std::size(lists) == size_t(ConfigManager::JsonType::eggInfo));

const List* ListOf(ConfigManager::JsonType type) {
  return size_t(type) < std::size(lists) ? &lists[size_t(type)] : nullptr;
}

void BindPacked(std::string_view file, bool (*bind)(std::string_view text)) {
  if (auto text = LoadLocalDatasSync<std::string>(file)) bind(*text);
}

// What was downloaded last. A new version of the game forgets the versions of its lists: then the package is newer.
std::string Downloaded(const List& list) {
  return list.version == -1 || Global::LoadLocalConfig ? "" : EngineSetting::GetString(list.key);
}

// A text counts only if it is such a list: servers also answer with pages of their own, or break off.
bool BindDownload(const List& list, const std::string& text) {
  const bool areLevels = list.category != GameCategoryEnum::None;
  const bool canBePlayed = (areLevels || GameData::AreModes(text)) &&  // first: what the modes' list unlocks stays open
                           list.bind(text) && GameData::CanBePlayed(list.category);
  if (!canBePlayed) LogWarning("This list can't be played as it has come: " + list.file);
  return canBePlayed;
}

// Some players are tried with lists of their own. If there is none, they get the usual one.
std::vector<std::string> Addresses(const std::string& file) {
  const QZVSwitcherConfig& switches = Global::RemoteConfig();
  const std::string version(ConfigManager::Json_Version), start = ConfigManager::DownloadURL() + version + "/" + file;
  std::vector<std::string> addresses;
  if (Global::IsADUser() && switches.OpenAdUserLevelListJson_ABTest)
    addresses.push_back(start + "_ad_" + version + Global::GetABModeSuffix() + ".json");
  else if (switches.OpenLevelListJson_ABTest)
    addresses.push_back(start + "_" + version + Global::GetABModeSuffix() + ".json");
  addresses.push_back(start + "_" + version + ".json");
  return addresses;
}

}  // namespace

void ConfigManager::Initialization() {
  Log("ConfigFinish");
  Send("DownloadConfigFinish");
}

std::string ConfigManager::DownloadURL() {
  const QZVSwitcherConfig& switches = Global::RemoteConfig();
  const std::string platform = Global::ENGINE_ANDROID ? "Android" : "IOS";
  return GameSetup::appConfig().InDebugMode ? switches.test_cdn + "Config/" + platform + "/Test/"
                                            : switches.cdn + "Config/" + platform + "/";
}

void ConfigManager::FetchAndFillOnlineData() {
  for (size_t type = 0; type < std::size(lists); type++) LoadJson(JsonType(type));
  GameData::BindWhenAsked(GameCategoryEnum::Domino, [] { BindPacked("Domino_Level", GameData::BindDominoLevelData); });
  GameData::BindDotPosWhenAsked([] { BindPacked("Dot_Pos", GameData::BindDotPosData); });
  BindPacked("NoBanner_Level", GameData::GetNoBannerLevelData);
  BindPacked("PetConfig", GameData::GetPetData);
}

void ConfigManager::LoadJson(JsonType type) {
  const List* list = ListOf(type);
  if (!list) return;
  const std::string downloaded = Downloaded(*list);
  const bool isDownloaded = !downloaded.empty() && BindDownload(*list, downloaded);
  if (!isDownloaded) GameData::BindWhenAsked(list->category, [list] { BindPacked(list->file, list->bind); });
  if (isDownloaded && list->version == Global::RemoteConfig().*list->newest)
    Log(list->file + "_Version = " + std::to_string(list->version));
  else if (!Global::LoadLocalConfig) Run(LoadOnLineJson(type, isDownloaded));
}

bool ConfigManager::BindDataWithJson(JsonType type, std::string_view text) {
  const List* list = ListOf(type);
  return list && list->bind(text);
}

void ConfigManager::BindUserDataJsonVersion(JsonType type, int version) {
  if (const List* list = ListOf(type)) list->version = version;
}

Sequence ConfigManager::LoadOnLineJson(JsonType type, bool isDownloaded) {
  const List& list = *ListOf(type);
  const int newest = Global::RemoteConfig().*list.newest;
  for (const std::string& address : Addresses(list.file)) {
    std::string text = (co_await LoadConfig<std::string>(address)).value_or("");
    if (text.empty()) continue;
    const std::string held = isDownloaded ? Downloaded(list) : LoadLocalDatasSync<std::string>(list.file).value_or("");
    if (!BindDownload(list, text)) {
      BindDataWithJson(type, held);
      continue;
    }
    Log(list.file + (text == held ? "下载成功，经比较内容相同 (as it was)"
                                  : "下载成功，经比较内容不同，已替换新的json (a new one)"));
    EngineSetting::SetString(list.key, text);
    BindUserDataJsonVersion(type, newest);
    if (text != held && type == JsonType::calmoGame) Send("OnlineJsonReplaceOver");
    co_return;
  }
  Log(list.file + "下载失败 (it can't be downloaded)");
}

Answer<WebReply> ConfigManager::RequestConfig(std::string address, std::string otherwise) {
  WebReply reply = co_await AskWeb(this, {.url = address});
  if (reply.error.empty()) LogDebug("fetch config for " + address + " success with content \n" + reply.body);
  else if (otherwise.empty()) LogDebug("fetch config for " + address + " with error " + reply.error);
  else reply = co_await RequestConfig(otherwise);
  co_return reply;
}
