// What is around toys: the painted room, the light, and shadows. Only what moves is a toy; floors and walls are drawn.
//
//   "Room": { "Scenery": {} },                       drawn as the player sees it
//   "Mat": { "Scenery": { "pose": "Lying" } },       drawn as seen from above
//   "Shadows": { "color": "#cca894" },
//   "Star": { "FacesCamera": {}, "position": [0, 2, 5] }
//
// Scenery is drawn first, then shadows on it, then toys. All other pictures, lines, words and particles follow in
// their order, and are hidden where a toy is nearer; those in the layers UI, Top and Tool never are.
#ifndef ENGINE_ROOM_H
#define ENGINE_ROOM_H

#include "engine/component.h"

namespace engine {

// A painted part of the room, with all below it. Its parts lie on each other as they are drawn, and may move. Several
// sceneries lie on each other as they follow in the picture.
class Scenery : public Component {
 public:
  enum class Pose {
    // It faces the camera as that stands when the level begins, "distance" before it: 30. Without a field of view it
    // keeps its size, so the picture's data-camera is the camera's size. With one, "size" units (9) are half the view.
    AsSeen,
    // On the floor, at "height": 0. What is up in the picture is +z, and its middle is the origin.
    Lying,
    // Wherever its thing stands, as a board on a wall does.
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

// A picture or words in space that are never seen from the side. What is below it may turn and move as on a screen.
class FacesCamera : public Component {
 public:
  FacesCamera();

 private:
  void AfterMoves(Seconds) override;
};

// It shines along its thing's z. Of those that are shown the newest counts; with none, light comes from the top left.
// Toys are never dark or grey: colour and intensity only shift their soft ramp.
class Light : public Component {
 public:
  Light();
  ~Light() override;
  static Ref<Light> Shining();

  Color color;      // "color": "#FFFFFF"
  float intensity;  // "intensity": 1
  float shadow;     // "shadow": 1, how strong they are on the scenery
};

// Where the shadows of toys fall, and how they look. Without one, it is all as usual.
class Shadows : public Component {
 public:
  struct Style {
    Color color{0.72f, 0.64f, 0.72f};  // "color" multiplies the scenery: a darker neighbour of what is painted there
    float floor = 0;                   // "floor": its y
    std::optional<float> wall;         // "wall": its z, if they fall on a wall in place of the floor
    float reach = 0.35f;               // "reach": at most so far aside for each unit of height. 0: straight down
    float onToys = 0.15f;              // "onToys": how much toys shade each other. 2 suits a pile; more soils white
  };
  Shadows();
  ~Shadows() override;
  static Style Current();  // of the newest that is shown

  Style style;
};

}  // namespace engine
#endif
