// Global state: sound settings, screen type, banner, and the remote config.
#ifndef DATA_GLOBAL_H
#define DATA_GLOBAL_H

#include "data/engine_setting.h"
#include "data/keys.h"
#include "data/remote_config.h"

namespace Global {

// ---- The player's settings
inline Saved<bool> IsActiveBgm{GameConfig::KEY::BGM_ON, true};
inline Saved<bool> IsActiveSound{GameConfig::KEY::SOUND_ON, true};
inline Saved<bool> IsActiveVibrate{GameConfig::KEY::VIBRATE_ON, true};

// ---- The device
constexpr bool ENGINE_ANDROID = true, ENGINE_IPHONE = false, ENGINE_EDITOR = false;
inline bool IS_IPHONEX = false;  // tall screen: the height is more than twice the width
inline bool IS_IPAD = false;     // tablet: the height is less than 1.4 times the width

// ---- This launch
inline bool IsFirstLaunch = false, IsSecondLaunch = false;
inline bool UseLogAndTest = false;
inline bool LoadLocalConfig = false;  // use only the level lists in the package, not the server's

// ---- The ad banner at the bottom of the screen. Each assignment to IsBannerActive sends "ShowBanner".
class BannerState {
 public:
  operator bool() const { return isShown_; }
  BannerState& operator=(bool isShown);

 private:
  bool isShown_ = false;
};
inline BannerState IsBannerActive;
// Tells the callback whether the banner is shown: now, and at each assignment to IsBannerActive, until the handle is
// destroyed. A component that calls this in its constructor doesn't get the first call.
Lasting FollowBanner(Callback<bool>);
float BannerHeightOn(Rect screen);  // in the units of UI screens
float BannerHeight();               // for this device's screen, measured at the first call
bool IsBottomBannerValid();         // whether this build has a banner, and ads aren't skipped

// ---- Remote config: settings that the server can change
const QZVClient::QZVSwitcherConfig& RemoteConfig();
// Sets the config that a login returned, and applies the settings for this player's A/B variant. Returns whether the
// config has such settings.
bool SetRemoteConfig(QZVClient::QZVSwitcherConfig);
void SaveRemoteConfig();  // for the next launch
// Applies the settings for the ad that the player came from, and saves the config. Returns the key of the settings, or
// empty if there are none.
std::optional<std::string> UpdateConfigWithMediaConfig(std::string_view mediaSource, std::string_view campaign);

// ---- The player
inline std::optional<std::string> attributedNetwork;  // network of the ad that the player came from, in this launch
bool IsAttributedToAd();                              // uses the saved network until attributedNetwork is set
// Whether the game treats the player as one who came from an ad. While a store reviews this version, it does so only if
// the testers' switch AdUserBoolean is on.
bool IsADUser();
std::string GetABModeSuffix();  // "_A" or "_B"
bool OpenScreenShot();          // whether testers take screenshots of levels

// ---- Addresses, saved keys and list names
std::string Base_Url();  // domain of our own servers
constexpr char ENGINE_KEY_REMOTE_CONFIG[] = "REMOTECONFIG", ENGINE_KEY_AB_MODE[] = "ABMODE";
constexpr char GAME_CATEGORY_LIST_JSON[] = "GameCategoryList_Json", CALMO_GAME_JSON[] = "CalmoGame_Level",
               PAPER_FOLD_GAME_JSON[] = "PaperFold_Level", WATER_SORT_GAME_JSON[] = "WaterSort_Level",
               ONE_LINE_GAME_JSON[] = "OneLine_Level", RISE_UP_GAME_JSON[] = "RiseUp_Level",
               POLY_SPHERE_GAME_JSON[] = "PolySphere_Level", TAP_AWAY_GAME_JSON[] = "TapAway_Level",
               JIGSAW_GAME_JSON[] = "Jigsaw_Level", TRIPLE_MATCH_GAME_JSON[] = "TripleMatch_Level";

}  // namespace Global

#endif
