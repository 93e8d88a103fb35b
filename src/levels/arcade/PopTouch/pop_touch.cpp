// A silicone toy full of bubbles. The player presses every one of them.
#include "levels/arcade/bubble_board.h"
#include "levels/toolkit/guide/guides.h"
#include "ui/InGameView/in_game_view.h"

namespace {

struct PopTouchController : BubbleBoard {
  const std::string toyName_ = FromScene("popName");  // "Pop_1_e1c2a2": the toy, and its background
  Node toy_ = object.CreateFrom(toyName_);
  Lasting guide_;

  Sequence Play() override {
    if (Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView"))
      view->ShowAlbumButton(InGameView::E_AlbumType::Pop);
    guide_ = ShowTapGuide(object, toy_.Child("Hint").Position());
    co_await PressAll(toy_.Child("bg").Children());
    LockButtons();
    UserData::SetPopUnlock(toyName_.substr(0, toyName_.rfind('_')));
    toy_.ScaleTo(1.06, 0.18s, Ease::OutQuad).ThereAndBack();
    co_await FinishAfter(0.7s);
  }

  void Press(Node bubble) override {
    guide_.Stop();
    BubbleBoard::Press(bubble);
  }
};
COMPONENT(PopTouchController);

}  // namespace
