// The seven basic shapes of toys, as signed distance functions: a form returns a point's distance from its surface,
// which is negative inside.
#ifndef TOYS_FORMS_H
#define TOYS_FORMS_H

#include <functional>
#include <vector>

#include "space.h"

namespace toys {

struct Form {
  std::function<float(vec3)> distance;
  std::vector<vec4> reach;  // spheres (x, y, z, radius) whose convex hull contains the form
};

// Sizes are radii. `round` is the radius of the edges.
Form Ball(vec3 size);
Form Box(vec3 size, float round);
Form Disc(float radius, float height, float round);         // lies flat
Form Ring(float radius, float thickness);                   // lies flat
Form Tube(const std::vector<vec4>& balls);                  // a curved tube through these spheres (x, y, z, radius)
Form Lathe(const std::vector<vec2>& profile, float round);  // points (radius, y), rotated around the y axis
Form Slab(float thickness, const std::vector<vec2>& corners, float round);  // points (x, y), extruded along z

}  // namespace toys
#endif
