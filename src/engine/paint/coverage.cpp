#include "engine/coverage.h"

#include <cmath>

#include "engine/objects/life.h"
#include "engine/paint/coat.h"
#include "engine/paint/picture.h"

namespace engine {

using inside::Coat, inside::Object;

namespace {

std::vector<CoverageLayer*> layers;
std::vector<Brush*> brushes;

}  // namespace

// ---- Layers

CoverageLayer::CoverageLayer() {
  layers.push_back(this);
  TakePicture();
}

CoverageLayer::~CoverageLayer() {
  std::erase(layers, this);
  if (texture_) draw::Free(texture_);
}

// Its thing may have got another picture since somebody last looked.
void CoverageLayer::TakePicture() const {
  const auto& picture = Object::Must(object).sprite;
  if (coat_ && picture == picture_) return;
  picture_ = picture;
  coat_ = std::make_unique<Coat>(
      picture ? inside::ShapeOf(*picture, texels_, threshold_, inside_) : inside::Shape());
  coat_->Fill(!isPaintedIn_);
}

void CoverageLayer::Begin(bool isThere, Seconds later) {
  wait_.Stop();
  isPaintedIn_ = !isThere;
  TakePicture();
  coat_->Fill(isThere);
  isReady_ = later <= 0s;
  if (!isReady_) wait_ = After(later, [this] { isReady_ = true; });
}

void CoverageLayer::WipeOff(Seconds later) { Begin(true, later); }
void CoverageLayer::PaintIn(Seconds later) { Begin(false, later); }

void CoverageLayer::Finish() {
  TakePicture();
  coat_->Fill(isPaintedIn_);
}

int CoverageLayer::AlphaCount() const {
  TakePicture();
  return coat_->Count();
}

float CoverageLayer::AlphaRatio() const {
  int count = AlphaCount();
  return count > 0 ? float(count) / float(coat_->Inside()) : 0;
}

void CoverageLayer::Paint(const inside::Stroke& stroke) {
  if (!isReady_) return;
  TakePicture();
  if (!picture_) return;
  Vec size(coat_->Width(), coat_->Height());
  Rect area = picture_->Area();
  const inside::Affine& at = Object::Of(object)->World();
  inside::Lattice lattice{at.Point({area.x, area.y + area.height}), at.Direction({area.width / size.x, 0}),
                          at.Direction({0, -area.height / size.y})};
  coat_->Paint(stroke, lattice, isPaintedIn_);
}

void CoverageLayer::Draw(const Look& look) {
  TakePicture();
  if (!picture_) return;
  if (draw::SizeOf(texture_) != Vec(coat_->Width(), coat_->Height())) {
    draw::Free(texture_);
    texture_ = draw::MakeTexture(coat_->Width(), coat_->Height(), coat_->Texels(), {.isAlphaOnly = true});
  } else if (inside::Box box = coat_->changed; !box.IsEmpty()) {
    std::vector<std::uint8_t> texels;
    for (int y = box.top; y < box.bottom; y++) {
      auto row = coat_->Texels().begin() + y * coat_->Width();
      texels.insert(texels.end(), row + box.left, row + box.right);
    }
    draw::Update(texture_, box.left, box.top, box.right - box.left, box.bottom - box.top, texels);
  }
  coat_->changed = {};

  const inside::Affine& at = Object::Of(object)->World();
  std::vector<draw::Mask> masks(look.masks.begin(), look.masks.end());
  masks.push_back({.shape = inside::Corners(at, picture_->Area(), {0, 0, 1, 1}, {}), .picture = texture_});
  inside::DrawPicture(*picture_, at, look, masks);
}

// ---- Brushes

Brush::Brush() { brushes.push_back(this); }
Brush::~Brush() { std::erase(brushes, this); }

bool Brush::Reaches(Node layer) const {
  if (paints_.empty()) return true;
  for (Node thing = layer; thing; thing = thing.Parent())
    if (std::ranges::count(paints_, thing.Name())) return true;
  return false;
}

void Brush::Paint() {
  Vec now = object.Position();
  inside::Stroke stroke{.from = last_.value_or(now), .to = now, .radius = radius_, .hardness = hardness_};
  last_ = now;
  for (CoverageLayer* layer : layers)
    if (inside::Life::Of(layer).IsAwake() && Reaches(layer->object)) layer->Paint(stroke);
}

void inside::UseBrushes() {
  for (Brush* brush : brushes)
    if (Life::Of(brush).IsAwake() && Life::Of(brush).hasBegun) brush->Paint();
}

COMPONENT(CoverageLayer);
COMPONENT(Brush);

}  // namespace engine
