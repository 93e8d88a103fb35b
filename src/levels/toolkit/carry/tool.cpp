#include "levels/toolkit/carry/tool.h"

#include "foundation/edges.h"
#include "foundation/other_helper.h"
#include "levels/toolkit/carry/sway.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/guide/reminder.h"

namespace {

constexpr int aboveTheTray = 10;
constexpr Seconds tilting = 0.25s;

Vec OnScreen(Vec world) {
  Vec point = MainCamera()->ToScreen(world);
  return {point.x, point.y};
}

// Removes outdated touches: those up to the last touch that had an effect.
template <class T> void ForgetOlder(WaitingTaps<T>& waiting) {
  while (waiting.Next([](const T& touch) { return touch.number <= LastUsedTouch(); })) continue;
}

// Offset from the tool's tip to the place, in world space
Vec OffsetTo(Vec place, Ref<Tool> tool) {
  return tool.Parent().DirectionToWorld(place - tool.LocalPosition() - tool->tip);
}

}  // namespace

Tool::Tool() {
  for (Node part : {inHand_, bristles_})
    if (part) part.Hide();
}

void Tool::BeforeFirstFrame() {
  if (!isTakenAnywhere) MakeTouchable();
  if (isOnTray) EnableTouchInput();
}

// ---- What a level can await

Lasting Tool::MakeCurrent() {
  if (handles_++ == 0) {
    EnableTouchInput();
    Run(BeginWithEarlyTouches());
  }
  return Lasting([end = Callback<>(this, &Tool::ReleaseHandle)] { end(); });
}

void Tool::ReleaseHandle() {
  if (--handles_ == 0) DismissTouchInput();
}

template <class F> auto Tool::Reached(bool isLetGo, const Arrival& arrival, F find) const {
  if (isLetGo) return FindWhereLetGo(object, find);
  return arrival.whenLetGo ? decltype(find())() : find();
}

Vec Tool::RemainingOffset(Node) const {
  const Vec place = object.Position();
  return MainCamera()->ToWorld(MainCamera()->ToScreen(place) + backlog_) - place;
}

// If the tool can be dragged from anywhere, the player aims with its tip, not with the point that was touched.
std::vector<Vec> Tool::PointsMeant(Node node) const {
  std::vector<Vec> points = FingerFollower::PointsMeant(node);
  if (node == object) points[0] += object.Parent().DirectionToWorld(tip);
  if (isTakenAnywhere) points.resize(1);
  return points;
}

Sequence Tool::BringTo(Vec place, Arrival arrival) {
  Lasting current = MakeCurrent(), reminder = Remind([=, this] { return NextMove{object, OffsetTo(place, this)}; });
  while (!Reached(co_await MovedOrDropped(), arrival, [&] { return HasReached(place, arrival); })) continue;
  current.Stop();
  reminder.Stop();
  if (arrival.slide) co_await object.LocalMoveTo(place, *arrival.slide);
}

Answer<int> Tool::BringToOneOf(std::vector<Vec> places, Arrival arrival) {
  if (visited_.size() != places.size()) visited_.assign(places.size(), false);
  const Vec next = places[std::ranges::find(visited_, false) - visited_.begin()];
  Lasting current = MakeCurrent(), reminder = Remind([=, this] { return NextMove{object, OffsetTo(next, this)}; });
  std::optional<int> found;
  while (!found) {
    bool isLetGo = co_await MovedOrDropped();
    found = Reached(isLetGo, arrival, [&] { return FreePlace(places, arrival); });
  }
  visited_[*found] = true;
  if (std::ranges::count(visited_, false) == 0) visited_.flip();
  current.Stop();
  reminder.Stop();
  if (arrival.slide) co_await object.LocalMoveTo(places[*found], *arrival.slide);
  co_return *found;
}

bool Tool::HasReached(Vec place, const Arrival& arrival) const {
  Vec point = object.LocalPosition() + tip;
  if (arrival.within && arrival.within->Contains(point)) return true;
  if (!arrival.inPixels) return Length(place - point) < arrival.maxDistance;
  return Length(OnScreen(object.Parent().ToWorld(place)) - OnScreen(object.Position() + tip)) < arrival.maxDistance;
}

std::optional<int> Tool::FreePlace(const std::vector<Vec>& places, const Arrival& arrival) const {
  for (size_t i = 0; i < places.size(); i++)
    if (!visited_[i] && HasReached(places[i], arrival)) return int(i);
  return {};
}

Sequence Tool::TouchAll(Node group, Callback<Node> touched, float reach) {
  std::vector<Node> left = group.Children();
  Lasting current = MakeCurrent(),
          reminder = Remind([&, this] {
            const Vec place = object.Parent().ToLocal(left.empty() ? object.Position() : left[0].Position());
            return NextMove{
                .node = left.empty() ? Node() : object, .offset = OffsetTo(place, this), .done = float(left.size())};
          });
  for (;;) {
    const bool isLetGo = co_await MovedOrDropped();
    // Ends only at the next movement, so that the player sees the last child react before the tool leaves.
    if (left.empty()) co_return;
    auto found = std::ranges::find_if(left, [&](Node node) { return IsTouching(node, reach); });
    if (found == left.end()) continue;
    touched(*found);
    left.erase(found);
    if (isLetGo && left.empty()) co_return;
  }
}

bool Tool::IsTouching(Node node, float reach) const {
  Vec size = object.SpriteSize();
  if (reach > 0) size = {std::max(node.SpriteSize().x, reach), std::max(node.SpriteSize().y, reach)};
  const Rect area = Rect::Around(object.Parent().ToLocal(node.Position()), size);
  return area.Contains(object.LocalPosition() + tip) || (reach > 0 && area.Contains(object.LocalPosition()));
}

// ---- Touches before the tool is current

void Tool::EveryFrame(Seconds) {
  for (const Finger& finger : Fingers()) {
    const Vec point = finger.WorldPoint(object.Position().z);
    if (finger.isNew && !IsCurrent() && IsMeantBy(finger)) early_ = {finger.number, point - object.Position()};
    if (!early_ || early_->number != finger.number) continue;
    if (finger.isUsed && !IsCurrent()) early_.reset();  // the touch has moved another tool
    if (!finger.isLifted || !early_) continue;
    early_->end = point;
    const EarlyTouch touch = *std::exchange(early_, {});
    ForgetOlder(waiting_);
    IsCurrent() ? LetGoAsIn(touch) : waiting_.Add(touch);
  }
}

Sequence Tool::BeginWithEarlyTouches() {
  co_await AtEndOfFrame;
  if (refusal_.IsRunning()) co_await refusal_;
  ForgetOlder(waiting_);
  while (IsCurrent() && !waiting_.IsEmpty()) LetGoAsIn(*waiting_.Next());
}

// Acts as if the touch had dragged the tool along, and dropped it where the touch ended.
void Tool::LetGoAsIn(const EarlyTouch& touch) {
  SetFingerAt(touch.end);
  const Vec way = MainCamera()->ToScreen(touch.end - touch.grip) - MainCamera()->ToScreen(object.Position());
  const Vec missed = std::exchange(backlog_, way);
  movedOrDropped_.Tell(true);
  backlog_ = missed;
}

// ---- Dragging

void Tool::HandleGrab(const Finger& finger) {
  if (refusal_.IsRunning()) object.StopTweens();  // the player has caught the tool on its way back
  HandleStandstill(finger);
  backlog_ = {};
  object.Add<Sway>();
  if (isOnTray) object.SetOrder(aboveTheTray);
  if ((isOnTray && !leans) || tilt != 0) object.RotateTo({.z = tilt}, tilting);
  if (inHand_) inHand_.Show();
  WorkOrRest();
  FingerFollower::HandleGrab(finger);
}

void Tool::HandleStandstill(const Finger& finger) {
  grip_ = finger.WorldPoint(object.Position().z) - object.Position();
  if (!keepsGrip && !(IsListening() && IsFollowing())) backlog_ += MovementOf(finger);
}

void Tool::HandleDrag(const Finger& finger) {
  if (finger.delta != Vec() || backlog_ != Vec()) Step(finger);
}

// How far the finger moves the tool, in pixels
Vec Tool::MovementOf(const Finger& finger) const { return {finger.delta.x * speed.x, finger.delta.y * speed.y}; }

void Tool::Step(const Finger& finger) {
  Vec before = object.LocalPosition();
  object.SetPosition(Allowed(Wanted(finger)));
  backlog_ -= CaughtUp();
  if (leans) object.SetLocalAngles(Lean(object.Position()));
  Vec way = object.LocalPosition() - before;
  WhenStepped(finger, way);
  movedOrDropped_.Tell(false);
  moved_.Tell(way);
}

Vec Tool::Wanted(const Finger& finger) const {
  if (keepsGrip) return finger.WorldPoint(object.Position().z) - grip_;
  return MainCamera()->ToWorld(MainCamera()->ToScreen(object.Position()) + MovementOf(finger) + CaughtUp());
}

// The part of the backlog that the tool catches up with in this frame, in pixels
Vec Tool::CaughtUp() const { return Length(backlog_) < 1 ? backlog_ : backlog_ * 0.2f; }

Vec Tool::Allowed(Vec wanted) const {
  if (staysOnScreen)
    wanted = MainCamera()->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(MainCamera()->ToScreen(wanted + keptPoint))) -
             keptPoint;
  if (track == Rect()) return wanted;
  return object.Parent().ToWorld(QZCommon::OtherHelper::CheckoutToolPos(object.Parent().ToLocal(wanted), track));
}

void Tool::HandleRelease(const Finger& finger) {
  WorkOrRest();
  // If the finger isn't lifted, it was a resting thumb, and another finger has taken over. That is no mistake, so the
  // tool goes back without a cross.
  if (isOnTray && !IsCurrent()) refusal_ = finger.isLifted ? RefuseWork() : GoBack();
  // Tools with bristles keep their tilt when they are dropped.
  else if (tilt != 0 && !bristles_) object.RotateTo({.z = 0}, tilting);
  FingerFollower::HandleRelease(finger);
  if (track == Rect()) Run(BringIntoReach(object));
  movedOrDropped_.Tell(true);
}

float Tool::LeanAngle(Vec worldPoint, float inMiddle) const {
  float half = std::floor(Screen().width / 2), way = MainCamera()->ToScreen(worldPoint).x - half;
  return leanAtEdge * (isLeanMirrored ? -way : way) / half + inMiddle;
}

Axes Tool::Lean(Vec worldPoint) const {
  float angle = LeanAngle(worldPoint, leanInMiddle);
  return leansAboutZ ? Axes{.z = angle} : Axes{.y = angle};
}

// ---- While it works

void Tool::WorkOrRest() {
  bool isAtWork = IsCurrent() && IsHeld() && IsListening();
  if (std::exchange(isAtWork_, isAtWork) == isAtWork) return;
  UseFinger();
  if (isAtWork) StartWork();
  else StopWork();
}

void Tool::StartWork() {
  lifting_.Stop();
  if (bristles_) bristles_.Show();
  if (sound != "none") noise_ = PlaySound(sound, Looping);
  if (vibrates) hum_ = Vibration::VibrateSoftRepeat();
}

void Tool::StopWork() {
  noise_.Stop();
  hum_.Stop();
  // Hides the bristles only in the next frame: in this one the brush must still paint the end of the stroke, as a flick
  // may be over within a single frame.
  if (bristles_) lifting_ = After(0s, [this] { bristles_.Hide(); });
}

Sequence Tool::RefuseWork() {
  if (inHand_) inHand_.Hide();
  Ref<BaseController> level = object.GetInParents<BaseController>();
  std::vector<Ref<Tool>> due = level.All<Tool>();
  std::erase_if(due, [](Ref<Tool> tool) { return !tool->IsCurrent(); });
  if (!due.empty()) level.Child("Marks").Add<Marks>()->PlayWrongAnimation();  // no cross while no tool is current
  for (Ref<Tool> tool : due) ShakeSoftly(tool);
  co_await GoBack();
}

// ---- Arriving and leaving

Sequence Tool::ComeIn() {
  if (flight == Flight::FromEdge) away = BeyondEdge(away);
  visited_.assign(visited_.size(), false);
  StandAt(away);
  co_await FlyIn();
  if (isOnTray || IsCurrent()) EnableTouchInput();
}

Sequence Tool::GoOut() {
  TakeFromHand();
  co_await FlyOut();
}

Sequence Tool::PutBack() {
  TakeFromHand();
  co_await GoBack();
  if (isOnTray || IsCurrent()) EnableTouchInput();
}

void Tool::TakeFromHand() {
  refusal_.Stop();
  backlog_ = {};
  if (IsHeld() && IsListening()) UseFinger();  // the same stroke must not pick the tool up again
  Drop();
  DismissTouchInput();
}

Sequence Tool::GoBack() {
  if (!leans && (isOnTray || tilt != 0)) object.RotateTo({.z = 0}, tilting);
  co_await SlideTo(rest);
  if (isOnTray) object.SetOrder(restingOrder_);
  if (inHand_) inHand_.Hide();
}

void Tool::StandAt(Vec place) {
  backlog_ = {};
  object.Show();
  object.SetLocalPosition(place);
  LeanAsAtRest();
}

void Tool::LeanAsAtRest() {
  if (leans) object.SetLocalAngles(Lean(object.Parent().ToWorld(rest)));
}

Vec Tool::BeyondEdge(Vec place) {
  Vec edge = MainCamera()->ToWorld({Screen().width * (place.x > 0 ? 1.5f : -0.5f), 0, 10});
  return {edge.x, place.y, edge.z};
}

Tween Tool::FlyIn() { return Fly(rest); }
Tween Tool::FlyOut() { return Fly(flight == Flight::Slide ? away : Vec(away.x, object.LocalPosition().y)); }

Tween Tool::Fly(Vec place) {
  if (flight == Flight::Slide) return object.LocalMoveTo(place, 0.5s);
  float quartersOfView = Length(place - object.LocalPosition()) / (MainCamera()->Size() / 2);
  return object.LocalMoveTo(place, quartersOfView * 0.3s, Ease::Linear);
}

Tween Tool::SlideTo(Vec place, Seconds time, Ease ease) {
  if (leans) object.LocalRotateTo(Lean(object.Parent().ToWorld(place)), time, ease);
  return object.LocalMoveTo(place, time, ease);
}
COMPONENT(Tool);
