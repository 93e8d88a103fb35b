// A joystick under the finger. It only shows: the level follows the finger.
#include "ui/finger_guides.h"

void DragGuideView::SetCiclePos(Vec pos) {
  Rect screen = Screen();
  object.Child("Circle").SetLocalPosition(pos - Vec(2436 * screen.width / screen.height, 2436) * 0.5f);
}

void DragGuideView::SetCicleGameAction(bool action) { object.Child("Circle").Show(action); }

void DragGuideView::setCicleWhitePos(Vec pos) {
  constexpr float reach = 190;
  object.Child("Knob").SetLocalPosition(pos * std::min(1.f, reach / std::max(Length(pos), 1e-5f)));
}
COMPONENT(DragGuideView);
