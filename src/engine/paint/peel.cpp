#include "engine/peel.h"

#include <cmath>

#include "engine/assets/scene.h"
#include "engine/assets/texture.h"
#include "engine/collider.h"
#include "engine/paint/fold.h"
#include "engine/paint/picture.h"
#include "engine/touches.h"

namespace engine {

using inside::Object;
using enum Peel::Corner;

namespace {

constexpr int framesBack = 20, framesOff = 31;
constexpr Seconds restBack = 0.1s, restOff = 0.15s;
// If a sheet has no image for its back, the back shows the mirrored front, with this colour blended over it.
constexpr Color paper(1, 0.97f, 0.91f, 0.78f);

Ref<Peel> inHand;  // the sheet that a finger holds; stays null for sheets that can be picked up anywhere
int lifted = 0;    // counts the sheets that were picked up: the last one is drawn in front of all others

float Sign(float value) { return float((value > 0) - (value < 0)); }

}  // namespace

Peel::Peel() : Peel(false, 0.5s) {}

Peel::Peel(bool isTakenAnywhere, Seconds fade, float comesOffAt) {
  isTakenAnywhere_ = FromScene("anywhere", isTakenAnywhere);
  comesOffAt_ = FromScene("comesOffAt", comesOffAt);
  fade_ = FromScene("fade", fade);
  if (std::string back = FromScene("back", std::string()); !back.empty()) SetBackPicture(back);
}

void Peel::SetBackPicture(std::string_view picture) { back_ = inside::LoadSprite(picture); }

void Peel::BeforeFirstFrame() {
  if (!isTakenAnywhere_ && !object.Get<Collider>()) object.Add<BoxCollider>();
  EnableTouchInput();
}

Rect Peel::Sheet() const {
  const auto& picture = Object::Must(object).sprite;
  return area_.width > 0 || !picture ? area_ : picture->Area();
}

// ---- Touch

bool Peel::IsTakenBy(const Finger& finger) const {
  // A sheet that springs back can't be picked up
  if (isTakenAnywhere_) return !motion_.IsRunning() || travel_ == Vec();
  if (inHand || !object.Get<Collider>()->Contains(finger.WorldPoint())) return false;
  std::vector<Ref<Collider>> sheets = CollidersAt(finger.position);
  std::erase_if(sheets, [](Node hit) { return !hit.Get<Peel>(); });
  return FirstVisible(sheets, finger.position) == object;
}

void Peel::HandleFingerDown(const Finger& finger) { HandleFingerUpdate(finger); }

void Peel::HandleFingerUpdate(const Finger& finger) {
  if (isFrozen_ || !finger.isAlone) {
    finger_ = finger.WorldPoint();
    return;
  }
  if (!isHeld_ && !isOff_ && IsTakenBy(finger)) {
    finger_ = finger.WorldPoint();
    Take();
  }
  if (!isHeld_) return;
  Vec now = finger.WorldPoint();
  Travel((object.ToLocal(now) - object.ToLocal(finger_)) * speed_);
  finger_ = now;
}

void Peel::Take() {
  isHeld_ = true;
  if (motion_.IsRunning()) motion_.Stop();
  else travel_ = {};        // a sheet that was frozen while folded starts flat
  if (!isTakenAnywhere_) {  // brings the sheet in front of others that it may overlap
    inHand = this;
    if (!restingOrder_) restingOrder_ = object.Order();
    object.SetOrder(100 + lifted++);
  }
  press_();
}

// Adds a displacement to the drag, and chooses the corner that folds: the one that the finger moves away from. If that
// corner is barred, nothing folds. The drag then restarts from zero, except on sheets that can be picked up anywhere.
void Peel::Travel(Vec displacement) {
  constexpr float slant = 0.12;  // tolerance for tilted sheets: a horizontal drag must not choose a barred corner
  travel_ = {travel_.x + displacement.x, travel_.y + displacement.y};
  bool isRight = travel_.x <= 0, isTop = travel_.y <= (barred_.empty() ? 0 : slant * std::abs(travel_.x));
  corner_ = isTop ? (isRight ? RightTop : LeftTop) : (isRight ? RightBottom : LeftBottom);
  if (!isTakenAnywhere_ && std::ranges::count(barred_, corner_)) travel_ = {};
}

void Peel::ShowFolded(Vec displacement) {
  if (isHeld_ || isOff_ || motion_.IsRunning()) return;
  travel_ = {};
  Travel(object.DirectionToLocal(displacement));
}

void Peel::HandleFingerUp(const Finger& finger) {
  if (std::optional<Finger> other = finger.isLifted ? FollowMovingFinger(finger) : std::nullopt) {
    finger_ = other->WorldPoint();
    return;
  }
  if (!isHeld_) return;
  isHeld_ = false;
  if (!isTakenAnywhere_) inHand = nullptr;
  if (isFrozen_) return;
  // Unfolds the sheet after a tap, or when another finger takes over from a resting thumb.
  if (!finger.isSwiping) travel_ = {};
  Rect sheet = Sheet();
  bool isFar = std::abs(travel_.x) >= sheet.width * comesOffAt_ || std::abs(travel_.y) >= sheet.height * comesOffAt_;
  bool comesOff = isFar && travel_ != Vec() && !std::ranges::count(barred_, corner_);
  release_(comesOff);
  if (comesOff) motion_ = ComeOff();
  else motion_ = isTakenAnywhere_ || finger.isSwiping ? SpringBack() : LiftCorner(finger.WorldPoint());
}

// ---- Animations

// Briefly lifts a corner after a tap, as a hint that the sheet can be peeled.
Sequence Peel::LiftCorner(Vec tapped) {
  constexpr int framesUp = 10;
  constexpr float asFar = 0.45;  // fraction of the width and height
  const Rect sheet = Sheet();
  const Vec from = object.ToLocal(tapped) - sheet.Centre();
  const Vec inwards(from.x < 0 ? sheet.width : -sheet.width, from.y < 0 ? sheet.height : -sheet.height);
  for (int frame = 0; frame < framesUp; frame++) {
    Travel(inwards * (asFar / framesUp));
    co_await NextFrame;
  }
  co_await 0.15s;
  motion_ = SpringBack();
}

Sequence Peel::SpringBack() {
  Vec from = travel_;
  for (int frame = 1; frame <= framesBack; frame++) {
    travel_ = from * (1 - float(frame) / framesBack);
    co_await NextFrame;
  }
  co_await restBack;
  if (restingOrder_) object.SetOrder(*std::exchange(restingOrder_, {}));
  springBack_();
}

// The corner continues in the same direction until the whole sheet has been turned over.
Sequence Peel::ComeOff() {
  isOff_ = true;
  DismissTouchInput();
  if (Ref<Collider> collider = object.Get<Collider>()) collider->SetEnabled(false);
  Awaitable fading = Fade();
  Rect sheet = Sheet();
  Vec from = travel_, way = from;
  if (isStrip_) way = {Sign(from.x), Sign(from.y) * (std::abs(from.y) > std::abs(from.x) * 20 ? 20 : 7)};
  way = way / Length(way);
  float all = 2 * (std::abs(way.x) * sheet.width + std::abs(way.y) * sheet.height);
  Vec to = way * std::max(Length(from) + sheet.width, all);
  for (int frame = 1; frame <= framesOff; frame++) {
    travel_ = from + (to - from) * (float(frame) / framesOff);
    co_await NextFrame;
  }
  co_await restOff;
  ReportOff();
  co_await fading;
  object.Hide();
}

Sequence Peel::Fade() {
  int frames = std::max(1, int(std::lround(fade_.count() * 60)));
  for (int frame = 1; frame <= frames; frame++) {
    alpha_ = 1 - float(frame) / float(frames);
    co_await NextFrame;
  }
  ReportOff();
}

// Calls the OnComeOff callback once, when the sheet is off or invisible, whichever comes first.
void Peel::ReportOff() {
  if (!std::exchange(isReported_, true)) comeOff_();
}

// ---- Drawing

void Peel::Draw(const DrawStyle& style) {
  const Object& node = Object::Must(object);
  if (!ReplacesPicture() || !node.sprite) return;
  const inside::Affine& at = Object::Of(object)->World();
  Rect sheet = Sheet();
  Vec corner(corner_ == LeftTop || corner_ == LeftBottom ? sheet.x : sheet.x + sheet.width,
             corner_ == LeftTop || corner_ == RightTop ? sheet.y + sheet.height : sheet.y);
  inside::Fold fold{at.Point(corner), at.Point(std::ranges::count(barred_, corner_) ? corner : corner + travel_)};

  DrawStyle flapLook = style;
  flapLook.color.a *= alpha_;
  inside::OnTexture front = inside::OnGpu(*node.sprite), back = back_ ? inside::OnGpu(*back_) : front;
  inside::Folded folded = FoldSheet(inside::Corners(at, node.sprite->Area(), front.part, style.color), fold);
  if (!folded.lying.empty())
    inside::DrawSheet({.picture = front.texture, .veil = style.veil}, folded.lying, style.masks);

  draw::Shape flap = FoldSheet(inside::Corners(at, node.sprite->Area(), back.part, flapLook.color), fold).flap;
  if (flap.empty()) return;
  float size = std::min(Length(at.Direction({sheet.width, 0})), Length(at.Direction({0, sheet.height})));
  inside::DrawShadow(flap, fold, back.texture, size, style.masks);
  inside::DrawSheet({.picture = back.texture, .veil = back_ ? style.veil : paper}, flap, style.masks);
  inside::DrawRoundness(flap, fold, back.texture, size, style.masks);
}

COMPONENT(Peel);

}  // namespace engine
