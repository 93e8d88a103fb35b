// Pets: which there are, what they like, and those that the player has.
#ifndef DATA_PET_DATA_H
#define DATA_PET_DATA_H

#include "data/game_data.h"
#include "engine/store/formats.h"

namespace GameData {

constexpr int HATCH_TOTAL_TIME = 24 * 60 * 60;  // seconds until an egg hatches

// ---- All there are
struct Pet : BaseRes {
  std::string nameId, name, foodName;
  float x = 0, y = 0, scale = 1;  // where it stands on its screens
  Pet() : BaseRes(13) {}
  RESOURCE(nameId, name, foodName, x, y, scale)
};
struct PetResourceItem : BaseRes {  // food, a drink, or something to wash with
  std::string name, nameId, iconName;
  int coins = 0;  // its price
  int StatusValue = 0;
  PetResourceItem() : BaseRes(14) {}
  RESOURCE(name, nameId, iconName, coins, StatusValue)
};
struct EggInfo {
  std::string EggID;         // also that of the pet in it
  int GainNeedLevelNum = 0;  // levels to finish for it
  RECORD(EggID, GainNeedLevelNum)
};
const std::vector<Pet>& PetList();
const std::vector<PetResourceItem>& WashToolList();
const std::vector<PetResourceItem>& FoodList();
const std::vector<PetResourceItem>& DrinkList();
const std::vector<EggInfo>& EggInfos();  // in the order in which players get them

std::string GetNextEggID();  // "": the player has had them all
std::string GetRandomFoodIconName();
std::string GetRandomDrinkIconName();
std::string GetRandomWashIconName();
std::string GetPetsSpriteIcon(std::string_view petId);
std::string GetPetsItemsSpriteIcon(std::string_view iconName);
bool GetPetData(std::string_view json);  // fills the lists above

// ---- The player's own
struct PetInfo {
  std::string ID;                   // of the egg it came from
  std::optional<std::string> Name;  // that the player gave it
  DateTime HatchTime{.year = 1};
  bool IsEgg = false, IsHatchOver = false;
  double Intimacy = 0, Food = 0, Drink = 0, Wash = 0;
  std::string WantEatItemIconName, WantDrinkItemIconName, WantWashItemIconName;
  // Unix seconds
  std::int64_t Intimacy_LastUpdateTime = 0, Food_LastUpdateTime = 0, Drink_LastUpdateTime = 0, Wash_LastUpdateTime = 0;
  std::int64_t UpdateOperateTimes = 0;
  RECORD(ID, Name, HatchTime, IsEgg, IsHatchOver, Intimacy, Food, Drink, Wash, WantEatItemIconName,
         WantDrinkItemIconName, WantWashItemIconName, Intimacy_LastUpdateTime, Food_LastUpdateTime,
         Drink_LastUpdateTime, Wash_LastUpdateTime, UpdateOperateTimes)
};
struct UserPetData {
  std::vector<PetInfo> UserPetList;
  RECORD(UserPetList)
};
UserPetData& UserPetInfo();  // whoever changes it calls SaveUserPetInfo
void LoadUserPetInfo();
void SaveUserPetInfo();

PetInfo* GetPetInfoWithId(std::string_view petId);  // null if the player has none; a pet that comes or goes moves it
void AddPetInfo(PetInfo);
void UpdatePetInfo(PetInfo);  // in place of the one with its id
void DeleteUserPetInfo();     // once, those of an older game

}  // namespace GameData

#endif
