// What a won level brings besides coins: an ad before the next one, and a step towards an egg.
#ifndef UI_PET_GAME_COMPLETED_VIEW_WIN_REWARDS_H
#define UI_PET_GAME_COMPLETED_VIEW_WIN_REWARDS_H

#include "data/game_data.h"
#include "data/remote_config.h"

// ---- The ad

struct WonLevel {
  GameCategoryEnum category{};
  int number = 1;               // in its category
  bool playAdWhenNext = false;  // its entry in the main collection says so
  int seconds = 0;              // since it began
  int lastLevelWithAd = 0;      // 0: there was none
};
struct NextAd {
  enum When { Never, WhenItIsTime, Always } when = Never;
  bool isCounted = false;  // the levels until the next one are counted from here
  bool operator==(const NextAd&) const = default;
};
NextAd ChooseNextAd(const WonLevel&, const QZVClient::QZVSwitcherConfig&);

// ---- The egg

// Levels finished for the next egg, before and after this one. A level that had been finished before changes nothing.
struct EggSteps {
  int before = 0, after = 0, needed = 0;
  bool IsEnough() const { return after >= needed; }
  float Share(float levels) const { return needed > 0 ? levels / float(needed) : 1; }
  bool operator==(const EggSteps&) const = default;
};
EggSteps CountEggSteps(int needed, int remaining, bool wasFinished);

struct EggProgress {
  enum Kind { None, Gaining, Hatching } kind = None;
  std::string egg;  // its id
  EggSteps steps;   // of one that is still to be gained
  bool IsGained() const { return kind == Gaining && steps.IsEnough(); }
  int hatchSeconds = 0;  // of one that hatches: how long it had to go before this level
};
EggProgress TakeEggStep(bool wasFinished);  // all of it is kept when this returns

#endif
