// Hexagon puzzle: the cat has tangled the wool. The player turns and swaps hexagons until each thread connects two
// balls.
#include "data/engine_setting.h"
#include "game/game_config.h"
#include "game/level.h"
#include "puzzles/hex/base_game.h"
#include "puzzles/hex/levels.h"
#include "ui/InGameView/in_game_view.h"

namespace QZCommon {
namespace {

// The guide highlights the tile that lies in this cell once the board has been scrambled, and its
// view is placed at the same cell.
constexpr Coordinate guideCell = {3, 4};
constexpr char guideKey[] = "ShowHexPuzzleGuide_0";

struct HexPuzzleController : BaseController {
  // Levels count from 1 and are limited to the table, so level_ - 1 is a valid index in Play(): a
  // scene value of 0 becomes 1 and reads entry 0.
  const int level_ = std::clamp<int>(FromScene("currentLevel", 1), 1, std::size(hexLevels));
  Ref<BaseGame> game_ = Child("Board");
  Ref<Puppet> cat_ = Child("Cat");
  Node background_ = Child("Bg");
  BaseGame::Templates templates_ = {Child("Tile"), Child("Endpoint"), Child("Hollow")};

  Sequence Play() override {
    const HexLevel& level = hexLevels[level_ - 1];
    Furnish(level);
    // If a data file can't be loaded, the sequence ends here, before any callback is set. The
    // scenery already stands.
    if (!StartGame(level)) co_return;
    // This has to follow StartGame(), because the guide highlights a tile and asks the board for
    // its position.
    if (level_ == 1 && !EngineSetting::Has(guideKey)) ShowGuide();
    game_->SetOperationCallback([](BaseGame::OperationType, Coordinate) { CloseGuide(); });
    game_->SetCompletedCallback({this, [this] { Run(FinishAfter(0s)); }});
    if (auto overlay = ViewController::GetView<InGameView>("InGameView"))
      overlay->ShowHintBtnNoSaved({this, &HexPuzzleController::GiveHint}, false);
  }

  void Furnish(const HexLevel& level) {
    cat_.SetParentLocally(background_.CreateFrom("HexPuzzle_" + std::to_string(level_)).Child(level.scene));
    cat_->Play(level.catAnimation, Looping);
  }

  bool StartGame(const HexLevel& level) {
    auto board = GameController::LoadLocalDatasSync<LevelConfigData>("HexPuzzle/" + level.file);
    auto colors = GameController::LoadLocalDatasSync<ColorConfigData>("Config/ColorConfig");
    if (!board || !colors) return false;
    game_->StartGame(templates_, *board, *colors);
    // This must come after StartGame(), which scrambles all tiles that aren't locked. It sets the
    // tiles in the preset cells upright and fixes them.
    game_->OpenDefault(level.presets);
    return true;
  }

  void ShowGuide() {
    game_->HighlightItems({guideCell});
    ViewController::ShowView(GameConfig::UI::HEXPUZZLE_GUIDE_VIEW, false, {0, std::vector{game_->PixelsOf(guideCell)}});
    // The key is saved as soon as the guide appears, so the guide doesn't return even if the
    // player leaves without a move.
    EngineSetting::SetInt(guideKey, 1);
    EngineSetting::Save();
  }

  static void CloseGuide() { ViewController::CloseView(GameConfig::UI::HEXPUZZLE_GUIDE_VIEW); }

  void GiveHint() {
    CloseGuide();  // the hint may fix the tile that the guide shows
    // TipSize() gives 1 to 3, depending on the number of tiles and on chance.
    game_->Tips(game_->Rules().TipSize());
  }

  void Release() override { game_->ExitGame(); }
};
COMPONENT(HexPuzzleController);

}  // namespace
}  // namespace QZCommon
