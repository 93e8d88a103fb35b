// What the player sees when a level is lost, unless it has a screen of its own for that.
#include "ui/failed_view.h"

namespace {

struct GameFailedView : FailedView {
  GameFailedView() : FailedView(1s) {}
};
COMPONENT(GameFailedView);

}  // namespace
