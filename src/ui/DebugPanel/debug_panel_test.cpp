// The debug panel is only offered to testers, and its lines work.
#include "data/sr_options.h"
#include "engine/draw/quality.h"
#include "engine/scroll.h"
#include "game/sound_mgr.h"
#include "game/start_test.h"
#include "play/script_test.h"
#include "play/stage.h"
#include "services/outside_test.h"

namespace {

using play::ByTouch;

class DebugPanelTest : public StartTest {
 protected:
  ~DebugPanelTest() override {
    ClosePanel();
    draw::quality = {};
    SROptions::SkipAdBoolean = GameSetup::appConfig().InDebugMode = false;
  }

  static void ClosePanel() { ViewController::CloseTopView(ViewController::FindTopView("DebugPanel")); }
  static void Tap(const std::string& node) {
    play::Find("DebugPanel/Options").Get<ScrollView>()->ScrollTo(play::Find(node), 0s);
    EXPECT_TRUE(ByTouch({"tap " + node, "wait 0.3"}));
  }
};

TEST_F(DebugPanelTest, IsShownOnlyToTesters) {
  struct {
    bool isDebugBuild, hasFlag, isSwitchedOn, isOffered;
  } cases[] = {
      {false, false, true, false}, {false, true, false, false}, {false, true, true, true}, {true, false, false, true}};
  for (auto [isDebugBuild, hasFlag, isSwitchedOn, isOffered] : cases) {
    GameSetup::appConfig().InDebugMode = isDebugBuild;
    UserData::OpenTextLogForRelease = hasFlag;
    QZVClient::QZVSwitcherConfig config;
    config.OpenTestLog = isSwitchedOn;
    Global::SetRemoteConfig(config);
    Start();
    EXPECT_EQ(bool(ViewController::FindTopView("DebugPanel")), isOffered) << isDebugBuild << hasFlag << isSwitchedOn;
    ClosePanel();
  }
}

TEST_F(DebugPanelTest, OptionsPerformTheirActions) {
  struct Phone : Vibrator {
    void Vibrate(Time time, int strength) override {
      felt += std::to_string(time.count()) + "ms" + std::to_string(strength);
    }
    void PlayEffect(std::string name) override { felt += " " + name + " "; }
    void Compose(std::vector<int> primitives) override {
      for (int primitive : primitives) felt += std::to_string(primitive);
    }
    std::string felt;
  };
  Instead<Vibrator, Phone> phone;
  UserData::OpenTextLogForRelease = true;
  Start();
  ASSERT_TRUE(ByTouch({"tap Handle"}));
  int money = UserData::Money;
  for (const char* line : {"SkipAdBoolean/Toggle", "AddMoney", "CloseBGM", "AmplitudeValue/More", "DEFAULT_AMPLITUDE",
                           "EFFECT_TICK", "PRIMITIVE_CLICK", "PRIMITIVE_SPIN", "ShadowQuality/Less", "Depth/More"})
    Tap(line);
  EXPECT_TRUE(SROptions::SkipAdBoolean);
  EXPECT_EQ(UserData::Money, money + 100);
  EXPECT_EQ(SoundMgr::BGMPlayer().Volume(), 0);
  EXPECT_EQ(SROptions::AmplitudeValue, 255) << "255 is the maximum";
  EXPECT_EQ(phone->felt, "15ms-1 EFFECT_TICK 1113");
  EXPECT_EQ(draw::quality.shadows, draw::Quality::Hard);
  EXPECT_EQ(EngineSetting::GetInt("ChangeDepthInt"), 9);

  play::Find("DebugPanel/Options").Get<ScrollView>()->SetPosition(0);
  ByTouch({"tap ClearUserData"});  // result ignored, because the action logs an error, which makes any script fail
  EXPECT_FALSE(EngineSetting::Has("ChangeDepthInt"));
  EXPECT_EQ(UserData::Money, 0);
}

}  // namespace
