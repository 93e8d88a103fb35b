// Help functions for screw boards: undo moves, and remove screws.
#ifndef STOCK_PUZZLES_SCREW_HELP_H
#define STOCK_PUZZLES_SCREW_HELP_H

#include "puzzles/screw/screw.h"

namespace ScrewPuzzle {

// Belongs on the node that has the BaseLevel.
class ScrewHelp : public Component {
 public:
  // Gets the screw's position, and a callback to call when the screw has been pulled out
  using Remover = Callback<Vec, Callback<>>;

  // Undo. Call RecordStep before each move. Opened locks stay open, and used keys stay used.
  void RecordStep();
  int StepCount() const { return int(stepDatas_.size()); }
  void StartBack(Callback<> then = {});  // requires a recorded step

  // Removes each screw that the player taps.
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
    Vec archor;  // in the bar's local space
  };
  struct ScrewData {
    Ref<Screw> screw;
    std::vector<ConnectData> connects;
    bool isEmpty;
  };
  struct KeyData {  // recorded, but not restored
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
  std::vector<Ref<Screw>> loose_;  // the screws that can be removed
  Remover remove_;
};

}  // namespace ScrewPuzzle
#endif
