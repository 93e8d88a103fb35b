// Things that fall, bounce, push each other and swing.
#ifndef ENGINE_BODY_H
#define ENGINE_BODY_H

#include <limits>

#include "engine/collider.h"

namespace engine {

namespace inside {
struct Solid;
struct Pin;
}  // namespace inside

enum class BodyType {
  Dynamic,    // forces move it
  Kinematic,  // only the game moves it, and nothing stops it
  Static      // it stands
};

struct FrozenAxes {
  bool x = false, y = false, turn = false;
  bool operator==(const FrozenAxes&) const = default;
};

// Where one body touches another.
struct Impact {
  Vec point;
  Vec normal;      // away from the other one
  Vec velocity;    // of the other one, as this one saw it when they met, or sees it now
  float mass = 0;  // of the other one; 0: nothing moves it
};

// Gives a thing weight. Its colliders, and those of all below it that has no body, are its shape; triggers are not.
// Colliders without any body are ground. Off, it rests, and others pass through it.
//   "Ball": { "Body": { "mass": 2 }, "CircleCollider": { "bounce": 0.4 } }
class Body : public Component {
 public:
  Body();
  ~Body() override;

  void SetType(BodyType);
  BodyType Type() const;
  void SetMass(float);  // 0: from its area, 1 for each square unit
  float Mass() const;
  void SetGravityScale(float);               // 0: it floats; less: it rises
  void SetDrag(float drag, float spinDrag);  // the share of its speed that it loses in a second, if that is little
  void Freeze(FrozenAxes);                   // {.turn = true}: it stays upright; {}: it is free again

  // However it is hit or thrown, its origin doesn't leave this part of the world; {}: it may. One whose colliders are
  // off is out of play, and falls where it likes.
  void KeepWithin(std::optional<Rect>);

  Vec Velocity() const;  // in units a second
  void SetVelocity(Axes);
  float Spin() const;  // in degrees a second, counter-clockwise
  void SetSpin(float);

  // Forces work during the next step only
  void AddForce(Vec);
  void AddForce(Vec, Vec worldPoint);
  void AddTorque(float);
  // Impulses change its speed at once
  void AddImpulse(Vec);
  void AddSpinImpulse(float);

  // It is there after the next step, and pushes others aside on its way. Walls still stop a dynamic one; give it a
  // top speed if it must not squeeze others through them. None is faster than 200 units a second, and none
  // flies on when it is let go.
  void CarryTo(Vec worldPoint, float topSpeed = std::numeric_limits<float>::max());
  void TurnTo(float angle);

  void Wake();
  bool IsAtRest() const;  // nothing has moved it for a while

  // For WhenMet and WhileMet: one for each point where they touch; none if they don't, or if one is a trigger
  std::vector<Impact> ImpactsWith(Ref<Collider>) const;

 private:
  void WhenDestroyed() override;
  void CopyFrom(const Component& original) override;
  std::unique_ptr<inside::Solid> solid_;
};

// Whether things of two object layers meet at all. They do until somebody says otherwise.
void IgnoreCollisions(std::string_view objectLayer, std::string_view other, bool pass = true);
void ResetIgnoredCollisions();  // as at first. The game sees to that when a level ends

// Pins the body that it belongs to, its own or the nearest above, to another one: both turn about the place where the
// hinge is. A thing with several hinges has a part for each.
//   "Claw/LeftFinger/Pin": { "Hinge": { "to": "Claw", "limits": [-40, 10], "speed": 90, "torque": 20 } }
class Hinge : public Component {
 public:
  Hinge();
  ~Hinge() override;

  void Connect(Ref<Body> to);              // as both are now; nothing: to the ground
  void Connect(Ref<Body> to, Vec anchor);  // this point of the other one, in its own units, comes to the hinge
  void Disconnect();
  Ref<Body> ConnectedBody() const;
  Vec ConnectedAnchor() const;  // in units of the other one

  // The body turns against the other one, counter-clockwise, in degrees from where it was when they were connected
  void SetLimits(float lowest, float highest);
  void SetMotor(float speed, float greatestTorque);  // in degrees a second; without torque it is off

 private:
  void BeforeFirstFrame() override;
  void WhenDestroyed() override;
  void CopyFrom(const Component& original) override;

  std::unique_ptr<inside::Pin> pin_;
};

}  // namespace engine
#endif
