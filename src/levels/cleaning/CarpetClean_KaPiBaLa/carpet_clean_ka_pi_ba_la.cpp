// The player cleans a muddy carpet in the shape of a capybara: soaks it, washes it twice, and squeegees it.
#include "levels/cleaning/carpet_wash.h"

namespace {

constexpr Vec sprayerGone{8.75, -1.43};

struct CarpetCleanKaPiBaLaController : CarpetWash {
  Ref<Tool> scrubber_ = Child("Scrubber");
  Ref<RubbedLayer> crust_ = Child("Crust"), lather_ = Child("Lather"), bubbles_ = Child("Bubbles");
  Ref<CoverageLayer> mud_ = Child("Mud"), stains_ = Child("Stains");

  Sequence Play() override {
    mud_->SetEnabled(false);  // can't be wiped yet: each rinse removes one layer of dirt
    stains_->SetEnabled(false);
    scrubber_->touchUpCallback = [] { SoundMgr::StopSoundPlayer(); };

    co_await crust_->RubbedOff(0.05, {.with = nozzle_});
    co_await EndStep("ChongShui_First", nozzle_);

    co_await SpreadFoam();
    co_await Scrub(lather_, 0.99);
    nozzle_.Child("Bristles").Get<Brush>()->SetHardness(0.9);
    co_await RinseOff({lather_.Get<CoverageLayer>(), mud_});
    co_await EndStep("ChongShui_Second", nozzle_);

    co_await SpreadFoam(sprayerGone);
    co_await Scrub(bubbles_, 0.95);
    co_await WashFoam({bubbles_.Get<CoverageLayer>(), stains_});

    Child("Puddle").FadeTo(0, 0.4s);
    co_await RemoveDirt();
    Child("Finale").Show();
    PlaySound("magic");
    co_await FinishAfter(1.5s);
  }

  Sequence Scrub(Ref<RubbedLayer> layer, float fraction) {
    layer.Show();
    co_await layer->RubbedIn(fraction, {.with = scrubber_, .sound = "wipe_carpet"});
    co_await EndStep("daPaoPao", scrubber_);
  }
};
COMPONENT(CarpetCleanKaPiBaLaController);

}  // namespace
