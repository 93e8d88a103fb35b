// Spots on the skin that are treated in any order: the player taps one, or brings a tool to it.
#ifndef LEVELS_CARE_SPOTS_H
#define LEVELS_CARE_SPOTS_H

#include <deque>

#include "levels/toolkit/carry/tool.h"

// Attach it to the group that holds the spots. While the tool is at work, taps are queued, and so are drags to other
// spots.
class Spots : public Component {
 public:
  Answer<int> Chosen(Ref<Tool>, std::vector<Node> left);  // returns an index into `left`

 private:
  void EveryFrame(Seconds) override;
  void NoteStrokes();
  Node At(Vec place, float reach) const;

  const float reachOfTool_ = FromScene("reachOfTool", 0.2f);
  std::deque<Node> chosen_;
  Ref<Tool> tool_;
  Vec grip_;  // offset from the finger to the tool, when the finger went down or last moved the tool
  bool isPinching_ = false;
};

#endif
