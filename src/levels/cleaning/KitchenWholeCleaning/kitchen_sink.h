// A sink with a faucet and a plug, which fill and drain it.
#ifndef LEVELS_CLEANING_KITCHENWHOLECLEANING_KITCHEN_SINK_H
#define LEVELS_CLEANING_KITCHENWHOLECLEANING_KITCHEN_SINK_H

#include "game/level.h"

class KitchenSink : public Component {
 public:
  KitchenSink();
  Ref<BoxCollider> faucet = Child("ShuiLongTou"), plug = Child("Plug");

  // To be called when the player uses the faucet or the plug
  void TurnFaucet();  // opens or closes the faucet; an open faucet closes by itself after a while
  void MoveAwaySaiZi();
  Sequence DropThePlug();  // lets the plug snap into its hole if it was dropped near the hole

  // For levels to await
  Answer<bool> Filled() { return filled_.Ask(); }
  Answer<bool> Drained() { return drained_.Ask(); }  // returns when the water begins to drain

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
