// Delays and fades that end with a callback. A level's Play() needs none of them, as it can await:
//   co_await thing.FadeTo(0, 0.5s);
#ifndef STOCK_GAME_LEVEL_CALLBACKS_H
#define STOCK_GAME_LEVEL_CALLBACKS_H

#include "game/level.h"

class LevelCallbacks : public BaseController {
 public:
  virtual void SelectFunction() {}  // first step of levels that begin with DelayStartFunction

 protected:
  Sequence Delay(Seconds, Callback<> then);
  Sequence DelayEndOfFrame(Callback<> then);
  Sequence DelayStartFunction();  // calls SelectFunction at the end of this frame

  // `Seconds` is the duration of a complete fade: a half-transparent node takes half of it.
  Sequence ShowObjIEnumerator(Node, Callback<> then, Seconds);
  Sequence ShowObjAndWaitIEnumerator(Node, Seconds wait, float speed, Callback<> then);
  Sequence DismissObjIEnumerator(Node, Callback<> then, Seconds, Seconds delay = {});
  // Runs in real time, so also while the game is paused
  Sequence DismissObjIReallyEnumerator(Node, Callback<> then, Seconds);
  void DismissObjImmediately(Node);
};

#endif
