/*
 * Looks for toys that a tap can really reach, and chooses among them by counting kinds. Toys are
 * tried from the highest down, and points on their pictures are tested against colliders, widgets
 * and highlighted toys. NextPicks names kinds, and WhereToPick turns a kind into a point to tap.
 */
#include "play/pile.h"

#include <map>

#include "engine/camera.h"
#include "engine/space.h"
#include "engine/toy.h"
#include "play/stage.h"

namespace play {

namespace {

constexpr float fingertip = 0.12f;                               // radius in world units
constexpr Vec rolls[] = {{0, 20}, {20, 0}, {0, -20}, {-20, 0}};  // how far the finger may roll, in pixels
constexpr int triple = 3, slots = 7;

// A toy that was taken out of the pile has a disabled collider.
bool IsInPile(Node toy) { return toy.Get<Collider>()->IsEnabled(); }

std::vector<Ref<Toy>> ToysFromTop() {
  std::vector<Ref<Toy>> toys = Scene().All<Toy>();
  // IsInPile needs a collider, so toys without one must go here.
  std::erase_if(toys, [](Node toy) { return !toy.Get<Collider>() || !toy.IsShown(); });
  std::ranges::stable_sort(toys, std::greater(), [](Node toy) { return toy.Position().y; });
  return toys;
}

Node ToyAt(Vec point, float radius) {
  for (const Hit& hit : HitsUnder(point, radius))
    if (hit.collider.Get<Toy>()) return hit.collider;
  return {};
}

// A highlighted toy is shown in front of all others, even if it lies deeper in the pile.
bool IsBehindAnother(Vec point, Ref<Toy> toy) {
  return std::ranges::any_of(Scene().All<Toy>(), [=](Ref<Toy> other) {
    return other.Name() == "Held" && other.Parent() != toy && ToySeenAt(point, {other});
  });
}

bool IsFreeAt(Vec point, Ref<Toy> toy) {
  // Both the exact point and the wider fingertip must hit this toy, or a neighbour could get the
  // tap.
  return ToyAt(point, 0) == toy && ToyAt(point, fingertip) == toy && ToySeenAt(point, {toy}) && !WidgetAt(point) &&
         !IsBehindAnother(point, toy);
}

// A point at which a tap hits the toy, if possible even when the finger rolls
std::optional<Vec> WhereItIsFree(Ref<Toy> toy) {
  // Fractions of the toy's size on the screen, beginning with its centre. On a toy 100 pixels
  // wide, the points lie up to 24 pixels to the side.
  constexpr float ways[] = {0, -0.12f, 0.12f, -0.24f, 0.24f};
  std::optional<Vec> free;
  const Rect place = MainCamera()->OnScreen(toy);
  for (float y : ways)
    for (float x : ways) {
      const Vec point = place.Centre() + Vec(place.width * x, place.height * y);
      if (!Screen().Contains(point) || !IsFreeAt(point, toy)) continue;
      // A point that stays free in four directions of rolling is taken at once; otherwise the
      // first free point has to do.
      if (std::ranges::all_of(rolls, [&](Vec roll) { return IsFreeAt(point + roll, toy); })) return point;
      if (!free) free = point;
    }
  return free;
}

}  // namespace

std::vector<Node> Bodies3D() {
  const auto bodies = Scene().All<Body3D>();
  return {bodies.begin(), bodies.end()};
}

std::vector<Vec> PlacesOf(const std::vector<Node>& nodes) {
  std::vector<Vec> places;
  places.reserve(nodes.size());
  for (Node node : nodes)
    if (node) places.push_back(node.Position());
  return places;
}

std::optional<Vec> WhereToPick(const std::string& kind) {
  for (Ref<Toy> toy : ToysFromTop())
    if (toy->Kind() == kind && IsInPile(toy))
      if (auto point = WhereItIsFree(toy)) return point;
  return {};
}

std::vector<std::string> KindsOn(Node cards) {
  std::vector<std::string> kinds;
  // The first toy on a card stands for its kind.
  for (Node card : cards.Children())
    if (auto toys = card.All<Toy>(); !toys.empty() && !TextOf(card).empty()) kinds.push_back(toys[0]->Kind());
  return kinds;
}

std::vector<std::string> NextPicks(const std::vector<std::string>& wanted) {
  struct Seen {
    int taken = 0, free = 0;
  };
  std::map<std::string, Seen> seen;
  // Toys taken out of the pile occupy slots: with five taken, there is room for two.
  int room = slots;
  for (Ref<Toy> toy : ToysFromTop())
    if (!IsInPile(toy)) seen[toy->Kind()].taken++, room--;
    else if (WhereItIsFree(toy)) seen[toy->Kind()].free++;

  std::vector<std::string> best;
  // Compared from left to right: completing a triple beats a wanted kind, and that beats the
  // count, where taken toys weigh double. In a tie, the alphabetically first kind stays.
  std::tuple<bool, bool, int> bestWorth;
  for (const auto& [kind, count] : seen) {
    const int lack = triple - count.taken;
    // The missing toys must be free and must fit into the slots. With one taken and one free, two
    // are missing, so the triple can't be completed and just one toy is proposed.
    const bool completes = lack <= std::min(count.free, room);
    const std::tuple worth(completes, completes && std::ranges::count(wanted, kind), 2 * count.taken + count.free);
    if (count.free == 0 || lack <= 0 || worth <= bestWorth) continue;
    bestWorth = worth;
    best.assign(completes ? lack : 1, kind);
  }
  return best;
}

}  // namespace play
