// The player's coins: how many there are, and how new ones fly to them.
#ifndef UI_WIDGETS_COIN_WIDGET_H
#define UI_WIDGETS_COIN_WIDGET_H

#include "engine/engine.h"

namespace CustomExtensions {

std::string ToSimpleNumber(int number);  // "1.50K", or "1,50K" where the player's language has a comma

}  // namespace CustomExtensions

class CoinWidget : public Component {
 public:
  // The coins are the player's at once, and so many pictures of them fly from there. Then the number counts up. It ends
  // when all is over, unless the widget is hidden before.
  Sequence PlaySelfCoinAnim(Vec from, int count, int particleCount);

  Awaitable OnUpdateCoin();  // the number counts up to what there is, and rests a little
  void OnChangeCoin();       // it shows that at once
  void SetCoin(int);

 protected:
  virtual void Load();
  virtual void UnLoad();
  Sequence Fly(Vec from, int count, int particleCount);
  std::vector<Node> MakeCoins(Vec from, int count);
  Sequence Collect(Timeline, std::vector<Node> coins);

  Node coinRoot_ = Child("CoinRoot");

 private:
  void BeforeFirstFrame() override { Load(); }
  void WhenShown() override { Load(); }
  void WhenHidden() override { UnLoad(); }

  Ref<Text> number_ = Child("CoinText");
  Node coinTemplate_ = Child("CoinTemplate");
  bool hearsUpdate_ = FromScene("useChangeMessage", true);  // "Event_UpdateCoin"
  int shown_ = 0;                                           // that are shown
  Lasting updateCoin_;
};

#endif
