// Widgets: buttons, lists, sliders, text input and layout.
#include <gtest/gtest.h>

#include "engine/camera.h"
#include "engine/controls.h"
#include "engine/engine.h"
#include "engine/run/frames_test.h"
#include "engine/scroll.h"
#include "engine/time.h"
#include "engine/touch/fingers.h"
#include "ui/widgets/small_widgets.h"

namespace {

// Drives screens made from "Widgets" with simulated fingers and counted frames, then checks what
// the widgets report and where they stand. OnScreen turns a node's position into the point that
// the finger functions take. Tap presses and lifts there, while Drag leaves the finger down, so
// that a test can hold it or look at the state midway, and must lift it itself. WidgetsTest gives
// its tests a new screen, the list on it and a Listener in which callbacks note what they heard.
Vec OnScreen(Node node) {
  Vec at = CameraNamed("UICamera")->ToScreen(node.Position());
  return {at.x, at.y};
}

// After the default 20 frames another tap on the same button counts; tests pass 2 to make it come
// too soon.
void Tap(Node node, int framesAfter = 20) {
  PressFinger(0, OnScreen(node));
  Frames(2);
  LiftFinger(0);
  Frames(framesAfter);
}

// The finger moves in equal steps, one per frame, and ends exactly at from + way: {-300, 0} in 6
// frames is 50 pixels per frame. Few frames make a flick, many a slow drag.
void Drag(Vec from, Vec way, int frames) {
  PressFinger(0, from);
  Frames(1);
  for (int i = 1; i <= frames; i++) {
    MoveFinger(0, from + way * (float(i) / float(frames)));
    Frames(1);
  }
}

struct Listener : Component {
  int clicks = 0, changes = 0;
  std::vector<int> filled;
  std::string heard;
};

struct WidgetsTest : testing::Test {
  // The order of these members matters, as they are initialised from top to bottom: hears is added
  // to screen, ears points to what hears refers to, and list is looked up in screen.
  Node screen = Scene().CreateFrom("Widgets");
  Ref<Listener> hears = screen.Add<Listener>();
  Listener* ears = hears.operator->();
  Ref<PagedList> list = screen.Child("List").Get<PagedList>();
  ~WidgetsTest() override {
    screen.Destroy();
    // The clock outlives the test, so a test that stopped it would otherwise leave it stopped for
    // the next one.
    SetClockRunning(true);
    Frames(45);  // otherwise the next test's first tap would count as the second of two
  }
};

// ---- Buttons

TEST_F(WidgetsTest, ButtonsIgnoreDoubleTapsAndReleasesOutside) {
  Node node = screen.Child("Gear");
  Ref<Button> button = node.Get<Button>();
  button->OnClick({ears, [this] { ears->clicks++; }});
  Tap(node, 2);
  Tap(node, 2);  // ignored, as it comes too soon
  EXPECT_EQ(ears->clicks, 1);
  Frames(20);
  PressFinger(0, OnScreen(node));
  Frames(12);
  EXPECT_LT(node.Scale().x, 0.93);
  MoveFinger(0, {200, 1000});
  Frames(40);
  EXPECT_EQ(node.Scale().x, 1) << "the finger has left the button";
  LiftFinger(0);
  Frames(2);
  EXPECT_EQ(ears->clicks, 1);
  button->SetInteractive(false);
  Tap(node);
  EXPECT_EQ(ears->clicks, 1);
  button->SetInteractive(true);
  SetClockRunning(false);
  // Both taps count, 1 + 2 = 3, so the wait that tells a double tap from two taps must also pass
  // while the clock stands still.
  Tap(node), Tap(node);
  EXPECT_EQ(ears->clicks, 3) << "buttons must work while the game is paused";
}

TEST_F(WidgetsTest, PressedButtonsKeepTheirTouchArea) {
  Ref<Button> button = screen.Child("Play").Get<Button>();
  button->OnClick({ears, [this] { ears->clicks++; }});
  // This point lies 4 inside the right edge of the button at rest. Once the button has shrunk
  // under the finger, the point is outside of what is drawn.
  const Vec rim = OnScreen(button) + Vec(button.Add<ScreenRect>()->Size().x / 2 - 4, 0);
  // The short press ends before the button has shrunk much, the long one after it has. Both must
  // click.
  for (int frames : {2, 30}) {
    PressFinger(0, rim), Frames(frames);
    LiftFinger(0), Frames(30);
  }
  EXPECT_EQ(ears->clicks, 2);
  Node behind = Scene().CreateFrom("MaskForm");  // a screen that is visible beside the pressed button, which has shrunk
  behind.SetOrder(-1);
  PressFinger(0, rim), Frames(30);
  LiftFinger(0), Frames(30);
  EXPECT_EQ(ears->clicks, 3);
  behind.Destroy();
}

TEST_F(WidgetsTest, SecondTapDoesNotReachAScreenOpenedByTheFirst) {
  Node gear = screen.Child("Gear"), above;
  gear.Get<Button>()->OnClick({ears, [&] {
                                 above = Scene().CreateFrom("Widgets");
                                 above.Child("Gear").Get<Button>()->OnClick({ears, [this] { ears->clicks++; }});
                               }});
  // The second tap lands on the gear of the new screen, which lies at the same place. It must not
  // click there, although the old button would accept a tap after this wait. After 20 more frames
  // the new gear does click, and only its callback counts clicks.
  Tap(gear), Tap(gear);
  EXPECT_TRUE(above);
  EXPECT_EQ(ears->clicks, 0);
  Frames(20), Tap(gear);
  EXPECT_EQ(ears->clicks, 1);
  above.Destroy();
}

TEST_F(WidgetsTest, ButtonsWithZeroScaleCannotBePressed) {
  Ref<Button> button = screen.Child("Gear").Get<Button>();
  button->OnClick({ears, [this] { ears->clicks++; }});
  for (float scale : {0.f, 1.f}) {
    button.SetScale(scale);
    // At scale 0 the finger goes down 400 above the button, at scale 1 right on it. No point on
    // the screen can be mapped back into a node without size, so even a distant touch might be
    // mistaken for a hit.
    PressFinger(0, OnScreen(button) + Vec(0, 400 * (1 - scale)));
    Frames(2);
    LiftFinger(0);
    Frames(2);
    EXPECT_EQ(ears->clicks, int(scale));
  }
}

TEST_F(WidgetsTest, CopiedWidgetsKeepTheirState) {
  Node play = screen.Child("Play"), volume = screen.Child("Volume");
  // All three values are changed after creation, so a copy that took its state from the resource
  // instead of from the living node would fail.
  play.Get<Button>()->SetInteractive(false);
  play.All<Text>()[0]->SetText("Again");
  volume.Get<Slider>()->SetValue(0.25f);
  Node copy = screen.CreateCopy(play);
  EXPECT_FALSE(copy.Get<Button>()->IsInteractive());
  EXPECT_EQ(copy.All<Text>()[0]->String(), "Again");
  EXPECT_EQ(screen.CreateCopy(volume).Get<Slider>()->Value(), 0.25f);
}

struct AsWideAsItsText : Component {
  // The size is read during construction, before any frame has run, so the object must already
  // have its Text by then.
  float width = object.Get<Text>()->Size().x;
};

TEST_F(WidgetsTest, CopiedTextHasTheSizeOfTheOriginal) {
  Ref<Text> text = screen.Child("PlayText").Get<Text>();
  text.Add<AsWideAsItsText>();
  text->SetText(std::string(40, 'm'));
  EXPECT_EQ(text.Parent().CreateCopy(text).Get<Text>()->Size(), text->Size());
}

TEST_F(WidgetsTest, TouchBlockersLetTouchesThroughOnlyAtTheirHole) {
  Node gear = screen.Child("Gear"), play = screen.Child("Play");
  for (Node node : {gear, play}) node.Get<Button>()->OnClick({ears, [this, node] { ears->heard += node.Name(); }});
  Node guide = Scene().CreateFrom("Widgets");
  // With its own buttons hidden, the guide can stop a touch only through its group, not because
  // its gear or play button lies on top.
  for (Node child : guide.Children()) child.Hide();
  Ref<Group> cover = guide.Add<Group>();
  cover->BlockTouches();
  Tap(gear), Tap(play);
  EXPECT_EQ(ears->heard, "");
  cover->SetTouchHole(gear);
  Tap(gear), Tap(play);
  EXPECT_EQ(ears->heard, "Gear");
  // A group with touch disabled no longer blocks, so this tap goes through to the button outside
  // the hole. The names add up in heard, from "Gear" to "GearPlay".
  cover->EnableTouch(false);
  Tap(play);
  EXPECT_EQ(ears->heard, "GearPlay");
  guide.Destroy();
}

TEST_F(WidgetsTest, GroupsCanDisableTheirButtonsAndTouches) {
  Node node = screen.Child("Undo1");
  node.Get<Button>()->OnClick({ears, [this] { ears->clicks++; }});
  Ref<Group> group = screen.Child("Tools").Add<Group>();
  // Each round taps twice, and each time the setting that isn't being tested is on, so a blocked
  // tap has just one possible cause. With false neither tap clicks, with true both do, which gives
  // 2.
  for (bool isOn : {false, true}) {
    group->EnableTouch(true);
    group->EnableButtons(isOn);
    Tap(node);
    group->EnableButtons(true);
    group->EnableTouch(isOn);
    Tap(node);
    EXPECT_EQ(ears->clicks, isOn ? 2 : 0);
  }
}

TEST_F(WidgetsTest, FrontmostWidgetIsFoundFirst) {
  std::string names;
  // The names are joined in the order of the result, so the string shows both which widgets were
  // hit and that the tile comes before the list around it.
  for (Ref<Widget> widget : AllWidgetsAt(OnScreen(list->Page(0).Child("Tile2")))) names += widget.Name() + " ";
  EXPECT_EQ(names, "Tile2 List ");
}

// ---- Lists

TEST_F(WidgetsTest, ListsCreateOnlyPagesNearTheVisibleArea) {
  list->Init(40, {ears, [this](Node, int page) { ears->filled.push_back(page); }});
  Frames(10);
  EXPECT_EQ(ears->filled, (std::vector{0, 1}));
  // Page 20 must exist right after the jump, before any frame. Its neighbours 19 and 21 are filled
  // in later frames, which is why 20 comes first in the expected order.
  list->JumpTo(20);
  EXPECT_TRUE(list->Page(20));
  EXPECT_FALSE(list->Page(0));
  EXPECT_EQ(list->NearestPage(), 20);
  EXPECT_EQ(list->BeginOf(20), 0);
  Frames(10);
  EXPECT_EQ(ears->filled, (std::vector{0, 1, 20, 19, 21}));
  Node page = list->Page(21);
  // With 21 pages the last one is number 20. Page 21 is destroyed, which makes the node held here
  // false, and a jump to 99 ends at page 20.
  list->SetCount(21);
  EXPECT_FALSE(page);
  EXPECT_EQ(list->NearestPage(), 20);
  list->JumpTo(99);
  EXPECT_EQ(list->NearestPage(), 20);
}

TEST_F(WidgetsTest, TheLastPageMayBeShorter) {
  list->Init(3, {ears, [](Node, int) {}});
  // At the start of the list, page 1 begins exactly one page length from the edge. The visible
  // area is just as long, so a last page of half the length begins at length / 2 when the list is
  // at its end.
  float length = list->BeginOf(1);
  list->SetLastPageLength(length / 2);
  list->SetPosition(1);
  EXPECT_EQ(list->BeginOf(2), length / 2) << "the last page must end at the edge of the visible area";
  list->SetCount(4);
  EXPECT_EQ(list->BeginOf(3) - list->BeginOf(2), length) << "the former last page must have its full length again";
}

TEST_F(WidgetsTest, ASlowDragComesToRestOnAShortLastPage) {
  list->Init(3, {ears, [](Node, int) {}});
  list->SetLastPageLength(300);
  list->JumpTo(1);
  // From page 1 only 300 are left to scroll, the length of the last page. The drag covers about
  // 250 of them, so the list must settle at its end, although it can't move a full page.
  Drag(OnScreen(list), {-250, 0}, 30);
  // The finger rests before it lifts, so the distance decides where the list settles and not the
  // speed of a flick.
  Frames(9);
  LiftFinger(0);
  Frames(90);
  EXPECT_EQ(list->NearestPage(), 2);
  EXPECT_EQ(list->Position(), 1);
}

TEST_F(WidgetsTest, SmallDotsMarkFurtherPages) {
  struct Case {
    int pages, page;
    const char* dots;  // S, M and B for small, medium and big dots
  };
  // Pages count from 0, and no case shows more than five dots. Page 5 of 12 has further pages on
  // both sides, so both ends are small; page 10 is the last but one, so only the left end is.
  for (Case c : {Case{1, 0, "B"},
                 {3, 2, "MMB"},
                 {4, 0, "BMMS"},
                 {4, 1, "MBMM"},
                 {4, 3, "SMMB"},
                 {5, 1, "MBMMS"},
                 {12, 5, "SMBMS"},
                 {12, 10, "SMMBM"}}) {
    list->SetCount(c.pages);
    list->JumpTo(c.page);
    Frames(2);
    std::string dots;
    // The fourth letter of a look's name gives its size. Every shown look adds a letter, so a dot
    // that showed two looks or none would spoil the string.
    for (Node dot : screen.Child("Dots").Children())
      for (Node look : dot.Children())
        if (look.IsShown()) dots += look.Name()[3];
    EXPECT_EQ(dots, c.dots) << c.page << " of " << c.pages;
  }
}

TEST_F(WidgetsTest, AListFollowsTheFingerAndSettlesOnAPage) {
  Frames(1);
  Vec middle = OnScreen(screen.Child("List"));
  struct Case {
    Vec way;
    int frames, held, page;
  };
  // Each case starts on the page where the one before ended. A quick 300 turns from page 0 to 1, a
  // slow 300 falls back to 1, a slow 700 reaches 2, a quick 400 the other way returns to 1, and a
  // vertical drag changes nothing.
  for (Case c : {Case{{-300, 0}, 6, 0, 1},
                 {{-300, 0}, 30, 9, 1},
                 {{-700, 0}, 30, 9, 2},
                 {{400, 0}, 4, 0, 1},
                 {{0, 500}, 6, 0, 1}}) {
    float before = list->ScrollOffset();
    Drag(middle, c.way, c.frames);
    Frames(c.held);
    if (c.way.x != 0)
      EXPECT_NEAR(list->ScrollOffset(), before - c.way.x, 21)
          << "the list must follow the finger, except for the first pixels that start the drag";
    LiftFinger(0);
    int frames = 0;
    // The loop ends once a frame has moved nothing, or after 200 frames if the list never rests.
    // std::exchange hands out the former offset while storing the new one. The first step is
    // measured from the made-up -1, so it isn't checked.
    for (float last = -1; last != list->ScrollOffset() && frames < 200; frames++) {
      float step = std::abs(list->ScrollOffset() - std::exchange(last, list->ScrollOffset()));
      if (frames > 1) EXPECT_LT(step, 110) << "the list must not jump";
      Frames(1);
    }
    EXPECT_EQ(list->NearestPage(), c.page);
    EXPECT_EQ(list->BeginOf(c.page), 0);
    EXPECT_LT(frames, 90);
  }
}

TEST_F(WidgetsTest, SetPositionWorksDuringAndAfterASnap) {
  Frames(1);
  // After 3 frames the snap is still under way, after 90 it is over. If SetPosition didn't end it,
  // the snap would pull the list on to page 2 during the 30 frames that follow.
  for (int framesOfSnap : {3, 90}) {
    list->SnapTo(2);
    Frames(framesOfSnap);
    list->SetPosition(0.4f);
    Frames(30);
    EXPECT_FLOAT_EQ(list->Position(), 0.4f);
  }
}

TEST_F(WidgetsTest, ListsFollowTheFingerThatStartedDraggingLast) {
  const Vec middle = OnScreen(list);
  PressFinger(1, middle + Vec(300, 0));
  Drag(middle, {-100, 0}, 10);
  // Finger 1 went down first but starts its drag only now, after finger 0, so the list follows it.
  // In the next five frames neither finger moves, and a list torn between the two would show it by
  // moving.
  MoveFinger(1, middle + Vec(270, 0)), Frames(1);
  const float way = list->ScrollOffset();
  Frames(5);
  EXPECT_EQ(list->ScrollOffset(), way);
  LiftFinger(0), Frames(1);
  EXPECT_TRUE(list->IsDragged());
  LiftFinger(1), Frames(1);
  EXPECT_FALSE(list->IsDragged());
}

TEST_F(WidgetsTest, ADragOnATileMovesTheListAndClicksNothing) {
  Node tile = list->Page(0).Child("Tile1");
  tile.Get<Button>()->OnClick({ears, [this] { ears->clicks++; }});
  Drag(OnScreen(tile), {-200, 0}, 10);
  EXPECT_GT(list->ScrollOffset(), 150);
  LiftFinger(0);
  Frames(90);
  list->JumpTo(0);
  Frames(20);
  EXPECT_EQ(ears->clicks, 0);
  // This tap proves that the tile still has its callback, so the silence before it was due to the
  // drag.
  Tap(list->Page(0).Child("Tile1"));
  EXPECT_EQ(ears->clicks, 1);
}

TEST_F(WidgetsTest, TouchesStopAScrollingListWithoutAClick) {
  Frames(20);
  auto listen = [this](Node page) {
    for (Ref<Button> tile : page.All<Button>()) tile->OnClick({ears, [this] { ears->clicks++; }});
  };
  // The list is on its way from page 0 to page 1 when the finger stops it, so tiles of either page
  // could be hit.
  listen(list->Page(0));
  listen(list->Page(1));
  Vec middle = OnScreen(screen.Child("List"));
  Drag(middle, {-300, 0}, 6);
  LiftFinger(0);
  Frames(8);
  PressFinger(0, middle);
  Frames(2);
  float stopped = list->ScrollOffset();
  Frames(30);
  EXPECT_EQ(list->ScrollOffset(), stopped);
  LiftFinger(0);
  Frames(90);
  EXPECT_EQ(ears->clicks, 0);
  EXPECT_EQ(list->BeginOf(1), 0) << "the list must still snap to its page";
}

TEST_F(WidgetsTest, AScrollViewStretchesAtItsEndsAndComesBack) {
  Ref<ScrollView> notes = screen.Child("Notes").Get<ScrollView>();
  Frames(2);
  EXPECT_EQ(notes->Position(), 1);
  // The view is at its beginning, where offset 0 is position 1, so this pulls it past the end. The
  // offset must stay well short of 200, as the view resists.
  Drag(OnScreen(notes), {0, -200}, 10);
  EXPECT_LT(notes->ScrollOffset(), -40);
  EXPECT_GT(notes->ScrollOffset(), -130);
  LiftFinger(0);
  Frames(60);
  EXPECT_EQ(notes->ScrollOffset(), 0);
  notes->SetPosition(0);
  EXPECT_EQ(notes->Position(), 0);
  notes->ScrollTo(screen.Child("Note"));
  Frames(60);
  EXPECT_GT(notes->Position(), 0);
  EXPECT_LT(notes->Position(), 1);
}

// ---- Sliders, switches and text input

TEST_F(WidgetsTest, SlidersAndSwitchesReportOnlyChangesByThePlayer) {
  Ref<Slider> volume = screen.Child("Volume").Get<Slider>();
  Ref<Switch> music = screen.Child("Music").Get<Switch>();
  volume->OnChange({ears, [this](float) { ears->changes++; }});
  music->OnChange({ears, [this](bool) { ears->changes++; }});
  volume->SetValue(0.9f);
  music->Set(false);
  EXPECT_EQ(ears->changes, 0);
  // A static variable can be counted up without a capture. The sound is set for all widgets, so it
  // is taken away again before the test ends.
  static int sounds = 0;
  SetClickSound([] { sounds++; });
  Tap(music, 2);
  Tap(music);  // ignored, as it comes too soon
  SetClickSound(nullptr);
  EXPECT_EQ(sounds, 1);
  EXPECT_TRUE(music->IsOn());
  EXPECT_EQ(ears->changes, 1);
  // The finger goes far beyond the left end of the slider, and the value must stop at 0.
  Drag(OnScreen(volume.Child("Knob")), {-2000, 0}, 10);
  EXPECT_EQ(volume->Value(), 0);
  LiftFinger(0);
  Frames(1);
}

TEST_F(WidgetsTest, TextInputIsLimitedByLettersNotBytes) {
  Ref<TextInput> name = screen.Child("Name").Get<TextInput>();
  name->OnFocus({ears, [this](bool has) { ears->heard += has ? "+" : "-"; }});
  // No field has the focus yet, so this text must not turn up in the name later.
  TextInput::Type("lost");
  Tap(name);
  EXPECT_TRUE(TextInput::IsWanted());
  TextInput::Type(" 🐾𠮷");  // no font has these characters
  EXPECT_TRUE(name->IsBlank());
  TextInput::Type("Möhre");  // the invisible characters above don't count
  // "Möhre" has 5 letters and the three Chinese ones make 8, so only "ab" still fits into the
  // limit of 10, though that is 17 bytes. Erasing 6 letters leaves the 4 of "Möhr".
  TextInput::Type("小鸭子abcdef");
  EXPECT_EQ(name->Value(), "Möhre小鸭子ab");
  for (int i = 0; i < 6; i++) TextInput::EraseLetter();
  EXPECT_EQ(name->Value(), "Möhr");
  TextInput::Finish();
  // Finish has already reported the loss of focus, and hiding the screen must not report it again.
  screen.Hide();
  EXPECT_EQ(ears->heard, "+-");
}

TEST_F(WidgetsTest, LeverReportsEachChangeOfDirection) {
  Ref<ImageDrap> lever = screen.Child("Stick").Add<ImageDrap>();
  auto says = [this](const char* what) { return Callback<>(ears, [this, what] { ears->heard += what; }); };
  lever->SetImageDragCallback(says("left "), says("right "), says("stop "));
  Vec at = OnScreen(lever);
  Drag(at, {100, 0}, 10);
  Frames(20);
  EXPECT_NEAR(lever.LocalAngles().z, 345, 0.1);
  // These three moves add a single "left ", so going on in the same direction reports nothing new.
  // The angle of 345 before them is a lean of 15 degrees to the right.
  for (float x : {60, -80, -90}) {
    MoveFinger(0, at + Vec(x, 0));
    Frames(2);
  }
  LiftFinger(0);
  Frames(20);
  EXPECT_EQ(ears->heard, "right left stop ");
  EXPECT_NEAR(lever.LocalAngles().z, 0, 0.1);
}

// ---- Layout

TEST_F(WidgetsTest, RowsCloseTheGapOfHiddenNodes) {
  Node row = screen.Child("Badges"), coin = screen.Child("Coin"), last = row.Child(3);
  Frames(2);
  float before = last.LocalPosition().x - coin.LocalPosition().x;
  row.Child(1).Hide();
  Frames(1);
  EXPECT_LT(last.LocalPosition().x - coin.LocalPosition().x, before - 80);
  // In a centred row, half the width of the first node and half that of the last shift their
  // centres away from equal distances. Widths of 100 and 60 would make the two positions add up to
  // 20.
  float wider = coin.Add<ScreenRect>()->Size().x - last.Add<ScreenRect>()->Size().x;
  EXPECT_NEAR(coin.LocalPosition().x + last.LocalPosition().x, wider / 2, 1) << "the row must be centred";
}

TEST_F(WidgetsTest, ColumnsAndGridsArrangeTheirChildren) {
  struct Case {
    const char* what;
    void (*add)(Node);
    std::vector<Vec> places;
  };
  // The column is 50 + 50 + 100 = 200 high and starts at y = 100, which puts the centres at 75, 25
  // and -50. The grid has cells of 100 by 100 in two columns, so the third box starts a new row.
  for (const Case& c : {Case{"column", [](Node all) { all.Add<Column>(); }, {{0, 75}, {0, 25}, {0, -50}}},
                        Case{"grid", [](Node all) { all.Add<Grid>(); }, {{-50, 50}, {50, 50}, {-50, -50}}}}) {
    Node all = screen.Create(c.what);
    for (float height : {50, 50, 100}) all.Create("Box").Add<ScreenRect>()->SetSize({100, height});
    c.add(all);
    Frames(1);
    for (int i = 0; i < 3; i++) EXPECT_EQ(all.Child(i).LocalPosition(), c.places[i]) << c.what << i;
  }
}

TEST(ScreenSizes, WidgetsStayAtTheirScreenEdge) {
  struct Case {
    int width, height;
    float canvas;
  };
  // The canvas keeps a height of 2436 and its width follows the shape of the screen: 2436 * 1080 /
  // 1920 = 1370.25. Back and Gear must stay 120 from the edges of that canvas.
  for (Case c : {Case{1125, 2436, 1125}, {1080, 1920, 1370.25}, {1536, 2048, 1827}}) {
    SetScreen(c.width, c.height);
    Node screen = Scene().CreateFrom("Widgets");
    Frames(1);
    float edge = c.canvas / 2;
    EXPECT_NEAR(screen.Child("Back").LocalPosition().x, 120 - edge, 1);
    EXPECT_NEAR(screen.Child("Gear").LocalPosition().x, edge - 120, 1);
    EXPECT_NEAR(screen.Child("TitleText").LocalPosition().x, 0, 1);
    Rect background = screen.Child("Background").Add<ScreenRect>()->LocalRect();
    EXPECT_GE(background.width, c.canvas);
    screen.Destroy();
  }
  // The screen size is shared with other tests, so the usual one is set again.
  SetScreen(1125, 2436);
}

}  // namespace
