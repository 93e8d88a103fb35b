// The picture of the backpack: seven cushions in a row, and the sparks above them.
#ifndef PUZZLES_TRIPLE_MATCH_TRAY_H
#define PUZZLES_TRIPLE_MATCH_TRAY_H

#include <map>
#include <span>

#include "engine/engine.h"

namespace TripleMatch {

// One way of a bounce: towards the player by so much, for a toy and for its cushion
struct Dip {
  float toy, cushion;
  Seconds time;
  Ease ease = {};
};

class Tray : public Component {
 public:
  Vec PlaceOf(int slot) const;  // of a toy that stands there
  void Lift(float way);         // up the screen, from where it is drawn
  bool IsUnder(Vec screenPoint) const;

  void Bounce(int slot, std::span<const Dip>);
  void ShowShadow(int slot, bool isShown);
  void Warn(bool isOn);  // the last cushion blushes

  Ref<Particles> CreateTrail();
  void ShowMergeParticle(Vec place);
  Sequence Sweep(Callback<int> passed);  // a broom goes from the first slot to the last

 private:
  Node Cushion(int slot) const { return slots_.Child(slot).Child("Cushion"); }

  Node slots_ = Child("Slots"), tray_ = Child("Tray"), broom_ = Child("Broom"), air_ = Child("Air");
  Node trail_ = Child("Trail"), puff_ = Child("Puff");
  float trayHome_ = tray_.LocalPosition().y;
  std::map<int, Tween> bounces_;
  Tween warning_;
};

}  // namespace TripleMatch
#endif
