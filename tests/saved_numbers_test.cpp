// The game must be playable whatever numbers a saved game contains. An integer overflow ends this test, as it is built
// with a sanitizer.
#include <climits>

#include "data/pet_data.h"
#include "data/player_test.h"
#include "data/user_data.h"
#include "engine/run/frames_test.h"
#include "game/dot_event.h"
#include "game/game_controller.h"
#include "game/start.h"
#include "game/view.h"
#include "services/notifications.h"
#include "stock/data/values_as_text.h"

namespace {

using SavedNumbersTest = PlayerTest;

// Writes the same number under each of these keys, which stand for money, counters, levels and
// steps, to bring sums and indices to their limits. One further key gets INT_MAX in either case.
void SetAllTo(int number) {
  for (const char* key :
       {"Money", "User_K_User_Current_TotalGetMoney", "TotalAdCount", "StartIntAdCount", "PlayGamesCount",
        "LastLevelIndex", "LastPageIndex", "CategoryLevel_CalmoGame", "CategoryLastLevel_CalmoGame",
        "Egg_Hatch_Reduce_Time", "Gain_Egg_NEED_Level_Num", "Hatch_Guide_Step"})
    EngineSetting::SetInt(key, number);
  EngineSetting::SetInt("Gain_Egg_Remain_Level_Num", INT_MAX);
}

}  // namespace

TEST_F(SavedNumbersTest, GameIsPlayableWithTheLargestAndSmallestInt) {
  GameLauncher::Instance();
  ASSERT_TRUE(
      Soon([] { return ViewController::FindView("HomeView_v2") && !ViewController::FindTopView("SplashView"); }));
  int level = 0;
  // The second date is thousands of years ahead. An int holds only about 68 years in seconds, so a
  // remaining time counted that way would overflow.
  for (const char* hatchBegin : {"", "12/31/9999 00:00:00"}) {
    for (int number : {INT_MIN, INT_MAX}) {
      SetAllTo(number);
      UserData::SetHatchBeginTime(hatchBegin);
      ViewController::ShowView("HomeView_v2", false, {1});  // opens the page with the list of levels
      Frames(10);
      GameController::SetCurrentCategory(GameData::categoryList().at(0));
      // The level rises with each of the four rounds, from 1 to 4, so no round repeats an earlier
      // one.
      GameController::EnterLevel(GameCategoryEnum::CalmoGame, ++level);
      Frames(10);
      QZCommon::DotEvent::StartWatchVideo("test", true, 0);
      GameController::FinishGame();
      EXPECT_TRUE(Soon([] { return bool(ViewController::FindView("PetGameCompletedView")); })) << number;
      Frames(180);
      UserData::AddMoney(number);
      // INT_MAX must leave a positive sum and INT_MIN must not. A sum that wrapped around would
      // have the wrong sign.
      EXPECT_EQ(UserData::Money > 0, number > 0);
      GameController::ResetGameState();
      ViewController::CloseAllView();
      Frames(10);
    }
  }
}

TEST_F(SavedNumbersTest, InvalidSavedTimesAreIgnored) {
  SetClock({2026, 12, 26});
  // 1e300 is a well-formed number but far beyond a 64-bit integer, and converting it without a
  // check is undefined in C++. Such a time must count as if the game had been installed just now.
  for (const char* key : {"FistLaunchTime", "SDK_Register_Time"}) EngineSetting::SetString(key, "1e300");
  EXPECT_EQ(SevenDayNotification::GetInstallDays(), 0);
  EXPECT_EQ(Global::GetRegisterTime(), UnixMilliseconds());
}
