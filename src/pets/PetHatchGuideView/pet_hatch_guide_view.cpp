/*
 * Runs the tutorial as a counter of steps: each call of ShowGuide shows the step in curIndex_ and
 * then moves on to the next one. The calls come from the OK button, from a tap on the heart
 * bubble, and from PetsView::DoNextGuide when the name popup closes or a food bubble is tapped.
 */
#include "pets/PetHatchGuideView/pet_hatch_guide_view.h"

#include "data/user_data.h"
#include "pets/PetsView/pets_view.h"
#include "services/event_logger.h"

void PetHatchGuideView::Show() {
  PetGuide::Show();
  ok_->OnClick({this, &PetHatchGuideView::OnBtnOK});
  if (curIndex_ == Name) ViewController::ShowView("PetNameView");  // this popup continues the tutorial when it closes
  else Run(ShowGuide());
}

Sequence PetHatchGuideView::ShowGuide(Node item) {
  // The step is saved when it is shown, so a player who leaves sees it again. GiveFood isn't saved
  // here, because storing it marks the tutorial as completed.
  if (curIndex_ == Name) curIndex_ = SeeHeart;
  else if (curIndex_ < GiveFood && !UserData::IsHatchGuideCompleted()) UserData::SetHatchGuideStep(curIndex_);
  ok_.Hide();
  switch (curIndex_) {
    case SeeHeart:
      co_await PlayGuideAnim(OnPetsView("LeftTop"), "It means pets need a loving touch.");
      ok_.Show();
      break;
    case Stroke:
      co_await PlayGuideAnim(OnPetsView("StrokeArea"), "Keep running your finger\nover it to play with him/her.");
      OpenSwipeAnim();
      break;
    case SeeHunger:
      co_await PlayGuideAnim(OnPetsView("RightTop"), "It's the pet that wants to eat.\nClick here to feed it.");
      break;
    // Not awaited, so curIndex_ is already GiveFood when LeadGuideTo calls again 0.8 seconds
    // later.
    case TakeFood: Run(PlayGuideAnim({}, "")); break;
    case GiveFood: co_await ShowItem(item); break;
    default: co_return;
  }
  curIndex_++;
}

// Points at the item to feed. If the player has closed the shop without taking it, a tap on it opens the shop again.
Sequence PetHatchGuideView::ShowItem(Node item) {
  co_await Until{[] { return !ViewController::FindView("ConfirmPurchaseView"); }};
  co_await PlayGuideAnim(item, "");
  co_await Until{UserData::IsHatchGuideCompleted};
}

void PetHatchGuideView::SetGuideStepCompleted() { UserData::SetHatchGuideStep(curIndex_); }

void PetHatchGuideView::OnBtnOK() {
  Run(ShowGuide());
  EventLogger::LogToAll("ClickTouchGuideOK");
}

void PetHatchGuideView::OnHeartTapped() {
  if (ok_.IsShown()) OnBtnOK();
}
COMPONENT(PetHatchGuideView);
