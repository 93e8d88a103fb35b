// The Box2D side of bodies, colliders and hinges.
#ifndef ENGINE_BODIES_BOX2D_BODY_H
#define ENGINE_BODIES_BOX2D_BODY_H

#include <box2d/box2d.h>

#include "engine/body.h"
#include "engine/objects/component_state.h"

namespace engine::inside {

inline b2Vec2 Flat(Vec v) { return {v.x, v.y}; }

// Exists while there are bodies. Each level starts with a new world, so the same throw always falls the same way.
struct World {
  b2World box{{0, -9.81f}};
  b2Body* ground = nullptr;  // holds all colliders without a body
  void Step(float time);
};
inline std::unique_ptr<World> world;

struct Box2DBody {
  Box2DBody(Body& owner, Object& node);
  ~Box2DBody();

  Body& owner;
  Object& node;
  b2Body* body = nullptr;
  BodyType type = BodyType::Dynamic;
  FrozenAxes frozen;
  float mass = 1, gravityScale = 1, drag = 0, spinDrag = 0;
  float thinness = 0;  // half of the smallest thickness; a body that moves further in a step may pass through others
  std::optional<Rect> fence;

  bool isNew = true;        // not placed in the world yet
  bool wasAwake = false;    // the body was awake when the last step began
  bool isWeighed = false;   // false if the mass must be calculated again, for example after a change of the colliders
  b2Joint* rail = nullptr;  // joint that holds the frozen axes

  b2Transform at;            // transform of the node
  Affine seen;               // last known transform of the node; it differs if the game has moved the node
  bool isMoved = false;      // the game has moved the node since the last step
  bool isFollowing = false;  // in this step the body moves to the node, not the node to the body

  // Where the body must be after the next step, whatever its own velocity is. Set by DragTo and DragToAngle, and when
  // the game moves a kinematic node.
  std::optional<b2Vec2> goal;
  std::optional<float> goalAngle;
  float topSpeed = 0;
  b2Vec2 ownSpeed;
  float ownSpin = 0;

  // Local position before the last step, and after it; drawing interpolates between them. z is the angle.
  Vec from, to;
  bool isGliding = false;
  Vec Where() const { return {node.position.x, node.position.y, node.angles.z}; }
  void Put(Vec);  // sets the node's local position; z is the angle

  void Update();  // applies all changes that the game has made to the node and its colliders
  void Follow();  // moves the body to the node
  void SetBoxType();
  void Weigh();
  void Hold();  // creates the joint that holds the frozen axes
  void BeforeStep(float step);
  void AfterStep();
  void Place();  // moves the node to the body

 private:
  void WakeNeighbours();
  void Carry(float step);
  void EndCarrying();
  void StopAtFence();
};
inline std::vector<Box2DBody*> box2dBodies;  // in the order of their creation

// The Box2D fixtures of a collider: its shape in convex pieces.
struct Box2DFixtures {
  b2Body* body = nullptr;  // the body that the fixtures belong to; null if the collider isn't simulated
  std::vector<b2Fixture*> fixtures;
  b2Vec2 axes[3];  // the collider's two axes and its origin, relative to the body
  int shape = 0;   // value of the collider's change count shapeVersion_ when the fixtures were made
  std::uint8_t objectLayer = 0;

  static Box2DFixtures* Of(const Collider& collider) { return collider.fixtures_.get(); }
  static void Fit(Collider&);
  void Remove();
};
void FitAllColliders();

struct Box2DJoint {
  std::string to;  // name of the other node in the scene
  b2RevoluteJoint* joint = nullptr;
  Ref<Body> other;
  float lowest = 0, highest = 0, speed = 0, torque = 0;
  bool hasLimits = false;

  void Set();  // applies these settings to the joint
};

}  // namespace engine::inside
#endif
