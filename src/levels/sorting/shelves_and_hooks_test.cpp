// What the scripts of the books, socks and hooks can't tell: the moves that must not count.
#include "levels/toolkit/level_test.h"

namespace {

struct Sorting : InLevel {
  using InLevel::InLevel;
  Vec At(std::string_view name) { return level.Child(name).Position(); }
  bool IsWon() {
    Frames(90);
    return bool(ViewController::FindView("PetGameCompletedView"));
  }
};

struct SortingBooks : Sorting {
  SortingBooks() : Sorting("NumberBookSort") {}
};

TEST_F(SortingBooks, ABookOfAnotherShelfGivesWayOnlyAfterAHover) {
  const Vec from = At("Apple1"), to = At("Star1");
  ASSERT_NE(from.y, to.y);
  Press(from), Move(to), Frames(20), Move(from), Lift(), Frames(20);
  ExpectNear(At("Star1"), to);
  Press(from), Move(to), Frames(15), Lift(), Frames(20);  // the count goes on
  ExpectNear(At("Star1"), from);
  ExpectNear(At("Apple1"), to);
}

TEST_F(SortingBooks, ARowIsLockedOnAnyShelf) {
  const float lowest = At("Apple1").y;
  for (int i = 0; i < 5; i++) {
    Press(At("Apple" + std::to_string(i + 1))), Move({(i - 2) * 1.6, lowest}), Frames(40);
    Lift(), Frames(20);
  }
  const Vec place = At("Apple3");
  Press(place), Move({0, 9});
  ExpectNear(At("Apple3"), place);
  Lift();
  EXPECT_FALSE(IsWon());
}

struct SortingSocks : Sorting {
  SortingSocks() : Sorting("SocksSort") {}
  void Carry(Node sock, Vec to) {
    Vec grip = sock.Bounds().Centre() - sock.Position();
    Press(sock.Position() + grip), Move(to + grip), Lift();
  }
};

TEST_F(SortingSocks, NoPairIsWholeAtFirstAndCatchingTheLastSockLosesNoWin) {
  const std::vector<Node> clamps = level.Child("Clamps").Children();
  auto partnerOn = [&](Node clamp) { return level.Child(clamp.Child(1).Name() + "_1"); };
  for (Node clamp : clamps) EXPECT_NE(partnerOn(clamp).Parent(), clamp);
  for (size_t i = 0; i + 1 < clamps.size(); i++) Frames(20), Carry(partnerOn(clamps[i]), clamps[i].Position());
  Frames(10);
  Press(partnerOn(clamps.back()).Bounds().Centre());
  EXPECT_FALSE(IsWon());
  Lift();
  EXPECT_TRUE(IsWon());
}

struct OnHooks : Sorting {
  using Sorting::Sorting;

  // Digs it out of the heap, and flicks it there. It hangs 4 above the finger.
  void Hang(std::string_view name, Vec place) {
    Node thing = level.Child(name);
    thing.SetOrder(5000);
    Press(thing.Get<Collider>()->Contains(thing.Position()) ? thing.Position() : thing.ToWorld({0, -1}));
    Frames(12), Flick(place - Vec(0, 4)), Frames(30);
  }
  void HangAll(std::string_view hooks, std::vector<std::string> names) {
    for (size_t i = 0; i < names.size(); i++) Hang(names[i], level.Child(hooks).Child(int(i)).Position());
  }
};

struct SortingKeychains : OnHooks {
  SortingKeychains() : OnHooks("KeychainSorting") {}
};

TEST_F(SortingKeychains, BothRowsMustGrowTheSameWay) {
  HangAll("CatHooks", {"cat5", "cat4", "cat3", "cat2", "cat1"});
  HangAll("DogHooks", {"dog1", "dog2", "dog3", "dog4", "dog5"});
  EXPECT_FALSE(IsWon());
  HangAll("DogHooks", {"dog5", "dog4", "dog3", "dog2", "dog1"});
  EXPECT_TRUE(IsWon());
}

struct SortingKitchenWare : OnHooks {
  SortingKitchenWare() : OnHooks("KitchenWareSort") {}
};

TEST_F(SortingKitchenWare, NeighboursMustNotOverlapAndATakenHookTakesNoOther) {
  HangAll("Hooks", {"Pan", "Sieve", "Board", "Whisk", "Spoon", "Turner", "Mitt", "Grater"});
  for (Node hook : level.Child("Hooks").Children()) ASSERT_EQ(hook.ChildCount(), 1) << hook.Name();
  EXPECT_FALSE(IsWon());
  Hang("Sieve", At("Hook4"));
  EXPECT_EQ(level.Child("Sieve").Parent().Name(), "Heap");
  Hang("Spoon", At("Hook1")), Frames(120), Hang("Sieve", At("Hook4"));
  EXPECT_TRUE(IsWon());
}

}  // namespace
