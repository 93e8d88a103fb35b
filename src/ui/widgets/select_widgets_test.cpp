// Strips of cells: one item at a time is chosen, by a tap, by a swipe or by the strip itself.
#include "ui/widgets/select_widgets.h"

#include "data/player_test.h"
#include "engine/assets/package.h"
#include "engine/run/frames_test.h"
#include "engine/touch/fingers.h"
#include "stock/data/player_extras.h"
#include "stock/ui/sliding_strips.h"

namespace {

// Joins the names of the chosen items in the order of the calls, so one string shows which items
// were chosen, how often and in what sequence.
struct Owner : Component {
  std::string heard;
  void Hear(Selectable node) { heard += node->Name; }
};

template <class Strip> class SelectTest : public PlayerTest {
 protected:
  SelectTest() {
    inside::OpenPackage("resources");
    screen = Scene().CreateFrom("Select");
    strip = screen.Child("Strip").Add<Strip>();
    owner = screen.Add<Owner>();
  }
  ~SelectTest() override {
    screen.Destroy();
    Frames(1);
  }

  // Adds an item for each letter, which is both its name and its place in the order. The item "a" costs an ad.
  void Fill(std::string_view names, bool isFirstChosen) {
    std::vector<GameData::BaseRes> nodes(names.size());
    for (size_t i = 0; i < names.size(); i++) {
      nodes[i].Name = names[i];
      // A letter is stored as its character code, so Fill("cab") still makes the cells a, b, c
      // from left to right.
      nodes[i].Order = names[i];
      if (names[i] == 'a') nodes[i].State = "ad";
    }
    strip->SetSelectData("", nodes, {owner.operator->(), &Owner::Hear}, isFirstChosen);
    strip->Load();
    Frames(1);
  }
  // `place` counts the cells after sorting, not the letters passed to Fill: after Fill("cab"),
  // Item(0) is "a".
  Ref<CommonSelectItem> Item(int place) {
    return strip->GetScrollArea()->Content().Child(place).template Get<CommonSelectItem>();
  }

  Node screen;
  Ref<Strip> strip;
  Ref<Owner> owner;
};

using SelectOneTest = SelectTest<PetSelectTypeWidget>;
using SelectCardTest = SelectTest<SelectGameTypeWidget>;
using SelectWithTitleTest = SelectTest<CommonSelectWidget>;
using SelectAfterALevelTest = SelectTest<FinishViewSelectTypeWidget>;

}  // namespace

TEST_F(SelectOneTest, OnlyOneItemIsSelected) {
  Fill("cab", true);
  EXPECT_EQ(owner->heard, "a");
  EXPECT_FALSE(Item(0).Child("AD").IsShown());  // the item that the strip chooses at once is shown as free
  Item(1)->SelectOn(true);
  // Choosing the chosen cell again isn't passed on, so "ab" is heard and not "abb". Only after
  // EnaleRepeatClick does the same call add another letter.
  Item(1)->SelectOn(true);
  EXPECT_EQ(owner->heard, "ab");
  EXPECT_FALSE(Item(0)->IsSelectOn || Item(0).Child("Select").IsShown());
  strip->EnaleRepeatClick();
  Item(1)->SelectOn(true);
  EXPECT_EQ(owner->heard, "abb");
  EXPECT_TRUE(Item(1).Child("Select").IsShown());
}

TEST_F(SelectOneTest, UnlockedItemsStayUnlocked) {
  Fill("ab", false);
  EXPECT_EQ(owner->heard, "");
  EXPECT_TRUE(Item(0).Child("AD").IsShown());
  Item(0)->UnlockResAndSelect();
  EXPECT_FALSE(Item(0).Child("AD").IsShown());
  EXPECT_TRUE(UserData::HasUnlockRes(*Item(0)->baseRes));
  EXPECT_EQ(owner->heard, "a");
}

TEST_F(SelectOneTest, CellsRefreshWhenTheirOwnIconIsLoaded) {
  Fill("ab", true);
  const GameData::BaseRes &own = *Item(0)->baseRes, &other = *Item(1)->baseRes;
  // Item 0 lost its badge when the strip chose it, but nothing was saved. Another item's icon must
  // leave the cell alone, while its own icon makes it show its real state again, which brings the
  // badge back.
  Item(0)->onIconLoaded(other);
  EXPECT_FALSE(Item(0).Child("AD").IsShown());
  Item(0)->onIconLoaded(own);
  EXPECT_TRUE(Item(0).Child("AD").IsShown());
}

TEST_F(SelectOneTest, StripCanStartAtAFreeOrARandomItem) {
  std::vector<GameData::BaseRes> nodes(3);
  for (int i = 0; i < 3; i++) {
    nodes[i].Name = std::to_string(i);
    nodes[i].Order = i;
    nodes[i].State = i == 1 ? "free" : "cost";
  }
  // Item 1 is the only free one, so the random choice has a single possible result. It isn't the
  // first cell, so the strip must also have scrolled.
  strip->SetSelectData("", nodes, {owner.operator->(), &Owner::Hear}, true, false, true);
  EXPECT_EQ(owner->heard, "1");
  EXPECT_GT(strip->GetScrollArea()->ScrollOffset(), 0);
  // A random position alone only scrolls. Nothing is chosen, so `heard` keeps the "1" from the
  // first strip.
  strip->SetSelectData("", nodes, {owner.operator->(), &Owner::Hear}, false, true);
  EXPECT_GT(strip->GetScrollArea()->ScrollOffset(), 0);
  EXPECT_EQ(owner->heard, "1");
}

TEST_F(SelectAfterALevelTest, SetStateChoosesThePosition) {
  for (auto [isNew, y] : {std::pair(false, -391.f), {true, 280.f}}) {
    // Must come before Fill, which calls Load, and Load is what moves the strip to its place.
    strip->SetState(isNew);
    Fill("abc", false);
    EXPECT_EQ(strip.LocalPosition().y, y);
  }
}

TEST_F(SelectWithTitleTest, StripSlidesInAndOut) {
  strip.Create("TitleText").Add<Text>();
  Fill("abc", false);
  // The first pass waits for the slide in, which ends at 0. UnLoadSelectWidget then starts the
  // slide out, and the second pass waits until that ends at viewRemovePosition. The check before
  // the wait shows that the strip slides and doesn't jump.
  for (float y : {0.f, -600.f}) {
    EXPECT_NE(strip.LocalPosition().y, y);
    Frames(35);
    EXPECT_EQ(strip.LocalPosition().y, y);
    UnLoadSelectWidget(screen);
    Frames(1);
  }
}

TEST_F(SelectCardTest, SwipesLeadToTheNextCard) {
  Fill("xyz", false);
  // `way` is a fraction of the screen's width, negative to the left, covered in equal steps of one
  // frame. The 40 frames afterwards let the card snap into place.
  auto drag = [](float way, int frames) {
    Vec from(Screen().width / 2, Screen().height / 2);
    PressFinger(0, from);
    for (int i = 1; i <= frames; i++) {
      MoveFinger(0, from + Vec(Screen().width * way * float(i) / float(frames), 0));
      Frames(1);
    }
    LiftFinger(0);
    Frames(40);
  };
  EXPECT_EQ(owner->heard, "x");
  drag(-0.2f, 5);
  EXPECT_EQ(owner->heard, "xy");
  drag(-0.2f, 30);  // slow and short: the same card snaps back
  EXPECT_EQ(owner->heard, "xy");
  // One Step, from the default width and spacing: 813 - 20 = 793. Card 1 is in the middle at this
  // offset because the first card is at 0.
  EXPECT_NEAR(strip->GetScrollArea()->ScrollOffset(), 793, 1);
  EXPECT_NEAR(Item(1).Child("Body").Scale().x, 1, 0.01);
  EXPECT_NEAR(Item(2).Child("Body").Scale().x, 0.76, 0.01);
  drag(0.2f, 5);
  drag(0.2f, 5);  // there is no card before the first
  EXPECT_EQ(owner->heard, "xyx");
  drag(-0.2f, 1);  // a flick within one frame
  EXPECT_EQ(owner->heard, "xyxy");
}
