#include "levels/makeup/FixEyeshadowPaletteCatByStep/cat_palette.h"

namespace {

constexpr const char* crumbColors[] = {"#F5B77D", "#FBB1D9", "#C2D4EF", "#00B5F7", "#837DFF"};  // patch by patch
constexpr Vec nozzle(0, 1.91);                                                                  // of the cleanser

using Tools = std::array<Ref<PaletteTool>, 3>;

// Side by side, to the left of where each would wait alone.
void SpreadOut(const Tools& tools) {
  for (int i = 0; i < 3; i++) tools[i]->rest.x -= 2.4f * float(2 - i);
}

}  // namespace

FixEyeshadowPaletteCatByStep::FixEyeshadowPaletteCatByStep()
    : PaletteRepair(
          {.middle = 0, .caseLeaves = 0.5s, .pansWait = {0, 3.55}, .stampReturns = true, .glueIsSqueezed = true}) {}

Sequence FixEyeshadowPaletteCatByStep::Play() {
  co_await tweezers_->ComeIn();
  co_await ClipBlocks();
  Run(PutBottlesAway());
  co_await tweezers_->Leave();

  co_await brush_->ComeIn();
  co_await BrushOffPowder();
  co_await brush_->Leave();

  co_await shovel_->ComeIn();
  co_await ShovelOffResidue();
  co_await shovel_->Leave();

  co_await cleanser_->ComeIn();
  co_await SqueezeCleanser();
  co_await cleanser_->Leave();
  MeltPaste();

  co_await ScrubAndDry();
  co_await PushCaseAside();
  co_await RemakeFromBottles();
}

Sequence FixEyeshadowPaletteCatByStep::LetFall(Node block) {
  co_await block.LocalMoveTo({0, 1}, 0.2s);
  co_await block.LocalMoveTo({0, -0.12}, 0.25s);
}

Sequence FixEyeshadowPaletteCatByStep::PutBottlesAway() {
  co_await bottles_.MoveTo({13.7, 0}, 0.49s);
  bottles_.Hide();
}

Sequence FixEyeshadowPaletteCatByStep::ShovelOffResidue(Seconds after) {
  Node residue = case_.Child("Residue");
  std::vector<Awaitable> shovelling;
  for (Node patch : residue.Children()) shovelling.push_back(Shovel(patch, crumbColors[patch.Index()], after));
  co_await AllOf(shovelling);
  crumbs_->Stop();
  Tick(Mark::Up);
  residue.Hide();
}

Sequence FixEyeshadowPaletteCatByStep::Shovel(Node patch, Color color, Seconds after) {
  Callback<> crumble(this, [this, color] {
    crumbs_->SetColor(color);
    if (!crumbs_->IsPlaying()) crumbs_->Play();
  });
  Rubbing how{.with = shovel_.Get<Tool>(), .after = after, .sound = "brush_teeth", .onProgress = crumble};
  co_await patch.Add<RubbedLayer>()->RubbedOff(0.05, how);
  Tick(Mark::Down);
}

Sequence FixEyeshadowPaletteCatByStep::SqueezeCleanser() {
  pasteOutline_.Show();
  const Rect anyPartOver = Rect::Around(paste_.Position() - nozzle / 2, {1.8, nozzle.y + 1.2f});
  co_await cleanser_->BringTo(paste_.Position() - nozzle, {.near = 0.8, .within = anyPartOver, .slide = 0.35s});
  pasteOutline_.Hide();
  paste_.Show();
  cleanser_.ScaleTo({.x = 0.8}, 0.2s).ThereAndBack();
  co_await paste_.ScaleTo(1, 0.4s).From(0.f);
  Tick(Mark::Up);
}

void FixEyeshadowPaletteCatByStep::MeltPaste() {
  paste_.Hide();
  water_.Show();
}

Sequence FixEyeshadowPaletteCatByStep::RemakeFromBottles() {
  for (const Shade& shade : shades_)
    for (Node block : shade.blocks) {
      block.SetParent(shade.bowl.Child("Heap"));
      block.SetLocalPosition(Vec());
    }
  SlideIn(bowls_, {0, 2.73});
  co_await Remake();
}
COMPONENT(FixEyeshadowPaletteCatByStep);

// ---- With a choice of tools

Sequence FixEyeshadowPaletteCatController::Play() {
  co_await CleanDry();
  co_await CleanWet();
  co_await RemakeFromBottles();
}

Sequence FixEyeshadowPaletteCatController::CleanDry() {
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

Sequence FixEyeshadowPaletteCatController::CleanWet() {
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
COMPONENT(FixEyeshadowPaletteCatController);
