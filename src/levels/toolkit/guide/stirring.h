// All is in place, and something is wrong: whatever isn't right stirs softly, again and again. Where once wasn't enough
// it sparkles, too, until a finger comes.
#ifndef LEVELS_TOOLKIT_GUIDE_STIRRING_H
#define LEVELS_TOOLKIT_GUIDE_STIRRING_H

#include "game/level.h"

void Stir(Node thing);  // once. It may be on a screen, too

//   object.Add<Stirring>()->whatIsWrong = [this] { return IsFull() ? Misplaced() : std::vector<Node>(); };
class Stirring : public Component {
 public:
  std::function<std::vector<Node>()> whatIsWrong;  // asked whenever nobody has touched anything for two seconds
  bool sparkles = true;                            // not where that would cover what is right, too

 private:
  void EveryFrame(Seconds) override;
  void Rest();
  Seconds quiet_ = 0s;
  int stirs_ = 0;  // since then
  std::vector<Lasting> sparks_;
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
