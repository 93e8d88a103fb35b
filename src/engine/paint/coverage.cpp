#include "engine/coverage.h"

#include "engine/paint/brushes.h"
#include "engine/paint/coat.h"
#include "engine/paint/picture.h"

namespace engine {

using inside::Coat, inside::Object;

CoverageLayer::CoverageLayer() {
  inside::layers.push_back(this);
  TheCoat();
}

CoverageLayer::~CoverageLayer() {
  std::erase(inside::layers, this);
  draw::Free(texture_);
}

void CoverageLayer::CopyFrom(const Component& original) {
  CopyFields(original, &CoverageLayer::isPaintedIn_, &CoverageLayer::isFilled_);
  coat_ = std::make_unique<Coat>(static_cast<const CoverageLayer&>(original).TheCoat());
  coat_->changed = coat_->All();
  picture_ = Object::Must(object).sprite;
}

// Returns the coat. Makes a new one if the node's image has changed since the last call.
Coat& CoverageLayer::TheCoat() const {
  const auto& picture = Object::Must(object).sprite;
  if (coat_ && picture == picture_) return *coat_;
  picture_ = picture;
  coat_ = std::make_unique<Coat>(picture ? *inside::ShapeOf(*picture, texels_, threshold_, inside_) : inside::Shape());
  coat_->Fill(isFilled_);
  fading_.clear();
  return *coat_;
}

Rect CoverageLayer::WhatIsLeft() const {
  const inside::Box patch = TheCoat().LargestPatch(!isPaintedIn_);
  if (patch.IsEmpty()) return {};
  const inside::Lattice at = Place();
  const inside::Affine texels{.x = at.right, .y = at.down, .origin = at.corner};
  return texels.Around(
      {float(patch.left), float(patch.top), float(patch.right - patch.left), float(patch.bottom - patch.top)});
}

void CoverageLayer::Fill(bool isThere) {
  isFilled_ = isThere;
  TheCoat().Fill(isThere);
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
  TheCoat().changed = TheCoat().All();
}

void CoverageLayer::Finish(Seconds fade) {
  const auto isThere = [whole = isPaintedIn_ ? 255 : 0](int texel) { return texel == whole; };
  if (std::ranges::all_of(TheCoat().Texels(), isThere)) return;  // finished already, though it may still be fading
  fading_ = TheCoat().Texels();
  Fill(isPaintedIn_);
  fadingAlpha_ = 1;
  fade_.Stop();
  fade_ = Change(this, 1.f, 0.f, fade, [this](float seen) {
    fadingAlpha_ = seen;
    if (seen <= 0) EndFading();
  });
}

// ---- Counting

int CoverageLayer::AlphaCount() const { return TheCoat().Count(); }

float CoverageLayer::AlphaRatio() const {
  const Coat& coat = TheCoat();
  return coat.Count() > 0 ? float(coat.Count()) / float(coat.Inside()) : 0;
}

float CoverageLayer::MatchRatio(float tolerance) const {
  const Coat& coat = TheCoat();
  if (!picture_) return 0;
  const auto shape = inside::ShapeOf(*picture_, texels_, threshold_, inside_);
  int inside = 0, matching = 0;
  for (size_t i = 0; i < shape->alpha.size(); i++) {
    if (shape->alpha[i] < shape->inside) continue;
    inside++;
    matching += float((255 - coat.Texels()[i]) * shape->alpha[i]) <= tolerance * 255 * 255;
  }
  return inside > 0 ? float(matching) / float(inside) : 0;
}

// ---- Drawing

inside::Lattice CoverageLayer::Place() const {
  const Coat& coat = TheCoat();
  const inside::Affine& at = Object::Of(object)->World();
  Rect area = picture_->Area();
  return {at.Point({area.x, area.y + area.height}), at.Direction({area.width / float(coat.Width()), 0}),
          at.Direction({0, -area.height / float(coat.Height())})};
}

// Returns the opacity to draw, including the fading after Finish; rows start at the top.
std::vector<std::uint8_t> CoverageLayer::Seen(const inside::Box& part) const {
  const Coat& coat = TheCoat();
  std::vector<std::uint8_t> seen;
  for (int y = part.top; y < part.bottom; y++)
    for (int i = y * coat.Width() + part.left, end = i + part.right - part.left; i < end; i++) {
      int texel = coat.Texels()[i];
      seen.push_back(fading_.empty() ? texel : texel + int(float(fading_[i] - texel) * fadingAlpha_));
    }
  return seen;
}

void CoverageLayer::Draw(const DrawStyle& look) {
  Coat& coat = TheCoat();
  if (coat.Texels().empty()) return;
  if (draw::SizeOf(texture_) != Vec(coat.Width(), coat.Height())) {
    draw::Free(texture_);
    texture_ = draw::MakeTexture(coat.Width(), coat.Height(), Seen(coat.All()), {.isAlphaOnly = true});
  } else if (inside::Box box = fading_.empty() ? coat.changed : coat.All(); !box.IsEmpty()) {
    draw::Update(texture_, box.left, box.top, box.right - box.left, box.bottom - box.top, Seen(box));
  }
  coat.changed = {};

  const inside::Affine& at = Object::Of(object)->World();
  std::vector<draw::Mask> masks(look.masks.begin(), look.masks.end());
  masks.push_back({.shape = inside::Corners(at, picture_->Area(), {0, 0, 1, 1}), .picture = texture_});
  inside::DrawPicture(*picture_, at, look, masks);
}

COMPONENT(CoverageLayer);

}  // namespace engine
