// The groups of obstacles that courses are made of, as RiseUpGroups.json describes them.
#ifndef PUZZLES_RISE_UP_GROUPS_H
#define PUZZLES_RISE_UP_GROUPS_H

#include <map>

#include "puzzles/rise_up/block_collider.h"

namespace RiseUp {

struct Heap {
  Vec at;                         // the middle of its lowest row
  std::vector<std::string> rows;  // from the top, a letter for each thing
  Vec step{1, 1};                 // from letter to letter, and from row to row
  float angle = 0;                // of each thing
  bool isMirrored = false;        // it is there once more, on the other side
  std::optional<Throw> thrown;
  RECORD(at, rows, step, angle, isMirrored, thrown)
};

struct Groups {
  std::map<std::string, std::string> letters;       // the things that they stand for
  std::map<std::string, std::vector<Heap>> groups;  // by their ids
  RECORD(letters, groups)

  static Groups Load();

  // With copies of `things`. Those with the tag "Fixed" become scenery, those with "Pinned" turn about a peg.
  void Fill(Node group, const std::string& id, Node things) const;
};

}  // namespace RiseUp
#endif
