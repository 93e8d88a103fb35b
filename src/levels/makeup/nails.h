// The hand in a nail salon.
#ifndef LEVELS_MAKEUP_NAILS_H
#define LEVELS_MAKEUP_NAILS_H

#include "levels/toolkit/rub/rubbed_layer.h"

// clang-format off
enum class NailSalonStep {
  None, RemoveDirty, TrimNail, Manicure, BuffNail, NailWithGlue, PatchNail, ColorPolish, GoldPolish, TopPolish
};  // Manicure is the filing
// clang-format on

// On a group of five nails, from the thumb on. The parts of each are its layers: "Dirt", "Glue", "Red".
class Nails : public Component {
 public:
  void Start(NailSalonStep);  // only the layers of this step are seen
  NailSalonStep Step() const { return curStep_; }

  std::vector<Node> All(std::string_view layer) const;  // that of each finger
  void ShowNails(std::string_view layer, bool areShown = true) const;

  // Until every nail has got so far, or further. One with no more left than `silent` makes no sound.
  Sequence RubbedOff(std::string layer, float left, float silent = 0);
  Sequence PaintedIn(std::string_view layer, float share, Ref<Tool> brush);

  // A drop for the first bare nail under the nozzle. True once all have theirs.
  bool CheckGlue(Vec nozzle);

 private:
  Rubbing OnAllFingers(std::string_view layer, Ref<Tool> with = {}) const;

  NailSalonStep curStep_ = NailSalonStep::None;
};

// The first of them that the point is on. Each counts so many times as large as its picture, and then some more.
Node NailAt(Vec point, const std::vector<Node>& nails, float times = 1, Vec more = {});

#endif
