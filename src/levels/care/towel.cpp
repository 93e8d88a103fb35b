#include "levels/care/towel.h"

#include "levels/toolkit/props/contact_set.h"

Sequence TowelToolDragScript::WipeAll(Node group) {
  auto feel = [this] { object.Add<ContactSet>()->SetEnabled(IsHeld()); };
  SetTouchDownAndTouchUpCallback({this, feel}, {this, feel});
  feel();
  Lasting current = MakeCurrent();
  co_await object.Add<ContactSet>()->MeetAll(group.Children(), {this, &TowelToolDragScript::Wipe});
}

void TowelToolDragScript::Wipe(Node spot) {
  currentCount++;
  if (auto wiped = spot.Get<WipedSpot>()) wiped->BeWiped();
  else spot.Hide();
}
COMPONENT(TowelToolDragScript);
