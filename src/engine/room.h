// The surroundings of 3D toys: painted scenery, light and shadows. Only what moves is a toy; floors and walls are
// painted.
//
//   "Room": { "Scenery": {} },                       painted as the player sees it
//   "Mat": { "Scenery": { "pose": "Lying" } },       painted as seen from above
//   "Shadows": { "color": "#cca894" },
//   "Star": { "FacesCamera": {}, "position": [0, 2, 5] }
//
// The scenery is drawn first, then the shadows on it, then the toys. All other images, lines, texts and particles
// follow in their draw order. They are hidden where a toy is nearer to the camera, except in the layers UI, Top and
// Tool.
#ifndef ENGINE_ROOM_H
#define ENGINE_ROOM_H

#include "engine/component.h"

namespace engine {

// A painted part of the room: the node and all its descendants, which may move. Images within a scenery are drawn in
// their draw order, whatever their depth. Several sceneries are drawn in the order of their nodes in the scene.
class Scenery : public Component {
 public:
  enum class Pose {
    // When the level begins, the scenery is placed in front of the camera and faces it, at a "distance" of 30 by
    // default. With an orthographic camera the scenery isn't scaled, so the picture's data-camera must be the camera's
    // size. With a field of view, it is scaled so that half the height of the view shows as many units of the picture
    // as the scenery's own "size" says (default: 9).
    AsSeen,
    // Lies on the floor, or at another "height" than 0. The picture's upper side points to +z, and its centre is the
    // origin.
    Lying,
    // Has the position and rotation of its node, like a board on a wall.
    AsPlaced
  };
  Scenery();
  ~Scenery() override;
  static bool IsThereAny();

 private:
  void BeforeFirstFrame() override;
  void FaceCamera() const;

  Pose pose_;
  float distance_, size_;
  Vec drawnAt_ = object.LocalPosition(), drawnScale_ = object.Scale();
};

// An image or text in a 3D scene that always faces the camera. Its children can be moved and rotated as in 2D.
class FacesCamera : public Component {
 public:
  FacesCamera();

 private:
  void AfterMoves(Seconds) override;
};

// Shines along the z axis of its node. Only the newest visible light counts; without any, light comes from the top
// left. `color` slightly tints the lit side of toys, and `intensity` slightly changes the contrast between their lit
// and their shaded side.
class Light : public Component {
 public:
  Light();
  ~Light() override;
  static Ref<Light> Shining();

  Color color;      // "color": "#FFFFFF"
  float intensity;  // "intensity": 1
  float shadow;     // "shadow": 1, the strength of shadows on the scenery
};

// Where the shadows of toys fall, and how they look. Without this component, the defaults below apply.
class Shadows : public Component {
 public:
  struct Style {
    // "color" is multiplied with the scenery's colours: the result should be a darker tone of them
    Color color{0.72f, 0.64f, 0.72f};
    float floor = 0;            // "floor": y of the floor
    std::optional<float> wall;  // "wall": z of a wall, on which shadows then fall instead of on the floor
    float reach = 0.35f;        // "reach": greatest sideways length of a shadow, per unit of height; 0: straight down
    float onToys = 0.15f;  // "onToys": how much toys shade each other; 2 suits a pile, more makes white toys look dirty
  };
  Shadows();
  ~Shadows() override;
  static Style Current();  // style of the newest visible Shadows component, or else the defaults

  Style style;
};

}  // namespace engine
#endif
