// What the overlay offers while any vase is mended: to skip it, and the album of those that are whole.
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
