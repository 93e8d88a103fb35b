// Short numbers, times and addresses of this installation, as text; and texts of other languages, by their ids.
#ifndef STOCK_DATA_VALUES_AS_TEXT_H
#define STOCK_DATA_VALUES_AS_TEXT_H

#include "data/global.h"

namespace Global {

constexpr bool IS_EDITOR = false, IsIphoneAndOver10 = false;
constexpr char AssetVersionFileName[] = "assetVersion.txt", AssetListFileName[] = "assetList.txt";

std::string GetABModePrefix();      // "A_" or "B_"
std::string GetSimpleNumber(int);   // "999", "1.50K", "2.35M", "1.00B"
std::string GetSimpleNumber2(int);  // "1.5K"
std::string GetcurrentTimeStamp();  // seconds since 1970, with their fraction
std::string GetTime();              // which 31 seconds of the game these are: "1", "2"
inline float GameStartTime = 0;     // seconds
std::string RemoteResUrl();
std::int64_t GetRegisterTime();  // of the first time that it was asked for, in milliseconds since 1970

inline std::string TextLanguage = "English";
std::optional<std::string> GetLocalizationText(std::string_view id);
void LoadRemoteLocalization(std::string_view json);  // in place of those of the package

}  // namespace Global

#endif
