// A parcel has come, under a sheet of bubble wrap. The player presses all of it first.
#include "engine/random.h"
#include "levels/arcade/bubble_board.h"

struct PokeBubbleWrapController : BubbleBoard {
  Node bubbleWrapPrefab = Child("Bubble");
  const int horizontalCount = FromScene("horizontalCount", 7), verticalCount = FromScene("verticalCount", 13);
  const float offset = FromScene("offset", 2);  // from one bubble to the next

  Sequence Play() override {
    std::vector<Node> bubbles;
    Vec first = Vec(1 - horizontalCount, 1 - verticalCount) * (offset / 2);
    for (int i = 0; i < horizontalCount * verticalCount; i++) {
      bubbles.push_back(object.CreateCopy(bubbleWrapPrefab));
      bubbles[i].SetPosition(first + Vec(i % horizontalCount, i / horizontalCount) * offset);
      bubbles[i].Show();
    }
    co_await PressAll(bubbles);
    co_await FinishAfter(0.3s);
  }

  Node PressedLook(Node bubble) override { return bubble.Child(Random::Whole(0, 2)); }
};
COMPONENT(PokeBubbleWrapController);
