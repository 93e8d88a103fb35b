#include "stock/levels/soft_mesh.h"

#include "engine/draw/sprite.h"
#include "engine/geometry.h"
#include "engine/time.h"

using inside::Cross;

// ---- Grid mesh

MeshFilter::MeshFilter() {
  const auto& sprite = inside::Object::Must(object).sprite;
  const Rect area = sprite ? sprite->Area() : Rect();
  const std::uint32_t cells = cells_, inRow = cells + 1;
  std::vector<Vec> flat;
  for (std::uint32_t i = 0; i < inRow * inRow; i++) {
    Vec fraction = Vec(i % inRow, i / inRow) / float(cells);
    flat.emplace_back(area.x + fraction.x * area.width, area.y + fraction.y * area.height);
  }
  for (std::uint32_t row = cells; row-- > 0;)  // from the top row, so that a part folded upwards is drawn in front
    for (std::uint32_t i = row * inRow; i < row * inRow + cells; i++)
      mesh_.triangles.insert(mesh_.triangles.end(), {i, i + inRow, i + 1, i + 1, i + inRow, i + inRow + 1});
  SetVertices(std::move(flat));
}

void MeshFilter::SetVertices(std::vector<Vec> vertices) {
  vertices_ = std::move(vertices);
  normals_.assign(vertices_.size(), {});
  for (size_t i = 0; i < mesh_.triangles.size(); i += 3) {
    std::span<const std::uint32_t> corners(&mesh_.triangles[i], 3);
    Vec face = Cross(vertices_[corners[1]] - vertices_[corners[0]], vertices_[corners[2]] - vertices_[corners[0]]);
    for (std::uint32_t corner : corners) normals_[corner] += Unit(face);
  }
  for (Vec& normal : normals_) normal = Unit(normal);
}

void MeshFilter::Draw(const DrawStyle& style) {
  const auto& sprite = inside::Object::Must(object).sprite;
  if (!sprite) return;
  auto [texture, part] = inside::OnGpu(*sprite);
  mesh_.vertices.clear();
  for (int i = 0; i < int(vertices_.size()); i++) {
    Vec fraction = Vec(i % (cells_ + 1), cells_ - i / (cells_ + 1)) / float(cells_);
    mesh_.vertices.push_back({object.ToWorld(vertices_[i]), part.x + fraction.x * part.width,
                              part.y + fraction.y * part.height, style.color});
  }
  draw::Draw({.picture = texture, .veil = style.veil, .isGrey = style.isGreyed}, mesh_, style.masks);
}
COMPONENT(MeshFilter);

// ---- Skin

void MeshChangeDemo::EveryPhysicsStep(Seconds step) {
  if (isStop) return;
  if (hitPoint != Vec()) ChangeMesh(hitPoint, changeForceX, changeForceY);
  float scale = uniformScale_ * uniformScaleRate;
  std::vector<Vec> now = mesh_->Vertices();
  for (size_t i = 0; i < now.size(); i++) {
    Vec& velocity = velocities_[i];
    velocity = (velocity - (now[i] - origin_[i]) * springForce * step.count()) * (1 - damping * step.count());
    now[i] += velocity * step.count() / (scale == 0 ? 1 : scale);
  }
  mesh_->SetVertices(std::move(now));
}

void MeshChangeDemo::ChangeMesh(Vec point, float forceX, float forceY) {
  const Vec hit = meshTransform.ToLocal(point), swipe = swipeVelocities;
  const float strength = PhysicsStep().count() * (std::abs(swipe.x) * forceX + std::abs(swipe.y) * forceY);
  for (size_t i = 0; i < origin_.size(); i++) {
    if (!IsSoftAt(origin_[i]) || Length(origin_[i] - hit) >= distance) continue;
    Vec away = (mesh_->Vertices()[i] - hit) * uniformScale_;
    for (Vec axis : {Vec(0, 1), Vec(-1, 0)}) {
      Vec along = Unit(Cross(mesh_->Normals()[i], axis));
      velocities_[i] += along * Dot(along, swipe) * strength / (Dot(away, away) + 1);
    }
  }
}

bool MeshChangeDemo::IsSoftAt(Vec point) const {
  if (centerPosition.empty()) return cheekPosition(point);
  return std::ranges::any_of(centerPosition, [&](Vec centre) { return Length(point - centre) < radius; });
}

bool MeshChangeDemo::cheekPosition(Vec originP) const {
  Vec from = originP - meshTransform.ToLocal(mouthCenterPosition), end((height - 2 * radius) / 2, 0);
  if (std::abs(from.x) < end.x) return Length({0, from.y, from.z}) < radius;
  return Length(from - end) < radius || Length(from + end) < radius;
}

void MeshChangeDemo::SetActiveDelay() {
  After(2s, [this] { SetEnabled(false); });
}
COMPONENT(MeshChangeDemo);

// ---- Folding sheet

void MaskMeshChange::Init() {
  mesh_ = object.Add<MeshFilter>();
  origin_ = display_ = mesh_->Vertices();
}

void MaskMeshChange::EveryFrame(Seconds) {
  if (!canChange || !mesh_ || Dot(deltaPosition, deltaPosition) <= 1e-9f) return;
  ChangeMesh();
  mesh_->SetVertices(display_);
  if (CheckCompleteness()) std::exchange(completed_, {})();
}

void MaskMeshChange::ChangeMesh() {
  // Angles from the pivot's up direction, in degrees: points up to `rests` stay flat; from `folds` on, they fold fully
  constexpr float rests = 70, folds = 90;
  const Vec centre = object.ToLocal(centerCubeObj.Position());
  const Vec up = Unit(centerCubeObj.DirectionToWorld({0, 1})), right = Unit(centerCubeObj.DirectionToWorld({1, 0}));
  const float perUnit = minScale * Length(deltaPosition) * maxAngle;
  for (size_t i = 0; i < origin_.size(); i++) {
    const Vec point = origin_[i];
    float angle = std::acos(std::clamp(Dot(up, Unit(point - centre)), -1.f, 1.f)) / inside::degree;
    float fraction = std::clamp((angle - rests) / (folds - rests), 0.f, 1.f);
    float turn = std::min(maxAngle, fraction * perUnit * Length(point - VerticalPoint(point, centre, right)));
    display_[i] = turn > 0 ? TurnedAbout(point, centre, right, -turn) : point;
  }
}

bool MaskMeshChange::CheckCompleteness() const {
  for (size_t i = 0; i < origin_.size(); i++)
    if (Vec way = display_[i] - origin_[i]; Dot(way, way) >= maxDistance) return true;
  return false;
}

Vec MaskMeshChange::VerticalPoint(Vec point, Vec lStart, Vec direction) {
  return lStart + Unit(direction) * Dot(point - lStart, Unit(direction));
}

void MaskMeshChange::ProjectFunc(Vec p1, Vec p2, Vec target) {
  Log("向量投影法：" + std::to_string(Length(target - VerticalPoint(target, p1, p2 - p1))) + " (away from the line)");
}
COMPONENT(MaskMeshChange);
