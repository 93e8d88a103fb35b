// 3D objects: soft, plump toys, each generated from a few lines in content/toys. See engine/room.h for their
// surroundings.
#ifndef ENGINE_TOY_H
#define ENGINE_TOY_H

#include <array>
#include <memory>
#include <optional>

#include "engine/draw/drawable.h"

namespace engine {

struct Model;
struct Ray;
namespace draw {
class Cutout;
struct Figure;
}  // namespace draw

// The 3D object with this name in content/toys:
//   "Pin": { "Toy": { "name": "pin" }, "position": [0, 0.8, 12], "scale": 1.6 }
// A toy is about one unit across, and faces -z. It has the position, rotation and scale of its node. The node's colour
// tints all parts that aren't matt, and its alpha fades the toy. Toys hide each other and the images behind them.
//
// On a screen, a unit is a pixel, so a toy needs a scale of about 160. There it is drawn in its draw order, like an
// image.
class Toy : public Drawable {
 public:
  Toy();
  ~Toy() override;

  void SetKind(std::string_view);  // turns it into another toy
  const std::string& Kind() const { return kind_; }
  const Model* Shape() const { return model_.get(); }  // see engine/assets/model.h; null if it has no kind
  std::array<Vec, 8> Corners() const;                  // corners of the bounding box, in world space
  // Distance along the ray to the surface; empty if the ray misses the toy. Colliders are a little larger than the toy.
  std::optional<float> DistanceAlong(const Ray&) const;

  // mixes this fraction of the colour into the toy, including its matt parts
  void SetFlash(float fraction, Color = {});
  // Draws the toy with a white outline, and in front of all other toys
  void SetOutlined(bool isOutlined) { isOutlined_ = isOutlined; }
  bool IsOutlined() const { return isOutlined_; }
  void SetCastsShadow(bool casts) { castsShadow_ = casts; }  // "castsShadow" in the scene

  // Makes the toy lower by this fraction (negative: taller) and a little wider, and lets it wobble back. Its foot stays
  // in place. Physics isn't affected.
  Tween Squash(float fraction, Seconds = 0.4s);

  // For the engine
  static bool AreThereAny();
  draw::Figure AsFigure(const DrawStyle&) const;  // only for a toy that has a shape

 private:
  void CopyFrom(const Component& original) override;
  void Draw(const DrawStyle&) override;
  Rect Area() const override;

  std::string kind_;
  std::shared_ptr<const Model> model_;
  Color flash_{1, 1, 1, 0};
  float squash_ = 0;
  bool isOutlined_ = false, castsShadow_;
  std::uint32_t id_;
  std::unique_ptr<draw::Cutout> cutout_;
};

// The nearest of these toys at a point of the screen; empty if there is none
Ref<Toy> ToySeenAt(Vec screenPoint, const std::vector<Ref<Toy>>& among);

}  // namespace engine
#endif
