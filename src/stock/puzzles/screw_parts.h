// For authors of screw boards: changes images and colliders of parts, pushes them, and measures them.
#ifndef STOCK_PUZZLES_SCREW_PARTS_H
#define STOCK_PUZZLES_SCREW_PARTS_H

#include "puzzles/screw/screw.h"

namespace ScrewPuzzle {

void ShowAd(Ref<Hole>);
void TempHideSelf(Ref<Screw>, bool isHidden);
void ChangeSprite(Ref<Bar>, std::string_view path);
// Without a path, the collider follows the image's outline
void ChangePolyCollider(Ref<Bar>, std::vector<Vec> path = {});
void ChangeCicleCollider(Ref<Bar>);
void AddTorque(Ref<Bar>);           // pushes the bar away from the centre
float CheckRangeRadius(Node part);  // radius of a screw, a key or a star

// Searches all descendants; returns an empty node if there is none
Node FindDeepChildByName(Node parent, std::string_view childName);

}  // namespace ScrewPuzzle
#endif
