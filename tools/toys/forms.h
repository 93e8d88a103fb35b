// The seven forms that all toys are made of. A form only tells how far a point is from its surface: less than 0 inside.
#ifndef TOYS_FORMS_H
#define TOYS_FORMS_H

#include <functional>
#include <vector>

#include "space.h"

namespace toys {

struct Form {
  std::function<float(vec3)> distance;
  std::vector<vec4> reach;  // balls (x, y, z, radius); the form stays within a cloth that is drawn around them all
};

// Sizes are radii. `round` is that of the corners.
Form Ball(vec3 size);
Form Box(vec3 size, float round);
Form Disc(float radius, float height, float round);                         // flat on the floor
Form Ring(float radius, float thickness);                                   // likewise
Form Tube(const std::vector<vec4>& balls);                                  // a curve through them
Form Lathe(const std::vector<vec2>& profile, float round);                  // radius and y, turned around y
Form Slab(float thickness, const std::vector<vec2>& corners, float round);  // x and y, thick along z

}  // namespace toys
#endif
