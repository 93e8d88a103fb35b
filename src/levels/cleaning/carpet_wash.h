// Base class of levels in which a carpet is washed with foam, water and a squeegee. All tools lie ready from the start.
#ifndef LEVELS_CLEANING_CARPET_WASH_H
#define LEVELS_CLEANING_CARPET_WASH_H

#include "levels/toolkit/rub/rubbed_layer.h"

class CarpetWash : public BaseController {
 protected:
  using Layers = std::vector<Ref<CoverageLayer>>;

  Sequence SpreadFoam(std::optional<Vec> sprayerLeavesFor = {});
  Sequence RinseOff(Layers withTheFoam, Callback<> onProgress = {});
  Sequence WashFoam(Layers withTheFoam);  // the last rinse, which leaves a puddle on the carpet
  Sequence RemoveDirt();
  Sequence EndStep(std::string name, Ref<Tool>);  // reports the step to analytics, puts the tool back and shows a tick

  void AfterMoves(Seconds) override;

  Ref<Tool> sprayer_ = Child("Sprayer"), nozzle_ = Child("Nozzle"), squeegee_ = Child("Squeegee");
  Ref<RubbedLayer> foam_ = Child("Foam");

 private:
  void LetTheDirtRunOff();

  Ref<RubbedLayer> dirtyWater_ = Child("DirtyWater");
  Ref<CoverageLayer> water_ = Child("Water");
  Ref<Puppet> runoff_ = Child("Runoff");
  Node waterHose_ = Child("WaterHose"), coupling_ = Child("Coupling");
};

#endif
