// A silicone toy full of bubbles. The player presses every one of them, and then those of its other side.
#include "levels/arcade/bubble_board.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/props/own_room.h"
#include "ui/InGameView/in_game_view.h"

namespace {

struct PopTouchController : BubbleBoard {
  const OwnRoom room_{object, FromScene("room")};
  const std::string toyName_ = FromScene("popName");  // "Pop_1_e1c2a2": the toy, and its background
  Node toy_ = object.CreateFrom(toyName_), glad_ = toy_.Child("Glad");
  const std::vector<Node> bubbles_ = toy_.Child("bg").Children();
  Ref<Particles> gleam_ = Child("Gleam");
  Lasting guide_;

  Sequence Play() override {
    if (Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView"))
      view->ShowAlbumButton(InGameView::E_AlbumType::Pop);
    guide_ = ShowTapGuide(object, toy_.Child("Hint").Position());
    co_await PressAll(bubbles_);
    co_await TurnOver();
    co_await PressAll(bubbles_);
    UserData::SetPopUnlock(toyName_.substr(0, toyName_.rfind('_')));
    Rejoice();
    co_await FinishAfter(0.7s);
  }

  // The toy is soft, and somebody in its room is glad of each row.
  void Press(Node bubble) override {
    guide_.Stop();
    BubbleBoard::Press(bubble);
    toy_.ScaleTo({.x = 1.015, .y = 0.985}, 0.07s, Ease::OutQuad).From(1.f).ThereAndBack();
    if (IsRowPressed(bubble)) room_.Cheer();
  }

  // What is pressed on one side stands out on the other.
  Sequence TurnOver() {
    glad_.Show();
    co_await toy_.MoveTo({.y = 0.5}, 0.15s, Ease::OutQuad).ThereAndBack();
    co_await toy_.ScaleTo({.x = 0, .y = 1.04}, 0.2s, Ease::InQuad);
    PlaySound("card_flip");
    glad_.Hide();
    for (Node bubble : bubbles_) Raise(bubble);
    co_await toy_.ScaleTo(1, 0.3s, Ease::OutBack);
  }

  void Rejoice() {
    glad_.Show();
    gleam_->Play();
    room_.Rejoice();
    toy_.MoveTo({.y = 0.8}, 0.2s, Ease::OutQuad).ThereAndBack(4);
    ShakeAngles(toy_, 7, 0.8s, {.vibrato = 5, .randomness = 0});
  }

  bool IsRowPressed(Node bubble) const {
    return std::ranges::none_of(bubbles_, [&](Node other) {
      return other.LocalPosition().y == bubble.LocalPosition().y && other.Get<Collider>()->IsEnabled();
    });
  }
};
COMPONENT(PopTouchController);

}  // namespace
