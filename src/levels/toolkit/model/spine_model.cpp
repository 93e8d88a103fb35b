#include "levels/toolkit/model/spine_model.h"

Sequence BaseSpineModelController::DelayDismiss(Node thing) {
  co_await 0.03s;
  thing.Hide();
}

Node BaseSpineModelController::CreateFlipGameObject(std::string_view sprite, Node obj, std::string imgName, Vec place,
                                                    bool isMirror, bool isTransparent) {
  Node copy = object.Parent().CreateCopy(obj);
  copy.SetLocalPosition({place.x, place.y, 0});
  copy.SetScale({0.4, 0.4, 1});
  copy.SetSprite(sprite);
  if (isMirror) {
    for (size_t at; (at = imgName.find("left")) != imgName.npos;) imgName.replace(at, 4, "right");
    copy.SetLocalAngles({0, 180, 0});
  }
  copy.SetName(imgName);
  if (isTransparent) copy.Child("PicPrefab").SetColor({1, 1, 1, 0});
  return copy;
}
