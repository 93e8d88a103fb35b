#include "levels/care/cat_tools.h"

constexpr float aboveFinger = 0.5, shaverAboveFinger = 3.5;

CatCleanToolDragScript::CatCleanToolDragScript() {
  takes = {"yaXian", "yaShua", "maoJin", "mianQian"};
  takesInPassing = true;
  lift = Lift::AboveFinger;
  height = aboveFinger;
  choose = [](Node tool, const Finger&) {
    if (tool.Name() != "mianQian") tool.RotateTo({.z = 0}, 0.35s);
    return tool;
  };
}
COMPONENT(CatCleanToolDragScript);

CatBathToolDragScript::CatBathToolDragScript() {
  takes = {"TiMaoDao", "XiFaShui", "PaoMoShua", "HuaSa"};
  choose = [this](Node tool, const Finger&) {
    height = tool.Name() == "TiMaoDao" ? shaverAboveFinger : aboveFinger;
    return tool;
  };
}
COMPONENT(CatBathToolDragScript);
COMPONENT(CatFoodDragScript);
COMPONENT(CatWipeEarwaxController);

std::vector<Node> WithBoxes(std::vector<Node> pieces, float share) {
  for (Node piece : pieces) piece.Add<BoxCollider>()->SetSize(piece.SpriteSize() * share);
  return pieces;
}
