// A parcel has come, under a sheet of bubble wrap. The player presses all of it first.
#include "engine/random.h"
#include "levels/arcade/bubble_board.h"

namespace {

struct PokeBubbleWrapController : BubbleBoard {
  Node bubble_ = Child("Bubble"), sheet_ = Child("Sheet");
  Ref<Puppet> friend_ = Child("Friend");
  const int columns_ = FromScene("horizontalCount", 7), rows_ = FromScene("verticalCount", 13);
  const float spacing_ = FromScene("offset", 2);  // from one bubble to the next

  Sequence Play() override {
    std::vector<Node> bubbles;
    Vec first = Vec(1 - columns_, 1 - rows_) * (spacing_ / 2);
    for (int i = 0; i < columns_ * rows_; i++) {
      bubbles.push_back(sheet_.CreateCopy(bubble_));
      bubbles[i].SetPosition(first + Vec(i % columns_, i / columns_) * spacing_);
      bubbles[i].Show();
    }
    co_await PressAll(bubbles);
    Run(Unpack());
    co_await FinishAfter(0.3s);
  }

  Sequence Unpack() {
    constexpr float beyondTop = 45;
    co_await sheet_.MoveTo({.y = beyondTop}, 0.6s, Ease::InQuad);
    friend_->Play("jumps for joy");
  }

  Node PressedLook(Node bubble) override { return bubble.Child(Random::Whole(0, 2)); }
};
COMPONENT(PokeBubbleWrapController);

}  // namespace
