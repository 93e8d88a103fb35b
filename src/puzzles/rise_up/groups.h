// The groups of obstacles from which courses are built, as RiseUpGroups.json describes them.
#ifndef PUZZLES_RISE_UP_GROUPS_H
#define PUZZLES_RISE_UP_GROUPS_H

#include <map>

#include "puzzles/rise_up/block_collider.h"

namespace RiseUp {

struct Heap {
  Vec at;                         // centre of the lowest row
  std::vector<std::string> rows;  // from top to bottom; a letter for each obstacle, a space for a gap
  Vec step{1, 1};                 // distance between columns, and between rows
  float angle = 0;                // rotation of each obstacle, in degrees
  bool isMirrored = false;        // there is a mirrored copy on the other side
  std::optional<Throw> thrown;
  RECORD(at, rows, step, angle, isMirrored, thrown)
};

struct Groups {
  std::map<std::string, std::string> letters;       // the obstacle that each letter stands for
  std::map<std::string, std::vector<Heap>> groups;  // by id
  RECORD(letters, groups)

  static Groups Load();

  // Fills the group with copies of obstacles, which are children of `nodes`. Those with the tag "Fixed" become
  // scenery, those with "Pinned" rotate about a peg.
  void Fill(Node group, const std::string& id, Node nodes) const;
};

}  // namespace RiseUp
#endif
