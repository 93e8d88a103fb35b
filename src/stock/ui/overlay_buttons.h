// More of a level's overlay by its own names.
#ifndef STOCK_UI_OVERLAY_BUTTONS_H
#define STOCK_UI_OVERLAY_BUTTONS_H

#include "ui/InGameView/in_game_view.h"

inline void ShowReplayWhiteBtn(Ref<InGameView> view, bool isShow) { view->upperReplay.Show(isShow); }  // upper row
inline void HideDotTipButton(Ref<InGameView> view) { view->tip.Hide(); }

#endif
