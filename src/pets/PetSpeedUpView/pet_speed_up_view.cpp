// Offers two ways to make an egg hatch sooner: playing a level, or watching a rewarded ad.
#include "data/sr_options.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "pets/pet_ads.h"
#include "ui/home_screen.h"

namespace {

// Playing a level leaves the pets for the game, while the ad only closes this popup. On closing,
// PetsView::ReActive lets the egg talk again.
struct PetSpeedUpView : PopUpView {
  Ref<Button> play_ = Child("PlayLevel"), reduce_ = Child("Reduce");

  void Show() override {
    PopUpView::Show();
    play_->OnClick({this, &PetSpeedUpView::OnBtnPlay});
    reduce_->OnClick({this, &PetSpeedUpView::OnBtnReduce});
  }

  void OnBtnPlay() {
    if (!BeginLeaving()) return;
    PlaySound("button");
    // The origin and the mode are set before EnterGame starts the level. A player without a
    // current category gets the main one.
    GameController::gameFromWhere = GameController::GameWhere::pet;
    GameController::SetTestGame(false);
    SROptions::IsPalyLastLevel = true;
    const bool hasPlayed = !GameController::CurrentCategoryId().empty();
    GameController::EnterGame(hasPlayed ? GameController::CurrentCategory() : MainCategory());
  }

  void OnBtnReduce() {
    Run(PetAds::Instance()->ForAnHourOfHatching());
    Close();
  }
};
COMPONENT(PetSpeedUpView);

}  // namespace
