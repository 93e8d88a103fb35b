// The player vacuums a carpet, foams and rinses it, and squeegees it. Several levels use this code, each with its own
// carpet.
#include "levels/cleaning/carpet_wash.h"
#include "levels/cleaning/suction.h"

namespace {

constexpr Vec outOfSight{9, 6};  // where the end of the hose goes when the vacuum cleaner is done

struct CarpetCleanController : CarpetWash {
  Ref<Tool> vacuum_ = Child("Vacuum");
  Ref<BezierCurveTest> hose_ = Child("Hose");
  Node neck_ = Child("Neck");  // holds the end of the hose; empty once the vacuum cleaner is done

  Sequence Play() override {
    co_await VacuumRubbishes();
    co_await SpreadFoam();
    co_await WashFoam({Child("Dirt").Add<CoverageLayer>()});
    Child("Froth").FadeTo(0, 0.3s);
    co_await RemoveDirt();
    co_await FinishAfter(0.5s);
  }

  Sequence VacuumRubbishes() {
    co_await vacuum_.Add<Suction>()->SuckUp(Child("Rubbishes"), hose_, Child("Lump"));
    neck_ = {};
    Child("Coil").Show();
    hose_.Child(0).MoveTo(outOfSight, 0.5s);
    hose_->MoveOut();
    co_await EndStep("vacumnRubbishes", vacuum_);
    hose_->Release();
  }

  void AfterMoves(Seconds step) override {
    CarpetWash::AfterMoves(step);
    if (neck_) hose_.Child(0).SetPosition(neck_.Position());
  }
};
COMPONENT(CarpetCleanController);

}  // namespace
