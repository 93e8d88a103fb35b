// Other ways for new coins to fly to where they are counted.
#ifndef STOCK_UI_COIN_FLIGHTS_H
#define STOCK_UI_COIN_FLIGHTS_H

#include "ui/widgets/coin_widget.h"

class CoinFlights : public CoinWidget {
 public:
  Sequence PlayTopCoinAnim(Vec from, int count, int particleCount);  // then all such widgets count up,
  Sequence PlayCoinAnim(Vec from, int count, int particleCount);     // or none: they burst out, and are collected

 private:
  void Load() override;
  void UnLoad() override;

  bool hearsAdd_ = FromScene("useMessage", false);  // "Event_AddCoin"
  Lasting addCoin_;
};

#endif
