// Base class of levels in which a broken eyeshadow palette is repaired. It has all steps; each level calls them in its
// own order.
#ifndef LEVELS_MAKEUP_PALETTE_REPAIR_H
#define LEVELS_MAKEUP_PALETTE_REPAIR_H

#include "levels/makeup/object_drag.h"
#include "levels/makeup/palette_tool.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/rub/rubbed_layer.h"

class PaletteRepair : public BaseController {
 protected:
  struct Table {
    float middle;  // x at which the case appears in the middle of the screen
    Seconds caseLeaves;
    Vec pansWait;  // where the pans wait to be filled
    bool stampReturns;
    bool glueIsSqueezed;
  };
  explicit PaletteRepair(Table);

  // All nodes of one colour. The player collects the blocks in a vessel, crushes them in a bowl and pours them into a
  // pan.
  struct Shade {
    Node slot, vessel, bowl, pan;
    std::vector<Node> blocks;
  };

  // ---- Cleaning. The level brings each tool in before its step, and sends it away afterwards.
  Sequence ClipBlocks();
  virtual Sequence LetFall(Node block) = 0;  // drops the block into the vessel, which is already the block's parent
  Sequence BrushOffPowder(Seconds after = 0s);
  Sequence ScrubToFoam();
  Sequence WipeOffFoam();
  Sequence ScrubAndDry();  // ScrubToFoam and WipeOffFoam; also brings their tools in and sends them away
  Sequence PushCaseAside();

  // ---- Making new eyeshadow, from the blocks in their bowls to the end of the level
  Sequence Remake();

  enum class Mark { Up, Down };
  Awaitable Tick(Mark);
  static void SlideIn(Node, Vec place);

  std::vector<Shade> shades_;
  Node case_ = Child("Case"), water_ = Child("Water"), bowls_ = Child("Bowls");
  Ref<PaletteTool> tweezers_ = Child("Tweezers"), brush_ = Child("PowderBrush"), cleanser_ = Child("Cleanser"),
                   toothbrush_ = Child("Toothbrush"), towel_ = Child("Towel");

 private:
  Answer<Node> Reached(Ref<PaletteTool>, Node part, std::function<Node(bool isLetGo)> findIt);
  Sequence Gather(Node block, Shade);
  void ShutTweezers(bool isShut);
  Sequence CrushBlocks();
  Sequence Crush(Shade);
  Sequence PourIntoPans();
  Sequence Pour(Shade);
  Sequence StampPans();
  Sequence NoteNextImprint(std::vector<Node> left);
  Sequence PressStamp(Node imprint);
  Sequence GlueSlots();
  Sequence SetPansIn();
  Sequence ShowOff();
  void PutInHand(Node Shade::* node);
  Answer<Shade> Brought(Node Shade::* node, Node Shade::* place, float near, Callback<Node> missed);

  Table table_;
  Node blocks_ = Child("Blocks"), pans_ = Child("Pans");
  Ref<RubbedLayer> foam_ = Child("Foam");
  Ref<PaletteTool> knife_ = Child("Knife"), stamp_ = Child("Stamp"), glue_ = Child("Glue");
  Ref<Marks> marks_ = Child("Marks");
  Ref<FixESPToolDragScript> hand_ = object.Add<FixESPToolDragScript>();
  Node nextImprint_;   // where the player has dragged the stamp while it was pressing
  int topOrder_ = 15;  // draws the node that was picked up last in front
};

#endif
