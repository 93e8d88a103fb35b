// Lets a vacuum cleaner suck up rubbish.
#ifndef LEVELS_CLEANING_SUCTION_H
#define LEVELS_CLEANING_SUCTION_H

#include "levels/toolkit/carry/hose.h"
#include "levels/toolkit/carry/tool.h"

// Attach it to a Tool. Pieces of rubbish shake when the tool comes near, and are sucked in when it comes nearer. Each
// then moves up the hose as a lump.
class Suction : public Component {
 public:
  // Makes the tool current, and returns when no rubbish is left. The last pieces may still be moving through the hose.
  Sequence SuckUp(Node rubbishes, Ref<BezierCurveTest> hose, Node lump);

 private:
  Sequence SuckOnTheWay();
  void Suck();
  void SwitchOff();
  Sequence Swallow(Node piece);

  float suckedWithin_ = FromScene("suckedWithin", 1.5), tremblesWithin_ = FromScene("tremblesWithin", 2.5);
  Seconds lumpStays_ = FromScene("lumpStays", 0.1s);  // how long each lump stays at the far end of the hose
  // Played when the tool moves, for tools without a looping sound.
  SoundName sound_ = FromScene("sound", SoundName("none"));

  Ref<Tool> head_;
  Node lump_;
  Ref<BezierCurveTest> hose_;
  std::vector<Node> rubbish_;  // the pieces that are left
  bool isDone_ = false;
};

#endif
