#include "levels/toolkit/props/contacts.h"

#include "engine/body.h"
#include "services/vibration.h"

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
