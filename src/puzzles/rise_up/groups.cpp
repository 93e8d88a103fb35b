/*
 * Turns the rows of letters in a group's heaps into copies of obstacles. Fill works out the place
 * of each letter, and Put makes the copy there, sorts it into scenery or loose blocks by its tag,
 * and adds a launch or a hinge. Put sets the launch on the script before Course calls Init, which
 * depends on it.
 */
#include "puzzles/rise_up/groups.h"

#include "foundation/res_manager.h"

namespace RiseUp {

namespace {

// `side` is 1, or -1 for the mirrored copy.
void Put(Node group, Node original, Vec place, const Heap& heap, float side) {
  const Node scenery = group.Child("other");
  const Node node = (original.Tag() == "Fixed" ? scenery : group.Child("blocks")).CreateCopy(original);
  node.SetPosition(group.ToWorld({place.x * side, place.y}));
  node.SetAngles({.z = heap.angle * side});
  // `how` is a copy, so turning it round for the mirrored side leaves the heap's own launch as it
  // is.
  if (std::optional<Throw> how = heap.thrown) {
    how->forceDirection.x *= side;
    how->torqueAmount *= side;
    node.Add<BlockColliderScript>()->SetThrow(*how);
  }
  if (original.Tag() != "Pinned") return;
  const Node peg = scenery.CreateCopy(original.Parent().Child("Peg"));
  peg.SetPosition(node.Position());
  node.Add<Hinge>()->Connect(peg.Add<Body>());
}

}  // namespace

Groups Groups::Load() {
  Groups all;
  FromJson(ResManager::Load<Json>("RiseUpGroups.json"), all);
  return all;
}

void Groups::Fill(Node group, const std::string& id, Node nodes) const {
  if (!groups.contains(id)) return ResManager::LogMissing("defendBallon_level" + id);  // the group stays empty
  for (const Heap& heap : groups.at(id))
    for (size_t i = 0; i < heap.rows.size(); i++) {
      const std::string& row = heap.rows[i];
      // With 3 rows, the first has above = 2 and the last 0. A row of 4 letters has middle = 1.5,
      // so its columns lie at -1.5, -0.5, 0.5 and 1.5 steps.
      const float above = float(heap.rows.size() - 1 - i), middle = float(row.size() - 1) / 2;
      for (size_t column = 0; column < row.size(); column++) {
        if (row[column] == ' ') continue;
        const Vec place = heap.at + Vec((float(column) - middle) * heap.step.x, above * heap.step.y);
        const Node original = nodes.Child(letters.at({row[column]}));
        Put(group, original, place, heap, 1);
        if (heap.isMirrored) Put(group, original, place, heap, -1);
      }
    }
}

}  // namespace RiseUp
