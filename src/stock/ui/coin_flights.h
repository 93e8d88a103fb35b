// Alternative animations for coins that fly to the coin counter.
#ifndef STOCK_UI_COIN_FLIGHTS_H
#define STOCK_UI_COIN_FLIGHTS_H

#include "ui/widgets/coin_widget.h"

class CoinFlights : public CoinWidget {
 public:
  // Sends "Event_AddCoin" at the end, so that listening counters update
  Sequence PlayTopCoinAnim(Vec from, int count, int particleCount);
  Sequence PlayCoinAnim(Vec from, int count, int particleCount);  // the coins burst out first, then fly to the counter

 private:
  void Load() override;
  void UnLoad() override;

  bool hearsAdd_ = FromScene("useMessage", false);  // whether to listen to "Event_AddCoin"
  Lasting addCoin_;
};

#endif
