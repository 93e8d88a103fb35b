// A sink with a faucet and a plug, which fill and drain it.
#ifndef LEVELS_CLEANING_KITCHENWHOLECLEANING_KITCHEN_SINK_H
#define LEVELS_CLEANING_KITCHENWHOLECLEANING_KITCHEN_SINK_H

#include "game/level.h"

class KitchenSink : public Component {
 public:
  KitchenSink();
  Ref<BoxCollider> faucet = Child("ShuiLongTou"), plug = Child("Plug");

  // For the player's touches
  void TurnFaucet();  // an open faucet closes by itself after a while
  void MoveAwaySaiZi();
  Sequence DropThePlug();  // the plug snaps into its hole if it is near

  // For levels to await
  Answer<bool> Filled() { return filled_.Ask(); }
  Answer<bool> Drained() { return drained_.Ask(); }  // the water begins to drain

  bool HasWater() const { return hasWater_; }
  Callback<> onWater;  // called when the water begins to rise or to drain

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
