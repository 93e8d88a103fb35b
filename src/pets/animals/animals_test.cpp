// Every pet and item in the pets' table has its images and clips.
#include <gtest/gtest.h>

#include "data/pet_data.h"
#include "engine/assets/scene.h"
#include "engine/log.h"
#include "engine/puppet.h"

using namespace engine;

namespace {

// Any log message fails the test: a missing image logs an error, and an undefined clip a warning.
struct Animals : testing::Test {
  Node stage = Scene().Create("Stage");

  Animals() {
    inside::OpenPackage("resources");
    EXPECT_TRUE(GameData::GetPetData(inside::ReadText("PetConfig.json")));
    // Set last, so that messages from opening the package and reading the table don't count as
    // failures.
    ListenToLog([](LogLevel, const std::string& text) {
      ADD_FAILURE() << text;
      return true;
    });
  }
  ~Animals() override {
    // The stage goes first, while messages still count; the listener is then removed so that it
    // doesn't act on later tests.
    stage.Destroy();
    ListenToLog(nullptr);
  }

  Ref<Puppet> Make(const std::string& scene) { return stage.CreateFrom(scene).Get<Puppet>(); }
};

int ShownOf(Node pet, std::initializer_list<const char*> parts) {
  return int(std::ranges::count_if(parts, [pet](const char* part) { return pet.Child(part).IsShown(); }));
}

TEST_F(Animals, EachClipMovesWithOneFaceAndShowsMudOnlyWhenDirty) {
  std::vector<std::string> clips = {"Bath"};
  // Bath has no dirty version, so this makes 1 + 2 * 11 = 23 clips, as many as SpineAniName has. A
  // clip added there must be added here too.
  for (std::string clip : {"BigEat", "HandDrink", "HandEat", "Hungry", "Idle_01", "Idle_02", "Idle_03", "Idle_04",
                           "Play", "Sleep", "Wronged"})
    clips.insert(clips.end(), {clip, clip + "_Dirty"});
  for (const GameData::Pet& kind : GameData::PetList()) {
    Ref<Puppet> pet = Make(kind.nameId + "Pet");
    for (const std::string& clip : clips) {
      SCOPED_TRACE(kind.nameId + " " + clip);
      pet->Play(clip, Looping);
      EXPECT_EQ(pet.Child("Mud").IsShown(), clip.ends_with("_Dirty"));
      const Vec start = pet.Child("Snout").Position();
      bool hasMoved = false;
      // Looks at the clip every 0.1 seconds, so a wrong face shown for less time than that can be
      // missed. A clip of length 0 never enters the loop and fails the check for movement below.
      for (Seconds time{0}; time < pet->Length(clip); time += Seconds(0.1f)) {
        pet->GoTo(time);
        ASSERT_EQ(ShownOf(pet, {"Eyes", "EyesShut", "EyesGlad"}), 1) << time.count();
        ASSERT_EQ(ShownOf(pet, {"Mouth", "MouthOpen", "MouthSad"}), 1) << time.count();
        hasMoved |= pet.Child("Snout").Position() != start;
      }
      EXPECT_TRUE(hasMoved);
    }
  }
}

TEST_F(Animals, HaveTheirRoomsIconsAndEggs) {
  for (const GameData::Pet& kind : GameData::PetList()) {
    inside::LoadSprite("PetBg/" + kind.nameId);
    // The empty ending is the plain icon; "_PlayIcon" is the ending that Pets::WishOf adds for
    // Heart.
    for (const char* icon : {"", "_PlayIcon", "_preview", "_Egg"}) inside::LoadSprite("PetIcons/" + kind.nameId + icon);
    Ref<Puppet> egg = Make(kind.nameId + "Egg");
    for (const char* skin : {"D2", "D1"}) egg->SetSkin(skin);
    // Looping even the clips that the game plays once is enough here, since only a logged message
    // can fail this test.
    for (int clip = 1; clip <= 8; clip++) egg->Play(std::to_string(clip), Looping);
  }
  Make("PetHeart")->Play("Play", Looping);
}

TEST_F(Animals, HaveImagesForAllPetItems) {
  using namespace GameData;
  for (auto [items, kind] : {std::pair{&FoodList(), "Food/"}, {&DrinkList(), "Water/"}, {&WashToolList(), "WashTool/"}})
    for (const PetResourceItem& item : *items) {
      inside::LoadSprite(GetPetsItemsSpriteIcon(item.iconName));
      inside::LoadSprite(kind + item.nameId);
      // Drinks have no "di" image: SpineManager fills a single slot for Water, but two for Food
      // and WashTool.
      if (items != &DrinkList()) inside::LoadSprite(kind + item.nameId + "di");
    }
}

}  // namespace
