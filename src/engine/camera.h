// What a scene is seen through.
#ifndef ENGINE_CAMERA_H
#define ENGINE_CAMERA_H

#include "engine/draw/gpu.h"
#include "engine/inside.h"

namespace engine {

class Camera;
namespace inside {
void DrawThings(const Camera&, draw::Texture target, std::optional<Color> background);
}

Rect Screen();                          // in logical pixels
void SetScreen(int width, int height);  // before the game begins

// It looks along z. The thing it sits on says from where; its size is half the height of the view, in units.
class Camera : public Component {
 public:
  Vec ToScreen(Vec world) const;  // z: how far before the camera
  Vec ToWorld(Vec screen) const;
  Rect View() const;  // in the world, at the depth of the origin
  bool Sees(Node) const;

  // What it sees now, half its view's height above and below the middle. Without a background that stays clear.
  draw::Picture TakePicture(int width, int height, std::optional<Color> background = {}) const;
  void LeaveOut(std::string_view objectLayer, bool isLeftOut = true);
  void ShowOnly(std::string_view objectLayer);

  float Size() const { return size_; }
  void SetSize(float size) { size_ = size; }
  Tween SizeTo(float, Seconds, Ease = {});
  float FieldOfView() const { return fieldOfView_; }
  void SetFieldOfView(float degrees) { fieldOfView_ = degrees; }  // 0: things keep their size however far they are
  void SetBackground(Color color) { background_ = color; }
  Color Background() const { return background_; }

 private:
  void TakeAfter(const Component& original) override;
  friend void inside::DrawThings(const Camera&, draw::Texture, std::optional<Color>);
  draw::View OnTarget(Vec size) const;
  bool isForScreens_ = object.Name().starts_with("UI");
  std::uint32_t leftOut_ = 0;  // a bit for each object layer
  float size_ = FromScene("size", 9), fieldOfView_ = FromScene("fieldOfView", 0);
  Color background_ = FromScene("background", Color(0.5f, 0.52f, 0.55f));
};
Ref<Camera> MainCamera();
Ref<Camera> CameraNamed(std::string_view name);  // "UICamera", "RecordCamera", "UIRecordCamera"

Sequence LeftView(Node);  // a thing that could be seen can't be any more: it has gone beyond the edges
namespace inside {
void EndViews();
}  // namespace inside

}  // namespace engine
#endif
