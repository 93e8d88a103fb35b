// A tool that the player drags to one marked point after another. Levels list the drags in a table.
#ifndef LEVELS_CARE_GUIDED_TOOL_H
#define LEVELS_CARE_GUIDED_TOOL_H

#include "levels/toolkit/carry/tool_presets.h"

// One drag. Positions are relative to the tool's parent.
struct GuidedDrag {
  Vec from;             // where the tool waits for the player
  Vec aim;              // where the player has to bring the tool
  Vec place;            // where the tool then slides by itself
  float turn = 0;       // the tool's rotation, in degrees
  float marker = 0.35;  // scale of the dotted circle around `aim`; 0: no circle
  float maxDistance = 0.2;
};

struct Guiding {
  bool fliesIn = true;     // the tool flies in from the side of `away`; false: it appears at `from` at once
  bool showsHand = false;  // a hand shows the drag until the player touches the screen
  Callback<> onEntered;
};

// Lead brings the tool in, waits until the player has dragged it to `aim`, and slides it to `place`.
//   co_await swab_->Lead({.from = {0.4, 1.8}, .aim = {0.5, 2.1}, .place = {0.6, 2.2}}, {.showsHand = true});
class GuidedTool : public ToolDragScript {
 public:
  GuidedTool() { away = FromScene("away", Vec(3, 0)); }
  Sequence Lead(GuidedDrag, Guiding = {});

 private:
  Sequence BringToAim();
  void HandleGrab(const Finger&) override;
  void WhenStepped(const Finger&, Vec way) override;
  Vec PlaceOf(const Finger&) const;
  bool IsAtAim(const Finger& finger) const { return Length(PlaceOf(finger) - aim_) < near_; }

  Lasting hand_;
  Vec aim_;
  float near_ = 0;
};

// Dotted lines, visible until the handle is destroyed
Lasting ShowMarker(Node on, Vec place, float scale);  // a circle, 0.6 units wide at scale 1
Lasting ShowOutline(Node on, Rect area);

#endif
