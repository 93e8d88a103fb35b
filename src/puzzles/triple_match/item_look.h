// How a kind of toy is shown: in the pile, in its slot and on its card.
#ifndef PUZZLES_TRIPLE_MATCH_ITEM_LOOK_H
#define PUZZLES_TRIPLE_MATCH_ITEM_LOOK_H

#include "data/game_data.h"
#include "engine/toy.h"

namespace TripleMatch {

using namespace engine;

// Toys are equally bulky in the pile and equally long elsewhere, unless the table of looks says more.
struct ItemLook {
  explicit ItemLook(Ref<Toy>);  // one that has a shape

  Vec size{1, 1, 1};       // in the pile
  Vec endSize{1, 1, 1};    // at which it fills a square of one unit
  Vec endRot{-10, 20, 0};  // then, as the player sees it
};

// ---- Of a row of the table of items
std::string PortraitOf(const CsvRow&);  // the toy on its card
std::string SkinOf(const CsvRow&);      // the path of a picture; "": it has none
Color DyeOf(const CsvRow&);             // toys have no textures, so a skin dyes them with its mean colour

}  // namespace TripleMatch
#endif
