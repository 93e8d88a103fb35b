// A/B variants, and the places in the game where ads are shown. The places' names are sent to analytics as they are.
#ifndef DATA_COMMON_ENUM_H
#define DATA_COMMON_ENUM_H

namespace CommonEnum {

enum class AB_MODE_TYPE { A, B };  // the two variants of an A/B test, each for half of the players

// clang-format off
enum class INTERSTITIAL_PLACE {
  Unknow, BackToHome, BackToLevelList, FinishViewReplay, CollectionToGame, ReplayInGame, UndoInGame, FinishViewNext,
  GameFailReplay, PlayMore, CompleteViewToPet
};
// clang-format on

// clang-format off
enum class REWARDED_PLACE {
  Unknown, SKIP_LEVEL, ADD_TUBE, REPLAY, UNDO, RiseUp_Continue, TapAway_Hammer, TapAway_Bomb, TapAway_AddMove,
  OneLine_Tip, ColorNuts, UNLOCK_LEVEL, Calmo_Hint, Buy_Pet_Item, Level_Time_Up, UNLOCK_TripleMatch_Prop
};
// clang-format on

}  // namespace CommonEnum

using CommonEnum::AB_MODE_TYPE, CommonEnum::INTERSTITIAL_PLACE, CommonEnum::REWARDED_PLACE;

namespace DescDefine {
constexpr char videoNotAvailable[] = "Video not available";
}
namespace EventsDefine {
constexpr char FinishAppLoading[] = "FinishAppLoading";
}

#endif
