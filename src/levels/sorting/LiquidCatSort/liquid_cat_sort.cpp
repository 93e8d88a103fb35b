// Cats sit on each other in glass tubes. Bring together those that are alike.
#include "levels/sorting/tube_finger.h"
#include "levels/sorting/tube_items.h"

namespace {

// Of the cats, in the order of their picture
constexpr const char* coats[] = {"#f5805a", "#6f9ee8", "#5fcdb6", "#ff8fb0", "#86c95a",
                                 "#8d6bd1", "#ffa24d", "#ffd34f", "#9a6a50"};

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
  std::map<int, int> landings_;  // of each tube

  Sequence Play() override {
    Sequence play = TubeItemsController::Play();
    if (currentLevel_ == 2 && !KnowsTheGame()) Run(Guide());
    co_await play;
  }

  // Whoever has sorted cats before needs no finger.
  static bool KnowsTheGame() {
    return std::ranges::any_of(UserData::GetCategoryLevelFinishedList(GameController::CurrentCategoryId()),
                               [](const std::string& level) { return level.starts_with("LiquidCatSort"); });
  }

  // From the left tube into the right one. Then all are open.
  Sequence Guide() {
    Open({0});
    finger_->PointAt({-1.85, -2.97});
    co_await Until([this] { return selected_ == 0; });
    Open({2});
    finger_->Hide();
    co_await 0.35s;
    if (selected_ == 0) finger_->PointAt({1.85, -2.97});
    co_await Until([this] { return selected_ != 0; });
    finger_->Hide();
    Open({0, 1, 2});
  }

  void Open(std::vector<int> open) {
    for (int i = 0; i < 3; i++) tubes_[i].Get<Collider>()->SetEnabled(std::ranges::count(open, i) > 0);
  }

  void WhenFalling(Node cat) override {
    cat.StopMoving();
    Doze(cat, false);
    Run(Flow(cat));
  }
  void WhenLanded(int tube) override {
    constexpr SoundName meows[] = {"cat_1", "cat_2", "cat_3", "cat_4"};
    PlaySound(meows[landings_[tube]++ % 4]);
  }

  void WhenTogether(int tube) override { Run(CurlUp(Items(tubes_[tube]))); }

  // Some rooms have something that is striped like them.
  Sequence Invite(int tube, int number) override {
    const Node stripe = object.Child("Stripe" + std::to_string(number)), cat = TopOf(tube);
    for (int kind = 0; stripe && kind < kinds_.ChildCount(); kind++)
      if (kinds_.Child(kind).Name() == cat.Name()) stripe.SetColor(coats[kind]);
    return TubeItemsController::Invite(tube, number);
  }

  // The lowest one first. They purr.
  Sequence CurlUp(Node cats) {
    co_await 0.3s;
    PlaySound("cat_finish");
    for (int i = 0; i < cats.ChildCount(); i++) {
      Doze(cats.Child(i), true);
      cats.Child(i).ScaleTo({1.04, 0.95}, 1.4s, Ease::InOutSine).ThereAndBack(Looping);
      co_await 0.15s;
    }
  }

  void Doze(Node cat, bool isDozing) {
    cat.Child("Eyes").Show(!isDozing);
    cat.Child("Dozing").Show(isDozing);
  }

  // Cats are liquid. They have their shape again before the next tap.
  Sequence Flow(Node cat) {
    co_await cat.ScaleTo({.x = 0.86, .y = 1.16}, 0.3s);
    co_await cat.ScaleTo({.x = 1.08, .y = 0.84}, 0.13s);
    co_await cat.ScaleTo(1, 0.17s);
  }
};
COMPONENT(LiquidCatSortController);

}  // namespace
