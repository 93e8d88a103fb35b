/*
 * Draws three components that go beyond a plain sprite: a picture cut out by the node's sprite, a
 * coloured mesh, and what a camera sees. The first adds the sprite as one more mask, the second
 * moves a copy of its mesh into the world, and the third shows a texture that has been filled
 * beforehand. Camera views enter themselves in a shared list; inside::TakeViews goes through it
 * and renders those that are awake, so it has to run before Draw for the texture to be current.
 */
#include "engine/looks.h"

#include "engine/assets/scene.h"
#include "engine/camera.h"
#include "engine/draw/frame.h"
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/inside.h"
#include "engine/objects/component_state.h"
#include "engine/random.h"

namespace engine {

using inside::Object;

// ---- ThroughOutline

ThroughOutline::ThroughOutline() : size_(FromScene("size", Vec(1, 1))), offset_(FromScene("offset", Vec())) {
  if (std::string path = FromScene("picture", std::string()); !path.empty()) SetPicture(path);
}

void ThroughOutline::CopyFrom(const Component& original) {
  CopyFields(original, &ThroughOutline::picture_, &ThroughOutline::size_, &ThroughOutline::offset_);
}

void ThroughOutline::SetPicture(std::string_view path) { picture_ = inside::LoadSprite(path); }
void ThroughOutline::SetPart(Vec size, Vec offset) { size_ = size, offset_ = offset; }

// Chooses where the picture's centre lies so that the picture still covers the whole sprite. With
// a sprite from -1 to 1 and a size of 6, the offset ranges from -2 to 2; at -2 the right edges
// meet. This holds only if the size is at least that of the sprite, which must be set before, as
// Area is empty without it.
void ThroughOutline::SetRandomPart(Vec size) {
  Rect own = Area();
  size_ = size;
  offset_ = {Random::Float(own.x + own.width - size.x / 2, own.x + size.x / 2),
             Random::Float(own.y + own.height - size.y / 2, own.y + size.y / 2)};
}

Rect ThroughOutline::Area() const {
  const Object& node = Object::Must(object);
  return node.sprite ? node.sprite->Area() : Rect();
}

void ThroughOutline::Draw(const DrawStyle& style) {
  Object& node = Object::Must(object);
  if (!picture_ || !node.sprite) return;
  Rect own = Area();
  inside::OnTexture outline = inside::OnGpu(*node.sprite), picture = inside::OnGpu(*picture_);
  std::vector<draw::Mask> masks(style.masks.begin(), style.masks.end());
  masks.push_back({.shape = inside::Corners(node.World(), own, outline.part), .picture = outline.texture});

  // The picture's centre lies at offset_, and scale is texture distance per unit, negative for y
  // because v runs down. With a size of 4, no offset, a full texture and a sprite from -1 to 1, u
  // starts at 0.5 - 0.25 = 0.25 and spans 0.5. Neither side of size_ may be 0.
  Vec scale(picture.part.width / size_.x, -picture.part.height / size_.y), middle = picture.part.Centre();
  Rect part{middle.x + (own.x - offset_.x) * scale.x, middle.y + (own.y + own.height - offset_.y) * scale.y,
            own.width * scale.x, -own.height * scale.y};
  draw::Paint paint{.picture = picture.texture, .veil = style.veil, .isGrey = style.isGreyed};
  draw::Draw(paint, inside::Corners(node.World(), own, part, style.color), masks);
}
COMPONENT(ThroughOutline);

// ---- FlatMesh

void FlatMesh::SetMesh(draw::Mesh mesh) { mesh_ = std::move(mesh); }

Rect FlatMesh::Area() const {
  if (mesh_.vertices.empty()) return {};
  auto place = [](const draw::Vertex& corner) { return Rect{corner.position.x, corner.position.y, 0, 0}; };
  Rect area = place(mesh_.vertices[0]);
  for (const draw::Vertex& corner : mesh_.vertices) area.Encapsulate(place(corner));
  return area;
}

void FlatMesh::Draw(const DrawStyle& style) {
  const inside::Affine& at = Object::Must(object).World();
  // A copy, so that mesh_ stays in the node's space and each draw starts from unmoved, untinted
  // vertices.
  draw::Mesh seen = mesh_;
  for (draw::Vertex& corner : seen.vertices) {
    corner.position = at.Point(corner.position);
    corner.color = inside::Tinted(corner.color, style.color);
  }
  // Comes after the vertices are placed, as the border is one pixel wide in the world; the node's
  // scale would otherwise stretch it.
  draw::Soften(seen);
  draw::Draw({.veil = style.veil, .isGrey = style.isGreyed}, seen, style.masks);
}
COMPONENT(FlatMesh);

// ---- CameraView

namespace {

// Plain pointers that own nothing: the constructor adds each view and the destructor removes it.
std::vector<CameraView*> views;

}  // namespace

CameraView::CameraView() : camera_(object.Add<Camera>()), merged_(FromScene("merges", Color(0, 0, 0, 0))) {
  views.push_back(this);
  if (std::string layer = FromScene("objectLayer", std::string()); !layer.empty()) camera_->ShowOnly(layer);
}
CameraView::~CameraView() {
  std::erase(views, this);
  draw::Free(texture_);
}

void CameraView::Take() {
  Vec size(Screen().width, Screen().height);
  // Half the resolution is enough for drops that merge, as they have soft edges.
  if (merged_.a > 0) size = size * 0.5f;
  // Made on the first Take and kept until the destructor frees it, so its size is settled then.
  if (!texture_) texture_ = draw::MakeTexture(int(size.x), int(size.y));
  draw::DrawTogether(texture_, [this] { camera_->Draw(Screen(), texture_, Color(0, 0, 0, 0)); });
}

void inside::TakeViews() {
  static bool isTaking = false;  // prevents recursion, as drawing a view calls TakeViews again
  // The outer call finds false and goes on; a nested call finds true and returns without resetting
  // the flag.
  if (std::exchange(isTaking, true)) return;
  for (CameraView* view : views)
    if (ComponentState::Of(view).IsAwake()) view->Take();
  isTaking = false;
}

void CameraView::Draw(const DrawStyle& style) {
  bool isMerged = merged_.a > 0;
  draw::Paint paint{texture_, isMerged ? draw::Material::Edge : draw::Material::Picture, style.veil, style.isGreyed};
  Color color = isMerged ? inside::Tinted(merged_, style.color) : style.color;
  // The rectangle is the camera's own view in the world, so the node's transform isn't applied
  // again here.
  draw::Draw(paint, inside::Corners({}, camera_->View(), {0, 0, 1, 1}, color), style.masks);
}
COMPONENT(CameraView);

}  // namespace engine
