// A hand that rubs to and fro.
#include "ui/finger_guides.h"
#include "ui/widgets/guide_hand.h"

void GraffitiGesture::Show() {
  object.Child("Guide").Add<GuideHand>()->Move({{-170, 130}, {170, 90}, {-170, 10}, {170, -40}, {-170, -110}}, 1.6s);
}
COMPONENT(GraffitiGesture);
