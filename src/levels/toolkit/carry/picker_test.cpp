// Picking up objects, one at a time.
#include "levels/toolkit/carry/picker.h"

#include "engine/body.h"
#include "engine/draw/picture.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/stage_test.h"

namespace {

// Pick-ups add "+" and the name to the record, drops add "-" and the name, so one string proves
// what happened and in which order. LetGo() leaves no trace in it.
struct Picking : OnStage {
  Ref<Picker> picker = stage.Add<Picker>();
  Picking() {
    picker->onTake = {owner, [this](Node node) { recorded += "+" + node.Name(); }};
    picker->onDrop = {owner, [this](Node node) { recorded += "-" + node.Name(); }};
    picker->EnableTouchInput();
    Frames(1);
  }
};

// The Glass lies in front of the Cup. With `takes` set to Cup the finger gets nothing, `refuses`
// also shields the Cup behind the Glass, and only `ignores` lets the finger through to it.
TEST_F(Picking, PickerFiltersObjectsByName) {
  AddNode("Cup", {0, 0}), AddNode("Glass", {0, 0}).SetOrder(1);
  struct {
    Picker::Words takes, refuses, ignores;
    const char* recorded;
  } cases[] = {
      {{}, {}, {}, "+Glass-Glass"}, {{"Cup"}, {}, {}, ""}, {{}, {"Gla"}, {}, ""}, {{"Cup"}, {}, {"Gla"}, "+Cup-Cup"}};
  for (auto& c : cases) {
    picker->takes = c.takes, picker->refuses = c.refuses, picker->ignores = c.ignores;
    Press({0, 0}), Lift();
    EXPECT_EQ(std::exchange(recorded, ""), c.recorded);
  }
}

TEST_F(Picking, TouchNextToObjectPicksItUpIfNothingIsUnderFinger) {
  AddNode("Cup", {0, 0}), AddNode("Pot", {0, 1.2});
  // The last point is 0.72 from the Cup's centre but 0.48 from the Pot's, and must give the Pot
  // alone.
  for (auto [place, taken] : {std::pair(Vec(0.7, 0), "+Cup-Cup"), {{1, 0}, ""}, {{0, 0.72}, "+Pot-Pot"}}) {
    Press(place), Lift();
    EXPECT_EQ(std::exchange(recorded, ""), taken) << place.x << ' ' << place.y;
  }
}

TEST_F(Picking, FlickMovesObjectBeforeDroppingIt) {
  Node cup = AddNode("Cup", {0, 0});
  Answer<Node> dropped = picker->Dropped();
  Press({0, 0}), Press({3, 3}, 1), Lift(1);  // a second finger changes nothing
  EXPECT_TRUE(dropped.IsRunning());
  // The flick's movement must reach the Cup before the drop is reported, or the Cup would be
  // dropped at the origin.
  Flick({2, -4});
  EXPECT_FALSE(dropped.IsRunning());
  ExpectNear(cup.Position(), {2, -4});
}

TEST_F(Picking, EmptyFingerDoesNotBlockOtherFingers) {
  Node cup = AddNode("Cup", {0, 0});
  Press({3, 3}), Press({0, 0}, 1), Lift(), Move({1, 2}, 1), Lift(1);
  EXPECT_EQ(recorded, "+Cup-Cup");
  ExpectNear(cup.Position(), {1, 2});
}

TEST_F(Picking, TwoThumbsTakingTurnsEachPickUpAnObject) {
  Node cup = AddNode("Cup", {0, 0}), pot = AddNode("Pot", {3, 0});
  for (auto pauses : {Picker::Pause::OverButtons, Picker::Pause::WithSecondFinger}) {
    picker->pauses = pauses;
    cup.SetPosition({0, 0}), pot.SetPosition({3, 0});
    // Lifting finger 0 hands over to finger 1, which picks up the Pot without a new press.
    Press({0, 0}), Move({0, 2}), Press({3, 0}, 1), Lift(), Move({3, 2}, 1), Lift(1);
    EXPECT_EQ(std::exchange(recorded, ""), "+Cup-Cup+Pot-Pot");
    ExpectNear(cup.Position(), {0, 2});
    ExpectNear(pot.Position(), {3, 2});
  }
}

TEST_F(Picking, RestingThumbReleasesItsObjectForTheNextFinger) {
  Node cup = AddNode("Cup", {0, 0}), pot = AddNode("Pot", {3, 3});
  picker->lift = Picker::Lift::AboveFinger;
  // After 20 frames at rest, finger 0 loses the Cup to the next press. The Cup has hardly moved,
  // so it returns from its raised position.
  Press({0, 0}), Frames(20), Press({3, 3}, 1);
  EXPECT_EQ(recorded, "+Cup-Cup+Pot");
  EXPECT_FALSE(picker->WasTapped());
  ExpectNear(cup.Position(), {0, 0});
  // The second finger keeps its object: a third one doesn't take over.
  Move({2, 2}, 1), Frames(20), Press({0, 0}, 2);
  EXPECT_EQ(recorded, "+Cup-Cup+Pot");
  // The lift height is 1 here, so the finger at (2, 2) holds the Pot at (2, 3).
  ExpectNear(pot.Position(), {2, 3});
}

TEST_F(Picking, PickerFollowsTheFingerThatMoves) {
  Node cup = AddNode("Cup", {0, 0}), pot = AddNode("Pot", {3, 3});
  Press({0, 0}), Frames(5), Press({3, 3}, 1), Move({3, 4}, 1);  // it isn't clear yet which finger is the resting thumb
  EXPECT_EQ(recorded, "+Cup");
  // By now finger 0 counts as resting. The Pot catches up with the step to (3, 4) that finger 1
  // made before holding it.
  Frames(15);
  EXPECT_EQ(std::exchange(recorded, ""), "+Cup-Cup+Pot");
  ExpectNear(pot.Position(), {3, 4});
  Move({3, 5}, 1), Lift(1), Lift();
  ExpectNear(pot.Position(), {3, 5});

  recorded.clear();
  // Finger 0 loses the Cup while it rests, and regains it by moving.
  Press({0, 0}), Frames(20), Press({3, 5}, 1), Move({1, 2}), Lift();  // here the second finger is the thumb
  EXPECT_EQ(recorded, "+Cup-Cup+Pot-Pot+Cup-Cup");
  ExpectNear(cup.Position(), {1, 2});
  ExpectNear(pot.Position(), {3, 5});
}

TEST_F(Picking, FingerPicksObjectItPressedDespiteRestingThumb) {
  Node cup = AddNode("Cup", {0, 0});
  picker->takesInPassing = true;
  Press({-4, 0}, 1), Press({0, 0});
  for (float way = 0; way < 3; way += 0.1f) Move({way, 0});
  Lift(), Lift(1);
  EXPECT_GT(cup.Position().x, 2.5);
}

TEST_F(Picking, FingerForcedToReleasePicksUpNothingElse) {
  AddNode("Cup", {0, 0}), AddNode("Pot", {0, 3});
  picker->takesInPassing = true;
  Press({0, -3}), Move({0, 0});
  // Neither "-Cup" nor "+Pot" may follow: LetGo() calls nothing back, and the finger then crosses
  // the Pot in vain.
  picker->LetGo();
  Move({0, 3}), Lift();
  EXPECT_EQ(recorded, "+Cup");
}

TEST_F(Picking, EarlyFingerPicksUpAsSoonAsTouchIsEnabled) {
  Node cup = AddNode("Cup", {0, 0});
  picker->DismissTouchInput();
  // The Cup lies where the finger went down, not where the finger is when touch is enabled, so the
  // starting point must count.
  Press({0, 0}), Move({1, 2});
  EXPECT_EQ(recorded, "");
  picker->EnableTouchInput(), Frames(2);
  EXPECT_EQ(recorded, "+Cup");
  ExpectNear(cup.Position(), {1, 2});
}

TEST_F(Picking, FingerThatDraggedForOnePickerIsIgnoredByTheNext) {
  Node cup = AddNode("Cup", {0, 0});
  Press({0, 0}), Move({1, 2});
  picker->LetGo(), picker->DismissTouchInput();
  cup.SetPosition({0, 0});  // back to where the finger went down on it
  Ref<Picker> next = stage.Create("Next").Add<Picker>();
  next->onTake = {owner, [this](Node) { recorded += "!"; }};
  // The finger is still down and has already dragged, so only the new press below may add "!".
  next->EnableTouchInput(), Frames(2), Move({2, 2});
  EXPECT_EQ(recorded, "+Cup");
  Lift(), Press({0, 0});
  EXPECT_EQ(recorded, "+Cup!");
}

TEST_F(Picking, ObjectTakenFromASlidingGroupStaysWhereDropped) {
  Node plate = stage.Create("Plate"), cherry = AddNode("Cherry", {0, 0}), berry = AddNode("Berry", {0, 4});
  cherry.SetParent(plate), berry.SetParent(plate);
  plate.MoveTo({.x = -3}, 1s);
  Frames(20);
  const float x = cherry.Position().x;
  // The Cherry leaves the group when it is taken. The Berry still reaches -3, which proves that
  // the plate itself wasn't stopped.
  Press(cherry.Position()), Lift(), Frames(60);
  EXPECT_NEAR(cherry.Position().x, x, 0.15);
  EXPECT_NEAR(berry.Position().x, -3, 0.01);
}

TEST_F(Picking, PickableBodiesStayOnScreen) {
  Ref<Body> cup = AddNode("Cup", {0, 0}).Add<Body>(), crumb = AddNode("Crumb", {3, 0}).Add<Body>();
  picker->takes = {"Cup"};
  Press({0, 5}), Lift();
  // Thrown up and to the left, the Cup must end in the lower left corner above the banner. The
  // Crumb isn't in `takes`, so it falls.
  cup->SetVelocity({-50, 50});
  Frames(240);
  ExpectNear(cup.Position(), MainCamera()->ToWorld({0, Global::BannerHeight(), 10}));
  EXPECT_LT(crumb.Position().y, -20);
}

TEST_F(Picking, HeldBodyCanPassItsOwnLayerButNotWalls) {
  picker->bodySpeed = 50;
  for (bool passes : {false, true}) {
    picker->ignoresOwnLayer = passes;
    Ref<Body> bone = AddNode("Bone", {0, 0}).Add<Body>(), other = AddNode("Other", {0, 3}).Add<Body>();
    const Node wall = AddNode("Wall", {0, 7});
    // Without gravity the Other moves only if it is pushed. The Wall isn't put in this layer and
    // must stop the bone in both rounds.
    for (Ref<Body> body : {bone, other}) body.SetObjectLayer("Bones"), body->SetGravityScale(0);
    Press({0, 0}), Move({0, 8.5}), Frames(30);
    EXPECT_EQ(Length(other.Position() - Vec(0, 3)) < 0.01, passes);
    EXPECT_LT(bone.Position().y, wall.Position().y);
    Lift();
    EXPECT_EQ(bone.ObjectLayer(), "Bones");
    for (Node node : std::vector<Node>{bone, other, wall}) node.Destroy();
  }
}

TEST_F(Picking, ObjectDroppedBehindBannerMovesOut) {
  const float bannerTop = MainCamera()->ToWorld({0, Global::BannerHeight()}).y;
  for (bool hasPlaceThere : {false, true}) {
    Node cup = AddNode("Cup", {0, 0});
    Press({0, 0}), Move({0, -8.8}), LiftFinger(0);
    // A tween begun right after the drop means that the object has a place to go. It changes only
    // x, so y must stay at -8.8.
    if (hasPlaceThere) cup.MoveTo({.x = 1}, 0.3s);
    Frames(40);
    EXPECT_NEAR(cup.Position().y, hasPlaceThere ? -8.8 : bannerTop, 0.01);
    cup.Destroy();
  }
}

TEST_F(Picking, KeepsGripDecidesWhetherObjectSlipsAtAnEdge) {
  for (bool keepsGrip : {true, false}) {
    Node cup = AddNode("Cup", {0, 0});
    picker->keepsGrip = keepsGrip, picker->floor = -2;
    // The floor holds the Cup at -2. When the finger turns back from -5 to -4, a kept grip still
    // waits, while otherwise the Cup follows by 1 to -1.
    Press({0, 0}), Move({0, -5}), Move({0, -4}), Lift();
    ExpectNear(cup.Position(), {0, keepsGrip ? -2 : -1});
    cup.Destroy();
  }
}

TEST_F(Picking, DropCountsAtObjectPositionOrElseAtFinger) {
  Node cup = AddNode("Cup", {0, 0});
  const std::vector<Vec> places{{0, 3}, {0, 2}};
  int found = 0;
  picker->lift = Picker::Lift::AboveFinger;
  picker->onDrop = {owner, [&](Node node) {
                      found = picker->FindWhereLetGo(node, [&] {
                        for (int i = 0; i < 2; i++)
                          if (Length(node.Position() - places[i]) < 0.3f) return i + 1;
                        return 0;
                      });
                    }};
  // The Cup is 1 above the finger and counts first: finger 2 puts it at 3, which is place 1, not
  // place 2. Finger 3 puts it at 4, which fits nothing, so the finger's own 3 decides for place 1.
  for (auto [finger, place] : {std::pair(2.f, 1), {1.f, 2}, {3.f, 1}, {5.f, 0}}) {
    cup.SetPosition({0, 0});
    Press({0, 0}), Move({0, finger}), Lift();
    EXPECT_EQ(found, place) << finger;
    // The trial at the finger's position must not leave the Cup there.
    ExpectNear(cup.Position(), {0, finger + 1});
  }
}

TEST_F(Picking, BodyLaggingBehindFingerCountsWhereAimed) {
  Ref<Body> bone = AddNode("Bone", {0, 0}).Add<Body>();
  bone->SetGravityScale(0);
  picker->lift = Picker::Lift::AboveFinger, picker->bodySpeed = 5;
  bool isThere = false;
  picker->onDrop = {owner, [&](Node node) {
                      isThere =
                          picker->FindWhereLetGo(node, [&] { return Length(node.Position() - Vec(0, 5)) < 0.3f; });
                    }};
  // The aim is 4 + 1 = 5. The check must see the bone there, although it is too slow to arrive.
  Press({0, 0}), Flick({0, 4});
  EXPECT_TRUE(isThere);
  EXPECT_LT(bone.Position().y, 2);
}

TEST_F(Picking, ReturningObjectCanBePickedUpAtItsDestination) {
  Node cup = AddNode("Cup", {0, 3});
  cup.SetSprite(draw::Picture(100, 100));
  SendBack(cup, {0, -3});
  Frames(10);
  // The finger takes hold 0.2 to the right of the destination, so the Cup ends at 2.2 - 0.2 = 2,
  // and must not resume its return.
  Press({0.2, -3}), Move({2.2, -3}), Lift(), Frames(60);
  ExpectNear(cup.Position(), {2, -3});
}

TEST_F(Picking, ReturningObjectCanBePickedUpOnItsWay) {
  Node cup = AddNode("Cup", {0.5, 0.5});
  cup.SetSprite(draw::Picture(100, 100));
  cup.SetAngles({0, 0, 45});
  SendBack(cup, {0, 0});
  Frames(10);
  Press({0.65, 0.65});  // if the cup jumped to its destination, it would leave this point
  EXPECT_EQ(recorded, "+Cup");
}

TEST_F(Picking, FlickFasterThanLiftEndsWhereAimed) {
  Node cup = AddNode("Cup", {0, 0});
  picker->lift = Picker::Lift::AboveFinger, picker->liftTime = 0.15s;
  // The drop comes before the lift is over and must complete it: 4 + 1 = 5. The distance of 0.3
  // from the centre at the press doesn't count.
  Press({0.3, 0.3}), Flick({2, 4});
  ExpectNear(cup.Position(), {2, 5});
}

// The lift by 1 is undone because the finger goes up where it went down.
TEST_F(Picking, TapsDoNotRaiseObject) {
  Node cup = AddNode("Cup", {0, 0});
  picker->lift = Picker::Lift::AboveFinger;
  Press({0, 0});
  ExpectNear(cup.Position(), {0, 1});
  Lift();
  ExpectNear(cup.Position(), {0, 0});
}

}  // namespace
