#include "levels/sorting/WaterSort/water_tube.h"

#include "engine/random.h"

namespace {

const Color dyes[] = {{},        "#D44A57", "#3E74D3", "#4AD39B", "#F367A2",
                      "#78CB58", "#9759CF", "#F57E48", "#FBE448", "#F4B53F"};

// Height of the water surface in an upright tube with 4, 3, 2 and 1 filled slots, and in an empty tube.
constexpr float uprightSurfaces[] = {1.80, 0.79, -0.22, -1.23};
constexpr float emptySurface = -2.40;

// Heights for tubes of 4, 3, 2 and 1 slots: of the tube's own lips, and of another tube's lip that pours into it.
constexpr float lipHeights[] = {2.3, 1.09, 0.07, -0.94};
constexpr float pouringHeights[] = {2.77, 1.53, 0.51, -0.5};

// For each capacity and number of filled slots: the angle at which the water reaches the lip, in degrees, and the
// heights that replace uprightSurfaces at this angle.
struct Tilt {
  int capacity, filled;
  float angle, surfaces[4];
};
constexpr Tilt tilts[] = {
    {4, 4, 40, {1.30, 0.51, -0.21, -0.99}},   {4, 3, 60, {0.61, 0.61, 0.01, -0.59}},
    {4, 2, 78, {-0.13, -0.13, -0.13, -0.43}}, {4, 1, 85, {-0.36, -0.36, -0.36, -0.36}},
    {4, 0, 92, {-0.72, -0.72, -0.72, -0.72}}, {3, 3, 60, {-0.01, -0.01, -0.38, -0.77}},
    {3, 2, 70, {-0.18, -0.18, -0.18, -0.51}}, {3, 1, 78, {-0.36, -0.36, -0.36, -0.36}},
    {3, 0, 92, {-0.72, -0.72, -0.72, -0.72}}, {2, 2, 50, {-0.47, -0.47, -0.47, -0.96}},
    {2, 1, 70, {-0.54, -0.54, -0.54, -0.54}}, {2, 0, 92, {-0.75, -0.75, -0.75, -0.75}},
    {1, 1, 45, {-1.14, -1.14, -1.14, -1.14}}, {1, 0, 92, {-0.75, -0.75, -0.75, -0.75}},
};
const Tilt& TiltOf(int capacity, int filled) {
  return *std::ranges::find_if(tilts, [=](const Tilt& t) { return t.capacity == capacity && t.filled == filled; });
}

// Swinging water: spring constant, damping, push for each change of the tube's speed, and largest angle in degrees
constexpr float pull = 190, drag = 4.2, push = 9, widest = 9;
// While the tube is filled, the swing speed changes at random by up to this much per frame
constexpr float ripple = 45;

constexpr SoundName pouring[] = {"pouring_water_1", "pouring_water_2", "pouring_water_3"};

}  // namespace

void TubeScript::InitTubeWithData(const SortTube& tube, int order) {
  capacity_ = tube.capacity;
  restingOrder_ = order;
  home_ = object.LocalPosition();
  lastPlace_ = waters_.Position();
  object.SetOrder(order);
  Child("Glass" + std::to_string(tube.capacity)).Show();
  int lacking = 4 - tube.capacity;
  for (Node lip : {leftLip_, rightLip_}) lip.SetLocalPosition({.y = lipHeights[lacking]});
  for (Node above : {aboveLeft_, aboveRight_}) above.SetLocalPosition({.y = pouringHeights[lacking]});
  for (int color : tube.kinds) {
    if (bands_.empty() || bands_[0].color != color) AddBand(color);
    bands_[0].slots++;
  }
  Level(uprightSurfaces, 0s);
  ShowSurface(true);
}

void TubeScript::AddBand(int color) {
  Node body = bandBodies_[3 - bands_.size()];
  Color dye = dyes[color];
  body.SetLocalPosition({.y = emptySurface});
  body.SetColor(dye);
  body.Child("Surface").SetColor({(1 + dye.r) / 2, (1 + dye.g) / 2, (1 + dye.b) / 2});
  body.Show();
  bands_.insert(bands_.begin(), {body, color, 0});
}

Awaitable TubeScript::SelectedAnimation() {
  lift_.Stop();
  return lift_ = object.LocalMoveTo({.y = home_.y + 0.58}, 0.1s);
}

Awaitable TubeScript::UnSelectedAnimation() {
  lift_.Stop();
  return lift_ = object.LocalMoveTo({.y = home_.y}, 0.1s);
}

// A tube on the right of its target pours to the left, and the other way round, unless it would leave the screen and
// has more room on the other side of the target.
bool TubeScript::PoursToTheLeft(Ref<TubeScript> target) const {
  constexpr float foot = 2.39;
  const float length = leftLip_.DirectionToWorld({0, lipHeights[4 - capacity_] + foot}).y;
  const float room = MainCamera()->View().width / 2 - length;
  // Space on each side of the target; negative: the tube would leave the screen
  const float left = room + target->aboveLeft_.Position().x, right = room - target->aboveRight_.Position().x;
  const bool isOnTheRight = object.LocalPosition().x >= target.LocalPosition().x;
  return isOnTheRight ? right >= std::min(left, 0.f) : left < std::min(right, 0.f);
}

// The tube tilts about the lip that is next to the target. Until it is back, its body is a child of that lip.
Sequence TubeScript::PullWaterAnimation(Ref<TubeScript> target, int order) {
  const bool isLeft = PoursToTheLeft(target);
  const Node lip = isLeft ? leftLip_ : rightLip_, above = isLeft ? target->aboveRight_ : target->aboveLeft_;
  const float side = isLeft ? 1 : -1;
  const int count = bands_[0].slots;
  const float fall = target->StreamLength(0), lastFall = target->StreamLength(count);
  const Vec lipHome = lip.LocalPosition();

  lift_.Stop();
  isAtRest_ = false;
  object.SetOrder(order);
  body_.SetParent(lip);
  ShowSurface(false);
  TiltToPour(lip, side, 0.5s);
  co_await lip.MoveTo(above.Position(), 0.5s);

  Run(Flow(lip.Child("Stream"), dyes[bands_[0].color], fall, lastFall, 0.5s * count));
  co_await PourTopBand(lip, side);
  co_await FlyHome(lip, lipHome);
  body_.SetParent(object);
  object.SetOrder(restingOrder_);
  ShowSurface(true);
  isAtRest_ = true;
}

Sequence TubeScript::PourTopBand(Node lip, float side) {
  const int count = std::exchange(bands_[0].slots, 0);
  PlaySound(pouring[std::min(count, 3) - 1]);
  TiltToPour(lip, side, 0.5s * count);
  co_await (0.5s * count);
  SoundMgr::StopSoundPlayer();
  bands_[0].body.Hide();
  bands_.erase(bands_.begin());
}

Sequence TubeScript::FlyHome(Node lip, Vec lipHome) {
  object.LocalMoveTo(home_, 0.5s);
  TiltTo(lip, 0, 0.5s);
  Level(uprightSurfaces, 0.5s);
  co_await lip.LocalMoveTo(lipHome, 0.5s);
}

Sequence TubeScript::ReceivingWater(int count, int color) {
  isAtRest_ = false;
  co_await 0.5s;  // the pouring tube takes this long to arrive
  if (bands_.empty()) AddBand(color);
  ShowSurface(true);
  bands_[0].slots += count;
  Level(uprightSurfaces, 0.5s * count);
  isFilling_ = true;
  co_await (0.5s * count);
  isFilling_ = false;
  co_await 0.2s;
  isAtRest_ = true;
  if (bands_[0].slots < 4) co_return;
  sparkle_->Play();
  PlaySound("water_complete");
}

// Moves the surface of each band to its height. An emptied band sinks to the height of the band below it.
void TubeScript::Level(const float surfaces[4], Seconds time) {
  int filled = FilledSlots();
  for (const Band& band : bands_) {
    band.body.LocalMoveTo({.y = surfaces[std::min(4 - filled, 3)]}, time, Ease::Linear);
    filled -= band.slots;
  }
}

// Tilts the tube until its water reaches the lip.
void TubeScript::TiltToPour(Node lip, float side, Seconds time) {
  const Tilt& tilt = TiltOf(capacity_, FilledSlots());
  TiltTo(lip, side * tilt.angle, time);
  Level(tilt.surfaces, time);
}

// Rotates the tube about the lip. The water and the stream are rotated back, so they stay upright.
void TubeScript::TiltTo(Node lip, float angle, Seconds time) {
  lip.LocalRotateTo({.z = angle}, time, Ease::Linear);
  waters_.LocalRotateTo({.z = -angle}, time, Ease::Linear);
  lip.Child("Stream").LocalRotateTo({.z = -angle}, time, Ease::Linear);
}

// Shows the stream from the lip to the rising water. Its length changes from `fall` to `lastFall`; then it dries up.
Sequence TubeScript::Flow(Node stream, Color color, float fall, float lastFall, Seconds time) {
  constexpr Seconds arriving = 0.1s, drying = 0.15s;
  Node falling = stream.Child("Fall");
  for (Node part : {stream, falling}) part.SetColor(color);
  stream.SetScale({.x = 1});
  falling.SetScale({.y = 0});
  stream.Show();
  co_await falling.ScaleTo({.y = fall}, arriving);
  falling.ScaleTo({.y = lastFall}, time - arriving, Ease::Linear);
  co_await (time - arriving - drying);
  co_await stream.ScaleTo({.x = 0.3}, drying);
  stream.Hide();
}

// Fades the bright surface of the top band in or out. It is drawn for an upright tube, and hidden while the tube tilts.
void TubeScript::ShowSurface(bool isUpright) {
  for (const Band& band : bands_) {
    bool isSeen = isUpright && &band == &bands_[0];
    band.body.Child("Surface").FadeTo(isSeen ? 1 : 0, 0.12s);
  }
}

// Length of a stream that falls into this tube: from the other tube's lip to the water or the bottom, once `added` more
// slots are filled. This is also the stream's scale, as it is drawn one unit long.
float TubeScript::StreamLength(int added) const {
  constexpr float rim = 0.1, bottom = -2.28;
  int filled = FilledSlots() + added;
  return pouringHeights[4 - capacity_] - rim - (filled ? uprightSurfaces[4 - filled] : bottom);
}

int TubeScript::FilledSlots() const {
  int total = 0;
  for (const Band& band : bands_) total += band.slots;
  return total;
}

// The water lags behind the moving tube, and swings until it rests. Each band swings less than the one above it.
void TubeScript::EveryFrame(Seconds time) {
  if (time <= 0s) return;  // the game is paused
  Vec place = waters_.Position(), speed = (place - lastPlace_) / time.count(), change = speed - lastSpeed_;
  lastPlace_ = place;
  lastSpeed_ = speed;
  swingSpeed_ -= push * (change.x + 0.3f * change.y) + (pull * swing_ + drag * swingSpeed_) * time.count();
  if (isFilling_) swingSpeed_ += Random::Float(-ripple, ripple);
  swing_ = std::clamp(swing_ + swingSpeed_ * time.count(), -widest, widest);
  float angle = swing_;
  for (const Band& band : bands_) {
    band.body.SetLocalAngles({.z = angle});
    angle *= 0.4;
  }
}
COMPONENT(TubeScript);
