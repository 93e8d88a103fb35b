// The player repairs a broken eyeshadow palette with four colours, in the shape of a shell: cleans it and presses new
// eyeshadow. The first two tools lie on the table from the start, and the player has to choose the right one.
#include "levels/makeup/palette_repair.h"

namespace {

struct FixEyeshadowPaletteController : PaletteRepair {
  FixEyeshadowPaletteController()
      : PaletteRepair(
            {.middle = 1.13, .caseLeaves = 0.49s, .pansWait = {0, 0}, .stampReturns = false, .glueIsSqueezed = false}) {
  }

  Sequence Play() override {
    tweezers_->LieOnTable();
    brush_->LieOnTable();
    co_await ClipBlocks();
    tweezers_->GoHome(0.35s);

    co_await BrushOffPowder(0.3s);
    tweezers_->LieStill();
    co_await brush_->GoHome(0.25s);
    Run(tweezers_->Leave());
    co_await brush_->Leave();

    co_await cleanser_->ComeIn();
    co_await PourCleanser();
    co_await cleanser_->Leave();

    co_await ScrubAndDry();
    co_await PushCaseAside();
    co_await Remake();
  }

  Sequence LetFall(Node block) override { co_await block.LocalMoveTo(Vec(), 0.25s); }

  Sequence PourCleanser() {
    co_await cleanser_->BringTo({0, -1.57}, {.maxDistance = 2.5});
    cleanser_.Add<Puppet>()->Play("pours");
    PlaySound("foam");
    co_await 1s;
    water_.Show();
    cleanser_.Child("Jet").Hide();
    Tick(Mark::Up);
  }
};
COMPONENT(FixEyeshadowPaletteController);

}  // namespace
