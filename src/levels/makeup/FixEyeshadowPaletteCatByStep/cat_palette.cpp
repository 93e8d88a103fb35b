#include "levels/makeup/FixEyeshadowPaletteCatByStep/cat_palette.h"

namespace {

// The colour of the crumbs for each patch of residue
constexpr const char* crumbColors[] = {"#F5B77D", "#FBB1D9", "#C2D4EF", "#00B5F7", "#837DFF"};
constexpr Vec nozzle(0, 1.91);  // relative to the cleanser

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
  co_await cleanser_->BringTo(paste_.Position() - nozzle, {.maxDistance = 0.8, .within = anyPartOver, .slide = 0.35s});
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
