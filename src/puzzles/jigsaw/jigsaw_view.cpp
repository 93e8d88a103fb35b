/*
 * Connects the parts of the level screen. Show() hides the tray and asks for a banner, whose state
 * then moves the tray through AdjustForBanner(). The tray stays hidden until UpdateItems() has
 * filled it.
 */
#include "puzzles/jigsaw/jigsaw_view.h"

#include "engine/random.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "puzzles/jigsaw/jigsaw_games.h"

namespace Jigsaw {

constexpr float belowNotch = 40, aboveBanner = 171;

void JigsawView::Show() {
  if (Global::IS_IPHONEX) topSafe_.SetLocalPosition(topSafe_.LocalPosition() - Vec(0, belowNotch));
  tray_.Hide();
  skip_.Hide();
  back_->OnClick(
      [] { ViewController::ShowView("GameSettingView", false, {Global::RemoteConfig().UseNewHomeView_v3}); });
  if (!GameController::IsTestGame()) title_->SetText(Translate("LEVEL _N_", GameController::CurrentLevelIndex()));
  banner_ = AdsPlayController::KeepBanner({this, &JigsawView::AdjustForBanner});
}

void JigsawView::AdjustForBanner(bool isActive) {
  // Starts from the stored home height, so repeated calls don't add up: home + 171 with a banner,
  // home without.
  tray_.SetLocalPosition({.y = trayHome_ + (isActive ? aboveBanner : 0)});
}

void JigsawView::UpdateItems(Ref<JigsawGame> game) {
  // A copy, so shuffling for the tray leaves the game's own order alone.
  Pieces pieces = game->GetPieces();
  Random::Shuffle(pieces);
  scroll_->Fill(game, pieces);
  tray_.Show();
}

Ref<NormalViewPieceItem> JigsawView::FirstEdgeCell() const {
  const std::vector<Ref<NormalViewPieceItem>> cells = scroll_.All<NormalViewPieceItem>();
  return *std::ranges::find_if(cells, [](auto cell) { return cell->GetBindItem()->IsEdge(); });
}
COMPONENT(JigsawView);

}  // namespace Jigsaw
