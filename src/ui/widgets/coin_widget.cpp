#include "ui/widgets/coin_widget.h"

#include "data/translations.h"
#include "data/user_data.h"
#include "engine/messages.h"
#include "engine/random.h"
#include "engine/store/formats.h"
#include "game/sound_mgr.h"

void CoinWidget::Load() {
  SetCoin(UserData::Money);
  if (hearsUpdate_) updateCoin_ = Listen("Event_UpdateCoin", {this, &CoinWidget::OnChangeCoin});
}

void CoinWidget::UnLoad() {
  updateCoin_.Stop();
  number_.StopTweens();
  coinRoot_.StopTweens();
  for (Node coin : coinRoot_.Children()) coin.Destroy();
}

// ---- Flying coins

Sequence CoinWidget::PlaySelfCoinAnim(Vec from, int count, int particleCount) {
  co_await Fly(from, count, particleCount);
  Send("Event_UpdateCoin");
  co_await OnUpdateCoin();
}

Sequence CoinWidget::Fly(Vec from, int count, int particleCount) {
  UserData::AddMoney(count);
  Timeline flight(this);
  std::vector<Node> coins = MakeCoins(from, particleCount);
  for (size_t i = 0; i < coins.size(); i++) {
    Seconds begin = 0.02s * float(i);
    coins[i].SetPosition(from + Random::InUnitCircle() * 0.6f);
    flight.Insert(begin, coins[i].ScaleTo(1, 0.2s));
    flight.Insert(begin, coins[i].FadeTo(1, 0.2s).From(0.f));
    flight.Insert(begin + 0.25s, coins[i].MoveTo(coinRoot_.Position(), 0.8s, Ease::OutSine));
  }
  co_await Collect(flight, coins);
}

std::vector<Node> CoinWidget::MakeCoins(Vec from, int count) {
  std::vector<Node> coins;
  for (int i = 0; i < count; i++) {
    Node coin = coins.emplace_back(coinRoot_.CreateCopy(coinTemplate_));
    coin.SetPosition(from);
    coin.SetScale(0);
    coin.Show();
  }
  return coins;
}

Sequence CoinWidget::Collect(Timeline flight, std::vector<Node> coins) {
  if (coins.empty()) co_return;
  flight.CallAt(0.25s, [] { PlaySound("collect_diamond"); });
  co_await flight.OwnedBy(coinRoot_);
  for (Node coin : coins) coin.Destroy();
}

// ---- The number

std::string CustomExtensions::ToSimpleNumber(int number) {
  using enum LocalizationManager::CustomLanguage;
  constexpr LocalizationManager::CustomLanguage withComma[] = {Spanish, French, Portuguese, Turkish, German};
  std::string text = ShortNumber(number);
  if (std::ranges::count(withComma, LocalizationManager::customLanguage)) std::ranges::replace(text, '.', ',');
  return text;
}

Awaitable CoinWidget::OnUpdateCoin() {
  number_.StopTweens();
  auto show = [this](int coins) { number_->SetText(CustomExtensions::ToSimpleNumber(shown_ = coins)); };
  Timeline count(this);
  count.Append(Change(this, shown_, int(UserData::Money), 0.5s, show));
  count.Wait(0.5s);
  return count.OwnedBy(number_);
}

void CoinWidget::OnChangeCoin() { SetCoin(UserData::Money); }

void CoinWidget::SetCoin(int coins) {
  number_.StopTweens();
  shown_ = coins;
  number_->SetText(CustomExtensions::ToSimpleNumber(coins));
}
COMPONENT(CoinWidget);
