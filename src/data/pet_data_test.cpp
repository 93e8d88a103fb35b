// The player's pets, and the eggs they come from.
#include "data/pet_data.h"

#include "data/player_test.h"
#include "data/user_data.h"
#include "engine/store/killed_test.h"

namespace {

using namespace GameData;
namespace fs = std::filesystem;

constexpr char petFile[] = "Pet/UserPetInfo.json";
// The null between the eggs must not count as an egg: B has to follow A directly.
constexpr char eggs[] = R"({
    "PetEggInfos": [{"EggID": "A", "GainNeedLevelNum": 3}, null, {"EggID": "B", "GainNeedLevelNum": 5}],
    "foodList": [{"iconName": "Carrot"}]})";

class PetDataTest : public PlayerTest {
 protected:
  // Makes a file unreadable, even for root.
  void PutOutOfReach(const std::string& name) {
    // The link points to itself, so opening it fails for every user, while permission bits would
    // not stop root. The real file waits elsewhere with its content intact.
    fs::rename(folder.PathOf(name), path + "/elsewhere");
    fs::create_symlink(folder.PathOf(name), folder.PathOf(name));
  }
  void BringBack(const std::string& name) {
    // A game that wrote the file anyway would have replaced the link with a regular file.
    EXPECT_TRUE(fs::is_symlink(folder.PathOf(name))) << name << " was overwritten";
    fs::rename(path + "/elsewhere", folder.PathOf(name));
  }

  // The removal of old pets comes first, as it would otherwise take the new egg along. The pet is
  // added before the last egg's id is set.
  void BeginWithEgg() {
    DeleteUserPetInfo();
    LoadUserPetInfo();
    AddPetInfo({.ID = "A", .IsEgg = true});
    UserData::SetLastEggID("A");
    UserData::SetHatchBeginTime("12/26/2026 18:00:00");
  }

  // Returns the pet file once the background has written it.
  std::optional<std::string> PetFile() {
    FinishWriting();
    return folder.Read(petFile);
  }

  Folder folder{path};
};

}  // namespace

// Kills the game again and again while the pet is fed. Food that is missing from the stock must have reached the pet.
TEST_F(PetDataTest, PetsSurviveACrashAtAnyMoment) {
  BeginWithEgg();
  int meals = 0;
  for (int round = 0; round < 30; round++) {
    // Called only to wait: no background write should be under way when the process is forked.
    PetFile();
    EngineSetting::Reopen();  // closes the saved game, whose threads would be missing in the forked process
    meals += KillAfter(1 + round % 5, [&](auto stepDone) {
      for (int i = meals + 1;; i++, stepDone()) {
        if (i % 3 == 0) RunPosted();  // lets the game notice that the file was written
        UpdatePetInfo({.ID = "A", .Name = std::string(i * 100 % 5000, 'x'), .Food = double(i)});
        UserData::SetPetItemCount("Carrot", -i);
      }
    });
    // This process still has the pets from before the fork in memory, so it must load what the
    // killed one left on disk.
    LoadUserPetInfo();
    const PetInfo& pet = *GetPetInfoWithId("A");
    // With 7 meals counted, the pet may have 8 if the process died between UpdatePetInfo and
    // stepDone.
    ASSERT_TRUE(pet.Food == meals || pet.Food == meals + 1) << pet.Food << " instead of " << meals;
    // The name's length follows from the meal, 1200 for meal 12 and 0 for meal 50, so a mix of two
    // saves would show.
    EXPECT_EQ(pet.Name->size(), size_t(pet.Food) * 100 % 5000);
    // The stock is lowered after the pet is saved. At 8 meals the count may still be -7, but never
    // -9.
    EXPECT_LE(-UserData::GetPetItemCount("Carrot"), pet.Food);
  }
  EXPECT_EQ(ReadRecord<UserPetData>(PetFile().value()).UserPetList.at(0).Food, GetPetInfoWithId("A")->Food);
  EXPECT_FALSE(EngineSetting::Has("UnwrittenPets"));
}

TEST_F(PetDataTest, EggsAreGivenInTableOrder) {
  // The tables are still empty here, which must give empty names and not fail.
  EXPECT_EQ(GetNextEggID(), "");
  EXPECT_EQ(GetRandomFoodIconName(), "");
  ASSERT_TRUE(GetPetData(eggs));
  // Text that can't be parsed leaves the earlier tables in place, as the next check shows.
  EXPECT_FALSE(GetPetData("[broken"));
  EXPECT_EQ(GetRandomFoodIconName(), "Carrot");

  EXPECT_EQ(GetNextEggID(), "A");
  EXPECT_EQ(UserData::GetGainEggNeedLevelNum(), 3);
  EXPECT_EQ(UserData::GetGainEggRemainLevelNum(), 3);
  UserData::SetLastEggID("A");
  EXPECT_EQ(GetNextEggID(), "B");
  EXPECT_EQ(UserData::GetGainEggNeedLevelNum(), 3);  // still the number for egg A, since some of its levels remain
  UserData::SetGainEggRemainLevelNum(0);
  EXPECT_EQ(GetNextEggID(), "B");
  EXPECT_EQ(UserData::GetGainEggRemainLevelNum(), 5);
  // B is the last row and the other id has none. Neither may start the table again at A.
  for (const char* last : {"B", "unknown"}) {
    UserData::SetLastEggID(last);
    EXPECT_EQ(GetNextEggID(), "") << last;
  }
}

TEST_F(PetDataTest, SavesAndLoadsPets) {
  LoadUserPetInfo();
  EXPECT_EQ(PetFile(), R"({"UserPetList":[]})");
  SetClock({2026, 12, 26, 18});
  AddPetInfo({.ID = "A", .Food = 12});
  // Adding doesn't look for duplicates. Lookups find the first A, so the update below changes that
  // one and the second keeps its null name.
  AddPetInfo({.ID = "A"});
  PetInfo changed = *GetPetInfoWithId("A");
  changed.Name = "Bo";
  changed.HatchTime = Now();
  UpdatePetInfo(changed);
  UpdatePetInfo({.ID = "unknown"});
  const std::string text = PetFile().value();
  EXPECT_TRUE(text.starts_with(R"({"UserPetList":[{"ID":"A","Name":"Bo","HatchTime":"12/26/2026 18:00:00",)"));
  EXPECT_NE(text.find(R"({"ID":"A","Name":null,"HatchTime":"01/01/0001 00:00:00")"), text.npos);

  UserPetInfo() = {};
  LoadUserPetInfo();
  EXPECT_EQ(UserPetInfo().UserPetList.size(), 2u);
  EXPECT_EQ(GetPetInfoWithId("A")->Food, 12);
  EXPECT_EQ(GetPetInfoWithId("A")->UpdateOperateTimes, UnixSeconds());
  EXPECT_FALSE(GetPetInfoWithId("unknown"));
}

// The last text is valid JSON, but "id" is not "ID", so the pet has no id and the whole list is
// refused. An empty file counts as broken too, not as missing.
TEST_F(PetDataTest, InvalidPetFilesAreKeptAsBrokenCopies) {
  for (const char* text : {R"({"UserPetList":[{"ID")", "", "[]", "{}", R"({"UserPetList":"x"})",
                           R"({"UserPetList":[{"ID":"A"},5]})", R"({"UserPetList":[{"id":"A"}]})"}) {
    folder.Write(petFile, text);
    LoadUserPetInfo();
    EXPECT_TRUE(UserPetInfo().UserPetList.empty()) << text;
    EXPECT_EQ(folder.Read("Pet/UserPetInfo.json.broken"), text);
    // Loading saved an empty list as unwritten text. Unless that reaches the file first, the next
    // round would load it instead of the broken file.
    PetFile();
    folder.Remove("Pet");
  }
  EXPECT_EQ(complaints.size(), 7u);
}

TEST_F(PetDataTest, UnreadablePetFilesAreNotOverwritten) {
  BeginWithEgg();
  PetFile();
  PutOutOfReach(petFile);
  LoadUserPetInfo();
  // B stays in memory only, since nothing is saved while the file can't be read.
  AddPetInfo({.ID = "B"});
  EXPECT_EQ(complaints.size(), 1u);
  BringBack(petFile);
  LoadUserPetInfo();
  EXPECT_TRUE(GetPetInfoWithId("A"));
  // Loading stopped before Egg::SyncWithPets, so the missing pets did not reset the hatching egg.
  EXPECT_NE(UserData::GetHatchBeginTime(), "");
}

TEST_F(PetDataTest, PetsAreNotOverwrittenWhilePreferencesAreUnreadable) {
  BeginWithEgg();
  const auto before = PetFile();
  EngineSetting::Reopen();
  PutOutOfReach("prefs");
  BeginWithEgg();  // the progress can't be read, so the player seems to be new
  BringBack("prefs");
  EXPECT_EQ(PetFile(), before);
  // A second file would be a renamed copy, made by DeleteUserPetInfo for a player who only seemed
  // new.
  EXPECT_EQ(folder.List("Pet").size(), 1u);
}

TEST_F(PetDataTest, ALostEggCanBeEarnedAgain) {
  GetPetData(eggs);
  BeginWithEgg();
  PetFile();
  folder.Remove(petFile);
  LoadUserPetInfo();
  // The last egg was A, but no pet is left. Loading has to bring the two into line, or the next
  // egg would be B.
  EXPECT_EQ(GetNextEggID(), "A");
  EXPECT_EQ(UserData::GetHatchBeginTime(), "");
}

TEST_F(PetDataTest, EggsAreNotGivenTwiceAfterACrash) {
  GetPetData(eggs);
  BeginWithEgg();
  AddPetInfo({.ID = "B"});  // the game is closed before it saves that B is the last egg
  LoadUserPetInfo();
  EXPECT_EQ(GetNextEggID(), "");
}

TEST_F(PetDataTest, PetsOfAnOlderVersionAreRemovedWithABackup) {
  BeginWithEgg();
  const auto before = PetFile();
  // Without the flag the player looks like one from an earlier version, and the final check proves
  // that it is set again.
  EngineSetting::Remove("HasDeletedOldPetData");
  DeleteUserPetInfo();
  EXPECT_EQ(PetFile(), R"({"UserPetList":[]})");
  EXPECT_EQ(folder.Read("Pet/UserPetInfo.json.broken"), before);
  EXPECT_EQ(UserData::GetLastEggID(), "");
  EXPECT_TRUE(UserData::HasDeletedOldPetData());
}

TEST_F(PetDataTest, DamagedVersionFlagDoesNotRemovePets) {
  BeginWithEgg();
  PetFile();
  EngineSetting::Reopen();
  std::string damaged = folder.Read("prefs").value();
  // One changed letter in the saved progress hides the flag, so the player seems to have pets of
  // an earlier version. DeleteUserPetInfo must notice the damage, keep the pets and set the flag
  // anew.
  damaged[damaged.rfind("HasDeletedOldPetData")] = 'h';
  folder.Write("prefs", damaged);
  EXPECT_FALSE(UserData::HasDeletedOldPetData());
  DeleteUserPetInfo();
  LoadUserPetInfo();
  EXPECT_TRUE(GetPetInfoWithId("A"));
  EXPECT_EQ(UserData::GetLastEggID(), "A");
  EXPECT_TRUE(UserData::HasDeletedOldPetData());
}
