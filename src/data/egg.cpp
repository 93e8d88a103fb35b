#include "data/egg.h"

#include "data/global.h"
#include "data/pet_data.h"
#include "data/user_data.h"
#include "engine/time.h"

namespace Egg {

namespace {

// Saves the id last: if the game is killed before that, SyncWithPets calls this again at the next start.
void Replace(std::string_view id, std::string_view beginTime) {
  UserData::SetGainEggRemainLevelNum(0);
  UserData::SetHatchBeginTime(beginTime);
  UserData::SetReduceTime(0);
  UserData::SetLastEggID(id);
}

}  // namespace

bool HasBegun() { return !UserData::GetHatchBeginTime().empty(); }
bool IsHatching() { return HasBegun() && !Global::RemoteConfig().NoNeedHatch; }

void Begin(std::string_view id) {
  Replace(id, std::to_string(UnixSeconds()));
  if (Global::RemoteConfig().NoNeedHatch) Shorten(GameData::HATCH_TOTAL_TIME);
}

void Shorten(int seconds) { UserData::SetReduceTime(UserData::GetReduceTime() + seconds); }

void End() {
  if (const GameData::PetInfo* pet = GameData::GetPetInfoWithId(UserData::GetLastEggID())) {
    GameData::PetInfo hatched = *pet;
    hatched.IsHatchOver = true;
    GameData::UpdatePetInfo(hatched);
  }
  UserData::SetHatchBeginTime("");
  UserData::SetReduceTime(0);
}

// Corrects the saved id of the last egg if it isn't the newest pet's. Otherwise a lost egg couldn't be earned again, or
// an egg could come twice. An egg that was won just before the game was killed has been hatching since then.
void SyncWithPets() {
  const std::vector<GameData::PetInfo>& pets = GameData::UserPetInfo().UserPetList;
  const GameData::PetInfo newest = pets.empty() ? GameData::PetInfo() : pets.back();
  if (UserData::GetLastEggID() == newest.ID) return;
  const bool hatches = newest.IsEgg && !newest.IsHatchOver;
  Replace(newest.ID, hatches ? std::to_string(newest.UpdateOperateTimes) : "");
}

void HatchIfTimeIsLost(std::string_view id) {
  const GameData::PetInfo* pet = GameData::GetPetInfoWithId(id);
  if (!pet || !pet->IsEgg || pet->IsHatchOver || HasBegun()) return;
  Log("<color=red>该用户的Capybara数据异常 修正并直接孵化</color> (an egg that had lost its time hatches now)");
  constexpr int aMinute = 60;
  UserData::SetHatchBeginTime(std::to_string(UnixSeconds() - GameData::HATCH_TOTAL_TIME - aMinute));
}

}  // namespace Egg
