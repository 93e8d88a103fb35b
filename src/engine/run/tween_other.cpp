// Changes of anything that can be set: numbers, colours, a camera's view.
#include "engine/camera.h"
#include "engine/inside.h"
#include "engine/objects/object.h"
#include "engine/run/course.h"

namespace engine {

namespace inside {

namespace {

struct Change : Course {
  std::function<void(float)> set;
  void Set(float share) override;
};

void Change::Set(float share) {
  bool hasFailed = true;
  Guard([&] {
    set(share);
    hasFailed = false;
  });
  if (hasFailed) Stop();                             // once is enough
}

}  // namespace

Tween Animate(const Component* owner, Seconds time, std::function<void(float)> set) {
  auto change = std::make_shared<Change>();
  change->set = std::move(set);
  change->More().isOwnerAlive = IsAlive(owner);
  return change->Start({}, owner->object, time);
}

}  // namespace inside

Tween Camera::SizeTo(float to, Seconds time, Ease ease) {
  return Change(this, [this] { return size_; }, to, time, [this](float size) { size_ = size; }).Of(object).Eased(ease);
}

}  // namespace engine
