/*
 * Projects the corners of a 2D drawing onto the floor of the 3D world and puts box-shaped walls
 * around that area. ReGenerate has to run before MakeRoomInFront or NearEdge, because it creates
 * the near wall that both use. The corners it stores become the room that SetItemCreateHigh
 * returns.
 */
#include "puzzles/triple_match/scene_manager.h"

#include <numbers>

#include "engine/space.h"

namespace TripleMatch {

constexpr float wallThickness = 5;

Vec PointBehind(Node drawn, float y) {
  Ref<Camera> camera = MainCamera();
  return camera->RayThrough(camera->ToScreen(drawn.Position())).AtHeight(y).value_or(Vec());
}

SpawnPlaces SceneManager::SetItemCreateHigh() {
  ReGenerate();
  return {farRight_, nearLeft_};
}

void SceneManager::ReGenerate() {
  Ref<Camera> camera = MainCamera();
  const Vec far = PointBehind(farLeft_, 0), near = PointBehind(nearRight_, 0);
  // The camera looks along -z, so the left side of the screen has the larger x.
  const float left = std::min(far.x, camera->ToWorld({0, 0}).x);
  // Of the drawn corner and the edge of the screen, the one further in wins on both sides, so the
  // walls fit a narrow screen too.
  const float right = std::max(near.x, camera->ToWorld({Screen().width, 0}).x);
  const float x = (left + right) / 2, z = (far.z + near.z) / 2, pitch = camera.Angles().x;

  for (Node wall : walls_.Children()) wall.Destroy();
  AddWall("rightCorner", {5.2, 60, 15}, {right - 2.5f, 28, z});
  AddWall("leftCorner", {5.2, 60, 15}, {left + 2.5f, 28, z});
  AddWall("upCorner", {30, 3, 30}, {0, 14, 2});
  nearWallHome_ = near.z + 2.75f;
  nearWall_ = AddWall("bottomCorner", {15, 60, wallThickness}, {x, 28, nearWallHome_});
  nearWall_.Add<Body3D>()->SetType(BodyType::Kinematic);

  // The far wall is tilted along the line of sight, so that even a high pile doesn't cover the cards.
  float behind = wallThickness / 2 / std::sin(pitch * std::numbers::pi_v<float> / 180);
  // Shifted back so that the tilted inner face meets the floor at far.z: a pitch of 30 degrees
  // gives 5, one of 90 gives 2.5.
  AddWall("topCorner", {15, 60, wallThickness}, {x, far.y, far.z - behind}).SetAngles({90 - pitch, 0, 0});
  farRight_ = {right, far.y, far.z};
  nearLeft_ = {left, near.y, near.z};
}

Node SceneManager::AddWall(std::string_view name, Vec size, Vec place) {
  Node wall = walls_.Create(name);
  wall.SetPosition(place);
  wall.SetTag("Ground");
  wall.SetObjectLayer("Ground");
  wall.Add<BoxCollider3D>()->SetSize(size);
  return wall;
}

void SceneManager::MakeRoomInFront(float depth) {
  nearWall_.StopTweens();
  // Counted from the home position, so repeated calls don't add up.
  nearWall_.MoveTo({.z = nearWallHome_ - depth}, 0.5s);
}

float SceneManager::NearEdge() const { return nearWall_.Position().z - wallThickness / 2; }

}  // namespace TripleMatch
