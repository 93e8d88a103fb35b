#include "engine/coverage.h"

#include "engine/paint/brushes.h"
#include "engine/paint/opacity_map.h"
#include "engine/paint/picture.h"

namespace engine {

using inside::OpacityMap, inside::Object;

CoverageLayer::CoverageLayer() {
  inside::layers.push_back(this);
  Opacity();
}

CoverageLayer::~CoverageLayer() {
  std::erase(inside::layers, this);
  draw::Free(texture_);
}

void CoverageLayer::CopyFrom(const Component& original) {
  CopyFields(original, &CoverageLayer::isPaintedIn_, &CoverageLayer::isFilled_);
  opacity_ = std::make_unique<OpacityMap>(static_cast<const CoverageLayer&>(original).Opacity());
  opacity_->changed = opacity_->All();
  picture_ = Object::Must(object).sprite;
}

// Returns the coat. Makes a new one if the node's image has changed since the last call.
OpacityMap& CoverageLayer::Opacity() const {
  const auto& picture = Object::Must(object).sprite;
  if (opacity_ && picture == picture_) return *opacity_;
  picture_ = picture;
  opacity_ = std::make_unique<OpacityMap>(picture ? *inside::ShapeOf(*picture, texels_, threshold_, inside_)
                                                  : inside::Shape());
  opacity_->Fill(isFilled_);
  fading_.clear();
  return *opacity_;
}

Rect CoverageLayer::LargestRemainingPatch() const {
  const inside::Box patch = Opacity().LargestPatch(!isPaintedIn_);
  if (patch.IsEmpty()) return {};
  const inside::TexelGrid at = Place();
  const inside::Affine texels{.x = at.right, .y = at.down, .origin = at.corner};
  return texels.Around(
      {float(patch.left), float(patch.top), float(patch.right - patch.left), float(patch.bottom - patch.top)});
}

void CoverageLayer::Fill(bool isThere) {
  isFilled_ = isThere;
  Opacity().Fill(isThere);
}

void CoverageLayer::Begin(bool isThere, Seconds delay) {
  isPaintedIn_ = !isThere;
  fade_.Stop();
  EndFading();
  Fill(isThere);
  wait_.Stop();
  isReady_ = delay <= 0s;
  if (!isReady_) wait_ = After(delay, [this] { isReady_ = true; });
}

void CoverageLayer::BeginWiping(Seconds delay) { Begin(true, delay); }
void CoverageLayer::BeginPainting(Seconds delay) { Begin(false, delay); }

void CoverageLayer::EndFading() {
  fading_.clear();
  Opacity().changed = Opacity().All();
}

void CoverageLayer::Finish(Seconds fade) {
  const auto isThere = [whole = isPaintedIn_ ? 255 : 0](int texel) { return texel == whole; };
  if (std::ranges::all_of(Opacity().Texels(), isThere)) return;  // finished already, though it may still be fading
  fading_ = Opacity().Texels();
  Fill(isPaintedIn_);
  fadingAlpha_ = 1;
  fade_.Stop();
  fade_ = Change(this, 1.f, 0.f, fade, [this](float seen) {
    fadingAlpha_ = seen;
    if (seen <= 0) EndFading();
  });
}

// ---- Counting

int CoverageLayer::AlphaCount() const { return Opacity().Count(); }

float CoverageLayer::AlphaRatio() const {
  const OpacityMap& opacity = Opacity();
  return opacity.Count() > 0 ? float(opacity.Count()) / float(opacity.Inside()) : 0;
}

float CoverageLayer::MatchRatio(float tolerance) const {
  const OpacityMap& opacity = Opacity();
  if (!picture_) return 0;
  const auto shape = inside::ShapeOf(*picture_, texels_, threshold_, inside_);
  int inside = 0, matching = 0;
  for (size_t i = 0; i < shape->alpha.size(); i++) {
    if (shape->alpha[i] < shape->inside) continue;
    inside++;
    matching += float((255 - opacity.Texels()[i]) * shape->alpha[i]) <= tolerance * 255 * 255;
  }
  return inside > 0 ? float(matching) / float(inside) : 0;
}

// ---- Drawing

inside::TexelGrid CoverageLayer::Place() const {
  const OpacityMap& opacity = Opacity();
  const inside::Affine& at = Object::Of(object)->World();
  Rect area = picture_->Area();
  return {at.Point({area.x, area.y + area.height}), at.Direction({area.width / float(opacity.Width()), 0}),
          at.Direction({0, -area.height / float(opacity.Height())})};
}

// Returns the opacity to draw, including the fading after Finish; rows start at the top.
std::vector<std::uint8_t> CoverageLayer::Seen(const inside::Box& part) const {
  const OpacityMap& opacity = Opacity();
  std::vector<std::uint8_t> seen;
  for (int y = part.top; y < part.bottom; y++)
    for (int i = y * opacity.Width() + part.left, end = i + part.right - part.left; i < end; i++) {
      int texel = opacity.Texels()[i];
      seen.push_back(fading_.empty() ? texel : texel + int(float(fading_[i] - texel) * fadingAlpha_));
    }
  return seen;
}

void CoverageLayer::Draw(const DrawStyle& style) {
  OpacityMap& opacity = Opacity();
  if (opacity.Texels().empty()) return;
  if (draw::SizeOf(texture_) != Vec(opacity.Width(), opacity.Height())) {
    draw::Free(texture_);
    texture_ = draw::MakeTexture(opacity.Width(), opacity.Height(), Seen(opacity.All()), {.isAlphaOnly = true});
  } else if (inside::Box box = fading_.empty() ? opacity.changed : opacity.All(); !box.IsEmpty()) {
    draw::Update(texture_, box.left, box.top, box.right - box.left, box.bottom - box.top, Seen(box));
  }
  opacity.changed = {};

  const inside::Affine& at = Object::Of(object)->World();
  std::vector<draw::Mask> masks(style.masks.begin(), style.masks.end());
  masks.push_back({.shape = inside::Corners(at, picture_->Area(), {0, 0, 1, 1}), .picture = texture_});
  inside::DrawPicture(*picture_, at, style, masks);
}

COMPONENT(CoverageLayer);

}  // namespace engine
