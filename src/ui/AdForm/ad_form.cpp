// Stands in for ads where there are none: three seconds to breathe in and out, and the reward is the player's.
#include "game/services.h"
#include "game/view.h"

struct AdForm : PopUpView {
  Node bubble_ = Child("Bubble");
  Ref<Text> count_ = Child("Count");
  Ref<Button> btnContinue_ = Child("Continue");
  Later<AdResult> result_;
  AdResult now_{AdEnd::Closed};

  void Init(const Values& data) override { result_ = data.Get<Later<AdResult>>(0); }

  void Show() override {
    PopUpView::Show();
    btnContinue_->SetInteractive(false);
    btnContinue_->OnClick({this, &AdForm::Dismiss});
    bubble_.ScaleTo(1.3, 1.5s, Ease::InOutSine).ThereAndBack(Looping);
    Run(CountDown());
  }

  Sequence CountDown() {
    for (int left = 3; left > 0; left--) {
      count_->SetNumber(left);
      co_await 1s;
    }
    count_.Hide();
    now_ = {AdEnd::Watched};
    btnContinue_->SetInteractive(true);
    btnContinue_->Breathe();
  }

  void Close() override {
    PopUpView::Close();
    result_.Give(now_);
  }
};
COMPONENT(AdForm);

namespace {

struct AdPanel : AdUnit {
  std::optional<AdInfo> Ready() const override { return AdInfo{.networkName = "Calmo"}; }
  Answer<AdResult> Show() override {
    Later<AdResult> result;
    Answer<AdResult> answer = result.Ask();
    if (!ViewController::ShowTopView("AdForm", 900, {result})) result.Give({AdEnd::Failed});
    return answer;
  }
};

}  // namespace

std::shared_ptr<AdUnit> AdUnit::Panel() { return std::make_shared<AdPanel>(); }
