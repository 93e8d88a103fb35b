// A silicone toy full of bubbles. The player presses every one of them. Then it turns over, and its back is a present:
// to stroke, or to watch as it pops by itself.
#include "engine/time.h"
#include "levels/arcade/bubble_board.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/props/own_room.h"
#include "ui/InGameView/in_game_view.h"

namespace {

struct PopTouchController : BubbleBoard {
  const OwnRoom room_{object, FromScene("room")};
  const std::string toyName_ = FromScene("popName");  // "Pop_1_e1c2a2": the toy, and its background
  Node front_ = object.CreateFrom(toyName_), back_ = object.CreateFrom(toyName_), glad_ = front_.Child("Glad");
  const std::vector<int> backColours_ = FromScene("backColours", std::vector{0, 1, 2, 3, 4, 5, 6});
  Ref<Particles> gleam_ = Child("Gleam");
  Lasting guide_;
  Seconds lastTouch_;
  Awaitable blinking_;

  Sequence Play() override {
    if (Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView"))
      view->ShowAlbumButton(InGameView::E_AlbumType::Pop);
    guide_ = ShowTapGuide(object, front_.Child("Hint").Position());
    PaintBack();
    EnableTouchInput();
    co_await PressAll(BubblesOf(front_));
    UserData::SetPopUnlock(toyName_.substr(0, toyName_.rfind('_')));
    co_await FinishAfter(Rejoice());
  }

  static std::vector<Node> BubblesOf(Node side) { return side.Child("bg").Children(); }

  // It has no face, and colours from top to bottom, usually those of the rainbow.
  void PaintBack() {
    back_.Hide();
    back_.Child("bg").SetSprite(toyName_ + "/Back");
    auto height = [](Node bubble) { return bubble.LocalPosition().y; };
    const std::vector<Node> bubbles = BubblesOf(back_);
    const auto [lowest, highest] = std::ranges::minmax(bubbles, {}, height);
    for (Node bubble : bubbles) {
      const float depth = (height(highest) - height(bubble)) / (height(highest) - height(lowest));
      const size_t rows = backColours_.size(), row = std::min(size_t(depth * float(rows)), rows - 1);
      const std::string colour = std::to_string(backColours_[row]);
      bubble.SetSprite("PopTouch/Bubble" + colour);
      PressedLook(bubble).SetSprite("PopTouch/Pressed" + colour);
    }
  }

  // The toy is soft, and somebody in its room is glad of each row.
  void Press(Node bubble) override {
    guide_.Stop();
    BubbleBoard::Press(bubble);
    bubble.Parent().ScaleTo({.x = 1.015, .y = 0.985}, 0.07s, Ease::OutQuad).From(1.f).ThereAndBack();
    if (IsRowPressed(bubble)) room_.Cheer();
  }

  void HandleFingerDown(const Finger& finger) override {
    lastTouch_ = GameTime();
    const bool isOnFace = glad_.Bounds().Contains(finger.WorldPoint(object.Position().z));
    if (!glad_.IsShown() && isOnFace && Pick(finger.position).empty()) blinking_ = Blink();
  }
  void HandleFingerUpdate(const Finger& finger) override {
    if (finger.delta != Vec()) lastTouch_ = GameTime();
  }

  Sequence Blink() {
    PlaySound("cat_popup");
    glad_.Show();
    co_await 0.35s;
    glad_.Hide();
  }

  Sequence Turn(Node from, Node to) {
    co_await from.ScaleTo({.x = 0, .y = 1.04}, 0.2s, Ease::InQuad);
    PlaySound("card_flip");
    from.Hide();
    to.Show();
    co_await to.ScaleTo(1, 0.3s, Ease::OutBack).From({.x = 0, .y = 1.04});
  }

  Sequence Rejoice() {
    const Sequence stroking = PressAll(BubblesOf(back_));  // also by a finger that rubs on while the toy turns
    blinking_.Stop();
    glad_.Show();
    co_await front_.MoveTo({.y = 0.5}, 0.15s, Ease::OutQuad).ThereAndBack();
    co_await Turn(front_, back_);
    gleam_->Play();
    lastTouch_ = GameTime();
    auto hasBegun = [this] { return !std::ranges::all_of(BubblesOf(back_), IsRaised); };
    const Awaitable inviting = After(1s, [this, hasBegun] {
      gleam_->Play();
      if (!hasBegun()) guide_ = ShowTapGuide(object, BubblesOf(back_)[0].Position());
    });
    co_await Until([&] { return !stroking.IsRunning() || GameTime() > lastTouch_ + (hasBegun() ? 7s : 5s); });
    inviting.Stop();
    guide_.Stop();
    co_await PopFromTop(BubblesOf(back_));
    co_await Turn(back_, front_);
    gleam_->Play();
    room_.Cheer();
    front_.MoveTo({.y = 0.8}, 0.2s, Ease::OutQuad).ThereAndBack(4);
    ShakeAngles(front_, 7, 0.8s, {.vibrato = 5, .randomness = 0});
    co_await Until([room = Child("Onlooker").Get<Puppet>()] { return room->Share() == 1; });
  }

  Sequence PopFromTop(std::vector<Node> bubbles) {
    constexpr Seconds all = 0.9s;
    std::ranges::sort(bubbles, std::ranges::greater(), [](Node bubble) { return bubble.LocalPosition().y; });
    for (Node bubble : bubbles) {
      if (!IsRaised(bubble)) continue;
      bubble.Get<Collider>()->SetEnabled(false);
      BubbleBoard::Press(bubble);
      co_await (all / float(bubbles.size()));
    }
  }

  static bool IsRaised(Node bubble) { return bubble.Get<Collider>()->IsEnabled(); }
  static bool IsRowPressed(Node bubble) {
    return std::ranges::none_of(bubble.Parent().Children(), [&](Node other) {
      return other.LocalPosition().y == bubble.LocalPosition().y && IsRaised(other);
    });
  }
};
COMPONENT(PopTouchController);

}  // namespace
