// The player's pets, and the eggs they come from.
#include "data/pet_data.h"

#include "data/player_test.h"
#include "data/user_data.h"
#include "engine/store/killed_test.h"

namespace {

using namespace GameData;

class PetDataTest : public PlayerTest {
 protected:
  Folder folder{path};
};

constexpr char eggs[] = R"({
    "PetEggInfos": [{"EggID": "A", "GainNeedLevelNum": 3}, null, {"EggID": "B", "GainNeedLevelNum": 5}],
    "foodList": [{"iconName": "Carrot"}]})";

constexpr auto Read = ReadRecord<UserPetData>;

}  // namespace

TEST_F(PetDataTest, ThePetsOutliveAnyEndOfTheGame) {
  AddPetInfo({.ID = "A"});
  int meals = 0;
  for (int round = 0; round < 30; round++) {
    meals += KillAfter(1 + round % 5, [&](auto stepDone) {
      for (int i = meals + 1;; i++, stepDone())
        UpdatePetInfo({.ID = "A", .Name = std::string(i * 100 % 5000, 'x'), .Food = double(i)});
    });
    PetInfo pet = Read(folder.Read("Pet/UserPetInfo.json").value()).UserPetList.at(0);
    ASSERT_TRUE(pet.Food == meals || pet.Food == meals + 1) << pet.Food << " instead of " << meals;
    EXPECT_EQ(pet.Name->size(), size_t(pet.Food) * 100 % 5000);
  }
}

TEST_F(PetDataTest, EggsComeInTheirOrder) {
  EXPECT_EQ(GetNextEggID(), "");
  EXPECT_EQ(GetRandomFoodIconName(), "");
  ASSERT_TRUE(GetPetData(eggs));
  EXPECT_FALSE(GetPetData("[broken"));
  EXPECT_EQ(GetRandomFoodIconName(), "Carrot");

  EXPECT_EQ(GetNextEggID(), "A");
  EXPECT_EQ(UserData::GetGainEggNeedLevelNum(), 3);
  EXPECT_EQ(UserData::GetGainEggRemainLevelNum(), 3);
  UserData::SetLastEggID("A");
  EXPECT_EQ(GetNextEggID(), "B");
  EXPECT_EQ(UserData::GetGainEggNeedLevelNum(), 3);  // the way to it has begun already
  UserData::SetGainEggRemainLevelNum(0);
  EXPECT_EQ(GetNextEggID(), "B");
  EXPECT_EQ(UserData::GetGainEggRemainLevelNum(), 5);
  for (const char* last : {"B", "unknown"}) {
    UserData::SetLastEggID(last);
    EXPECT_EQ(GetNextEggID(), "") << last;
  }
}

TEST_F(PetDataTest, PetsComeBack) {
  LoadUserPetInfo();
  EXPECT_EQ(folder.Read("Pet/UserPetInfo.json"), R"({"UserPetList":[]})");
  SetClock({2026, 12, 26, 18});
  AddPetInfo({.ID = "A", .Food = 12});
  AddPetInfo({.ID = "A"});
  PetInfo changed = *GetPetInfoWithId("A");
  changed.Name = "Bo";
  changed.HatchTime = Now();
  UpdatePetInfo(changed);
  UpdatePetInfo({.ID = "unknown"});
  const std::string text = folder.Read("Pet/UserPetInfo.json").value();
  EXPECT_TRUE(text.starts_with(R"({"UserPetList":[{"ID":"A","Name":"Bo","HatchTime":"12/26/2026 18:00:00",)"));
  EXPECT_NE(text.find(R"({"ID":"A","Name":null,"HatchTime":"01/01/0001 00:00:00")"), text.npos);

  UserPetInfo() = {};
  LoadUserPetInfo();
  EXPECT_EQ(UserPetInfo().UserPetList.size(), 2u);
  EXPECT_EQ(GetPetInfoWithId("A")->Food, 12);
  EXPECT_EQ(GetPetInfoWithId("A")->UpdateOperateTimes, UnixSeconds());
  EXPECT_FALSE(GetPetInfoWithId("unknown"));
}

TEST_F(PetDataTest, AnUnreadableFileIsKeptAside) {
  folder.Write("Pet/UserPetInfo.json", R"({"UserPetList":[{"ID")");
  LoadUserPetInfo();
  EXPECT_TRUE(UserPetInfo().UserPetList.empty());
  EXPECT_EQ(folder.Read("Pet/UserPetInfo.json.broken"), R"({"UserPetList":[{"ID")");
  EXPECT_EQ(complaints.size(), 1u);
}

TEST_F(PetDataTest, PetsOfAnOlderGameAreClearedOnce) {
  AddPetInfo({.ID = "A"});
  UserData::SetLastEggID("A");
  DeleteUserPetInfo();
  EXPECT_EQ(folder.Read("Pet/UserPetInfo.json"), R"({"UserPetList":[]})");
  EXPECT_EQ(UserData::GetLastEggID(), "");
  EXPECT_TRUE(UserData::HasDeletedOldPetData());
}
