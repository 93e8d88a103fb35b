// Short messages (toasts), and the transition between scenes.
#ifndef GAME_UI_EXTENSION_H
#define GAME_UI_EXTENSION_H

#include "engine/engine.h"

namespace QZCommon {

struct ToastParams {
  std::string Msg;
  Seconds Time{2};
};

namespace UIExtension {

// Shows a short message: UIExtension::OpenToast({.Msg = Translate("Video not available")});
void OpenToast(ToastParams);

// Closes a coloured curtain over the screen, calls `middle` to change the scene behind it, opens the curtain, and calls
// `completed`. Touches are blocked meanwhile.
void TransitionsBlack(Callback<> middle = {}, Callback<> completed = {});

}  // namespace UIExtension

}  // namespace QZCommon
#endif
