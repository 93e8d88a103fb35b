// Asks whether the player likes the game, and opens the store's rating dialog.
// Argument: a callback for when this dialog closes
#include "game/services.h"
#include "game/view.h"
#include "services/google_review_manager.h"
#include "ui/report_choice.h"
#include "ui/widgets/buttons.h"

namespace {

struct RateDialog : PopUpView {
  Node normalPanel_ = Child("NormalPanel"), starPanel_ = Child("ADPanel");
  Ref<Button> rate_ = Child("Rate"), cancel_ = Child("Cancel");
  std::vector<Ref<Button>> stars_{Child("Star1"), Child("Star2"), Child("Star3"), Child("Star4"), Child("Star5")};
  int starCount_ = 0;
  Callback<> closed_;

  void Init(const ViewArguments& data) override { closed_ = data.Get<Callback<>>(0); }

  void Show() override {
    PopUpView::Show();
    DisableButtonsFor(0.7s);  // the dialog opens by itself, while the player may be reaching for another button
    object.SetLayer(Layer::Top);
    UserData::HasShownRate = true;
    rate_->OnClick({this, &RateDialog::OnConfirm});
    cancel_->OnClick({this, &RateDialog::OnCancel});
    Child("Veil").Add<BesideCard>()->OnClick({this, &RateDialog::OnCancel});
    if (!Global::IsADUser()) return;
    normalPanel_.Hide();
    starPanel_.Show();
    rate_->SetInteractive(!Global::ENGINE_IPHONE);
    for (int i = 0; i < int(stars_.size()); i++) stars_[i]->OnClick({this, [this, i] { OnStarButtonClick(i + 1); }});
  }

  void OnStarButtonClick(int count) {
    starCount_ = count;
    for (int i = 0; i < int(stars_.size()); i++) stars_[i].Child("Light").Show(i < count);
    rate_->SetInteractive(true);
  }

  void OnConfirm() {
    if (starCount_ == 5 || !Global::IsADUser() || Global::ENGINE_ANDROID) {
      ReportChoice("RatingPopupsChoice", "rate");
      GoogleReviewManager::Instance()->AskRatings();
    }
    Run(Dismiss());
  }

  void OnCancel() {
    ReportChoice("RatingPopupsChoice", "noThanks");
    Run(Dismiss());
  }

  void Close() override {
    PopUpView::Close();
    closed_();
  }
};
COMPONENT(RateDialog);

}  // namespace
