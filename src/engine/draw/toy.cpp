#include "engine/toy.h"

#include "engine/draw/frame.h"
#include "engine/draw/light.h"
#include "engine/inside.h"
#include "engine/objects/object.h"

namespace engine {

using inside::Object;

namespace {

int toys = 0;
std::uint32_t lastId = 0;

}  // namespace

Toy::Toy() : castsShadow_(FromScene("castsShadow", true)), id_(++lastId) {
  toys++;
  if (std::string name = FromScene("name", ""); !name.empty()) SetName(name);
}
Toy::~Toy() { toys--; }
bool Toy::AreThereAny() { return toys > 0; }

void Toy::TakeAfter(const Component& original) {
  TakeFields(original, &Toy::name_, &Toy::model_, &Toy::flash_, &Toy::isOutlined_, &Toy::castsShadow_);
}

void Toy::SetName(std::string_view name) { name_ = name, model_ = inside::ModelOf(name); }
void Toy::SetFlash(float share, Color color) { flash_ = {color.r, color.g, color.b, std::clamp(share, 0.f, 1.f)}; }

Tween Toy::Squash(float share, Seconds time) {
  auto wobble = [this, share](float done) { squash_ = share * (1 - done) * std::cos(done * 540 * inside::degree); };
  return Change(this, 0.f, 1.f, time, wobble).Eased(Ease::Linear);
}

std::array<Vec, 8> Toy::Corners() const {
  Vec low = model_ ? model_->low : Vec(), high = model_ ? model_->high : Vec();
  std::array<Vec, 8> corners;
  for (size_t i = 0; i < corners.size(); i++)
    corners[i] = object.ToWorld({(i & 1 ? high : low).x, (i & 2 ? high : low).y, (i & 4 ? high : low).z});
  return corners;
}

Rect Toy::Area() const { return model_ ? Rect::Around(model_->Centre(), model_->Size()) : Rect(); }

draw::Figure Toy::AsFigure(const Look& look) const {
  Object& thing = Object::Must(object);
  float wider = 1 + squash_ / 2;
  inside::Affine squashed = inside::Compose({0, model_->low.y * squash_, 0}, {}, {wider, 1 - squash_, wider});
  return {.id = id_,
          .model = model_.get(),
          .at = thing.World() * squashed,
          .tint = {look.color.r, look.color.g, look.color.b},
          .veil = flash_.a > 0 ? flash_ : look.veil,
          .castsShadow = castsShadow_ && !isOutlined_ && look.color.a > 0.5f,
          .isSolid = !thing.isOnScreen && !isOutlined_ && look.color.a >= 1,
          .isOutlined = isOutlined_};
}

void Toy::Draw(const Look& look) {
  if (!model_) return;
  const draw::Figure figure = AsFigure(look);
  if (figure.isSolid) return;  // it is part of the stage
  if (!cutout_) cutout_ = std::make_unique<draw::Cutout>();
  draw::Lighting lighting =
      Object::Must(object).isOnScreen ? draw::Lighting() : inside::LightingFor(draw::ViewOfFrame());
  cutout_->Draw(figure, lighting, std::min(look.color.a, 1.f), look.isGreyed, look.masks);
}
COMPONENT(Toy);

}  // namespace engine
