// A closed make-up box unfolds, and its contents fly out. The player puts them back.
#include "levels/storage/put_away_board.h"

namespace {

struct MakeUpBox : PutAwayBoard {
  Node lid_ = Child("Close"), down_ = Child("Down"), left_ = Child("Left"), right_ = Child("Right");

  Sequence Play() override {
    co_await Unfold();
    objects_.Show();
    co_await PutAwayBoard::Play();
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
    co_await lid_.RotateTo({.x = 90}, 0.2s);  // the lid is edge-on now: switch to the image of its inside
    lid_.SetAngles({.x = -90});
    lid_.SetLayer(Layer::Default);
    lid_.SetSprite("Main/Sprite/Storage/MakeUpBox/Up.png");
    lid_.Child(0).Show();
    co_await lid_.RotateTo({.x = 0}, 0.3s);
  }
};
COMPONENT(MakeUpBox);

}  // namespace
