/*
 * Small operations on the parts of a screw board, most of which work on the bar's first child, the
 * node with its image and collider.
 */
#include "stock/puzzles/screw_parts.h"

#include "puzzles/screw/base_level.h"

namespace ScrewPuzzle {

void ShowAd(Ref<Hole> hole) { hole.GetInParents<BaseLevel>()->CreatePart("AdSign", hole); }
void TempHideSelf(Ref<Screw> screw, bool isHidden) { screw.SetAlpha(isHidden ? 0 : 1); }
void ChangeSprite(Ref<Bar> bar, std::string_view path) { bar.Child(0).SetSprite(path); }

template <class Shape> static Ref<Shape> NewCollider(Ref<Bar> bar) {
  const Node plank = bar.Child(0);
  // The old collider goes first, so that the plank doesn't keep both shapes.
  if (Ref<Collider> old = plank.Get<Collider>()) old.Remove();
  bar.SetScale(1);
  return plank.Add<Shape>();
}
void ChangePolyCollider(Ref<Bar> bar, std::vector<Vec> path) {
  NewCollider<PolygonCollider>(bar)->SetCorners(std::move(path));
}
void ChangeCicleCollider(Ref<Bar> bar) { NewCollider<CircleCollider>(bar); }

void AddTorque(Ref<Bar> bar) {
  const Vec away(bar.Position().x, bar.Position().y);
  // The impulse has length 25 at any distance: a bar at (3, 4) gets (15, 20). A bar at the origin
  // has no direction, and dividing by its length of 0 must be avoided.
  if (away != Vec()) bar->body->AddImpulse(away * (25 / Length(away)));
}

float CheckRangeRadius(Node part) { return part.All<Collider>().at(0)->Bounds().width / 2; }

Node FindDeepChildByName(Node parent, std::string_view childName) {
  // Goes depth first, so a match inside an earlier child wins over a later direct child.
  for (Node child : parent.Children())
    if (Node found = child.Name() == childName ? child : FindDeepChildByName(child, childName)) return found;
  return {};
}

}  // namespace ScrewPuzzle
