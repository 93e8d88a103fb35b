// A muddy shoe stands on the bench. The player rubs it with a rag until it is clean.
#include "levels/toolkit/carry/drag_tool.h"
#include "levels/toolkit/rub/rubbed_layer.h"

struct CleanShoe : BaseController {
  Node shoe_ = Child("Shoe");
  Ref<RubbedLayer> dirt_ = Child("Dirt");
  Ref<SingleToolNoTargetDragScript> rag_ = Child("Rag");
  float ragInitY_ = rag_.LocalPosition().y;

  Sequence Play() override {
    shoe_.LocalMoveTo({.y = 2.1}, 0.6s);
    Run(BringRag());
    co_await dirt_->RubbedOff(0.02, "roll_paper");
    rag_->Unload();
    rag_.LocalMoveTo({.y = ragInitY_}, 0.4s);
    co_await FinishAfter(1.2s);
  }

  Sequence BringRag() {
    co_await rag_.LocalMoveTo({.y = -6.5}, 0.6s);
    rag_->EnableTouchInput();
  }
};
COMPONENT(CleanShoe);
