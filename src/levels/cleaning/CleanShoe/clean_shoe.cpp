// A muddy shoe stands on the bench. The player rubs it with a rag until it is clean.
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

struct CleanShoe : BaseController {
  Node shoe_ = Child("Shoe");
  Ref<RubbedLayer> dirt_ = Child("Dirt");
  Ref<Tool> rag_ = Child("Rag");

  Sequence Play() override {
    shoe_.LocalMoveTo({.y = 2.1}, 0.6s);
    co_await rag_.LocalMoveTo({.y = -6.5}, 0.6s);
    co_await dirt_->RubbedOff(0.02, {.with = rag_, .everyFrame = true, .sound = "roll_paper"});
    rag_.LocalMoveTo({.y = rag_->away.y}, 0.4s);
    co_await FinishAfter(1.2s);
  }
};
COMPONENT(CleanShoe);

}  // namespace
