// Draws a joystick under the finger. The level itself handles the touches.
#include "ui/finger_guides.h"

void DragGuideView::SetCiclePos(Vec pos) {
  const Rect canvas = Canvas();
  object.Child("Circle").SetLocalPosition(pos + Vec(canvas.x, canvas.y));
}

void DragGuideView::SetCicleGameAction(bool action) { object.Child("Circle").Show(action); }

void DragGuideView::setCicleWhitePos(Vec pos) {
  constexpr float reach = 190;
  object.Child("Knob").SetLocalPosition(pos * std::min(1.f, reach / std::max(Length(pos), 1e-5f)));
}
COMPONENT(DragGuideView);
