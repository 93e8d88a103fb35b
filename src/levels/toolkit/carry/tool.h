// Tools that lie side by side. One is right at a time: the one that the level waits for.
#ifndef LEVELS_TOOLKIT_CARRY_TOOL_H
#define LEVELS_TOOLKIT_CARRY_TOOL_H

#include "levels/toolkit/carry/drag_tool.h"
#include "levels/toolkit/guide/marks.h"

// It is picked up by its own picture and dragged about. In its turn it stays where it is let go. Out of its turn it
// shakes its head and flies home, and the cross of the level's "Marks" appears. Two parts of a tool are special:
//   "InHand"    is seen only while the tool is held
//   "Bristles"  paint while the tool is at work, that is, held in its turn
class Tool : public SingleToolNoTargetDragScript {
 public:
  // What a level waits for. From then on it is the tool's turn, until it is put away.
  Answer<Node> Touches(Node group);        // the next thing of the group, each once; nothing: all have been touched
  Sequence BringTo(Rect area, Vec place);  // the player brings it into the area, and it slides to its place
  Sequence Covers(Ref<CoverageLayer> layer, float share, SoundName rubbing);  // it has painted more than this share
  Sequence PutAway();  // it flies home, and can be picked up again

 private:
  void BeforeFirstFrame() override;
  void HandlePress(const Finger&) override;
  void HandleRelease(const Finger&) override;
  void TakeFromHand();
  void StopWork();
  Sequence RefuseWork();
  Sequence GoHome();
  bool IsTouching(Node thing) const;

  float tilt = FromScene("tilt", 0);                        // in the hand, in degrees
  SoundName sound = FromScene("sound", SoundName("none"));  // at work
  bool vibrates = FromScene("vibrates", false);             // at work

  // It touches a thing when its tip is inside a rectangle around it. That is as large as the tool's own picture. With
  // a reach it is as large as the thing's picture, but at least as wide and high as the reach.
  Vec tip = FromScene("tip", Vec());
  float reach = FromScene("reach", 0);

  Node inHand_ = object.Child("InHand"), bristles_ = object.Child("Bristles");
  std::vector<Node> touched_;
  bool isInTurn_ = false;
  Lasting noise_, hum_;
  Sequence flight_;
};

#endif
