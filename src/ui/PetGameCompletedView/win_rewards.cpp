#include "ui/PetGameCompletedView/win_rewards.h"

#include "data/egg.h"
#include "data/pet_data.h"
#include "data/user_data.h"
#include "engine/random.h"

// ---- The ad

namespace {

using QZVClient::QZVSwitcherConfig;

// After which levels of a category an ad follows: after level `first`, then after every N levels, where N is the
// setting `length`.
struct Cycle {
  GameCategoryEnum category;
  int first;
  int QZVSwitcherConfig::* length;
};
constexpr Cycle cycles[] = {
    {GameCategoryEnum::Jigsaw, 1, &QZVSwitcherConfig::NextBtnAdCycleLevel_Jigsaw},
    {GameCategoryEnum::WaterSort, 2, &QZVSwitcherConfig::NextBtnAdCycleLevel_WaterSort},
    {GameCategoryEnum::RiseUp, 2, &QZVSwitcherConfig::NextBtnAdCycleLevel_RiseUp},
    {GameCategoryEnum::PaperFold, 2, &QZVSwitcherConfig::NextBtnAdCycleLevel_PaperFold},
    {GameCategoryEnum::TapAway, 3, &QZVSwitcherConfig::NextBtnAdCycleLevel_TapAway},
    {GameCategoryEnum::OneLine, 3, &QZVSwitcherConfig::NextBtnAdCycleLevel_OneLine},
    {GameCategoryEnum::PolySphere, 3, &QZVSwitcherConfig::NextBtnAdCycleLevel_PolySphere},
};

bool IsDue(int levels, int cycle) { return cycle == 0 ? levels == 0 : levels % cycle == 0; }

NextAd ChooseInMainCategory(const WonLevel& won, const QZVSwitcherConfig& config) {
  int beyond = won.number - ClampCount(config.CalmoCategoryNoAdsBeforeLevelN) - 1;
  if (beyond < 0) return {won.playAdWhenNext ? NextAd::Always : NextAd::Never};
  if (config.CompleteViewNextBtnAdModeUseTimeForCalmoCategory) return {NextAd::WhenItIsTime};

  bool countsFromLast = config.IsOpenPlayAdsMoreThanSeconds;
  bool wasLong = countsFromLast && won.seconds >= config.PlayAdsMoreThanSeconds;
  int levels = countsFromLast && won.lastLevelWithAd != 0 ? won.number - won.lastLevelWithAd : beyond;
  if (!wasLong && !IsDue(levels, config.NextBtnAdCycleLevel_CalmoGame)) return {};
  return {NextAd::Always, countsFromLast};
}

}  // namespace

NextAd ChooseNextAd(const WonLevel& won, const QZVSwitcherConfig& config) {
  if (won.category == GameCategoryEnum::CalmoGame) return ChooseInMainCategory(won, config);
  auto cycle = std::ranges::find(cycles, won.category, &Cycle::category);
  bool hasCycle = cycle != std::end(cycles);
  if (hasCycle && won.number < cycle->first) return {};
  if (config.CompleteViewNextBtnAdModeUseTimeForOtherCategory) return {NextAd::WhenItIsTime};
  return {hasCycle && IsDue(won.number - cycle->first, config.*cycle->length) ? NextAd::Always : NextAd::Never};
}

// ---- The egg

EggSteps CountEggSteps(int needed, int remaining, bool wasFinished) {
  int before = needed - remaining;
  return {before, wasFinished ? before : before + 1, needed};
}

namespace {

void GiveEgg(const std::string& id) {
  auto need = [] { return double(Random::Int(0, 20)); };
  GameData::AddPetInfo({.ID = id,
                        .IsEgg = true,
                        .Intimacy = need(),
                        .Food = need(),
                        .Drink = need(),
                        .Wash = need(),
                        .WantEatItemIconName = GameData::GetRandomFoodIconName(),
                        .WantDrinkItemIconName = GameData::GetRandomDrinkIconName(),
                        .WantWashItemIconName = GameData::GetRandomWashIconName()});
  Egg::Begin(id);
}

}  // namespace

EggProgress TakeEggStep(bool wasFinished) {
  if (Egg::IsHatching()) {
    int before = UserData::GetHatchRetainTime();
    if (!wasFinished) {
      Egg::Shorten(60 * 60);
      UserData::PlayGamesCount = UserData::PlayGamesCount + 1;
    }
    return {.kind = EggProgress::Hatching, .egg = UserData::GetLastEggID(), .hatchSeconds = before};
  }
  std::string egg = GameData::GetNextEggID();  // also starts the count of levels for a new egg
  if (egg.empty()) return {};
  EggSteps steps = CountEggSteps(UserData::GetGainEggNeedLevelNum(), UserData::GetGainEggRemainLevelNum(), wasFinished);
  if (steps.IsEnough()) GiveEgg(egg);
  else UserData::SetGainEggRemainLevelNum(steps.needed - steps.after);
  return {.kind = EggProgress::Gaining, .egg = egg, .steps = steps};
}
