/*
 * Limits the server's settings and lays overrides for groups of players over them. An override is
 * a partial record: FromJson reads it into the existing struct. Overrides can also set the limited
 * members, so KeepWithinBounds must run after them to cover their values.
 */
#include "data/remote_config.h"

#include <algorithm>

namespace {

// Changes only A to Z; all other bytes, such as those of UTF-8 letters, stay as they are.
std::string InSmallLetters(std::string_view text) {
  std::string small(text);
  for (char& letter : small)
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  return small;
}

}  // namespace

namespace QZVClient {

void QZVSwitcherConfig::KeepWithinBounds() {
  constexpr int mostCoins = 1000, mostPicks = 7, mostHits = 100;
  PetClaimCoinCount = std::clamp(PetClaimCoinCount, 0, mostCoins);
  // Goals start at 1, so that there is something to do, while a reward of 0 coins is allowed.
  for (int* picks : {&PickMushroomHardTargetNum, &PickShellsHardTargetNum}) *picks = std::clamp(*picks, 1, mostPicks);
  for (int* hits : {&ShootBasketballTargetNum, &FrogEatMosquitoTargetNum, &FlappyJumpTargetNum})
    *hits = std::clamp(*hits, 1, mostHits);
  LevelTimeRatio = std::clamp(LevelTimeRatio, 0.1f, 10.f);
  ReviveTimeRatio = std::clamp(ReviveTimeRatio, 0.05f, 10.f);
  PetStatusReduceRate = std::clamp(PetStatusReduceRate, 0.f, 10.f);
}

const Json* QZVSwitcherConfig::GetCurrentABTestConfig(AB_MODE_TYPE group) const {
  // If several entries have the same group name, the first one counts.
  for (const Json& entry : ListABTestKeys.Items()) {
    const Json* name = entry.Find("groupName");
    if (name && name->Text() && *name->Text() == NameOf(group)) return &entry;
  }
  return nullptr;
}

bool QZVSwitcherConfig::UpdateConfigWithABTestConfig(AB_MODE_TYPE group) {
  const Json* entry = GetCurrentABTestConfig(group);
  if (entry) FromJson(Json(*entry), *this);  // a copy, since reading the entry may replace the list that contains it
  return entry;
}

std::optional<std::string> QZVSwitcherConfig::UpdateConfigWithMediaConfig(std::string_view mediaSource,
                                                                          std::string_view campaign) {
  const std::string source = InSmallLetters(mediaSource), way = InSmallLetters(campaign);
  if (source.empty()) return std::nullopt;
  std::optional<std::string> matched;
  // The loop doesn't stop at a match, so the last matching entry wins. With "net" followed by
  // "net#summer", source "MyNet" and campaign "Summer Sale" get "net#summer". Keys aren't
  // converted, so they must be in small letters to match.
  for (const Json::Member& entry : mediaConfig.AllMembers()) {
    const std::string& name = entry.name;
    // Without '#', find returns npos and the whole name is the source. An empty source part is
    // found in any text.
    size_t end = std::min(name.find('#'), name.size());
    if (source.find(name.substr(0, end)) == source.npos) continue;
    bool isForAll = end == name.size();
    // A player without a campaign only gets entries that have no '#'.
    if (isForAll || (!way.empty() && way.find(name.substr(end + 1)) != way.npos)) matched = name;
  }
  if (matched) FromJson(Json(*mediaConfig.Find(*matched)), *this);
  return matched;
}

}  // namespace QZVClient
