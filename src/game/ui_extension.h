// What the game opens over all screens: a word in passing, a curtain while the scene behind it changes.
#ifndef GAME_UI_EXTENSION_H
#define GAME_UI_EXTENSION_H

#include "engine/engine.h"

namespace QZCommon {

struct ToastParams {
  std::string Msg;
  Seconds Time{2};
};

namespace UIExtension {

// UIExtension::OpenToast({.Msg = Translate("Video not available")});
void OpenToast(ToastParams);

// The screen is covered, `middle` changes what is behind, and it opens again. Nobody can touch anything meanwhile.
void TransitionsBlack(Callback<> middle = {}, Callback<> completed = {});

}  // namespace UIExtension

}  // namespace QZCommon
#endif
