// Cameras, and the conversion between screen and world coordinates.
#ifndef ENGINE_CAMERA_H
#define ENGINE_CAMERA_H

#include "engine/draw/gpu.h"
#include "engine/inside.h"

namespace engine {

Rect Screen();                          // the whole screen, in logical pixels
void SetScreen(int width, int height);  // to be called before the game starts

// A ray in world space.
struct Ray {
  Vec origin, direction;  // the direction has length 1
  Vec At(float distance) const { return origin + direction * distance; }
  // The point where the ray hits the horizontal plane at this y; empty if the ray never reaches the plane
  std::optional<Vec> AtHeight(float y) const;
};

// Looks from its node's position along the node's z axis. Without a field of view the camera is orthographic, and its
// size is half the height of the view in world units.
class Camera : public Component {
 public:
  Vec ToScreen(Vec world) const;  // in pixels; z is the distance in front of the camera
  Vec ToWorld(Vec screen) const;
  Ray RayThrough(Vec screen) const;  // the ray from the camera through this point of the screen
  Rect View() const;                 // the visible part of the world, at the depth of the world's origin
  Rect OnScreen(Node) const;         // bounds of the node's image or toy, in pixels
  bool Sees(Node) const;
  bool Is3D() const;  // true if the camera has a field of view or is tilted; View() is of little use then

  // Renders what the camera sees now. The picture always shows the full height of the view; the wider the picture, the
  // more it shows at the sides. Without a background colour, the background is transparent.
  draw::Picture TakePicture(int width, int height, std::optional<Color> background = {}) const;
  void LeaveOut(std::string_view objectLayer, bool isLeftOut = true);
  void ShowOnly(std::string_view objectLayer);

  float Size() const { return size_; }
  void SetSize(float size) { size_ = size; }
  Tween SizeTo(float, Seconds, Ease = {});
  float FieldOfView() const { return fieldOfView_; }
  // Vertical angle of view; 0: orthographic, so nodes look equally large at any distance
  void SetFieldOfView(float degrees) { fieldOfView_ = degrees; }
  void SetBackground(Color color) { background_ = color; }
  Color Background() const { return background_; }

  // Renders a part of the screen so that it fills the target. The part may reach beyond the edges of the screen.
  // Without a background colour, the target's present content stays visible behind the nodes.
  void Draw(Rect ofScreen, draw::Texture target, std::optional<Color> background) const;
  draw::View ViewOf(Rect ofScreen) const;

 private:
  void CopyFrom(const Component& original) override;
  bool isForScreens_ = object.Name().starts_with("UI");
  std::uint32_t leftOut_ = 0;  // object layers that the camera doesn't render, one bit for each
  float size_ = FromScene("size", 9), fieldOfView_ = FromScene("fieldOfView", 0);
  Color background_ = FromScene("background", Color(0.5f, 0.52f, 0.55f));
};
Ref<Camera> MainCamera();
// "MainCamera", "UICamera", "RecordCamera" or "UIRecordCamera"; created at its first use
Ref<Camera> CameraNamed(std::string_view name);
// The camera that shows the node: "UICamera" for nodes of screens, else the main camera
Ref<Camera> CameraOf(Node node);

Sequence GoneFromView(Node);  // ends when the node leaves the view; a node that is outside must enter the view first
namespace inside {
void EndViews();
}  // namespace inside

}  // namespace engine
#endif
