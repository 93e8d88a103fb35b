// All is in place, and something is wrong: whatever isn't right stirs softly, again and again.
#ifndef LEVELS_TOOLKIT_GUIDE_MISTAKE_HINT_H
#define LEVELS_TOOLKIT_GUIDE_MISTAKE_HINT_H

#include "game/level.h"

void ShakeSoftly(Node thing);  // once. It may be on a screen, too

//   object.Add<MistakeHint>()->whatIsWrong = [this] { return IsFull() ? Misplaced() : std::vector<Node>(); };
class MistakeHint : public Component {
 public:
  std::function<std::vector<Node>()> whatIsWrong;  // asked whenever nobody has touched anything for two seconds

 private:
  void EveryFrame(Seconds) override;
  Seconds quiet_ = 0s;
};

// "No, back you go": what is put down in the wrong place or too early shakes, and glides back to where it lay. There it
// hides nothing, and can be taken again.
Tween SendBack(Node thing, Vec place);

// On such a thing. A finger that looks for it where it lay needn't wait: it is there at once.
class WayBack : public Component {
 public:
  void EndIfMeant(Vec point);

 private:
  friend Tween SendBack(Node, Vec);
  Rect home_;  // in the world
  Tween way_;
};

void SayNo(Node thing);  // only that

#endif
