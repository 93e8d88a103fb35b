// A dirty, overgrown sea turtle has come ashore. The player scrapes its shell, sprays it, brushes up a lather and wipes
// it clean.
#include "engine/body.h"
#include "engine/random.h"
#include "levels/cleaning/work_area.h"
#include "levels/toolkit/props/contact_set.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr float covered = 0.95, wiped = 0.05;

struct CleanSeaTurtle : BaseController {
  Ref<Tool> scraper_ = Child("Scraper"), cleaner_ = Child("Cleaner"), brush_ = Child("Brush"), rag_ = Child("Rag");
  Ref<RubbedLayer> grime_ = Child("Dirty"), bubbles_ = Child("Bubble"), lather_ = Child("BrushBubble");
  Ref<ContactSet> edge_ = Child("Scraper/Bristles");
  Ref<Particles> spray_ = Child("VFX"), gleam_ = Child("Gleam");
  Ref<Puppet> turtle_ = Child("Turtle"), hatchling_ = Child("Hatchling");
  Ref<Marks> marks_ = Child("Marks");
  Ref<WorkArea> work_ = object.Add<WorkArea>();

  Sequence Play() override {
    work_->keepsTidy = true;
    work_->whenDueIsTaken = {this, [this] { marks_->CloseWrongAnimation(); }};
    work_->Guard(grime_.Bounds(), {scraper_, cleaner_, brush_, rag_});
    Run(SprayWhileHeld());

    co_await Scrape();
    Run(Done(scraper_));
    co_await Spray();
    Run(Done(cleaner_));
    co_await Lather();
    Run(Done(brush_));
    hatchling_->Play("hatches");
    co_await Wipe();
    gleam_->Play();
    turtle_->Play("rejoices");
    co_await FinishAfter(Done(rag_));
  }

  // The cleaner sprays whenever it is held. Before and after its turn, the spray has no effect on the shell.
  Sequence SprayWhileHeld() {
    for (;;) {
      co_await Until([this] { return cleaner_->IsHeld(); });
      Lasting hiss = PlaySound("spray_loop", Looping);
      spray_->Play();
      co_await Until([this] { return !cleaner_->IsHeld(); });
      spray_->Stop();
    }
  }

  Sequence Scrape() {
    work_->due = scraper_;
    Lasting current = scraper_->MakeCurrent();
    co_await edge_->MeetAll(Child("RemoveRoot").Children(), {this, [this](Node item) { Run(KnockOff(item)); }});
  }

  Sequence KnockOff(Node item) {
    PlaySound("pick_turtle");
    Vibration::VibratePeek();
    Shake(MainCamera(), 0.05, 0.2s);
    item.Get<Collider>().Remove();
    item.SetLayer(Layer::Top);
    Ref<Body> body = item.Add<Body>();
    body->SetMass(1);
    body->AddForce({Random::Float(-100, 150), Random::Float(100, 150) + Random::Float(-10, 10)});
    co_await Until([item] { return item.Bounds().y + item.Bounds().height < MainCamera()->View().y; });
    item.Hide();
  }

  Sequence Spray() {
    work_->due = cleaner_;
    bubbles_.Show();
    co_await bubbles_->RubbedIn(covered, {.with = cleaner_});
  }

  Sequence Lather() {
    work_->due = brush_;
    lather_.Show();
    co_await RubAway(bubbles_, lather_->RubbedIn(covered, {.with = brush_, .sound = "spread_foam"}));
  }

  Sequence Wipe() {
    work_->due = rag_;
    co_await RubAway(lather_, grime_->RubbedOff(wiped, {.with = rag_, .sound = "paint"}));
  }

  // Runs `step`, and lets its strokes also wipe off `layer`, the foam of the previous step. When `step` is done, the
  // rest of the foam vanishes.
  Sequence RubAway(Node layer, Sequence step) {
    Ref<CoverageLayer> leftOver = layer.Get<CoverageLayer>();
    leftOver->BeginWiping(0.1s);  // delayed: the previous step's tool is still on the shell
    co_await step;
    leftOver->Finish();
  }

  Sequence Done(Ref<Tool> tool) {
    marks_->PlayRightAnimation();
    co_await work_->SendBack(tool);
  }
};
COMPONENT(CleanSeaTurtle);

}  // namespace
