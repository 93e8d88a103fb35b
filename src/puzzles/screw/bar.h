// The planks of a screw board. Two screws hold one still, on one it swings, and without any it falls.
#ifndef PUZZLES_SCREW_BAR_H
#define PUZZLES_SCREW_BAR_H

#include "engine/body.h"
#include "game/level.h"

namespace ScrewPuzzle {

class Screw;

enum class ColorID { Gray, Orange, Pink, Purple, Red, Green, Blue, Yellow };  // of bars, keys and locks
Color TintOf(ColorID);

constexpr float outOfSight = -20;  // what has fallen so far is gone

// One of the board, or of a bar.
class Hole : public Component {
 public:
  float GetRadius() const { return mask_.Bounds().width / 2; }
  void ChangeOrder(int baseOrder) { rim_.SetOrder(baseOrder + 1); }
  Node Pierce();  // only its rim is left. Returns the shape to look through

 private:
  Node rim_ = Child("Rim"), mask_ = Child("Mask");
};

// Its first part is its picture, in white. It lies in a thing called like "Layer2", and meets only screws and the bars
// of that layer.
class Bar : public Component {
 public:
  const float rotateSpeed = FromScene("RotateSpeed", 0);  // clockwise by itself, unless it is held still
  const float gearSpeed = FromScene("GearSpeed", 0);      // its screws drive it, in degrees a second
  const Ref<Body> body = object.Add<Body>();

  Bar() { body->SetType(BodyType::Static); }
  void Init();
  void CreateHole(Ref<Screw>);
  Node HoleAt(Vec place) const;  // nothing, if none lines up with it
  void SlipOnto(Vec screw);      // the last bit, so that its hole lies just there

  void AddConnect(int v, Vec screwPosition);  // 1: a screw pins it; -1: one lets go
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
  void AddForce(bool leavesLayer);  // tosses it to the top of the screen

  // For whoever builds a board
  void SetColorId(ColorID id) { colorID_ = id; }
  void ChangeColorMat(ColorID id) { plank_.SetColor(TintOf(id)); }
  void ChangeLayer(int layer);
  void ShowInTheWay() { Flash("#d8323c"); }  // it lies over a hole that was tapped
  void ShowFitsKey() { Flash("#ffffff"); }   // it has the colour of a key that was tapped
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
  const bool lock_ = FromScene("Lock", false);  // it floats until it is hit, or its last screw is taken
  const Node plank_ = object.Child(0);
  Node woodCover_;

  // Seen from its layer, since the whole board may slide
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
