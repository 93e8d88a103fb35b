// The player repairs a broken eyeshadow palette with five colours and a cat's ears: cleans it and presses new
// eyeshadow.
#ifndef LEVELS_MAKEUP_FIXEYESHADOWPALETTECATBYSTEP_CAT_PALETTE_H
#define LEVELS_MAKEUP_FIXEYESHADOWPALETTECATBYSTEP_CAT_PALETTE_H

#include "levels/makeup/palette_repair.h"

// Each tool comes in when it is needed.
class FixEyeshadowPaletteCatByStep : public PaletteRepair {
 public:
  FixEyeshadowPaletteCatByStep();
  Sequence Play() override;

 protected:
  Sequence PutBottlesAway();
  Sequence ShovelOffResidue(Seconds after = 0s);
  Sequence SqueezeCleanser();
  void MeltPaste();
  Sequence RemakeFromBottles();

  Ref<PaletteTool> shovel_ = Child("Shovel");

 private:
  Sequence LetFall(Node block) override;
  Sequence Shovel(Node patch, Color, Seconds after);

  Node bottles_ = Child("Bottles"), paste_ = Child("Paste"), pasteOutline_ = Child("PasteOutline");
  Ref<Particles> crumbs_ = Child("Crumbs");
};

#endif
