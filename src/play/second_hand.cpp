#include "play/second_hand.h"

#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/touch/fingers.h"
#include "play/game.h"
#include "play/stage.h"

namespace play {

namespace {

constexpr int thumb = 2, forefinger = 3;

// The buttons over a level, the screens that have them, and the buttons that lead back to the level
constexpr const char* buttons[] = {"Back", "Album", "Hint", "Skip"};
constexpr const char* overlays[] = {"InGameView", "JigsawView", "TripleMatchView"};
constexpr const char* waysBack[] = {"HintView/Close",     "GameSettingView/Close", "PopAlbumView/Back",
                                    "VaseAlbumView/Back", "CatchDollAlbumView/Up", "OutOfSpaceView/Watch",
                                    "TimeUpView/Watch"};

bool FeelsTouches(Node node) {
  Ref<Collider> collider = node && node.IsShown() ? node.Get<Collider>() : nullptr;
  return collider && collider->IsEnabled();
}

bool IsSeen(const std::string& name) {
  const Node node = Find(name);
  return node && node.IsShown();
}

std::string WayBack() {
  if (IsSeen("AdForm")) return "AdForm/Close";
  auto way = std::ranges::find_if(waysBack, IsSeen);
  return way == std::end(waysBack) ? "" : *way;
}

}  // namespace

void SecondHand::Join(unsigned seed) {
  random_.seed(seed);
  thumb_ = UseThumb();
  forefinger_ = UseForefinger();
}

bool SecondHand::HasOpenedScreen() { return !WayBack().empty(); }
bool SecondHand::IsGone() const { return !thumb_.IsRunning() && !forefinger_.IsRunning(); }

void SecondHand::WhenDestroyed() {
  LiftFinger(thumb);
  LiftFinger(forefinger);
}

Sequence SecondHand::UseThumb() {
  while (!isLeaving_) {
    const Vec place(Toss() ? 30 : Screen().width - 30, Int(100, int(Screen().height) - 100));
    if (!WidgetAt(place)) {
      PressFinger(thumb, place);
      co_await Pause(0.5s, 4s);
      MoveFinger(thumb, place + Vec(Int(-3, 3), Int(-3, 3)));
      co_await Pause(0s, 2s);
      LiftFinger(thumb);
    }
    co_await Pause(0.2s, 2s);
  }
}

Sequence SecondHand::UseForefinger() {
  static constexpr Sequence (SecondHand::* all[])() = {
      &SecondHand::Tap,         &SecondHand::Mash,        &SecondHand::Drag,       &SecondHand::Flick,
      &SecondHand::FlickToEdge, &SecondHand::FlickToEdge, &SecondHand::PressButton};
  for (; !isLeaving_; gestures_++) {
    if (HasOpenedScreen()) co_await GoBack(Toss());  // a tap on a node can open a screen, too
    if (!IsOver()) co_await (this->*all[Int(0, std::size(all) - 1)])();
    co_await Pause(0s, 0.3s);
  }
  co_await GoBack(true);
}

// ---- Gestures

Sequence SecondHand::Tap() {
  if (auto point = Somewhere()) co_await Touch(*point);
}

// Taps quickly, on one spot or all over the screen. Some taps begin and end within one frame.
Sequence SecondHand::Mash() {
  const bool isOneSpot = Toss();
  std::optional<Vec> point = Somewhere();
  for (int taps = Int(3, 8); taps > 0; taps--) {
    if (!isOneSpot) point = Somewhere();
    if (!point || WidgetAt(*point)) continue;
    PressFinger(forefinger, *point);
    if (Toss()) co_await NextFrame;
    LiftFinger(forefinger);
    co_await NextFrame;
  }
}

Sequence SecondHand::Drag() {
  std::optional<Vec> point = Somewhere();
  if (!point) co_return;
  PressFinger(forefinger, *point);
  for (int turns = Int(1, 3); turns > 0; turns--) {
    const Vec goal = Anywhere(), way = goal - *point;
    const int frames = std::max(8, int(Length(way) / Int(30, 130)));
    for (int i = 1; i <= frames; i++) {
      co_await NextFrame;
      MoveFinger(forefinger, *point + way * (float(i) / float(frames)));
    }
    point = goal;
  }
  co_await Pause(0s, 0.3s);
  LiftFinger(forefinger);
}

Sequence SecondHand::Flick() {
  if (auto point = Somewhere()) co_await FlickFrom(*point, Anywhere());
}

Sequence SecondHand::FlickToEdge() {
  if (auto point = OnNode()) co_await FlickFrom(*point, AtEdge());
}

Sequence SecondHand::PressButton() {
  const std::string name = buttons[Int(0, std::size(buttons) - 1)];
  const bool isSkip = name == "Skip";  // if its ad is watched to the end, the level is skipped
  for (const std::string overlay : overlays) {
    const Node button = Find(overlay + "/" + name);
    const std::optional<Vec> point = button && button.IsShown() ? WhereToTouch(button, false) : std::nullopt;
    if (!point) continue;
    co_await Touch(*point);
    co_await Pause(1s, isSkip ? 2.5s : 5s);
    co_await GoBack(!isSkip && Toss());
  }
}

// ---- Parts of the gestures

Sequence SecondHand::Touch(Vec point) {
  PressFinger(forefinger, point);
  co_await Pause(0s, 0.1s);
  LiftFinger(forefinger);
}

// Lifts the finger at full speed.
Sequence SecondHand::FlickFrom(Vec point, Vec goal) {
  PressFinger(forefinger, point);
  for (int frames = Int(1, 12), i = 1; i <= frames; i++) {
    co_await NextFrame;
    MoveFinger(forefinger, point + (goal - point) * (float(i) / float(frames)));
  }
  LiftFinger(forefinger);
}

// Closes all screens that cover the level. Waits 20 frames for another one, as an ad's result may come a little later.
Sequence SecondHand::GoBack(bool watchesAds) {
  for (int frames = 0; frames < 20; frames++) {
    co_await NextFrame;
    const std::string way = WayBack();
    if (way.empty()) continue;
    frames = 0;
    if (watchesAds && way == "AdForm/Close") continue;  // the ad closes by itself
    if (const std::optional<Vec> point = WhereToTouch(Find(way), false)) {
      co_await Touch(*point);
      co_await RealTime{0.4s};  // the screen closes; an earlier second tap could hit the level behind it
    }
    // Once the hand has accepted an ad, it watches the ad to the end; otherwise the same offer would come back again
    // and again
    watchesAds = watchesAds || way.ends_with("/Watch");
  }
}

Sequence SecondHand::Pause(Seconds least, Seconds most) {
  for (int frames = Int(int(least.count() * 60), int(most.count() * 60)); frames > 0 && !isLeaving_; frames--)
    co_await NextFrame;
}

// ---- Places

Vec SecondHand::Anywhere() { return {Int(2, int(Screen().width) - 2), Int(2, int(Screen().height) - 2)}; }

Vec SecondHand::AtEdge() {
  Vec point = Anywhere();
  const Rect screen = Screen();
  if (Toss()) point.x = Toss() ? 2 : screen.width - 2;
  else point.y = Toss() ? 2 : screen.height - 2;
  return point;
}

std::optional<Vec> SecondHand::Somewhere() {
  const std::optional<Vec> point = Toss() ? OnNode() : Anywhere();
  return point && !WidgetAt(*point) ? point : std::nullopt;
}

std::optional<Vec> SecondHand::OnNode() {
  std::vector<Ref<Collider>> nodes = Scene().All<Collider>();
  std::erase_if(nodes, [](Node node) { return !FeelsTouches(node); });
  return nodes.empty() ? std::nullopt : WhereToTouch(nodes[Int(0, int(nodes.size()) - 1)], true);
}

// ---- Whether the player can still reach nodes

// A node with a hole in the middle, such as a ring, also counts as reachable if nothing covers its centre.
bool IsOutOfReach(Node node) {
  if (!FeelsTouches(node)) return false;
  const Vec middle = ScreenRectOf(node).Centre();
  const bool isInTheOpen = Screen().Contains(middle) && !WidgetAt(middle);
  return !isInTheOpen && !WhereToTouch(node, true);
}

std::vector<Node> NodesInReach() {
  std::vector<Node> nodes;
  for (Node node : Scene().All<Collider>())
    if (FeelsTouches(node) && !IsOutOfReach(node)) nodes.push_back(node);
  return nodes;
}

}  // namespace play
