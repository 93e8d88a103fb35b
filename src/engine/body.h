// 2D physics: rigid bodies, and the hinges between them.
#ifndef ENGINE_BODY_H
#define ENGINE_BODY_H

#include <limits>

#include "engine/collider.h"

namespace engine {

namespace inside {
struct Box2DBody;
struct Box2DJoint;
}  // namespace inside

enum class BodyType {
  Dynamic,    // moved by forces and collisions
  Kinematic,  // moved only by the game; pushes other bodies, and nothing stops it
  Static      // stands still
};

struct FrozenAxes {
  bool x = false, y = false, turn = false;
  bool operator==(const FrozenAxes&) const = default;
};

// A point at which a body touches another one.
struct Impact {
  Vec point;
  Vec normal;  // away from the other body
  // Velocity of the other body relative to this one: when the contact began (in WhenMet), or now (in WhileMet)
  Vec velocity;
  float mass = 0;  // mass of the other body; 0 if it isn't dynamic
};

// A rigid body. Its shape consists of the colliders of its node and of all descendants that have no body of their own,
// except triggers. Colliders without any body are static ground. A disabled body stands still, and others pass through
// it.
//   "Ball": { "Body": { "mass": 2 }, "CircleCollider": { "bounce": 0.4 } }
class Body : public Component {
 public:
  Body();
  ~Body() override;

  void SetType(BodyType);
  BodyType Type() const;
  void SetMass(float);  // 0: the mass is the body's area in square units
  float Mass() const;
  void SetGravityScale(float);  // 0: it floats; negative: it rises
  // Damping rates: with 0.1, a body loses about 10 % of its speed per second, with 1 about 63 %
  void SetDrag(float drag, float spinDrag);
  void Freeze(FrozenAxes);  // {.turn = true} prevents rotation; {} unfreezes all axes

  // Keeps a dynamic body's origin inside this rectangle in world space, whatever hits the body. A body that is already
  // outside isn't pulled in. {} removes the limit. Has no effect while the body's colliders are disabled.
  void KeepWithin(std::optional<Rect>);

  Vec Velocity() const;  // in units per second
  void SetVelocity(Axes);
  float Spin() const;  // in degrees per second, counter-clockwise
  void SetSpin(float);

  // Forces act during the next physics step only
  void AddForce(Vec);
  void AddForce(Vec, Vec worldPoint);
  void AddTorque(float);
  // Impulses change the velocity immediately
  void AddImpulse(Vec);
  void AddSpinImpulse(float);

  // Moves the body's origin to this point during the next physics step, and pushes other bodies aside. Walls still stop
  // a dynamic body. Pass a top speed if the body must not squeeze others through walls; no body is faster than 200
  // units per second. Afterwards a dynamic body stands still: it isn't thrown when the player drops it.
  void DragTo(Vec worldPoint, float topSpeed = std::numeric_limits<float>::max());
  void DragToAngle(float angle);

  void Wake();
  bool IsAtRest() const;  // whether the body is asleep: nothing has moved it for a while

  // For use in WhenMet and WhileMet: the points at which the body touches this collider. Empty if they don't touch, if
  // one of the touching colliders is a trigger, or if neither belongs to a dynamic body.
  std::vector<Impact> ImpactsWith(Ref<Collider>) const;

 private:
  void WhenDestroyed() override;
  void CopyFrom(const Component& original) override;
  std::unique_ptr<inside::Box2DBody> box2dBody_;
};

// Colliders on these two object layers pass through each other, and their contacts aren't reported. `pass` = false
// undoes it.
void IgnoreCollisions(std::string_view objectLayer, std::string_view other, bool pass = true);
void ResetIgnoredCollisions();  // undoes all calls of IgnoreCollisions; the game does so when a level ends

// Connects two bodies, which then rotate around the hinge's position. The first one is the body of the hinge's node or,
// if it has none, of the nearest parent with a body. If a body needs several hinges, give it a child node for each.
//   "Claw/LeftFinger/Pin": { "Hinge": { "to": "Claw", "limits": [-40, 10], "speed": 90, "torque": 20 } }
class Hinge : public Component {
 public:
  Hinge();
  ~Hinge() override;

  void Connect(Ref<Body> to);  // connects the bodies where they are now; empty: connects the hinge's body to the ground
  void Connect(Ref<Body> to, Vec anchor);  // pulls this point, in the other body's local space, to the hinge
  void Disconnect();
  Ref<Body> ConnectedBody() const;
  Vec ConnectedAnchor() const;  // in the local space of the connected body

  // Limits of the rotation relative to the connected body: in degrees, counter-clockwise from the angle at which the
  // two bodies were connected
  void SetLimits(float lowest, float highest);
  // Speed in degrees per second; a torque of 0 switches the motor off
  void SetMotor(float speed, float greatestTorque);

 private:
  void BeforeFirstFrame() override;
  void WhenDestroyed() override;
  void CopyFrom(const Component& original) override;

  std::unique_ptr<inside::Box2DJoint> joint_;
};

}  // namespace engine
#endif
