#include "puzzles/rise_up/groups.h"

#include "engine/assets/package.h"
#include "foundation/res_manager.h"

namespace RiseUp {

namespace {

constexpr char file[] = "RiseUpGroups.json";

// `side` is -1 in the mirror.
void Put(Node group, Node original, Vec place, const Heap& heap, float side) {
  const Node scenery = group.Child("other");
  const Node thing = (original.Tag() == "Fixed" ? scenery : group.Child("blocks")).CreateCopy(original);
  thing.SetPosition(group.ToWorld({place.x * side, place.y}));
  thing.SetAngles({.z = heap.angle * side});
  if (std::optional<Throw> how = heap.thrown) {
    how->forceDirection.x *= side;
    how->torqueAmount *= side;
    thing.Add<BlockColliderScript>()->SetThrow(*how);
  }
  if (original.Tag() != "Pinned") return;
  const Node peg = scenery.CreateCopy(original.Parent().Child("Peg"));
  peg.SetPosition(thing.Position());
  thing.Add<Hinge>()->Connect(peg.Add<Body>());
}

}  // namespace

Groups Groups::Load() {
  Groups all;
  std::string message;
  if (auto json = Json::Parse(inside::ReadText(file), file, message, Json::Comments::Allowed)) FromJson(*json, all);
  else LogError(message);
  return all;
}

void Groups::Fill(Node group, const std::string& id, Node things) const {
  if (!groups.contains(id)) return ResManager::LogMissing("defendBallon_level" + id);  // that sky stays clear
  for (const Heap& heap : groups.at(id))
    for (float above = float(heap.rows.size()) - 1; const std::string& row : heap.rows) {
      for (float aside = (1 - float(row.size())) / 2; char letter : row) {
        const Vec place = heap.at + Vec(aside++ * heap.step.x, above * heap.step.y);
        if (letter == ' ') continue;
        const Node original = things.Child(letters.at({letter}));
        Put(group, original, place, heap, 1);
        if (heap.isMirrored) Put(group, original, place, heap, -1);
      }
      above--;
    }
}

}  // namespace RiseUp
