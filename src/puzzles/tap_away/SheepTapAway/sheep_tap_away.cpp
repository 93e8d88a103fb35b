// Sheep stand in a pen at dusk. One that is tapped trots off and jumps the fence, unless another is in its way, and a
// stroke takes along those that look the same way. The dog sleeps, until only a few are left for him.
#include "engine/store/enum_names.h"
#include "puzzles/tap_away/runner.h"
#include "services/vibration.h"

namespace TapAway {
namespace {

constexpr float horizon = 7;  // who runs beyond it, rides on a cloud

struct SheepTapItem : Runner {
  Ref<Puppet> puppet_ = Child("Figure");
  Node shadow_ = Child("Shadow"), cloud_ = Child("Cloud");
  Sequence squash_;
  Tween shake_;
  Rect pen_;  // the middles of its cells, and a little more
  bool hasJumped_ = false;

  SheepTapItem() : Runner(20) {}

  void StandOn(Board& board, Cell cell) override {
    Runner::StandOn(board, cell);
    puppet_->SetSkin(NameOf(GetDirection()));
    object.SetOrder(10 + cell.y);
    puppet_->Play("stands", Looping);
    puppet_->GoTo(Seconds((cell.x * 3 + cell.y * 7) % 10 * 0.45f));  // or all would blink at once
  }

  void Trot() {
    PlaySound("sheep", 1, true);
    if (!hasJumped_) puppet_->Play("trots", Looping);
    TryMove();
  }

  void AfterMoves(Seconds) override {
    if (!CanMove()) return;
    object.SetOrder(std::max(1, 10 + cell_.y));
    if (object.Position().y > horizon) shadow_.Hide(), cloud_.Show();
    if (!pen_.Contains(object.LocalPosition()) && !std::exchange(hasJumped_, true)) puppet_->Play("jumps");
  }

  void Bump() override {
    PlaySound("error");
    Vibration::VibratePeek();
    shake_.Stop();
    shake_ = Shake(MainCamera(), 0.05f, 0.2s).EndWith(object);
    puppet_->Play("stands", Looping);
    puppet_->PlayOver(1, "startles");
    squash_.Stop();
    object.StopMoving();
    squash_ = Squash();
  }

  Sequence Squash() {
    auto length = [this](float share) { return WayOf(GetDirection()).x == 0 ? Axes{.y = share} : Axes{.x = share}; };
    co_await object.ScaleTo(length(0.8f), 0.1s).From(1.f);
    co_await object.ScaleTo(length(1.1f), 0.08s);
    co_await object.ScaleTo(length(1), 0.05s);
  }
};
COMPONENT(SheepTapItem);

struct SheepTapManager : BaseController {
  Node flock_ = Child("Flock"), sheep_ = Child("Sheep");
  const std::vector<std::string> rows_ = FromScene("pen");
  Board pen_ = Board::FromRows(rows_);
  Ref<Strokes> strokes_ = flock_.Add<Strokes>();
  Ref<LastOnes> lastOnes_ = flock_.Add<LastOnes>();
  Ref<Puppet> dog_ = Child("Dog"), shepherd_ = Child("Shepherd");
  Sequence herding_, running_;

  Sequence Play() override {
    const Vec last = PlaceOf({int(rows_[0].size()) - 1, int(rows_.size()) - 1});
    for (const auto& [cell, piece] : pen_.pieces) {
      Ref<SheepTapItem> sheep = flock_.CreateCopy(sheep_).Get<SheepTapItem>();
      sheep.SetScale(1);
      sheep->StandOn(pen_, cell);
      sheep->pen_ = Rect::Around(last / 2, {last.x + 0.1f, -last.y + 0.1f});
    }
    strokes_->Teach();
    EnableTouchInput();
    co_await Until([this] { return pen_.pieces.empty(); });
    co_await FinishAfter(Praise());
  }

  void HandleFingerDown(const Finger& finger) override {
    IgnoreFinger();  // two thumbs take turns, and one comes down before the other is up
    const auto touched = Pick(finger.position);
    const Ref<Runner> sheep = First<Runner>(touched);
    strokes_->Begin(finger, sheep);
    if (!strokes_->BringRow(sheep) && sheep && sheep->CheckCanMove()) Send(sheep);
    if (First<Puppet>(touched) == dog_ && !herding_.IsRunning()) dog_->Play("stirs");
  }

  void EveryFrame(Seconds) override { strokes_->Take({this, &SheepTapManager::Send}); }

  void Send(Ref<Runner> sheep) {
    sheep.Get<SheepTapItem>()->Trot();
    if (lastOnes_->AreFew() && !herding_.IsRunning()) herding_ = Herd();
  }

  // ---- The dog

  Sequence Herd() {
    co_await dog_->Play("wakes");
    GetUp();
    PlaySound("boing");
    shepherd_->Play("leaps");
    co_await shepherd_.MoveTo(Gate(), 0.7s);
    lastOnes_->Follow({this, &SheepTapManager::Drive});
    co_await Until([this] { return pen_.pieces.empty(); });
  }

  void GetUp() { dog_.Hide(), shepherd_.Show(); }

  void Drive(Ref<Runner> sheep) {
    sheep.Get<SheepTapItem>()->Trot();
    running_.Stop();
    running_ = RunTo(PlaceIn(sheep->Where()));
  }

  Vec PlaceIn(Cell cell) const { return flock_.ToWorld(PlaceOf(cell)) - Vec(0, 0.6); }  // on the ground
  Vec Gate() const { return PlaceIn({int(rows_[0].size()) / 2, int(rows_.size()) - 1}); }

  Sequence RunTo(Vec place) {
    shepherd_->Play("runs", Looping);
    shepherd_.SetScale({.x = place.x > shepherd_.Position().x ? -1 : 1});
    co_await shepherd_.MoveTo({.x = place.x, .y = place.y}, 0.4s);
    shepherd_->Play("waits", Looping);
  }

  Sequence Praise() {
    Child("Keepsake").Get<Puppet>()->Play("wakes");
    herding_.Stop();  // the player may have been quicker
    running_.Stop();
    GetUp();
    co_await RunTo(PlaceIn({2, 5}));
    shepherd_->Play("cheers");
    co_await 1s;
    LieDown();
  }

  void LieDown() {
    dog_.SetPosition(shepherd_.Position());
    shepherd_.Hide();
    dog_.Show();
    dog_->Play("stirs");
  }
};
COMPONENT(SheepTapManager);

}  // namespace
}  // namespace TapAway
