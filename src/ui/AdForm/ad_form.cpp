// Stands in for ads where there are none: three seconds to breathe in and out, and the reward is the player's.
#include "game/services.h"
#include "game/view.h"

struct AdForm : PopUpView {
  Node m_Bubble = Child("Bubble");
  Ref<Text> m_Count = Child("Count");
  Ref<Button> m_btn_Continue = Child("Continue");
  Later<AdResult> m_Result;
  AdResult m_Now{AdEnd::Closed};

  void Init(const Values& data) override { m_Result = data.Get<Later<AdResult>>(0); }

  void Show() override {
    PopUpView::Show();
    m_btn_Continue->SetInteractive(false);
    m_btn_Continue->OnClick({this, &AdForm::Dismiss});
    m_Bubble.ScaleTo(1.3, 1.5s, Ease::InOutSine).ThereAndBack(Looping);
    Run(CountDown());
  }

  Sequence CountDown() {
    for (int left = 3; left > 0; left--) {
      m_Count->SetNumber(left);
      co_await 1s;
    }
    m_Count.Hide();
    m_Now = {AdEnd::Watched};
    m_btn_Continue->SetInteractive(true);
    m_btn_Continue->Breathe();
  }

  void Close() override {
    PopUpView::Close();
    m_Result.Give(m_Now);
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
