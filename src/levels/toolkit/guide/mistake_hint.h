// Hints at mistakes: objects in the wrong place shake, or glide back.
#ifndef LEVELS_TOOLKIT_GUIDE_MISTAKE_HINT_H
#define LEVELS_TOOLKIT_GUIDE_MISTAKE_HINT_H

#include "game/level.h"

void ShakeSoftly(Node node);  // shakes the node once; also works on a UI screen

// Shakes the objects that are in the wrong place, again and again, for as long as there are any.
//   object.Add<MistakeHint>()->whatIsWrong = [this] { return IsFull() ? Misplaced() : std::vector<Node>(); };
class MistakeHint : public Component {
 public:
  std::function<std::vector<Node>()> whatIsWrong;  // called whenever the player has done nothing for two seconds

 private:
  void EveryFrame(Seconds) override;
  Seconds quiet_ = 0s;
};

// Rejects an object that was dropped in the wrong place or too early: it shakes, and glides back to `place`, where it
// hides nothing and can be picked up again.
Tween SendBack(Node node, Vec place);

// Attached by SendBack while the object glides back. If a finger presses the object's destination, the object jumps
// there at once, so that the player can pick it up.
class WayBack : public Component {
 public:
  void EndIfMeant(Vec point);

 private:
  friend Tween SendBack(Node, Vec);
  Rect home_;  // the object's destination, in world space
  Tween way_;
};

void SayNo(Node node);  // shakes the node once, and plays the sound for a mistake

#endif
