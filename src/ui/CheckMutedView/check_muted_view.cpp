// Tells the player that the device is muted.
#include "game/view.h"
#include "ui/report_choice.h"
#include "ui/widgets/buttons.h"

namespace {

struct CheckMutedView : PopUpView {
  Ref<Button> ok_ = Child("OK"), cancel_ = Child("Cancel");

  void Show() override {
    PopUpView::Show();
    object.SetLayer(Layer::Tool);
    object.SetOrder(150);
    ok_->OnClick({this, &CheckMutedView::OnOKButtonClick});
    cancel_->OnClick({this, &CheckMutedView::OnCancelButtonClick});
    Child("Veil").Add<BesideCard>()->OnClick({this, &CheckMutedView::OnCancelButtonClick});
  }

  void OnOKButtonClick() { Choose("ok"); }
  void OnCancelButtonClick() { Choose("close"); }
  void Choose(std::string choice) {
    ReportChoice("CheckMuted", choice);
    Run(Dismiss());
  }
};
COMPONENT(CheckMutedView);

}  // namespace
