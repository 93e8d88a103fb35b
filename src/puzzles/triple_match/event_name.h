// What the backpack, the level and its screen tell each other.
#ifndef PUZZLES_TRIPLE_MATCH_EVENT_NAME_H
#define PUZZLES_TRIPLE_MATCH_EVENT_NAME_H

namespace TripleMatch {

enum class EventName {
  CollectItemEvent,  // a name, and false: such a toy has landed in its slot. True: one that had is thrown back
  UpdateCollectNum,  // a name: after each landing, and at the end of a merge
  CombineItemEvent,  // a name: three begin to merge
  WillGameFinish,    // the last toy that is asked for is on its way
  UpdatePropCountEvent,
  UpdateGamePlayGuideEvent,
  CompleteGamePlayGuideEvent,
  // clang-format off
  // Nobody sends these yet.
  StartGameEvent, UpdatePlayerDataEvent, UpdateGamePanelStateEvent, ReviveEvent, UseRushClockEvent, UpdateDownTimeEvent,
  GameCompleteEvent, StartPropUndoGuideEvent, UpdateCurrentLevelCoinEvent, UseItem
  // clang-format on
};

}  // namespace TripleMatch
#endif
