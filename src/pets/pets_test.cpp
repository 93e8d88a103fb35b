// The pets' screens, played by touch: buying and giving items, strokes, the tutorial, eggs and notifications.
#include "engine/controls.h"
#include "engine/run/frames_test.h"
#include "engine/store/prefs.h"
#include "engine/touch/fingers.h"
#include "game/sound_mgr.h"
#include "game/start_test.h"
#include "pets/ConfirmPurchaseView/purchase_guide_widget.h"
#include "pets/PetToastView/pet_toast_view.h"
#include "pets/PetsView/pets_view.h"
#include "play/script_test.h"
#include "play/stage.h"
#include "play/tap_test.h"

namespace {

using GameData::PetInfo;
using play::ByTouch;
using Switches = QZVClient::QZVSwitcherConfig;

bool IsOpen(const char* screen) { return bool(ViewController::FindView(screen)); }
const PetInfo& Capybara() { return *GameData::GetPetInfoWithId("Capybara"); }
const GameData::PetResourceItem& Food() { return GameData::FoodList()[0]; }

class PetsTest : public StartTest {
 protected:
  // The clock is set before the start, and its hour, 21, returns in the expected reports and
  // delays. Step 6 is the one a finished tutorial ends with, so the tutorial stays away unless a
  // test sets a lower step.
  PetsTest() {
    SetClock({2026, 1, 14, 21, 10});
    Start();
    UserData::SetHatchGuideStep(6);
  }

  // Each pet begins as an egg; it is either left to hatch from now on or hatched at once. Food
  // starts at 10, which the tests add to, and the wanted food is the first of the list, so that
  // they know which item its bubble offers.
  static void Own(const std::string& id, bool isEgg = false) {
    PetInfo pet{.ID = id,
                .IsEgg = true,
                .Food = 10,
                .WantEatItemIconName = Food().iconName,
                .WantDrinkItemIconName = GameData::GetRandomDrinkIconName(),
                .WantWashItemIconName = GameData::GetRandomWashIconName()};
    if (isEgg) UserData::SetHatchBeginTime(DateTimeText(Now()));
    else Pets::Hatch(pet, UnixSeconds());
    GameData::AddPetInfo(pet);
    UserData::SetLastEggID(id);
  }

  // Replaces the whole configuration: the other switches return to their defaults, so two calls
  // don't add up.
  static void Switch(bool Switches::* which, bool isOn) {
    Switches switches;
    switches.*which = isOn;
    Global::SetRemoteConfig(switches);
  }

  // One of five levels remains, so that a single win is enough for the egg.
  static testing::AssertionResult WinAnEgg() {
    UserData::SetGainEggNeedLevelNum(5);
    UserData::SetGainEggRemainLevelNum(1);
    return ByTouch({"tap Levels/Page0/0", "tap Switch", "tap Claim"});
  }

  static void Tap(const std::string& node) { play::Tap(play::Find(node), 12); }
};

TEST_F(PetsTest, HomeAndPetTabsHaveTheirOwnMusic) {
  Own("Capybara");
  for (auto [tab, music] : {std::pair("PetTab", "pet_bgm"), {"CalmoTab", "default_bgm"}}) {
    ASSERT_TRUE(ByTouch({std::string("tap ") + tab}));
    EXPECT_EQ(SoundMgr::BGMPlayer().CurrentClip().Name(), music);
  }
}

TEST_F(PetsTest, ItemsArePaidOnceAndNeedEnoughCoins) {
  Own("Capybara");
  // The money would be enough for two, so a second purchase by the second tap would show as two
  // items and no coins.
  UserData::Money = 2 * Food().coins;
  ASSERT_TRUE(ByTouch({"tap PetTab", "tap FoodBar", "tap " + Food().name}));
  Tap("Buy");
  Tap("Buy");
  EXPECT_TRUE(ByTouch({"see " + Food().name + "/Num 1", "see CoinText " + std::to_string(Food().coins)}));

  Tap(Food().name);
  Tap("CalmoTab");  // while the food is still flying to the pet
  // The food counts in full and the item is used up, although the tab was left before the flight
  // ended.
  EXPECT_EQ(Capybara().Food, 10 + Food().StatusValue);
  EXPECT_EQ(UserData::GetPetItemCount(Food().name), 0);

  ASSERT_TRUE(ByTouch({"tap PetTab", "tap FoodBar", "tap " + Food().name}));
  // One coin too few must buy nothing; the exact price must be enough and leave 0.
  UserData::Money = Food().coins - 1;
  Tap("Buy");
  EXPECT_EQ(UserData::GetPetItemCount(Food().name), 0);
  UserData::Money = Food().coins;
  Tap("Buy");
  EXPECT_EQ(UserData::Money, 0);
}

// Takes the saved file as it was after buying and feeding, and reads it again cut off at each
// length since before the purchase. Every cut stands for a crash at that byte, after which the
// player must still have the coins, the item or the fed pet.
TEST_F(PetsTest, PaidItemsSurviveACrashAtAnyMoment) {
  Own("Capybara");
  UserData::Money = Food().coins;
  ASSERT_TRUE(ByTouch({"tap PetTab", "tap FoodBar"}));
  // Measured after the pet and the money were saved, so that even the shortest cut contains both.
  const size_t before = DataFolder().Read("prefs")->size();
  ASSERT_TRUE(ByTouch({"tap " + Food().name, "tap Buy", "see " + Food().name + "/Num 1", "tap " + Food().name}));
  const std::string written = DataFolder().Read("prefs").value();
  ASSERT_EQ(Capybara().Food, 10 + Food().StatusValue);
  // Stays true for the longer cuts once one of them has shown the fed pet, because a later cut may
  // hold an empty "UnwrittenPets".
  bool isFed = false;
  for (size_t length = before; length <= written.size(); length++) {
    Folder(path).Write("ended/prefs", written.substr(0, length));
    const Preferences prefs(path + "/ended/prefs");
    const std::string pets = prefs.GetText("UnwrittenPets");
    if (!pets.empty()) isFed = ReadRecord<GameData::UserPetData>(pets).UserPetList[0].Food > 10;
    const int items = prefs.GetInt("Egg_Item_COUNT_" + Food().name);
    // Coins, items and the meal are all counted at the price of one item. With a price of 10, the
    // sum is 10 + 0 before the purchase and 0 + 10 after it. More than 10 is accepted, as when the
    // item is written before the payment; less means that something paid for was lost. The message
    // gives the number of bytes after the start.
    ASSERT_GE(prefs.GetInt("Money") + (items + isFed) * Food().coins, Food().coins) << length - before;
  }
}

TEST_F(PetsTest, VideoRewardsAreGivenEvenIfTheScreenWasClosed) {
  Own("Capybara");
  // The first video is closed early and must give nothing. The second is still running when the
  // screen is closed below.
  ASSERT_TRUE(ByTouch({"tap PetTab", "tap RightTop", "tap Ad", "ad closed", "tap Ad", "see AdForm"}));
  EXPECT_EQ(UserData::GetPetItemCount(Food().name), 0);
  ViewController::CloseView("PetsView");
  ASSERT_TRUE(ByTouch({"ad watched"}));
  // The reward comes from PetAds, which doesn't belong to the closed screen.
  EXPECT_EQ(UserData::GetPetItemCount(Food().name), 1);
}

TEST_F(PetsTest, StrokingRaisesIntimacyEveryHalfSecond) {
  Own("Capybara");
  ASSERT_TRUE(ByTouch({"tap PetTab"}));
  const Vec fur = play::ScreenPointOf(play::Find("StrokeArea"));
  PressFinger(0, fur);
  Frames(1);
  MoveFinger(0, fur + Vec(90, 0));
  // At 60 frames a second, 114 frames are 1.9 s, which hold three whole half seconds; the 15
  // points below are thus 5 for each.
  Frames(114);
  LiftFinger(0);
  // A further second without a finger must add nothing.
  Frames(60);
  EXPECT_EQ(Capybara().Intimacy, 15);
}

TEST_F(PetsTest, RubbingTheHatchingEggDoesNotStrokeThePet) {
  Own("Capybara", true);
  // Step 0 switches the tutorial on, since the name dialog that must not open too early belongs to
  // it.
  UserData::SetHatchGuideStep(0);
  ASSERT_TRUE(ByTouch({"tap PetTab", "hours 24", "wait 1.2"}));
  const Vec shell = play::ScreenPointOf(play::Find("StrokeArea"));
  // The finger goes down before the egg opens and is lifted only when the success screen is there.
  // Lifting it must neither count as a tap on that screen nor, together with the movement, as a
  // stroke.
  PressFinger(0, shell);
  Frames(1);
  MoveFinger(0, shell + Vec(90, 0));
  ASSERT_TRUE(Soon([] { return IsOpen("PetHatchSuccessView"); }));
  Frames(60);
  LiftFinger(0);
  Frames(1);
  EXPECT_FALSE(IsOpen("PetNameView")) << "the tutorial must wait for a tap";
  EXPECT_EQ(Capybara().Intimacy, 0);
}

TEST_F(PetsTest, NameDialogStaysAboveTheKeyboardUntilATapOutside) {
  Own("Capybara");
  ASSERT_TRUE(ByTouch({"tap PetTab", "tap PetIcon", "tap NameInput"}));
  const Node dialog = play::Find("PetNameView/Body");
  // The dialog rests at height 0 and is raised while the keyboard is wanted; the tap on its title
  // must bring it back.
  EXPECT_GT(dialog.LocalPosition().y, 400);
  ASSERT_TRUE(ByTouch({"type Mochi", "tap PetNameView/Title"}));
  EXPECT_NEAR(dialog.LocalPosition().y, 0, 0.1);
  EXPECT_FALSE(TextInput::IsWanted());
  EXPECT_TRUE(ByTouch({"tap NameInput", "tap Save", "see PetName Mochi"}));
}

TEST_F(PetsTest, FinishedCountdownOfAnEggDoesNotAffectTheShownPet) {
  Own("Capybara");
  const std::string second = GameData::PetList().at(1).nameId;
  Own(second, true);
  // An egg takes 24 hours, so this lets the second pet's countdown run out while Capybara is the
  // pet on the screen.
  ASSERT_TRUE(ByTouch({"tap PetTab", "see " + second + "Cell/Time 24:00:00", "hours 24", "wait 5"}));
  EXPECT_EQ(play::Find("PetList/Content").ChildCount(), 2) << "only the player's own pets are listed";
  EXPECT_FALSE(IsOpen("PetHatchSuccessView"));
  // Capybara hatched on the 14th, and it is the 15th by now: a changed day would mean that the end
  // of the countdown had hatched the wrong pet.
  EXPECT_EQ(Capybara().HatchTime.day, 14);
  EXPECT_TRUE(GameData::GetPetInfoWithId(second)->IsHatchOver);
  // The finished egg hatches only when the player chooses it in the list.
  ASSERT_TRUE(ByTouch({"tap " + second + "Cell", "tap PetHatchSuccessView/Tap", "see " + second + "Pet"}));
  EXPECT_FALSE(GameData::GetPetInfoWithId(second)->IsEgg);
}

TEST_F(PetsTest, TutorialContinuesOrIsCompleteAfterARestart) {
  // Round number "steps" plays that many entries of this list, restarts the game and expects the
  // entry of "afterwards" with the same index. In round 2, for example, the name dialog is closed
  // and BtnOK tapped, and after the restart the message must be there.
  const std::vector<std::string> way = {"tap PetNameView/Close", "tap BtnOK",     "pull StrokeArea by 160 0",
                                        "follow Pointer",        "tap Body/Free", "follow Pointer"};
  const char* afterwards[] = {"see PetNameView",        "see PetNameView",        "see TxtMsg",
                              "gone PetHatchGuideView", "gone PetHatchGuideView", "gone PetHatchGuideView"};
  Own("Capybara");
  for (size_t steps = 0; steps < way.size(); steps++) {
    // Each round begins the tutorial anew, whatever the round before has saved.
    UserData::SetHatchGuideStep(0);
    ASSERT_TRUE(ByTouch({"tap PetTab"}));
    for (size_t i = 0; i < steps; i++) ASSERT_TRUE(ByTouch({way[i]}));
    Start();
    EXPECT_TRUE(ByTouch({"tap PetTab", afterwards[steps]})) << steps;
    // The third entry, the stroke, is the turning point: from then on, a restart leaves the
    // tutorial complete.
    EXPECT_EQ(UserData::IsHatchGuideCompleted(), steps > 2) << steps;
    ViewController::CloseView("PetsView");
    ASSERT_TRUE(ByTouch({"tap CalmoTab"}));
  }
}

TEST_F(PetsTest, TappingTheBubbleContinuesTheTutorial) {
  Own("Capybara");
  UserData::SetHatchGuideStep(1);
  // The bubble itself must work like its button: a tap on it takes BtnOK away and leads on to
  // stroking.
  ASSERT_TRUE(ByTouch({"tap PetTab", "see BtnOK", "tap LeftTop", "gone BtnOK", "see TxtMsg"}));
  EXPECT_TRUE(ByTouch({"pull StrokeArea by 160 0"}));
}

TEST_F(PetsTest, EggShowsNoBubbleWhileItsDialogIsOpen) {
  Own("Capybara", true);
  // The bubble appears within 4 s when nothing covers the egg, so waiting just as long with the
  // dialog open shows that it is held back.
  ASSERT_TRUE(ByTouch({"tap PetTab", "wait 4", "see EggBubble", "tap SpeedUp", "gone EggBubble", "wait 4"}));
  EXPECT_FALSE(play::Find("EggBubble").IsShown());
  EXPECT_TRUE(ByTouch({"tap PetSpeedUpView/Close", "wait 4", "see EggBubble"}));
}

TEST_F(PetsTest, LongNamesShrinkBeforeTheyScroll) {
  Own("Capybara");
  ASSERT_TRUE(ByTouch({"tap PetTab"}));
  // PetNameAgain is shown only for a name that scrolls. The ten letters in the middle must still
  // do without it, and only the longest name needs it.
  for (auto [name, runs] : {std::pair("Mo", false), {"Marshmallo", false}, {"Marshmallow the First", true}}) {
    PetsView::Find()->Rename(name);
    EXPECT_EQ(play::Find("PetNameAgain").IsShown(), runs) << name;
  }
}

TEST_F(PetsTest, NamesAreKeptAsTypedIfAnyLetterCanBeDrawn) {
  Own("Capybara");
  ASSERT_TRUE(ByTouch({"tap PetTab"}));
  // A name of nothing but an emoji counts as no name, and the dialog below must refuse to save it.
  PetsView::Find()->Rename("🐾");
  EXPECT_TRUE(ByTouch({"see NoName", "tap PetIcon", "tap NameInput", "type 🐾"}));
  EXPECT_FALSE(play::Find("Save").Get<Button>()->IsInteractive());
  // Greek and Cyrillic letters with marks must count as drawable. Each value replaces the one
  // before, so the last letter stays in the field.
  for (const char* letter : {"ά", "і", "ї", "є", "ў", "ѓ"}) {
    play::Find("NameInput").Get<TextInput>()->SetValue(letter);
    EXPECT_FALSE(play::Find("NameInput").Get<TextInput>()->IsBlank()) << letter;
  }
  EXPECT_TRUE(ByTouch({"type Μάγια🐾", "tap Save", "gone NoName"}));
  // Typing adds to the letter left by the loop, which is why the name begins with it. The emoji is
  // kept, since other letters can be drawn.
  EXPECT_EQ(Capybara().Name, "ѓΜάγια🐾");
}

TEST_F(PetsTest, TutorialContinuesWhenTheWantedItemNoLongerExists) {
  Own("Capybara");
  PetInfo pet = Capybara();
  // Stands for an item that was saved as the pet's wish but is no longer in the food list.
  pet.WantEatItemIconName = "Plum";
  GameData::UpdatePetInfo(pet);
  UserData::SetHatchGuideStep(2);
  EXPECT_TRUE(ByTouch({"tap PetTab", "pull StrokeArea by 160 0", "follow Pointer", "tap Body/Free", "follow Pointer",
                       "gone PetHatchGuideView"}));
}

TEST_F(PetsTest, TutorialContinuesAfterTheShopWasClosed) {
  Own("Capybara");
  UserData::SetHatchGuideStep(2);
  // Following the pointer opens the shop; the wait gives the hand time to come back if it wrongly
  // would.
  ASSERT_TRUE(ByTouch({"tap PetTab", "pull StrokeArea by 160 0", "follow Pointer", "wait 2"}));
  EXPECT_FALSE(play::Find("PetHatchGuideView/Pointer").IsShown())
      << "the hand must not point at a button behind the shop";
  // With the shop closed, the hand must lead to it again, and the tutorial must run to its end as
  // if nothing had happened.
  ASSERT_TRUE(ByTouch({"tap ConfirmPurchaseView/Close", "follow Pointer", "tap Body/Free", "follow Pointer",
                       "gone PetHatchGuideView", "tap CalmoTab"}));
  EXPECT_EQ(UserData::GetHatchGuideStep(), 6);
  // The free item was given and eaten exactly once, in spite of the two visits to the shop.
  EXPECT_EQ(Capybara().Food, 10 + Food().StatusValue);
}

TEST_F(PetsTest, PetsCanBeOpenedFromTheOldHomeScreenAndLeft) {
  Own("Capybara", true);
  // Puts the old home screen in place of the tabs, so that the pets are a screen of their own with
  // a way back.
  ViewController::CloseAllView();
  ViewController::ShowView("HomeView");
  // The pets' screen is left in two ways: by its back button, and by playing a level from the
  // speed-up dialog, which must close it too.
  EXPECT_TRUE(ByTouch({"tap HomeView/Pet", "tap PetsView/Back", "gone PetsView", "tap HomeView/Pet", "tap SpeedUp",
                       "tap PlayLevel", "see InGameView", "gone PetsView"}));
}

TEST_F(PetsTest, WithTheOldHomeScreenPetsOpenInFrontOfTheCompletionScreen) {
  Switch(&Switches::UseNewHomeView_v3, false);
  ASSERT_TRUE(WinAnEgg());
  ASSERT_TRUE(ByTouch({"see PetsView/CapybaraEgg", "see PetsView/Coins"}));
  // Sets the banner flag and reads the button's height at once, without letting a frame pass.
  auto heightWith = [](bool banner) {
    Global::IsBannerActive = banner;
    return play::Find("SpeedUp").LocalPosition().y;
  };
  const float raised = heightWith(true);
  // Setting the same state again must not raise the button a second time.
  EXPECT_EQ(heightWith(true), raised);
  // Without the banner, the button sits lower by 60, or by 120 on the screens of the two kinds
  // named here.
  EXPECT_EQ(heightWith(false), raised - (Global::IS_IPHONEX || Global::IS_IPAD ? 120 : 60));
  EXPECT_TRUE(ByTouch({"tap PetsView/Back", "see HatchProgress/Egg", "tap PetsNew", "tap PetsView/Back", "tap Next",
                       "see CoinText 20", "gone PetGameCompletedView"}));
}

TEST_F(PetsTest, AnEggThatNeedsNoTimeHatchesAtOnce) {
  // The egg won below then has no countdown, and the success screen must come without any waiting.
  Switch(&Switches::NoNeedHatch, true);
  ASSERT_TRUE(WinAnEgg());
  EXPECT_TRUE(ByTouch({"see PetsView/CapybaraEgg"}));
  EXPECT_FALSE(play::Find("PetsView/HatchProgress").IsShown());
  EXPECT_TRUE(ByTouch({"tap PetHatchSuccessView/Tap", "see CapybaraPet"}));
  // Time taken off this egg must not be left in the saved data.
  EXPECT_EQ(UserData::GetReduceTime(), 0) << "the next egg must not hatch earlier";
}

TEST_F(PetsTest, OnlyTestersSeeTheButtonsThatShortenHatching) {
  Own("Capybara", true);
  ASSERT_TRUE(ByTouch({"tap PetTab", "see SpeedUp", "gone HatchOver", "gone HatchReduce", "tap CalmoTab"}));
  GameSetup::appConfig().InDebugMode = true;
  // One tap takes an hour off the 24, and HatchOver ends the rest.
  EXPECT_TRUE(ByTouch({"tap PetTab", "tap HatchReduce", "see HatchProgress/Time 23:00:00", "tap HatchOver",
                       "see PetHatchSuccessView"}));
  // The flag isn't part of the saved player, so it is set back here for the tests that follow.
  GameSetup::appConfig().InDebugMode = false;
}

TEST_F(PetsTest, PetEventsAreReportedWithTheirParameters) {
  Own("Capybara", true);
  UserData::Money = Food().coins + 7;
  UserData::PlayGamesCount = 3;
  // The video takes one hour off the 24 and counts as watched. The egg from 21:10 is therefore due
  // at 20:10 on the next day, which is exactly the time set below.
  ASSERT_TRUE(ByTouch({"tap PetTab", "tap SpeedUp", "tap Reduce", "ad watched"}));
  SetClock({2026, 1, 15, 20, 10});
  ASSERT_TRUE(ByTouch({"tap PetHatchSuccessView/Tap", "pull StrokeArea by 160 0", "tap RightTop", "tap Buy",
                       "gone ConfirmPurchaseView", "tap " + Food().name, "see Snack"}));
  // The hours show when each event happened: 21 for the first visit, 20 for those after the clock
  // was moved. The price is paid from price + 7 coins, so 7 remain.
  const std::pair<const char*, const char*> reports[] = {
      {"EnterPet", "fromWhere=homePet clockTime=21 isSleep=False isHatched=False"},
      {"EggHatched",
       "number=1 playGamesCount=3 watchVideoCount=1 where=homePet pet_id=Capybara hatch_Time=20 gameType=CalmoGame "
       "level=1 levelId=LightOn"},
      {"TouchPet", "isSad=True clockTime=20"},
      {"BuyFood", "way=bubble_coin remainingCoins=7"},
      {"FeedFood", "fromWhere=tapItem isHungry=True clockTime=20 remainingCoins=7"}};
  for (const auto& [name, said] : reports) EXPECT_EQ(Recorder::values[name], said) << name;
  // The counts of games and videos belong to one egg: they were reported as 3 and 1 with its
  // hatching and then begin again at 0.
  EXPECT_EQ(UserData::PlayGamesCount + UserData::watchVideoCount, 0);
}

TEST_F(PetsTest, ShopHintAndToastsDisappearByThemselves) {
  Own("Capybara");
  ASSERT_TRUE(ByTouch({"tap PetTab", "tap RightTop"}));
  // Starts the hint directly instead of waiting for the shop to show it.
  engine::Run(play::Find("Focus").Get<PurchaseGuideWidget>()->ShowGuide());
  EXPECT_TRUE(ByTouch({"see Focus/Mask", "see Focus/Hand", "gone Focus/Mask", "tap ConfirmPurchaseView/Close"}));

  using enum PetToastView::E_ToastFrom;
  // The origin decides what becomes of the given word: it is put into a sentence for the first
  // two, and is itself the whole text for Feeding. PetsView means the origin here, not the
  // screen's class.
  for (auto [from, given, said] : {std::tuple{PetsView, "feed", "Egg is hatching... \nCan't feed it yet!"},
                                   {GameCompletedView, "45", "Unlock after level 45"},
                                   {Feeding, "It eats.", "It eats."}}) {
    Node toast = ViewController::ShowView("PetToastView", false, {from, given});
    EXPECT_EQ(play::TextOf(toast), said);
    // After 110 frames the toast must have destroyed itself, not only become invisible.
    Frames(110);
    EXPECT_FALSE(toast);
  }
}

TEST_F(PetsTest, BothStepsOfTheEggTutorialLeadToTheSpeedUpDialog) {
  Own("Capybara", true);
  ASSERT_TRUE(ByTouch({"tap PetTab"}));
  for (int step : {0, 1}) {
    // The screen's first value is the step to show; each is opened separately, so both are tested
    // from the same state.
    ViewController::ShowView("PetGainGuideView", false, {step});
    EXPECT_TRUE(ByTouch({"see TxtMsg", "follow Pointer", "tap PetSpeedUpView/Close", "gone PetSpeedUpView"})) << step;
    ViewController::CloseView("PetGainGuideView");
  }
}

TEST_F(PetsTest, AllowingNotificationsGivesCoinsOnce) {
  // Makes the player one who hasn't been asked yet.
  EngineSetting::Remove(GameConfig::KEY::HasNotificationAuthority);
  Own("Capybara");
  ASSERT_TRUE(ByTouch({"tap Levels/Page0/0", "tap InGameView/Back", "tap GameSettingView/NewHome", "tap Enable"}));
  // Plays the return to the game, on which the dialog must close and the coins be given.
  GameLauncher::HandlePause(false);
  EXPECT_TRUE(ByTouch({"gone PetNotificationView"}));
  EXPECT_EQ(UserData::Money, 50);
  EXPECT_TRUE(UserData::IsOpenPetNotification);
}

TEST_F(PetsTest, PetNotificationsReplaceEarlierOnes) {
  using Delays = std::map<int, std::chrono::milliseconds>;
  // Puts the game in the background, which is when it plans, and returns what is then scheduled,
  // by id.
  auto putAside = [] {
    GameLauncher::HandlePause(true);
    Delays delays;
    for (const auto& [id, notice] : The<Notices>().planned) delays[id] = notice.delay;
    return delays;
  };
  Own("Capybara");
  EXPECT_EQ(putAside().size(), 7u) << "until pet notifications are allowed, those of the first week are scheduled";
  UserData::IsOpenPetNotification = true;
  // The pet's call comes after 4 hours; its reminder at 9:00 is 11:50 away from 21:10.
  EXPECT_EQ(putAside(), (Delays{{101, 4h}, {102, 11h + 50min}}));
  const std::string& call = The<Notices>().planned[101].text;
  // The text is chosen at random, but each text about hunger has one of these words and none about
  // thirst has.
  EXPECT_TRUE(call.find("starving") != call.npos || call.find("tasty") != call.npos) << call;

  SetClock({2026, 1, 15, 12});
  Own("Second", true);
  // The new egg is ready in 24 hours. The two pets' reminders at 9:00 and 12:00 are 21 and 0 hours
  // away from noon. Ids 101 and 102 are gone, and no call after 4 hours is planned, since the pet
  // used last is an egg.
  EXPECT_EQ(putAside(), (Delays{{103, 24h}, {104, 21h}, {105, 0h}}));
  EXPECT_EQ(The<Notices>().planned[103].title, "🌟 Surprise! 🐣");
  // Planning again takes the next ids and removes 103 to 105, so that there are still three.
  EXPECT_EQ(putAside().begin()->first, 106);
  EXPECT_EQ(putAside().size(), 3u);
}

}  // namespace
