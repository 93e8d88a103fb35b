// Loads the level lists: first from the package or the last download, then newer ones from the server.
#ifndef DATA_SERVER_CONFIG_H
#define DATA_SERVER_CONFIG_H

#include "data/local_data.h"
#include "engine/store/web.h"
#include "foundation/singleton.h"

class ConfigManager : public Singleton<ConfigManager> {
 public:
  void Initialization();  // only sends "DownloadConfigFinish", because the game can start without downloads
  float GetProgress() const { return 1; }

  // Call this once at the start. "OnlineJsonReplaceOver" is sent if the server has a newer list of the main collection.
  void FetchAndFillOnlineData();

  // clang-format off
  enum class JsonType {  // eggInfo exists only in the package: the next three functions ignore it
    gameCategory, calmoGame, paperFold, waterSort, oneLine, riseUp, polySphere, tapAway, jigsaw, tripleMatch, eggInfo
  };
  // clang-format on
  void LoadJson(JsonType);  // loads the local list, and downloads the server's if its version differs
  static bool BindDataWithJson(JsonType, std::string_view text);  // false: the downloaded list is invalid
  static void BindUserDataJsonVersion(JsonType, int version);     // saves the version of a download

  static std::string DownloadURL();                        // folder of the level lists on the server
  static constexpr std::string_view Json_Version = "v13";  // version of the lists' format

  // Downloads a file from `address`, or from `otherwise` if that fails. LoadConfig converts it to text or a record; it
  // returns empty if both fail or the file is invalid.
  Answer<WebReply> RequestConfig(std::string address, std::string otherwise = "");
  template <class T> Answer<std::optional<T>> LoadConfig(std::string address, std::string otherwise = "") {
    WebReply reply = co_await RequestConfig(address, otherwise);
    co_return reply.error.empty() ? ReadAs<T>(reply.body, address) : std::nullopt;
  }

  // Both functions read a file in the package: LoadLocalDatasSync at once, LoadLocalData in the next frame.
  template <class T> static std::optional<T> LoadLocalDatasSync(std::string_view fileName) {
    return ::LoadLocalDatasSync<T>(fileName);
  }
  template <class T> Answer<std::optional<T>> LoadLocalData(std::string fileName) {
    co_await NextFrame;
    co_return LoadLocalDatasSync<T>(fileName);
  }

 private:
  Sequence LoadOnLineJson(JsonType, bool isDownloaded);  // isDownloaded: the current list is a download
};

#endif
