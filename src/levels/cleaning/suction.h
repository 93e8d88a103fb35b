// What a vacuum cleaner does to the rubbish around it.
#ifndef LEVELS_CLEANING_SUCTION_H
#define LEVELS_CLEANING_SUCTION_H

#include "levels/toolkit/carry/hose.h"
#include "levels/toolkit/carry/tool.h"

// On a tool. Pieces tremble when it comes near, go in when it comes nearer, and are seen as a lump that travels up the
// hose.
class Suction : public Component {
 public:
  Sequence SuckUp(Node rubbishes, Ref<BezierCurveTest> hose, Node lump);  // it is the tool's turn until all are gone

 private:
  Sequence SuckOnTheWay();
  void Suck();
  void SwitchOff();
  Sequence Swallow(Node piece);

  float suckedWithin_ = FromScene("suckedWithin", 1.5), tremblesWithin_ = FromScene("tremblesWithin", 2.5);
  Seconds lumpStays_ = FromScene("lumpStays", 0.1s);         // at the far end
  SoundName sound_ = FromScene("sound", SoundName("none"));  // of its moves, if the tool has no loop

  Ref<Tool> head_;
  Node lump_;
  Ref<BezierCurveTest> hose_;
  std::vector<Node> rubbish_;  // that still lies about
  bool isDone_ = false;
};

#endif
