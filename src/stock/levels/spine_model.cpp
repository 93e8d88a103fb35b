#include "stock/levels/spine_model.h"

#include "foundation/str.h"
#include "stock/levels/level_parts.h"

Sequence BaseSpineModelController::DelayDismiss(Node node) {
  co_await 0.03s;
  node.Hide();
}

Node BaseSpineModelController::CreateFlipGameObject(std::string_view sprite, Node obj, std::string imgName,
                                                    Rect imgRect, bool isMirror, bool isTransparent) {
  Node copy = object.Parent().CreateCopy(obj);
  copy.SetLocalPosition({imgRect.x, imgRect.y, 0});
  copy.SetScale({0.4, 0.4, 1});
  Ref<FlipScript> peel = copy.Add<FlipScript>();
  peel->SetSpriteAction(sprite);
  FoldAround(peel, Vec(imgRect.width, imgRect.height) * (12.f / 1024));
  if (isMirror) {
    imgName = Str::Replace({"left"}, "right", imgName);
    copy.SetLocalAngles({0, 180, 0});
  }
  copy.SetName(imgName);
  if (isTransparent) copy.SetColor({1, 1, 1, 0});
  return copy;
}
