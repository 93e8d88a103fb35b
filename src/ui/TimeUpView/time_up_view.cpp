// The time is up, but an ad brings a little more. Given: so many seconds; who hears whether the player has them
#include "foundation/str.h"
#include "game/services.h"
#include "ui/second_chance_view.h"

namespace {

struct TimeUpView : SecondChanceView {
  Ref<Text> seconds_ = Child("Seconds"), promise_ = Child("Promise");

  TimeUpView() : SecondChanceView(REWARDED_PLACE::Level_Time_Up) {}

  void Init(const ViewArguments& data) override {
    std::string timeCount = std::to_string(data.Get<int>(0));
    answered_ = data.Get<Callback<bool>>(1);
    seconds_->SetText("+" + timeCount + "s");
    promise_->SetText(Str::Replace({"_N_"}, timeCount, Translate("Get _N_s to keep playing")));
  }
};
COMPONENT(TimeUpView);

}  // namespace
