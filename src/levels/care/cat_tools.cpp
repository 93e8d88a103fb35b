#include "levels/care/cat_tools.h"

CatCleanToolDragScript::CatCleanToolDragScript() {
  takes = {"yaXian", "yaShua", "maoJin", "mianQian"};
  takesInPassing = true;
  lift = Lift::AboveFinger;
  height = 0.5;
  choose = [](Node tool, const Finger&) {
    if (tool.Name() != "mianQian") tool.RotateTo({.z = 0}, 0.35s);
    return tool;
  };
}
COMPONENT(CatCleanToolDragScript);
COMPONENT(CatFoodDragScript);

std::vector<Node> WithBoxes(std::vector<Node> pieces, float fraction) {
  for (Node piece : pieces) piece.Add<BoxCollider>()->SetSize(piece.SpriteSize() * fraction);
  return pieces;
}
