// The cat's eyeshadow palette with three cleaning tools on the table at a time, from which the player chooses. No level
// uses it.
#include "levels/makeup/FixEyeshadowPaletteCatByStep/cat_palette.h"

namespace {

using Tools = std::array<Ref<PaletteTool>, 3>;

// Places the tools side by side: the last at its usual rest position, the others to the left of it.
void SpreadOut(const Tools& tools) {
  for (int i = 0; i < 3; i++) tools[i]->rest.x -= 2.4f * float(2 - i);
}

struct FixEyeshadowPaletteCatController : FixEyeshadowPaletteCatByStep {
  Sequence Play() override {
    co_await CleanDry();
    co_await CleanWet();
    co_await RemakeFromBottles();
  }

  Sequence CleanDry() {
    const Tools tools{tweezers_, brush_, shovel_};
    SpreadOut(tools);
    brush_->heldAngle = shovel_->heldAngle = 25;
    for (Ref<PaletteTool> tool : tools) tool->LieOnTable();

    co_await ClipBlocks();
    tweezers_->GoHome(0.35s);
    co_await BrushOffPowder(0.3s);
    co_await brush_->GoHome(0.25s);
    co_await ShovelOffResidue(0.3s);
    for (Ref<PaletteTool> tool : tools) tool->LieStill();
    co_await shovel_->GoHome(0.25s);

    Run(PutBottlesAway());
    for (Ref<PaletteTool> tool : tools) Run(tool->Leave());
    co_await 0.5s;
  }

  Sequence CleanWet() {
    const Tools tools{cleanser_, toothbrush_, towel_};
    SpreadOut(tools);
    for (Ref<PaletteTool> tool : tools) Run(tool->ComeIn());
    co_await 0.5s;
    for (Ref<PaletteTool> tool : tools) tool->LieOnTable();

    co_await SqueezeCleanser();
    co_await cleanser_->GoHome(0.5s);
    MeltPaste();
    co_await ScrubToFoam();
    co_await toothbrush_->GoHome(0.5s);
    co_await WipeOffFoam();
    towel_->GoHome(0.5s);
    for (Ref<PaletteTool> tool : tools) tool->LieStill();
    co_await Tick(Mark::Up);

    for (Ref<PaletteTool> tool : tools) Run(tool->Leave());
    co_await PushCaseAside();
  }
};
COMPONENT(FixEyeshadowPaletteCatController);

}  // namespace
