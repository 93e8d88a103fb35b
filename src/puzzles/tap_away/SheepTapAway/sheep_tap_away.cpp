// Sheep stand in a pen at dusk. A tapped sheep trots off and jumps over the fence, unless another one is in its way.
#include "engine/store/enum_names.h"
#include "levels/toolkit/touch/waiting_taps.h"
#include "puzzles/tap_away/runner.h"
#include "services/vibration.h"

namespace TapAway {
namespace {

constexpr float horizon = 7;  // above this height, a sheep rides on a cloud

struct SheepTapItem : Runner {
  Ref<Puppet> puppet_ = Child("Figure");
  Node shadow_ = Child("Shadow"), cloud_ = Child("Cloud");
  Sequence squash_;
  Tween shake_;
  Rect pen_;  // the centres of all cells, plus a small margin; in local space
  bool hasJumped_ = false;

  SheepTapItem() : Runner(20) {}

  void StandOn(Board& board, Cell cell) override {
    Runner::StandOn(board, cell);
    puppet_->SetSkin(NameOf(GetDirection()));
    object.SetOrder(10 + cell.y);
    puppet_->Play("stands", Looping);
    // Different start times, or all sheep would blink at once.
    puppet_->GoTo(Seconds((cell.x * 3 + cell.y * 7) % 10 * 0.45f));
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
    object.StopTweens();
    squash_ = Squash();
  }

  Sequence Squash() {
    auto length = [this](float fraction) {
      return WayOf(GetDirection()).x == 0 ? Axes{.y = fraction} : Axes{.x = fraction};
    };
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
  WaitingTaps<Ref<SheepTapItem>> waiting_;

  Sequence Play() override {
    const Vec last = PlaceOf({int(rows_[0].size()) - 1, int(rows_.size()) - 1});
    for (const auto& [cell, piece] : pen_.pieces) {
      Ref<SheepTapItem> sheep = flock_.CreateCopy(sheep_).Get<SheepTapItem>();
      sheep.SetScale(1);
      sheep->StandOn(pen_, cell);
      sheep->pen_ = Rect::Around(last / 2, {last.x + 0.1f, -last.y + 0.1f});
    }
    EnableTouchInput();
    co_await Until([this] { return pen_.pieces.empty(); });
    co_await FinishAfter(0s);
  }

  void HandleFingerDown(const Finger& finger) override {
    IgnoreFinger();  // a second finger can tap before this one is lifted
    if (Ref<SheepTapItem> sheep = First<SheepTapItem>(CollidersAt(finger.position))) waiting_.AddOnce(sheep);
  }

  void EveryFrame(Seconds) override {
    auto isReady = [](Ref<SheepTapItem> sheep) { return !sheep || !sheep->MustWait(); };
    while (const auto sheep = waiting_.Next(isReady))
      if (*sheep && !(*sheep)->CanMove() && (*sheep)->CheckCanMove()) (*sheep)->Trot();
  }
};
COMPONENT(SheepTapManager);

}  // namespace
}  // namespace TapAway
