// Somebody is in need of a shave.
#ifndef LEVELS_CARE_ZIPPER_SHAVE_CHEST_H
#define LEVELS_CARE_ZIPPER_SHAVE_CHEST_H

#include "levels/toolkit/carry/drag_tool.h"

// The shaver follows the finger and takes hair off until there is hardly any left.
class ShaveController : public BaseController {
 public:
  Sequence Play() override;

 protected:
  std::vector<Ref<CoverageLayer>> hair_;
  virtual bool IsShaved(Ref<CoverageLayer> hair) const { return hair->AlphaRatio() < 0.05f; }
  virtual Lasting Hum() { return Vibration::VibrateSoftRepeat(); }

 private:
  void StartShaving();
  void StopShaving();
  void ShowCuts();

  Ref<ToolNoTargetDragScript> beard_shaver_obj = Child("Shaver");
  Node clear_paint_obj = Child("Shaver/Bristles");
  Ref<Particles> tool_particleSystem = Child("Shaver/CutHair");
  float lastHair = -1;  // how much there was at the last look
  Lasting hum_;
};

// The second half of the zipper's level, which begins it.
struct ShaveChestController : ShaveController {
  ShaveChestController() { hair_ = {Child("ChestHair"), Child("BeardHair")}; }
};

// A beard alone, to the last hair.
struct ShaveBeardController : ShaveController {
  ShaveBeardController() { hair_ = {Child("BeardHair")}; }
  bool IsShaved(Ref<CoverageLayer> hair) const override { return hair->AlphaCount() < 1; }
  Lasting Hum() override { return {}; }
};

#endif
