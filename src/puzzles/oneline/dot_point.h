// A point of a one-line figure, with its animated rings and the numbers that tips give it.
#ifndef PUZZLES_ONELINE_DOT_POINT_H
#define PUZZLES_ONELINE_DOT_POINT_H

#include "engine/engine.h"
#include "engine/messages.h"

namespace Dot {

enum class E_DotPoint_SpriteType { Point, Heart, Star, Ball };

class DotPoint : public Component {
 public:
  void SetColor(Color);
  void ChangeSprite(E_DotPoint_SpriteType);  // after this call, the point twinkles instead of sending out rings

  void ConnectAnim();  // the stroke has just reached this point
  void StayAnim();     // after an undo, the stroke ends at this point
  void KillAllAnim();

  void AddTipIndex(int tipIndex);  // several numbers are shown in turn
  void ShowTip();

 private:
  void BeforeFirstFrame() override;
  Sequence Arrive();
  Sequence Pulse();
  Sequence Succeed();
  void SuccessAnim();
  Sequence ShowIndexInTurn();
  Tween Spread(Node ring, float scale, Seconds growing, Seconds fading) const;

  Node sprite_ = Child("Sprite"), circle1_ = Child("Circle1"), circle2_ = Child("Circle2"), tipRing_ = Child("TipRing");
  Node index_ = Child("Index");
  Ref<Text> txtIndex_ = Child("Number");
  Ref<Puppet> calmoConnectAnim_ = Child("Twinkle");

  bool isOneLine_ = true;
  std::vector<int> tipIndexList_;
  Awaitable rings_, indexInTurn_;
  std::vector<Lasting> listening_;
};

}  // namespace Dot
#endif
