#include "engine/touch/contacts.h"

#include <map>

#include "engine/objects/life.h"
#include "engine/touch/colliders.h"
#include "engine/touch/outline.h"

namespace engine::inside {

namespace {

// One collider has met another, and somebody on its thing hears of it.
struct Contact {
  Collider *mine, *other;
  bool wasTold = false, isOver = false;
};
using Key = std::pair<std::uint32_t, std::uint32_t>;  // numbers of the two, so in order of their creation
std::map<Key, Contact> contacts;

bool IsHeard(const Collider& collider) {
  return std::ranges::any_of(Life::Of(&collider).object->components,
                             [](Component* component) { return Life::Of(component).hearsContacts; });
}

// What goes hears nothing more of those that stay.
bool IsGoing(const Object* thing) {
  while (thing && !thing->isDying) thing = thing->parent;
  return thing;
}

void Tell(Contact contact, void (Life::*what)(Ref<Collider>) const, auto isOver) {
  Object& thing = *Life::Of(contact.mine).object;
  Ref<Collider> other = contact.other;
  for (size_t i = 0; i < thing.components.size(); i++) {
    const Life& life = Life::Of(thing.components[i]);
    if (!life.hearsContacts || !life.hasBegun || !life.component->IsEnabled()) continue;
    if (IsGoing(&thing) || isOver()) return;
    Guard([&] { (life.*what)(other); });
  }
}

void TellLeft(Key key) {
  Contact contact = contacts.extract(key).mapped();
  if (contact.wasTold) Tell(contact, &Life::WhenLeft, [] { return false; });
}

// ---- Who touches whom

struct Candidate {
  Collider* collider;
  Rect bounds;
  bool isHeard;
};
std::vector<Candidate> candidates;

void Meet(Collider* mine, Collider* other) {
  Contact& contact = contacts.try_emplace({Life::NumberOf(mine), Life::NumberOf(other)}, mine, other).first->second;
  contact.isOver = false;
}

// From left to right, each is compared with those that begin before it ends.
void FindContacts() {
  for (Candidate& candidate : candidates) candidate.bounds = candidate.collider->Bounds();
  std::ranges::sort(candidates, {}, [](const Candidate& candidate) { return candidate.bounds.x; });
  for (size_t i = 0; i < candidates.size(); i++) {
    const Candidate& a = candidates[i];
    for (size_t j = i + 1; j < candidates.size() && candidates[j].bounds.x <= a.bounds.x + a.bounds.width; j++) {
      const Candidate& b = candidates[j];
      if (!a.isHeard && !b.isHeard) continue;
      if (a.bounds.y > b.bounds.y + b.bounds.height || b.bounds.y > a.bounds.y + a.bounds.height) continue;
      if (a.collider->object == b.collider->object || IsOnScreen(*a.collider) != IsOnScreen(*b.collider)) continue;
      if (!Touch(a.collider->WorldShape(), b.collider->WorldShape())) continue;
      if (a.isHeard) Meet(a.collider, b.collider);
      if (b.isHeard) Meet(b.collider, a.collider);
    }
  }
}

}  // namespace

void HearContacts(Component& component) { Life::Of(&component).hearsContacts = true; }

void StepContacts() {
  candidates.clear();
  bool isAnyHeard = false;
  for (Collider* collider : colliders) {
    if (!IsFelt(*collider)) continue;
    candidates.push_back({collider, {}, IsHeard(*collider)});
    isAnyHeard |= candidates.back().isHeard;
  }
  for (auto& [key, contact] : contacts) contact.isOver = true;
  if (isAnyHeard) FindContacts();

  Key key;  // those who are told may end any of them
  for (auto next = contacts.begin(); next != contacts.end(); next = contacts.upper_bound(key)) {
    key = next->first;
    if (next->second.isOver) {
      TellLeft(key);
    } else {
      bool isOld = std::exchange(next->second.wasTold, true);
      Tell(next->second, isOld ? &Life::WhileMet : &Life::WhenMet, [=] { return !contacts.contains(key); });
    }
  }
}

void EndContacts(const Collider& collider) {
  std::vector<Key> keys;
  std::uint32_t number = Life::NumberOf(&collider);
  for (auto& [key, contact] : contacts)
    if (key.first == number || key.second == number) keys.push_back(key);
  for (Key key : keys)
    if (contacts.contains(key)) TellLeft(key);
}

}  // namespace engine::inside
