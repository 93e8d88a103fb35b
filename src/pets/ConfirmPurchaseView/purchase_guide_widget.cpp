#include "pets/ConfirmPurchaseView/purchase_guide_widget.h"

Sequence PurchaseGuideWidget::ShowGuide() {
  constexpr float wide = 2500 / 164.f;  // scale at which the box, drawn 164 pixels wide, covers the screen
  HasShowGuide = true;
  object.Show();
  mask_.Show();
  mask_->SetHole(box_);
  circle_.SetScale(0);
  hand_.Hide();
  box_.ScaleTo(1, 0.3s, Ease::Linear).From(wide);
  co_await 0.6s;
  co_await circle_.ScaleTo(1, 0.2s, Ease::Linear);
  co_await 0.3s;
  mask_.Hide();
  hand_.Show();
  hand_->Tap();
}
COMPONENT(PurchaseGuideWidget);
