// Fruit and donuts are stuck on skewers. Bring together those that are alike. In the end whoever has looked on gets a
// bite of each kind; or the last skewer, if there is a "Hand" to hold it.
#include "levels/sorting/tube_items.h"

namespace {

constexpr TubeRows SkewerRows(float step, float lower, float edge, float foot) {
  return {.step = step, .upper = 2.79, .lower = lower, .edge = edge, .largest = 1, .isHalved = false, .foot = foot};
}

struct SkewerSort : TubeItemsController {
  using TubeItemsController::TubeItemsController;
  void WhenFalling(Node) override { PlaySound("tanghulu_down"); }

  Sequence Invite(int skewer, int number) override {
    lastDone_ = tubes_[skewer];
    if (!room_.HasCompany()) co_return;
    if (Node share = object.Child("Share" + std::to_string(number))) PutInto(share, TopOf(skewer));
    co_await Serve(skewer, room_.MouthOf(number));
    room_.JoinIn(number);
  }

  // Who keeps some of it has one of that kind. The shape of a bite may wait beside it.
  static void PutInto(Node share, Node item) {
    const Node bite = share.ChildCount() > 0 ? share.Child(0) : Node(), own = share.CreateCopy(item);
    if (bite) own.ShowAround(bite);
    own.SetLocalPosition({0, 0});
    own.SetScale(0.45f);
    own.SetOrder(0);
  }

  Sequence Rejoice() override {
    if (Node hand = object.Child("Hand")) co_return co_await EatFrom(lastDone_, hand);
    constexpr Seconds betweenBites = 0.3s;
    Sequence lastBite;
    for (int skewer = 0; skewer < std::ssize(tubes_); skewer++) {
      if (Items(tubes_[skewer]).ChildCount() == 0) continue;
      lastBite = Feed(skewer);
      co_await betweenBites;
    }
    co_await lastBite;
    room_.Rejoice();
    co_await 1.8s;
  }

  // Two bites, and there is more.
  Sequence EatFrom(Node skewer, Node hand) {
    constexpr Seconds way = 0.7s, chewing = 0.45s;
    constexpr float size = 0.5f, tilt = -60;
    skewer.Child("Base").SetParent(object);
    skewer.SetLayer(Layer::Top);
    skewer.ScaleTo(size, way);
    skewer.RotateTo({.z = tilt}, way);
    co_await skewer.MoveTo(hand.Position(), way, Ease::InOutSine);
    skewer.SetParent(hand);
    for (int bite = 0; bite < 2; bite++) {
      const Node item = Items(skewer).Children().back();
      co_await item.MoveTo(room_.Mouth(), 0.25s, Ease::InQuad);
      PlaySound("eat", 1, true);
      room_.Eat();
      co_await item.ScaleTo(0, 0.15s);
      item.Destroy();
      co_await chewing;
    }
    room_.Rejoice();
    co_await farewell_;
  }

  Sequence Feed(int skewer) {
    co_await Serve(skewer, room_.Mouth());
    room_.Eat();
  }

  // One of the four, and yet the skewers stay full.
  Sequence Serve(int skewer, Vec mouth) {
    Node item = Items(tubes_[skewer]).CreateCopy(TopOf(skewer));
    item.SetParent(object);
    item.SetLayer(Layer::Top);
    co_await item.MoveTo({.y = item.Position().y + 1}, 0.2s, Ease::OutQuad);
    item.ScaleTo(0.35f, 0.4s);
    co_await item.MoveTo(mouth, 0.4s, Ease::InQuad);
    item.Destroy();
    PlaySound("eat", 1, true);
  }

 private:
  const Seconds farewell_ = FromScene("farewell", 1s);  // of who has a skewer in the hand
  Node lastDone_;
};

struct TangHuLuFruitSortController : SkewerSort {
  TangHuLuFruitSortController()
      : SkewerSort({.highest = 2.35,
                    .apart = 1.11,
                    .lifted = 3.36,
                    .few = SkewerRows(2.2, -4.11, -3.34, 1.88),
                    .more = SkewerRows(2.0, -4.11, -3.5, 1.88),
                    .many = SkewerRows(1.87, -4.11, -3.65, 1.88)}) {}
};
COMPONENT(TangHuLuFruitSortController);

struct TangHuLuDonutSortController : SkewerSort {
  TangHuLuDonutSortController()
      : SkewerSort({.highest = 2.68,
                    .apart = 1.24,
                    .lifted = 3.3,
                    .few = SkewerRows(2.2, -3.81, -3.34, 2),
                    .more = SkewerRows(2.0, -3.81, -3.5, 2),
                    .many = SkewerRows(1.87, -4.1, -3.65, 2)}) {}
};
COMPONENT(TangHuLuDonutSortController);

}  // namespace
