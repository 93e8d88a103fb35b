// What Box2D knows of a body, of a collider and of a hinge.
#ifndef ENGINE_BODIES_SOLID_H
#define ENGINE_BODIES_SOLID_H

#include <box2d/box2d.h>

#include "engine/body.h"
#include "engine/objects/life.h"

namespace engine::inside {

inline b2Vec2 Flat(Vec v) { return {v.x, v.y}; }

// There is one while there are bodies. A new one begins each time, so the same things fall the same way again.
struct World {
  b2World box{{0, -9.81f}};
  b2Body* ground = nullptr;  // all colliders without a body
  void Step(float time);
};
inline std::unique_ptr<World> world;

struct Solid {
  Solid(Body& owner, Object& thing);
  ~Solid();

  Body& owner;
  Object& thing;
  b2Body* body = nullptr;
  BodyType type = BodyType::Dynamic;
  FrozenAxes frozen;
  float mass = 1, gravityScale = 1, drag = 0, spinDrag = 0;
  float thinness = 0;  // who flies further in a step may miss others
  std::optional<Rect> fence;

  bool isNew = true;        // it hasn't been in any step
  bool wasAwake = false;    // when the step began
  bool isWeighed = false;   // its mass is that of its present shape
  b2Joint* rail = nullptr;  // keeps it on a line, or at a point

  b2Transform at;            // where the thing is
  Affine seen;               // the same, to notice when the game moves it
  bool isMoved = false;      // by the game, since the last step
  bool isFollowing = false;  // the thing is where the body goes in this step

  // In this step it goes somewhere, whatever its own speed is.
  std::optional<b2Vec2> goal;
  std::optional<float> goalAngle;
  float topSpeed = 0;
  b2Vec2 ownSpeed;
  float ownSpin = 0;

  // For the drawing: where its parent saw it before the last step, and after
  Vec from, to;
  bool isGliding = false;
  Vec Where() const { return {thing.position.x, thing.position.y, thing.angles.z}; }
  void Put(Vec);  // z: its angle

  void Update();  // as the game has it now, with all its colliders
  void Follow();  // to where the game has put it
  void SetBoxType();
  void Weigh();
  void Hold();  // as it is frozen
  void BeforeStep(float step);
  void AfterStep();
  void Place();  // the thing, where the body is

 private:
  void WakeNeighbours();
  void Carry(float step);
  void EndCarrying();
  void StopAtFence();
};
inline std::vector<Solid*> solids;  // in order of their creation

// A collider as Box2D has it: in convex pieces.
struct Parts {
  b2Body* body = nullptr;  // that they belong to
  std::vector<b2Fixture*> fixtures;
  b2Vec2 axes[3];  // the collider's two axes and its origin, as the body sees them
  int shape = 0;   // which one of the collider's
  std::uint8_t objectLayer = 0;

  static Parts* Of(const Collider& collider) { return collider.parts_.get(); }
  static void Fit(Collider&);
  void Remove();
};
void FitAllColliders();

struct Pin {
  std::string to;  // the other one, as the scene names it
  b2RevoluteJoint* joint = nullptr;
  Ref<Body> other;
  float lowest = 0, highest = 0, speed = 0, torque = 0;
  bool hasLimits = false;

  void Set();  // what it says, on the joint
};

}  // namespace engine::inside
#endif
