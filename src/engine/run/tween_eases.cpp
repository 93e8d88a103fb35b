// Easing functions: the progress of a value after a fraction of its time.
#include <cmath>
#include <numbers>

#include "engine/run/tween_process.h"

namespace engine::inside {

namespace {

constexpr float swing = 1.70158f;  // makes Back go a tenth beyond the end

float Back(float t, float far) { return t * t * ((far + 1) * t - far); }

float Bounce(float t) {  // four arcs, each lower and shorter
  constexpr float height = 7.5625f, length = 2.75f;
  auto arc = [=](float middle, float top) { return height * (t - middle) * (t - middle) + top; };
  if (t < 1 / length) return arc(0, 0);
  if (t < 2 / length) return arc(1.5f / length, 0.75f);
  if (t < 2.5f / length) return arc(2.25f / length, 0.9375f);
  return arc(2.625f / length, 0.984375f);
}

}  // namespace

float EasedProgress(Ease ease, float t) {
  constexpr float half = std::numbers::pi_v<float> / 2;
  float left = 1 - t;
  bool isLate = t >= 0.5f;
  switch (ease) {
    case Ease::OutQuad: return 1 - left * left;
    case Ease::Linear: return t;
    case Ease::InQuad: return t * t;
    case Ease::InOutQuad: return isLate ? 1 - 2 * left * left : 2 * t * t;
    case Ease::InCubic: return t * t * t;
    case Ease::OutCubic: return 1 - left * left * left;
    case Ease::InOutCubic: return isLate ? 1 - 4 * left * left * left : 4 * t * t * t;
    case Ease::InQuart: return t * t * t * t;
    case Ease::OutSine: return std::sin(t * half);
    case Ease::InOutSine: return (1 - std::cos(t * 2 * half)) / 2;
    case Ease::OutCirc: return std::sqrt(1 - left * left);
    case Ease::InBack: return Back(t, swing);
    case Ease::OutBack: return 1 - Back(left, swing);
    case Ease::InOutBack: return isLate ? 1 - Back(2 * left, swing * 1.525f) / 2 : Back(2 * t, swing * 1.525f) / 2;
    case Ease::OutBounce: return Bounce(t);
  }
  return t;
}

// A smooth curve through all points: its slope at each point is that of the line between the point's neighbours.
float ProgressOnCurve(const std::vector<Vec>& curve, float t) {
  size_t next = 1, last = curve.size() - 1;
  while (next < last && curve[next].x < t) next++;
  auto slope = [&](size_t i) {
    Vec before = curve[i > 0 ? i - 1 : 0], after = curve[std::min(i + 1, last)];
    return after.x > before.x ? (after.y - before.y) / (after.x - before.x) : 0;
  };
  Vec a = curve[next - 1], b = curve[next];
  float width = b.x - a.x, s = width > 0 ? std::clamp((t - a.x) / width, 0.0f, 1.0f) : 1;
  float s2 = s * s, s3 = s2 * s;
  return a.y * (2 * s3 - 3 * s2 + 1) + b.y * (3 * s2 - 2 * s3) +
         width * (slope(next - 1) * (s3 - 2 * s2 + s) + slope(next) * (s3 - s2));
}

}  // namespace engine::inside
