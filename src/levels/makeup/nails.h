// The nails in a nail salon, with their layers of dirt, glue and polish.
#ifndef LEVELS_MAKEUP_NAILS_H
#define LEVELS_MAKEUP_NAILS_H

#include "levels/toolkit/rub/rubbed_layer.h"

// clang-format off
enum class NailSalonStep {
  None, RemoveDirty, TrimNail, Manicure, BuffNail, NailWithGlue, PatchNail, ColorPolish, GoldPolish, TopPolish
};  // Manicure is the step of filing
// clang-format on

// Attach it to a group of five nails, the thumb's first. The children of each nail are its layers, such as "Dirt",
// "Glue" and "Red".
class Nails : public Component {
 public:
  void Start(NailSalonStep);  // shows only the layers of this step
  NailSalonStep Step() const { return curStep_; }

  std::vector<Node> All(std::string_view layer) const;  // this layer of each nail
  void ShowNails(std::string_view layer, bool areShown = true) const;

  // Both functions end when every nail is done: at most the fraction `left` of the layer remains, or at least
  // `fraction` is painted. Nails with no more than `silent` left make no sound.
  Sequence RubbedOff(std::string layer, float left, float silent = 0);
  Sequence PaintedIn(std::string_view layer, float fraction, Ref<Tool> brush);

  // Puts a drop of glue on the first bare nail under the nozzle. Returns whether all nails have a drop.
  bool CheckGlue(Vec nozzle);

 private:
  Rubbing OnAllFingers(std::string_view layer, Ref<Tool> with = {}) const;

  NailSalonStep curStep_ = NailSalonStep::None;
};

// Returns the first nail that contains the point. The area of a nail is its image size, multiplied by `times`, plus
// `more`.
Node NailAt(Vec point, const std::vector<Node>& nails, float times = 1, Vec more = {});

#endif
