// Balloons that are blown up: a lever, a hose, and the air in it.
#ifndef LEVELS_TOOLKIT_CARRY_BALLOON_PUMP_H
#define LEVELS_TOOLKIT_CARRY_BALLOON_PUMP_H

#include "levels/toolkit/carry/hose.h"
#include "levels/toolkit/carry/pump_lever.h"

// It sits on the level, whose picture has a "Lever", a "Hose" and the "Air" that is seen in that.
class BalloonPump : public Component {
 public:
  SoundName sound = FromScene("sound", SoundName("tire_pump"));
  Ref<PumpBallonDragScript> lever = Child("Lever");
  Callback<> onPush;  // with a balloon on it or without

  void Init();
  Sequence BlowUp(Node balloon, float growth);  // by so much for each unit of a stroke; until it has been full a moment

 private:
  void Push();

  Ref<BezierCurveTest> hose_ = Child("Hose");
  Node air_ = Child("Air"), balloon_;
  float size_ = 0, growth_ = 0;
  Sequence puffing_;
};

#endif
