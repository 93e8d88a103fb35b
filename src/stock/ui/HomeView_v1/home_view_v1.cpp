// The second design of the home screen, with pages of categories.
#include "engine/messages.h"
#include "game/ads_play_controller.h"
#include "ui/earlier_home.h"

namespace {

struct HomeView_v1 : EarlierHome {
  Node phone_ = Child("iPhone"), tablet_ = Child("iPad");
  Lasting whenPetsAreLeft_;

  // The scene holds a layout for phones and one for tablets. The categories are filled into the
  // visible one, while the other stays hidden and is not filled.
  void Init(const ViewArguments&) override {
    phone_.Show(!Global::IS_IPAD);
    tablet_.Show(Global::IS_IPAD);
    OfferCategories((Global::IS_IPAD ? tablet_ : phone_).Child("Categories"), GameController::GameWhere::newHomePage);
    CheckTapPetNotifyEnterApp();
  }

  void Show() override {
    whenPetsAreLeft_ = Listen("Pets_Back", [] { AdsPlayController::ShowBannerToPlayers(); });
    EarlierHome::Show();
    banner_ = AdsPlayController::KeepBanner();
  }

  void Close() override {
    // Stopped before the screen closes, so that a later "Pets_Back" doesn't bring up the banner
    // from here.
    whenPetsAreLeft_.Stop();
    View::Close();
  }
};
COMPONENT(HomeView_v1);

}  // namespace
