/*
 * Shows the panel over the CatchDoll level and taps its buttons as a player would. All steps share
 * one machine, so their order matters: closing comes last because it destroys the claw.
 */
#include "stock/levels/CatchPanel/catch_panel.h"

#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/stage.h"

namespace {

using namespace Catch;

struct CatchPanelTest : InLevel {
  CatchPanelTest() : InLevel("CatchDoll") {}
};

TEST_F(CatchPanelTest, CountsPrizesGrantsATryForAnAdAndClosesTheMachine) {
  const Ref<ClawController> claw = level.Child("Claw").Get<ClawController>();
  const Node panel = ViewController::ShowView("CatchPanel");
  play::Hand hand([] { Frames(1); });
  auto tap = [&](const char* button) {
    hand.Press(play::ScreenRectOf(panel.Child(button)).Centre());
    hand.Wait(0.1s);
    hand.Lift();
    hand.Wait(0.3s);
  };
  // Waits until the claw is ready, but at most 900 frames, so a stuck claw can't hang the test.
  for (int frames = 0; frames < 900 && !claw->CanGrab(); frames++) Frames(1);
  // Two gains of the same kind show that the text adds up, 2 + 5 = 7, and is not overwritten.
  for (int amount : {2, 5}) EventCenter::BroadcastEvent(EventType::UpdatePropUI, PropData{PropType::Gem, amount});
  EXPECT_EQ(panel.Child("GemText").Get<Text>()->String(), "7");
  tap("Fail");
  EXPECT_TRUE(claw->isFail);
  // Without tries the Grab button must not broadcast TryGrab, so CatchCount stays at 3.
  DataMgr::Instance()->catchData.clawCount = 0;
  tap("Grab");
  EXPECT_EQ(claw->CatchCount, 3);
  EventCenter::BroadcastEvent(EventType::OpenAdsTip);
  tap("Offer");
  EXPECT_EQ(claw->CatchCount, 1);
  EXPECT_TRUE(panel.Child("Tries").Child(0).Child("Unspent").IsShown());
  EXPECT_FALSE(panel.Child("Tries").Child(1).Child("Unspent").IsShown());
  ViewController::CloseView("InGameView");
  tap("Close");
  EXPECT_FALSE(claw);
  EXPECT_TRUE(level.All<PropBubble>().empty());
}

}  // namespace
