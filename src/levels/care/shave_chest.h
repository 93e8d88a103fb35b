// Somebody is in need of a shave.
#ifndef LEVELS_CARE_SHAVE_CHEST_H
#define LEVELS_CARE_SHAVE_CHEST_H

#include "levels/toolkit/drag_tool.h"

// The second half of the zipper's level, which begins it.
class ShaveChestController : public BaseController {
 public:
  Sequence Play() override;

 private:
  bool IsShaved() const;
  void StartShaving();
  void StopShaving();
  void ShowCuts();

  Ref<CoverageLayer> chestHair_boj = Child("ChestHair"), beardHair_obj = Child("BeardHair");
  Ref<ToolNoTargetDragScript> beard_shaver_obj = Child("Shaver");
  Node clear_paint_obj = Child("Shaver/Bristles");
  Ref<Particles> tool_particleSystem = Child("Shaver/CutHair");
  float lastHair = 2;           // how much there was when it was heard last
  Lasting m_Hum;
};

#endif
