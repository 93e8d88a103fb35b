// The screen of a level in the jigsaw category: the back button, the title, and the tray.
#ifndef PUZZLES_JIGSAW_JIGSAW_VIEW_H
#define PUZZLES_JIGSAW_JIGSAW_VIEW_H

#include "game/view.h"
#include "puzzles/jigsaw/exchange_scroll.h"

namespace Jigsaw {

class JigsawView : public View {
 public:
  void Show() override;

  void SetBannerColor(Color color) { felt_.SetColor(color); }
  void SetSkipLevelBtnCallback(Callback<> callback) { skip_->OnClick(std::move(callback)); }

  void UpdateItems(Ref<JigsawGame>);  // fills the tray
  bool ShowUIPiece(Ref<PieceItem> piece, const Finger& finger) { return scroll_->ShowItem(piece, finger); }
  Ref<NormalViewPieceItem> FirstEdgeCell() const;

  // Pieces stay between these heights, in the board's world space.
  float GetTop() const { return OnBoard(topRect_.Position()).y; }
  float GetBottom() const { return OnBoard(bottomRect_.Position()).y; }

 private:
  void AdjustForBanner(bool isActive);

  Ref<Button> back_ = Child("Back"), skip_ = Child("Skip");
  Ref<Text> title_ = Child("Title");
  Node topSafe_ = Child("TopSafe"), topRect_ = Child("TopRect"), bottomRect_ = Child("BottomRect");
  Node tray_ = Child("Tray"), felt_ = Child("Felt");
  Ref<ExchangeScroll> scroll_ = Child("Scroller");
  const float trayHome_ = tray_.LocalPosition().y;
};

}  // namespace Jigsaw
#endif
