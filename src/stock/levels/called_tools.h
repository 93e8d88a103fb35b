// Tools for rules that are driven by callbacks. A course of play needs neither.
#ifndef STOCK_LEVELS_CALLED_TOOLS_H
#define STOCK_LEVELS_CALLED_TOOLS_H

#include "levels/care/towel.h"

class CalledTool : public ToolNoTargetDragScript {
 public:
  void SetTouchMoveCallback(Callback<float> up, Callback<float> down, Callback<> stop);
  Awaitable ToolMoveInAnimation(Callback<> then = {});
  void pauseTouch() { DisableTouch(); }
  void restartTouch() { EnableTouch(); }
};

// It wipes also while nobody holds it.
class CalledTowel : public TowelToolDragScript {
 public:
  std::vector<Node> spots;
  Callback<> FinishedCallback;  // all have been wiped

  Awaitable Init(Callback<> finished, Callback<> moveInCallback);  // from half a screen beyond the edge
  Awaitable Init(Callback<> finished, Callback<> moveInCallback, bool toolAnimation);  // from where its origin is

 private:
  Sequence WipeSpots();
};

#endif
