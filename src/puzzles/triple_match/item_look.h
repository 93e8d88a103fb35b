// Sizes, rotation and colour of each kind of toy: in the pile, in its slot and on its card.
#ifndef PUZZLES_TRIPLE_MATCH_ITEM_LOOK_H
#define PUZZLES_TRIPLE_MATCH_ITEM_LOOK_H

#include "data/game_data.h"
#include "engine/toy.h"

namespace TripleMatch {

using namespace engine;

// All kinds of toys have about the same volume in the pile, and the same length in slots and on cards. A table may set
// other values for single kinds.
struct ItemLook {
  explicit ItemLook(Ref<Toy>);  // the toy must have a shape

  Vec size{1, 1, 1};       // scale in the pile
  Vec endSize{1, 1, 1};    // scale in a slot: the longest side is one unit
  Vec endRot{-10, 20, 0};  // angles in a slot, relative to the camera
};

// ---- From a row of the table of items
std::string PortraitOf(const CsvRow&);  // name of the toy that is shown on the card
std::string SkinOf(const CsvRow&);      // path of the skin's image, or ""
Color DyeOf(const CsvRow&);             // the skin's mean colour, which tints the toy: toys have no textures

}  // namespace TripleMatch
#endif
