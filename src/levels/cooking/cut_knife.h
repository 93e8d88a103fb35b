// A knife that travels above something to eat, and drops at a touch anywhere. And the pieces that it leaves.
#ifndef LEVELS_COOKING_CUT_KNIFE_H
#define LEVELS_COOKING_CUT_KNIFE_H

#include "game/level.h"

enum class E_CutType {
  Watermelon,  // it swings to and fro until it has cut, and stands still for a drop
  Cucumber     // it sweeps once to the right end, and cuts as often as it is dropped. It waits for the first touch
};

// The thing travels, and its part "Blade" drops. That stands on its tip.
class CutKnife : public Component {
 public:
  void Init(E_CutType cutType, Node food);        // it sets off
  void AddCutListener(Callback<float> listener);  // hears at which x of the world the tip has met the food
  void AddMoveListener(Callback<> listener);      // hears that a sweep is over
  Sequence Reset();                               // it sets off again, for another try

 private:
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void MoveAnim();
  Sequence SwingUntilCut();
  Sequence Swing();
  Tween TravelTo(float x);
  Sequence Sweep();
  Sequence ChopAtEveryTouch();
  Sequence Touched();
  Sequence Drop();

  Node blade_ = Child("Blade"), food_;
  float leftX_ = FromScene("leftX"), rightX_ = FromScene("rightX"), moveSpeed_ = FromScene("moveSpeed");
  float depth_ = FromScene("depth");
  float restY_ = blade_.LocalPosition().y;
  E_CutType cutType_ = E_CutType::Watermelon;
  bool isReady_ = false, isTouchSpent_ = false, hasCut_ = false, isUsed_ = false;
  std::vector<Callback<float>> onCut_;
  std::vector<Callback<>> onMoveOver_;
  PendingAnswer<bool> touched_;
};

// A piece of food has the parts "Skin", which is all of the food, "Span", a box inside which that is seen, and "Face".
void ShowBetween(Node piece, float fromX, float toX);  // of the skin, in units of the piece
float Offstage(Node food);                             // so far from the middle no screen shows any of it

#endif
