// The socks hang in odd pairs. Drag one onto another pair, and it changes places with the one of its side there, until
// each hangs beside its partner.
#include "engine/random.h"
#include "levels/sorting/let_go_on.h"
#include "levels/sorting/sorting_pickers.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/mistake_hint.h"

namespace {

constexpr Seconds longestTap = 0.25s;
constexpr int hanging = 1, inTheAir = 5;  // orders; the pegs lie between

// What hangs sways in a draught, each in its own time.
struct SocksAnimation : Component {
  Timeline sway_{this};

  void BeforeFirstFrame() override {
    const float rest = object.LocalAngles().z;
    const Seconds step(Random::Real(0.45, 0.55));
    std::vector<float> swings{Random::Real(1.5, 2.5), Random::Real(-2.5, -1.5)};
    Random::Shuffle(swings);
    for (float swing : swings) {
      sway_.Append(object.LocalRotateTo({.z = rest + swing}, step, Ease::OutSine));
      sway_.Append(object.LocalRotateTo({.z = rest}, step, Ease::InQuad));
    }
    sway_.Delay(Seconds(Random::Real(0.1, 3))).Repeat(Looping);
  }

  void StopAnimation() { sway_.Stop(); }
  void WhenDestroyed() override { StopAnimation(), object.StopTweens(); }
};
COMPONENT(SocksAnimation);

// Each clamp holds a pair, after its peg. A right sock is called like its partner, with "_1" at the end.
struct SocksSortController : BaseController {
  Node clamps_ = Child("Clamps");
  Ref<SocksSortDragScript> hand_ = object.Add<SocksSortDragScript>();
  std::vector<Node> left_, right_;  // in the order of their places
  Event<Node> settled_;
  Seconds takenAt_ = 0s;
  Node chosen_;  // by a tap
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
    do co_await settled_.Next();  // any may be the last: the player can catch one on its way
    while (hand_->Held() || !AreAllPaired());
    hand_->Unload();
    co_await FinishAfter(0.25s);
  }

  void WhenDestroyed() override { SoundMgr::PlayBGM(); }

  std::vector<Node>& SideOf(Node sock) { return sock.NameContains("_1") ? right_ : left_; }

  // Each changes places with a later one, so none stays.
  void ShuffleRightSocks() {
    const int count = int(right_.size());
    for (int i = 0; i + 1 < count; i++) Exchange(right_[i], right_[Random::Whole(i + 1, count)]);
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

  // A tap on one and another on the pair that it shall go to do as much as a drag.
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

  // It may lie on either of the two. Beside them all it keeps its place.
  size_t PairUnder(Node sock) {
    std::vector<Rect> places;
    for (const std::vector<Node>* side : {&left_, &right_})
      for (Node other : *side) {
        const Vec way = other.Parent().Position() - other.Position();  // home
        const Rect now = other.Bounds();
        places.push_back({now.x + way.x, now.y + way.y, now.width, now.height});
      }
    const std::optional<size_t> place = LetGoOn(places, sock, hand_.Get<Picker>());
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

  // It is hard to see what is missing once most are paired.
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

// Each sock has a holder of its own: left, right, left, right.
struct SocksSortController3 : SocksSortController {};
COMPONENT(SocksSortController3);

}  // namespace
