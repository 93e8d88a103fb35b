// Tests the levels with books, socks and hooks, with moves that their play scripts don't make: quick, careless and
// invalid ones.
#include "levels/sorting/sorting_pickers.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/level_test.h"

namespace {

struct Sorting : InLevel {
  using InLevel::InLevel;
  Vec At(std::string_view name) { return level.Child(name).Position(); }
  std::vector<Vec> PlacesOfBooks() {  // shelf by shelf, from the lower left
    std::vector<Vec> places;
    for (Node book : level.Child("Objects").Children()) places.push_back(book.Position());
    std::ranges::sort(places, {}, [](Vec place) { return place.y * 100 + place.x; });
    return places;
  }
  bool IsWon() {
    Frames(240);  // until the closing animation is over
    return IsWonNow();
  }
};

struct HookedByFinger : Sorting, testing::WithParamInterface<std::array<const char*, 3>> {
  HookedByFinger() : Sorting(GetParam()[0]) { Frames(120); }
};

TEST_P(HookedByFinger, ObjectHangsWhenFingerIsWhereItsMiddleWouldBe) {
  auto [_, node, hook] = GetParam();
  Press(At(node)), Frames(15), Move(At(hook) - Vec(0, KeychainDragScript::halfOfWhatHangs)), Lift(), Frames(60);
  EXPECT_EQ(level.Child(node).Parent(), level.Child(hook));
}

TEST_P(HookedByFinger, TapDoesNotTakeObjectOffItsHook) {
  auto [_, node, hook] = GetParam();
  Press(At(node)), Frames(15), Move(At(hook)), Lift(), Frames(3);
  for (int tap = 0; tap < 2; tap++) Press(level.Child(node).Bounds().Centre()), Lift(), Frames(60);
  EXPECT_EQ(level.Child(node).Parent(), level.Child(hook));
}
INSTANTIATE_TEST_SUITE_P(, HookedByFinger,
                         testing::Values(std::array{"KeychainSorting", "cat1", "CatHook1"},
                                         std::array{"KitchenWareSort", "Spoon", "Hook1"}),
                         [](const auto& one) { return one.param[0]; });

struct KeyRings : Sorting {
  KeyRings() : Sorting("KeychainSorting") { Frames(120); }
};

TEST_F(KeyRings, KeyRingHangsWhenFingerIsAtHook) {
  for (auto [ring, hook] : {std::pair("cat1", "CatHook1"), {"dog2", "DogHook4"}}) {
    Press(At(ring)), Frames(15), Move(At(hook)), Lift(), Frames(60);
    EXPECT_EQ(level.Child(ring).Parent(), level.Child(hook));
  }
}

TEST_F(KeyRings, KeyRingThatMissesItsHookKnocksNoOtherOff) {
  const Vec aboveFinger(0, Picker::UsualHeight() + KeychainDragScript::halfOfWhatHangs);
  auto bring = [&](std::string_view ring, Vec place) {
    Press(At(ring)), Frames(15), Move(place - aboveFinger), Lift(), Frames(60);
  };
  bring("dog3", At("DogHook3"));
  for (float miss : {1.8f, 2.3f, 2.9f}) {
    bring("cat1", At("CatHook3") - Vec(0, miss));
    EXPECT_EQ(level.Child("dog3").Parent(), level.Child("DogHook3")) << miss;
    EXPECT_EQ(level.Child("cat1").Parent().Name(), "Heap") << miss;
    Frames(120);
  }
}

TEST_F(KeyRings, HangingKeyRingsSwapWhenFingerIsAtHook) {
  for (auto [ring, hook] : {std::pair("cat1", "CatHook1"), {"dog2", "DogHook4"}, {"cat1", "DogHook4"}})
    Press(At(ring)), Frames(15), Move(At(hook)), Lift(), Frames(60);
  EXPECT_EQ(level.Child("cat1").Parent(), level.Child("DogHook4"));
  EXPECT_EQ(level.Child("dog2").Parent(), level.Child("CatHook1"));
}

struct SortingBooks : Sorting {
  SortingBooks() : Sorting("NumberBookSort") {}
};

TEST_F(SortingBooks, ShakingBooksSwapPlacesExactly) {
  const Vec left = At("Star1"), right = At("Apple4");
  for (const char* book : {"Star1", "Apple4"}) ShakeSoftly(level.Child(book));
  Frames(8);
  Press(left), Flick(right), Frames(40);
  EXPECT_EQ(At("Star1").x, right.x);
  EXPECT_EQ(At("Apple4").x, left.x);
}

TEST_F(SortingBooks, BookOnAnotherShelfSwapsAfterHoverOrDrop) {
  const Vec from = At("Apple1"), to = At("Star1");
  ASSERT_NE(from.y, to.y);
  Press(from), Move(to), Frames(50), Move(from), Lift(), Frames(20);
  ExpectNear(At("Star1"), to);
  Press(from), Move(to), Frames(55);  // the hover time of the first drag still counts
  ExpectNear(At("Star1"), from);
  Lift(), Frames(20);
  ExpectNear(At("Apple1"), to);

  Press(to), Flick(from + Vec(0.5, -1)), Frames(20);
  ExpectNear(At("Star1"), to);
  ExpectNear(At("Apple1"), from);
  Press(from), Flick((from + to) / 2), Frames(20);
  ExpectNear(At("Apple1"), from);
}

TEST_F(SortingBooks, BookDraggedPastAnotherShelfDisplacesNothing) {
  const Vec from = At("Apple1"), between = At("Apple4"), to = At("Flower2");
  Press(from);
  for (int frame = 1; frame <= 120; frame++) Move(from + (to - from) * (float(frame) / 120));
  Lift(), Frames(20);
  ExpectNear(At("Apple4"), between);
  ExpectNear(At("Apple1"), to);
}

TEST_F(SortingBooks, FingerThatRestedOnABookDoesNotDelayWin) {
  std::vector<Vec> places = PlacesOfBooks();
  std::swap(places[0], places[1]);
  const std::vector<Node> books = level.Child("Objects").Children();
  for (Node book : books) book.SetPosition(places[book.Index()]);
  Press(places[2]);
  ASSERT_TRUE(Soon([&] { return books[0].Position() != places[0]; })) << "the book doesn't shake";
  Lift(), Frames(15);
  Press(places[0]), Flick(places[1]);
  EXPECT_TRUE(IsWon());
}

TEST_F(SortingBooks, BooksPassedOnTheSameShelfMoveUpAtAnySpeed) {
  std::vector<Node> shelf = level.Child("Objects").Children();
  std::erase_if(shelf, [y = At("Apple1").y](Node book) { return book.Position().y != y; });
  std::ranges::sort(shelf, {}, [](Node book) { return book.Position().x; });
  std::vector<Vec> places;
  for (Node book : shelf) places.push_back(book.Position());
  for (float step : {0.1f, 10.f}) {
    Press(places[0]);
    for (float x = places[0].x; x < places[3].x; x += step) Move({x, places[0].y}), Frames(1);
    Move(places[3]), Frames(15), Lift(), Frames(20);
    std::rotate(shelf.begin(), shelf.begin() + 1, shelf.begin() + 4);
    for (size_t i = 0; i < shelf.size(); i++) ExpectNear(shelf[i].Position(), places[i]);
  }
}

struct SortingOneShelf : Sorting {
  SortingOneShelf() : Sorting("BookSort") {}
};

TEST_F(SortingOneShelf, DroppedBookTakesPlaceAndBooksInBetweenMoveUp) {
  const Vec first = At("Book7"), second = At("Book4"), third = At("Book1");
  Press(third), Move((first + third) / 2), Frames(5), Move(first), Lift(), Frames(20);
  ExpectNear(At("Book1"), first);
  ExpectNear(At("Book7"), second);
  ExpectNear(At("Book4"), third);
  Press(first), Flick(third + Vec(0.2, 0.5)), Frames(20);
  ExpectNear(At("Book7"), first);
  ExpectNear(At("Book4"), second);
  ExpectNear(At("Book1"), third);
}

struct Shelving {
  std::string level;
  std::vector<std::pair<std::string, int>> rows;  // each row and its shelf, in the order of completion
};
void PrintTo(const Shelving& shelving, std::ostream* out) { *out << testing::PrintToString(shelving.rows); }

struct SortingRows : Sorting, testing::WithParamInterface<Shelving> {
  SortingRows() : Sorting(GetParam().level) {}
};

TEST_P(SortingRows, FinishedRowIsLockedOnAnyShelfAndOthersCanBeCompleted) {
  const std::vector<Vec> places = PlacesOfBooks();
  const size_t perShelf = places.size() / GetParam().rows.size();

  for (const auto& [row, shelf] : GetParam().rows) {
    for (size_t i = 0; i < perShelf; i++) {
      const Vec from = At(row + std::to_string(i + 1)), to = places[shelf * perShelf + i];
      if (Length(to - from) > 0.1f) Press(from), Move(to), Frames(35), Lift(), Frames(15);
    }
    const Vec place = At(row + "1");
    Press(place), Move({0, 9});
    ExpectNear(At(row + "1"), place);
    Lift();
  }
  EXPECT_TRUE(IsWon());
}

// Together with the play scripts, these complete every row on every shelf, and drag books across a locked row.
INSTANTIATE_TEST_SUITE_P(, SortingRows,
                         testing::Values(Shelving{"BookSort1", {{"Rainbow", 0}, {"Rocket", 1}}},
                                         Shelving{"NumberBookSort", {{"Apple", 1}, {"Star", 0}, {"Flower", 2}}},
                                         Shelving{"NumberBookSort", {{"Apple", 0}, {"Star", 2}, {"Flower", 1}}}));

struct SortingSocks : Sorting {
  SortingSocks() : Sorting("SocksSort") {}
  void Carry(Node sock, Vec to) {
    Vec grip = sock.Bounds().Centre() - sock.Position();
    Press(sock.Position() + grip), Move(to + grip), Lift();
  }
};

struct PairsOfSocks : Sorting, testing::WithParamInterface<const char*> {
  PairsOfSocks() : Sorting(GetParam()) {}
};

// The other sock of the pair must stay, also in levels where each sock has a peg of its own.
TEST_P(PairsOfSocks, SockSwapsWithSameSideSockWhereverDroppedOnPair) {
  std::vector<Node> left, right;
  for (Node sock : level.Child("Clamps").All<Collider>()) (sock.NameContains("_1") ? right : left).push_back(sock);
  auto let = [this](Node sock, Node on) {
    Press(sock.Bounds().Centre()), Flick(on.Bounds().Centre() + Vec(0.2, -0.3)), Frames(20);
  };
  for (Node below : {left[1], right[1]}) {
    const Node home = left[0].Parent(), goal = left[1].Parent(), other = right[0].Parent();
    let(left[0], below);
    EXPECT_EQ(left[0].Parent(), goal);
    EXPECT_EQ(left[1].Parent(), home);
    EXPECT_EQ(right[0].Parent(), other);
    let(left[0], left[1]);  // swaps them back
    EXPECT_EQ(left[0].Parent(), home);
  }
}

TEST_P(PairsOfSocks, SockHeldByToeSwapsWithSockWhosePegFingerReaches) {
  std::vector<Node> right;
  for (Node sock : level.Child("Clamps").All<Collider>())
    if (sock.NameContains("_1")) right.push_back(sock);
  for (size_t i = 1; i < right.size(); i++) {
    const Node goal = right[i].Parent();
    Press(MainCamera()->ToWorld(play::RimOf(right[0], MainCamera()->ToScreen(right[0].Bounds().Centre()))));
    Move(right[i].Position()), Lift(), Frames(20);
    EXPECT_EQ(right[0].Parent(), goal);
  }
}

TEST_P(PairsOfSocks, TwoTapsSwapSocksLikeADrag) {
  std::vector<Node> left;
  for (Node sock : level.Child("Clamps").All<Collider>())
    if (!sock.NameContains("_1")) left.push_back(sock);
  const Node home = left[0].Parent(), goal = left[2].Parent();
  for (Node sock : {left[0], left[2]}) Press(sock.Bounds().Centre()), Frames(5), Lift(), Frames(20);
  EXPECT_EQ(left[0].Parent(), goal);
  EXPECT_EQ(left[2].Parent(), home);
}
INSTANTIATE_TEST_SUITE_P(, PairsOfSocks, testing::Values("SocksSort", "SocksSort2", "SocksSort3", "SocksSort4"),
                         [](const auto& level) { return level.param; });

TEST_F(SortingSocks, NoPairIsCompleteAtStartAndGrabbingLastSockOnlyDelaysWin) {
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

  // Takes the object out of the heap or off its hook, and flicks it to `place`, which is above the finger's end point.
  void Hang(std::string_view name, Vec place) {
    Node node = level.Child(name);
    if (node.Parent().Name() == "Heap") node.SetOrder(5000);
    Press(node.Get<Collider>()->Contains(node.Position()) ? node.Position() : node.ToWorld({0, -1}));
    Frames(12), Flick(place - Vec(0, Picker::UsualHeight() + KeychainDragScript::halfOfWhatHangs)), Frames(30);
  }
  void HangAll(std::string_view hooks, std::vector<std::string> names) {
    for (size_t i = 0; i < names.size(); i++) Hang(names[i], level.Child(hooks).Child(int(i)).Position());
  }
};

struct SortingKeychains : OnHooks {
  SortingKeychains() : OnHooks("KeychainSorting") {}
};

TEST_F(SortingKeychains, BothKeychainRowsMustGrowInSameDirection) {
  HangAll("CatHooks", {"cat5", "cat4", "cat3", "cat2", "cat1"});
  HangAll("DogHooks", {"dog1", "dog2", "dog3", "dog4", "dog5"});
  EXPECT_FALSE(IsWon());
  Hang("dog1", {-2, -1}), Hang("dog2", {2, -1});
  HangAll("DogHooks", {"dog5", "dog4", "dog3", "dog2", "dog1"});
  EXPECT_TRUE(IsWon());
}

TEST_F(SortingKeychains, KeychainDroppedOnAnotherSwapsWithIt) {
  const std::vector<std::string> cats{"cat1", "cat2", "cat3", "cat4", "cat5"};
  for (const std::string& cat : cats) Hang(cat, At("DogHook3")), Frames(60);
  EXPECT_EQ(level.Child("DogHook3").ChildCount(), 1);
  Frames(120);
  for (const std::string& cat : cats) EXPECT_NEAR(std::remainder(level.Child(cat).Angles().z, 360), 0, 1) << cat;
  HangAll("CatHooks", {"cat2", "cat1", "cat3", "cat4", "cat5"});
  HangAll("DogHooks", {"dog1", "dog2", "dog3", "dog4", "dog5"});
  EXPECT_FALSE(IsWon());
  Hang("cat1", At("CatHook1")), Frames(30);
  EXPECT_EQ(level.Child("cat2").Parent(), level.Child("CatHook2"));
  EXPECT_TRUE(IsWon());
}

struct SortingKitchenWare : OnHooks {
  SortingKitchenWare() : OnHooks("KitchenWareSort") {}
};

TEST_F(SortingKitchenWare, NeighboursMustNotOverlapAndHookHoldsOneObject) {
  HangAll("Hooks", {"Pan", "Sieve", "Board", "Whisk", "Spoon", "Turner", "Mitt", "Grater"});
  for (Node hook : level.Child("Hooks").Children()) ASSERT_EQ(hook.ChildCount(), 1) << hook.Name();
  EXPECT_FALSE(IsWon());
  Hang("Sieve", {0, -3}), Frames(120), Hang("Sieve", At("Hook4"));
  EXPECT_EQ(level.Child("Sieve").Parent().Name(), "Heap");
  Frames(120), Hang("Spoon", At("Hook1")), Hang("Sieve", At("Hook4"));
  EXPECT_TRUE(IsWon());
}

TEST_F(SortingKitchenWare, SomeHooksAcceptAnyObject) {
  HangAll("Hooks", {"Pan", "Whisk", "Board", "Turner", "Sieve", "Spoon", "Mitt", "Grater"});
  EXPECT_TRUE(IsWon());
}

TEST_F(SortingKitchenWare, EitherRoundObjectFitsRoundOutline) {
  HangAll("Hooks", {"Sieve", "Spoon", "Board", "Whisk", "Pan", "Turner", "Mitt", "Grater"});
  EXPECT_TRUE(IsWon());
}

TEST_F(SortingKitchenWare, ObjectsOnWrongHooksCanAlwaysBeTakenOff) {
  const std::vector<std::string> wrong{"Sieve", "Board", "Pan", "Mitt", "Grater", "Spoon", "Whisk", "Turner"};
  HangAll("Hooks", wrong);
  ASSERT_EQ(level.Child("Heap").ChildCount(), 0);
  EXPECT_FALSE(IsWon());
  for (const std::string& name : wrong) Hang(name, {0, -3});
  ASSERT_EQ(level.Child("Heap").ChildCount(), 8);
  Frames(120);
  HangAll("Hooks", {"Pan", "Spoon", "Board", "Whisk", "Sieve", "Turner", "Mitt", "Grater"});
  EXPECT_TRUE(IsWon());
}

}  // namespace
