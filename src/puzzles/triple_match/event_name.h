// Events between the backpack, the level and its screen.
#ifndef PUZZLES_TRIPLE_MATCH_EVENT_NAME_H
#define PUZZLES_TRIPLE_MATCH_EVENT_NAME_H

namespace TripleMatch {

enum class EventName {
  CollectItemEvent,  // (name, false): a toy has landed in its slot. (name, true): a toy that had landed is thrown back
  UpdateCollectNum,  // (name): a toy has landed, or a merge has ended
  CombineItemEvent,  // (name): three toys begin to merge
  WillGameFinish,    // the last toys that the level asks for are flying to the backpack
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
