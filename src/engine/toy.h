// Things in space: soft, plump toys, each made of its few lines in content/toys. engine/room.h has what is around them.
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

//   "Pin": { "Toy": { "name": "pin" }, "position": [0, 0.8, 12], "scale": 1.6 }
// A toy is about one unit across and faces -z. Its thing says where it is and how large; the thing's colour tints all
// of it that isn't matt, and the thing fades as any other. Toys hide each other and the pictures behind them.
//
// On a screen a unit is a pixel, so it needs a scale like 160. There it is drawn in its turn, like a picture.
class Toy : public Drawable {
 public:
  Toy();
  ~Toy() override;

  void SetName(std::string_view);  // it becomes another toy
  const std::string& Name() const { return name_; }
  const Model* Shape() const { return model_.get(); }    // see engine/assets/model.h; null while it has no name
  std::array<Vec, 8> Corners() const;                    // of the box around it, in the world
  std::optional<float> DistanceAlong(const Ray&) const;  // to its surface; colliders are a little larger

  void SetFlash(float share, Color = {});                          // 0.5 is half way to that colour, the matt parts too
  void SetOutlined(bool isOutlined) { isOutlined_ = isOutlined; }  // it has a white rim, and is in front of all toys
  bool IsOutlined() const { return isOutlined_; }
  void SetCastsShadow(bool casts) { castsShadow_ = casts; }  // "castsShadow": true

  // Lower and wider by this share, or taller below 0, and wobbles back. Its foot stays, and its body knows nothing of
  // it.
  Tween Squash(float share, Seconds = 0.4s);

  // For the engine
  static bool AreThereAny();
  draw::Figure AsFigure(const DrawStyle&) const;  // of one that has a shape

 private:
  void CopyFrom(const Component& original) override;
  void Draw(const DrawStyle&) override;
  Rect Area() const override;

  std::string name_;
  std::shared_ptr<const Model> model_;
  Color flash_{1, 1, 1, 0};
  float squash_ = 0;
  bool isOutlined_ = false, castsShadow_;
  std::uint32_t id_;
  std::unique_ptr<draw::Cutout> cutout_;
};

// The nearest of them that is seen at a point of the screen
Ref<Toy> ToySeenAt(Vec screenPoint, const std::vector<Ref<Toy>>& among);

}  // namespace engine
#endif
