// Fingers that show the player what to do: one for each gesture that a level asks for.
#include "ui/finger_guides.h"
#include "ui/widgets/guide_hand.h"

namespace {

// What a point means that a level gives with its step
enum class Given { Unused, Ignored, World, Screen, FromMiddle };  // unused: then nothing happens at all

struct Gesture {
  Vec at;                // from the middle of the screen
  std::vector<Vec> way;  // from there; none: a tap
  Given given;
  bool isDark = false;
};

const std::vector<Vec> toTheRight{{-190, 0}, {190, 0}}, toTheLeft{{190, 0}, {-190, 0}},
    toAndFro{{-190, 0}, {190, 0}, {-190, 0}}, down{{0, 180}, {0, -180}}, up{{0, -180}, {0, 180}},
    rightUp{{-150, -150}, {150, 150}}, leftDown{{150, 150}, {-150, -150}};

const Gesture gestures[] = {
    {{-190, 260}, toAndFro, Given::World},               // LeftJMFingerGuide
    {{-190, 160}, toAndFro, Given::World},               // LeftSYPTFingerGuide
    {{190, 260}, toAndFro, Given::World},                // RightJMFingerGuide
    {{190, 160}, toAndFro, Given::World},                // RightSYPTFingerGuide
    {{0, 0}, leftDown, Given::Screen},                   // MaskFingerGuide
    {{0, -100}, toAndFro, Given::Ignored},               // SwipeFingerGuide
    {{0, -100}, toTheRight, Given::Ignored},             // WhiteSwipeFingerGuide
    {{0, -100}, toAndFro, Given::Unused, true},          // SwipeFingerGuideBlack
    {{0, 0}, rightUp, Given::FromMiddle},                // WhiteRightUpFingerGuide
    {{0, 0}, {}, Given::Screen},                         // TapFingerGuide
    {{0, 100}, up, Given::Unused},                       // WearLensFingerGuide
    {{0, 100}, toTheLeft, Given::Ignored},               // YmFingerGuide
    {{0, 0}, down, Given::Unused},                       // HTFingerGuide
    {{0, 0}, up, Given::Unused},                         // FTFingerGuide
    {{0, 0}, leftDown, Given::World},                    // WhiteLeftDownFingerGuide
    {{-220, 0}, down, Given::Ignored},                   // BlackGirlLeftFingerGuide
    {{220, 0}, down, Given::Ignored},                    // BlackGirlRightFingerGuide
    {{-220, 0}, toAndFro, Given::Unused},                // CatHairLeftFingerGuide
    {{220, 0}, toAndFro, Given::Unused},                 // CatHairRightFingerGuide
    {{0, -600}, {}, Given::Unused},                      // CompleteViewGuide
    {{0, 0}, toAndFro, Given::Unused},                   // KapibalaHairFingerGuide
    {{0, 0}, toAndFro, Given::Unused},                   // AlpacaHairFingerGuide
    {{0, -500}, {{0, 0}, {0, 420}}, Given::FromMiddle},  // BowlingFingerGuide
};

}  // namespace

void FixFingerGuide::Init(const Values& data) {
  if (auto step = data.Get<std::optional<GuideStep>>(0)) UpdateFixFingerGuide(*step);
}

void FixFingerGuide::UpdateFixFingerGuide(GuideStep step) {
  const Gesture& gesture = gestures[int(step)];
  Node guide = object.Child("Guide");
  guide.Show();
  guide.SetLocalPosition(gesture.at);
  guide.Child("Dark").Show(gesture.isDark);
  if (gesture.way.empty()) guide.Add<GuideHand>()->Tap();
  else guide.Add<GuideHand>()->Move(gesture.way, 1s);
}

void FixFingerGuide::UpdateFixFingerGuide(GuideStep step, Vec center) {
  Given given = gestures[int(step)].given;
  if (given == Given::Unused) return;
  UpdateFixFingerGuide(step);
  Node guide = object.Child("Guide");
  if (given == Given::Screen) center = CameraNamed("UICamera")->ToWorld({center.x, center.y, 100});
  if (given == Given::Screen || given == Given::World) guide.SetPosition({.x = center.x, .y = center.y});
  if (given == Given::FromMiddle) guide.SetLocalPosition({center.x, center.y});
}

void FixFingerGuide::SetPos(GuideStep step, Vec pos) {
  if (step == GuideStep::WhiteSwipeFingerGuide) object.Child("Guide").SetLocalPosition({pos.x, pos.y});
}
COMPONENT(FixFingerGuide);
