// The testers' level picker for the tap-away puzzle and the water sort. It stays open while the level is played.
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
