// The buttons that all vase levels show: one to skip the level, and one for the album of repaired vases.
#ifndef PUZZLES_SMALL_VASE_BUTTONS_H
#define PUZZLES_SMALL_VASE_BUTTONS_H

#include "ui/InGameView/in_game_view.h"

inline void ShowVaseButtons() {
  Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView");
  if (!view) return;
  view->ShowSkipLevelBtn(true, true);
  view->ShowAlbumButton(InGameView::E_AlbumType::Vase);
}

#endif
