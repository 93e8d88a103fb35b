// Spots on a skin that are treated one after the other, in any order: one is tapped, or a tool is brought to it.
#ifndef LEVELS_CARE_SPOTS_H
#define LEVELS_CARE_SPOTS_H

#include <deque>

#include "levels/toolkit/carry/tool.h"

// Sits on the group that holds the spots. While the tool is at work, taps are queued, and so are drags to other spots.
class Spots : public Component {
 public:
  Answer<int> Chosen(Ref<Tool>, std::vector<Node> left);  // which of these

 private:
  void EveryFrame(Seconds) override;
  void NoteStrokes();
  Node At(Vec place, float reach) const;

  const float reachOfTool_ = FromScene("reachOfTool", 0.2f);
  std::deque<Node> chosen_;
  Ref<Tool> tool_;
  Vec grip_;  // from the finger to the tool, while the tool followed the finger
  bool isPinching_ = false;
};

#endif
