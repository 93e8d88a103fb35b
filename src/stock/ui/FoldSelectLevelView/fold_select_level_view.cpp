// The testers' level picker for paper fold, with an entry for each level number.
#include "ui/level_picker.h"

namespace {

struct FoldSelectLevelView : LevelPicker {};
COMPONENT(FoldSelectLevelView);

}  // namespace
