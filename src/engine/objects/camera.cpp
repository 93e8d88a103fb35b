#include "engine/camera.h"

#include <cmath>

#include "engine/draw/lens.h"
#include "engine/draw/scene.h"
#include "engine/draw/sprite.h"
#include "engine/inside.h"
#include "engine/objects/object.h"
#include "engine/run/process.h"
#include "engine/touch/colliders.h"
#include "engine/toy.h"

namespace engine {

using inside::Object;

namespace {

Rect screen{0, 0, 1125, 2436};

// Half the height of the view at this depth, in world units.
float HalfHeight(float size, float fieldOfView, float depth) {
  return fieldOfView > 0 ? depth * std::tan(fieldOfView / 2 * inside::degree) : size;
}

}  // namespace

Rect Screen() { return screen; }
void SetScreen(int width, int height) { screen = {0, 0, float(width), float(height)}; }

void Camera::CopyFrom(const Component& original) {
  CopyFields(original, &Camera::size_, &Camera::fieldOfView_, &Camera::background_, &Camera::leftOut_);
}

Vec Camera::ToScreen(Vec world) const {
  Vec seen = object.ToLocal(world);
  float half = HalfHeight(size_, fieldOfView_, seen.z), pixels = half == 0 ? 0 : screen.height / 2 / half;
  return {screen.width / 2 + seen.x * pixels, screen.height / 2 + seen.y * pixels, seen.z};
}

Vec Camera::ToWorld(Vec point) const {
  float units = HalfHeight(size_, fieldOfView_, point.z) / (screen.height / 2);
  return object.ToWorld({(point.x - screen.width / 2) * units, (point.y - screen.height / 2) * units, point.z});
}

Rect Camera::View() const {
  const float depth = object.ToLocal({}).z, height = HalfHeight(size_, fieldOfView_, depth);
  const float width = height / screen.height * screen.width;
  const inside::Affine& at = Object::Must(object).World();
  const Rect view = at.Around({-width, -height, 2 * width, 2 * height});
  return {view.x + at.z.x * depth, view.y + at.z.y * depth, view.width, view.height};
}

Ray Camera::RayThrough(Vec point) const {
  Vec origin = ToWorld({point.x, point.y, 0}), way = ToWorld({point.x, point.y, 1}) - origin;
  return {origin, way / Length(way)};
}

std::optional<Vec> Ray::AtHeight(float y) const {
  if (direction.y == 0 || (y - origin.y) / direction.y < 0) return {};
  return At((y - origin.y) / direction.y);
}

bool Camera::Is3D() const { return fieldOfView_ > 0 || Object::Must(object).World().z != Vec(0, 0, 1); }

draw::View Camera::ViewOf(Rect part) const {
  const inside::Affine& at = Object::Must(object).World();
  float units = HalfHeight(size_, fieldOfView_, 1) / (screen.height / 2);
  Rect window{(part.x - screen.width / 2) * units, (part.y - screen.height / 2) * units, part.width * units,
              part.height * units};
  return {at.origin, at.x, at.y, at.z, window, fieldOfView_ > 0, Is3D()};
}

void Camera::Draw(Rect part, draw::Texture target, std::optional<Color> background) const {
  inside::DrawNodes(ViewOf(part), target, background, {isForScreens_, leftOut_, part.height / screen.height});
}

draw::Picture Camera::TakePicture(int width, int height, std::optional<Color> background) const {
  draw::Texture target = draw::MakeTexture(width, height);
  Draw(Rect::Around(screen.Centre(), Vec(width, height) * (screen.height / float(height))), target,
       background.value_or(Color(0, 0, 0, 0)));
  draw::Picture picture = draw::Read(target);
  draw::Free(target);
  return picture;
}

void Camera::LeaveOut(std::string_view objectLayer, bool isLeftOut) {
  std::uint32_t bit = 1u << inside::NumberOfObjectLayer(objectLayer);
  leftOut_ = isLeftOut ? leftOut_ | bit : leftOut_ & ~bit;
}

void Camera::ShowOnly(std::string_view objectLayer) { leftOut_ = ~(1u << inside::NumberOfObjectLayer(objectLayer)); }

Rect Camera::OnScreen(Node node) const {
  std::vector<Vec> corners;
  if (Ref<Toy> toy = node.Get<Toy>()) std::ranges::copy(toy->Corners(), std::back_inserter(corners));
  else
    for (const draw::Vertex& corner :
         inside::Corners(Object::Must(node).World(), inside::PictureOf(Object::Must(node)), {}))
      corners.push_back(corner.position);
  draw::Box box;
  for (Vec corner : corners) box.Add(ToScreen(corner));
  return {box.left, box.bottom, box.right - box.left, box.top - box.bottom};
}

bool Camera::Sees(Node node) const {
  if (fieldOfView_ > 0 && object.ToLocal(node.Position()).z <= 0) return false;
  Rect bounds = Is3D() ? OnScreen(node) : node.Bounds(), view = Is3D() ? screen : View();
  return bounds.x < view.x + view.width && bounds.x + bounds.width > view.x && bounds.y < view.y + view.height &&
         bounds.y + bounds.height > view.y;
}

Ref<Camera> CameraNamed(std::string_view name) {
  static const Node cameras = Scene().Create("Cameras");
  if (Node known = cameras.Child(name)) return known.Get<Camera>();
  Node made = cameras.Create(name);
  made.SetLocalPosition({0, 0, -10});
  Ref<Camera> camera = made.Add<Camera>();
  if (name.starts_with("UI")) camera->SetSize(5);
  return camera;
}

namespace {

struct Watched {
  Node node;
  std::shared_ptr<inside::Process> process;
  bool wasSeen = false;
};
std::vector<Watched> watched;

}  // namespace

Sequence GoneFromView(Node node) {
  Object::Must(node);
  return Sequence(watched.emplace_back(node, inside::Begin()).process);
}

void inside::EndViews() {
  std::erase_if(watched, [](const Watched& one) { return !one.process->IsRunning() || one.process.use_count() == 1; });
  // Coroutines that continue here may call GoneFromView, which adds to the list
  for (size_t i = 0; i < watched.size(); i++) {
    auto [node, process, wasSeen] = watched[i];
    Object* object = Object::Of(node);
    if (!object) process->Stop();
    if (!object || !object->isShown) continue;
    watched[i].wasSeen = CameraOf(node)->Sees(node);
    if (wasSeen && !watched[i].wasSeen) process->End();
  }
}

Ref<Camera> MainCamera() { return CameraNamed("MainCamera"); }
Ref<Camera> CameraOf(Node node) { return Object::Must(node).isOnScreen ? CameraNamed("UICamera") : MainCamera(); }
COMPONENT(Camera);

}  // namespace engine
