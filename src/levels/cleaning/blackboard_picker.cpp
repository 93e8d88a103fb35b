#include "levels/cleaning/blackboard_picker.h"

#include "foundation/other_helper.h"

ClearBlackBoardDragScript::ClearBlackBoardDragScript() {
  takesInPassing = true;
  lift = Lift::AboveFinger;
  slides = {"书"};  // books stay on their shelf
}

void ClearBlackBoardDragScript::TranslateScreen(Vec pixels) {
  Vec wanted = MainCamera()->ToScreen(object.Position()) + pixels;
  object.SetPosition(MainCamera()->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(wanted)));
}
COMPONENT(ClearBlackBoardDragScript);
