// The drawing of the backpack: seven cushions in a row, and the particles above them.
#ifndef PUZZLES_TRIPLE_MATCH_TRAY_H
#define PUZZLES_TRIPLE_MATCH_TRAY_H

#include <map>
#include <span>

#include "engine/engine.h"

namespace TripleMatch {

// One step of a bounce: how far the toy and its cushion are from their rest positions, towards the player
struct Dip {
  float toy, cushion;
  Seconds time;
  Ease ease = {};
};

class Tray : public Component {
 public:
  Vec PlaceOf(int slot) const;  // world position of a toy in this slot
  void Lift(float way);         // moves the tray up the screen, relative to its drawn position
  bool IsUnder(Vec screenPoint) const;

  void Bounce(int slot, std::span<const Dip>);
  void ShowShadow(int slot, bool isShown);
  void Warn(bool isOn);  // the last cushion pulses in red

  Ref<Particles> CreateTrail();
  void ShowMergeParticle(Vec place);
  // Moves a broom from the first slot to the last, and calls `passed` with each slot.
  Sequence Sweep(Callback<int> passed);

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
