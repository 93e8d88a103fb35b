#include "data/pet_data.h"

#include <algorithm>

#include "data/egg.h"
#include "data/keys.h"
#include "data/local_data.h"
#include "data/user_data.h"
#include "engine/random.h"
#include "engine/run/posted.h"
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
bool isFileUnread = false;  // the file exists but can't be read: never overwrite it, it may contain pets
bool isFileBeingWritten = false;

template <class T> void RemoveNameless(std::vector<T>& entries, std::string T::* name) {
  std::erase_if(entries, [=](const T& entry) { return (entry.*name).empty(); });
}

std::string RandomIconOf(const std::vector<PetResourceItem>& items) {
  return items.empty() ? "" : items[Random::Int(0, int(items.size()))].iconName;
}

std::optional<UserPetData> ReadPets(std::string_view text) {
  std::string message;
  auto json = Json::Parse(text, petFile, message);
  const Json* list = json ? json->Find("UserPetList") : nullptr;
  UserPetData pets;
  bool isSound = list && FromJson(*list, pets.UserPetList) && !std::ranges::count(pets.UserPetList, "", &PetInfo::ID);
  return isSound ? std::optional(std::move(pets)) : std::nullopt;
}

// Writes the pets to their file in the background. Until the file is written, the saved progress keeps the text.
void WritePetFile() {
  const std::string text = EngineSetting::GetString(GameConfig::KEY::UNWRITTEN_PETS);
  if (text.empty() || std::exchange(isFileBeingWritten, true)) return;
  auto isWritten = std::make_shared<bool>();
  InBackground([=, folder = DataFolder()] { *isWritten = folder.Write(petFile, text); },
               [=] {
                 isFileBeingWritten = false;
                 if (EngineSetting::GetString(GameConfig::KEY::UNWRITTEN_PETS) != text) WritePetFile();
                 else if (*isWritten) EngineSetting::Remove(GameConfig::KEY::UNWRITTEN_PETS);
               });
}

std::optional<UserPetData> ReadPetFile() {
  auto text = DataFolder().Read(petFile);
  auto pets = text ? ReadPets(*text) : std::nullopt;
  if (text && !pets && DataFolder().SetAside(petFile)) LogError("Can't read the pets: their file is renamed");
  return pets;
}

}  // namespace

namespace GameData {

// ---- Tables

const std::vector<Pet>& PetList() { return config.petList; }
const std::vector<PetResourceItem>& WashToolList() { return config.washToolList; }
const std::vector<PetResourceItem>& FoodList() { return config.foodList; }
const std::vector<PetResourceItem>& DrinkList() { return config.drinkList; }
const std::vector<EggInfo>& EggInfos() { return config.PetEggInfos; }

bool GetPetData(std::string_view json) {
  auto fresh = ReadAs<PetConfig>(json, "PetConfig");
  if (!fresh) return false;
  RemoveNameless(fresh->petList, &Pet::nameId);
  for (auto* items : {&fresh->washToolList, &fresh->foodList, &fresh->drinkList})
    RemoveNameless(*items, &PetResourceItem::iconName);
  RemoveNameless(fresh->PetEggInfos, &EggInfo::EggID);
  config = std::move(*fresh);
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

// ---- The player's pets

UserPetData& UserPetInfo() { return userPets; }

void LoadUserPetInfo() {
  // The saved progress still contains the pets if the game was closed before their file was written.
  auto pets = ReadPets(EngineSetting::GetString(GameConfig::KEY::UNWRITTEN_PETS));
  if (!pets) pets = ReadPetFile();
  userPets = pets.value_or(UserPetData());
  isFileUnread = !pets && DataFolder().Exists(petFile);
  if (isFileUnread) return LogError("Can't read " + DataFolder().PathOf(petFile) + ". It is left unchanged");
  if (pets) WritePetFile();
  else SaveUserPetInfo();
  Egg::SyncWithPets();
}

// Saves the pets together with the player's progress, at once, so that both always match. The pets' own file is written
// later, in the background.
void SaveUserPetInfo() {
  if (isFileUnread || !EngineSetting::CanSave()) return;
  EngineSetting::SetString(GameConfig::KEY::UNWRITTEN_PETS, ToJson(userPets).ToText());
  EngineSetting::Save();
  WritePetFile();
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

// Removes the pets of an earlier version: renames their file, in case they are still wanted. If the saved progress was
// damaged, perhaps only the flag HasDeletedOldPetData was lost, so the pets are kept.
void DeleteUserPetInfo() {
  if (!EngineSetting::WasDamaged()) {
    if (EngineSetting::CanSave() && DataFolder().SetAside(petFile)) {
      userPets = {};
      SaveUserPetInfo();
    }
    UserData::DeleteUserPetKeys();
  }
  UserData::SetHasDeletedOldPet();
}

}  // namespace GameData
