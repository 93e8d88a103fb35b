#include <cmath>

#include "engine/assets/scene.h"
#include "engine/coverage.h"
#include "engine/objects/component_state.h"
#include "engine/paint/brushes.h"
#include "engine/paint/picture.h"
#include "engine/touches.h"

namespace engine {

using inside::Stroke;

namespace {

// Small leftovers dissolve by themselves near a brush, up to `reach` times its radius. If less than the fraction
// nearlyNothing of the layer is left, leftovers dissolve everywhere, so that nobody has to search for the last spot.
constexpr float reach = 2.5f, nearlyNothing = 0.02f;

// When the brush moves by its radius, this fraction of what is left under its soft edge disappears.
constexpr float rubbing = 0.8f;

std::vector<Brush*> brushes;

}  // namespace

Brush::Brush() {
  brushes.push_back(this);
  if (std::string stamp = FromScene("stamp", std::string()); !stamp.empty()) SetStamp(stamp);
}
Brush::~Brush() { std::erase(brushes, this); }

void Brush::CopyFrom(const Component& original) {
  CopyFields(original, &Brush::radius_, &Brush::hardness_, &Brush::stamp_, &Brush::stampShape_);
}

void Brush::SetStamp(std::string_view picture) {
  stamp_ = inside::LoadSprite(picture);
  if (stamp_) stampShape_ = inside::ShapeOf(*stamp_);
}

bool Brush::Reaches(Node layer) const {
  if (layers_.empty()) return true;
  for (Node node = layer; node; node = node.Parent())
    if (std::ranges::count(layers_, node.Name())) return true;
  return false;
}

std::optional<Vec> Brush::Tip() {
  if (!isFinger_) return object.Position();
  std::optional<Finger> finger = ActingFinger();
  if (!finger) return {};
  if (std::exchange(finger_, finger->index) != finger->index) last_ = {};
  return finger->WorldPoint();
}

void Brush::Paint() {
  std::optional<Vec> tip = Tip();
  if (!tip) return WhenHidden();
  Stroke stroke{.from = last_.value_or(*tip), .to = *tip, .radius = radius_, .hardness = hardness_};
  last_ = tip;

  // Rubs only after the brush has moved far enough: the effect of a single slow frame would be rounded to zero.
  rubbed_ += Length(stroke.to - stroke.from) / radius_;
  if (rubbed_ >= 0.25f) stroke.rub = rubbing * std::min(std::exchange(rubbed_, 0), 1.f);

  for (CoverageLayer* layer : inside::layers) {
    if (!layer->isReady_ || !inside::ComponentState::Of(layer).IsAwake() || !Reaches(layer->object)) continue;
    if (layer->Opacity().Texels().empty()) continue;
    if (stamp_) Print(stroke.from, stroke.to, *layer);
    else Paint(stroke, *layer);
  }
}

void Brush::Paint(const Stroke& stroke, const CoverageLayer& layer) const {
  inside::OpacityMap& opacity = layer.Opacity();
  inside::TexelGrid place = layer.Place();
  opacity.Paint(stroke, place, layer.isPaintedIn_);
  inside::Box near = opacity.Around(stroke.to, radius_ * reach, place);
  if (near.IsEmpty() || stroke.rub <= 0) return;

  int width = int(2 * radius_ / std::max(Length(place.right), 1e-6f));
  int left = layer.isPaintedIn_ ? opacity.Inside() - opacity.Count() : opacity.Count();
  bool isNearlyDone = float(left) < nearlyNothing * float(opacity.Inside());
  opacity.DissolveCrumbs(isNearlyDone && left > 0 ? opacity.All() : near, width, layer.isPaintedIn_);
}

void Brush::Print(Vec from, Vec to, const CoverageLayer& layer) const {
  const inside::Affine& at = inside::Object::Of(object)->World();
  Rect area = stamp_->Area();
  inside::TexelGrid stamp{{},
                          at.Direction({area.width / float(stampShape_->width), 0}),
                          at.Direction({0, -area.height / float(stampShape_->height)})};
  Vec corner = at.Direction({area.x, area.y + area.height});
  float step = std::min(Length(at.Direction({area.width, 0})), Length(at.Direction({0, area.height}))) / 4;
  int prints = step > 0 ? int(std::min(Length(to - from) / step, 100.f)) + 1 : 0;
  for (int i = 1; i <= prints; i++) {
    stamp.corner = from + (to - from) * (float(i) / float(prints)) + corner;
    layer.Opacity().Print(*stampShape_, stamp, layer.Place(), layer.isPaintedIn_);
  }
}

void inside::UseBrushes() {
  for (Brush* brush : brushes)
    if (ComponentState::Of(brush).IsAwake() && ComponentState::Of(brush).hasBegun) brush->Paint();
}

COMPONENT(Brush);

}  // namespace engine
