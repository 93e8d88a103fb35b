// The picker of the tap-away and the water sort stays above the board while that is played.
#include "game/game_controller.h"
#include "ui/level_picker.h"

namespace {

struct TapToUnlockSelectLevelView : LevelPicker {
  void Init(const ViewArguments& data) override {
    LevelPicker::Init(data);
    object.Child("Close").Get<Button>()->OnClick([] { GameController::BackLevelListView(); });
  }
};
COMPONENT(TapToUnlockSelectLevelView);

}  // namespace
