/*
 * Connects toys in the scene to the renderer and finds the toy under a point of the screen.
 * AsFigure describes a toy's current state and decides whether the stage draws it; Draw handles
 * the others with a cutout of their own. For picking, ToySeenAt sends a ray through each
 * candidate, and DistanceAlong tests it against the model's triangles in local space.
 */
#include "engine/toy.h"

#include "engine/camera.h"
#include "engine/draw/frame.h"
#include "engine/draw/light.h"
#include "engine/inside.h"
#include "engine/objects/object.h"

namespace engine {

using inside::Object;

namespace {

int toys = 0;
// The stage tells toys apart by id, so each gets a new one, and CopyFrom doesn't copy it.
std::uint32_t lastId = 0;

// Returns the distance along the ray in multiples of the length of `way`; empty if the ray misses the triangle.
std::optional<float> DistanceToTriangle(Vec from, Vec way, Vec a, Vec b, Vec c) {
  const Vec ab = b - a, ac = c - a, across = inside::Cross(way, ac), toFrom = from - a;
  const float volume = Dot(ab, across);
  // The ray is parallel to the triangle, or the triangle has no area. Either sign is accepted
  // otherwise, so triangles are hit from both sides.
  if (volume == 0) return {};
  const Vec along = inside::Cross(toFrom, ab);
  // The hit is at a + towardB * ab + towardC * ac. Shares of 0.25 and 0.5 are inside; 0.75 and 0.5
  // add up to 1.25, beyond the edge from b to c.
  const float towardB = Dot(toFrom, across) / volume, towardC = Dot(way, along) / volume;
  if (towardB < 0 || towardC < 0 || towardB + towardC > 1) return {};
  const float distance = Dot(ac, along) / volume;
  return distance > 0 ? std::optional(distance) : std::nullopt;
}

}  // namespace

Toy::Toy() : castsShadow_(FromScene("castsShadow", true)), id_(++lastId) {
  toys++;
  if (std::string name = FromScene("name", ""); !name.empty()) SetKind(name);
}
Toy::~Toy() { toys--; }
bool Toy::AreThereAny() { return toys > 0; }

void Toy::CopyFrom(const Component& original) {
  CopyFields(original, &Toy::kind_, &Toy::model_, &Toy::flash_, &Toy::isOutlined_, &Toy::castsShadow_);
}

void Toy::SetKind(std::string_view kind) { kind_ = kind, model_ = inside::ModelOf(kind); }
void Toy::SetFlash(float fraction, Color color) {
  flash_ = {color.r, color.g, color.b, std::clamp(fraction, 0.f, 1.f)};
}

Tween Toy::Squash(float fraction, Seconds time) {
  auto wobble = [this, fraction](float done) {
    // Swings one and a half times while fading: it starts at `fraction`, passes -2/3 of it after a
    // third of the time and +1/3 after two thirds, and ends at 0. The tween is linear because the
    // easing is done here.
    squash_ = fraction * (1 - done) * std::cos(done * 540 * inside::degree);
  };
  return Change(this, 0.f, 1.f, time, wobble).Eased(Ease::Linear);
}

std::array<Vec, 8> Toy::Corners() const {
  Vec low = model_ ? model_->low : Vec(), high = model_ ? model_->high : Vec();
  std::array<Vec, 8> corners;
  // The bits of i choose the sides: 5 is high x, low y, high z. Without a model, the corners
  // coincide.
  for (size_t i = 0; i < corners.size(); i++)
    corners[i] = object.ToWorld({(i & 1 ? high : low).x, (i & 2 ? high : low).y, (i & 4 ? high : low).z});
  return corners;
}

std::optional<float> Toy::DistanceAlong(const Ray& ray) const {
  if (!model_) return {};
  // ToySeenAt compares the distances of different toys, so `way` must not be normalised here.
  const Vec from = object.ToLocal(ray.origin), way = object.DirectionToLocal(ray.direction);
  // Skips the triangles if the ray's line misses the sphere around the model's box. Multiplying by
  // the length of `way` avoids a division.
  if (Length(inside::Cross(model_->Centre() - from, way)) > Length(model_->Size()) / 2 * Length(way)) return {};
  std::optional<float> nearest;
  const auto& [vertices, indices] = model_->plain;
  for (size_t i = 0; i < indices.size(); i += 3) {
    const auto distance = DistanceToTriangle(from, way, vertices[indices[i]].position,
                                             vertices[indices[i + 1]].position, vertices[indices[i + 2]].position);
    if (distance && (!nearest || *distance < *nearest)) nearest = distance;
  }
  return nearest;
}

Ref<Toy> ToySeenAt(Vec screenPoint, const std::vector<Ref<Toy>>& among) {
  const Ray ray = MainCamera()->RayThrough(screenPoint);
  Ref<Toy> seen;
  float nearest = std::numeric_limits<float>::max();
  for (Ref<Toy> toy : among)
    if (const auto distance = toy->DistanceAlong(ray); distance && *distance < nearest) seen = toy, nearest = *distance;
  return seen;
}

Rect Toy::Area() const { return model_ ? Rect::Around(model_->Centre(), model_->Size()) : Rect(); }

draw::Figure Toy::AsFigure(const DrawStyle& style) const {
  Object& node = Object::Must(object);
  float wider = 1 + squash_ / 2;
  // Moving by low.y * squash_ keeps the lowest point in place: at -1 and a squash of 0.2, it lands
  // at -0.2 - 0.8 = -1. The toy is then 0.8 times as high and 1.1 times as wide.
  inside::Affine squashed = inside::Compose({0, model_->low.y * squash_, 0}, {}, {wider, 1 - squash_, wider});
  // Needs a model, which Draw checks first. A toy with alpha 0.7 leaves the stage but still casts
  // a shadow; a flash replaces the veil of the style.
  return {.id = id_,
          .model = model_.get(),
          .at = node.World() * squashed,
          .tint = {style.color.r, style.color.g, style.color.b},
          .veil = flash_.a > 0 ? flash_ : style.veil,
          .castsShadow = castsShadow_ && !isOutlined_ && style.color.a > 0.5f,
          .isOnStage = !node.isOnScreen && !isOutlined_ && style.color.a >= 1,
          .isOutlined = isOutlined_};
}

void Toy::Draw(const DrawStyle& style) {
  if (!model_) return;
  const draw::Figure figure = AsFigure(style);
  if (figure.isOnStage) return;  // the stage has drawn it
  // Made on first use, as toys that stay on the stage don't need one.
  if (!cutout_) cutout_ = std::make_unique<draw::Cutout>();
  draw::Lighting lighting =
      Object::Must(object).isOnScreen ? draw::Lighting() : inside::LightingFor(draw::ViewOfFrame());
  cutout_->Draw(figure, lighting, std::min(style.color.a, 1.f), style.isGreyed, style.masks);
}
COMPONENT(Toy);

}  // namespace engine
