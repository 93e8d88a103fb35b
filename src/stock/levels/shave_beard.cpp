#include "levels/care/Zipper/shave.h"

namespace {

// A level that consists only of shaving a beard completely. The shaver waits beside it. No level uses it.
struct ShaveBeardController : Shave {
  Ref<RubbedLayer> beard_ = Child("BeardHair");

  Sequence Play() override {
    shaver_->away = {5.5, 1.09};
    shaver_->rest = {1.7, 1.09};
    shaver_->vibrates = false;
    co_await ShaveOff(beard_, {}, 0);
    co_await FinishAfter(fading + twoFrames);
  }
};
COMPONENT(ShaveBeardController);

}  // namespace
