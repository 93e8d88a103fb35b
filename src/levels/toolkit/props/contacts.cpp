#include "levels/toolkit/props/contacts.h"

#include "engine/body.h"
#include "services/vibration.h"

void SweptTrigger::EveryFrame(Seconds) {
  const Rect bounds = object.Get<Collider>()->Bounds();
  const Vec from = std::exchange(before_, bounds.Centre()), way = before_ - from;
  const float reach = std::min(bounds.width, bounds.height) / 2;
  if (Length(way) <= reach) return;
  for (const Hit& hit : HitsOnWay(from, way, reach)) WhenMet(hit.collider);
}

void MirrorItem::WhenMet(Ref<Collider> other) {
  if (other.Tag() == "Ground" && std::exchange(canPlaySound_, false)) PlaySound("glassfall");
}

void Scissors::WhenMet(Ref<Collider> other) {
  Ref<Body> thing = other.Get<Body>();
  if (!thing || thing->Type() == BodyType::Dynamic) return;
  thing->SetType(BodyType::Dynamic);
  thing->AddImpulse({0, 5});
  Vibration::VibratePeek();
  onCut(thing);
}
COMPONENT(MirrorBallCollision);
COMPONENT(MirrorItem);
COMPONENT(Scissors);
