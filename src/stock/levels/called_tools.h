// Tools for levels that use callbacks. Levels with a Play() coroutine don't need them.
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

// A towel that also wipes while nobody holds it.
class CalledTowel : public TowelToolDragScript {
 public:
  std::vector<Node> spots;
  Callback<> FinishedCallback;  // called when all spots are wiped

  Awaitable Init(Callback<> finished, Callback<> moveInCallback);  // flies in from half a screen beyond the edge
  // Flies in from the position `away`, or appears at its rest position if toolAnimation is false
  Awaitable Init(Callback<> finished, Callback<> moveInCallback, bool toolAnimation);

 private:
  Sequence WipeSpots();
};

#endif
