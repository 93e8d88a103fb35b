// Dirty kitchenware: it has to soak in the sink, and is then dried with a towel.
#ifndef LEVELS_CLEANING_KITCHENWHOLECLEANING_DIRTY_WARE_H
#define LEVELS_CLEANING_KITCHENWHOLECLEANING_DIRTY_WARE_H

#include "game/level.h"

// Attach it to the collider of a ware. The drops on the ware can't be wiped while it is under water, or if too little
// of it is visible.
class KitchenWholeCollisionDetector : public Component {
 public:
  bool IsInSink() const;
  bool CanBeWiped() const { return stain_ && stain_->IsEnabled(); }
  void StartWipeKitchenWare();
  void SetTankHaveWater(bool haveWater, float visibleFraction);

 private:
  void UpdateLayerPaint();

  Ref<CoverageLayer> stain_;
  bool tankHaveWater_ = false;
  float visibleFraction_ = 0;
};

class DirtyWare : public Component {
 public:
  DirtyWare();
  Ref<KitchenWholeCollisionDetector> body = Child("Body");
  bool isDry = false, isPlaced = false;

  void StandUp(bool isUp);  // shows the ware upright, as on the rack, or lying, as in the sink
  Sequence Soak();
  void FeelTowel();  // call it whenever the towel has moved

 private:
  Node lying_ = Child("Lying"), upright_ = Child("Clean"), dirt_ = Child("Dirt"), glints_ = Child("Glints");
  Ref<CoverageLayer> stain_ = Child("shuiZi");
  bool isSoaked_ = false;
  float wet_ = 1;
};

#endif
