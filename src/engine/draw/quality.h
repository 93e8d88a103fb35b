// How finely toys are drawn. Testers turn it up and down.
#ifndef ENGINE_DRAW_QUALITY_H
#define ENGINE_DRAW_QUALITY_H

namespace engine::draw {

struct Quality {
  enum Shadows { None, Hard, All };
  int antiAliasing = 2;      // 0: edges stay rough; else they are as smooth as they get
  int lightCount = 1;        // 0: the usual light, whatever a scene has; else its newest one
  int shadowResolution = 1;  // 0 to 3
  int shadows = All;
  bool operator==(const Quality&) const = default;
};
inline Quality quality;

}  // namespace engine::draw
#endif
