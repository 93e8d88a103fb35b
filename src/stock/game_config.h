// More names of screens, pictures, sounds and files, and limits. The paths of scenes stand in stock/prefabs.h.
#ifndef STOCK_GAME_CONFIG_H
#define STOCK_GAME_CONFIG_H

namespace GameConfig {

namespace CONSTANTS {
// Both are long while the limits in Data are int, so arithmetic that mixes one with an int is done
// in long.
constexpr long BAR_FALL_LIMIT = 400, BlockCollisionLimit = 300;
}  // namespace CONSTANTS

namespace Data {
constexpr int PAGE_DOT_LIMIT = 5;
// The value 12 also stands in VASE_TOTAL_COUNT and ALBUM_PAGE_ITEM_LIMIT, but nothing ties the
// three together: a change to one leaves the others as they are.
constexpr int IPAD_PAGE_ITEM_LIMIT = 12;
constexpr int VASE_TOTAL_COUNT = 12;
constexpr int POP_TOTAL_COUNT = 10;
constexpr int ALBUM_PAGE_ITEM_LIMIT = 12;
constexpr int RANDOM_ITEM_SIZE = 673;
}  // namespace Data

namespace UI {
// The names are char arrays, so == between two of them compares addresses and not letters. Compare
// through std::string_view or std::string.
constexpr char SPLASH_VIEW[] = "SplashView";
// The claw machine's test closes this view with the literal "InGameView", so a new value here
// would have to be repeated there.
constexpr char IN_GAME_VIEW[] = "InGameView";
constexpr char DRAG_GUIDE_VIEW[] = "DragGuideView";
constexpr char FXVIEW_VIEW[] = "FXView";
constexpr char BANNER_VIEW[] = "BannerView";
constexpr char HOME_VIEW[] = "HomeView";
constexpr char HOME_VIEW_V2[] = "HomeView_v2";
constexpr char PETS_VIEW[] = "PetsView";
constexpr char PET_TOAST_VIEW[] = "PetToastView";
constexpr char PET_GAIN_GUIDE_VIEW[] = "PetGainGuideView";
constexpr char PET_HATCH_GUIDE_VIEW[] = "PetHatchGuideView";
constexpr char PET_NOTIFICATION_VIEW[] = "PetNotificationView";
constexpr char PET_HATCH_SUCCESS_VIEW[] = "PetHatchSuccessView";
constexpr char PET_NAME_VIEW[] = "PetNameView";
constexpr char LEVEL_LIST_VIEW[] = "LevelListView";
constexpr char LEVEL_SELECT_VIEW[] = "LevelSelectView";
constexpr char GAME_CATEGORY_LIST_VIEW[] = "GameCategoryView";
// The value does not end in View, so it can't be derived from the constant's name. The same holds
// for UnlockResForm, BackHomeDialog and GraffitiGesture below.
constexpr char FINGER_GUIDE_VIEW[] = "FixFingerGuide";
constexpr char FINISHED_STORY_VIEW[] = "FinishedStoryView";
constexpr char TapToUnlockSelectLevel_VIEW[] = "TapToUnlockSelectLevelView";
constexpr char DOMINO_SELECT_LEVEL_VIEW[] = "DominoSelectLevelView";
constexpr char PET_GAME_COMPLETED_VIEW[] = "PetGameCompletedView";
constexpr char GAME_FAILED_VIEW[] = "GameFailedView";
constexpr char GAME_TAP_AWAY_FAILED_VIEW[] = "TapAwayFailedView";
constexpr char SETTING_VIEW[] = "SettingView";
constexpr char GAME_SETTING_VIEW[] = "GameSettingView";
constexpr char ADS_UNLOCK_LEVEL_VIEW[] = "AdsUnlockLevelView";
constexpr char RANDOM_VIEW[] = "RandomView";
constexpr char HINT_VIEW[] = "HintView";
constexpr char UNLOCK_RES_VIEW[] = "UnlockResForm";
// Callers must write HOMR as it stands here, while the string itself reads BackHomeDialog.
constexpr char BACK_HOMR_DIALOG_VIEW[] = "BackHomeDialog";
constexpr char CHECKMUTES_DIALOG_VIEW[] = "CheckMutedView";
constexpr char VASE_ALBUM_VIEW[] = "VaseAlbumView";
constexpr char POP_ALBUM_VIEW[] = "PopAlbumView";
constexpr char TRIPLE_MATCH_VIEW[] = "TripleMatchView";
constexpr char FREE_MODE_GRAFFITI_GESTURE_VIEW[] = "GraffitiGesture";
constexpr char PetGuideView[] = "PetGuideView";
constexpr char CALMO_TIME_UP_VIEW[] = "TimeUpView";
constexpr char OUT_OF_SPACE_VIEW[] = "OutOfSpaceView";
}  // namespace UI

namespace PATH {
// The folders in this namespace end in a slash, so a file name can follow directly: PET_ICON and
// "x" give Main/Sprite/PetIcons/x. One side of the + must be a std::string, because two char
// arrays can't be added.
constexpr char OutfitsRootPath[] = "Main/Prefabs/Obj/Outfits/";
constexpr char PartsRootPath[] = "Main/Prefabs/Obj/Parts/";
constexpr char LOCAL_DATA_PATH[] = "LocalData/";
constexpr char GAME_CATEGORY[] = "Main/Sprite/Category/";
constexpr char PET_ICON[] = "Main/Sprite/PetIcons/";
constexpr char STORAGE_LEVEL_PATH[] = "Main/Sprite/Storage/";
constexpr char SILL_SPRITE_PATH[] = "Main/Sprite/Sill/";
constexpr char FLIP_SPRITE_PATH[] = "Main/Sprite/Flip/";
constexpr char WATER_SORT_LEVEL_PATH[] = "Main/Sprite/WaterSort/";
constexpr char ONELINE_LEVEL_PATH[] = "Main/Sprite/OneLine/";
constexpr char CALMOGAME_LEVEL_PATH[] = "Main/Sprite/CalmoGame/";
constexpr char CALMOGAME_COMPLETE_LEVEL_PATH[] = "Main/Sprite/CalmoGameComplete/";
// The folder is Hint, which lies beside CalmoGame and not inside it.
constexpr char CALMOGAME_HINT_LEVEL_PATH[] = "Main/Sprite/Hint/";
constexpr char TAPAWAY_LEVEL_PATH[] = "Main/Sprite/TapAway/";
constexpr char RISEUP_LEVEL_PATH[] = "Main/Sprite/RiseUp/";
constexpr char POLYSPHERE_LEVEL_PATH[] = "Main/Sprite/PolySphere/";
constexpr char CATCH_DOLL_Shadow_PATH[] = "Main/Sprite/CatchDoll/Shadow/";
constexpr char VASE_ALBUM_PATH[] = "Main/Sprite/VaseAlbum/DollCollect/";
constexpr char VASE_ALBUM_Shadow_PATH[] = "Main/Sprite/VaseAlbum/Shadow/";
constexpr char POP_ALBUM_PATH[] = "Main/Sprite/PopAlbum/DollCollect/";
constexpr char POP_ALBUM_Shadow_PATH[] = "Main/Sprite/PopAlbum/Shadow/";
constexpr char NUTBOLTSORT_SPRITE_PATH[] = "Main/Sprite/NutBoltSort/";
constexpr char FRAME_MASK_PATH[] = "Main/Sprite/FrameMask/";
constexpr char GREEN_MASK_PATH[] = "Main/Sprite/GreenMask/";
constexpr char MUSHROOM_ICON_PATH[] = "Main/Sprite/Mushroom/Icon/";
constexpr char SHELL_ICON_PATH[] = "Main/Sprite/Shell/";
// The four kitchen folders are siblings under KitchenWhole, so renaming that folder means changing
// all four constants.
constexpr char KITCHEN_CLEAN_PATH[] = "Main/Sprite/KitchenWhole/Clean/";
constexpr char KITCHEN_WIPE_DRY_PATH[] = "Main/Sprite/KitchenWhole/WipeDry/";
constexpr char KITCHEN_DIRTY_PATH[] = "Main/Sprite/KitchenWhole/Dirty/";
constexpr char KITCHEN_WATER_STAIN_PATH[] = "Main/Sprite/KitchenWhole/WaterStain/";
// A bare name without folder or slash, like UI_MASK_TEXTURES. Text appended to it runs straight
// on, as in Mask1.
constexpr char MASK_TEXTURES[] = "Mask";
constexpr char UI_MASK_TEXTURES[] = "UIMask";
constexpr char MATERIALS[] = "Main/Materials/";
constexpr char SPINE[] = "Main/Spine/";
constexpr char GAME_ITEM_ICON[] = "Main/Sprite/TripleMatchItemIcons/";
constexpr char TRIPLE_MATCH_ITEMS_PREFAB[] = "Main/Prefabs/Obj/TripleMatchItem/";
constexpr char ITEMS_TEXTURES[] = "Main/Sprite/TripleMatchItemSkins/";
}  // namespace PATH

namespace Config {
// Both entries are whole paths with folder and extension, so nothing is appended to them, unlike
// the folders in PATH.
constexpr char ItemConfig[] = "Main/Json/3D_items_config_combined.csv";
constexpr char ItemScaleConfig[] = "Main/Json/3D_item_performance_config_combined.csv";
}  // namespace Config

namespace GameCategory {
constexpr char CALMO_GAME[] = "CalmoGame";
// The constant says SPITE_BALL, the value Splitball with a small b. Code that compares categories
// has to match the value.
constexpr char SPITE_BALL[] = "Splitball";
constexpr char WATER_SORT[] = "WaterSort";
constexpr char DOMINO[] = "Domino";
constexpr char DOT[] = "Dot";
constexpr char PAPER_FOLD[] = "PaperFold";
constexpr char SORT_CAT[] = "SortCat";
}  // namespace GameCategory

namespace Name {
constexpr char GAME_CONFIG[] = "ConfigEncrypt.json";
// Holds the same string as GAME_CONFIG, so choosing between the two constants does not change the
// file name.
constexpr char GAME_TEST_CONFIG[] = "ConfigEncrypt.json";
constexpr char LOCAL_LANGUAGE_CONFIG[] = "Language";
constexpr char REVOLVE_ID[] = "Revolve";
// The space is part of the id, as in Double Gem, Place Holder and Combo Score. An id written
// without it does not match.
constexpr char LINE_BLAST_ID[] = "Line Blast";
constexpr char BOMB_ID[] = "Bomb";
constexpr char DOUBLE_GEM_ID[] = "Double Gem";
constexpr char PLACE_HOLDER_ID[] = "Place Holder";
constexpr char COMBO_SCORE_ID[] = "Combo Score";
}  // namespace Name

namespace Sound {
// The folder alone. The constants below repeat it in full, so moving the sounds means changing
// each of them too.
constexpr char SOUND[] = "Main/Sounds/";
constexpr char BLOCK[] = "Main/Sounds/Block.mp3";
constexpr char BOMB[] = "Main/Sounds/Bomb.mp3";
constexpr char BUTTON[] = "Main/Sounds/button.mp3";
// The numbers run from 1 to 5, so an index counted from 0 needs one added, and there is no
// constant above 5.
constexpr char ELIMINATE_1[] = "Main/Sounds/eliminate1.mp3";
constexpr char ELIMINATE_2[] = "Main/Sounds/eliminate2.mp3";
constexpr char ELIMINATE_3[] = "Main/Sounds/eliminate3.mp3";
constexpr char ELIMINATE_4[] = "Main/Sounds/eliminate4.mp3";
constexpr char ELIMINATE_5[] = "Main/Sounds/eliminate5.mp3";
constexpr char GEM[] = "Main/Sounds/gem.mp3";
constexpr char ROCKET[] = "Main/Sounds/rocket.mp3";
constexpr char NEWHIGH[] = "Main/Sounds/newhigh.mp3";
constexpr char ENDINGFAILED[] = "Main/Sounds/endfailed.mp3";
constexpr char ENDINGSUCCESS[] = "Main/Sounds/endsuccess.mp3";
constexpr char TIMBER[] = "Main/Sounds/timber.mp3";
}  // namespace Sound

namespace Material {
// Only a file name with its extension. Put after PATH::MATERIALS it gives
// Main/Materials/PieceMat.mat.
constexpr char PIECE_MAT[] = "PieceMat.mat";
constexpr char UI_GRAY[] = "UIGray.mat";
}  // namespace Material

}  // namespace GameConfig
#endif
