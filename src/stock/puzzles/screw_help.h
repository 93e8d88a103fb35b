// What buttons beside a screw board could do: take moves back, and pull screws out for good.
#ifndef STOCK_PUZZLES_SCREW_HELP_H
#define STOCK_PUZZLES_SCREW_HELP_H

#include "puzzles/screw/screw.h"

namespace ScrewPuzzle {

// On the thing that has the BaseLevel.
class ScrewHelp : public Component {
 public:
  using Remover = Callback<Vec, Callback<>>;  // hears where the screw is, and what to call when it has pulled it

  // Undoing. Whoever moves a screw records a step before. Locks stay open, and keys stay used.
  void RecordStep();
  int StepCount() const { return int(stepDatas_.size()); }
  void StartBack(Callback<> then = {});  // there must be a step

  // Each screw that is tapped is pulled out
  void StartRemoveScrew(Remover onFinish);
  void FinishRemoveScrew();

 private:
  struct BarData {
    Ref<Bar> bar;
    Vec pos, rot;
    bool lock, active;
  };
  struct ConnectData {
    Ref<Body> bar;
    Vec archor;  // in units of the bar
  };
  struct ScrewData {
    Ref<Screw> screw;
    std::vector<ConnectData> connects;
    bool isEmpty;
  };
  struct KeyData {  // undoing leaves keys as they are
    Ref<Key> key;
    Vec pos;
  };
  struct StepData {
    std::vector<BarData> barDatas;
    std::vector<ScrewData> screwDatas;
    std::vector<KeyData> keyDatas;
  };

  static std::vector<ConnectData> ConnectBars(Ref<Screw>);
  static void Reconnect(Ref<Screw>, const std::vector<ConnectData>&);
  void HandleFingerDown(const Finger&) override;

  std::vector<StepData> stepDatas_;
  std::vector<Ref<Screw>> loose_;  // that can be pulled out
  Remover remove_;
};

}  // namespace ScrewPuzzle
#endif
