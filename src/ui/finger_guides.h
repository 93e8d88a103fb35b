// Screens that show the player which gesture to make. Touches pass through them.
#ifndef UI_FINGER_GUIDES_H
#define UI_FINGER_GUIDES_H

#include "game/view.h"
#include "ui/widgets/guide_hand.h"

// Animated hands, one for each step that was shown. They stay until the screen closes.
class FixFingerGuide : public View {
 public:
  void Init(const ViewArguments& data) override;  // optional argument: the first step, as std::optional<GuideStep>
  void UpdateFixFingerGuide(GuideStep step);
  // Depending on the step, `center` is in world space, in screen pixels, or relative to the middle of the screen. Some
  // steps ignore it, and some aren't shown at all by this overload.
  void UpdateFixFingerGuide(GuideStep step, Vec center);
  void SetPos(Node guide, Vec center);   // shows the hand at this point in world space
  void SetPos(GuideStep step, Vec pos);  // moves the hand of WhiteSwipeFingerGuide; ignores other steps
  Node GuideOf(GuideStep step);          // creates the hand, hidden, at the first call; empty if the step is invalid
  Ref<GuideHand> WipingHand() const;     // the hand that swipes from side to side; empty if it was never shown

 private:
  Node template_ = Child("Guide");
  std::vector<std::pair<GuideStep, Node>> guides_;
};

class DragGuideView : public View {  // a picture of a joystick under the finger
 public:
  void SetCiclePos(Vec pos);             // centre of the joystick, from the lower left corner of the screen
  void SetCicleGameAction(bool action);  // shows or hides the joystick
  // Position of the knob, from the joystick's centre; limited to the edge of the inner circle.
  void setCicleWhitePos(Vec pos);
};

class GraffitiGesture : public View {  // a hand that rubs to and fro
 public:
  void Show() override;
};

#endif
