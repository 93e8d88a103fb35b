#include "levels/cleaning/blackboard_picker.h"

ClearBlackBoardDragScript::ClearBlackBoardDragScript() {
  takesInPassing = true;
  lift = Lift::AboveFinger;
  onlySideways = {"书"};  // books can only slide along their shelf
}
COMPONENT(ClearBlackBoardDragScript);
