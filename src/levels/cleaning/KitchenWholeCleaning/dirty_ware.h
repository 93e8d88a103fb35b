// What lies in the sink: it has to soak, and is dried where it is seen.
#ifndef LEVELS_CLEANING_KITCHENWHOLECLEANING_DIRTY_WARE_H
#define LEVELS_CLEANING_KITCHENWHOLECLEANING_DIRTY_WARE_H

#include "game/level.h"

// On the body of a ware. Its stain can't be wiped under water, nor through the wares that lie on it.
class KitchenWholeCollisionDetector : public Component {
 public:
  bool IsInSink() const;
  bool CanBeWiped() const { return stain_ && stain_->IsEnabled(); }
  void StartWipeKitchenWare();
  void SetTankHaveWater(bool haveWater, float visibleShare);

 private:
  void UpdateLayerPaint();

  Ref<CoverageLayer> stain_;
  bool tankHaveWater_ = false;
  float visibleShare_ = 0;
};

class DirtyWare : public Component {
 public:
  DirtyWare();
  Ref<KitchenWholeCollisionDetector> body = Child("Body");
  bool isDry = false, isPlaced = false;

  void StandUp(bool isUp);  // as on the rack, or as in the sink
  Sequence Soak();
  void FeelTowel();  // that has moved

 private:
  Node lying_ = Child("Lying"), upright_ = Child("Clean"), dirt_ = Child("Dirt"), glints_ = Child("Glints");
  Ref<CoverageLayer> stain_ = Child("shuiZi");
  bool isSoaked_ = false;
  float wet_ = 1;
};

#endif
