#include "levels/toolkit/guide/reminder.h"

#include "foundation/edges.h"
#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/touch/reach.h"
#include "ui/finger_guides.h"

namespace {

constexpr Seconds patience = 5s, betweenLooks = 0.2s;
constexpr float someProgress = 0.01;

std::ptrdiff_t HandsSeen() { return std::ranges::count_if(Scene().All<GuideHand>(), &Node::IsShown); }

// The area that still has to be rubbed, but at least so large that the hand visibly moves
Rect WhatIsLeftOf(Node picture) {
  Rect area = picture.Bounds();
  if (Ref<CoverageLayer> layer = picture.Get<CoverageLayer>())
    if (const Rect left = layer->LargestRemainingPatch(); left != Rect()) area = left;
  const float least = MainCamera()->Size() / 9;
  return Rect::Around(area.Centre(), {std::max(area.width, least), std::max(area.height, least)});
}

// The point of the object that does the work, such as a tool's tip. The hand leads this point to the target.
Vec PointAtWork(const NextMove& move) {
  const std::vector<Ref<Brush>> brushes = move.node.All<Brush>();
  if (move.over && !brushes.empty()) return brushes[0].Position();
  const Ref<Tool> tool = move.node.Get<Tool>();
  if (tool && tool->tip != Vec()) return tool.Position() + tool.Parent().DirectionToWorld(tool->tip);
  return GrabArea(move.node).Centre() + move.grip;
}

bool IsTakenAt(Vec point, Node node) {
  const Vec seen = MainCamera()->ToScreen(point);
  const std::vector<Ref<Collider>> own = node.All<Collider>();
  return Screen().Contains(seen) && AllWidgetsAt(seen).empty() &&
         std::ranges::find(own, FirstVisible(CollidersAt(seen), seen)) != own.end();
}

// Returns the given point if a finger can grab the object there, else another point of the object that nothing covers.
Vec WhereTaken(Node node, Vec point) {
  auto isTaken = [=](Vec other) { return IsTakenAt(other, node); };
  const Rect place = GrabArea(node);
  return isTaken(point) ? point : PointWithin(place, isTaken).value_or(place.Centre());
}

// Moves the hand's path away from buttons and the edges of the screen. Only for tools that can be dragged from anywhere
// on the screen.
void BringIntoReach(std::vector<Vec>& way) {
  Rect place = Rect::Around(MainCamera()->ToScreen(way[0]), {});
  for (Vec point : way) place.Encapsulate(Rect::Around(MainCamera()->ToScreen(point), {}));
  const Vec shift = MainCamera()->ToWorld(OffsetIntoReach(place)) - MainCamera()->ToWorld({});
  for (Vec& point : way) point += shift;
}

// Returns the path on which the finger leads the working point through all these places. Some tools move faster than
// the finger, which then has a shorter path.
std::vector<Vec> WayOfFinger(const NextMove& move, const std::vector<Vec>& places, Vec middle) {
  const Ref<Tool> tool = move.node.Get<Tool>();
  const Vec speed = tool && !tool->keepsGrip ? tool->speed : Vec(1, 1), point = PointAtWork(move);
  auto leading = [=](Vec way) { return Vec(way.x / speed.x, way.y / speed.y); };
  Vec from = point;
  // A finger anywhere on the screen drags this tool, so the hand is shown where the work is.
  if (tool && tool->isTakenAnywhere) from = middle - leading(middle - point);
  else if (move.grip == Vec()) from = WhereTaken(move.node, point);
  std::vector<Vec> way{from};
  for (Vec place : places) way.push_back(from + leading(place - point));
  if (tool && tool->isTakenAnywhere) BringIntoReach(way);
  return way;
}

std::vector<Vec> WayOver(const NextMove& move) {
  const Rect area = WhatIsLeftOf(move.over);
  const int rows = std::clamp(int(4 * area.height / MainCamera()->Size()) + 2, 2, 4);
  std::vector<Vec> places;
  for (int row = 0; row < rows; row++)
    for (int side : {row % 2, 1 - row % 2})
      places.emplace_back(area.x + area.width * (0.15f + 0.7f * float(side)),
                          area.y + area.height * (0.95f - 0.9f * float(row) / float(rows - 1)));
  return WayOfFinger(move, places, area.Centre());
}

struct Stroke {
  std::vector<Vec> way;
  Seconds time;
};

Stroke StrokeFor(const NextMove& move) {
  if (move.over) return {WayOver(move), move.time.value_or(2.5s)};
  const Vec goal = PointAtWork(move) + move.offset;
  if (move.offset == Vec()) return {WayOfFinger(move, {}, goal), 0s};  // a tap
  return {WayOfFinger(move, {goal}, goal), move.time.value_or(0.9s)};
}

bool AreNear(const std::vector<Vec>& way, const std::vector<Vec>& other, float slack) {
  return std::ranges::equal(way, other, [=](Vec a, Vec b) { return std::hypot(a.x - b.x, a.y - b.y) < slack; });
}

// The level's own tutorial hand, if it shows how to wipe
Ref<GuideHand> WipingHand() {
  const Ref<FixFingerGuide> guide = ViewController::FindView("FixFingerGuide").Get<FixFingerGuide>();
  const Ref<GuideHand> hand = guide ? guide->WipingHand() : nullptr;
  return hand && hand.IsShown() ? hand : nullptr;
}

class Reminder : public Component {
 public:
  std::function<NextMove()> next;

 private:
  void EveryFrame(Seconds step) override {
    isTouched_ |= !AllFingers().empty();
    for (const Finger& finger : Fingers()) {
      if (finger.isNew) SeeWhatIsTaken();
      if (finger.isNew || finger.isTap) AnswerVainTouch(finger);
    }
    sinceLook_ += step;
    if (sinceLook_ < betweenLooks) return;
    Look(next());
    sinceLook_ = 0s;
    isTouched_ = false;
  }

  void Look(NextMove move) {
    if (Ref<CoverageLayer> layer = move.over.Get<CoverageLayer>()) move.done = layer->AlphaRatio();
    quiet_ += sinceLook_;
    hasTried_ |= isTouched_;
    if (HasHelped(move) || IsAnotherInUse(move.node)) quiet_ = 0s, hand_.reset(), last_ = move, hasTried_ = false;
    const Vec before = place_;
    if (move.node && !IsMovingByItself(move.node)) place_ = move.node.Position();
    if (hand_ && AllFingers().empty() && !IsMovingByItself(move.node) && GoesAnotherWay(move)) hand_.reset();
    if (hand_ && HandsSeen() > 1) hand_.reset();  // the level's own hand is visible again, and replaces this one
    if (place_ != before) return;                 // the object is moving, and may still fall
    if (const Ref<GuideHand> levels = WipingHand(); levels && move.node && move.node.IsShown()) {
      // Makes the level's hand start at the tool, and wipe what is left.
      if (AllFingers().empty()) LeadHand(levels, move);
      return;
    }
    if (quiet_ < patience || hand_ || !hasHand_) return;
    if (hasTried_ && move.node.IsShown()) DismissOtherHands();
    if (move.node.IsShown() && HandsSeen() == 0) hand_ = ShowMove(move), shown_ = StrokeFor(move).way;
    else quiet_ = 0s;
  }

  // Whether the visible hand shows an outdated path: the object has moved or was covered, or the image that it has to
  // rub has moved. Slight swaying doesn't count.
  bool GoesAnotherWay(const NextMove& move) const {
    constexpr float trembling = 0.1, swaying = 0.5;
    const std::vector<Vec> way = StrokeFor(move).way;
    return !AreNear({way[0]}, {shown_[0]}, trembling) || !AreNear(way, shown_, swaying);
  }

  // Hides the level's own hands, which haven't helped the player: they may show a gesture, but not where to make it.
  static void DismissOtherHands() {
    if (std::ranges::any_of(Scene().All<Reminder>(), [](auto other) { return other->hand_.has_value(); })) return;
    ViewController::CloseView("FixFingerGuide");
    for (Ref<GuideHand> hand : Scene().All<GuideHand>()) hand.Hide();
  }

  // If a touch picks up nothing, the tool whose turn it is shakes. If that tool can be dragged from anywhere, only a
  // tap counts as a failed attempt.
  void AnswerVainTouch(const Finger& finger) {
    auto isHeld = [](Ref<FingerFollower> tool) { return tool->IsHeld(); };
    const Ref<Tool> tool = next().node.Get<Tool>();
    if (!tool || !tool->IsCurrent() || tool->isTakenAnywhere != finger.isTap || !Tween::Changing(tool).empty()) return;
    if (IsOn(tool, finger)) return;
    if (std::ranges::any_of(Scene().All<FingerFollower>(), isHeld)) return;
    ShakeSoftly(tool);
    for (Ref<Tool> early : Scene().All<Tool>())  // also shakes a tool that was touched before its turn
      if (early != tool && !early->IsCurrent() && Tween::Changing(early).empty() && IsOn(early, finger))
        ShakeAngles(early, Vec(0, 0, 6), 0.5s, {.vibrato = 8, .randomness = 0});
  }

  static bool IsOn(Node tool, const Finger& finger) {
    return tool.IsShown() && WithSeenParts(tool).Contains(finger.WorldPoint());
  }

  void SeeWhatIsTaken() {
    for (Ref<Tool> tool : Scene().All<Tool>())
      if (tool->IsHeld() && tool->IsCurrent() && !tool->isTakenAnywhere) inUse_ = tool;
  }

  // If several tools have their turn at once, each with its own reminder, only the last one used is active.
  bool IsAnotherInUse(Node node) const {
    auto hasIt = [this](Ref<Reminder> other) { return other->last_.node == inUse_; };
    return inUse_ && inUse_ != node && inUse_->IsCurrent() && std::ranges::any_of(Scene().All<Reminder>(), hasIt);
  }

  bool HasHelped(const NextMove& move) const {
    if (!move.node || move.node != last_.node) return true;
    if (move.done) return std::abs(*move.done - last_.done.value_or(0)) >= someProgress;
    return isTouched_ && !IsMovingByItself(move.node) && move.node.Position() != place_;
  }

  static bool IsMovingByItself(Node node) { return !Tween::Changing(node).empty(); }  // also true while it shakes

  NextMove last_;
  Vec place_;               // position of the object at the last check
  std::vector<Vec> shown_;  // path of the visible hand
  Ref<Tool> inUse_;
  bool isTouched_ = false, hasTried_ = false;  // hasTried_: the player has done something since the last progress
  Seconds sinceLook_ = 0s, quiet_ = 0s;
  std::optional<Lasting> hand_;
  const bool hasHand_ = Scene().All<NoReminderHand>().empty();
};
COMPONENT(Reminder);
COMPONENT(NoReminderHand);

}  // namespace

Lasting Remind(std::function<NextMove()> next) {
  Ref<Reminder> reminder = Scene().Create("Reminder").Add<Reminder>();
  reminder->next = std::move(next);
  return Lasting([reminder] {
    if (reminder) reminder.Destroy();
  });
}

Lasting ShowMove(const NextMove& move) {
  const auto [way, time] = StrokeFor(move);
  return ShowStrokeGuide(Scene(), way, time);
}

void LeadHand(Ref<GuideHand> hand, const NextMove& move) {
  auto [way, time] = StrokeFor(move);
  for (Vec& point : way) point = hand.ToLocal(CameraOf(hand)->ToWorld(MainCamera()->ToScreen(point)));
  if (!AreNear(way, hand->Path(), 1)) hand->Move(std::move(way), time);
}

Node HandleOf(Node part) {
  if (Node tool = part.GetInParents<Tool>()) return tool;
  Node held = part.Parent().GetInParents<Collider>();
  return held ? held : part;
}
