// The picker of the paper fold lists as many numbers as it is told.
#include "ui/level_picker.h"

namespace {

struct FoldSelectLevelView : LevelPicker {};
COMPONENT(FoldSelectLevelView);

}  // namespace
