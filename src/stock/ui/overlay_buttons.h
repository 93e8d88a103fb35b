// Further functions of the level overlay.
#ifndef STOCK_UI_OVERLAY_BUTTONS_H
#define STOCK_UI_OVERLAY_BUTTONS_H

#include "ui/InGameView/in_game_view.h"

// Shows or hides the replay button in the upper row
inline void ShowReplayWhiteBtn(Ref<InGameView> view, bool isShow) { view->upperReplay.Show(isShow); }
inline void HideDotTipButton(Ref<InGameView> view) { view->tip.Hide(); }

#endif
