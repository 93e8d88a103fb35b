/*
 * Places scenery either facing the camera or lying flat, and keeps other nodes turned like the
 * camera. Scenery counts its instances, so that DrawNodes can tell cheaply whether a 3D stage may
 * be needed.
 */
#include "engine/room.h"

#include "engine/camera.h"
#include "engine/objects/object.h"

namespace engine {

using inside::Object;

namespace {

int sceneries = 0;

}  // namespace

Scenery::Scenery()
    : pose_(FromScene("pose", Pose::AsSeen)), distance_(FromScene("distance", 30)), size_(FromScene("size", 9)) {
  sceneries++;
  Object& node = Object::Must(object);
  node.isScenery = node.isSheet = true;
  if (pose_ == Pose::AsSeen) FaceCamera();
  if (pose_ != Pose::Lying) return;
  // Turned by 90 degrees about x, the picture lies flat, so its drawn y becomes the depth z.
  object.SetLocalPosition({drawnAt_.x, float(FromScene("height", 0)), drawnAt_.y});
  object.SetLocalAngles({90, 0, 0});
}
Scenery::~Scenery() { sceneries--; }
bool Scenery::IsThereAny() { return sceneries > 0; }

// Calls FaceCamera again, as the level may have moved the camera since the constructor ran.
void Scenery::BeforeFirstFrame() {
  if (pose_ == Pose::AsSeen) FaceCamera();
}

void Scenery::FaceCamera() const {
  Ref<Camera> camera = MainCamera();
  const draw::View view = camera->ViewOf(Screen());
  // Position and size grow with the distance, so the picture fills the same part of a perspective
  // view: with a window height of 0.6 and size 9, distance 30 gives 1 and 60 gives 2.
  float scale = view.isPerspective ? view.window.height / 2 * distance_ / size_ : 1;
  object.SetPosition(view.ToWorld({drawnAt_.x * scale, drawnAt_.y * scale, distance_}));
  object.SetAngles(camera.Angles());
  // Starts from the drawn scale, so repeated calls don't add up.
  object.SetScale(drawnScale_ * scale);
}
COMPONENT(Scenery);

FacesCamera::FacesCamera() {
  Object::Must(object).isSheet = true;
  object.SetAngles(MainCamera().Angles());
}
void FacesCamera::AfterMoves(Seconds) { object.SetAngles(MainCamera().Angles()); }
COMPONENT(FacesCamera);

}  // namespace engine
