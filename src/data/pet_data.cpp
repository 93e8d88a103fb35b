#include "data/pet_data.h"

#include <algorithm>

#include "data/user_data.h"
#include "engine/random.h"
#include "engine/store/files.h"
#include "engine/time.h"

namespace {

using namespace GameData;

constexpr char petFile[] = "Pet/UserPetInfo.json";

struct PetConfig : BaseRes {
  std::vector<Pet> petList;
  std::vector<PetResourceItem> washToolList, foodList, drinkList;
  std::vector<EggInfo> PetEggInfos;
  PetConfig() : BaseRes(12) {}
  RESOURCE(petList, washToolList, foodList, drinkList, PetEggInfos)
};
PetConfig config;

UserPetData userPets;

template <class T> void RemoveNameless(std::vector<T>& entries, std::string T::* name) {
  std::erase_if(entries, [=](const T& entry) { return (entry.*name).empty(); });
}

std::string RandomIconOf(const std::vector<PetResourceItem>& items) {
  return items.empty() ? "" : items[Random::Whole(0, int(items.size()))].iconName;
}

}  // namespace

namespace GameData {

// ---- All there are

const std::vector<Pet>& PetList() { return config.petList; }
const std::vector<PetResourceItem>& WashToolList() { return config.washToolList; }
const std::vector<PetResourceItem>& FoodList() { return config.foodList; }
const std::vector<PetResourceItem>& DrinkList() { return config.drinkList; }
const std::vector<EggInfo>& EggInfos() { return config.PetEggInfos; }

bool GetPetData(std::string_view json) {
  std::string message;
  auto read = Json::Parse(json, "PetConfig", message);
  PetConfig fresh;
  if (!read || !FromJson(*read, fresh)) {
    LogWarning("This is no list of pets: " + message);
    return false;
  }
  RemoveNameless(fresh.petList, &Pet::nameId);
  for (auto* items : {&fresh.washToolList, &fresh.foodList, &fresh.drinkList})
    RemoveNameless(*items, &PetResourceItem::iconName);
  RemoveNameless(fresh.PetEggInfos, &EggInfo::EggID);
  config = std::move(fresh);
  Log("EggInfo.Count = " + std::to_string(EggInfos().size()));
  return true;
}

std::string GetNextEggID() {
  const std::vector<EggInfo>& eggs = EggInfos();
  std::string last = UserData::GetLastEggID();
  auto next = eggs.begin();
  if (!last.empty()) {
    next = std::ranges::find(eggs, last, &EggInfo::EggID);
    if (next != eggs.end()) ++next;
  }
  if (next == eggs.end()) return "";
  if (UserData::GetGainEggRemainLevelNum() < 1) {
    UserData::SetGainEggNeedLevelNum(next->GainNeedLevelNum);
    UserData::SetGainEggRemainLevelNum(next->GainNeedLevelNum);
  }
  return next->EggID;
}

std::string GetRandomFoodIconName() { return RandomIconOf(FoodList()); }
std::string GetRandomDrinkIconName() { return RandomIconOf(DrinkList()); }
std::string GetRandomWashIconName() { return RandomIconOf(WashToolList()); }
std::string GetPetsSpriteIcon(std::string_view petId) {
  return "Main/Sprite/PetIcons/" + std::string(petId) + "_preview.png";
}
std::string GetPetsItemsSpriteIcon(std::string_view iconName) {
  return "Main/Sprite/PetIcons/" + std::string(iconName) + ".png";
}

// ---- The player's own

UserPetData& UserPetInfo() { return userPets; }

void LoadUserPetInfo() {
  userPets = {};
  std::string message;
  auto text = DataFolder().Read(petFile);
  auto json = text ? Json::Parse(*text, petFile, message) : std::nullopt;
  if (json && FromJson(*json, userPets)) return;
  if (text) {
    LogError("The pets can't be read, and are set aside: " + message);
    DataFolder().SetAside(petFile);
  }
  SaveUserPetInfo();
}

// At once: what the player's progress says of a pet is written after this, and must never be ahead of it.
void SaveUserPetInfo() {
  if (!DataFolder().Write(petFile, ToJson(userPets).ToText())) LogError("The pets can't be saved");
}

PetInfo* GetPetInfoWithId(std::string_view petId) {
  auto found = std::ranges::find(userPets.UserPetList, petId, &PetInfo::ID);
  return found == userPets.UserPetList.end() ? nullptr : &*found;
}

void AddPetInfo(PetInfo info) {
  info.UpdateOperateTimes = UnixSeconds();
  userPets.UserPetList.push_back(std::move(info));
  SaveUserPetInfo();
}

void UpdatePetInfo(PetInfo info) {
  info.UpdateOperateTimes = UnixSeconds();
  PetInfo* before = GetPetInfoWithId(info.ID);
  if (!before) return;
  *before = std::move(info);
  SaveUserPetInfo();
}

void DeleteUserPetInfo() {
  if (DataFolder().Exists(petFile)) {
    userPets = {};
    SaveUserPetInfo();
  }
  UserData::DeleteUserPetKeys();
  UserData::SetHasDeletedOldPet();
}

}  // namespace GameData
