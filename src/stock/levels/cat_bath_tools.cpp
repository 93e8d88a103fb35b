#include "levels/care/cat_tools.h"

namespace {

// Picks up the shaver, shampoo, brush or shower without rotating it. No level uses this component.
struct CatBathToolDragScript : CatCleanToolDragScript {
  CatBathToolDragScript() {
    takes = {"TiMaoDao", "XiFaShui", "PaoMoShua", "HuaSa"};
    choose = [this](Node tool, const Finger&) {
      height = tool.Name() == "TiMaoDao" ? 3.5f : 0.5f;
      return tool;
    };
  }
};
COMPONENT(CatBathToolDragScript);

struct CatWipeEarwaxController : BaseController {};  // for a scene that shows only the ears and has no rules
COMPONENT(CatWipeEarwaxController);

}  // namespace
