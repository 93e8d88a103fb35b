// An air pump that blows up balloons: a lever, a hose, and the air that is visible in the hose.
#ifndef LEVELS_TOOLKIT_CARRY_BALLOON_PUMP_H
#define LEVELS_TOOLKIT_CARRY_BALLOON_PUMP_H

#include "levels/toolkit/carry/hose.h"
#include "levels/toolkit/carry/pump_lever.h"

// Attach it to the level. The drawing needs the nodes "Lever" and "Hose", and "Air", an image that moves through the
// hose.
class BalloonPump : public Component {
 public:
  SoundName sound = FromScene("sound", SoundName("tire_pump"));
  Ref<PumpBallonDragScript> lever = Child("Lever");
  Callback<> onPush;  // called when the lever moves down, with or without a balloon

  void Init();
  // The balloon's scale grows by `growth` for each world unit that the lever moves down. Ends half a second after the
  // balloon is full.
  Sequence BlowUp(Node balloon, float growth);

 private:
  void Push();

  Ref<BezierCurveTest> hose_ = Child("Hose");
  Node air_ = Child("Air"), balloon_;
  float size_ = 0, growth_ = 0;
  Sequence puffing_;
};

#endif
