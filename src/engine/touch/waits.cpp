#include "engine/collider.h"
#include "engine/objects/object.h"
#include "engine/run/process.h"
#include "engine/touch/colliders.h"
#include "engine/touch/listeners.h"

namespace engine {

namespace inside {

namespace {

struct TapWait {
  Node within;  // empty: anywhere
  std::shared_ptr<Process> process;
};
std::vector<TapWait> tapWaits;

std::vector<std::shared_ptr<Process>> pinchWaits;

void MakeTouchable(Object& node) {
  if (PictureOf(node).width > 0) node.Handle().Add<BoxCollider>();
  for (size_t i = 0; i < node.children.size(); i++) MakeTouchable(*node.children[i]);
}

// Returns the direct child of `within` that is or contains `node`. If `node` is `within` itself, returns that; if it
// is somewhere else, returns an empty node.
Node PartWithin(Node within, Node node) {
  if (node == within) return within;
  while (node && node.Parent() != within) node = node.Parent();
  return node;
}

bool ArePinching() {
  std::vector<Finger> two = Fingers();
  if (two.size() > 2) std::erase_if(two, &Finger::isResting);
  if (two.size() != 2) return false;
  Vec now = two[0].position - two[1].position, before = now - (two[0].delta - two[1].delta);
  return Length(now) < Length(before);
}

}  // namespace

// If the tap hits several awaited nodes, only the topmost of them counts. Coroutines that await a tap anywhere get
// every tap.
void GiveTap(const Finger& finger) {
  if (tapWaits.empty()) return;
  auto hits = CollidersAt(finger.position);
  Node top = hits.empty() ? Node() : hits[0], hit;
  for (size_t i = 0; i < hits.size() && !hit; i++)
    for (const TapWait& wait : tapWaits)
      if (wait.within != Node() && PartWithin(wait.within, hits[i])) hit = hits[i];

  for (TapWait& wait : std::exchange(tapWaits, {})) {
    bool isAnywhere = wait.within == Node();
    Node part = isAnywhere ? top : PartWithin(wait.within, hit);
    if (isAnywhere || part) wait.process->End(part ? part : Node());
    else tapWaits.push_back(std::move(wait));
  }
}

void GivePinch() {
  if (pinchWaits.empty() || !ArePinching()) return;
  for (const auto& process : std::exchange(pinchWaits, {})) process->End();
}

void EndWaitsForDestroyedNodes() {
  for (size_t i = 0; i < tapWaits.size(); i++)
    if (tapWaits[i].within != Node() && !tapWaits[i].within) std::shared_ptr(tapWaits[i].process)->Stop();
  auto isOver = [](const auto& process) { return !process->IsRunning() || process.use_count() == 1; };
  std::erase_if(tapWaits, [=](const TapWait& wait) { return isOver(wait.process); });
  std::erase_if(pinchWaits, isOver);
}

}  // namespace inside

Answer<Node> Tapped(Node within) {
  if (within != Node()) {
    inside::Object& node = inside::Object::Must(within);
    if (within.All<Collider>().empty()) inside::MakeTouchable(node);
  }
  return Answer<Node>(inside::tapWaits.emplace_back(within, inside::Begin()).process);
}

Sequence Pinched() { return Sequence(inside::pinchWaits.emplace_back(inside::Begin())); }

}  // namespace engine
