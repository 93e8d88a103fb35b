// Brings the lists of levels into the tables: at once those that are here, and later newer ones from the server.
#ifndef DATA_SERVER_CONFIG_H
#define DATA_SERVER_CONFIG_H

#include "engine/store/record.h"
#include "foundation/singleton.h"

class ConfigManager : public Singleton<ConfigManager> {
 public:
  void Initialization();  // the game can begin without waiting for any list
  float GetProgress() const { return 1; }

  // Once, when the game starts. Whoever shows levels of the main collection hears "OnlineJsonReplaceOver" if a newer
  // list of them comes.
  void FetchAndFillOnlineData();

  static std::string DownloadURL();                        // where the lists of this build lie
  static constexpr std::string_view Json_Version = "v13";  // of their format

  // What a server has there, "" if there is nothing; as a record, nothing also if it can't be read.
  Answer<std::string> RequestConfig(std::string address);
  template <class T> Answer<std::optional<T>> LoadConfig(std::string address, std::string otherwise = "");

 private:
  Sequence LoadOnLineJson(int list, std::string held);
};

template <class T> Answer<std::optional<T>> ConfigManager::LoadConfig(std::string address, std::string otherwise) {
  std::string text = co_await RequestConfig(address), message;
  if (text.empty() && !otherwise.empty()) text = co_await RequestConfig(otherwise);
  auto json = Json::Parse(text, address, message);
  T record{};
  co_return json&& FromJson(*json, record) ? std::optional(std::move(record)) : std::nullopt;
}

#endif
