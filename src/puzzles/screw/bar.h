// The bars of a screw board. Two screws hold a bar still, on one screw it swings, and without any it falls.
#ifndef PUZZLES_SCREW_BAR_H
#define PUZZLES_SCREW_BAR_H

#include "engine/body.h"
#include "game/level.h"

namespace ScrewPuzzle {

class Screw;

enum class ColorID { Gray, Orange, Pink, Purple, Red, Green, Blue, Yellow };  // colours of bars, keys and locks
Color TintOf(ColorID);

constexpr float outOfSight = -20;  // a bar that has fallen below this y is gone

// A hole in the board or in a bar.
class Hole : public Component {
 public:
  float GetRadius() const { return mask_.Bounds().width / 2; }
  void ChangeOrder(int baseOrder) { rim_.SetOrder(baseOrder + 1); }
  Node Pierce();  // Hides all of the hole but its rim. Returns the shape that has to be cut out of the bar.

 private:
  Node rim_ = Child("Rim"), mask_ = Child("Mask");
};

// The first child of a bar is its drawing, in white. The parent is named after the bar's layer, such as "Layer2". A bar
// collides only with screws and with bars of its own layer.
class Bar : public Component {
 public:
  // Makes the bar turn clockwise by itself, unless two screws hold it: by RotateSpeed / 50 degrees per second
  const float rotateSpeed = FromScene("RotateSpeed", 0);
  const float gearSpeed = FromScene("GearSpeed", 0);  // speed at which the screws turn the bar, in degrees per second
  const Ref<Body> body = object.Add<Body>();

  Bar() { body->SetType(BodyType::Static); }
  void Init();
  void CreateHole(Ref<Screw>);
  Node HoleAt(Vec place) const;  // the hole that lines up with `place`, or empty
  void SlipOnto(Vec screw);      // moves the bar by the last bit, so that its hole lies exactly on the screw

  void AddConnect(int v, Vec screwPosition);  // v is 1 if a screw was added, and -1 if one was removed
  void UpdateState(bool isRemove);
  void EableStatic(bool isStatic);
  void EnableGravity(bool isOn) { body->SetGravityScale(isOn ? 2 : 0); }
  void ResetPos(Vec pos, Vec rot, bool isInLock, bool isActive);

  bool IsStatic() const { return body->Type() == BodyType::Static; }
  bool IsFree() const { return connectedCount_ < 1; }
  int GetConnectedCount() const { return connectedCount_; }
  bool IsInLock() const { return isInLock_; }
  ColorID GetColorId() const { return colorID_; }

  // Boosters
  void Broken();
  // Tosses the bar to the top of the screen. With `leavesLayer`, it also hits the bars of other layers on the way up.
  void AddForce(bool leavesLayer);

  // For creating boards
  void SetColorId(ColorID id) { colorID_ = id; }
  void ChangeColorMat(ColorID id) { plank_.SetColor(TintOf(id)); }
  void ChangeLayer(int layer);
  void ShowInTheWay() { Flash("#d8323c"); }  // the bar covers a hole that was tapped
  void ShowFitsKey() { Flash("#ffffff"); }   // the bar has the colour of a key that was tapped
  void CheckRot() { object.SetAngles({.x = 0, .y = 0}); }

 private:
  void EveryFrame(Seconds) override;
  void EveryPhysicsStep(Seconds) override;
  void WhenMet(Ref<Collider>) override;

  int LayerNumber() const;
  void CheckUseWood();
  void Flash(Color);
  bool IsPinnedAsAtFirst() const;
  Sequence NudgeIfBalanced();
  void Knock(const std::vector<Impact>&);
  void TryAddRotate();
  Sequence TossUp();
  void EndToss();
  void StopSequences() { balancing_.Stop(), lifting_.Stop(); }

  ColorID colorID_ = FromScene("ColorID", ColorID::Gray);
  const bool lock_ = FromScene("Lock", false);  // the bar floats until something hits it, or its last screw is removed
  const Node plank_ = object.Child(0);
  Node woodCover_;

  // Start position and rotation, relative to the bar's layer, since the whole board may move.
  const Vec basePosition_ = object.LocalPosition(), baseRotation_ = object.LocalAngles();
  std::vector<Vec> baseHolePositions_, connectHolePositions_;

  Sequence balancing_, lifting_;
  Tween flash_;
  int connectedCount_ = 0;
  Seconds looseFor_ = 0s;
  bool isInit_ = false, isInLock_ = false, canAddColliderForce_ = false;
  Seconds lastBlockCollisionTime_ = -1s;
};

std::vector<Ref<Bar>> BarsOf(const std::vector<Ref<Collider>>&);

}  // namespace ScrewPuzzle
#endif
