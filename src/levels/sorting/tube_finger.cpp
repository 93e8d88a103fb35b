#include "levels/sorting/tube_finger.h"

void TubeFinger::PointAt(Vec place) {
  bobbing_.Stop();
  bobbing_ = Bob(place);
}

void TubeFinger::Hide() {
  bobbing_.Stop();
  object.Hide();
}

Sequence TubeFinger::Bob(Vec place) {
  object.SetPosition(place);
  object.Show();
  for (;;) {
    co_await object.MoveTo({.y = place.y + 0.38f}, 0.8s);
    co_await object.MoveTo({.y = place.y}, 0.4s);
  }
}
COMPONENT(TubeFinger);
