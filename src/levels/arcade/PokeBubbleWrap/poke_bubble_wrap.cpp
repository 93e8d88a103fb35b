// A parcel lies under a sheet of bubble wrap. The player has to press all the bubbles.
#include "engine/random.h"
#include "levels/arcade/bubble_board.h"

namespace {

struct PokeBubbleWrapController : BubbleBoard {
  Node bubble_ = Child("Bubble");
  const int columns_ = FromScene("horizontalCount", 7), rows_ = FromScene("verticalCount", 13);
  const float spacing_ = FromScene("offset", 2);  // distance between neighbouring bubbles

  Sequence Play() override {
    std::vector<Node> bubbles;
    Vec first = Vec(1 - columns_, 1 - rows_) * (spacing_ / 2);
    for (int i = 0; i < columns_ * rows_; i++) {
      bubbles.push_back(object.CreateCopy(bubble_));
      bubbles[i].SetPosition(first + Vec(i % columns_, i / columns_) * spacing_);
      bubbles[i].Show();
    }
    co_await PressAll(bubbles);
    co_await FinishAfter(0.3s);
  }

  Node PressedLook(Node bubble) override { return bubble.Child(Random::Int(0, 2)); }
};
COMPONENT(PokeBubbleWrapController);

}  // namespace
