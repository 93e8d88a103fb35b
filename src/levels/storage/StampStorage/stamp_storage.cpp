// The player puts a stamp on each letter. Then a post box comes down, and the letters have to be posted in the order of
// their numbers.
#include "engine/random.h"
#include "levels/storage/put_away_board.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "services/vibration.h"

namespace {

constexpr float descent = 9.79, descentSpeed = 2.5, hurry = 14, lowestLetter = -8;
constexpr Vec inBox{-0.05, 5.03};  // position of posted letters once the box is down

// Letters are named "Letter_3" and so on. The first child of each is the spot for its stamp, "Stamp_3".
struct StampStorage : PutAwayBoard {
  Node box_ = Child("Box");
  Ref<Puppet> snail_ = Child("Snail");
  std::vector<Ref<Item>> letters_, stamps_;
  const Vec boxGoal_ = box_.Position() - Vec(0, descent);
  bool isBoxOpen_ = false;
  int posted_ = 0;
  Vec takenFrom_;  // where the held piece was picked up, relative to the post box, which may have moved since

  StampStorage() : PutAwayBoard("Obj") {
    rightSound_ = "stamp_put";
    picker_->avoidsButtons = false;
  }

  Sequence Play() override {
    ScanItems();
    for (Ref<Item> piece : items_) Deal(piece);
    picker_->EnableTouchInput();
    co_await Until([this] { return std::ranges::all_of(stamps_, [](Ref<Item> stamp) { return stamp->isFinish; }); });
    snail_->Play("nods");
    Run(Descend());
    co_await AllInPlace();
    for (Node letter : letters_) letter.Hide();
    box_.SetSprite("StampStorage/BoxClose");
    box_.SetLayer(Layer::Top);
    co_await FinishAfter(0s);
  }

  void Deal(Ref<Item> piece) {
    piece.SetLayer(Layer::Default);
    if (IsLetter(piece)) {
      letters_.push_back(piece);
      piece.SetLocalAngles({.z = piece->initEulerAngles.z + Random::Int(-30, 30)});
      piece.LocalRotateTo(piece->initEulerAngles, 0.5s);
    } else {
      stamps_.push_back(piece);
      piece->initEulerAngles.z = Random::Int(-45, 45);
      piece.SetLocalAngles(piece->initEulerAngles);
    }
  }

  // The box comes down faster while the player holds a letter, and once the first letter is posted.
  Sequence Descend() {
    isBoxOpen_ = true;
    ShowNextLetters();
    ShakeSoftly(LetterCalled(1));
    Seconds last = GameTime();
    while (box_.Position().y > boxGoal_.y) {
      co_await NextFrame;
      const float speed = posted_ > 0 || picker_->Held() ? hurry : descentSpeed;
      const float way = speed * (GameTime() - std::exchange(last, GameTime())).count();
      MoveDown(std::min(way, box_.Position().y - boxGoal_.y));
    }
  }

  void MoveDown(float step) {
    box_.SetPosition({.y = box_.Position().y - step});
    for (Ref<Item> letter : letters_)
      if (letter != picker_->Held()) letter.SetPosition({.y = std::max(letter.Position().y - step, lowestLetter)});
  }

  // A held stamp gets its letter's rotation. Loose stamps stay in front of the letters.
  void PickUp(Ref<Item> piece) override {
    PlaySound("stamp_pick");
    takenFrom_ = piece.Position() - box_.Position();
    piece.SetLayer(Layer::Top);
    BringToFront(piece);
    for (Ref<Item> stamp : stamps_)
      if (!stamp->isTaken) BringToFront(stamp);
    piece.ScaleTo(1.05, 0.2s);
    piece.LocalRotateTo(IsLetter(piece) ? Vec() : LetterOf(piece)->initEulerAngles, 0.2s);
  }

  Ref<Item> PlaceFor(Ref<Item> piece) override {
    return (IsLetter(piece) ? MayBePosted(piece) : IsOverItsSpot(piece) && !CoverBelow(piece)) ? piece : nullptr;
  }

  bool MayBePosted(Node letter) const { return NumberOf(letter) == posted_ + 1 && IsOverBox(letter); }

  // While the box is still coming down, a letter counts as dropped on it anywhere above the box's final lower edge.
  bool IsOverBox(Node letter) const {
    const float rim = box_.Bounds().y - box_.Position().y + boxGoal_.y;
    return isBoxOpen_ && letter.Position().y > rim;
  }

  bool IsOverItsSpot(Node stamp) const { return LetterOf(stamp).Child(0).Bounds().Contains(stamp.Position()); }

  // Returns the piece that covers the stamp's letter at the position of the stamp, if there is one.
  Node CoverBelow(Node stamp) const {
    auto below = CollidersTouching(stamp.Get<Collider>(), {.triggers = false});
    auto height = [](Node piece) { return std::pair(piece.Layer(), piece.Order()); };
    if (below.size() < 2) return {};
    const Node top = std::ranges::max(below, {}, height);
    return top == LetterOf(stamp) ? Node() : top;
  }

  // A letter that is dropped on the box too early would hide the other letters there. It is sent back beside the box.
  void Missed(Ref<Item> piece) override {
    Run(LieDown(piece));
    if (!IsLetter(piece)) return MissedStamp(piece);
    if (picker_->HasHardlyMoved()) return Run(piece.MoveTo(BesideBox(box_.Position()), 0.2s));
    if (!IsOverBox(piece)) return;
    SendBack(piece, BesideBox(boxGoal_));
    ShakeSoftly(LetterCalled(posted_ + 1));
  }

  // A stamp on a covered spot would seem to stick there. It is sent back, and the piece that covers the spot shakes.
  void MissedStamp(Ref<Item> stamp) {
    if (picker_->HasHardlyMoved() || !IsOverItsSpot(stamp)) return KeepPlacesFree(stamp);
    ShakeSoftly(CoverBelow(stamp));
    SendBack(stamp, picker_->TakenFrom());
  }

  // Returns the world position where the held piece was picked up, moved along with the box to `box`, but not below
  // lowestLetter.
  Vec BesideBox(Vec box) const { return {takenFrom_.x + box.x, std::max(takenFrom_.y + box.y, lowestLetter)}; }

  // Stamps can't be left on the letters of other stamps.
  OwnPlaces PlacesFor(Ref<Item>) const override {
    OwnPlaces places;
    for (Ref<Item> stamp : stamps_) places.push_back({stamp, LetterOf(stamp).Bounds()});
    return places;
  }

  Sequence LieDown(Ref<Item> piece) {
    co_await piece.LocalRotateTo(piece->initEulerAngles, 0.2s);
    piece.SetLayer(Layer::Default);
    if (IsLetter(piece) && isBoxOpen_) ShowNextLetters();
  }

  // Letters may overlap: draws those that are posted next in front.
  void ShowNextLetters() {
    for (int number = std::ssize(letters_); number > posted_; number--)
      if (Ref<Item> letter = LetterCalled(number); letter != picker_->Held()) BringToFront(letter);
  }

  Sequence MoveToTarget(Ref<Item> piece, Ref<Item>) override {
    Vibration::VibratePeek();
    piece.Get<Collider>()->SetEnabled(false);
    Occupy(piece, piece);
    co_await (IsLetter(piece) ? Post(piece) : Stick(piece));
    // Posted letters are drawn in front of loose ones, which may lie over the box's rim.
    piece.SetLayer(IsLetter(piece) ? Layer::Mid : Layer::Default);
    piece->isFinish = true;
  }

  Sequence Stick(Node stamp) {
    Ref<Item> letter = LetterOf(stamp);
    letter.Get<Collider>()->SetEnabled(false);
    stamp.LocalRotateTo(letter->initEulerAngles, 0.25s);
    co_await stamp.MoveTo(letter.Child(0).Bounds().Centre(), 0.3s);
    stamp.SetParent(letter);
    letter.Get<Collider>()->SetEnabled(true);
  }

  // Moves the letter relative to the box, which may still be coming down.
  Sequence Post(Node letter) {
    posted_++;
    letter.LocalRotateTo({0, 0, 0}, 0.25s);
    const Vec from = letter.Position() - box_.Position();
    co_await Change(this, from, inBox - boxGoal_, 0.3s,
                    [=, this](Vec way) { letter.SetPosition(box_.Position() + way); });
  }

  static bool IsLetter(Node piece) { return piece.Name().starts_with("L"); }
  static int NumberOf(Node piece) { return std::stoi(piece.Name().substr(piece.Name().find('_') + 1)); }
  Ref<Item> LetterOf(Node stamp) const { return LetterCalled(NumberOf(stamp)); }
  Ref<Item> LetterCalled(int number) const { return *std::ranges::find(letters_, number, NumberOf); }
};
COMPONENT(StampStorage);

}  // namespace
