#include "engine/looks.h"

#include "engine/assets/scene.h"
#include "engine/camera.h"
#include "engine/draw/frame.h"
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/inside.h"
#include "engine/objects/life.h"
#include "engine/random.h"

namespace engine {

using inside::Object;

// ---- Through an outline

ThroughOutline::ThroughOutline() : size_(FromScene("size", Vec(1, 1))), offset_(FromScene("offset", Vec())) {
  if (std::string path = FromScene("picture", std::string()); !path.empty()) SetPicture(path);
}

void ThroughOutline::TakeAfter(const Component& original) {
  TakeFields(original, &ThroughOutline::picture_, &ThroughOutline::size_, &ThroughOutline::offset_,
             &ThroughOutline::flash_);
}

void ThroughOutline::SetPicture(std::string_view path) { picture_ = inside::LoadSprite(path); }
void ThroughOutline::SetPicture(const draw::Picture& picture) { picture_ = inside::MakeSprite(picture); }
void ThroughOutline::SetPart(Vec size, Vec offset) { size_ = size, offset_ = offset; }

void ThroughOutline::SetAnyPart(Vec size) {
  Rect own = Area();
  size_ = size;
  offset_ = {Random::Real(own.x + own.width - size.x / 2, own.x + size.x / 2),
             Random::Real(own.y + own.height - size.y / 2, own.y + size.y / 2)};
}

Rect ThroughOutline::Area() const {
  const Object& thing = Object::Must(object);
  return thing.sprite ? thing.sprite->Area() : Rect();
}

void ThroughOutline::Draw(const Look& look) {
  Object& thing = Object::Must(object);
  if (!picture_ || !thing.sprite) return;
  Rect own = Area();
  inside::OnTexture outline = inside::OnGpu(*thing.sprite), picture = inside::OnGpu(*picture_);
  std::vector<draw::Mask> masks(look.masks.begin(), look.masks.end());
  masks.push_back({.shape = inside::Corners(thing.World(), own, outline.part), .picture = outline.texture});

  Vec scale(picture.part.width / size_.x, -picture.part.height / size_.y), middle = picture.part.Centre();
  Rect part{middle.x + (own.x - offset_.x) * scale.x, middle.y + (own.y + own.height - offset_.y) * scale.y,
            own.width * scale.x, -own.height * scale.y};
  draw::Paint paint{.picture = picture.texture, .veil = look.veil, .isGrey = look.isGreyed};
  if (flash_ > 0) paint.veil = {1, 1, 1, flash_};
  draw::Draw(paint, inside::Corners(thing.World(), own, part, look.color), masks);
}
COMPONENT(ThroughOutline);

// ---- Triangles

void FlatMesh::SetMesh(draw::Mesh mesh) { mesh_ = std::move(mesh); }
void FlatMesh::SetFront(Color color, std::string_view picture) {
  front_ = {color, picture.empty() ? nullptr : inside::LoadSprite(picture)};
}
void FlatMesh::SetBack(Color color, std::string_view picture) {
  back_ = {color, picture.empty() ? nullptr : inside::LoadSprite(picture)};
}

Rect FlatMesh::Area() const {
  if (mesh_.vertices.empty()) return {};
  auto place = [](const draw::Vertex& corner) { return Rect{corner.position.x, corner.position.y, 0, 0}; };
  Rect area = place(mesh_.vertices[0]);
  for (const draw::Vertex& corner : mesh_.vertices) area.Encapsulate(place(corner));
  return area;
}

void FlatMesh::Draw(draw::Mesh& mesh, const Side& side, const Look& look) const {
  inside::OnTexture picture = side.picture ? inside::OnGpu(*side.picture) : inside::OnTexture{{}, {0, 0, 1, 1}};
  for (draw::Vertex& corner : mesh.vertices) {
    corner.u = picture.part.x + corner.u * picture.part.width;
    corner.v = picture.part.y + corner.v * picture.part.height;
    corner.color = inside::Tinted(inside::Tinted(corner.color, side.color), look.color);
  }
  draw::Soften(mesh);
  draw::Draw({.picture = picture.texture, .veil = look.veil, .isGrey = look.isGreyed}, mesh, look.masks);
}

void FlatMesh::Draw(const Look& look) {
  const inside::Affine& at = Object::Must(object).World();
  draw::Mesh seen = mesh_;
  for (draw::Vertex& corner : seen.vertices) corner.position = at.Point(corner.position);
  if (!back_) return Draw(seen, front_, look);

  // One after the other, as folds lie on each other: neighbours that show the same side are drawn at once.
  auto isFront = [&](size_t i) {
    Vec a = seen.vertices[seen.triangles[i]].position, b = seen.vertices[seen.triangles[i + 1]].position - a,
        c = seen.vertices[seen.triangles[i + 2]].position - a;
    return b.x * c.y - b.y * c.x >= 0;
  };
  for (size_t begin = 0, end = 0; begin + 2 < seen.triangles.size(); begin = end) {
    bool side = isFront(begin);
    while (end + 2 < seen.triangles.size() && isFront(end) == side) end += 3;
    draw::Mesh part;
    for (size_t i = begin; i < end; i++) {
      part.triangles.push_back(std::uint32_t(part.vertices.size()));
      part.vertices.push_back(seen.vertices[seen.triangles[i]]);
    }
    Draw(part, side ? front_ : *back_, look);
  }
}
COMPONENT(FlatMesh);

// ---- What a camera sees

namespace {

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
  if (merged_.a > 0) size = size * 0.5f;  // they are soft anyway
  if (!texture_) texture_ = draw::MakeTexture(int(size.x), int(size.y));
  draw::DrawTogether(texture_, [this] { camera_->Draw(Screen(), texture_, Color(0, 0, 0, 0)); });
}

void inside::TakeViews() {
  static bool isTaking = false;  // a camera may look at what another one sees
  if (std::exchange(isTaking, true)) return;
  for (CameraView* view : views)
    if (Life::Of(view).IsAwake()) view->Take();
  isTaking = false;
}

void CameraView::Draw(const Look& look) {
  bool isMerged = merged_.a > 0;
  draw::Paint paint{texture_, isMerged ? draw::Material::Edge : draw::Material::Picture, look.veil, look.isGreyed};
  Color color = isMerged ? inside::Tinted(merged_, look.color) : look.color;
  draw::Draw(paint, inside::Corners({}, camera_->View(), {0, 0, 1, 1}, color), look.masks);
}
COMPONENT(CameraView);

}  // namespace engine
