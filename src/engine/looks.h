// Components that draw something else than the node's plain image.
#ifndef ENGINE_LOOKS_H
#define ENGINE_LOOKS_H

#include "engine/draw/drawable.h"

namespace engine {

class Camera;
namespace inside {
struct Sprite;
void TakeViews();
}  // namespace inside

// Shows a part of a large picture in the shape of the node's own image, such as a jigsaw piece or a plank.
//   "Piece": { "ThroughOutline": { "picture": "Cat", "size": [6, 8], "offset": [-2, 3] } }
class ThroughOutline : public Drawable {
 public:
  ThroughOutline();
  void SetPicture(std::string_view path);
  void SetPart(Vec size, Vec offset);  // size of the whole picture, and position of its centre relative to the node
  void SetRandomPart(Vec size);        // a random part of the picture that covers the node's image

 private:
  void CopyFrom(const Component& original) override;
  void Draw(const DrawStyle&) override;
  Rect Area() const override;
  bool ReplacesPicture() const override { return bool(picture_); }

  std::shared_ptr<const inside::Sprite> picture_;
  Vec size_, offset_;
};

// A 2D mesh of triangles in local space.
class FlatMesh : public Drawable {
 public:
  void SetMesh(draw::Mesh);

 private:
  void CopyFrom(const Component& original) override { CopyFields(original, &FlatMesh::mesh_); }
  void Draw(const DrawStyle&) override;
  Rect Area() const override;

  draw::Mesh mesh_;
};

// Shows what the camera on the same node sees, at the same position in the world, and updates it in every frame. With
// "merges", drops with soft edges flow together where they touch, and all of them get the given colour.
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
