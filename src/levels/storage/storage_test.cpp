// Tests the rules of put-away levels, with small scenes instead of the real drawings.
#include "engine/assets/scene.h"
#include "levels/storage/item_box.h"
#include "levels/toolkit/level_test.h"
#include "stock/levels/level_parts.h"

namespace {

using engine::inside::Object;

struct Piece {
  std::string path;  // such as "Objects/Cup"
  Vec place;         // position in the drawing
  Vec start = {};    // start position
};

struct SlidingRows : RowBoard {
  SlidingRows() : RowBoard(Rows::Sliding, "Single") {}
};
struct LooseRows : RowBoard {
  LooseRows() : RowBoard(Rows::Loose, "Single") {}
};
COMPONENT(SlidingRows);
COMPONENT(LooseRows);

// The scenes replace the content of a real level, because only real levels can be won.
struct StorageTest : InLevel {
  std::vector<std::pair<Node, Vec>> starts;

  StorageTest() : InLevel("LightOn") {
    level.Hide();
    level = stage;
    MainCamera()->SetSize(12);
  }
  static bool IsWon() { return IsOpen("PetGameCompletedView"); }

  // Creates nodes with images that are one unit wide and high.
  void Add(const std::vector<Piece>& nodes) {
    for (const Piece& node : nodes) {
      size_t slash = node.path.rfind('/');
      std::string above = slash == std::string::npos ? "" : node.path.substr(0, slash);
      Node made = (above.empty() ? level : level.Child(above)).Create(node.path.substr(slash + 1));
      made.SetLocalPosition(node.place);
      if (node.path != "Objects" && node.path != "Cabinet")
        Object::Of(made)->sprite =
            std::make_shared<inside::Sprite>(inside::Sprite{.pixels = {0, 0, 100, 100},
                                                            .pivot = {50, 50},
                                                            .pixelsPerUnit = 100,
                                                            .outline = {{0, 0}, {100, 0}, {100, 100}, {0, 100}}});
      if (node.start != Vec()) starts.push_back({made, node.start});
    }
  }
  void Begin(const char* component) {
    Object::Of(level)->pendingComponents.push_back({inside::ComponentType(component)});
    Ref<BaseController> controller = level.Get<BaseController>();
    for (auto [node, start] : starts) node.Add<Item>()->initPos = start;
    controller->Init();
    Frames(60);
  }

  // ---- Touches
  void Lift() {
    InLevel::Lift();
    Frames(40);
  }
  void Tap(Vec world) {
    Press(world);
    Lift();
  }
  void Drag(Vec from, Vec to) {  // held items hang above the finger
    Press(from);
    Frames(30);
    Move(to - Vec(0, Picker::UsualHeight()));
    Frames(30);
    Lift();
  }
  void ExpectAt(const char* name, Vec place) {
    Vec at = level.Child(name).Position();
    EXPECT_LT(Length(at - place), 0.05f) << name << " is at " << at.x << " " << at.y;
  }
};

TEST_F(StorageTest, SimilarObjectsTakeNearestFreePlace) {
  Add({{"Objects"},
       {"Objects/Cup_PerPos_1", {-2, 0}, {-2, -5}},
       {"Objects/Cup_PerPos_2", {0, 0}, {0, -5}},
       {"Objects/Cup_PerPos_3", {2, 0}, {2, -5}},
       {"Objects/Jug", {0, 4}, {4, -5}}});
  Begin("StorageController");
  Drag({-2, -5}, {1.9, 0.1});
  ExpectAt("Cup_PerPos_1", {2, 0});
  Drag({2, -5}, {2, 0});  // the place is taken, so the cup goes to the next one
  ExpectAt("Cup_PerPos_3", {0, 0});
  Drag({4, -5}, {-2, 0});  // the jug doesn't belong there
  Frames(60);
  ExpectAt("Jug", {4, -5});
  Drag({4, -5}, {0.59, 4.59});  // beside its place, but within its drop area
  ExpectAt("Jug", {0, 4});
  EXPECT_FALSE(IsWon());
  Drag({0, -5}, {-2, 0});
  EXPECT_TRUE(IsWon());
}

TEST_F(StorageTest, ObjectStaysOnFreeGroundButNotOnAnothersPlace) {
  Add({{"Objects"}, {"Objects/Globe", {-2, 0}, {-2, -5}}, {"Objects/Tree", {2, 0}, {2, -5}}});
  Begin("StorageController");
  Drag({-2, -5}, {0, 5});
  Frames(60);
  ExpectAt("Globe", {0, 5});
  for (Vec wrong : {Vec(2.3, 0.2), Vec(2, 0)}) {
    Drag({0, 5}, wrong);
    Frames(60);
    ExpectAt("Globe", {0, 5});
    Drag({2, -5}, {2, 0});  // in the second round, the tree is in its place
  }
}

TEST_F(StorageTest, TappedObjectSinksBackWhereverItIsTouched) {
  Add({{"Objects"}, {"Objects/Globe", {-2, 0}, {-2, -5}}});
  Begin("StorageController");
  for (float aside : {0.f, 0.45f, -0.45f}) {
    Press({-2 + aside, -5}), Frames(30);
    Lift();
    ExpectAt("Globe", {-2, -5});
  }
}

TEST_F(StorageTest, ObjectInterruptedWhileReturningGoesToItsStart) {
  Add({{"Objects"}, {"Objects/Globe", {-2, 0}, {-2, -5}}, {"Objects/Tree", {2, 0}, {2, -5}}});
  Begin("StorageController");
  // Catches the globe on its way back, and drops it on the tree's place again: first exactly there, then a little
  // aside.
  for (Vec again : {Vec(2, 0), Vec(2.5, 0.5)}) {
    Drag({-2, -5}, {0, 5});
    Press({0, 5}), Frames(30);
    Move(Vec(2, 0) - Vec(0, Picker::UsualHeight())), Frames(30);
    InLevel::Lift();
    Drag({2, 0}, again);
    Frames(90);
    ExpectAt("Globe", {-2, -5});
  }
}

TEST_F(StorageTest, StackFillsFromTheBottom) {
  Add({{"Objects"},
       {"Objects/Tin_PerPos_ByOrder_1", {0, 0}, {-2, -5}},
       {"Objects/Tin_PerPos_ByOrder_2", {0, 2}, {2, -5}}});
  Begin("StorageController");
  Drag({2, -5}, {0, 2});
  ExpectAt("Tin_PerPos_ByOrder_2", {0, 0});
  Drag({-2, -5}, {0, 0});
  ExpectAt("Tin_PerPos_ByOrder_1", {0, 2});
  EXPECT_TRUE(IsWon());
}

const char *canA = "Can_PerPos_Single_A", *canB = "Can_PerPos_Single_B", *canC = "Can_PerPos_Single_C";
const std::vector<Piece> rowOfCans{{"Objects"},
                                   {"Objects/Can_PerPos_Single_A", {-2, 0}, {-2, -5}},
                                   {"Objects/Can_PerPos_Single_B", {0, 0}, {0, -5}},
                                   {"Objects/Can_PerPos_Single_C", {2, 0}, {2, -5}}};

TEST_F(StorageTest, ObjectsSlideAlongRowUntilEachIsInItsPlace) {
  Add(rowOfCans);
  Begin("SlidingRows");
  Drag({-2, -5}, {-2, 0});
  Drag({0, -5}, {0, 0});
  Press({-2, 0});
  Move({1, 4});  // the row isn't full, so nothing swaps
  ExpectAt(canA, {1, 0});
  Frames(30);
  ExpectAt(canB, {0, 0});
  Move({0, 0});
  Lift();  // the two swap at the drop, and neither is in its own place
  ExpectAt(canB, {-2, 0});
  Drag({2, -5}, {2, 0});
  EXPECT_FALSE(IsWon());

  Press({2, 0});
  Move({-5, 0});  // passes both others at once, and stops at the end of the row
  Frames(30);
  ExpectAt(canC, {-2, 0});
  ExpectAt(canB, {0, 0});
  ExpectAt(canA, {2, 0});
  Lift();
  Drag({2, 0}, {-2, 1});  // passes the middle one, which is in its own place and stays there
  EXPECT_TRUE(IsWon());
}

TEST_F(StorageTest, SmallNudgeDoesNotMoveObjectToNeighbouringPlace) {
  Add({{"Objects"},
       {"Objects/Can_PerPos_Single_A", {-0.6, 0}, {-2, -5}},
       {"Objects/Can_PerPos_Single_B", {0.6, 0}, {2, -5}}});
  Begin("SlidingRows");
  Drag({2, -5}, {0.6, 0});
  Press({0.6, 0}), Move({0.3, 0}), Lift();
  ExpectAt(canB, {0.6, 0});
}

TEST_F(StorageTest, LooseRowsShiftAtAnyTimeAndReleaseObjects) {
  Add(rowOfCans);
  Begin("LooseRows");
  Drag({-2, -5}, {0, 0});
  Drag({0, -5}, {-2, 0});
  Drag({0, 0}, {-0.9, 0});  // less than half-way to its neighbour
  ExpectAt(canA, {0, 0});
  Drag({0, 0}, {-1.2, 0});
  ExpectAt(canA, {-2, 0});
  ExpectAt(canB, {0, 0});
  Drag({0, 0}, {-2, 0});
  Drag({0, 0}, {-3, 4});
  ExpectAt(canB, {0, 0});
  ExpectAt(canA, {-3, 4});
  Drag({2, -5}, {2, 0});
  EXPECT_FALSE(IsWon());
  Drag({-3, 4}, {2, 0});  // the place is taken, so the can goes to the free place
  ExpectAt(canA, {-2, 0});
  EXPECT_TRUE(IsWon());
}

TEST_F(StorageTest, RowObjectReturnsToRowFromAForeignPlace) {
  Add(rowOfCans);
  Add({{"Objects/Crisps", {2, 4}, {4, -5}}});
  Begin("LooseRows");
  for (float x : {-2, 0, 2}) Drag({x, -5}, {x, 0});
  Drag({2, 0}, {-2, 0});  // passes the others, which swap although they were in their own places
  ExpectAt(canA, {0, 0});
  ExpectAt(canB, {2, 0});
  Drag({-2, 0}, {2, 0});
  Drag({2, 0}, {2, 4});
  ExpectAt(canC, {2, 0});
  Drag({4, -5}, {2, 4});
  EXPECT_TRUE(IsWon());
}

TEST_F(StorageTest, OnlyShowColaHidesAllButTheRows) {
  Add(rowOfCans);
  Add({{"Objects/Crisps", {0, 3}, {4, -5}}});
  Begin("SlidingRows");
  OnlyShowCola(level.Get<RowBoard>());
  EXPECT_TRUE(level.Child(canA).IsShown());
  EXPECT_FALSE(level.Child("Crisps").IsShown());
}

TEST_F(StorageTest, BoxThrowsOneObjectPerTapAndLeavesWhenEmpty) {
  Add({{"Box", {0, -5}}});
  Add(rowOfCans);
  Begin("StorageController");
  Ref<ItemBox> box = level.Child("Box").Add<ItemBox>();
  box->Fill(level.All<Item>());
  ::Run(box->Tap());
  Frames(15);
  EXPECT_FALSE(level.Child(canA).Get<Collider>()->IsEnabled());
  Frames(60);
  EXPECT_TRUE(level.Child(canA).Get<Collider>()->IsEnabled());
  EXPECT_LT(Length(level.Child(canA).Position()), 2.2);
  EXPECT_EQ(box.ChildCount(), 2);
  box->ShootAll();
  ExpectAt(canC, {0, 0.16});
  ::Run(box->Tap());
  Frames(60);
  EXPECT_FALSE(box.IsShown());
}

TEST_F(StorageTest, GroupedObjectGoesToItsPlaceFromAnywhereInGroup) {
  Add({{"Objects"},
       {"Objects/Spoons"},
       {"Objects/SpoonsGroup"},
       {"Objects/SpoonsGroup/Small", {-2, 0}, {-2, -5}},
       {"Objects/SpoonsGroup/Large", {2, 0}, {2, -5}}});
  Begin("StorageController");
  Drag({-2, -5}, {2, 0});
  ExpectAt("Small", {-2, 0});
  Drag({2, -5}, {0, 3});
  ExpectAt("Large", {0, 3});
}

TEST_F(StorageTest, FingerPicksUpTopmostObjectInPassing) {
  Add({{"Objects"},
       {"Objects/Lower", {-3, 3}, {0, -5}},
       {"Objects/Upper", {3, 3}, {0.2, -5}},
       {"Objects/ColliderFrame", {0, 0}, {0, -5}}});
  Begin("StorageController");
  Press({-3, -5});
  Move({0.1, -5});
  Frames(30);
  ExpectAt("Upper", {0.1, -5 + Picker::UsualHeight()});
  ExpectAt("Lower", {0, -5});
  Lift();
}

// Two items belong into each drawer. When the upper drawer is open, it hangs in front of the lower one.
TEST_F(StorageTest, FullDrawersCloseAndTheNextOneOpens) {
  Add({{"Cabinet"},
       {"Cabinet/Down", {6, -1.61}},
       {"Cabinet/Up", {-6, -0.87}},
       {"Objects"},
       {"Objects/Fan", {0, 0}, {0, -8}},
       {"Objects/Film", {2, 0}, {2, -8}},
       {"Objects/Screw", {0, 3}, {-2, -8}},
       {"Objects/Socket", {2, 3}, {4, -8}}});
  Begin("Electronics");
  for (Vec closed : {Vec(0, 0), Vec(-6, -0.87)}) {  // the item's place, and the closed drawer itself
    Drag({0, -8}, closed);
    Frames(60);
    ExpectAt("Fan", {0, -8});
  }
  Tap({-6, -0.87});
  ExpectAt("Up", {-6, -5.3});
  Tap({6, -1.61});
  Drag({-2, -8}, {0, 3});  // the lower drawer is open, but the upper one is in the way
  Frames(60);
  ExpectAt("Screw", {-2, -8});
  EXPECT_FALSE(level.Child("Screw").Get<Item>()->isFinish);
  Press({0, -8}), Frames(30);
  Move({0, -Picker::UsualHeight()}), Frames(30);
  InLevel::Lift();
  Tap({-6, -5.3}), Frames(20);
  ExpectAt("Fan", {0, 4.43});  // the drawer has waited until the item was in
  Drag({-2, -8}, {0, 3});
  Drag({4, -8}, {2, 3});  // now the lower drawer is full
  Frames(60);
  ExpectAt("Down", {6, -1.61});
  ExpectAt("Up", {-6, -5.3});
  EXPECT_FALSE(IsWon());
  Drag({2, -8}, {2, 0});
  Frames(60);
  ExpectAt("Up", {-6, -0.87});
  EXPECT_TRUE(IsWon());
}

TEST_F(StorageTest, ObjectsCannotBePlacedBehindFridgeDoor) {
  Add({{"Objects"}, {"Objects/Milk", {-2.4, 0}, {0, -8}}, {"DoorLeft", {-2.41, 0}}});
  level.Child("DoorLeft").SetObjectLayer("Mirror");
  level.Child("DoorLeft").Add<BoxCollider>();
  Begin("Fridge1");
  Drag({0, -8}, {-2.4, 0});
  EXPECT_FALSE(IsWon());
  Frames(60);
  ExpectAt("Milk", {0, -8});
  for (float x : {-2.41f, 2.39f, -2.41f}) {  // each tap slides the door to the other side
    ExpectAt("DoorLeft", {x, 0});
    Tap({x, 0});
    Frames(60);
  }
  Drag({0, -8}, {-2.4, 0});
  EXPECT_TRUE(IsWon());
}

struct Freezer : InLevel {
  Freezer() : InLevel("Fridge1") {}
};

TEST_F(Freezer, NothingStaysOnTopEdgeOfClosedDoor) {
  Frames(60);
  const Node bar = level.Child("Bar_PerPos_1");
  const Vec start = bar.Position();
  LayByFinger(bar, {1.56, 3.2}), Frames(60);
  EXPECT_LT(Length(bar.Position() - start), 0.01f);
}

// Two of the bones land on another bone, and never touch the ground.
TEST_F(StorageTest, BonesFallDownAndFallAgainWhenMisplaced) {
  Add({{"Ground", {0, -9}},
       {"ColliderLeft", {-1.05, 0}},
       {"ColliderRight", {1.05, 0}},
       {"Objects"},
       {"Objects/Skull", {0, -3}},
       {"Objects/Rib", {0, 0}},
       {"Objects/Tail", {0, 3}}});
  level.Child("Ground").SetTag("Ground");
  level.Child("Ground").Add<BoxCollider>()->SetSize({30, 1});
  for (const char* wall : {"ColliderLeft", "ColliderRight"}) level.Child(wall).Add<BoxCollider>()->SetSize({1, 18});
  Begin("Fossil");
  Frames(180);
  for (const char* wall : {"ColliderLeft", "ColliderRight"}) level.Child(wall).Destroy();
  std::vector<Node> bones = level.Child("Objects").Children();
  std::ranges::sort(bones, [](Node one, Node other) { return one.Position().y > other.Position().y; });
  EXPECT_NEAR(bones[0].Position().y, -6, 0.1f);
  Drag(bones[0].Position(), {3, 4});
  Frames(120);
  EXPECT_NEAR(bones[0].Position().y, -8, 0.1f);
  const Vec top = bones[1].Position();
  Drag(bones[2].Position(), {3, 4});  // from the bottom of the heap, past the other bone
  Frames(120);
  ExpectNear(bones[1].Position(), top);
  for (Node bone : bones) Drag(bone.Position(), bone.Get<Item>()->finalPos);
  EXPECT_TRUE(IsWon());
}

TEST_F(StorageTest, FruitFallsOnceAndThenStaysWhereDropped) {
  Add({{"Ground", {0, -9}}, {"Objects"}, {"Objects/Plum", {0, 4}, {0, -4}}});
  level.Child("Ground").Add<BoxCollider>()->SetSize({30, 1});
  Begin("FruitStacking");
  Frames(60);
  Vec plum = level.Child("Plum").Position();
  EXPECT_NEAR(plum.y, -7.9, 0.05);
  Drag(plum, {3, 2});
  Frames(60);
  ExpectAt("Plum", {3, 2});
  Drag({3, 2}, {0, 4});
  EXPECT_TRUE(IsWon());
}

TEST_F(StorageTest, QuickFingerPicksFruitSeenBeforePileSank) {
  Add({{"Ground", {0, -9}},
       {"Objects"},
       {"Objects/Lime", {-3, 4}, {0, -7.9}},
       {"Objects/Lemon", {0, 4}, {0, -6.6}},
       {"Objects/Orange", {3, 4}, {0, -5.3}}});
  level.Child("Ground").Add<BoxCollider>()->SetSize({30, 1});
  Begin("FruitStacking");
  Press({0, -7.9}), Move({-3, 4}), Frames(20), InLevel::Lift();
  EXPECT_NEAR(level.Child("Orange").Position().y, -6.7, 0.3);
  Drag({0, -6.7}, {0, 4});
  ExpectAt("Lemon", {0, 4});
  EXPECT_NEAR(level.Child("Orange").Position().x, 0, 0.01);
}

TEST_F(StorageTest, FruitInTheAirIsPickedBeforeFruitBehindIt) {
  Add({{"Ground", {0, -9}}, {"Objects"}, {"Objects/Lime", {-3, 4}, {0, -7.9}}, {"Objects/Lemon", {0, 4}, {0, -6.6}}});
  level.Child("Ground").Add<BoxCollider>()->SetSize({30, 1});
  Begin("FruitStacking");
  Press({0, -7.9}), Move({2, -7.9}), Move({0.45, -7.9}), InLevel::Lift(), Frames(6);
  Press({0.45, -6.6});
  EXPECT_EQ(level.Get<Picker>()->Held(), level.Child("Lime"));
}

// These levels begin or end with a closed box.
TEST_F(StorageTest, SuitcaseComesOutOfItsBox) {
  Add({{"Box"},
       {"Box/BoxDown", {0, -1}},
       {"Box/BoxUp"},
       {"Stars"},
       {"Suitcase"},
       {"Objects"},
       {"Objects/Hat", {0, 3}, {0, -5}}});
  level.Child("BoxUp").Add<BoxCollider>();
  for (const char* name : {"Objects", "Suitcase"}) level.Child(name).Hide();
  Begin("SuitCase1");
  EXPECT_FALSE(level.Child("Hat").IsShown());
  Tap({0, 0});
  Frames(80);
  EXPECT_FALSE(level.Child("BoxUp").IsShown());
  ExpectAt("Hat", {0, -5});
  Drag({0, -5}, {0, 3});
  EXPECT_TRUE(IsWon());
}

struct Box {
  const char* rules;
  std::vector<Piece> nodes;
  const char* seenInTheEnd;
};
struct BoxTest : StorageTest, testing::WithParamInterface<Box> {};

TEST_P(BoxTest, ClosesBeforeTheLevelIsWon) {
  const Box& box = GetParam();
  Add({{"Objects"}}), Add(box.nodes);
  Node closed = level.Child(box.seenInTheEnd);
  closed.Hide();
  Begin(box.rules);
  Drag({0, -5}, {0, 3});
  EXPECT_FALSE(IsWon());
  EXPECT_TRUE(Soon(IsWon));
  EXPECT_TRUE(closed.IsShown());
  ExpectAt(box.seenInTheEnd, {0, 0});
}
INSTANTIATE_TEST_SUITE_P(
    All, BoxTest,
    testing::Values(Box{"ToolBox", {{"Lid"}, {"BoxClose"}, {"Stars"}, {"Objects/BoxUp", {0, 3}, {0, -5}}}, "BoxClose"},
                    Box{"JapaneseFood", {{"Cover", {8, 0}}, {"Objects/Sushi", {0, 3}, {0, -5}}}, "Cover"}));

}  // namespace
