// The object behind a Node.
#ifndef ENGINE_OBJECTS_OBJECT_H
#define ENGINE_OBJECTS_OBJECT_H

#include <memory>

#include "engine/component.h"
#include "engine/objects/transform.h"

namespace engine {
class Drawable;
class Json;
}  // namespace engine

namespace engine::inside {

struct BulletBody;
struct Box2DBody;
struct Texture;

// An image: all or a part of a texture. Several nodes can share it.
struct Sprite {
  std::string name;
  std::shared_ptr<Texture> texture;  // its pixels are loaded when it is first drawn
  Rect pixels;                       // its area on the texture, from the upper left corner
  Vec pivot;                         // position in the sprite, in pixels from its lower left corner
  float pixelsPerUnit = 100;
  std::vector<Vec> outline;  // polygon around the visible part, in the same coordinates as the pivot

  Vec Size() const { return {pixels.width / pixelsPerUnit, pixels.height / pixelsPerUnit}; }
  Rect Area() const { return {-pivot.x / pixelsPerUnit, -pivot.y / pixelsPerUnit, Size().x, Size().y}; }
};

enum class Anchor : std::uint8_t { AsDrawn, Low, Middle, High, Both };  // Low: the left or bottom edge

using Make = Component* (*)();

// A component that the scene attaches to a node, but that hasn't been created yet: it is created when all nodes of the
// scene exist, or as soon as code asks for the node's components.
struct PendingComponent {
  Make make;
  const Json* settings = nullptr;
  const Json* overrides = nullptr;  // settings from the level table, which take precedence
};

// A mask of an object: only the part inside the shape is visible or, with isHole, only the part outside it. The mask
// has no effect once the shape is destroyed.
struct NodeMask {
  Object* shape;
  std::uint32_t generation;
  bool isHole;
};

// Properties that scenes can set, and that copies take over.
struct NodeProperties {
  bool isActive = true;  // the object itself isn't hidden, though a parent may be
  std::string tag;
  std::uint8_t objectLayer = 0;
  // Keeps the scene file in memory, which contains the settings of the object's components
  std::shared_ptr<const void> source;

  Vec position, angles, scale{1, 1, 1};     // relative to the parent
  bool hasLayer = false, hasOrder = false;  // if either is set, the object and its descendants are drawn as one block
  Layer layer = Layer::Default;
  int order = 0;

  std::shared_ptr<const Sprite> sprite;
  Color color;
  float alpha = 1;         // also applies to its descendants
  Color veil{1, 1, 1, 0};  // colour laid over it and its descendants
  bool isGreyed = false;   // shown as disabled, with its descendants

  // The next four members are only for screens. Rectangles are in local space; an empty one means: not set.
  Rect area;              // the area that the node takes up; if not set, the area of its image
  Rect window;            // its descendants are only visible inside this rectangle
  Anchor across{}, up{};  // edges of the parent that it follows when the parent is resized
  std::vector<NodeMask> masks;
};

struct Object : NodeProperties {
  // Increased when the object is destroyed, so that old handles don't match a new object in the same place
  std::uint32_t generation = 1;
  bool isGone = false;
  bool isDying = false;
  bool isShown = true;      // the node and all its parents are active
  bool isMoved = true;      // `world` is outdated, here and in all descendants
  bool isOnScreen = false;  // part of a screen, which runs in real time
  bool isSheet = false;     // its descendants are drawn like one image, at the depth of this object
  bool isScenery = false;   // drawn behind all toys, with its descendants

  std::string name;
  Object* parent = nullptr;
  std::vector<Object*> children;
  Affine world;

  std::vector<Component*> components;
  std::vector<Drawable*> drawables;  // the components that draw something
  Box2DBody* box2dBody = nullptr;    // its Body in the physics engine; null if it has none
  BulletBody* bulletBody = nullptr;  // its Body3D in the 3D physics engine; null if it has none
  std::vector<PendingComponent> pendingComponents;
  int tweens = 0;  // number of tweens that change the object or belong to it

  static Object* Of(const Node& node) {
    return node.object_ && node.object_->generation == node.generation_ ? node.object_ : nullptr;
  }
  static Object& Must(const Node& node);  // throws UsedDestroyedNode if the node is empty or destroyed
  Node Handle();
  static Component* Make(Object&, const PendingComponent&);

  const Affine& World();
  void Moved();  // call it after a change of position, angles or scale
  void SetWorldPosition(Vec);
  Vec WorldAngles();
  void SetWorldAngles(Vec);
  Rect Bounds();
  void UpdateShown();  // call it after isActive has changed, here or in a parent
};

Object* NewObject(std::string_view name, Object* parent);
Object* Copy(Object& original, Object* parent);
Object* RootObject();
void DestroyObject(Object&);
void MakeNextComponent(Object&);
void MakeAnnounced(Object&);  // creates all announced components of the object and its descendants
void RemoveComponent(Object&, Component*);
void DestroyLater(Node, Seconds);
std::uint8_t NumberOfObjectLayer(std::string_view name);
void FreeDestroyed();  // called at the end of each frame
int ObjectCount();

// All visible objects, from back to front. An object with its own layer or order is drawn as one block with its
// descendants. Blocks can be nested: each is sorted only within the block that contains it.
const std::vector<Object*>& BackToFront(Vec lookingTo = {0, 0, 1});

struct UsedDestroyedNode {};  // thrown when game code uses an empty or destroyed node; the error is already logged
// True while the function that ends a Lasting runs. That function may use destroyed nodes: no error is logged then.
inline bool isEndingLasting = false;
void LogException();

// Runs game code. If it throws, logs the exception and returns false, so that the game goes on.
template <class F> bool Guard(F f) {
  try {
    f();
    return true;
  } catch (...) {
    LogException();
    return false;
  }
}

}  // namespace engine::inside
#endif
