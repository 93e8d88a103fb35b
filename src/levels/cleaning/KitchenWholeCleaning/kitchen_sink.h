// A faucet and a plug, and the water that stands in the sink because of them.
#ifndef LEVELS_CLEANING_KITCHENWHOLECLEANING_KITCHEN_SINK_H
#define LEVELS_CLEANING_KITCHENWHOLECLEANING_KITCHEN_SINK_H

#include "game/level.h"

class KitchenSink : public Component {
 public:
  KitchenSink();
  Ref<BoxCollider> faucet = Child("ShuiLongTou"), plug = Child("Plug");

  // What the hand does with them
  void TurnFaucet();  // open, and it closes by itself
  void MoveAwaySaiZi();
  Sequence DropThePlug();  // it slips into its hole if it is near

  // What a level waits for
  Answer<bool> Filled() { return filled_.Ask(); }
  Answer<bool> Drained() { return drained_.Ask(); }  // the water begins to go

  bool HasWater() const { return hasWater_; }
  Callback<> onWater;  // there is some now, or none any more

 private:
  Sequence OpenShuiLongTou();
  void CloseShuiLongTou();
  void StopTheStream();
  void SetWater(bool hasWater);
  void SetWaterLevel(float level);

  Node stream_ = Child("Water_Faucet"), water_ = Child("Water");
  const Vec hole_ = plug.Position(), brim_ = water_.Position();

  bool isFaucetOpen_ = false, isPlugOut_ = false, hasWater_ = false;
  float waterLevel_ = 0;
  Tween rising_;
  Lasting splashing_;
  PendingAnswer<bool> filled_, drained_;
};

#endif
