// What stands behind a Node.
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

struct Lump;
struct Solid;
struct Texture;

// A picture, or a part of one. Things share it.
struct Sprite {
  std::string name;
  std::shared_ptr<Texture> texture;  // its pixels are read when they are first drawn
  Rect pixels;                       // on the texture, from its upper left corner
  Vec pivot;                         // from the sprite's lower left corner, in pixels
  float pixelsPerUnit = 100;
  std::vector<Vec> outline;  // in pixels like the pivot

  Vec Size() const { return {pixels.width / pixelsPerUnit, pixels.height / pixelsPerUnit}; }
  Rect Area() const { return {-pivot.x / pixelsPerUnit, -pivot.y / pixelsPerUnit, Size().x, Size().y}; }
};

enum class Anchor : std::uint8_t { AsDrawn, Low, Middle, High, Both };  // low: left or bottom

using Make = Component* (*)();

// A component that a scene has promised and that nobody has asked for yet.
struct Announced {
  Make make;
  const Json* settings = nullptr;
  const Json* before = nullptr;  // settings of the level table, which go first
};

// It is seen only within the shape of another thing, or only around it, while that is there.
struct Stencil {
  Object* shape;
  std::uint32_t life;
  bool isHole;
};

// What scenes say of a thing, and copies take over.
struct Features {
  bool isActive = true;  // by itself
  std::string tag;
  std::uint8_t objectLayer = 0;
  std::shared_ptr<const void> source;  // the scene that its settings stand in

  Vec position, angles, scale{1, 1, 1};     // as its parent sees it
  bool hasLayer = false, hasOrder = false;  // it is drawn as one block with all below it
  Layer layer = Layer::Default;
  int order = 0;

  std::shared_ptr<const Sprite> sprite;
  Color color;
  float alpha = 1;         // of it and all below it
  Color veil{1, 1, 1, 0};  // laid over it and all below it
  bool isGreyed = false;   // it and all below it looks out of use

  // On screens. Rectangles are in its own units; empty ones: nobody has given it any.
  Rect area;              // the room it takes, if that isn't its picture's
  Rect window;            // what is below it is seen only within this
  Anchor across{}, up{};  // the edges that it follows when what it stands in grows
  std::vector<Stencil> stencils;
};

struct Object : Features {
  std::uint32_t life = 1;  // handles of an earlier one that stood here don't match
  bool isGone = false;
  bool isDying = false;
  bool isShown = true;      // it is active, and all above it
  bool isMoved = true;      // `world` is out of date, here and below
  bool isOnScreen = false;  // part of a screen, which lives in real time
  bool isSheet = false;     // all below it is one picture, and as far away as it is itself
  bool isScenery = false;   // it and all below it lies behind all toys

  std::string name;
  Object* parent = nullptr;
  std::vector<Object*> children;
  Affine world;

  std::vector<Component*> components;
  std::vector<Drawable*> drawables;  // those of them that are seen
  Solid* solid = nullptr;            // its body
  Lump* lump = nullptr;              // the same in space
  std::vector<Announced> announced;
  int tweens = 0;  // how many change it

  static Object* Of(const Node& node) {
    return node.object_ && node.object_->life == node.life_ ? node.object_ : nullptr;
  }
  static Object& Must(const Node& node);  // a gone one ends the function that asked
  Node Handle();
  static Component* Make(Object&, const Announced&);

  const Affine& World();
  void Moved();  // after a change of position, angles or scale
  void SetWorldPosition(Vec);
  Vec WorldAngles();
  void SetWorldAngles(Vec);
  Rect Bounds();
  void UpdateShown();  // after a change of isActive, here or above
};

Object* NewObject(std::string_view name, Object* parent);
Object* Copy(Object& original, Object* parent);
Object* RootObject();
void DestroyObject(Object&);
void MakeNextAnnounced(Object&);
void MakeAnnounced(Object&);  // here and below
void RemoveComponent(Object&, Component*);
void DestroyLater(Node, Seconds);
std::uint8_t NumberOfObjectLayer(std::string_view name);
void FreeDestroyed();  // at the end of the frame
int ObjectCount();

// All that is shown, from back to front. A thing that was given a layer or an order is drawn together with all below
// it, at its place within the block that it is part of.
const std::vector<Object*>& BackToFront(Vec lookingTo = {0, 0, 1});

struct UsedGoneThing {};              // already logged
inline bool isEndingLasting = false;  // what goes on until it is stopped may outlive what it shows
void LogException();

// Runs code of the game. What goes wrong in it is logged, and the game goes on; then this is false.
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
