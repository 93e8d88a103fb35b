// Further names of screens, messages, images, sounds and files, and limits. Scene paths are in stock/game/prefabs.h.
#ifndef STOCK_GAME_NAMES_AND_LIMITS_H
#define STOCK_GAME_NAMES_AND_LIMITS_H

namespace GameConfig {

namespace CONSTANTS {
constexpr long BAR_FALL_LIMIT = 400, BlockCollisionLimit = 300;
}  // namespace CONSTANTS

namespace Data {
constexpr int PAGE_DOT_LIMIT = 5, IPAD_PAGE_ITEM_LIMIT = 12, VASE_TOTAL_COUNT = 12, POP_TOTAL_COUNT = 10,
              ALBUM_PAGE_ITEM_LIMIT = 12, RANDOM_ITEM_SIZE = 673;
}  // namespace Data

namespace UI {
constexpr char SPLASH_VIEW[] = "SplashView", IN_GAME_VIEW[] = "InGameView", DRAG_GUIDE_VIEW[] = "DragGuideView",
               FXVIEW_VIEW[] = "FXView", BANNER_VIEW[] = "BannerView", HOME_VIEW[] = "HomeView",
               HOME_VIEW_V2[] = "HomeView_v2", PETS_VIEW[] = "PetsView", PET_TOAST_VIEW[] = "PetToastView",
               PET_GAIN_GUIDE_VIEW[] = "PetGainGuideView", PET_HATCH_GUIDE_VIEW[] = "PetHatchGuideView",
               PET_NOTIFICATION_VIEW[] = "PetNotificationView", PET_HATCH_SUCCESS_VIEW[] = "PetHatchSuccessView",
               PET_NAME_VIEW[] = "PetNameView", LEVEL_LIST_VIEW[] = "LevelListView",
               LEVEL_SELECT_VIEW[] = "LevelSelectView", GAME_CATEGORY_LIST_VIEW[] = "GameCategoryView",
               FINGER_GUIDE_VIEW[] = "FixFingerGuide", FINISHED_STORY_VIEW[] = "FinishedStoryView",
               TapToUnlockSelectLevel_VIEW[] = "TapToUnlockSelectLevelView",
               DOMINO_SELECT_LEVEL_VIEW[] = "DominoSelectLevelView", PET_GAME_COMPLETED_VIEW[] = "PetGameCompletedView",
               GAME_FAILED_VIEW[] = "GameFailedView", GAME_TAP_AWAY_FAILED_VIEW[] = "TapAwayFailedView",
               SETTING_VIEW[] = "SettingView", GAME_SETTING_VIEW[] = "GameSettingView",
               ADS_UNLOCK_LEVEL_VIEW[] = "AdsUnlockLevelView", RANDOM_VIEW[] = "RandomView", HINT_VIEW[] = "HintView",
               UNLOCK_RES_VIEW[] = "UnlockResForm", BACK_HOMR_DIALOG_VIEW[] = "BackHomeDialog",
               CHECKMUTES_DIALOG_VIEW[] = "CheckMutedView", VASE_ALBUM_VIEW[] = "VaseAlbumView",
               POP_ALBUM_VIEW[] = "PopAlbumView", TRIPLE_MATCH_VIEW[] = "TripleMatchView",
               FREE_MODE_GRAFFITI_GESTURE_VIEW[] = "GraffitiGesture", PetGuideView[] = "PetGuideView",
               CALMO_TIME_UP_VIEW[] = "TimeUpView", OUT_OF_SPACE_VIEW[] = "OutOfSpaceView";
}  // namespace UI

namespace EVENT {
constexpr char AddCoin[] = "Event_AddCoin", ChangeCoin[] = "Event_UpdateCoin",
               BUNDLE_UPDATE_FINISH[] = "BundleUpdateFinish", QZ_LOGIN_FINISH[] = "QzLoginFinish",
               DOWNLOAD_CONFIG_FINISH[] = "DownloadConfigFinish", ITEM_SPAWN[] = "Item_Spawn",
               ITEM_SUCCESS[] = "Item_Success", GAMEBEGIN[] = "Game_Begin", PARTICLE_PLAY_OVER[] = "Shine_Finish",
               BEGIN_INTERACT[] = "Begin_Interact", DRAW_POINT[] = "Draw_Point", PETS_BACK[] = "Pets_Back",
               CARD_GENERATE_OVER[] = "Card_Generate_Over", CLICK_PET_BUBBLE[] = "ClickPetBubble",
               UPDATE_HATCH_PROCESS[] = "UpdateHatchProcess", UPDATE_FEED_COUNT[] = "UpdateFeedCount",
               UPDATE_PET_ICON[] = "UpdatePetIcon", HAVEFINISHCURRENTLEVEL[] = "HaveFinishCurrentLevel",
               ONLINE_JSON_REPLACE_OVER[] = "OnlineJsonReplaceOver", HIT_GROUND[] = "HitGround";
}  // namespace EVENT

namespace PATH {
constexpr char OutfitsRootPath[] = "Main/Prefabs/Obj/Outfits/", PartsRootPath[] = "Main/Prefabs/Obj/Parts/",
               LOCAL_DATA_PATH[] = "LocalData/", GAME_CATEGORY[] = "Main/Sprite/Category/",
               PET_ICON[] = "Main/Sprite/PetIcons/", STORAGE_LEVEL_PATH[] = "Main/Sprite/Storage/",
               SILL_SPRITE_PATH[] = "Main/Sprite/Sill/", FLIP_SPRITE_PATH[] = "Main/Sprite/Flip/",
               WATER_SORT_LEVEL_PATH[] = "Main/Sprite/WaterSort/", ONELINE_LEVEL_PATH[] = "Main/Sprite/OneLine/",
               CALMOGAME_LEVEL_PATH[] = "Main/Sprite/CalmoGame/",
               CALMOGAME_COMPLETE_LEVEL_PATH[] = "Main/Sprite/CalmoGameComplete/",
               CALMOGAME_HINT_LEVEL_PATH[] = "Main/Sprite/Hint/", TAPAWAY_LEVEL_PATH[] = "Main/Sprite/TapAway/",
               RISEUP_LEVEL_PATH[] = "Main/Sprite/RiseUp/", POLYSPHERE_LEVEL_PATH[] = "Main/Sprite/PolySphere/",
               CATCH_DOLL_Shadow_PATH[] = "Main/Sprite/CatchDoll/Shadow/",
               VASE_ALBUM_PATH[] = "Main/Sprite/VaseAlbum/DollCollect/",
               VASE_ALBUM_Shadow_PATH[] = "Main/Sprite/VaseAlbum/Shadow/",
               POP_ALBUM_PATH[] = "Main/Sprite/PopAlbum/DollCollect/",
               POP_ALBUM_Shadow_PATH[] = "Main/Sprite/PopAlbum/Shadow/",
               NUTBOLTSORT_SPRITE_PATH[] = "Main/Sprite/NutBoltSort/", FRAME_MASK_PATH[] = "Main/Sprite/FrameMask/",
               GREEN_MASK_PATH[] = "Main/Sprite/GreenMask/", MUSHROOM_ICON_PATH[] = "Main/Sprite/Mushroom/Icon/",
               SHELL_ICON_PATH[] = "Main/Sprite/Shell/", KITCHEN_CLEAN_PATH[] = "Main/Sprite/KitchenWhole/Clean/",
               KITCHEN_WIPE_DRY_PATH[] = "Main/Sprite/KitchenWhole/WipeDry/",
               KITCHEN_DIRTY_PATH[] = "Main/Sprite/KitchenWhole/Dirty/",
               KITCHEN_WATER_STAIN_PATH[] = "Main/Sprite/KitchenWhole/WaterStain/", MASK_TEXTURES[] = "Mask",
               UI_MASK_TEXTURES[] = "UIMask", MATERIALS[] = "Main/Materials/", SPINE[] = "Main/Spine/",
               GAME_ITEM_ICON[] = "Main/Sprite/TripleMatchItemIcons/",
               TRIPLE_MATCH_ITEMS_PREFAB[] = "Main/Prefabs/Obj/TripleMatchItem/",
               ITEMS_TEXTURES[] = "Main/Sprite/TripleMatchItemSkins/";
}  // namespace PATH

namespace Config {
constexpr char ItemConfig[] = "Main/Json/3D_items_config_combined.csv",
               ItemScaleConfig[] = "Main/Json/3D_item_performance_config_combined.csv";
}  // namespace Config

namespace GameCategory {
constexpr char CALMO_GAME[] = "CalmoGame", SPITE_BALL[] = "Splitball", WATER_SORT[] = "WaterSort", DOMINO[] = "Domino",
               DOT[] = "Dot", PAPER_FOLD[] = "PaperFold", SORT_CAT[] = "SortCat";
}  // namespace GameCategory

namespace Name {
constexpr char GAME_CONFIG[] = "ConfigEncrypt.json", GAME_TEST_CONFIG[] = "ConfigEncrypt.json",
               LOCAL_LANGUAGE_CONFIG[] = "Language", REVOLVE_ID[] = "Revolve", LINE_BLAST_ID[] = "Line Blast",
               BOMB_ID[] = "Bomb", DOUBLE_GEM_ID[] = "Double Gem", PLACE_HOLDER_ID[] = "Place Holder",
               COMBO_SCORE_ID[] = "Combo Score";
}  // namespace Name

namespace Sound {
constexpr char SOUND[] = "Main/Sounds/", BLOCK[] = "Main/Sounds/Block.mp3", BOMB[] = "Main/Sounds/Bomb.mp3",
               BUTTON[] = "Main/Sounds/button.mp3", ELIMINATE_1[] = "Main/Sounds/eliminate1.mp3",
               ELIMINATE_2[] = "Main/Sounds/eliminate2.mp3", ELIMINATE_3[] = "Main/Sounds/eliminate3.mp3",
               ELIMINATE_4[] = "Main/Sounds/eliminate4.mp3", ELIMINATE_5[] = "Main/Sounds/eliminate5.mp3",
               GEM[] = "Main/Sounds/gem.mp3", ROCKET[] = "Main/Sounds/rocket.mp3",
               NEWHIGH[] = "Main/Sounds/newhigh.mp3", ENDINGFAILED[] = "Main/Sounds/endfailed.mp3",
               ENDINGSUCCESS[] = "Main/Sounds/endsuccess.mp3", TIMBER[] = "Main/Sounds/timber.mp3";
}  // namespace Sound

namespace Material {
constexpr char PIECE_MAT[] = "PieceMat.mat", UI_GRAY[] = "UIGray.mat";
}  // namespace Material

}  // namespace GameConfig
#endif
