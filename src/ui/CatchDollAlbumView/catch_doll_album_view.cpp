// The album of dolls, which slides up over the claw machine.
// Argument: a callback for when it has slid down again
#include "game/view.h"
#include "ui/widgets/album_list.h"

namespace {

constexpr Seconds slideTime = 0.5s;
constexpr float wayDown = 2273;  // pixels by which the panel slides

struct CatchDollAlbumView : View {
  Node panel_ = Child("Panel");
  Ref<Button> up_ = Child("Up");
  float upperY_ = panel_.LocalPosition().y;
  Callback<> closeCallback_;

  void Init(const ViewArguments& data) override {
    closeCallback_ = data.Get<Callback<>>(0);
    object.Child("Album").Get<AlbumListWidget>()->Init();
  }

  void Show() override {
    up_->OnClick({this, &CatchDollAlbumView::SlideDown});
    panel_.SetLocalPosition({.y = upperY_ - wayDown});
    Slide(upperY_, 180);
  }

  Sequence SlideDown() {
    if (!BeginLeaving()) co_return;
    co_await Slide(upperY_ - wayDown, 0);
    closeCallback_();
    Close();
  }

  Tween Slide(float y, float arrowAngle) {
    Node arrow = up_.Child("Arrow");
    for (Node moving : {panel_, arrow}) moving.StopTweens();
    arrow.LocalRotateTo({.z = arrowAngle}, slideTime);
    return panel_.LocalMoveTo({.y = y}, slideTime);
  }
};
COMPONENT(CatchDollAlbumView);

}  // namespace
