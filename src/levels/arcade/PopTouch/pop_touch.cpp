// A silicone toy full of bubbles. The player presses every one of them.
#include "levels/arcade/bubble_board.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/props/own_room.h"
#include "ui/InGameView/in_game_view.h"

namespace {

struct PopTouchController : BubbleBoard {
  const OwnRoom room_{object, FromScene("room")};
  const std::string toyName_ = FromScene("popName");  // like "Pop_1_e1c2a2": the toy, then its background
  Node toy_ = object.CreateFrom(toyName_);
  Lasting guide_;

  Sequence Play() override {
    if (Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView"))
      view->ShowAlbumButton(InGameView::E_AlbumType::Pop);
    guide_ = ShowTapGuide(object, toy_.Child("Hint").Position());
    co_await PressAll(toy_.Child("bg").Children());
    UserData::SetPopUnlock(toyName_.substr(0, toyName_.rfind('_')));
    room_.Cheer();
    co_await FinishAfter(0.7s);
  }

  // Squeezes the whole toy a little, as it is soft.
  void Press(Node bubble) override {
    guide_.Stop();
    BubbleBoard::Press(bubble);
    toy_.ScaleTo({.x = 1.015, .y = 0.985}, 0.07s, Ease::OutQuad).From(1.f).ThereAndBack();
  }
};
COMPONENT(PopTouchController);

}  // namespace
