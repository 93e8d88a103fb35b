// The Bullet side of colliders, bodies and the physics world. Bullet gets our coordinates unchanged. Its system is
// right-handed and ours is left-handed, but that only mirrors the simulation.
#ifndef ENGINE_SPACE_WORLD_H
#define ENGINE_SPACE_WORLD_H

#include <btBulletDynamicsCommon.h>

#include "engine/objects/component_state.h"
#include "engine/space.h"

namespace engine::inside {

inline btVector3 ToBullet(Vec v) { return {v.x, v.y, v.z}; }
inline Vec ToVec(const btVector3& v) { return {v.x(), v.y(), v.z()}; }

Vec ScaleOf(const Affine&);
btTransform PoseOf(const Affine&);  // position and rotation, without the scale

struct Extent {
  btVector3 low, high;
};

// The Bullet side of a collider: one convex shape in world units.
struct BulletShape {
  BulletShape(Collider3D& owner, Object& node);
  ~BulletShape() { End(); }
  static BulletShape& Of(const Collider3D& collider) { return *collider.bulletShape_; }

  Collider3D& owner;
  Object& node;
  std::unique_ptr<btConvexShape> shape;  // null if the collider has no size
  btTransform at;                        // transform of the shape in world space
  float around = 0;                      // radius of the shape's bounding sphere
  BulletBody* bulletBody = nullptr;      // the body that this collider is a solid part of, or null
  btTransform inLump;                    // transform of the shape relative to the body's node

  bool Measure();  // updates the shape from the node; returns false if the collider has no size
  void Fit();      // updates the shape of a solid collider, and attaches it to the right body
  void Leave();    // detaches the shape from its body
  void End();
  float Bulk() const;  // approximate volume

 private:
  void MakeShape();
  BulletBody* FindBulletBody();

  std::optional<Volume> volume_;
  Vec scale_;
  Affine seen_;
  std::unique_ptr<BulletBody> ground_;  // static body for this collider while it belongs to no Body3D
  bool isGone_ = false;
};

// The distance between two shapes. The result of GapBetween is empty if they overlap deeply.
struct Gap {
  btVector3 point, normal;  // a point on the surface of the first shape, and the direction away from that shape
  float width;
};
std::optional<Gap> GapBetween(const btConvexShape&, const btTransform& at, const btConvexShape& other,
                              const btTransform& otherAt);

// The Bullet side of a Body3D. A collider without a Body3D has a static Lump of its own, whose `owner` is null.
struct BulletBody {
  BulletBody(Body3D* owner, Object& node);
  ~BulletBody() { End(); }

  Body3D* owner;
  Object& node;
  btRigidBody body;
  std::vector<BulletShape*> bulletShapes;
  BodyType type = BodyType::Static;
  FrozenAxes frozen;
  float mass = 1, gravityScale = 1, drag = 0, spinDrag = 0;
  bool isPiled = false;
  // True while the body sleeps in a pile. Bullet then treats the body as static, so that waking one body doesn't wake
  // the whole pile.
  bool isSettled = false;
  float reach = 1;  // in units; a body that moves further in one simulation step may pass through others

  // Local transform before the last step, and after it; drawing interpolates between them.
  struct Place {
    Vec position, angles;
    bool operator==(const Place&) const = default;
  } from, to;
  bool isGliding = false;
  Place Where() const { return {node.position, node.angles}; }
  void Put(Place);

  void Update();     // updates the whole space, not only this body
  void Follow();     // moves the body to the node, and adds it to the world if needed
  void TakeApart();  // removes the body from the world before a change; Follow adds it again
  void End();
  void Stop();
  void Wake();
  void Sleep();
  float Mass() const;
  void BeforeStep(float sinceLast);
  void AfterStep(float step);

 private:
  bool IsInWorld() const { return body.getBroadphaseHandle(); }
  void Build();
  void MakeShape();
  void Weigh();
  void MoveBody();
  void Push(float time);
  void NoteWhereItLies();
  bool HasLainAgainst(const BulletBody&) const;
  void WakeNeighbours();
  void MoveNode();

  btSphereShape noShape_{0.5f};
  std::unique_ptr<btCompoundShape> compound_;
  btVector3 centre_{0, 0, 0};   // centre of mass relative to the node, without the node's scale
  btVector3 inertia_{1, 1, 1};  // moment of inertia for a mass of 1
  float bulk_ = 1;
  std::optional<Affine> seen_;    // last known transform of the node, to notice when the game moves it
  btTransform stepped_;           // transform of the body after the last step
  btVector3 ownSpeed_, ownSpin_;  // a kinematic body's own velocity, saved while its node moves it
  Extent lain_;                   // the body's last noted bounding box, in which WakeNeighbours looks for other bodies
  btTransform lainAt_;            // the body's transform when lain_ was noted
  std::uint32_t layer_ = 0, meets_ = 0;  // bit masks: its object layer, and those that it collides with
  bool isOn_ = false, isPushing_ = false, wasAwake_ = false, isGone_ = false;
};

// Two colliders that have touched in the last step. There is one entry for each contact point.
struct Touching {
  BulletShape *one, *other;
};

struct Machinery {
  static btDefaultCollisionConstructionInfo WithSmallPools();
  btDefaultCollisionConfiguration configuration{WithSmallPools()};
  struct Dispatcher : btCollisionDispatcher {
    using btCollisionDispatcher::btCollisionDispatcher;
    bool needsCollision(const btCollisionObject*, const btCollisionObject*) override;
  } dispatcher{&configuration};
  btDbvtBroadphase broadphase;
  btSequentialImpulseConstraintSolver solver;
};

// Exists while there are 3D colliders or bodies. Each level gets a new world, so equal throws always fall the same way.
struct Space : private Machinery, btDiscreteDynamicsWorld {
  Space();
  static Space& Enter();
  static void EndIfEmpty();

  std::vector<BulletShape*> bulletShapes;  // in the order of their creation
  std::vector<BulletBody*> bulletBodies;
  std::vector<Touching> touchings;  // only recorded while a component listens to contacts
  // True once a body has settled in a pile. Until then, Bullet wakes the neighbours of moving bodies itself.
  bool hasSettled = false;

  void Update();  // applies all changes that the game has made to nodes, colliders and bodies
  void BeforeStep();
  void Step(float time);
  void AfterStep(float time);

 private:
  void solveConstraints(btContactSolverInfo&) override;
  void NoteTouchings(const btPersistentManifold&);

  std::int64_t steppedIn_;  // frame in which the last step ran
};
inline std::unique_ptr<Space> space;

}  // namespace engine::inside
#endif
