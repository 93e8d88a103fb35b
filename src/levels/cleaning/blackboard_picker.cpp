#include "levels/cleaning/blackboard_picker.h"

ClearBlackBoardDragScript::ClearBlackBoardDragScript() {
  takesInPassing = true;
  lift = Lift::AboveFinger;
  onlySideways = {"书"};  // books lie in a pile, and only slide sideways
}
COMPONENT(ClearBlackBoardDragScript);
