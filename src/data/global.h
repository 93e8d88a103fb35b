// What holds for the whole game: the player's switches, the screen, the banner, and the switches that come from afar.
#ifndef DATA_GLOBAL_H
#define DATA_GLOBAL_H

#include "data/engine_setting.h"
#include "data/keys.h"
#include "data/remote_config.h"

namespace Global {

// ---- The player's switches
inline Kept<bool> IsActiveBgm{GameConfig::KEY::BGM_ON, true};
inline Kept<bool> IsActiveSound{GameConfig::KEY::SOUND_ON, true};
inline Kept<bool> IsActiveVibrate{GameConfig::KEY::VIBRATE_ON, true};

// ---- The device
constexpr bool ENGINE_ANDROID = true, ENGINE_IPHONE = false, ENGINE_EDITOR = false;
inline bool IS_IPHONEX = false;  // a tall screen: its height is more than twice its width
inline bool IS_IPAD = false;     // a tablet: less than 1.4 times

// ---- This start
inline bool IsFirstLaunch = false, IsSecondLaunch = false;
inline bool UseLogAndTest = false;
inline bool LoadLocalConfig = false;  // lists come from the package only

// ---- The banner at the lower edge. "ShowBanner" is sent whenever this is set.
class BannerState {
 public:
  operator bool() const { return isShown_; }
  BannerState& operator=(bool isShown);

 private:
  bool isShown_ = false;
};
inline BannerState IsBannerActive;
// Tells whether there is one: at once, and whenever it is set, as long as the answer is kept. No callback is called
// from a constructor.
Lasting FollowBanner(Callback<bool>);
float BannerHeightOn(Rect screen);  // in the units of screens
float BannerHeight();               // on ours, as it was when this was first asked
bool IsBottomBannerValid();         // it may be shown at all

// ---- Switches and numbers that can be changed without a new version of the game
const QZVClient::QZVSwitcherConfig& RemoteConfig();
// As a login brought it. True: it has a variant for this player, which is applied.
bool SetRemoteConfig(QZVClient::QZVSwitcherConfig);
void SaveRemoteConfig();  // for the next start
// Applies what is meant for players who came that way, and saves it. The answer is its name, if there is any.
std::optional<std::string> UpdateConfigWithMediaConfig(std::string_view mediaSource, std::string_view campaign);

// ---- The player
inline std::optional<std::string> attributedNetwork;  // through which the player came, as this start was told
bool IsAttributedToAd();                              // until then, as an earlier start was told
bool IsADUser();                                      // the game treats the player as one who came through an ad
std::string GetABModeSuffix();                        // "_A" or "_B"
bool OpenScreenShot();                                // a tester takes pictures of levels

// ---- Addresses and names
std::string Base_Url();  // of our own servers
constexpr char ENGINE_KEY_REMOTE_CONFIG[] = "REMOTECONFIG", ENGINE_KEY_AB_MODE[] = "ABMODE";
constexpr char GAME_CATEGORY_LIST_JSON[] = "GameCategoryList_Json", CALMO_GAME_JSON[] = "CalmoGame_Level",
               PAPER_FOLD_GAME_JSON[] = "PaperFold_Level", WATER_SORT_GAME_JSON[] = "WaterSort_Level",
               ONE_LINE_GAME_JSON[] = "OneLine_Level", RISE_UP_GAME_JSON[] = "RiseUp_Level",
               POLY_SPHERE_GAME_JSON[] = "PolySphere_Level", TAP_AWAY_GAME_JSON[] = "TapAway_Level",
               JIGSAW_GAME_JSON[] = "Jigsaw_Level", TRIPLE_MATCH_GAME_JSON[] = "TripleMatch_Level";

}  // namespace Global

#endif
