#include "levels/care/cat_tools.h"

namespace {

// Shaver, shampoo, brush and shower, which stay turned as they lie. No level uses it.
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

struct CatWipeEarwaxController : BaseController {};  // for a scene of the ears alone, which has no rules
COMPONENT(CatWipeEarwaxController);

}  // namespace
