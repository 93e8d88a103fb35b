#include "data/server_config.h"

#include "data/game_setup.h"
#include "data/global.h"
#include "data/lists.h"
#include "data/pet_data.h"
#include "data/user_data.h"
#include "engine/log.h"
#include "engine/messages.h"

namespace {

using GameData::From, GameData::LevelList;
using QZVClient::QZVSwitcherConfig;

const LevelList* ListOf(ConfigManager::JsonType type) {
  return type < ConfigManager::JsonType::eggInfo ? &GameData::LevelLists()[size_t(type)] : nullptr;
}

void BindPacked(std::string_view file, auto bind) {
  if (auto text = LoadLocalDatasSync<std::string>(file)) bind(*text);
}

// Fills the main collection at once, since the home screen shows it. The lists of puzzles are read when first used:
// most players open only a few, and reading all would delay each launch.
void BindPacked(const LevelList& list) {
  auto bind = [&list] { BindPacked(list.file, [&list](const auto& text) { list.bind(text, From::Package); }); };
  if (list.category > GameCategoryEnum::CalmoGame) GameData::BindOnFirstUse(list.file, bind);
  else bind();
}

// Returns the last download, or "" if the package's list is used: after an update of the game, all versions are -1.
std::string Downloaded(const LevelList& list) {
  return *list.version == -1 || Global::LoadLocalConfig ? "" : EngineSetting::GetString(list.key);
}

// Where to download a list, in order of preference. In an A/B test, some players have separate lists. The usual list
// follows in case the separate one is missing.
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
  constexpr size_t fromServer = size_t(JsonType::eggInfo);
  for (size_t type = 0; type < fromServer; type++) LoadJson(JsonType(type));
  for (const LevelList& list : GameData::LevelLists().subspan(fromServer)) BindPacked(list);
  GameData::BindOnFirstUse("Dot_Pos", [] { BindPacked("Dot_Pos", GameData::BindDotPosData); });
  BindPacked("NoBanner_Level", GameData::GetNoBannerLevelData);
  BindPacked("PetConfig", GameData::GetPetData);
}

void ConfigManager::LoadJson(JsonType type) {
  const LevelList* list = ListOf(type);
  if (!list) return;
  const std::string downloaded = Downloaded(*list);
  const bool isDownloaded = !downloaded.empty() && BindDataWithJson(type, downloaded);
  if (!isDownloaded) BindPacked(*list);
  if (isDownloaded && *list->version == Global::RemoteConfig().*list->newest)
    Log(list->file + "_Version = " + std::to_string(*list->version));
  else if (!Global::LoadLocalConfig) Run(LoadOnLineJson(type, isDownloaded));
}

// Returns false if the text isn't a valid level list: servers also return error pages or incomplete answers.
bool ConfigManager::BindDataWithJson(JsonType type, std::string_view text) {
  const LevelList* list = ListOf(type);
  const bool isBound = list && list->bind(text, From::Server);
  if (list && !isBound) LogWarning("The downloaded list is invalid: " + list->file);
  return isBound;
}

void ConfigManager::BindUserDataJsonVersion(JsonType type, int version) {
  if (const LevelList* list = ListOf(type)) *list->version = version;
}

Sequence ConfigManager::LoadOnLineJson(JsonType type, bool isDownloaded) {
  const LevelList& list = *ListOf(type);
  const int newest = Global::RemoteConfig().*list.newest;
  for (const std::string& address : Addresses(list.file)) {
    std::string text = (co_await LoadConfig<std::string>(address)).value_or("");
    if (text.empty() || !BindDataWithJson(type, text)) continue;
    const std::string held = isDownloaded ? Downloaded(list) : LoadLocalDatasSync<std::string>(list.file).value_or("");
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
