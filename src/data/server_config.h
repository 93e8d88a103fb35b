// Brings the lists of levels into the tables: at once those that are here, and later newer ones from the server.
#ifndef DATA_SERVER_CONFIG_H
#define DATA_SERVER_CONFIG_H

#include "data/local_data.h"
#include "engine/store/web.h"
#include "foundation/singleton.h"

class ConfigManager : public Singleton<ConfigManager> {
 public:
  void Initialization();  // the game can begin without waiting for any list
  float GetProgress() const { return 1; }

  // Once, when the game starts. Whoever shows levels of the main collection hears "OnlineJsonReplaceOver" if a newer
  // list of them comes.
  void FetchAndFillOnlineData();

  // clang-format off
  enum class JsonType {  // the lists. That of eggs is only in the package: for it these three do nothing
    gameCategory, calmoGame, paperFold, waterSort, oneLine, riseUp, polySphere, tapAway, jigsaw, tripleMatch, eggInfo
  };
  // clang-format on
  void LoadJson(JsonType);  // what is here; and it asks for the server's, if that is of another version
  static bool BindDataWithJson(JsonType, std::string_view text);  // the server's. False: nobody could play it
  static void BindUserDataJsonVersion(JsonType, int version);     // of what was downloaded

  static std::string DownloadURL();                        // where the lists of this build lie
  static constexpr std::string_view Json_Version = "v13";  // of their format

  // What a server has at the first address, or else at the other. As a text or a record: nothing if neither answers,
  // or if it can't be read.
  Answer<WebReply> RequestConfig(std::string address, std::string otherwise = "");
  template <class T> Answer<std::optional<T>> LoadConfig(std::string address, std::string otherwise = "") {
    WebReply reply = co_await RequestConfig(address, otherwise);
    co_return reply.error.empty() ? ReadAs<T>(reply.body, address) : std::nullopt;
  }

  // The same of a file in the package: at once, or in the next frame.
  template <class T> static std::optional<T> LoadLocalDatasSync(std::string_view fileName) {
    return ::LoadLocalDatasSync<T>(fileName);
  }
  template <class T> Answer<std::optional<T>> LoadLocalData(std::string fileName) {
    co_await NextFrame;
    co_return LoadLocalDatasSync<T>(fileName);
  }

 private:
  Sequence LoadOnLineJson(JsonType, bool isDownloaded);  // true: the list in use was downloaded, too
};

#endif
