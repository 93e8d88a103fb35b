// The commands of play scripts for gestures, such as "tap", "drag" and "rub".
#include "engine/assets/drawing.h"
#include "engine/assets/package.h"
#include "engine/body.h"
#include "engine/camera.h"
#include "engine/geometry.h"
#include "game/game_controller.h"
#include "levels/toolkit/carry/tool.h"
#include "play/game.h"
#include "play/player.h"
#include "play/stage.h"
#include "ui/widgets/guide_hand.h"

namespace play {

namespace {

const Drawing& DrawingOf(const std::string& scene) {
  static std::string latest;
  static Drawing drawing;
  if (latest != scene) Unpack(inside::ReadBytes(scene + ".scene"), drawing);
  latest = scene;
  return drawing;
}

// The node's position in the drawing, before the level has moved it.
std::optional<Vec> HomeOf(const std::string& scene, const std::string& name) {
  const Drawing& drawing = DrawingOf(scene);
  auto found = std::ranges::find(drawing.nodes, name, &DrawnNode::name);
  if (found == drawing.nodes.end()) return {};
  Vec home = found->position;
  for (int above = found->parent; above >= 0; above = drawing.nodes[above].parent)
    home += drawing.nodes[above].position;
  return home;
}

Node NamedBelow(Node group, const std::string& name) {
  for (Node child : group.Children())
    if (Node found = child.Name() == name ? child : NamedBelow(child, name)) return found;
  return {};
}

bool IsRubbed(const Grip& grip, Node ground) { return IsWon() || !ground || !ground.IsShown() || grip.IsEmpty(); }

}  // namespace

// ---- Taps

void Player::Tap() {
  if (EndsWith("until", "upright")) return TapUntilUpright();
  for (size_t i = 0; i < words_.size(); i++) {
    if (IsNumber(words_[i])) {
      TapOn(Spot(i));
      i += NumbersOfPoint() - 1;
    } else {
      for (const std::string& name : Expand(words_[i])) Try([&] { Ready(name), TapOn(*place_); });
    }
  }
}

void Player::TapUntilUpright() {
  for (const std::string& word : std::span(words_).first(words_.size() - 2))
    for (const std::string& name : IsWon() ? std::vector<std::string>() : Expand(word)) Try([&] { SetUpright(name); });
}

// Taps the node until it is upright. The level may be won before that.
void Player::SetUpright(const std::string& name) {
  if (IsWon()) return;
  Node node = Shown(name);
  for (size_t taps = 0; node && !IsWon() && AngleBetween(node.Angles(), {}) > 1; taps++) {
    if (taps == mostTries) throw Failure{name + " is still not upright after many taps"};
    const Vec askew = node.Angles();
    TapOn(ScreenPointOf(node));
    // Waits until the tile begins to turn: it may have to finish the previous turn first
    Until(0.5s, [&] { return !node || node.Angles() != askew; });
    Until(timeout, [&, before = Vec()]() mutable {
      const Vec now = node ? node.Angles() : before;
      return std::exchange(before, now) == now;
    });
  }
}

void Player::TapOn(Vec point) {
  hand_.Tap(point);
  if (!hasteOfLine_.isOn) hand_.Wait(0.15s);
}

void Player::Trace() {
  std::vector<std::string> names;
  for (const std::string& word : words_)
    for (const std::string& name : Expand(word)) names.push_back(name);
  if (names.size() < 2) throw Failure{"expected: trace A B"};
  Touch(Ready(names[0]));
  for (size_t i = 1; i < names.size(); i++) hand_.MoveTo(ScreenRectOf(Shown(names[i])).Centre(), slowly);
  hand_.Wait(0.1s);
  hand_.Lift();
}

void Player::Follow() {
  if (Word(0) == "hand") return FollowHand();
  hand_.Wait(1.5s);  // until nodes have stopped sliding or shrinking
  TapOn(ScreenPointOf(Shown(Word(0))));
}

// Does what the first visible guide hand shows: a tap or a stroke.
void Player::FollowHand() {
  Ref<GuideHand> guide;
  auto isSeen = [&] {
    const std::vector<Ref<GuideHand>> hands = Scene().All<GuideHand>();
    auto found = std::ranges::find_if(hands, &Node::IsShown);
    guide = found == hands.end() ? nullptr : *found;
    return bool(guide);
  };
  if (!Until(timeout, isSeen)) throw Failure{"no tutorial hand is shown"};
  const Ref<Camera> camera = CameraOf(guide);
  std::vector<Vec> way = guide->Path();
  for (Vec& point : way) point = camera->ToScreen(guide.ToWorld(point));
  hand_.Wait(0.5s);  // time to look at the hand
  hand_.Press(way[0]);
  for (Vec point : std::span(way).subspan(1)) hand_.MoveTo(point, slowly);
  hand_.Wait(0.1s);
  hand_.Lift();
}

// ---- Dragging

void Player::Drag() {
  struct Errand {
    std::string node;
    std::vector<std::string> way;  // the target: "home", or "to" and a place
  };
  std::vector<Errand> errands;
  for (auto begin = words_.begin(), end = begin;; begin = end + 1) {
    end = std::find(begin, words_.end(), "and");
    auto to = std::find_if(begin, end, [](auto& word) { return word == "to" || word == "home"; });
    if (to == end || to == begin) throw Failure{"expected: drag A to B, or drag A home"};
    for (auto word = begin; word != to; word++)
      for (const std::string& name : Expand(*word)) errands.push_back({name, {to, end}});
    if (end == words_.end()) break;
  }
  auto liesFree = [](const Errand& errand) {
    Node node = Find(errand.node);
    return node && node.IsShown() && WhereToTouch(node, false);
  };
  while (!errands.empty()) {
    auto next = std::ranges::find_if(errands, liesFree);  // nodes that nothing covers go first
    if (next == errands.end()) next = errands.begin();
    words_ = next->way;
    Try([&] { DragOne(next->node); });
    errands.erase(next);
  }
}

void Player::DragOne(const std::string& name) {
  const Node ready = Ready(name);
  if (hasteOfLine_.isOn && ready && Length(Goal(ready, 0) - ScreenPointOf(ready)) < Pixels(10))
    return;  // the node is already there
  Touch(ready);
  Node node = Find(name);
  if (node && hasteOfLine_.isOn) return Whisk(node);
  if (node && node.Get<Body>())
    hand_.Wait(0.2s);  // lets the node rise to the finger; a Grip would press the node into the floor meanwhile
  Grip grip(hand_, node);
  for (size_t i = 0; node && i < words_.size(); i++)
    if ((words_[i] == "to" || words_[i] == "home") && !grip.IsLost()) grip.Carry(Goal(node, i));
  bool lingers = words_.size() > 2 && words_[words_.size() - 2] == "for";
  hand_.Wait(Seconds(lingers ? Number(words_.size() - 1) : 0.1f));
  hand_.Lift();
  hand_.Wait(0.2s);
}

// Moves the finger to the goal at high speed, whether the node keeps up or not. If the node turns upright when it is
// picked up, the finger's target turns with it, so that the finger still holds the same spot. This isn't done for a
// node that hangs above the finger.
void Player::Whisk(Node node) {
  constexpr float speed = 9000, much = 30;
  const Vec goal = Goal(node, 0), hold = hasteOfLine_.aimsWithFinger ? Vec() : hand_.Point() - ScreenPointOf(node);
  const bool isOnIt = std::ranges::any_of(::CollidersAt(hand_.Point()), [=](Node hit) { return IsBelow(hit, node); });
  const float angle = node.Angles().z;
  hand_.MoveTo(goal + hold, speed);
  const float turned = node ? node.Angles().z - angle : 0;
  if (isOnIt && std::abs(turned) > much) hand_.MoveTo(goal + TurnedAbout(hold, {}, {0, 0, 1}, turned), speed);
  // Lingers only with tools, because other nodes would push their neighbours about
  if (node && node.Get<Tool>()) Linger(120, 1.5s);
  hand_.Lift();
}

Vec Player::Goal(Node node, size_t to) {
  if (words_[to] == "home") {
    const Node level = GameController::CurrentGameObj();
    auto home = HomeOf(level ? level.Name() : SceneOf(script_.name), node.Name());
    if (!home) throw Failure{node.Name() + " isn't in the picture, so it has no home"};
    return WorldToScreen(*home);
  }
  return Spot(to + 1);
}

// Repeats until no node has to be moved any more: some stay in their places only when their neighbours are there.
void Player::Fit() {
  constexpr int mostRounds = 30;
  if (Word(1) != "to") throw Failure{"expected: fit A to B"};
  const Node group = Shown(words_[0]), places = Shown(Word(2));
  const bool isByKind = EndsWith("by", "kind");
  for (int round = 0; round < mostRounds; round++) {
    bool hasMoved = false;
    for (const Node place : places.Children())
      if (group && place)
        hasMoved |= FitOne(isByKind ? OneOfKind(group, place) : NamedBelow(group, place.Name()), place);
    if (!hasMoved) return;
  }
  throw Failure{"the nodes don't stay in their places"};
}

// Returns a free node of the same kind as the place: "Tomato1" fits "Tomato2", too. Waits first, as the last node may
// still be moving.
Node Player::OneOfKind(Node group, Node place) {
  auto kind = [](Node node) { return node.Name().substr(0, node.Name().find_first_of("0123456789")); };
  hand_.Wait(0.1s);
  for (Node node : group.Children())
    if (kind(node) == kind(place) && node.IsShown() && WhereToTouch(node, false)) return node;
  return {};
}

bool Player::FitOne(Node node, Node place) {
  const std::optional<Vec> grip = node && node.IsShown() ? WhereToTouch(node, false) : std::nullopt;
  if (!grip) return false;
  const bool isInList = bool(WidgetAt(*grip));  // a node in a list is pulled out upwards, and then held by its centre
  const Vec goal = ScreenPointOf(place) + (isInList ? Vec() : *grip - ScreenPointOf(node));
  hand_.Press(*grip);
  if (isInList) hand_.MoveTo(*grip + Vec(0, Pixels(300)));
  hand_.MoveTo(goal);
  hand_.Lift();
  hand_.Wait(0.25s);
  return true;
}

// ---- Rubbing

void Player::Rub() {
  bool hasTool = words_.size() == 3 && words_[1] == "over";
  if (!hasTool && words_.size() != 1) throw Failure{"expected: rub A over B, or rub B"};
  Node ground = Shown(words_.back());
  Touch(Ready(words_[0]));
  Grip grip(hand_, hasTool ? Find(words_[0]) : Node(), hasteOfLine_.isOn);
  if (hasTool) hand_.Wait(0.1s);
  int frames = 0;
  for (float margin = 0; !IsRubbed(grip, ground); margin = std::min(margin + Pixels(130), Pixels(400)))
    RubAllOver(grip, ground, margin, frames);
  Linger(400, 2.5s);
  if (hasteOfLine_.lingers && !IsOver()) hand_.MoveTo(hand_.Point() - Vec(0, Pixels(900)));
  hand_.Lift();
  hand_.Wait(0.2s);
}

// Rubs in rows over the node and a margin around it, because it isn't known which end of a tool works.
void Player::RubAllOver(Grip& grip, Node ground, float margin, int& frames) {
  Rect place = ScreenRectOf(ground);
  place = {place.x - margin, place.y - margin, place.width + 2 * margin, place.height + 2 * margin};
  bool isTall = place.height > place.width;
  float length = isTall ? place.width : place.height;
  int rows = std::max(2, int(length / Pixels(70)));
  for (int row = 0; row <= rows; row++) {
    float at = float(row) / rows;
    for (int end : {row % 2, 1 - row % 2}) {
      Vec goal = isTall ? Vec(place.x + place.width * at, place.y + place.height * end)
                        : Vec(place.x + place.width * end, place.y + place.height * at);
      Vec from = grip.Point();
      int steps = std::max(1, int(Length(goal - from) / Pixels(45)));
      for (int i = 1; i <= steps; i++) {
        if (IsRubbed(grip, ground)) return;
        if (++frames > longest.count() * 60)
          throw Failure{words_.back() + " is still shown after " + std::to_string(int(longest.count())) +
                        " s of rubbing. Does the level hide it?"};
        grip.Lead(from + (goal - from) * (float(i) / steps));
      }
    }
  }
}

// ---- Strokes

void Player::Hold() {
  Touch(Ready(Word(0)));
  hand_.Wait(Seconds(Number(1)));
  hand_.Lift();
}

void Player::Turn() {
  Node node = Ready(Word(0));
  float degrees = Number(1);
  Vec middle = ScreenPointOf(node), start = *place_;
  if (Length(start - middle) < Pixels(60)) {  // the finger must circle at some distance from the centre
    Rect place = ScreenRectOf(node);
    start = middle - Vec(0, std::max(Pixels(60), std::min(place.width, place.height) * 0.36f));
  }
  hand_.Press(start);
  int steps = std::max(10, int(std::abs(degrees) / 3));
  for (int i = 1; i <= steps; i++)
    hand_.Nudge(TurnedAbout(start, middle, {0, 0, 1}, degrees * i / steps) - hand_.Point());
  hand_.Wait(0.1s);
  hand_.Lift();
}

void Player::Pull() {
  Vec way = BeginStroke(Pixels(500));
  hand_.MoveTo(hand_.Point() + way, slowly);
  hand_.Wait(0.1s);
  hand_.Lift();
}

void Player::Slide() {
  const float longestStroke = Pixels(450), nearEnough = Pixels(10);
  if (Word(1) != "until" || Word(3) != "meets") throw Failure{"expected: slide A until B meets C"};
  const Node node = Shown(words_[0]);
  auto way = [&] { return ScreenPointOf(Shown(Word(4))).x - ScreenPointOf(Shown(words_[2])).x; };
  for (size_t strokes = 0; node && !IsWon() && std::abs(way()) > nearEnough; strokes++) {
    if (strokes == mostTries) throw Failure{words_[2] + " and " + words_[4] + " don't meet after many strokes"};
    Touch(Ready(words_[0]));
    hand_.MoveTo({std::clamp(hand_.Point().x + std::clamp(way(), -longestStroke, longestStroke), 0.f, Screen().width),
                  hand_.Point().y});
    hand_.Lift();
  }
}

void Player::Swipe() {
  Seconds time = 0s;
  if (words_.size() > 2 && words_[words_.size() - 2] == "in") {
    time = Seconds(Number(words_.size() - 1));
    words_.resize(words_.size() - 2);
  }
  Vec way = BeginStroke(Pixels(700));
  if (time > 0s) hand_.Fling(way, time);
  else hand_.Flick(way);
}

// Puts the finger down, and returns the offset by which it should move.
Vec Player::BeginStroke(float length) {
  if (words_.size() > 2 && (words_[1] == "to" || words_[1] == "by")) {
    Touch(Ready(words_[0]));
    return words_[1] == "to" ? Spot(2) - hand_.Point() : Vec(Number(2), Number(3)) * Pixels(1);
  }
  static const std::map<std::string, Vec> ways = {
      {"down", {0, -1}}, {"up", {0, 1}}, {"left", {-1, 0}}, {"right", {1, 0}}};
  auto way = ways.find(words_.empty() ? "" : words_.back());
  if (way == ways.end()) throw Failure{"which way? up, down, left, right, to somewhere or by so many pixels"};
  if (words_.size() > 1) Touch(Ready(words_[0]));
  else WaitUntilAllRests(), hand_.Press(Screen().Centre() - way->second * (length / 2));
  return way->second * length;
}

// ---- Two fingers

void Player::Pinch() { TwoFingers(300, 60); }

void Player::Spread() { TwoFingers(60, 300); }

// Distances of each finger from the centre, both horizontally and vertically, in phone pixels
void Player::TwoFingers(float from, float to) {
  WaitUntilAllRests();
  hand_.PressTwo(words_.empty() ? Screen().Centre() : ScreenRectOf(Shown(words_[0])).Centre(),
                 Vec(1, 1) * Pixels(from));
  hand_.MoveApart(Vec(1, 1) * Pixels(to));
  hand_.Lift();
}

}  // namespace play
