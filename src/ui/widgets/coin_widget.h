// The number of the player's coins. New coins fly to it.
#ifndef UI_WIDGETS_COIN_WIDGET_H
#define UI_WIDGETS_COIN_WIDGET_H

#include "engine/engine.h"

namespace CustomExtensions {

std::string ToSimpleNumber(int number);  // "1.50K", or "1,50K" where the player's language has a comma

}  // namespace CustomExtensions

class CoinWidget : public Component {
 public:
  // Gives the player `count` coins at once. Then `particleCount` pictures of coins fly from `from`, in world space, and
  // the number counts up. The coroutine ends after that. If the widget is hidden meanwhile, the coroutine and those
  // that await it are stopped.
  Sequence PlaySelfCoinAnim(Vec from, int count, int particleCount);

  Awaitable OnUpdateCoin();  // counts up to the player's coins, then waits a little
  void OnChangeCoin();       // shows the player's coins at once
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
  bool hearsUpdate_ = FromScene("useChangeMessage", true);  // whether to listen to "Event_UpdateCoin"
  int shown_ = 0;                                           // the number on the screen
  Lasting updateCoin_;
};

#endif
