// A faucet and a plug, and the water that stands in the sink because of them.
#ifndef LEVELS_CLEANING_KITCHENWHOLECLEANING_KITCHEN_SINK_H
#define LEVELS_CLEANING_KITCHENWHOLECLEANING_KITCHEN_SINK_H

#include "game/level.h"

// The hand tells it what becomes of its two handles.
class KitchenSink : public Component {
 public:
  KitchenSink();
  Ref<BoxCollider> faucet = Child("ShuiLongTou"), plug = Child("Plug");

  void TurnFaucet();       // it also closes by itself,
  Answer<bool> Filled();   // and this waits for it
  void MoveAwaySaiZi();    // the plug is taken,
  Answer<bool> Drained();  // if there was water
  Sequence DropThePlug();  // into its hole, or beside it

  bool HasWater() const { return hasWater_; }
  Callback<> onWater;  // it has begun to rise, or to sink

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
  Later<bool> filled_, drained_;
};

#endif
