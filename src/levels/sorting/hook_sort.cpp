// Objects lie in a heap below rows of hooks. Drag each to its hook; an object dropped elsewhere falls back down.
#include <numbers>

#include "engine/body.h"
#include "levels/sorting/sorting_pickers.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "services/vibration.h"

namespace {

// Object layers. A held or hanging object is `aloft`, and collides only with the ground, so it can't get caught.
constexpr std::string_view loose = "Mirror", aloft = "Aloft", walls = "Walls";

class HookBoard : public BaseController {
 protected:
  Node heap_ = Child("Heap");
  Ref<KeychainDragScript> hand_;
  Event<Node> hung_;
  Node startHook_;  // the hook from which the held object was taken; empty if it came from the heap

  virtual void Take(Ref<Body>) = 0;
  virtual Node HookFor(Ref<Body>) const = 0;  // the hook on which the object was dropped; empty: it falls
  virtual Sequence Hang(Ref<Body>, Node hook) = 0;
  virtual bool IsInOrder() const = 0;
  virtual std::vector<Node> Misplaced() const = 0;  // the objects on wrong hooks, for a hint once all hang

  Sequence HangAll(Ref<KeychainDragScript> hand) {
    hand_ = hand;
    SetUp();
    object.Add<MistakeHint>()->whatIsWrong = [this] {
      return heap_.ChildCount() == 0 ? Misplaced() : std::vector<Node>();
    };
    do co_await hung_.Next();
    while (hand_->Held() || !IsInOrder());
    hand_->Unload();
  }

  virtual void Fall(Ref<Body> node) {
    node.SetParent(heap_);
    node.SetObjectLayer(loose);
    node->SetType(BodyType::Dynamic);
    node->SetGravityScale(1);
  }

 private:
  void SetUp() {
    for (std::string_view other : {loose, aloft, walls}) IgnoreCollisions(aloft, other);
    heap_.SetObjectLayer(loose);
    hand_->stopsMoves = true;
    hand_->SetTouchDownAndTouchUpCallback({this, &HookBoard::Picked}, {this, &HookBoard::Dropped});
    hand_->Init();
  }

  void Picked(Node node) {
    Vibration::VibratePeek();
    PlaySound("roll_paper");
    node.SetObjectLayer(aloft);
    Ref<Body> body = node.Get<Body>();
    body->SetType(BodyType::Dynamic);
    body->Freeze({.turn = true});
    body->SetGravityScale(0);
    node.RotateTo(Vec(), 0.15s);
    startHook_ = node.Parent() == heap_ ? Node() : node.Parent();
    node.SetParent(heap_);
    Take(body);
  }

  // Hangs `node` on the hook where it was dropped, or lets it fall. If another object hangs there, the two swap hooks;
  // if `node` came from the heap, the other object falls. After a tap, a hanging object stays on its hook. The
  // rotation that Picked began must end before HookFor checks the position.
  void Dropped(Node node) {
    node.StopTweens();
    node.SetAngles(Vec());
    const Node hook = startHook_ && hand_->HasHardlyMoved() ? startHook_ : HookFor(node.Get<Body>());
    if (!hook) return Fall(node.Get<Body>());
    if (hook.ChildCount() > 0) {
      const Ref<Body> other = hook.Child(0).Get<Body>();
      if (startHook_) HangUp(other, startHook_);
      else Fall(other);
    }
    HangUp(node.Get<Body>(), hook);
  }

  void HangUp(Ref<Body> node, Node hook) {
    node.SetParent(hook);
    node->SetType(BodyType::Kinematic);
    node->SetVelocity(Vec());
    Run(Hang(node, hook));
  }
};

// ---- Keychains: a row of cats and a row of dogs, both from small to large, or both from large to small

// The keychain's node is its ring. The charm is a child, which hangs on the ring by a hinge.
struct KeychainSortingController : HookBoard {
  const std::vector<Node> catHooks_ = Child("CatHooks").Children(), dogHooks_ = Child("DogHooks").Children();
  int looseOrder_ = 1100, hungOrder_ = 1;

  Sequence Play() override {
    for (Node keychain : heap_.Children()) {
      Draw(keychain, Layer::Default, looseOrder_);
      Ref<Hinge> hinge = Charm(keychain).Add<Hinge>();
      hinge->Connect(keychain.Get<Body>());
      hinge->SetLimits(-45, 45);  // keeps the charm from swinging over the top
    }
    Ref<KeychainDragScript> hand = object.Add<KeychainDragScript>();
    hand->choose = [](Node hit, const Finger&) { return hit.Get<Hinge>() ? hit.Parent() : hit; };
    hand->onMove = [](Node keychain) { Charm(keychain)->SetGravityScale(2); };
    co_await HangAll(hand);
    co_await FinishAfter(0.1s);
  }

  static Ref<Body> Charm(Node keychain) { return keychain.Child(0).Get<Body>(); }

  static void Draw(Node keychain, Layer layer, int& nextOrder) {
    keychain.SetLayer(layer);
    keychain.SetOrder(nextOrder++);
  }

  void Take(Ref<Body> keychain) override {
    Charm(keychain)->SetGravityScale(0);
    Draw(keychain, Layer::Top, looseOrder_);
  }

  void Fall(Ref<Body> keychain) override {
    LieAboveTheHung(keychain);
    HookBoard::Fall(keychain);  // the ring's rotation stays frozen
  }

  void LieAboveTheHung(Ref<Body> keychain) {
    Draw(keychain, Layer::Default, looseOrder_);
    Charm(keychain)->SetGravityScale(2);
  }

  Node HookFor(Ref<Body> keychain) const override {
    constexpr float reach = 1.7;
    const Node hook = hand_->FindWhereLetGo(keychain, [=, this] { return HookNear(keychain.Position(), reach); });
    // A keychain from the heap replaces a hanging one only if the keychain itself was near the hook. A finger near the
    // hook isn't enough.
    const bool isThere = hook && Length(hook.Position() - hand_->Aim()) < reach;
    return isThere || startHook_ || (hook && hook.ChildCount() == 0) ? hook : Node();
  }

  Sequence Hang(Ref<Body> keychain, Node) override {
    LieAboveTheHung(keychain);
    PlaySound("place_5");
    co_await keychain.LocalMoveTo(Vec(), 0.35s);
    Draw(keychain, Layer::Default, hungOrder_);
    if (std::ranges::count(Misplaced(), keychain) > 0) ShakeSoftly(keychain);
    hung_.Tell(keychain);
  }

  // The nearest hook within reach. Any hook takes any keychain.
  Node HookNear(Vec place, float reach) const {
    auto way = [=](Node hook) { return Length(hook.Position() - place); };
    const Node cats = std::ranges::min(catHooks_, {}, way), dogs = std::ranges::min(dogHooks_, {}, way);
    const Node nearest = way(cats) < way(dogs) ? cats : dogs;
    return way(nearest) < reach ? nearest : Node();
  }

  enum Way { Grow, Shrink };
  bool IsInOrder() const override { return DoBothRows(Grow) || DoBothRows(Shrink); }

  bool DoBothRows(Way way) const { return heap_.ChildCount() == 0 && OutOfLine(way).empty(); }

  // Returns the keychains on wrong hooks. `way` says whether both rows have to grow or to shrink from left to right.
  std::vector<Node> OutOfLine(Way way) const {
    std::vector<Node> wrong;
    auto look = [&](Node hook, const std::string& name) {
      for (Node keychain : hook.Children())
        if (keychain.Name() != name) wrong.push_back(keychain);
    };
    for (size_t i = 0; i < catHooks_.size(); i++) {
      std::string size = std::to_string(way == Grow ? i + 1 : catHooks_.size() - i);
      look(catHooks_[i], "cat" + size);
      look(dogHooks_[i], "dog" + size);
    }
    return wrong;
  }

  // Rows may grow or shrink: chooses the direction with fewer keychains on wrong hooks.
  std::vector<Node> Misplaced() const override {
    return std::min(OutOfLine(Grow), OutOfLine(Shrink), [](auto& a, auto& b) { return a.size() < b.size(); });
  }
};
COMPONENT(KeychainSortingController);

// ---- Kitchenware: some hooks are reserved for certain utensils, and no utensil may overlap its neighbour

// Plays a knock when a utensil hits the ground, and not again before it has left the ground.
struct KitchenWareCollisionDetector : Component {
  bool canPlaySound_ = true;

  void WhenMet(Ref<Collider> other) override {
    if (other.Tag() == "Ground" && std::exchange(canPlaySound_, false)) PlaySound("wood_move");
  }
  void WhenParted(Ref<Collider> other) override { canPlaySound_ |= other.Tag() == "Ground"; }
};
COMPONENT(KitchenWareCollisionDetector);

struct KitchenWareController : HookBoard {
  static constexpr float reach = 1.3;  // a utensil dropped this near to a hook is hung on it
  // Indices of the hooks whose names contain the name of the utensil that belongs there
  static constexpr int reservedHooks[] = {0, 2, 6, 7};
  const std::vector<Node> hooks_ = Child("Hooks").Children();
  int order_ = 3;

  Sequence Play() override {
    co_await HangAll(object.Add<KitchenWareDragScript>().Get<KeychainDragScript>());
    co_await FinishAfter(0.3s);
  }

  void Take(Ref<Body> utensil) override { utensil.SetOrder(1000 + order_++); }

  void Fall(Ref<Body> utensil) override {
    utensil.SetOrder(order_);
    utensil->Freeze({});
    HookBoard::Fall(utensil);
  }

  Node HookFor(Ref<Body> utensil) const override {
    return hand_->FindWhereLetGo(utensil, [=, this] { return FreeHookNear(utensil.Position()); });
  }

  Sequence Hang(Ref<Body> utensil, Node) override {
    co_await utensil.LocalMoveTo(Vec(), 0.2s);
    PlaySound("place_5");
    utensil.SetOrder(order_);
    Swing(utensil.Child(0));
    hung_.Tell(utensil);
  }

  Node FreeHookNear(Vec place) const {
    auto way = [=](Node hook) { return hook.ChildCount() == 0 ? Length(hook.Position() - place) : INFINITY; };
    Node nearest = std::ranges::min(hooks_, {}, way);
    return way(nearest) < reach ? nearest : Node();
  }

  // Only the drawing swings. The collider is still, so that Misplaced can check at once whether utensils overlap.
  void Swing(Node picture) {
    picture.StopTweens();
    Change(this, 1.f, 0.f, 1.2s,
           [picture](float left) {
             picture.SetLocalAngles({.z = 6 * left * std::sin(left * 4 * std::numbers::pi_v<float>)});
           })
        .Eased(Ease::Linear)
        .OwnedBy(picture);
  }

  bool IsInOrder() const override { return heap_.ChildCount() == 0 && Misplaced().empty(); }

  std::vector<Node> Misplaced() const override {
    std::vector<Node> wrong;
    for (int i : reservedHooks)
      if (Node utensil = hooks_[i].Child(0); !hooks_[i].NameContains(utensil.Name())) wrong.push_back(utensil.Child(0));
    for (size_t i = 0; i + 1 < hooks_.size(); i++)
      for (Node touched : CollidersTouching(hooks_[i].Child(0).Get<Collider>()))
        if (touched.Parent() == hooks_[i + 1]) wrong.push_back(touched.Child(0));
    return wrong;
  }
};
COMPONENT(KitchenWareController);

}  // namespace
