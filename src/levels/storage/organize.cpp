// The player puts each object exactly onto its shadow, a node with the same name plus "_Shadow": butterflies on a
// board, and the keys of a keyboard.
#include "levels/storage/put_away_board.h"
#include "services/vibration.h"

namespace Organize {
namespace {

constexpr float snapDistance = 0.4;    // half the distance between two keys
constexpr float hiddenFraction = 0.8;  // an object can't be picked up if another one covers this fraction of it

class OrganizeManager : public PutAwayBoard {
 protected:
  OrganizeManager() {
    RaiseFromTheSpot();
    glide_ = 0.2s;
    picker_->choose = [this](Node, const Finger& finger) { return Choose(finger); };
  }

  // Returns the object under the finger whose centre is nearest. Skips objects that are hidden by another one.
  virtual Node Choose(const Finger& finger) {
    std::vector<Ref<Collider>> hits = CollidersAt(finger.position);
    Vec point = finger.WorldPoint();
    std::ranges::stable_sort(hits, {}, [&](Node hit) { return Length(hit.Position() - point); });
    for (auto hit = hits.begin(); hit != hits.end(); hit++)
      if (std::none_of(hit + 1, hits.end(), [&](Ref<Collider> other) { return Hides(other, *hit); })) return *hit;
    return {};
  }

  void PickUp(Ref<Item> item) override {
    if (!ShadowOf(item)) LogError("阴影：" + item.Name() + "_Shadow 不存在 (there is no such shadow in the picture)");
    item.SetLayer(Layer::Top);
    BringToFront(item);
  }

  Ref<Item> PlaceFor(Ref<Item> item) override {
    Node shadow = ShadowOf(item);
    if (!shadow || Length(item.Position() - shadow.Position()) >= snapDistance) return nullptr;
    item->finalPos = shadow.LocalPosition();
    return item;
  }

  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override {
    item.SetParent(shadowRoot_);  // so that it moves along if the keyboard is still sliding
    co_await PutAwayBoard::MoveToTarget(item, place);
  }

  bool IsDone(Ref<Item> item) const override { return item->isFinish || !ShadowOf(item); }

  bool IsOnAPlace(Ref<Item> item) const override {
    return std::ranges::any_of(shadowRoot_.Children(),
                               [=](Node shadow) { return shadow.Bounds().Contains(item.Position()); });
  }

  OwnPlaces PlacesFor(Ref<Item>) const override {
    OwnPlaces places;
    for (Ref<Item> item : items_)
      if (Node shadow = ShadowOf(item)) places.push_back({item, shadow.Bounds()});
    return places;
  }

  Node shadowRoot_ = Child("Shadows");

 private:
  static bool Hides(Ref<Collider> cover, Ref<Collider> node) {
    Rect area = node->Bounds();
    return std::pair(cover.Layer(), cover.Order()) >= std::pair(node.Layer(), node.Order()) &&
           area.OverlapArea(cover->Bounds()) >= hiddenFraction * area.width * area.height;
  }

  Node ShadowOf(Node item) const {
    for (Node shadow : shadowRoot_.Children())
      if (shadow.Name() == item.Name() + "_Shadow") return shadow;
    return {};
  }
};

// A butterfly that is dropped elsewhere sinks back to the flowers.
struct Butterflies : OrganizeManager {
  Butterflies() {
    rightSound_ = "butterfly_place";
    picker_->verticalSpeed = 1.2;
  }

  Sequence Play() override {
    LayOut();
    co_await AllInPlace();
    co_await FinishAfter(0s);
  }

  // A finger that goes down beside the butterflies picks up none as it moves, and blocks other fingers until it is
  // lifted.
  Node Choose(const Finger& finger) override { return finger.isSwiping ? Node() : OrganizeManager::Choose(finger); }

  void PickUp(Ref<Item> butterfly) override {
    OrganizeManager::PickUp(butterfly);
    PlaySound("butterfly_click", 1, true);
    butterfly.ScaleTo(butterfly->originScale + Vec(0.07, 0.07, 0.07), 0.1s).From(butterfly->originScale);
  }

  void PutDown(Ref<Item> butterfly) override { butterfly.ScaleTo(butterfly->originScale, 0.4s); }

  // The butterfly sinks straight down to the flowers. If it would land on another butterfly, or on the start position
  // of another one, it returns to its own start position.
  void Missed(Ref<Item> butterfly) override {
    constexpr float apart = 0.9;
    const Vec below(butterfly.Position().x, butterfly->initPos.y);
    const bool isFree = std::ranges::none_of(items_, [&](Ref<Item> other) {
      const float way = std::min(Length(other.Position() - below), Length(other->initPos - below));
      return other != butterfly && !other->place && way < apart;
    });
    Run(HandsOff(butterfly.MoveTo(isFree ? below : butterfly->initPos, 0.4s)));
  }
};
COMPONENT(Butterflies);

// A paw that types one key after another
struct KeyBoardAnim : Component {
  std::vector<Vec> animPosList = FromScene("animPosList", std::vector<Vec>());
  Seconds intervalTime = FromScene("intervalTime", 0.3s);

  Sequence PlayAnim() {
    object.SetLayer(Layer::Top);
    object.Show();
    for (Vec place : animPosList) {
      PlaySound("spell_keyboard", 1, true);
      object.SetLocalPosition(place);
      co_await intervalTime;
    }
    object.Hide();
  }
};
COMPONENT(KeyBoardAnim);

// The keyboard is wider than the screen, and can be dragged sideways. When all keys are in place, a paw types on it.
struct Keys : OrganizeManager {
  static constexpr float slideLimit = 2.57;

  Ref<KeyBoardAnim> paw_ = Child("KeyBoardAnim");
  bool isTakenInPassing_ = false;

  Keys() {
    rightSound_ = "spell_keyboard";
    picker_->onlySideways = {shadowRoot_.Name()};
  }

  Sequence Play() override {
    LayOut();
    Sequence sliding = FollowArrows();
    co_await AllInPlace();
    sliding.Stop();
    co_await FinishAfter(Type());
  }

  // A tap on an arrow on the space bar slides the keyboard to that end, or to the other end if it is already there.
  Sequence FollowArrows() {
    constexpr Rect leftArrow{-2, -1.6, 1.4, 0.8}, rightArrow{0.6, -1.6, 1.4, 0.8};
    for (;;) {
      co_await Tapped(shadowRoot_);
      const std::vector<Finger> fingers = Fingers();
      const auto tapping = std::ranges::find_if(fingers, &Finger::isTap);  // other fingers may rest on the screen
      if (tapping == fingers.end()) continue;
      const Vec at = tapping->WorldPoint() - shadowRoot_.Position();
      if (!leftArrow.Contains(at) && !rightArrow.Contains(at)) continue;
      const float end = leftArrow.Contains(at) ? slideLimit : -slideLimit;
      const bool isThere = std::abs(shadowRoot_.Position().x - end) < 0.1f;
      shadowRoot_.MoveTo({.x = isThere ? -end : end}, 0.5s, Ease::InOutSine);
    }
  }

  // A finger that slides onto the keyboard picks up keys, but doesn't drag the keyboard.
  Node Choose(const Finger& finger) override {
    isTakenInPassing_ = finger.isSwiping;
    Node node = isTakenInPassing_ ? First<Item>(CollidersAt(finger.position)) : OrganizeManager::Choose(finger);
    picker_->sways = node != shadowRoot_;
    picker_->area.reset();
    if (node == shadowRoot_) picker_->area = Rect::Around({0, 0}, {2 * slideLimit, 0});
    return node;
  }

  void PickUp(Ref<Item> key) override {
    OrganizeManager::PickUp(key);
    PlaySound("roll_paper", 1, true);
    if (!isTakenInPassing_) Vibration::VibratePeek();
    key.LocalRotateTo({0, 0, 0}, 0.1s);
  }

  void PutDown(Ref<Item>) override { Vibration::VibratePeek(); }

  void Missed(Ref<Item> key) override {
    PutAwayBoard::Missed(key);
    Run(HandsOff(After(0.2s, [] {})));
  }

  Sequence MoveToTarget(Ref<Item> key, Ref<Item> place) override {
    return HandsOff(OrganizeManager::MoveToTarget(key, place));
  }

  Sequence Type() {
    MainCamera()->SizeTo(9.5, 0.5s);
    co_await shadowRoot_.MoveTo({0, 0}, 0.6s);
    co_await paw_->PlayAnim();
  }
};
COMPONENT(Keys);

}  // namespace
}  // namespace Organize
