// A knife that travels above something to eat, and drops at a touch anywhere. And the pieces that it leaves.
#ifndef LEVELS_COOKING_CUT_KNIFE_H
#define LEVELS_COOKING_CUT_KNIFE_H

#include "game/level.h"

// The thing travels, and its part "Blade" drops. That stands on its tip.
class CutKnife : public Component {
 public:
  void Init(Node food, Callback<float> cut);  // hears at which x of the world the tip has met the food

  Sequence SwingUntilCut();  // to and fro. It stands still for a drop, and swings on after a miss
  Sequence Sweep();          // once to the right end, and cuts as often as it is dropped
  Tween GoBack();            // to the left end

 private:
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  Sequence Swing();
  Tween TravelTo(float x);
  Sequence ChopAtEveryTouch();
  Sequence Touched();
  Sequence Drop();

  Node blade_ = Child("Blade"), food_;
  float leftX_ = FromScene("leftX"), rightX_ = FromScene("rightX"), moveSpeed_ = FromScene("moveSpeed");
  float depth_ = FromScene("depth");
  Seconds dropTime_ = FromScene("dropTime");  // for each way
  float restY_ = blade_.LocalPosition().y;
  bool isReady_ = false, isTouchSpent_ = false, hasCut_ = false;
  Callback<float> cut_;
  Later<bool> touched_;
};

// A piece of food has the parts "Skin", which is all of the food, "Span", a box inside which that is seen, and "Face".
void ShowBetween(Node piece, float fromX, float toX);  // of the skin, in units of the piece
float Offstage(Node food);                             // so far from the middle no screen shows any of it

#endif
