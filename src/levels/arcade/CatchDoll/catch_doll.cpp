// A claw machine full of dolls. The player has three tries, and keeps what the claw brings up. After the third try, the
// level is won.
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
    const Awaitable lastFlight = After(1.4s, [] {});  // the last doll may still be flying into the album
    co_await Until([] { return !ViewController::FindView(GameConfig::UI::CATCH_DOLL_ALBUM_VIEW); });
    co_await FinishAfter(lastFlight);
  }

  // Keeps the machine's controls visible until the level is left. Otherwise they would disappear with InGameView, their
  // parent, as soon as the level is won.
  void KeepControls() {
    Node screen = inGameView_.Parent().CreateFrom("ClawScreen");
    inGameView_.Child("ClawControls").SetParent(screen);
    controls_ = Lasting([screen] { screen.Destroy(); });
  }

  // Moves the side walls of the machine to the edges of the screen.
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
