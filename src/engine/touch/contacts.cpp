#include "engine/touch/contacts.h"

#include <map>

#include "engine/bodies/bodies.h"
#include "engine/objects/component_state.h"
#include "engine/space/space.h"
#include "engine/touch/colliders.h"
#include "engine/touch/outline.h"

namespace engine::inside {

namespace {

// A contact to report to the components on the node of `mine`, and on the node of its body.
struct Contact {
  Collider *mine, *other;
  bool wasTold = false, isOver = false;
};
// Creation numbers of the two colliders, which make the order of reports deterministic
using Key = std::pair<std::uint32_t, std::uint32_t>;
std::map<Key, Contact> contacts;

Object* NodeOf(const Collider& collider) { return ComponentState::Of(&collider).object; }

Object* NearestBodyOfAnyKind(Object* node) {
  Object* flat = NearestBody(node);
  return flat ? flat : NearestBody3D(node);
}

bool IsHeardBy(const Object* node) {
  return node && std::ranges::any_of(node->components,
                                     [](Component* component) { return ComponentState::Of(component).hearsContacts; });
}
bool IsHeard(const Collider& collider) {
  Object* node = NodeOf(collider);
  return IsHeardBy(node) || IsHeardBy(NearestBodyOfAnyKind(node));
}

// Whether the node or one of its parents is being destroyed. Contacts are no longer reported to such a node.
bool IsGoing(const Object* node) {
  while (node && !node->isDying) node = node->parent;
  return node;
}

void Tell(Object& node, Ref<Collider> other, void (ComponentState::*what)(Ref<Collider>) const, auto isOver) {
  for (size_t i = 0; i < node.components.size(); i++) {
    const ComponentState& state = ComponentState::Of(node.components[i]);
    if (!state.hearsContacts || !state.hasBegun || !state.component->IsEnabled()) continue;
    if (IsGoing(&node) || isOver()) return;
    Guard([&] { (state.*what)(other); });
  }
}

void Tell(Contact contact, void (ComponentState::*what)(Ref<Collider>) const, auto isOver) {
  Object *node = NodeOf(*contact.mine), *withBody = NearestBodyOfAnyKind(node);
  Ref<Collider> other = contact.other;
  Tell(*node, other, what, isOver);
  if (withBody && withBody != node) Tell(*withBody, other, what, isOver);
}

void TellLeft(Key key) {
  Contact contact = contacts.extract(key).mapped();
  if (contact.wasTold) Tell(contact, &ComponentState::WhenParted, [] { return false; });
}

// ---- Finding contacts

struct Candidate {
  Collider* collider;
  Rect bounds;
  bool isHeard;
};
std::vector<Candidate> candidates;

void Meet(Collider* mine, Collider* other) {
  Contact& contact =
      contacts.try_emplace({ComponentState::NumberOf(mine), ComponentState::NumberOf(other)}, mine, other)
          .first->second;
  contact.isOver = false;
}

void MeetAll(const std::vector<std::pair<Collider*, Collider*>>& meetings) {
  for (auto [one, other] : meetings) {
    if (IsHeard(*one)) Meet(one, other);
    if (IsHeard(*other)) Meet(other, one);
  }
}

bool CanMeet(const Collider& one, const Collider& other) {
  Object *a = NodeOf(one), *b = NodeOf(other), *body = NearestBody(a);
  return a != b && a->isOnScreen == b->isOnScreen && !(body && body == NearestBody(b)) && !IgnoreEachOther(*a, *b);
}

// Sorts the colliders by their left edges, so that each is only compared with those that begin before its right edge.
void FindContacts() {
  for (Candidate& candidate : candidates) candidate.bounds = candidate.collider->Bounds();
  std::ranges::sort(candidates, {}, [](const Candidate& candidate) { return candidate.bounds.x; });
  for (size_t i = 0; i < candidates.size(); i++) {
    const Candidate& a = candidates[i];
    for (size_t j = i + 1; j < candidates.size() && candidates[j].bounds.x <= a.bounds.x + a.bounds.width; j++) {
      const Candidate& b = candidates[j];
      if (!a.isHeard && !b.isHeard) continue;
      if (a.bounds.y > b.bounds.y + b.bounds.height || b.bounds.y > a.bounds.y + a.bounds.height) continue;
      if (!CanMeet(*a.collider, *b.collider) || AreReportedByBox2D(*a.collider, *b.collider)) continue;
      if (!Touch(a.collider->WorldShape(), b.collider->WorldShape())) continue;
      if (a.isHeard) Meet(a.collider, b.collider);
      if (b.isHeard) Meet(b.collider, a.collider);
    }
  }
  MeetAll(TouchingPairs());
}

}  // namespace

void HearContacts(Component& component) {
  ComponentState::Of(&component).hearsContacts = true;
  contactListeners++;
}

void StepContacts() {
  if (contactListeners == 0) return;
  candidates.clear();
  bool isAnyHeard = false;
  for (Collider* collider : colliders) {
    if (!IsFelt(*collider)) continue;
    candidates.push_back({collider, {}, IsHeard(*collider)});
    isAnyHeard |= candidates.back().isHeard;
  }
  for (auto& [key, contact] : contacts) contact.isOver = true;
  if (isAnyHeard) FindContacts();
  MeetAll(TouchingPairs3D(IsHeard));

  Key key;  // not an iterator, as the handlers may remove any contact
  for (auto next = contacts.begin(); next != contacts.end(); next = contacts.upper_bound(key)) {
    key = next->first;
    if (next->second.isOver) {
      TellLeft(key);
    } else {
      bool isOld = std::exchange(next->second.wasTold, true);
      Tell(next->second, isOld ? &ComponentState::WhileMet : &ComponentState::WhenMet,
           [=] { return !contacts.contains(key); });
    }
  }
}

void EndContacts(const Collider& collider) {
  std::vector<Key> keys;
  std::uint32_t number = ComponentState::NumberOf(&collider);
  for (auto& [key, contact] : contacts)
    if (key.first == number || key.second == number) keys.push_back(key);
  for (Key key : keys)
    if (contacts.contains(key)) TellLeft(key);
}

}  // namespace engine::inside
