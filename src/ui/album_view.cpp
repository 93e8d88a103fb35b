// An album over a level, of toys or of vases.
// Argument: a callback for when the player goes back
#include "game/ads_play_controller.h"
#include "game/view.h"
#include "ui/widgets/album_list.h"

namespace {

struct AlbumView : View {
  Ref<Button> back_ = Child("Back");
  Callback<> closed_;

  void Init(const ViewArguments& data) override {
    closed_ = data.Get<Callback<>>(0);
    object.Child("Album").Get<AlbumListWidget>()->Init();
  }

  void Show() override { back_->OnClick({this, &AlbumView::OnBtnBack}); }

  Sequence OnBtnBack() {
    if (!BeginLeaving()) co_return;
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::CollectionToGame);
    closed_();
    Close();
  }
};
COMPONENT(AlbumView);

}  // namespace
