// Pets: the tables of all pets, eggs and pet items, and the pets that the player has.
#ifndef DATA_PET_DATA_H
#define DATA_PET_DATA_H

#include "data/game_data.h"
#include "engine/store/formats.h"

namespace GameData {

constexpr int HATCH_TOTAL_TIME = 24 * 60 * 60;  // seconds until an egg hatches

// ---- Tables
struct Pet : BaseRes {
  std::string nameId, name, foodName;
  float x = 0, y = 0, scale = 1;  // without effect at present
  Pet() : BaseRes(13) {}
  RESOURCE(nameId, name, foodName, x, y, scale)
};
struct PetResourceItem : BaseRes {  // food, a drink, or a washing item
  std::string name, nameId, iconName;
  int coins = 0;  // price
  int StatusValue = 0;
  PetResourceItem() : BaseRes(14) {}
  RESOURCE(name, nameId, iconName, coins, StatusValue)
};
struct EggInfo {
  std::string EggID;         // also the id of the pet in it
  int GainNeedLevelNum = 0;  // how many levels the player must finish to get the egg
  RECORD(EggID, GainNeedLevelNum)
};
const std::vector<Pet>& PetList();
const std::vector<PetResourceItem>& WashToolList();
const std::vector<PetResourceItem>& FoodList();
const std::vector<PetResourceItem>& DrinkList();
const std::vector<EggInfo>& EggInfos();  // in the order in which the player gets them

std::string GetNextEggID();  // "" if the player has had all eggs
std::string GetRandomFoodIconName();
std::string GetRandomDrinkIconName();
std::string GetRandomWashIconName();
std::string GetPetsSpriteIcon(std::string_view petId);
std::string GetPetsItemsSpriteIcon(std::string_view iconName);
bool GetPetData(std::string_view json);  // fills the tables above

// ---- The player's pets
struct PetInfo {
  std::string ID;                   // same as the id of its egg
  std::optional<std::string> Name;  // given by the player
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
UserPetData& UserPetInfo();  // after changing it, call SaveUserPetInfo
void LoadUserPetInfo();
void SaveUserPetInfo();

// Null if the player doesn't have the pet. Adding or deleting pets invalidates the pointer.
PetInfo* GetPetInfoWithId(std::string_view petId);
void AddPetInfo(PetInfo);
void UpdatePetInfo(PetInfo);  // replaces the pet with the same id
void DeleteUserPetInfo();     // removes the pets of an earlier version; called once per player

}  // namespace GameData

#endif
