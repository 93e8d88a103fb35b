// Socks hang in mismatched pairs. A sock dropped on another pair swaps with the sock on the same side there, until
// every sock hangs beside its partner.
#include "engine/random.h"
#include "levels/sorting/place_dropped_on.h"
#include "levels/sorting/sorting_pickers.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/mistake_hint.h"

namespace {

constexpr Seconds longestTap = 0.25s;
constexpr int hanging = 1, inTheAir = 5;  // draw orders; the pegs are drawn in between

// Lets a hanging sock sway, each at its own speed and after its own delay.
struct SocksAnimation : Component {
  Timeline sway_{this};

  void BeforeFirstFrame() override {
    const float rest = object.LocalAngles().z;
    const Seconds step(Random::Float(0.45, 0.55));
    std::vector<float> swings{Random::Float(1.5, 2.5), Random::Float(-2.5, -1.5)};
    Random::Shuffle(swings);
    for (float swing : swings) {
      sway_.Append(object.LocalRotateTo({.z = rest + swing}, step, Ease::OutSine));
      sway_.Append(object.LocalRotateTo({.z = rest}, step, Ease::InQuad));
    }
    sway_.Delay(Seconds(Random::Float(0.1, 3))).Repeat(Looping);
  }

  void StopAnimation() { sway_.Stop(); }
  void WhenDestroyed() override { StopAnimation(), object.StopTweens(); }
};
COMPONENT(SocksAnimation);

// The children of a clamp are its peg and a pair of socks. A right sock has its partner's name plus "_1".
struct SocksSortController : BaseController {
  Node clamps_ = Child("Clamps");
  Ref<SocksSortDragScript> hand_ = object.Add<SocksSortDragScript>();
  std::vector<Node> left_, right_;  // socks with the same index hang side by side
  Event<Node> settled_;
  Seconds takenAt_ = 0s;
  Node chosen_;  // the sock chosen by a first tap
  Lasting sparks_;

  Sequence Play() override {
    for (Node clamp : clamps_.Children()) clamp.Child(0).SetOrder(hanging + 1);
    for (Node sock : clamps_.All<Collider>()) {
      SideOf(sock).push_back(sock);
      sock.SetOrder(hanging);
    }
    ShuffleRightSocks();
    hand_->stopsMoves = true;
    hand_->order = inTheAir;
    hand_->onTake = {this, [this](Node) { takenAt_ = GameTime(); }};
    hand_->onDrop = {this, &SocksSortController::CheckSockPosition};
    hand_->Init();
    object.Add<MistakeHint>()->whatIsWrong = [this] { return LastOddSocks(); };
    // Checks the pairs whenever a sock has settled. The level isn't won while the player holds a sock.
    do co_await settled_.Next();
    while (hand_->Held() || !AreAllPaired());
    hand_->Unload();
    co_await FinishAfter(0.25s);
  }

  void WhenDestroyed() override { SoundMgr::PlayBGM(); }

  std::vector<Node>& SideOf(Node sock) { return sock.NameContains("_1") ? right_ : left_; }

  // Swaps each right sock with a random later one, so that none stays in its place.
  void ShuffleRightSocks() {
    const int count = int(right_.size());
    for (int i = 0; i + 1 < count; i++) Exchange(right_[i], right_[Random::Int(i + 1, count)]);
    for (Node sock : right_) sock.SetLocalPosition(Vec());
  }

  static void Exchange(Node& one, Node& other) {
    Node clamp = one.Parent();
    one.SetParent(other.Parent());
    other.SetParent(clamp);
    std::swap(one, other);
  }

  void CheckSockPosition(Node sock) {
    const Node there = SideOf(sock)[PairUnder(sock)];
    if (there != sock) return ChangePlaces(sock, there);
    Run(Settle(sock));
    if (hand_->WasTapped() && GameTime() - takenAt_ <= longestTap) Choose(sock);
  }

  void ChangePlaces(Node sock, Node other) {
    std::vector<Node>& side = SideOf(sock);
    Exchange(*std::ranges::find(side, sock), *std::ranges::find(side, other));
    chosen_ = Node();
    sparks_.Stop();
    Run(Settle(sock));
    Run(Settle(other));
    PlaySound("sticker_1");
  }

  // Two taps do the same as a drag: the first chooses a sock, the second the pair to which it goes.
  void Choose(Node sock) {
    if (chosen_) {
      const Node there = SideOf(chosen_)[PlaceOnLine(sock)];
      if (there != chosen_) return ChangePlaces(chosen_, there);
    }
    const bool isAgain = chosen_ == sock;
    chosen_ = isAgain ? Node() : sock;
    sparks_ = isAgain ? Lasting() : Beckon(sock);
  }

  size_t PlaceOnLine(Node sock) {
    const std::vector<Node>& side = SideOf(sock);
    return size_t(std::ranges::find(side, sock) - side.begin());
  }

  // Returns the index of the pair on which the sock was dropped, or of its own pair if it was dropped beside all pairs.
  size_t PairUnder(Node sock) {
    std::vector<Rect> places;
    for (const std::vector<Node>* side : {&left_, &right_})
      for (Node other : *side) {
        // A sock that is still moving counts as hanging on its peg.
        const Vec way = other.Parent().Position() - other.Position();
        const Rect now = other.Bounds();
        places.push_back({now.x + way.x, now.y + way.y, now.width, now.height});
      }
    const std::optional<size_t> place = PlaceDroppedOn(places, sock, hand_.Get<Picker>());
    return place ? *place % left_.size() : PlaceOnLine(sock);
  }

  Sequence Settle(Node sock) {
    sock.StopTweens();
    sock.SetOrder(inTheAir);
    sock.LocalRotateTo(Vec(), 0.25s);
    co_await sock.LocalMoveTo(Vec(), 0.25s);
    sock.SetOrder(hanging);
    settled_.Tell(sock);
  }

  // The mismatched socks, once at least half of the pairs match: then it is hard to see what is still wrong.
  std::vector<Node> LastOddSocks() const {
    std::vector<Node> odd;
    for (size_t i = 0; i < left_.size(); i++)
      if (!IsPair(left_[i], right_[i])) odd.insert(odd.end(), {left_[i], right_[i]});
    return odd.size() <= left_.size() ? odd : std::vector<Node>();
  }

  static bool IsPair(Node left, Node right) { return right.NameContains(left.Name()); }
  bool AreAllPaired() const { return std::ranges::equal(left_, right_, IsPair); }
};
COMPONENT(SocksSortController);

// Each sock has a holder of its own, in the order left, right, left, right.
struct SocksSortController3 : SocksSortController {};
COMPONENT(SocksSortController3);

}  // namespace
