// Screens that show the player what to do with a finger. They take no touches.
#ifndef UI_FINGER_GUIDES_H
#define UI_FINGER_GUIDES_H

#include "game/view.h"
#include "ui/widgets/guide_hand.h"

class FixFingerGuide : public View {  // fingers that show what to do. Each stays until the screen closes
 public:
  void Init(const ViewArguments& data) override;  // it may be given its first step, as an optional GuideStep
  void UpdateFixFingerGuide(GuideStep step);
  void UpdateFixFingerGuide(GuideStep step, Vec center);  // at that point, where the step takes one
  void SetPos(Node guide, Vec center);                    // shown, at that point of the world
  void SetPos(GuideStep step, Vec pos);                   // only the place of the white swipe
  Node GuideOf(GuideStep step);                           // hidden until it is asked for; nothing if that is no step
  Ref<GuideHand> WipingHand() const;                      // to and fro in the middle, unless it is led elsewhere

 private:
  Node template_ = Child("Guide");
  std::vector<std::pair<GuideStep, Node>> guides_;
};

class DragGuideView : public View {  // a joystick under the finger, wherever that goes down
 public:
  void SetCiclePos(Vec pos);             // from the lower left corner of the screen
  void SetCicleGameAction(bool action);  // shown, or not
  void setCicleWhitePos(Vec pos);        // of the knob, from the middle, as far as the circle reaches
};

class GraffitiGesture : public View {  // a hand that rubs to and fro
 public:
  void Show() override;
};

#endif
