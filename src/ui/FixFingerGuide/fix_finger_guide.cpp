// Animated hands that show a gesture, one for each GuideStep.
#include "ui/finger_guides.h"

namespace {

// What UpdateFixFingerGuide(step, center) does. World, Screen, FromMiddle: shows the hand at `center`, which is given
// in this coordinate system. Ignored: shows the hand at its usual position. Unused: doesn't show the hand.
enum class Given { Unused, Ignored, World, Screen, FromMiddle };

struct Gesture {
  Vec at;                // start of the gesture, from the middle of the screen
  std::vector<Vec> way;  // path of the hand, relative to `at`; empty: a tap
  Given given;
};

const std::vector<Vec> toTheRight{{-190, 0}, {190, 0}}, toTheLeft{{190, 0}, {-190, 0}},
    toAndFro{{-190, 0}, {190, 0}, {-190, 0}}, down{{0, 180}, {0, -180}}, up{{0, -180}, {0, 180}},
    rightUp{{-215, -215}, {335, 335}}, leftDown{{250, 260}, {-250, -260}}, overAFace{{250, 420}, {-230, -160}};

const Gesture gestures[] = {
    {{-190, 260}, toAndFro, Given::World},               // LeftJMFingerGuide
    {{-190, 160}, toAndFro, Given::World},               // LeftSYPTFingerGuide
    {{190, 260}, toAndFro, Given::World},                // RightJMFingerGuide
    {{190, 160}, toAndFro, Given::World},                // RightSYPTFingerGuide
    {{0, 0}, overAFace, Given::Screen},                  // MaskFingerGuide
    {{0, -100}, toAndFro, Given::Ignored},               // SwipeFingerGuide
    {{0, -100}, toTheRight, Given::Ignored},             // WhiteSwipeFingerGuide
    {{0, -100}, toAndFro, Given::Unused},                // SwipeFingerGuideBlack
    {{0, 0}, rightUp, Given::FromMiddle},                // WhiteRightUpFingerGuide
    {{0, 0}, {}, Given::Screen},                         // TapFingerGuide
    {{0, 100}, up, Given::Unused},                       // WearLensFingerGuide
    {{0, 100}, toTheLeft, Given::Ignored},               // YmFingerGuide
    {{0, 0}, down, Given::Unused},                       // HTFingerGuide
    {{0, 0}, up, Given::Unused},                         // FTFingerGuide
    {{0, 0}, leftDown, Given::World},                    // WhiteLeftDownFingerGuide
    {{220, 0}, down, Given::Ignored},                    // BlackGirlLeftFingerGuide: the girl's left
    {{-220, 0}, down, Given::Ignored},                   // BlackGirlRightFingerGuide
    {{-220, 0}, down, Given::Unused},                    // CatHairLeftFingerGuide
    {{220, 0}, down, Given::Unused},                     // CatHairRightFingerGuide
    {{0, -600}, {}, Given::Unused},                      // CompleteViewGuide
    {{0, 0}, down, Given::Unused},                       // KapibalaHairFingerGuide
    {{0, 0}, down, Given::Unused},                       // AlpacaHairFingerGuide
    {{0, -500}, {{0, 0}, {0, 420}}, Given::FromMiddle},  // BowlingFingerGuide
};

static_assert(std::size(gestures) == size_t(GuideStep::BowlingFingerGuide) + 1);

bool IsStep(GuideStep step) { return size_t(step) < std::size(gestures); }

// Gestures that wipe with a tool. The hand appears a second later, because the tool may still be sliding in. Afterwards
// the level's Reminder changes the hand's path, so that it leads from the tool to the place to wipe.
bool IsWiping(GuideStep step) {
  return step == GuideStep::SwipeFingerGuide || step == GuideStep::WhiteSwipeFingerGuide;
}

}  // namespace

void FixFingerGuide::Init(const ViewArguments& data) {
  if (auto step = data.Get<std::optional<GuideStep>>(0)) UpdateFixFingerGuide(*step);
}

Node FixFingerGuide::GuideOf(GuideStep step) {
  if (!IsStep(step)) return {};
  // Both steps use the same hand. UpdateFixFingerGuide shows it dark for SwipeFingerGuideBlack.
  if (step == GuideStep::SwipeFingerGuideBlack) step = GuideStep::SwipeFingerGuide;
  for (auto [made, guide] : guides_)
    if (made == step) return guide;

  const Gesture& gesture = gestures[size_t(step)];
  Node guide = guides_.emplace_back(step, object.CreateCopy(template_)).second;
  guide.SetLocalPosition(gesture.at);
  if (gesture.way.empty()) guide.Add<GuideHand>()->Tap();
  else guide.Add<GuideHand>()->Move(gesture.way, 1s, IsWiping(step) ? 1s : 0s);
  return guide;
}

void FixFingerGuide::UpdateFixFingerGuide(GuideStep step) {
  Node guide = GuideOf(step);
  if (!guide) return;
  guide.Show();
  guide.Child("Dark").Show(step == GuideStep::SwipeFingerGuideBlack);
}

void FixFingerGuide::UpdateFixFingerGuide(GuideStep step, Vec center) {
  Given given = IsStep(step) ? gestures[size_t(step)].given : Given::Unused;
  if (given == Given::Unused) return;
  Node guide = GuideOf(step);
  guide.Show();
  if (given == Given::World) SetPos(guide, center);
  if (given == Given::Screen) SetPos(guide, CameraNamed("UICamera")->ToWorld({center.x, center.y, 100}));
  if (given == Given::FromMiddle) guide.SetLocalPosition({center.x, center.y});
}

void FixFingerGuide::SetPos(Node guide, Vec center) {
  guide.Show();
  guide.SetPosition({.x = center.x, .y = center.y});
}

void FixFingerGuide::SetPos(GuideStep step, Vec pos) {
  if (step == GuideStep::WhiteSwipeFingerGuide) GuideOf(step).SetLocalPosition({pos.x, pos.y});
}

Ref<GuideHand> FixFingerGuide::WipingHand() const {
  for (auto [step, guide] : guides_)
    if (IsWiping(step)) return guide.Get<GuideHand>();
  return {};
}
COMPONENT(FixFingerGuide);
