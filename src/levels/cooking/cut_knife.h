// A knife that travels above a piece of food and drops when the screen is touched anywhere. Also shows the cut pieces.
#ifndef LEVELS_COOKING_CUT_KNIFE_H
#define LEVELS_COOKING_CUT_KNIFE_H

#include "game/level.h"

enum class E_CutType {
  Watermelon,  // swings from side to side until it has cut, and stops while it drops
  // Waits for the first touch, then moves once to the right end. Cuts at each touch without stopping.
  Cucumber
};

// The node moves sideways; its child "Blade" moves down. The origin of the blade must be its tip.
class CutKnife : public Component {
 public:
  void Init(E_CutType cutType, Node food);        // starts the knife
  void AddCutListener(Callback<float> listener);  // called at each cut, with the world x of the blade's tip
  void AddMoveListener(Callback<> listener);      // called when a Cucumber knife has reached the right end
  Sequence Reset();                               // starts the knife again for another try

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

// A piece of food has the children "Skin" (the whole food), "Span" (a mask for the skin) and "Face" (the cut face).
void ShowBetween(Node piece, float fromX, float toX);  // shows the skin between two x, in local space
float Offstage(Node food);                             // an x at which no screen shows any of the food

#endif
