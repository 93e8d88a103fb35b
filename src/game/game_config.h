// Names of screens, messages and folders as constants. See also data/keys.h (saved data), game/sound_names.h, and
// stock/game/names_and_limits.h (names that nothing uses at present).
#ifndef GAME_GAME_CONFIG_H
#define GAME_GAME_CONFIG_H

#include "data/keys.h"

namespace GameConfig {

constexpr float BannerHeight = 160;

namespace Data {
constexpr int PAGE_ITEM_LIMIT = 8;
constexpr int DOLL_TOTAL_COUNT = 34;
constexpr int DOLL_TOTAL_New_COUNT = 6;
}  // namespace Data

// Screens, for ViewController::ShowView
namespace UI {
constexpr char DEFEND_BALLON_FAILED_VIEW[] = "DefendBallonFailedView";
constexpr char CATCH_DOLL_ALBUM_VIEW[] = "CatchDollAlbumView";
constexpr char JIGSAW_VIEW[] = "JigsawView";
constexpr char HEXPUZZLE_GUIDE_VIEW[] = "GuideForm";
}  // namespace UI

// Messages, for Send and Listen
namespace EVENT {
constexpr char SHOW_BANNER[] = "ShowBanner";
constexpr char DOMINO_RUSH[] = "Domino_Rush";
constexpr char DOMINO_COLLISION[] = "Domino_Collision";
constexpr char DOMINO_FALL[] = "Domino_Fall";
constexpr char DOT_TIP[] = "Dot_Tip";
constexpr char GAMEWIN[] = "Game_Win";
constexpr char GAMEFAIL[] = "Game_Fail";
constexpr char REPLAY[] = "Replay";
constexpr char SHOW_WIN_VIEW[] = "Show_Win_View";
constexpr char MOVE_FINISH[] = "Move_Finish";
}  // namespace EVENT

// Folders in the resource package
namespace PATH {
constexpr char FOLDPAPER_LEVEL_PATH[] = "Main/Sprite/FoldPaper/";
constexpr char CATCH_DOLL_PATH[] = "Main/Sprite/CatchDoll/DollCollect/";
constexpr char JIGSAW_TEXTURE[] = "Main/Sprite/Jigsaw/";
constexpr char PET_ANIMATION[] = "Main/Sprite/FoodDrinkWash/";
constexpr char PET_BG[] = "Main/Sprite/PetBg/";
}  // namespace PATH

namespace Config {
constexpr char FoldFolder[] = "Main/Json/Fold";
constexpr char DominoFolder[] = "Main/Json/Domino";
constexpr char JIGSAW_JSON[] = "Main/Json/Jigsaw/";
}  // namespace Config

namespace Name {
constexpr char SQUID_GUIDE_LEVEL[] = "SquidGame_Candy";
constexpr char PET_CAPYBARA[] = "Capybara";
}  // namespace Name

}  // namespace GameConfig
#endif
