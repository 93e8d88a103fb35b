// What a scene is seen through.
#ifndef ENGINE_CAMERA_H
#define ENGINE_CAMERA_H

#include "engine/inside.h"

namespace engine {

Rect Screen();                       // in logical pixels
void SetScreen(int width, int height);  // before the game begins

// It looks along z. The thing it sits on says from where; its size is half the height of the view, in units.
class Camera : public Component {
 public:
  Vec ToScreen(Vec world) const;     // z: how far before the camera
  Vec ToWorld(Vec screen) const;
  Rect View() const;                 // in the world, at the depth of the origin
  bool Sees(Node) const;

  float Size() const { return size_; }
  void SetSize(float size) { size_ = size; }
  Tween SizeTo(float, Seconds, Ease = {});
  void SetFieldOfView(float degrees) { fieldOfView_ = degrees; }  // 0: things keep their size however far they are
  void SetBackground(Color color) { background_ = color; }
  Color Background() const { return background_; }

 private:
  float size_ = FromScene("size", 9), fieldOfView_ = FromScene("fieldOfView", 0);
  Color background_ = FromScene("background", Color(0.5f, 0.52f, 0.55f));
};
Ref<Camera> MainCamera();
Ref<Camera> CameraNamed(std::string_view name);  // "UICamera", "RecordCamera", "UIRecordCamera"

}  // namespace engine
#endif
