/*
 * Flies coins to the coin counter in two ways. PlayTopCoinAnim uses the inherited flight and
 * announces its end by a message; PlayCoinAnim adds the money first and then builds its own
 * timeline. Counters with "useMessage" listen for that message from Load to UnLoad.
 */
#include "stock/ui/coin_flights.h"

#include "data/user_data.h"
#include "engine/messages.h"
#include "engine/random.h"

void CoinFlights::Load() {
  CoinWidget::Load();
  if (hearsAdd_) addCoin_ = Listen("Event_AddCoin", {this, &CoinFlights::OnUpdateCoin});
}

void CoinFlights::UnLoad() {
  addCoin_.Stop();
  CoinWidget::UnLoad();
}

Sequence CoinFlights::PlayTopCoinAnim(Vec from, int count, int particleCount) {
  co_await Fly(from, count, particleCount);
  Send("Event_AddCoin");
}

Sequence CoinFlights::PlayCoinAnim(Vec from, int count, int particleCount) {
  UserData::AddMoney(count);
  Timeline flight(this);
  std::vector<Node> coins = MakeCoins(from, particleCount);
  bool areFew = particleCount < 6;
  for (Node coin : coins) {
    Seconds begin{Random::Float(0, areFew ? 0.09f : 0.18f)};
    Vec burst = Random::InUnitCircle() * Random::Float(0.5f, 1.5f) * (areFew ? 0.8f : 1);
    flight.Insert(begin, coin.MoveTo(from + burst, 0.45s, Ease::InOutSine));
    flight.Insert(begin, coin.ScaleTo(1, 0.45s));
    // A coin bursts for 0.45 s, rests for 0.05 s and flies for 0.5 s. With the latest begin of
    // 0.18 s, the last one arrives after 1.18 s at most.
    flight.Insert(begin + 0.5s, coin.MoveTo(coinRoot_.Position(), 0.5s, Ease::InQuad));
  }
  co_await Collect(flight, coins);
}
