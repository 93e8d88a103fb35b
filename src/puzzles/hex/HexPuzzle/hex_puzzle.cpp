// The cat has tangled the wool. The player turns and exchanges hexagons until each thread runs from ball to ball.
#include "data/engine_setting.h"
#include "game/game_config.h"
#include "game/level.h"
#include "puzzles/hex/base_game.h"
#include "puzzles/hex/levels.h"
#include "ui/InGameView/in_game_view.h"

namespace QZCommon {
namespace {

constexpr Coordinate guideCell = {3, 4};
constexpr char guideKey[] = "ShowHexPuzzleGuide_0";
constexpr int looks = 1;  // the cat's track for that

struct HexPuzzleController : BaseController {
  const int level_ = std::clamp<int>(FromScene("currentLevel", 1), 1, std::size(hexLevels));
  Ref<BaseGame> game_ = Child("Board");
  Ref<Puppet> cat_ = Child("Cat"), figure_;  // what the threads draw
  Node background_ = Child("Bg");
  BaseGame::Templates templates_ = {Child("Tile"), Child("Endpoint"), Child("Hollow")};

  Sequence Play() override {
    const HexLevel& level = hexLevels[level_ - 1];
    Furnish(level);
    if (!StartGame(level)) co_return;
    if (level_ == 1 && !EngineSetting::Has(guideKey)) ShowGuide();
    game_->SetOperationCallback([](BaseGame::OperationType, Coordinate) { CloseGuide(); });
    game_->SetJoinedCallback({this, [this] { cat_->PlayOver(looks, "looks"); }});
    game_->SetCompletedCallback({this, [this] { Run(FinishAfter(WakeFigure())); }});
    if (auto overlay = ViewController::GetView<InGameView>("InGameView"))
      overlay->ShowHintBtnNoSaved({this, &HexPuzzleController::GiveHint}, false);
  }

  void Furnish(const HexLevel& level) {
    const Node room = background_.CreateFrom("HexPuzzle_" + std::to_string(level_));
    figure_ = room.Child("Figure").Get<Puppet>();
    figure_->OnEvent({this, [](const std::string& sound) { PlaySound(SoundName::Named(sound)); }});
    cat_.SetParentLocally(room.Child(level.scene));
    cat_->Play(level.catAnimation, Looping);
    cat_->OnEnd({this, [this](const std::string& clip) {
                   if (clip == "looks") cat_->Clear(looks);
                 }});
  }

  bool StartGame(const HexLevel& level) {
    auto board = GameController::LoadLocalDatasSync<LevelConfigData>("HexPuzzle/" + level.file);
    auto colors = GameController::LoadLocalDatasSync<ColorConfigData>("Config/ColorConfig");
    if (!board || !colors) return false;
    game_->StartGame(templates_, *board, *colors);
    game_->OpenDefault(level.presets);
    game_->ShowExchange();
    return true;
  }

  void ShowGuide() {
    game_->HighlightItems({guideCell});
    ViewController::ShowView(GameConfig::UI::HEXPUZZLE_GUIDE_VIEW, false, {0, std::vector{game_->PixelsOf(guideCell)}});
    EngineSetting::SetInt(guideKey, 1);
    EngineSetting::Save();
  }

  static void CloseGuide() { ViewController::CloseView(GameConfig::UI::HEXPUZZLE_GUIDE_VIEW); }

  void GiveHint() {
    CloseGuide();  // its tile may be the one that is given away
    game_->Tips(game_->Rules().TipSize());
  }

  // It has the threads in it: they are what the player has made. The cat goes to it, or it comes to the cat.
  Sequence WakeFigure() {
    game_->Rejoice();
    game_.SetParentLocally(figure_.Child("Threads"));
    figure_.SetOrder(1);
    if (Node seat = figure_.Child("Seat")) cat_.SetParent(seat);
    cat_->Play(hexLevels[level_ - 1].atTheEnd);
    co_await figure_->Play("wakes");
    figure_->PlayOver(1, "lives", Looping);
  }
  void Release() override { game_->ExitGame(); }
};
COMPONENT(HexPuzzleController);

}  // namespace
}  // namespace QZCommon
