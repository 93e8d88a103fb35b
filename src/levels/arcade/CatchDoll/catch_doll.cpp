// A claw machine full of dolls. The player has three tries, keeps what they bring up, and has won after the third.
#include "levels/arcade/CatchDoll/claw.h"
#include "ui/InGameView/in_game_view.h"

namespace {

struct CatchDollController : BaseController {
  Ref<Catch::ClawController> claw_ = Child("Claw");
  Node leftBox_ = Child("LeftBox"), rightBox_ = Child("RightBox");
  Ref<Puppet> onlooker_ = Child("Onlooker");
  Ref<InGameView> inGameView_ = ViewController::GetView<InGameView>("InGameView");
  PendingAnswer<bool> triesAreOver_;
  Lasting controls_;

  Sequence Play() override {
    PlaceWalls();
    ShowTries();
    Catch::EventCenter::BroadcastEvent(Catch::EventType::BubbleSpawnBegin);
    co_await triesAreOver_.Ask();
    GameController::GameWillFinishGame();
    KeepControls();
    const Awaitable lastFlight = After(1.4s, [] {});  // of a doll into the album
    co_await Until([] { return !ViewController::FindView(GameConfig::UI::CATCH_DOLL_ALBUM_VIEW); });
    co_await FinishAfter(lastFlight);
  }

  // The controls belong to the machine, and get an empty screen of their own: the overlay is hidden when the level is
  // won.
  void KeepControls() {
    Node screen = inGameView_.Parent().CreateFrom("ClawScreen");
    inGameView_.Child("ClawControls").SetParent(screen);
    controls_ = Lasting([screen] { screen.Destroy(); });
  }

  // The machine is as wide as the screen.
  void PlaceWalls() {
    const Rect view = MainCamera()->View();
    leftBox_.SetPosition({.x = view.x});
    rightBox_.SetPosition({.x = view.x + view.width});
  }

  void ShowTries() {
    inGameView_->ShowCatchDollUI();
    inGameView_->ShowSkipLevelBtn(true, true);
    claw_->catchNumCallback = {this, [this](int left) { inGameView_->SetCatchNum(left); }};
    claw_->isSuccessCallback = {this, &CatchDollController::MarkTry};
    claw_->runOutCatchCountCallback = {this, [this] { triesAreOver_.Give(true); }};
  }

  void MarkTry(bool isCaught) {
    inGameView_->SetCatchSuccess(isCaught);
    if (isCaught) onlooker_->Play("cheers");
  }
};
COMPONENT(CatchDollController);

}  // namespace
