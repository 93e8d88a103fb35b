// Tweens of anything else that can be set, such as numbers, colours and a camera's size.
#include "engine/camera.h"
#include "engine/inside.h"
#include "engine/objects/object.h"
#include "engine/run/tween_process.h"

namespace engine {

namespace inside {

namespace {

struct Change : TweenProcess {
  std::function<void(float)> set;
  void Set(float progress) override;
};

void Change::Set(float progress) {
  if (!Guard([&] { set(progress); })) Stop();  // otherwise `set` would log the same error in every frame
}

std::shared_ptr<Change> ChangeWith(std::function<void(float)> set) {
  auto change = std::make_shared<Change>();
  change->set = std::move(set);
  return change;
}

}  // namespace

Tween Animate(const Component* owner, Seconds time, std::function<void(float)> set) {
  auto change = ChangeWith(std::move(set));
  change->More().isOwnerAlive = IsAlive(owner);
  return change->Start({}, owner->object, time);
}

}  // namespace inside

Tween Node::ColorTo(Color to, Seconds time, Ease ease) const {
  auto set = [node = *this, to, from = std::optional<Color>()](float progress) mutable {
    Color& color = inside::Object::Of(node)->color;
    if (!from) from = color;
    color = progress == 1 ? to : inside::Between(*from, to, progress);
  };
  return inside::ChangeWith(set)->Start(*this, {}, time).Eased(ease);
}

Tween Camera::SizeTo(float to, Seconds time, Ease ease) {
  return Change(
             this, [this] { return size_; }, to, time, [this](float size) { size_ = size; })
      .OwnedBy(object)
      .Eased(ease);
}

}  // namespace engine
