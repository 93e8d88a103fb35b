// The one light that falls on things in space, from the direction in which its thing is turned. Flat things ignore it.
#ifndef ENGINE_LIGHT_H
#define ENGINE_LIGHT_H

#include "engine/inside.h"

namespace engine {

struct Light : Component {
  Color color;
  float intensity = 1;
  float shadowStrength = 1;                    // 0: there are no shadows
  float shadowBias = 0, shadowNormalBias = 0;  // how far they are moved, so that nothing shades itself
  float shadowNearPlane = 0;
};

inline Ref<Light> DirectionalLight() {  // also while it is hidden
  static const Ref<Light> light = Scene().Create("Directional Light").Add<Light>();
  return light;
}

}  // namespace engine
#endif
