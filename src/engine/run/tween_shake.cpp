// Shakes. Several of them add up, and when the last one ends, the node is exactly where it was.
#include <cmath>

#include "engine/objects/object.h"
#include "engine/random.h"
#include "engine/run/tween_process.h"

namespace engine {

namespace inside {

namespace {

// The position or the angles of a node, while one or several tweens shake it. `rest` is the value without the shaking;
// if other code moves the node meanwhile, `rest` changes with it.
struct Shaken {
  Node node;
  bool turns;
  // `offset` is the sum of what the running shakes add. `written` is the value last stored, by
  // which Write recognises a change made by other code.
  Vec rest, offset, written;
  int count = 0;

  Vec& Value() const { return turns ? Object::Of(node)->angles : Object::Of(node)->position; }
  void Write(Vec newOffset);
};
std::vector<std::shared_ptr<Shaken>> shaken;

// Replaces the total offset. If rest is 10 and 12 was written, but the value is now 20, other code
// has moved the node: rest becomes 20 and the new offset is added to that. Axes are compared
// separately, so a change of x leaves the rest of y alone.
void Shaken::Write(Vec newOffset) {
  Vec& value = Value();
  if (value.x != written.x) rest.x = value.x;
  if (value.y != written.y) rest.y = value.y;
  if (value.z != written.z) rest.z = value.z;
  offset = newOffset;
  value = written = rest + offset;
  Object::Of(node)->Moved();
}

// Shares one entry per node and kind of value, so that a second shake doesn't mistake the shaken
// value for the resting one. LetGo undoes the count.
std::shared_ptr<Shaken> Join(Node node, bool turns) {
  auto found = std::ranges::find_if(shaken, [=](auto& s) { return s->node == node && s->turns == turns; });
  if (found == shaken.end()) {
    shaken.push_back(std::make_shared<Shaken>(node, turns));
    found = shaken.end() - 1;
    (*found)->rest = (*found)->written = (*found)->Value();
  }
  (*found)->count++;
  return *found;
}

struct Shaking : TweenProcess {
  bool turns = false;
  Vec strength;
  Tremor tremor;
  std::vector<Vec> jolts;  // offsets from the resting position; the first and the last one are 0
  // This shake's own share of the sum in `what`.
  Vec offset;
  std::shared_ptr<Shaken> what;

  void ReadStart() override;
  void Set(float progress) override;
  void LetGo();
  // Lets go first, so that an onEnd callback finds the node without this shake's offset.
  void WhenEnded() override {
    LetGo();
    TweenProcess::WhenEnded();
  }
  void WhenStopped() override {
    LetGo();
    TweenProcess::WhenStopped();
  }
  // LetGo has dropped `what`, so ReadStart must run again to join anew; it also draws new jolts.
  void WhenRevived() override { hasStart = false; }
};

void Shaking::ReadStart() {
  what = Join(changed, turns);
  // At least 2 pieces, so there is at least one jolt between the resting ends. A vibrato of 10
  // over 30 frames gives 5 pieces and 4 jolts.
  int count = std::max(2, tremor.vibrato * frames / 60);
  bool isFlat = strength.x != 0 && strength.y != 0;
  float line = isFlat ? Random::Float(0, 360) : strength.x != 0 ? 0 : 90;
  jolts.assign(count + 1, {});
  for (int i = 1; i < count; i++) {
    float miss = Random::Float(-tremor.randomness, tremor.randomness);
    // Half a turn per jolt throws the node from one side to the other, and `miss` makes it stray
    // from the line.
    float angle = (line + 180 * float(i) + miss) * degree;
    // With 5 pieces, the fading sizes are 1, 0.8, 0.6 and 0.4.
    float size = tremor.fades ? 1 - float(i - 1) / float(count) : 1;
    float deep = (i % 2 == 0 ? -1 : 1) * Random::Float(1 - tremor.randomness / 180, 1);
    jolts[i] = Vec{std::cos(angle) * strength.x, std::sin(angle) * strength.y, deep * strength.z} * size;
  }
}

void Shaking::Set(float progress) {
  float at = std::clamp(progress, 0.0f, 1.0f) * float(jolts.size() - 1);
  // At progress 1 this stays on the last piece, with t = 1, instead of reading past the end.
  size_t i = std::min(size_t(at), jolts.size() - 2);
  float t = at - float(i);
  Vec next = jolts[i] + (jolts[i + 1] - jolts[i]) * (t * t * (3 - 2 * t));
  // Swaps this shake's previous share for the new one and leaves those of other shakes in place.
  what->Write(what->offset + next - offset);
  offset = next;
}

void Shaking::LetGo() {
  // A tween that ends before it has begun never joined.
  if (!what) return;
  bool isLast = --what->count == 0;
  // The last one writes exactly zero, because subtracting could leave rounding errors behind.
  what->Write(isLast ? Vec() : what->offset - offset);
  if (isLast) std::erase(shaken, what);
  what = nullptr;
  offset = {};
}

Tween BeginShaking(Node node, bool turns, Vec strength, Seconds time, Tremor tremor) {
  auto shaking = std::make_shared<Shaking>();
  shaking->ease = Ease::Linear;
  shaking->turns = turns;
  shaking->strength = strength;
  shaking->tremor = tremor;
  return shaking->Start(node, {}, time);
}

}  // namespace

}  // namespace inside

Tween Shake(Node node, Vec strength, Seconds time, Tremor tremor) {
  return inside::BeginShaking(node, false, strength, time, tremor);
}
Tween Shake(Node node, float strength, Seconds time, Tremor tremor) {
  return Shake(node, Vec{strength, strength}, time, tremor);
}
Tween ShakeAngles(Node node, Vec degrees, Seconds time, Tremor tremor) {
  return inside::BeginShaking(node, true, degrees, time, tremor);
}
Tween ShakeAngles(Node node, float degrees, Seconds time, Tremor tremor) {
  return ShakeAngles(node, Vec{0, 0, degrees}, time, tremor);
}

}  // namespace engine
