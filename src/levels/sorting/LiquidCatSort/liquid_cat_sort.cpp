// Cats sit on top of each other in glass tubes. Move them until each tube holds four cats of one kind.
#include "levels/sorting/tube_finger.h"
#include "levels/sorting/tube_items.h"

namespace {

struct LiquidCatSortController : TubeItemsController {
  static constexpr TubeRows rows{
      .step = 2.6, .upper = 3.38, .lower = -4.43, .edge = -3.34, .largest = 0.7, .isHalved = false, .foot = 2.87};
  LiquidCatSortController()
      : TubeItemsController({.highest = 1.92,
                             .apart = 1.34,
                             .lifted = 3.98,
                             .few = rows,
                             .more = rows,
                             .many = rows,
                             .isLowerInFront = true}) {}

  Ref<TubeFinger> finger_ = Child("Finger");
  std::map<int, int> landings_;  // number of cats that have landed in each tube; selects the next meow

  Sequence Play() override {
    Sequence play = TubeItemsController::Play();
    const bool hasGuidedMove = board_.tubes.size() == 3 && board_.CanMove(0, 2);
    if (level_ == "2" && hasGuidedMove &&
        !UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), GameController::CurrentLevelId()))
      Run(Guide());
    co_await play;
  }

  // Shows the first move: from the left tube into the right one. Only the shown tube can be tapped meanwhile.
  Sequence Guide() {
    Open({0});
    finger_->PointAt(tubes_[0]);
    co_await Until([this] { return selected_ == 0; });
    Open({2});
    finger_->Hide();
    Awaitable pointing = After(0.35s, [this] { finger_->PointAt(tubes_[2]); });
    co_await Until([this] { return selected_ != 0; });
    pointing.Stop();
    finger_->Hide();
    Open({0, 1, 2});
  }

  void Open(std::vector<int> open) {
    for (int i = 0; i < 3; i++) tubes_[i].Get<Collider>()->SetEnabled(std::ranges::count(open, i) > 0);
  }

  void WhenFalling(Node cat) override { Run(Flow(cat)); }
  void WhenLanded(int tube) override {
    constexpr SoundName meows[] = {"cat_1", "cat_2", "cat_3", "cat_4"};
    PlaySound(meows[landings_[tube]++ % 4]);
  }

  // Stretches a falling cat, and squashes it when it lands. The cat has its shape again before it can be tapped.
  Sequence Flow(Node cat) {
    co_await cat.ScaleTo({.x = 0.86, .y = 1.16}, 0.3s);
    co_await cat.ScaleTo({.x = 1.08, .y = 0.84}, 0.13s);
    co_await cat.ScaleTo(1, 0.17s);
  }
};
COMPONENT(LiquidCatSortController);

}  // namespace
