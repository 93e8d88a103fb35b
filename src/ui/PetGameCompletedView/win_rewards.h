// Decides what follows a won level besides coins: perhaps an ad, and progress towards an egg.
#ifndef UI_PET_GAME_COMPLETED_VIEW_WIN_REWARDS_H
#define UI_PET_GAME_COMPLETED_VIEW_WIN_REWARDS_H

#include "data/game_data.h"
#include "data/remote_config.h"

// ---- The ad

struct WonLevel {
  GameCategoryEnum category{};
  int number = 1;               // number of the level in its category, from 1
  bool playAdWhenNext = false;  // whether an ad follows; set in the list of the main collection
  int seconds = 0;              // time spent in the level
  int lastLevelWithAd = 0;      // number of the last level that was followed by an ad; 0: none
};
struct NextAd {
  enum When { Never, WhenItIsTime, Always } when = Never;
  bool isCounted = false;  // the levels until the next ad are counted from this level
  bool operator==(const NextAd&) const = default;
};
NextAd ChooseNextAd(const WonLevel&, const QZVClient::QZVSwitcherConfig&);

// ---- The egg

// Number of levels finished towards the next egg, before and after this win. Playing a finished level again doesn't
// count.
struct EggSteps {
  int before = 0, after = 0, needed = 0;
  bool IsEnough() const { return after >= needed; }
  float Share(float levels) const { return needed > 0 ? levels / float(needed) : 1; }
  bool operator==(const EggSteps&) const = default;
};
EggSteps CountEggSteps(int needed, int remaining, bool wasFinished);

struct EggProgress {
  enum Kind { None, Gaining, Hatching } kind = None;
  std::string egg;  // the egg's id
  EggSteps steps;   // set if `kind` is Gaining
  bool IsGained() const { return kind == Gaining && steps.IsEnough(); }
  int hatchSeconds = 0;  // set if `kind` is Hatching: the time that was left before this level was won
};
EggProgress TakeEggStep(bool wasFinished);  // everything is saved when this returns

#endif
