// The time for a level is up. An ad brings a little more.
// Arguments: the number of seconds that an ad brings; a callback that is told whether the player gets them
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
