// The player gets new coins at once, but the events are only sent when the images of the coins have arrived.
#include "data/player_test.h"
#include "data/translations.h"
#include "data/user_data.h"
#include "engine/messages.h"
#include "engine/run/frames_test.h"
#include "stock/ui/coin_flights.h"

namespace {

struct CoinWidgetTest : PlayerTest {
  CoinWidgetTest() {
    for (const char* part : {"CoinText", "CoinRoot", "CoinTemplate"}) widget.Create(part);
    widget.Child("CoinText").Add<Text>();
    coins = widget.Add<CoinFlights>();
    Frames(1);
  }
  ~CoinWidgetTest() override { widget.Destroy(); }
  int Flying() const { return widget.Child("CoinRoot").ChildCount(); }
  std::string Shown() const { return widget.Child("CoinText").Get<Text>()->String(); }

  const Node widget = Scene().Create("Coins");
  Ref<CoinFlights> coins;
};

TEST_F(CoinWidgetTest, EachCoinAnimationPaysAtOnceAndSendsItsEventAtTheEnd) {
  static std::string heard;
  Lasting update = Listen("Event_UpdateCoin", [] { heard += "update"; });
  Lasting add = Listen("Event_AddCoin", [] { heard += "add"; });
  struct Case {
    Sequence (CoinFlights::*fly)(Vec, int, int);
    const char* heard;
  };
  int money = 0;
  for (Case c : {Case{&CoinWidget::PlaySelfCoinAnim, "update"},
                 {&CoinFlights::PlayTopCoinAnim, "add"},
                 {&CoinFlights::PlayCoinAnim, ""}}) {
    heard.clear();
    const Sequence flight = ((*coins.operator->()).*c.fly)({3, 0}, 1000, 5);
    EXPECT_EQ(UserData::Money, money += 1000);
    Frames(40);
    EXPECT_EQ(Flying(), 5);
    EXPECT_EQ(heard, "");
    Frames(100);
    EXPECT_EQ(Flying(), 0);
    EXPECT_FALSE(flight.IsRunning());
    EXPECT_EQ(heard, c.heard);
    EXPECT_EQ(Shown(), "1K") << "only PlaySelfCoinAnim updates this counter";
  }
}

TEST_F(CoinWidgetTest, AmountsUseTheDecimalSeparatorOfTheLanguage) {
  using enum LocalizationManager::CustomLanguage;
  UserData::Money = 1500;
  for (auto [language, shown] : {std::pair(German, "1,50K"), {Japanese, "1.50K"}, {French, "1,50K"}, {None, "1.50K"}}) {
    LocalizationManager::customLanguage = language;
    coins->OnChangeCoin();
    EXPECT_EQ(Shown(), shown);
  }
}

TEST_F(CoinWidgetTest, HidingTheWidgetKeepsTheCoins) {
  ::Run(coins->PlayTopCoinAnim({3, 0}, 7, 5));
  Frames(10);
  widget.Hide();
  Frames(1);
  EXPECT_EQ(Flying(), 0);
  EXPECT_EQ(UserData::Money, 7);
  widget.Show();
  EXPECT_EQ(Shown(), "7");
}

}  // namespace
