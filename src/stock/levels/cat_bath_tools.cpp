#include "levels/care/cat_tools.h"

namespace {

// Shaver, shampoo, brush and shower, which keep their rotation. No level uses them.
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
