// Formats numbers and times as short texts, and looks up localized texts by id.
#ifndef STOCK_DATA_VALUES_AS_TEXT_H
#define STOCK_DATA_VALUES_AS_TEXT_H

#include "data/global.h"

namespace Global {

constexpr bool IS_EDITOR = false, IsIphoneAndOver10 = false;
constexpr char AssetVersionFileName[] = "assetVersion.txt", AssetListFileName[] = "assetList.txt";

std::string GetABModePrefix();      // "A_" or "B_"
std::string GetSimpleNumber(int);   // "999", "1.50K", "2.35M", "1.00B"
std::string GetSimpleNumber2(int);  // "1.5K"
std::string GetcurrentTimeStamp();  // Unix time in seconds, with milliseconds
std::string GetTime();              // index of the current interval of 31 seconds since the game started: "1", "2"
inline float GameStartTime = 0;     // seconds
std::string RemoteResUrl();
std::int64_t GetRegisterTime();  // time of this function's first call, in Unix milliseconds

inline std::string TextLanguage = "English";
std::optional<std::string> GetLocalizationText(std::string_view id);
void LoadRemoteLocalization(std::string_view json);  // replaces the packaged texts

}  // namespace Global

#endif
