// The first level with hexagons: what they do, and a hand that leads from one to another.
#include "game/view.h"
#include "ui/widgets/guide_hand.h"

namespace {

// Given: which of the three texts; points of the level that the hand goes through
struct GuideForm : View {
  Node words_[3] = {Child("Words1"), Child("Words2"), Child("Words3")};
  Ref<GuideHand> hand_ = Child("Guide");

  void Init(const Values& data) override {
    int guide = data.Get<int>(0);
    for (int i = 0; i < 3; i++)
      if (i != guide) words_[i].Hide();
    std::vector<Vec> points = data.Get<std::vector<Vec>>(1);
    if (points.empty()) return hand_.Hide();
    for (Vec& point : points) point = OnScreen(point);
    hand_.SetLocalPosition(points[0]);
    if (points.size() == 1) return hand_->Tap();
    hand_->Move({{}, points[1] - points[0]}, Seconds(Length(points[1] - points[0]) / 100));
  }

  Vec OnScreen(Vec world) {
    Vec screen = MainCamera()->ToScreen(world);
    return object.ToLocal(CameraNamed("UICamera")->ToWorld({screen.x, screen.y, 5}));
  }
};
COMPONENT(GuideForm);

}  // namespace
