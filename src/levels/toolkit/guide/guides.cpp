#include "levels/toolkit/guide/guides.h"

#include "engine/particles.h"
#include "engine/time.h"
#include "foundation/edges.h"
#include "ui/widgets/guide_hand.h"

constexpr float drawnFor = 18;  // the camera size for which the hand was drawn

static Lasting Keep(Node guide, Vec place, float scale) {
  guide.SetLocalPosition(place);
  guide.SetScale(scale);
  guide.SetLayer(Layer::Tool);
  return Lasting([guide] {
    if (guide) guide.Destroy();
  });
}

static Lasting ShowHand(Node on, Vec place, float scale, std::vector<Vec> way, Seconds time = 0.9s) {
  Node guide = on.CreateFrom("LevelGuide");
  guide.Add<GuideHand>()->Move(std::move(way), time);
  return Keep(guide, place, scale);
}

Lasting ShowSlideGuide(Node on, Vec place, Slide slide, float scale) {
  const Vec end = slide == Slide::Right ? Vec(2.4, 0) : Vec(0, slide == Slide::Up ? 2.4 : -2.4);
  return ShowHand(on, place, scale, {-end, end});
}

Lasting ShowTapGuide(Node on, Vec place, float scale) { return ShowHand(on, place, scale, {{}}); }

Lasting ShowDragGuide(Node on, Vec from, Vec to, Seconds time) { return ShowStrokeGuide(on, {from, to}, time); }

Lasting ShowStrokeGuide(Node on, std::vector<Vec> path, Seconds time) {
  const float size = CameraOf(on)->Size() / drawnFor;
  const Vec from = path[0];
  for (Vec& point : path) point = (point - from) / size;
  return ShowHand(on, on.ToLocal(from), size / on.WorldScale().x, std::move(path), time);
}

Lasting ShowPinchGuide(Node on, Vec place) {
  constexpr float forBothHands = 0.7;
  return Keep(on.CreateFrom("PinchGuide"), place, forBothHands * MainCamera()->Size() / drawnFor / on.WorldScale().x);
}

namespace {

struct Beckoning : Component {
  Node node;

  void BeforeFirstFrame() override {
    if (!node) return;  // the player has left the level already
    const Rect place = GrabArea(node);
    Ref<Particles> sparks = object.Add<Particles>();
    object.SetLayer(Layer::Tool);
    object.SetScale(MainCamera()->Size() / (drawnFor / 2));
    sparks->SetEffect("beckoning");
    sparks->SetSpread(Vec(place.width, place.height) / object.Scale().x);
    Follow();
    sparks->Play();
  }

  void EveryFrame(Seconds) override { Follow(); }
  void Follow() {
    if (node) object.SetPosition(GrabArea(node).Centre());
  }
};
COMPONENT(Beckoning);

}  // namespace

Lasting Beckon(Node node) {
  Ref<Beckoning> sparks = Scene().Create("Beckoning").Add<Beckoning>();
  sparks->node = node;
  return Lasting([sparks] {
    if (sparks) sparks.Destroy();
  });
}

Rect GrabArea(Node node) {
  const std::vector<Ref<Collider>> colliders = node.All<Collider>();
  return colliders.empty() ? WithSeenParts(node) : colliders[0]->Bounds();
}

bool IsAnybodyPlaying() { return !std::ranges::all_of(AllFingers(), &Finger::isResting); }

std::function<bool()> WatchForQuiet(Seconds forSoLong) {
  return [=, since = GameTime()]() mutable {
    if (IsAnybodyPlaying()) since = GameTime();
    return GameTime() - since >= forSoLong;
  };
}
