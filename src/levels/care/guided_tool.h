// A tool that is led to one marked point after another. Each way is a row of the level's table.
#ifndef LEVELS_CARE_GUIDED_TOOL_H
#define LEVELS_CARE_GUIDED_TOOL_H

#include "levels/toolkit/carry/tool_presets.h"

// Its places are seen from the tool's parent.
struct GuidedDrag {
  Vec from;             // where it waits for the player
  Vec aim;              // as soon as it is near this,
  Vec place;            // it slides here
  float turn = 0;       // in degrees, all the way
  float marker = 0.35;  // the scale of the dotted circle around the aim; 0: none
  float maxDistance = 0.2;
};

struct Guiding {
  bool fliesIn = true;     // from the side that `away` is on; else it is there at once
  bool showsHand = false;  // until the player touches the screen
  Callback<> onEntered;
};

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

// Dotted lines, as long as they are kept
Lasting ShowMarker(Node on, Vec place, float scale);  // a circle: at the scale 1 it is 0.6 across
Lasting ShowOutline(Node on, Rect area);

#endif
