// For levels: delays and fades that end with a callback. A course of play needs none of them:
//   co_await thing.FadeTo(0, 0.5s);
#ifndef STOCK_GAME_LEVEL_CALLBACKS_H
#define STOCK_GAME_LEVEL_CALLBACKS_H

#include "game/level.h"

class LevelCallbacks : public BaseController {
 public:
  virtual void SelectFunction() {}  // the first step of levels that begin with DelayStartFunction

 protected:
  Sequence Delay(Seconds, Callback<> then);
  Sequence DelayEndOfFrame(Callback<> then);
  Sequence DelayStartFunction();  // SelectFunction, at the end of this frame

  // The time is that of a whole fade: what is half there takes half of it.
  Sequence ShowObjIEnumerator(Node, Callback<> then, Seconds);
  Sequence ShowObjAndWaitIEnumerator(Node, Seconds wait, float speed, Callback<> then);
  Sequence DismissObjIEnumerator(Node, Callback<> then, Seconds, Seconds delay = {});
  Sequence DismissObjIReallyEnumerator(Node, Callback<> then, Seconds);  // also while the game stands still
  void DismissObjImmediately(Node);
};

#endif
