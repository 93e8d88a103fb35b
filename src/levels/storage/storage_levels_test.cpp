// Tests put-away levels with wrong and quick moves, which their play scripts don't make.
#include "engine/random.h"
#include "levels/storage/put_away_board.h"
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

using play::ByTouch;

struct InStorage : InLevel {
  using InLevel::InLevel;
  bool IsPutAway(const char* name) { return bool(level.Child(name).Get<Item>()->place); }
  void Toss(const char* name, Vec to) {
    Press(level.Child(name).Position());
    Move(level.Child(name).Position() + Vec(0, 1));
    Flick(to - Vec(0, 1));
  }
};

struct ThingByFinger : InStorage, testing::WithParamInterface<const char*> {
  ThingByFinger() : InStorage(GetParam()) { Frames(300); }
};

// Begins at the top of the heap, so that each item can be picked up.
TEST_P(ThingByFinger, ObjectSnapsWhenFingerIsAtItsPlace) {
  std::vector<Ref<Item>> nodes = level.All<Item>();
  std::ranges::sort(nodes, std::greater(), [](Node node) { return std::pair(node.Layer(), node.Order()); });
  for (Ref<Item> node : nodes) {
    LayByFinger(node, node->finalPos);
    EXPECT_TRUE(node->place) << node.Name();
  }
}
INSTANTIATE_TEST_SUITE_P(, ThingByFinger,
                         testing::Values("Kitchen1", "Fossil", "Butterfly", "Jewelry", "Shell", "Battery"),
                         [](const auto& level) { return level.param; });

struct Neighbours : InStorage, testing::WithParamInterface<std::pair<std::array<const char*, 2>, Vec>> {
  Neighbours() : InStorage(GetParam().first[0]) { Frames(120); }
};
TEST_P(Neighbours, ObjectUnderFingerIsTakenNotItsNeighbour) {
  const auto& [names, aside] = GetParam();
  const Node node = level.Child(names[1]);
  Press(node.Position() + aside);
  EXPECT_EQ(level.Get<Picker>()->Held(), node);
}
INSTANTIATE_TEST_SUITE_P(, Neighbours,
                         testing::Values(std::pair(std::array{"StudyTool", "Tape"}, Vec(-0.5, 0)),
                                         std::pair(std::array{"GirlsMakeUp", "HairBrush"}, Vec(0.15, -0.9))),
                         [](const auto& level) { return std::string(level.param.first[0]); });

struct WrongPlace : InStorage, testing::WithParamInterface<std::array<const char*, 3>> {
  WrongPlace() : InStorage(GetParam()[0]) { Frames(120); }
};
TEST_P(WrongPlace, ObjectDroppedOnWrongPlaceReturns) {
  const Node node = level.Child(GetParam()[1]);
  const Vec lies = node.Position();
  Toss(GetParam()[1], level.Child(GetParam()[2]).Get<Item>()->finalPos);
  EXPECT_GT(Length(node.Position() - lies), 1);
  Frames(70);
  ExpectNear(node.Position(), lies);
}
INSTANTIATE_TEST_SUITE_P(, WrongPlace,
                         testing::Values(std::array{"MakeUpBox", "Lipstick", "Mascara"},
                                         std::array{"Kitchen1", "Whisk", "Ladle"},
                                         std::array{"Keyboard", "KeyT", "KeyG"},
                                         std::array{"Battery", "Fat_PerPos_1", "Block"}),
                         [](const auto& level) { return std::string(level.param[0]); });

// Putting one item away must not put away others of its kind, too.
struct OneOfMany : InStorage, testing::WithParamInterface<std::array<const char*, 2>> {
  OneOfMany() : InStorage(GetParam()[0]) { Frames(120); }
};
TEST_P(OneOfMany, PuttingOneObjectAwayDoesNotMoveSimilarOnes) {
  const Ref<Item> node = level.Child(GetParam()[1]).Get<Item>();
  LayByFinger(node, node->finalPos), Frames(240);
  EXPECT_EQ(std::ranges::count_if(level.All<Item>(), [](Ref<Item> item) { return bool(item->place); }), 1);
}
INSTANTIATE_TEST_SUITE_P(, OneOfMany,
                         testing::Values(std::array{"NailArt", "Polish_PerPos_1"}, std::array{"GirlsMakeUp", "Ring"},
                                         std::array{"Calculator", "Key7"}),
                         [](const auto& level) { return std::string(level.param[0]); });

struct Hatbox : InStorage {
  Hatbox() : InStorage("WardrobeStorage") { Frames(120); }
};
TEST_F(Hatbox, BoxThrowsOneGarmentPerTap) {
  const std::vector<Ref<Item>> clothes = level.All<Item>();
  for (int taps = 1; taps <= 4; taps++) {
    Press(level.Child("Box").Position()), Lift(), Frames(60);
    EXPECT_EQ(std::ranges::count_if(clothes, [](Node piece) { return piece.IsShown(); }), taps);
  }
}

struct Pastry : InStorage {
  Pastry() : InStorage("ConveyorPastry") {}
};
TEST_F(Pastry, FinishingBoxWithTwoFoodsAtOnceBringsOneNewBox) {
  ASSERT_TRUE(ByTouch({"drag Donut to -1.9 1.8", "drag Cupcake to 1.9 1.8", "drag Macaron to -4 4",
                       "drag Gateau to 4 4", "drag Croissant to -1.9 1.8"}));
  EXPECT_FALSE(IsPutAway("Croissant"));  // the croissant belongs into the next box
  ASSERT_TRUE(ByTouch({"drag Croissant to 4 -3.3"}));
  for (const char* name : {"Macaron", "Gateau"}) Toss(name, level.Child(name).Get<Item>()->finalPos);
  Frames(200);
  EXPECT_FALSE(level.Child("Gateau").IsShown());
  EXPECT_TRUE(level.Child("MintBox").IsShown());
  EXPECT_TRUE(ByTouch({"drag Croissant to -1.9 1.8", "see Croissant/After"}));
}

TEST_F(Pastry, FoodDroppedOrTappedDuringBoxChangeGoesIntoNewBox) {
  ASSERT_TRUE(ByTouch({"drag Donut Cupcake Macaron Gateau home"}));
  Frames(30);
  Toss("Croissant", level.Child("Croissant").Get<Item>()->finalPos);
  Press(level.Child("Pretzel").Position()), Lift();
  EXPECT_FALSE(IsPutAway("Croissant"));
  EXPECT_TRUE(Soon([this] { return IsPutAway("Croissant") && IsPutAway("Pretzel"); }));
}

TEST_F(Pastry, FoodForNextBoxStaysBesideTheBox) {
  ASSERT_TRUE(ByTouch({"drag Pretzel to 0 3.6", "wait 1.5"}));
  EXPECT_NEAR(level.Child("Pretzel").Position().y, 3.6, 0.1);
}

TEST_F(Pastry, FoodContinuesFromWhereItLandsOnBelt) {
  ASSERT_TRUE(ByTouch({"drag Donut to 0 -3.3"}));
  Frames(60);
  EXPECT_NEAR(level.Child("Donut").Position().x, 0, 0.1);
  Toss("Donut", {3, -5});
  Frames(60);
  EXPECT_NEAR(level.Child("Donut").Position().x, 0.5, 0.1);
  EXPECT_NEAR(level.Child("Donut").Position().y, level.Child("BeltCollider").Position().y + 0.15, 0.01);
}

TEST_F(Pastry, FoodDroppedInTheAirOrWrongBoxReturnsWithoutOverlap) {
  for (const char* drag : {"drag Cupcake to 0 8", "drag Pretzel to 0 0"}) {
    ASSERT_TRUE(ByTouch({drag}));
    const Node food = level.Child(std::string(drag).substr(5, 7));
    EXPECT_TRUE(Soon([=] { return !food.IsShown(); }));
    ASSERT_TRUE(Soon([=] { return food.IsShown(); }));
    for (Ref<Item> other : level.All<Item>())
      if (other != food && other.IsShown()) EXPECT_EQ(food.Bounds().OverlapArea(other.Bounds()), 0) << drag;
  }
}

TEST_F(Pastry, FingerWaitingOnBeltPicksUpFoodThatArrives) {
  const float belt = level.Child("Donut").Position().y;
  Press({-4, belt});
  ASSERT_TRUE(Soon([this] { return level.Child("Donut").Position().x <= -3; }));
  Frames(60);
  ExpectNear(level.Child("Donut").Position(), {-4, belt + Picker::UsualHeight()});
  Lift();
}

struct Stamps : InStorage {
  Stamps() : InStorage("StampStorage") {}
};
TEST_F(Stamps, LettersMustBePostedInOrderAndStayInBox) {
  const Vec album = level.Child("Stamp_2").Position();
  ASSERT_TRUE(ByTouch({"drag Stamp_2 to Spot_1", "wait 1"}));
  ExpectNear(level.Child("Stamp_2").Position(), album);
  for (std::string n : {"2", "3", "4", "5", "6", "1"}) ASSERT_TRUE(ByTouch({"drag Stamp_" + n + " to Spot_" + n}));
  Frames(120);
  const Vec place = level.Child("Letter_2").Position();
  Toss("Letter_2", level.Child("Box").Position() + Vec(2, 0));
  EXPECT_FALSE(IsPutAway("Letter_2"));
  Frames(60);
  EXPECT_NEAR(level.Child("Letter_2").Position().x, place.x, 0.1) << "a letter posted too early should move aside";
  Toss("Letter_1", level.Child("Box").Position());  // the box is still coming down
  Frames(180);
  ExpectNear(level.Child("Letter_1").Position(), level.Child("Box").Position());
  EXPECT_NEAR(level.Child("Letter_3").Position().y, level.Child("Letter_3").Get<Item>()->finalPos.y - 9.79, 0.01);
  Toss("Letter_2", level.Child("Box").Position()), Frames(5);
  EXPECT_EQ(level.Child("Letter_2").Parent(), level.Child("Letter_1").Parent())
      << "otherwise the second letter flies behind the first one";
  Frames(60);
  const Node posted = level.Child("Letter_2"), loose = level.Child("Letter_3");
  loose.SetPosition(posted.Position() - Vec(0, 2));  // the loose letter lies over the box's rim
  posted.Get<Collider>()->SetEnabled(true);
  EXPECT_EQ(CollidersAtWorldPoint(posted.Position() - Vec(0, 1))[0], posted);
}

TEST_F(Stamps, TappedLetterStaysAndStampDoesNotStickToCoveredLetter) {
  const Node letter = level.Child("Letter_2"), stamp = level.Child("Stamp_1"), spot = level.Child("Spot_1");
  Frames(60);
  const Vec place = letter.Position(), album = stamp.Position();
  Press(letter.Position() - Vec(0, 0.6)), Frames(5), Lift(), Frames(30);
  ExpectNear(letter.Position(), place);
  Toss("Letter_2", spot.Bounds().Centre() + Vec(0.9, 0)), Frames(30);
  Toss("Stamp_1", spot.Bounds().Centre()), Frames(90);
  ExpectNear(stamp.Position(), album);
}

struct Chess : InStorage {
  Chess() : InStorage("ChessBoardCollection") {}
  Vec Square(const char* of) { return level.Child(of).Get<Item>()->finalPos; }
  void Lay(Node piece, Vec to) {
    const Vec grip = piece.Position();
    Press(grip), Frames(15);
    Flick(to - (piece.Position() - grip)), Frames(50);
  }
};
TEST_F(Chess, PieceCannotStayOnAnotherPiecesSquare) {
  const Node king = level.Child("RedKing"), queen = level.Child("RedQueen");
  const Vec ofQueen = Square("RedQueen"), grass = king.Position();
  for (int i = 0; i < 2; i++) {
    Lay(king, ofQueen + Vec(-0.3, 0.2)), Frames(30);
    ExpectNear(king.Position(), grass);
    Lay(queen, ofQueen);
    ExpectNear(queen.Position(), ofQueen);
  }
}

struct Octopus : InStorage {
  Octopus() : InStorage("BubbleMatch") {}
};
TEST_F(Octopus, OctopusAcceptsRequestedObjectAndReturnsWrongOne) {
  const Vec duck = level.Child("Duck").Position(), bubble = level.Child("Static/Bubble").Bounds().Centre();
  Toss("Duck", bubble), Frames(120);
  ExpectNear(level.Child("Duck").Position(), duck);
  Toss("Anchor", level.Child("Mantle").Bounds().Centre()), Frames(60);
  EXPECT_FALSE(level.Child("Anchor").IsShown());
}

TEST_F(Octopus, TapGivesOctopusOnlyTheRequestedObject) {
  Press(level.Child("Anchor").Position() + Vec(0.5, 0)), Lift(), Frames(120);
  EXPECT_FALSE(level.Child("Anchor").IsShown());
  EXPECT_TRUE(level.Child("Crown").IsShown());
}

struct Fridge : InStorage {
  Fridge() : InStorage("Fridge") { Frames(120); }
};
TEST_F(Fridge, FoodOutsideBasketStaysInTheAirAndWithinReach) {
  ASSERT_TRUE(ByTouch({"drag Grapes to 4 2", "drag Broccoli to -4.6 11", "drag Orange to -3.6 6"}));
  Frames(60);
  EXPECT_NEAR(level.Child("Grapes").Position().y, 2, 0.1);
  // The orange may stay here, although this is the milk's place
  EXPECT_NEAR(level.Child("Orange").Position().y, 6, 0.1);
  EXPECT_LT(level.Child("Broccoli").Position().y, 10);
  const Node milk = level.Child("Milk_PerPos_1");
  ASSERT_TRUE(ByTouch({"drag Milk_PerPos_1 to -3.9 -8"}));
  Press(milk.Position());
  EXPECT_EQ(level.Get<Picker>()->Held(), milk);  // caught as it falls back
  Lift(), Frames(120);
  EXPECT_LT(milk.Position().y, -8.3);  // the milk has never left the basket, so it falls back
}

TEST_F(Fridge, FoodTappedInBasketFallsAtOnce) {
  const Node milk = level.Child("Milk_PerPos_1");
  const Vec place = milk.Position();
  Press(place), Frames(3), Lift();
  const float released = milk.Position().y;
  for (int frame = 0; frame < 30; frame++, Frames(1)) EXPECT_LT(milk.Position().y, released + 0.1f);
}

struct Wardrobe : InStorage {
  Wardrobe() : InStorage("WardrobeStorage") { Frames(60); }
};
TEST_F(Wardrobe, JacketsInWrongOrderShake) {
  Random::Seed(2), PlayAgain(60);  // with this seed, the script can pick up every piece of clothing
  const play::Script script = play::ReadScriptOf("WardrobeStorage");
  ASSERT_TRUE(
      ByTouch({script.lines[0].text, script.lines[1].text, script.lines[2].text, script.lines[3].text, "wait 1"}));
  const Node jacket = level.Child("Jacket_PerPos_Single_1");
  const float rests = jacket.Position().x;
  bool hasStirred = false;
  for (int frame = 0; frame < 180; frame++, Frames(1)) hasStirred |= std::abs(jacket.Position().x - rests) > 0.02f;
  EXPECT_TRUE(hasStirred);
}

TEST_F(Wardrobe, GuideShowsBoxAgainAfterASock) {
  Random::Seed(1), PlayAgain(60);  // with this seed, the sock isn't the last item
  for (const Node sock = level.Child("Socks_1"); !sock.IsShown();) {
    ASSERT_TRUE(ByTouch({"tap Box", "wait 0.5"}));
    for (Ref<Item> item : level.All<Item>())
      if (item.IsShown() && !item->place) ASSERT_TRUE(ByTouch({"drag " + item.Name() + " home", "wait 0.5"}));
  }
  Frames(400);
  EXPECT_EQ(Scene().All<GuideHand>().size(), 1u);
}

}  // namespace
