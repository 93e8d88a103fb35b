// Screens that show the player what to do with a finger. They take no touches.
#ifndef UI_FINGER_GUIDES_H
#define UI_FINGER_GUIDES_H

#include "game/view.h"

class FixFingerGuide : public View {  // a finger that shows what to do, one thing at a time
 public:
  void Init(const Values& data) override;  // it may be given its first step, as an optional GuideStep
  void UpdateFixFingerGuide(GuideStep step);
  void UpdateFixFingerGuide(GuideStep step, Vec center);  // at that point, where the step takes one
  void SetPos(GuideStep step, Vec pos);                   // only the place of the white swipe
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
