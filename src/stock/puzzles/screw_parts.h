// For whoever builds a screw board: its parts get other pictures, shapes and signs, are pushed, and are measured.
#ifndef STOCK_PUZZLES_SCREW_PARTS_H
#define STOCK_PUZZLES_SCREW_PARTS_H

#include "puzzles/screw/screw.h"

namespace ScrewPuzzle {

void ShowAd(Ref<Hole>);
void TempHideSelf(Ref<Screw>, bool isHidden);
void ChangeSprite(Ref<Bar>, std::string_view path);
void ChangePolyCollider(Ref<Bar>, std::vector<Vec> path = {});  // none: the outline of its picture
void ChangeCicleCollider(Ref<Bar>);
void AddTorque(Ref<Bar>);           // pushes it away from the middle
float CheckRangeRadius(Node part);  // of a screw, a key or a star

Node FindDeepChildByName(Node parent, std::string_view childName);  // nothing, if there is none

}  // namespace ScrewPuzzle
#endif
