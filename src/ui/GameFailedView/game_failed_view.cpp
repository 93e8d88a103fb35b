// The usual screen after a lost level. Some levels have their own.
#include "ui/failed_view.h"

namespace {

struct GameFailedView : FailedView {
  GameFailedView() : FailedView(1s) {}
};
COMPONENT(GameFailedView);

}  // namespace
