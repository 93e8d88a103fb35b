// The make-up box is closed at first. It unfolds, and its things come out. When all are back, it closes over them.
#include <array>

#include "levels/storage/put_away_board.h"

namespace {

struct MakeUpBox : PutAwayBoard {
  Node lid_ = Child("Close"), down_ = Child("Down"), left_ = Child("Left"), right_ = Child("Right");

  Sequence Play() override {
    co_await Unfold();
    objects_.Show();
    co_await PutAllAway();
    co_await FinishAfter(Fold());
  }

  Sequence Unfold() {
    Vec down = down_.LocalPosition(), left = left_.LocalPosition(), right = right_.LocalPosition();
    down_.SetLocalPosition({0.1, 0});
    left_.SetLocalPosition({0, 0.28});
    right_.SetLocalPosition({0, 0.28});
    co_await 0.45s;

    down_.LocalMoveTo({.y = down.y}, 0.5s);
    left_.LocalMoveTo({.x = left.x}, 0.5s);
    right_.LocalMoveTo({.x = right.x}, 0.5s);
    co_await lid_.RotateTo({.x = 90}, 0.2s);  // edge on: now it shows its inside
    lid_.SetAngles({.x = -90});
    lid_.SetLayer(Layer::Default);
    lid_.SetSprite("Main/Sprite/Storage/MakeUpBox/Up.png");
    lid_.Child(0).Show();
    co_await lid_.RotateTo({.x = 0}, 0.3s);
  }

  // The way back
  Sequence Fold() {
    co_await LookInside(lid_, {-90, 0});
    for (Ref<Item> item : items_) {
      item.SetParent(DrawerUnder(item));
      item.SetOrder(0);
    }
    PlaySound("roll_paper");
    down_.LocalMoveTo({.x = 0.1, .y = 0}, 0.5s);
    left_.LocalMoveTo({.x = 0}, 0.5s);
    co_await right_.LocalMoveTo({.x = 0}, 0.5s);

    co_await lid_.RotateTo({.x = -90}, 0.3s, Ease::InQuad);
    lid_.SetAngles({.x = 90});
    lid_.SetSprite("MakeUpBox/Close");
    lid_.Child(0).Hide();
    PlaySound("box");
    co_await lid_.RotateTo({.x = 0}, 0.2s);
  }

  Node DrawerUnder(Node item) const {
    auto away = [&](Node drawer) { return Length(drawer.Position() - item.Position()); };
    return std::ranges::min(std::array{down_, left_, right_}, {}, away);
  }
};
COMPONENT(MakeUpBox);

}  // namespace
