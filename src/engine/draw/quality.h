// Rendering quality of toys. The debug panel can change it.
#ifndef ENGINE_DRAW_QUALITY_H
#define ENGINE_DRAW_QUALITY_H

namespace engine::draw {

struct Quality {
  enum Shadows { None, Hard, All };
  int antiAliasing = 2;      // 0: off; all other values mean the same, 4 samples per pixel
  int lightCount = 1;        // 0: default lighting; otherwise the scene's newest Light is used
  int shadowResolution = 1;  // 0 to 3: 0.5, 1, 1.5 or 2 times the normal resolution
  int shadows = All;
  bool operator==(const Quality&) const = default;
};
inline Quality quality;

}  // namespace engine::draw
#endif
