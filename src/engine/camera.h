// What a scene is seen through.
#ifndef ENGINE_CAMERA_H
#define ENGINE_CAMERA_H

#include "engine/draw/gpu.h"
#include "engine/inside.h"

namespace engine {

Rect Screen();                          // in logical pixels
void SetScreen(int width, int height);  // before the game begins

// A half line in space.
struct Ray {
  Vec origin, direction;  // the direction is one unit long
  Vec At(float distance) const { return origin + direction * distance; }
  std::optional<Vec> AtHeight(float y) const;  // where it meets a floor; nothing if it leads away from that
};

// It looks along its own z. The thing it sits on says from where; its size is half the height of the view, in units.
class Camera : public Component {
 public:
  Vec ToScreen(Vec world) const;  // z: how far before the camera
  Vec ToWorld(Vec screen) const;
  Ray RayThrough(Vec screen) const;  // all that is seen at this point
  Rect View() const;                 // in the world, at the depth of the origin
  Rect OnScreen(Node) const;         // around its picture or its toy
  bool Sees(Node) const;
  bool Is3D() const;  // it has a field of view, or looks from aslant: then View says little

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

  // A part of the screen, which may reach beyond its edges, fills the target. Without a colour it goes on top.
  void Draw(Rect ofScreen, draw::Texture target, std::optional<Color> background) const;
  draw::View ViewOf(Rect ofScreen) const;

 private:
  void CopyFrom(const Component& original) override;
  bool isForScreens_ = object.Name().starts_with("UI");
  std::uint32_t leftOut_ = 0;  // a bit for each object layer
  float size_ = FromScene("size", 9), fieldOfView_ = FromScene("fieldOfView", 0);
  Color background_ = FromScene("background", Color(0.5f, 0.52f, 0.55f));
};
Ref<Camera> MainCamera();
Ref<Camera> CameraNamed(std::string_view name);  // "UICamera", "RecordCamera", "UIRecordCamera"
Ref<Camera> CameraOf(Node thing);                // that shows it: screens have one of their own

Sequence GoneFromView(Node);  // a thing that could be seen can't be any more: it has gone beyond the edges
namespace inside {
void EndViews();
}  // namespace inside

}  // namespace engine
#endif
