// Screens and pop-ups: opening, stacking, closing and callbacks.
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "data/global.h"
#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/messages.h"
#include "engine/objects/object.h"
#include "engine/run/frames_test.h"
#include "engine/store/web.h"
#include "engine/touch/fingers.h"
#include "services/outside.h"
#include "stock/ui/BannerTuning/banner_tuning.h"
#include "stock/ui/DialogForm/dialog_form.h"
#include "stock/ui/TransitionsSpineForm/transitions_spine.h"
#include "stock/ui/connect_fail.h"
#include "ui/finger_guides.h"

namespace {

using namespace QZCommon;

// Presses and lifts the first finger at the node's position, as the UI camera shows it. A tap
// takes four frames, which the tests must include when they count frames up to an event.
void Tap(Node node) {
  Vec at = CameraNamed("UICamera")->ToScreen(node.Position());
  PressFinger(0, at);
  Frames(2);
  LiftFinger(0);
  Frames(2);
}

// Hands out callbacks that are tied to this component and write down their word when called. Each
// word is followed by a space, so heard shows the order of the calls and also how often each was
// made.
struct Owner : Component {
  std::string heard;
  Callback<> Says(std::string what) {
    return {this, [this, what] { heard += what + " "; }};
  }
  Callback<std::any> SaysWith(std::string what) {
    // The argument must hold a std::string, or any_cast throws. With "yes" as the word and "!" as
    // the argument, "yes! " is added.
    return {this, [this, what](std::any with) { heard += what + std::any_cast<std::string>(with) + " "; }};
  }
};

struct ScreensTest : testing::Test {
  Node node = Scene().Create("Owner");
  Ref<Owner> owner = node.Add<Owner>();
  ~ScreensTest() override {
    ViewController::CloseAllView();
    node.Destroy();
    // 200 frames are more than 3 s, longer than a toast's default of 2 s, so the timers and fades
    // of one test have run out before the next test begins.
    Frames(200);
  }
  static Node Open(bool hideLast = false) { return ViewController::ShowView("MaskForm", hideLast); }
};

TEST_F(ScreensTest, NewScreensOpenInFrontOfEarlierOnes) {
  Node low = Open(), middle = Open(true), top = Open(true);
  EXPECT_EQ(low.Order(), 0);
  EXPECT_EQ(top.Order(), 2);
  EXPECT_FALSE(low.IsShown());
  EXPECT_FALSE(middle.IsShown());
  ViewController::CloseView(top);
  EXPECT_TRUE(middle.IsShown());
  middle.SetOrder(150);
  // The new screen goes one above the highest order, 150 + 1, so the order isn't simply the number
  // of open screens.
  EXPECT_EQ(Open().Order(), 151);
  EXPECT_FALSE(low.IsShown());
  ViewController::CloseView(middle);
  EXPECT_FALSE(low.IsShown()) << "closing a screen that isn't in front must not show the one behind it";
}

TEST_F(ScreensTest, CloseViewClosesExactlyTheGivenScreen) {
  Node old = Open(), young = Open();
  ViewController::CloseView(young);
  EXPECT_EQ(ViewController::FindView("MaskForm"), old);
  // The node is already closed, but an older screen with the same name is still open. The second
  // call must not close that one in its place.
  ViewController::CloseView(young);
  EXPECT_TRUE(old);
  young = Open();
  // A name closes the earliest of several screens that share it, while a node closes just that
  // one.
  ViewController::CloseView("MaskForm");
  EXPECT_FALSE(old);
  EXPECT_TRUE(young);
  EXPECT_FALSE(ViewController::ShowView("NoSuchView"));
}

TEST_F(ScreensTest, ScreensThatFadeOutCountAsClosed) {
  Node screen = Open();
  ViewController::CloseView(screen, 0.5s);
  EXPECT_FALSE(ViewController::FindView("MaskForm"));
  // The fade takes 0.5 s, which is 30 frames. The node still exists after 25 and is gone after 35,
  // although FindView has ignored it from the start.
  Frames(25);
  EXPECT_TRUE(screen);
  Frames(10);
  EXPECT_FALSE(screen);
}

TEST_F(ScreensTest, OnlyListedScreensLetTouchesThrough) {
  // These screens are expected to leave at least one of the tested points free, so that touches
  // reach the level below. The comparison is exact: a screen that starts or stops doing so must be
  // added to or taken off this list.
  const std::set<std::string> few{"BannerView",
                                  "CatchPanel",
                                  "ConnectFailForm",
                                  "DebugPanel",
                                  "DragGuideView",
                                  "FixFingerGuide",
                                  "GraffitiGesture",
                                  "GuideForm",
                                  "InGameView",
                                  "JigsawView",
                                  "ToastForm",
                                  "TripleMatchView",
                                  "TapToUnlockSelectLevelView"};
  std::set<std::string> open;
  int screens = 0;
  for (const auto& file : std::filesystem::directory_iterator(inside::PackageFolder())) {
    if (file.path().extension() != ".scene") continue;
    Node made = Scene().CreateFrom(file.path().stem().string());
    if (made.Get<View>()) {
      screens++;
      // Nine points are tried, three by three, from near one edge to near the other. A single
      // point without a widget puts the screen into the set.
      for (float x : {0.01f, 0.5f, 0.99f})
        for (float y : {0.01f, 0.5f, 0.99f})
          if (AllWidgetsAt({x * Screen().width, y * Screen().height}).empty()) open.insert(file.path().stem());
    }
    made.Destroy();
  }
  EXPECT_EQ(open, few);
  EXPECT_GT(screens, 20);
}

TEST_F(ScreensTest, ClosingDialogsAcceptOnlyOneAnswer) {
  struct Case {
    int mode;
    bool autoClose;
    const char *button, *heard;
  };
  // Each case opens a dialog and taps its button twice. Dialogs that close themselves must answer
  // once, even if the button still exists while they fade out. The last case stays open, so there
  // both taps count.
  for (Case c : {Case{1, true, "Confirm1", "yes! "},
                 {2, true, "Confirm2", "yes! "},
                 {2, true, "Cancel2", "no! "},
                 {1, true, "Close", "away! "},
                 {3, true, "Confirm3", "yes! "},
                 {2, false, "Confirm2", "yes! yes! "}}) {
    owner->heard.clear();
    UIExtension::OpenDialog({.Mode = c.mode,
                             .Title = "Leave?",
                             .OnClickConfirm = owner->SaysWith("yes"),
                             .OnClickCancel = owner->SaysWith("no"),
                             .OnClickClose = owner->SaysWith("away"),
                             .AutoClose = c.autoClose,
                             .UserData = std::string("!")});
    Frames(30);
    Node form = ViewController::FindTopView("DialogForm"), button = form.Child(c.button);
    EXPECT_EQ(form.Get<DialogForm>()->DialogMode(), c.mode);
    Tap(button);
    Frames(12);
    if (button) Tap(button);
    Frames(30);
    EXPECT_EQ(owner->heard, c.heard) << c.button;
    EXPECT_EQ(bool(form), !c.autoClose);
    ViewController::CloseTopView(form);
  }
}

TEST_F(ScreensTest, BlackTransitionBlocksTouches) {
  ViewController::ShowView("AdsUnlockLevelView", false, {owner->Says("unlock"), 3, "TurnOnLight"});
  Frames(30);
  Node screen = ViewController::FindView("AdsUnlockLevelView"), close = screen.Child("Close");
  UIExtension::TransitionsBlack(owner->Says("middle"), owner->Says("end"));
  // The transition takes this tap, so the screen below stays open. With the tap's four frames, 24
  // have passed at the first check and 29 at the second, so the middle is reached between them.
  // The second half is checked with the same numbers.
  Tap(close);
  Frames(20);
  EXPECT_EQ(owner->heard, "");
  Frames(5);
  EXPECT_EQ(owner->heard, "middle ");
  Tap(close);
  Frames(20);
  EXPECT_TRUE(ViewController::FindTopView("TransitionsBlackForm"));
  Frames(5);
  EXPECT_EQ(owner->heard, "middle end ");
  EXPECT_FALSE(ViewController::FindTopView("TransitionsBlackForm"));
  ASSERT_TRUE(screen);
  Tap(close);
  Tap(close);
  Frames(20);
  EXPECT_FALSE(screen);
}

TEST_F(ScreensTest, SpineTransitionCallsBackAndCloses) {
  UIExtension::TransitionsSpine(owner->Says("middle"));
  Frames(60);
  EXPECT_EQ(owner->heard, "middle ");
  EXPECT_FALSE(ViewController::FindTopView("TransitionsSpineForm"));
}

TEST_F(ScreensTest, SettingsCallBackAtTheCloseTapAndOnceTheyHaveFadedOut) {
  Node settings = ViewController::ShowView("GameSettingView", false, {true, owner->Says("on")});
  Frames(30);
  Tap(settings.Child("Close"));
  EXPECT_EQ(owner->heard, "on ");
  Frames(20);
  EXPECT_EQ(owner->heard, "on on ");
  // This screen is closed by code before it has received a tap, so heard must stay as it was.
  ViewController::CloseView(ViewController::ShowView("GameSettingView", false, {true, owner->Says("on")}));
  EXPECT_EQ(owner->heard, "on on ") << "closing the settings by code must not call back";
}

TEST_F(ScreensTest, SecondFingerCannotPressButtonsBehindANewScreen) {
  ViewController::ShowView("HomeView_v2", false, {0});
  Frames(30);
  Node home = ViewController::FindView("HomeView_v2");
  auto at = [&](const char* node) { return CameraNamed("UICamera")->ToScreen(home.Child(node).Position()); };
  PressFinger(0, at("Setting"));
  PressFinger(1, at("PetTab"));
  Frames(2);
  // Both fingers are down before the first one lifts and opens the settings. When the second
  // lifts, the button under it is behind the new screen, so its press must not switch to the pet
  // room.
  LiftFinger(0);
  LiftFinger(1);
  Frames(2);
  EXPECT_TRUE(ViewController::FindView("SettingView"));
  EXPECT_FALSE(home.Child("PetRoom").IsShown());
}

TEST_F(ScreensTest, NewToastsStayForTheirFullTime) {
  UIExtension::OpenToast({.Msg = "First", .Time = 0s});  // 0 s means the default of 2 s: the toast is open for 1.7 s
  Frames(60);
  // The second toast opens at frame 60 and stays for 1.7 s, or 102 frames, up to frame 162. The
  // checks are at frames 110, 150 and 170: the first two come after the first toast's own time,
  // the last after the second's.
  UIExtension::OpenToast({.Msg = "Second"});
  Frames(50);
  EXPECT_TRUE(ViewController::FindTopView("ToastForm"));
  Frames(40);
  EXPECT_TRUE(ViewController::FindTopView("ToastForm")) << "the first toast's timer has closed the second toast";
  Frames(20);
  EXPECT_FALSE(ViewController::FindTopView("ToastForm"));
}

TEST_F(ScreensTest, HintHandsFadeWhileThePlayerTouches) {
  ViewController::ShowView("FixFingerGuide", false, {std::optional(GuideStep::SwipeFingerGuide)});
  Node hand = ViewController::GetView<FixFingerGuide>("FixFingerGuide")->GuideOf(GuideStep::SwipeFingerGuide);
  auto alpha = [&] { return inside::Object::Must(hand).alpha; };
  Frames(30);
  EXPECT_EQ(alpha(), 1);
  PressFinger(0, {300, 900}), Frames(1), MoveFinger(0, {500, 900}), Frames(13);
  EXPECT_EQ(alpha(), 0);
  // 30 frames after the finger has lifted the hand is still invisible, and after 90 it is back, so
  // it waits a while before it returns.
  LiftFinger(0), Frames(30);
  EXPECT_EQ(alpha(), 0);
  Frames(60);
  EXPECT_EQ(alpha(), 1);
}

TEST_F(ScreensTest, HintHandsAppearAtTheGivenPoint) {
  ViewController::ShowView("FixFingerGuide");
  Ref<FixFingerGuide> guide = ViewController::GetView<FixFingerGuide>("FixFingerGuide");
  using enum GuideStep;
  auto shown = [&] { return std::ranges::count_if(guide.Children(), &Node::IsShown); };
  guide->UpdateFixFingerGuide(HTFingerGuide, {300, 300});  // ignored: this guide has a fixed position
  // Both numbers lie outside the guide steps and must be ignored, with a point as well as without.
  for (int none : {-1, 23}) {
    guide->UpdateFixFingerGuide(GuideStep(none));
    guide->UpdateFixFingerGuide(GuideStep(none), {300, 300});
  }
  // SetPos only stores the place and shows nothing. The hand appears there with the next update.
  guide->SetPos(WhiteSwipeFingerGuide, {40, 50});
  EXPECT_EQ(shown(), 0);
  guide->UpdateFixFingerGuide(WhiteSwipeFingerGuide);
  EXPECT_EQ(guide->GuideOf(WhiteSwipeFingerGuide).LocalPosition(), Vec(40, 50));

  guide->UpdateFixFingerGuide(SwipeFingerGuide);
  guide->UpdateFixFingerGuide(SwipeFingerGuideBlack);
  guide->UpdateFixFingerGuide(SwipeFingerGuide, {30, 300});
  EXPECT_TRUE(guide->GuideOf(SwipeFingerGuide).Child("Dark").IsShown());
  EXPECT_EQ(shown(), 2) << "the white hand must stay, and both other swipes share one hand";

  guide->UpdateFixFingerGuide(BowlingFingerGuide, {30, 300});
  EXPECT_EQ(guide->GuideOf(BowlingFingerGuide).LocalPosition(), Vec(30, 300));
  // This guide takes a point on the screen, measured from the corner, and turns it into one
  // measured from the middle at (562.5, 1218). So x becomes 0 and y becomes -918. The bowling
  // guide above uses its point unchanged.
  guide->UpdateFixFingerGuide(TapFingerGuide, {562.5, 300});
  EXPECT_NEAR(guide->GuideOf(TapFingerGuide).LocalPosition().x, 0, 0.1);
  EXPECT_NEAR(guide->GuideOf(TapFingerGuide).LocalPosition().y, 300 - 1218, 0.1);
  guide->UpdateFixFingerGuide(WhiteLeftDownFingerGuide, {1, 2, 5});
  EXPECT_NEAR(guide->GuideOf(WhiteLeftDownFingerGuide).Position().x, 1, 0.001);

  ViewController::ShowView("DragGuideView");
  Ref<DragGuideView> stick = ViewController::GetView<DragGuideView>("DragGuideView");
  // The knob stays within 190 units of its middle. (300, 400) is 500 long, so it is shortened by
  // 190 / 500, and y becomes 400 * 0.38 = 152. (30, 40) is only 50 long and stays as it is.
  stick->setCicleWhitePos({300, 400});
  EXPECT_NEAR(stick.Child("Knob").LocalPosition().y, 152, 0.01);
  stick->setCicleWhitePos({30, 40});
  EXPECT_EQ(stick.Child("Knob").LocalPosition(), Vec(30, 40));
}

TEST_F(ScreensTest, GuideFormTapsAPointOrFollowsAPath) {
  Node tap = ViewController::ShowView("GuideForm", false, {1, std::vector<Vec>{{30, -200}}});
  EXPECT_EQ(tap.Child("Guide").LocalPosition(), Vec(30, -200));
  EXPECT_TRUE(tap.Child("Words2").IsShown());
  EXPECT_FALSE(tap.Child("Ring").IsShown());

  // The path's points are made from screen positions, so the hand's place can be compared in
  // pixels with 300 and 500.
  auto inLevel = [](float x) { return MainCamera()->ToWorld({x, 900, 10}); };
  Node lead = ViewController::ShowView("GuideForm", false, {0, std::vector{inLevel(300), inLevel(500)}});
  auto hand = [&] { return CameraNamed("UICamera")->ToScreen(lead.Child("Hand").Position()).x; };
  EXPECT_TRUE(lead.Child("Ring").IsShown());
  EXPECT_NEAR(hand(), 300, 1);
  Frames(27 + 60);  // 27 frames to appear and press, then half of the two-second path
  // Half of the way from 300 to 500 is 400. The hand moves about 1.7 pixels per frame, so the
  // tolerance allows for some nine frames.
  EXPECT_NEAR(hand(), 400, 15);
}

TEST_F(ScreensTest, BannerViewShowsAStripBehindTheBanner) {
  Global::IsBannerActive = true;
  Node view = ViewController::ShowView("BannerView");
  Ref<ScreenRect> strip = view.Child("Strip").Get<ScreenRect>();
  EXPECT_TRUE(strip.IsShown()) << "the banner was active before the view opened";
  Global::IsBannerActive = false;
  // The event says true while the global state says false, so the strip shows which of the two the
  // view obeys.
  Send("ShowBanner", true);
  EXPECT_FALSE(strip.IsShown()) << "the banner's state counts, not the event";
  BannerView::ShowBanner(view);
  EXPECT_TRUE(strip.IsShown());
  BannerView::HideBanner(view);
  EXPECT_FALSE(strip.IsShown());

  BannerView::xOnGUI(view);
  Tap(view.Child("Adjust"));
  Tap(view.Child("Height"));  // taps the middle of the height slider
  EXPECT_NEAR(strip->Size().y, 200, 3);
}

TEST_F(ScreensTest, FeedbackMailNamesTheDevice) {
  struct Phone : Device {
    std::string Hardware() override { return "Phone 9+"; }
    std::string OperatingSystem() override { return "Android 15"; }
  };
  Use<Device>(std::make_unique<Phone>());
  UseWeb(std::make_unique<ScriptedWeb>());
  Node settings = ViewController::ShowView("SettingView");
  Frames(30);
  Tap(settings.Child("Feedback"));
  const std::vector<std::string>& letters = static_cast<ScriptedWeb&>(TheWeb()).opened;
  ASSERT_EQ(letters.size(), 1u);
  // The words must be percent-encoded to survive in a link: a space becomes %20, a colon %3A, a
  // plus %2B and a line break %0A. "Phone 9+" thus turns into "Phone%209%2B".
  for (const char* part : {"?subject=%5BCalmo%20", "device%3A%20Phone%209%2B%0Aos%20version%3A%20Android%2015%0A"})
    EXPECT_NE(letters[0].find(part), std::string::npos) << letters[0];
  Use<Device>();
}

TEST_F(ScreensTest, MissingNetworkOpensOneDialog) {
  UseWeb(std::make_unique<ScriptedWeb>());
  auto& web = static_cast<ScriptedWeb&>(TheWeb());
  QZCommonMain::ConnectState state;
  // 65 frames are a little more than a second, enough for a change of the connection to be
  // noticed. The dialog must open when the network is lost, stay while it is away, and close by
  // itself once it is back.
  for (bool isOnline : {true, false, false, true}) {
    web.isOnline = isOnline;
    Frames(65);
    EXPECT_EQ(bool(ViewController::FindTopView("ConnectFailForm")), !isOnline);
  }
  // The second call finds a dialog already open and must not add another. Closing one dialog is
  // then enough to leave none.
  for (int i = 0; i < 2; i++) QZCommonMain::TryShowConnectFail("No answer", "Try again later");
  Node form = ViewController::FindTopView("ConnectFailForm");
  EXPECT_EQ(form.Child("Words").Get<Text>()->String(), "No answer\nTry again later");
  ViewController::CloseTopView(form);
  EXPECT_FALSE(ViewController::FindTopView("ConnectFailForm")) << "a second dialog was open";
}

}  // namespace
