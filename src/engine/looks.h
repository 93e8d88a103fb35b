// Other looks than the plain picture of a thing.
#ifndef ENGINE_LOOKS_H
#define ENGINE_LOOKS_H

#include "engine/draw/drawable.h"

namespace engine {

class Camera;
namespace inside {
struct Sprite;
void TakeViews();
}  // namespace inside

// A part of a large picture, seen through the outline of the thing's own one: a piece of a jigsaw, or a plank.
//   "Piece": { "ThroughOutline": { "picture": "Cat", "size": [6, 8], "offset": [-2, 3] } }
class ThroughOutline : public Drawable {
 public:
  ThroughOutline();
  void SetPicture(std::string_view path);
  void SetPart(Vec size, Vec offset);  // how large all of it is, and where its middle lies, seen from the thing
  void SetAnyPart(Vec size);           // wherever it covers the thing

 private:
  void CopyFrom(const Component& original) override;
  void Draw(const DrawStyle&) override;
  Rect Area() const override;
  bool ReplacesPicture() const override { return bool(picture_); }

  std::shared_ptr<const inside::Sprite> picture_;
  Vec size_, offset_;
};

// Flat triangles in the units of its thing: a ball of many faces.
class FlatMesh : public Drawable {
 public:
  void SetMesh(draw::Mesh);

 private:
  void CopyFrom(const Component& original) override { CopyFields(original, &FlatMesh::mesh_); }
  void Draw(const DrawStyle&) override;
  Rect Area() const override;

  draw::Mesh mesh_;
};

// What the camera of its thing sees, in every frame anew, and there where it sees it. "merges" is for drops that are
// drawn softly: where they touch they flow into one, of that colour.
//   "Drops": { "Camera": {}, "CameraView": { "objectLayer": "Water", "merges": "#7FCDEE" } }
class CameraView : public Drawable {
 public:
  CameraView();
  ~CameraView() override;

 private:
  friend void inside::TakeViews();
  void Take();
  void Draw(const DrawStyle&) override;

  Ref<Camera> camera_;
  Color merged_;
  draw::Texture texture_;
};

}  // namespace engine
#endif
