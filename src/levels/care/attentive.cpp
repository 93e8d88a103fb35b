#include "levels/care/attentive.h"

constexpr int feelings = 4;  // animation track

void Attentive::Enjoy() {
  if (!leaning_.IsRunning()) leaning_ = LeanIn();
}

Sequence Attentive::LeanIn() {
  Ref<Puppet> puppet = object.Get<Puppet>();
  co_await puppet->PlayOver(feelings, "enjoys");
  puppet->Clear(feelings);
  co_await 0.8s;  // the animal watches the hand for a while, before Enjoy has an effect again
}
COMPONENT(Attentive);
