#include "levels/sorting/WaterSort/water_tube.h"

#include "engine/random.h"

namespace {

const Color colorString[] = {{},        "#D44A57", "#3E74D3", "#4AD39B", "#F367A2",
                             "#78CB58", "#9759CF", "#F57E48", "#FBE448", "#F4B53F"};

// Where the surface stands in an upright tube, by the free slots above it; and in an empty one.
constexpr float watersOriginPosYList[] = {1.80, 0.79, -0.22, -1.23};
constexpr float emptyPosY = -2.40;

// By the slots that a tube lacks to four: its lips, and the points above them.
constexpr float up_pos_list[] = {2.3, 1.09, 0.07, -0.94};
constexpr float upCenter_pos_list[] = {2.77, 1.53, 0.51, -0.5};

// How far a tube leans to pour, and where the surfaces stand in it then.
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
const Tilt& GetRotate(int capacity, int filled) {
  return *std::ranges::find_if(tilts, [=](const Tilt& t) { return t.capacity == capacity && t.filled == filled; });
}

// How water swings after a push: back to the level, and less each time
constexpr float pull = 190, drag = 4.2, push = 9, widest = 9;
constexpr float ripple = 45;  // from the stream that falls in

constexpr SoundName pouring[] = {"pouring_water_1", "pouring_water_2", "pouring_water_3"};

}  // namespace

void TubeScript::InitTubeWithData(const SortTube& tube, int order) {
  curTubeMaxWater = tube.capacity;
  originOrder = order;
  tubeOriginPos = object.LocalPosition();
  lastPlace = waters_trans.Position();
  object.SetOrder(order);
  Child("Glass" + std::to_string(tube.capacity)).Show();
  int lacking = 4 - tube.capacity;
  for (Node lip : {left_up_trans, right_up_trans}) lip.SetLocalPosition({.y = up_pos_list[lacking]});
  for (Node above : {leftTubeTrans, rightTubeTrans}) above.SetLocalPosition({.y = upCenter_pos_list[lacking]});
  for (int color : tube.kinds) {
    if (bands.empty() || bands[0].color != color) AddBand(color);
    bands[0].slots++;
  }
  Level(watersOriginPosYList, 0s);
  ShowSurface(true);
  if (tube.IsFull()) cork.Show();
}

void TubeScript::AddBand(int color) {
  Node body = water_obj_list[3 - bands.size()];
  Color dye = colorString[color];
  body.SetLocalPosition({.y = emptyPosY});
  body.SetColor(dye);
  body.Child("Surface").SetColor({(1 + dye.r) / 2, (1 + dye.g) / 2, (1 + dye.b) / 2});
  body.Show();
  bands.insert(bands.begin(), {body, color, 0});
}

Awaitable TubeScript::SelectedAnimation() {
  lift.Stop();
  return lift = object.LocalMoveTo({.y = tubeOriginPos.y + 0.58}, 0.1s);
}

Awaitable TubeScript::UnSelectedAnimation() {
  lift.Stop();
  return lift = object.LocalMoveTo({.y = tubeOriginPos.y}, 0.1s);
}

Sequence TubeScript::PullWaterAnimation(Ref<TubeScript> target, int order) {
  bool isLeft = object.LocalPosition().x >= target.LocalPosition().x;
  Node lip = isLeft ? left_up_trans : right_up_trans, stream = lip.Child("Stream");
  Node above = isLeft ? target->rightTubeTrans : target->leftTubeTrans;
  float side = isLeft ? 1 : -1;
  int count = bands[0].slots;
  float fall = target->Fall(0), lastFall = target->Fall(count);

  // It flies over the other tube,
  lift.Stop();
  Rest(false);
  if (cork.IsShown()) Run(Open());
  object.SetOrder(order);
  tube_parent_trans.SetParent(lip);
  Vec lipOriginPos = lip.LocalPosition();
  ShowSurface(false);
  Tip(lip, side, 0.5s);
  co_await lip.MoveTo(above.Position(), 0.5s);

  // pours its top band,
  Run(Flow(stream, colorString[bands[0].color], fall, lastFall, 0.5s * count));
  PlaySound(pouring[std::min(count, 3) - 1]);
  bands[0].slots = 0;
  Tip(lip, side, 0.5s * count);
  co_await (0.5s * count);

  // and flies back.
  SoundMgr::StopSoundPlayer();
  bands[0].body.Hide();
  bands.erase(bands.begin());
  object.LocalMoveTo(tubeOriginPos, 0.5s);
  Lean(lip, 0, 0.5s);
  Level(watersOriginPosYList, 0.5s);
  co_await lip.LocalMoveTo(lipOriginPos, 0.5s);
  tube_parent_trans.SetParent(object);
  object.SetOrder(originOrder);
  ShowSurface(true);
  Rest(true);
}

Sequence TubeScript::ReceivingWater(int count, int color) {
  Rest(false);
  co_await 0.5s;  // the other tube is on its way
  if (bands.empty()) AddBand(color);
  ShowSurface(true);
  bands[0].slots += count;
  Level(watersOriginPosYList, 0.5s * count);
  isFilling = true;
  co_await (0.5s * count);
  isFilling = false;
  co_await 0.2s;
  Rest(true);
  if (bands[0].slots < 4) co_return;
  finishParticleSystem->Play();
  PlaySound("water_complete");
  Run(Close());
}

// The surface of each band goes to its height. An empty band stands as high as the one below it.
void TubeScript::Level(const float surfaces[4], Seconds time) {
  int filled = totalWaterNum();
  for (const Band& band : bands) {
    band.body.LocalMoveTo({.y = surfaces[std::min(4 - filled, 3)]}, time, Ease::Linear);
    filled -= band.slots;
  }
}

// As far as it has to lean to pour what is in it.
void TubeScript::Tip(Node lip, float side, Seconds time) {
  const Tilt& tilt = GetRotate(curTubeMaxWater, totalWaterNum());
  Lean(lip, side * tilt.angle, time);
  Level(tilt.surfaces, time);
}

// The water in the tube and the stream stay upright.
void TubeScript::Lean(Node lip, float angle, Seconds time) {
  lip.LocalRotateTo({.z = angle}, time, Ease::Linear);
  waters_trans.LocalRotateTo({.z = -angle}, time, Ease::Linear);
  lip.Child("Stream").LocalRotateTo({.z = -angle}, time, Ease::Linear);
}

// Over the rim and down to the water, which rises meanwhile. In the end it runs dry.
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

// Seen from above, the top band shines. It is drawn as wide as an upright tube.
void TubeScript::ShowSurface(bool isUpright) {
  for (const Band& band : bands) {
    bool isSeen = isUpright && &band == &bands[0];
    band.body.Child("Surface").FadeTo(isSeen ? 1 : 0, 0.12s);
  }
}

// How far a stream falls into it, from the rim above to the water, or to the bottom. It is drawn one unit long.
float TubeScript::Fall(int added) const {
  constexpr float rim = 0.1, bottom = -2.28;
  int filled = totalWaterNum() + added;
  return upCenter_pos_list[4 - curTubeMaxWater] - rim - (filled ? watersOriginPosYList[4 - filled] : bottom);
}

int TubeScript::totalWaterNum() const {
  int total = 0;
  for (const Band& band : bands) total += band.slots;
  return total;
}

void TubeScript::Rest(bool yes) {
  isAtRest = yes;
  object.Get<Collider>()->SetEnabled(yes);
}

Sequence TubeScript::Close() {
  cork.SetLocalPosition({.y = corkPosY + 1.5f});
  cork.SetAlpha(0);
  cork.Show();
  cork.FadeTo(1, 0.1s);
  co_await cork.LocalMoveTo({.y = corkPosY}, 0.35s, Ease::OutBounce);
}

Sequence TubeScript::Open() {
  cork.StopMoving();  // it may still be falling
  cork.LocalMoveTo({.y = corkPosY + 1.5f}, 0.25s);
  co_await cork.FadeTo(0, 0.25s);
  cork.Hide();
}

// The water lags behind its tube and swings until it rests. Lower bands swing less.
void TubeScript::EveryFrame(Seconds time) {
  Vec place = waters_trans.Position(), speed = (place - lastPlace) / time.count(), change = speed - lastSpeed;
  lastPlace = place;
  lastSpeed = speed;
  swingSpeed -= push * (change.x + 0.3f * change.y) + (pull * swing + drag * swingSpeed) * time.count();
  if (isFilling) swingSpeed += Random::Real(-ripple, ripple);
  swing = std::clamp(swing + swingSpeed * time.count(), -widest, widest);
  float angle = swing;
  for (const Band& band : bands) {
    band.body.SetLocalAngles({.z = angle});
    angle *= 0.4;
  }
}
COMPONENT(TubeScript);
