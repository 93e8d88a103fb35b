// The tutorial of the hexagon puzzle: a text, and a hand that moves from one hexagon to another, or taps.
#include "game/view.h"
#include "ui/widgets/guide_hand.h"

namespace {

// Arguments: which of the three texts to show; where the hand goes: two points in world space to move between, or one
// point in this screen's local space to tap
struct GuideForm : View {
  Node words_[3] = {Child("Words1"), Child("Words2"), Child("Words3")};
  Ref<GuideHand> hand_ = Child("Guide");
  Node ring_ = Child("Ring");

  void Init(const ViewArguments& data) override {
    int layout = data.Get<int>(0);
    for (int i = 0; i < 3; i++) words_[i].Show(i == layout);
    ring_.Show(layout != 1 && layout != 2);

    std::vector<Vec> points = data.Get<std::vector<Vec>>(1);
    if (points.empty()) return hand_.Hide();
    if (points.size() > 1) return Lead(MainCamera()->ToScreen(points[0]), MainCamera()->ToScreen(points[1]));
    hand_.SetLocalPosition(points[0]);
    hand_->Tap();
  }

  void Lead(Vec from, Vec to) {
    constexpr float speed = 100;  // screen pixels per second
    hand_.SetLocalPosition(ToLocal(from));
    hand_->Move({{}, ToLocal(to) - ToLocal(from)}, Seconds(std::hypot(to.x - from.x, to.y - from.y) / speed));
  }

  Vec ToLocal(Vec screenPoint) const {
    Vec local = object.ToLocal(CameraNamed("UICamera")->ToWorld({screenPoint.x, screenPoint.y, 5}));
    return {local.x, local.y};
  }
};
COMPONENT(GuideForm);

}  // namespace
