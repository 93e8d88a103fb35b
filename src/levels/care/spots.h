// Spots on a skin that are treated one after the other, in any order: one is tapped, or a tool is brought to it.
#ifndef LEVELS_CARE_SPOTS_H
#define LEVELS_CARE_SPOTS_H

#include <deque>

#include "levels/toolkit/carry/tool.h"

// On the group that holds them. Nobody has to wait with a tap: each has its turn.
class Spots : public Component {
 public:
  Answer<int> Chosen(Ref<Tool>, std::vector<Node> left);  // which of these

 private:
  void EveryFrame(Seconds) override;
  Node At(Vec place, float reach) const;

  const float reachOfTool_ = FromScene("reachOfTool", 0.2f);
  std::deque<Node> chosen_;
};

#endif
