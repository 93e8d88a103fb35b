// A board with bars screwed to it. The player moves screws into free holes until all bars have fallen off.
#ifndef PUZZLES_SCREW_BASE_LEVEL_H
#define PUZZLES_SCREW_BASE_LEVEL_H

#include "puzzles/screw/screw.h"

namespace ScrewPuzzle {

class BaseLevel : public Component {
 public:
  bool isCatoonLevel = FromScene("IsCatoonLevel", false);      // the bars have no wood grain
  bool isInHammerState = FromScene("IsInHammerState", false);  // taps on screws are ignored
  Callback<> whenGone;                                         // called after the board was cleared and has slid away

  void Play();
  Node CreatePart(std::string_view name, Node parent) const;  // copies a part of screw_parts.svg into `parent`

  void CheckFailed();
  bool CheckHoles() const;  // whether any hole can take a screw
  void CheckCleared();
  void CollectScrews(Callback<> finishAction);

  Sequence KeyUnlockScrew(ColorID, Node key);
  void UnlockScrew(ColorID);
  void ShowUseOf(Ref<Key>) const;  // shows which bars can trigger the key, and which lock it opens

  void ShowScrewTip();
  void HideScrewTip();
  void DismissClickGuide() { clickGuide_.Stop(); }

 private:
  void CreateHoles();
  Sequence WatchForDeadEnd();
  Ref<ScrewRoot> FirstLocked(ColorID) const;

  Node board_ = Child("Board"), topLayer_ = Child("TopLayer"), parts_ = Child("ScrewParts");
  std::vector<Ref<Bar>> bars_;
  std::vector<Ref<Screw>> screws_;
  Sequence checkHolesCoroutine_;
  Lasting clickGuide_;
  Ref<Screw> tipScrew_;
};

// Handles the player's taps and drags. Sits on the same node as the BaseLevel, and starts the level in its first frame.
class ScrewPuzzleGame : public Component {
 public:
  const float singleScrewRotateSpeed = FromScene("SingleScrewRotateSpeed", 15);  // torque that topples a balanced bar
  const float screwBodySize = FromScene("ScrewBodySize", 0.35);

  bool LineUp(Vec hole, Vec other) const { return Length({hole.x - other.x, hole.y - other.y}) <= screwFillRadius_; }
  void CancelSelect();

 private:
  void BeforeFirstFrame() override;
  void HandleFingerDown(const Finger&) override;
  void EveryFrame(Seconds) override;
  void Bring(Ref<Screw>, Ref<Screw> hole);
  template <class T> Ref<T> Near(Vec point) const { return First<T>(CollidersNear(point, hitRadius_)); }
  void TapHole(Ref<Screw>);
  static void Refuse(Ref<Screw> place);
  void TapScrew(Ref<Screw>);

  const float hitRadius_ = FromScene("hitRadius", 0.2), screwFillRadius_ = FromScene("ScrewFillRadius", 0.04);
  Ref<BaseLevel> level_;
  Ref<Screw> currentSelectScrew_;
};

}  // namespace ScrewPuzzle
#endif
