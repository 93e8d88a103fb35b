// A claw machine full of dolls. The player has three tries, keeps what they bring up, and has won after the third. In
// the end those who go along are seen once more.
#include "engine/random.h"
#include "levels/arcade/CatchDoll/claw.h"
#include "ui/InGameView/in_game_view.h"

namespace {

struct CatchDollController : BaseController {
  Ref<Catch::ClawController> claw_ = Child("Claw");
  Node leftBox_ = Child("LeftBox"), rightBox_ = Child("RightBox");
  Ref<Puppet> onlooker_ = Child("Onlooker");
  Ref<InGameView> inGameView_ = ViewController::GetView<InGameView>("InGameView");
  Later<bool> triesAreOver_;
  Lasting controls_;

  Sequence Play() override {
    PlaceWalls();
    ShowTries();
    Catch::EventCenter::BroadcastEvent(Catch::EventType::BubbleSpawnBegin);
    co_await triesAreOver_.Ask();
    GameController::GameWillFinishGame();
    SayGoodbye();
    Run(ShowCaughtDolls());
    KeepControls();
    const Awaitable lastFlight = After(1.4s, [] {});  // of a doll into the album
    co_await Until([] { return !ViewController::FindView(GameConfig::UI::CATCH_DOLL_ALBUM_VIEW); });
    co_await FinishAfter(lastFlight);
  }

  // They belong to the machine. All else that lies over the level goes as soon as that is won.
  void KeepControls() {
    Node controls = inGameView_.Child("ClawControls");
    controls.SetParent(inGameView_.Parent());
    controls_ = Lasting([controls] { controls.Destroy(); });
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

  // It was a nice visit, also when the claw has just come up empty.
  void SayGoodbye() {
    onlooker_->Play("cheers");
    PlaySound("match_success");
    for (Ref<Catch::PropBubble> doll : object.All<Catch::PropBubble>())
      if (doll.IsShown()) doll.Get<Body>()->SetVelocity({.y = Random::Real(5, 9)});
  }

  Sequence ShowCaughtDolls() {
    constexpr float height = 0.4f, widest = 7.4f, apart = 2.7f;
    constexpr Seconds lastFlight = 0.7s;
    co_await lastFlight;
    const std::vector<std::string> names = claw_->caughtDolls;
    const float step = std::min(apart, widest / float(names.size()));
    float x = -step * float(names.size() - 1) / 2;
    for (const std::string& name : names) {
      Node doll = object.Create("Prize");
      doll.SetSprite(GameConfig::PATH::CATCH_DOLL_PATH + name + ".png");
      doll.SetLayer(Layer::Top);
      doll.SetPosition({x, height});
      x += step;
      PlaySound("place_ding", 1, true);
      co_await doll.ScaleTo(0.6f * step, 0.3s, Ease::OutBack).From(0.f);
      doll.LocalMoveTo({.y = 0.5}, 0.25s, Ease::OutQuad).Relative().ThereAndBack(Looping);
    }
  }

  void MarkTry(bool isCaught) {
    inGameView_->SetCatchSuccess(isCaught);
    if (isCaught) onlooker_->Play("cheers");
  }
};
COMPONENT(CatchDollController);

}  // namespace
