#include "levels/sorting/tube_finger.h"

void TubeFinger::PointAt(Node tube) {
  bobbing_.Stop();
  bobbing_ = Bob(tube.Get<Collider>()->Bounds().Centre());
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
