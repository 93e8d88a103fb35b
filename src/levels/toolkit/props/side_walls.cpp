#include "levels/toolkit/props/side_walls.h"

SideColliderAdapter::SideColliderAdapter() {
  const Rect view = MainCamera()->View();
  for (Ref<BoxCollider> wall : {leftWall_, rightWall_}) wall->SetOffset({});
  leftWall_.SetPosition({.x = view.x - leftWall_->Bounds().width / 2});
  rightWall_.SetPosition({.x = view.x + view.width + rightWall_->Bounds().width / 2});
}
COMPONENT(SideColliderAdapter);
