// What Bullet knows of a collider, of a body and of them all. Its numbers are ours as they are: that z points the
// other way there only mirrors a picture which nobody draws.
#ifndef ENGINE_SPACE_WORLD_H
#define ENGINE_SPACE_WORLD_H

#include <btBulletDynamicsCommon.h>

#include "engine/objects/life.h"
#include "engine/space.h"

namespace engine::inside {

inline btVector3 ToBullet(Vec v) { return {v.x, v.y, v.z}; }
inline Vec ToVec(const btVector3& v) { return {v.x(), v.y(), v.z()}; }

Vec ScaleOf(const Affine&);
btTransform PoseOf(const Affine&);  // without its scale

struct Extent {
  btVector3 low, high;
};

// A collider: one convex shape, as large as it is in the world.
struct Form {
  Form(Collider3D& owner, Object& thing);
  ~Form() { End(); }
  static Form& Of(const Collider3D& collider) { return *collider.form_; }

  Collider3D& owner;
  Object& thing;
  std::unique_ptr<btConvexShape> shape;  // none: it has no size
  btTransform at;                        // of the shape, in the world
  float around = 0;                      // the radius of a ball there that holds it
  Lump* lump = nullptr;                  // that it is a solid part of
  btTransform inLump;                    // as the lump's thing sees it

  bool Measure();  // as the game has it now; false: it has no shape
  void Fit();      // the same, and it is part of the right lump
  void Leave();    // its lump
  void End();
  float Bulk() const;  // in cubic units, roughly

 private:
  void MakeShape();
  Lump* FindLump();

  std::optional<Volume> volume_;
  Vec scale_;
  Affine seen_;
  std::unique_ptr<Lump> ground_;  // its own, while it has no body
  bool isGone_ = false;
};

// From one shape to another. None: they reach deep into each other.
struct Gap {
  btVector3 point, normal;  // on the first one, and away from it
  float width;
};
std::optional<Gap> GapBetween(const btConvexShape&, const btTransform& at, const btConvexShape& other,
                              const btTransform& otherAt);

// A body, or a collider that has none and stands.
struct Lump {
  Lump(Body3D* owner, Object& thing);
  ~Lump() { End(); }

  Body3D* owner;
  Object& thing;
  btRigidBody body;
  std::vector<Form*> forms;
  BodyType type = BodyType::Static;
  FrozenAxes frozen;
  float mass = 1, gravityScale = 1, drag = 0, spinDrag = 0;
  bool isPiled = false;
  bool isSettled = false;  // piled and asleep: Bullet takes it for ground, so no waking spreads through it
  float reach = 1;         // who flies further at once may miss others

  // For the drawing: where its parent saw it before the last step, and after
  struct Place {
    Vec position, angles;
    bool operator==(const Place&) const = default;
  } from, to;
  bool isGliding = false;
  Place Where() const { return {thing.position, thing.angles}; }
  void Put(Place);

  void Update();     // it and all others, as the game has them now
  void Follow();     // to where the game has put it, and into the world if it isn't there
  void TakeApart();  // something about it changes: it is out of the world until it follows again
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
  bool HasLainAgainst(const Lump&) const;
  void WakeNeighbours();
  void PlaceThing();

  btSphereShape noShape_{0.5f};
  std::unique_ptr<btCompoundShape> compound_;
  btVector3 centre_{0, 0, 0};   // of its weight, as its thing sees it without scale
  btVector3 inertia_{1, 1, 1};  // for a mass of 1
  float bulk_ = 1;
  std::optional<Affine> seen_;           // where the thing was, to notice when the game moves it
  btTransform stepped_;                  // where the body was after the last step
  btVector3 ownSpeed_, ownSpin_;         // of a kinematic one, while it pushes with another
  Extent lain_;                          // where it was when it last woke its neighbours
  btTransform lainAt_;                   // the same of its body
  std::uint32_t layer_ = 0, meets_ = 0;  // a bit for each object layer
  bool isOn_ = false, isPushing_ = false, wasAwake_ = false, isGone_ = false;
};

// Two that have touched in the last step, once for each point.
struct Touching {
  Form *one, *other;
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

// There is one while anything is in space. A new one begins each time, so the same things fall the same way again.
struct Space : private Machinery, btDiscreteDynamicsWorld {
  Space();
  static Space& Enter();
  static void EndIfEmpty();

  std::vector<Form*> forms;  // in order of their creation
  std::vector<Lump*> lumps;
  std::vector<Touching> touchings;  // only while somebody hears contacts
  bool hasSettled = false;          // any lump, ever: until then Bullet alone wakes those that a moving one leaves

  void Update();  // as the game has it now
  void BeforeStep();
  void Step(float time);
  void AfterStep(float time);

 private:
  void solveConstraints(btContactSolverInfo&) override;
  void NoteTouchings(const btPersistentManifold&);

  std::int64_t steppedIn_;  // the frame of the last step
};
inline std::unique_ptr<Space> space;

}  // namespace engine::inside
#endif
