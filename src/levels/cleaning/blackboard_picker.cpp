#include "levels/cleaning/blackboard_picker.h"

ClearBlackBoardDragScript::ClearBlackBoardDragScript() {
  takesInPassing = true;
  lift = Lift::AboveFinger;
  onlySideways = {"书"};  // books stay on their shelf
}
COMPONENT(ClearBlackBoardDragScript);
