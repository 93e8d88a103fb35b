// The needs of pets change over time, also when the clock is set back; and eggs hatch.
#include "pets/needs.h"

#include "data/player_test.h"
#include "data/user_data.h"

namespace {

using namespace Pets;
using enum StateType;
using NeedsTest = PlayerTest;

UnixTime At(int hour, int minute = 0) { return UnixSecondsOf({2026, 1, 14, hour, minute}); }

PetInfo ContentPet(UnixTime since) {
  PetInfo pet{.ID = "A", .IsEgg = true, .Intimacy = 100, .Food = 100, .Drink = 100, .Wash = 100};
  Hatch(pet, since);
  return pet;
}

TEST_F(NeedsTest, NeedsFallWhileThePlayerIsAway) {
  struct {
    int from, seconds;
    double left[4];
  } cases[] = {{13, 60, {98.83, 100, 100, 100}},         // less than a point is ignored, except for the heart
               {13, 3600, {30, 93, 82.5, 95.8}},         // within one part of the day
               {9, 14400, {0, 72.88, 38.75, 83.2}},      // after 4 hours, some drink is left
               {9, 14401, {0, 72.87, 0, 83.2}},          // after more than 4 hours, no drink is left
               {22, 36000, {0, 54.5, 0, 70.6}},          // after 10 hours, some food is left
               {22, 36001, {0, 0, 0, 70.6}},             // after more than 10 hours, no food is left
               {8, 60001, {0, 0, 0, 0}},                 //
               {13, -50 * 3600, {100, 100, 100, 100}}};  // the clock was set back
  for (auto [from, seconds, left] : cases) {
    PetInfo pet = ContentPet(At(from));
    for (int times = 0; times < 2; times++) UpdateCurrentPetState(pet, At(from) + seconds, 0.7f);
    for (StateType need : allNeeds)
      EXPECT_NEAR(ValueOf(pet, need), left[int(need)], 0.02) << from << " + " << seconds << ", need " << int(need);
  }
}

TEST_F(NeedsTest, SettingTheClockBackRestoresOnlyIntimacy) {
  PetInfo pet = ContentPet(At(13));
  UpdateCurrentPetState(pet, At(13, 30), 0.7f);
  EXPECT_NEAR(pet.Intimacy, 65, 0.01);
  for (UnixTime now : {At(13), At(9)}) {
    UpdateCurrentPetState(pet, now, 0.7f);
    EXPECT_NEAR(pet.Intimacy, 100, 0.01);
    EXPECT_NEAR(pet.Food, 96.5, 0.01);
  }
  EXPECT_EQ(pet.Food_LastUpdateTime, At(9));
  EXPECT_EQ(AgeInDays(pet, At(9) - 3 * 86400), 1);
}

TEST_F(NeedsTest, TimeIsSplitByThePartsOfTheDay) {
  using Slots = std::array<std::int64_t, 5>;
  EXPECT_EQ(CalculateTimeSlots(At(7, 30), At(8, 10)), (Slots{2400, 2400, 0, 0, 0}));
  EXPECT_EQ(CalculateTimeSlots(At(23), At(1) + 2 * 86400), (Slots{28800 + 3600, 14400, 21600, 14400, 7200 + 3600}));
}

TEST_F(NeedsTest, PetsAskForNeedsBelowHalf) {
  GameData::GetPetData(R"({"foodList": [{"iconName": "Pear"}]})");
  PetInfo pet{.Intimacy = 49.9, .Food = 20, .Drink = 50, .Wash = 0};
  EXPECT_EQ(Bubbles(pet, true), (std::vector{Heart, Food, Washer}));
  Satisfy(pet, Food, 90, At(9));
  EXPECT_EQ(pet.Food, 100);
  EXPECT_EQ(WishOf(pet, Food), "Pear");
  EXPECT_EQ(Bubbles(pet, true), (std::vector{Heart, Washer}));
  EXPECT_EQ(Bubbles(pet, false).size(), 4u);
}

TEST_F(NeedsTest, APetAgesAndFallsAsleep) {
  PetInfo pet = ContentPet(At(13));
  pet.UpdateOperateTimes = At(13);
  EXPECT_EQ(AgeInDays(pet, At(13) + 86399), 1);
  EXPECT_EQ(AgeInDays(pet, At(13) + 86400), 2);
  EXPECT_FALSE(IsAsleep(pet, At(15)));
  EXPECT_TRUE(IsAsleep(pet, At(15) + 1));
}

TEST_F(NeedsTest, OnlyTheNewestEggHasACountdown) {
  for (auto [seconds, stage] : {std::pair{64801, 1}, {64800, 3}, {43201, 3}, {43200, 5}, {21601, 5}, {21600, 7}})
    EXPECT_EQ(EggStage(seconds), stage) << seconds;
  SetClock(LocalTime(At(13)));
  UserData::SetHatchBeginTime(DateTimeText(LocalTime(At(12))));
  UserData::SetLastEggID("B");
  EXPECT_EQ(SecondsToHatch({.ID = "B"}), 23 * 3600);
  EXPECT_EQ(SecondsToHatch({.ID = "B", .IsHatchOver = true}), 0);
  EXPECT_EQ(SecondsToHatch({.ID = "A"}), 0);
}

}  // namespace
