#include "game/sights.h"

#include "engine/camera.h"
#include "engine/objects/object.h"
#include "engine/touch/sight.h"
#include "engine/toy.h"
#include "game/pokes.h"

using namespace engine;
using inside::Object;

namespace {

constexpr float still = 4;         // pixels: who moves less seems to rest
constexpr float widestFace = 0.9;  // in widths of the screen: who is wider is a room with somebody painted on its wall
constexpr float widestBody = 0.6;
constexpr float moving = 0.6;  // what a thing counts that fills the place, when a face counts 1

float Area(Rect of) { return of.width * of.height; }

float Share(Rect of, Rect cover) { return of.OverlapArea(cover) / std::min(Area(of), Area(cover)); }

// Eyes that open and close are things of their own, on a head or a whole duck.
Rect BodyOf(const Object& face) {
  return face.parent && face.parent->sprite ? MainCamera()->OnScreen(face.parent->Handle()) : Rect();
}

}  // namespace

template <class F> void Sights::ForEachSeen(F look) {
  const Ref<Camera> camera = MainCamera();
  const bool areThereToys = Toy::AreThereAny();
  for (Object* thing : inside::BackToFront()) {
    if (thing->isOnScreen || !(thing->sprite || (areThereToys && thing->Handle().Get<Toy>())) ||
        inside::IsFaint(*thing))
      continue;
    const Rect place = camera->OnScreen(thing->Handle());
    if (place.OverlapArea(Screen()) > 0) look(*thing, Pose{place, thing->sprite.get()});
  }
}

Sights::Sights() {
  ForEachSeen([this](const Object& thing, Pose pose) { before_[&thing] = pose; });
}

void Sights::Look() {
  now_.clear();
  ForEachSeen([this](const Object& thing, Pose pose) {
    const Rect place = pose.place;
    if (Pokes::HasFace(thing) && place.width < Screen().width * widestFace) {
      now_.push_back({place, true});
      const Rect body = BodyOf(thing);
      if (Area(body) > 0 && body.width < Screen().width * widestBody) now_.push_back({body, true});
    }
    const auto found = before_.find(&thing);
    const bool isAsBefore = found != before_.end() && found->second.sprite == pose.sprite &&
                            Length(found->second.place.Centre() - place.Centre()) < still;
    const bool isBackdrop = place.x <= 0 && place.x + place.width >= Screen().width;  // a sea with its waves
    if (!isAsBefore && !isBackdrop) now_.push_back({place, false});
  });
}

float Sights::HiddenBy(Rect cover) const {
  float faces = 0, others = 0;
  for (const Sight& sight : now_) {
    // The eyes and the mouth are rather in the upper half of a picture.
    const Rect& all = sight.place;
    const Rect upper{all.x, all.y + all.height / 2, all.width, all.height / 2};
    if (sight.isFace) faces += (Share(all, cover) + Share(upper, cover)) / 2;
    else others += all.OverlapArea(cover) / Area(cover);
  }
  return faces + moving * std::min(others, 1.f);
}
