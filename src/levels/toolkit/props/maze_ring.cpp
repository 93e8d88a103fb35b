// The walls of a round maze.
//   "Ring": { "PolygonCollider": {}, "MazeRing": { "radius": 1.5, "gapAt": 90, "gap": 42 } }
#include <numbers>

#include "game/level.h"

namespace {

// A ring-shaped wall with one gap. A polygon collider made from the image would have no hole.
struct MazeRing : Component {
  static constexpr int steps = 40;
  static constexpr float halfThickness = 0.15;

  // Centre and width of the gap are in degrees
  float radius_ = FromScene("radius"), gapAt_ = FromScene("gapAt"), gap_ = FromScene("gap");

  void BeforeFirstFrame() override {
    std::vector<Vec> corners;
    for (int i = 0; i <= steps; i++) corners.push_back(Way(i) * (radius_ + halfThickness));
    for (int i = steps; i >= 0; i--) corners.push_back(Way(i) * (radius_ - halfThickness));
    object.Get<PolygonCollider>()->SetCorners(corners);
  }

  Vec Way(int step) const {
    float angle = (gapAt_ + gap_ / 2 + (360 - gap_) * float(step) / steps) * std::numbers::pi_v<float> / 180;
    return {std::cos(angle), std::sin(angle)};
  }
};
COMPONENT(MazeRing);

}  // namespace
