#include "engine/camera.h"

#include <cmath>
#include <numbers>

#include "engine/inside.h"
#include "engine/objects/object.h"

namespace engine {

using inside::Object;

namespace {

Rect screen{0, 0, 1125, 2436};

}  // namespace

Rect Screen() { return screen; }
void SetScreen(int width, int height) { screen = {0, 0, float(width), float(height)}; }

namespace {

// How many units half the screen's height stands for, so far before the camera.
float HalfHeight(float size, float fieldOfView, float depth) {
  return fieldOfView > 0 ? depth * std::tan(fieldOfView / 2 * std::numbers::pi_v<float> / 180) : size;
}

}  // namespace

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
  float depth = object.ToLocal({}).z;
  Vec lower = ToWorld({0, 0, depth}), upper = ToWorld({screen.width, screen.height, depth});
  return {lower.x, lower.y, upper.x - lower.x, upper.y - lower.y};
}

bool Camera::Sees(Node thing) const {
  Rect bounds = thing.Bounds(), view = View();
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

Ref<Camera> MainCamera() { return CameraNamed("MainCamera"); }
COMPONENT(Camera);

}  // namespace engine
