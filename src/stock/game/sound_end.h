// A callback for the end of a sound. Coroutines need none: co_await PlaySound("foam");
#ifndef STOCK_GAME_SOUND_END_H
#define STOCK_GAME_SOUND_END_H

#include "engine/engine.h"

namespace SoundMgr {

void SetOnPlayOver(Callback<> callback);  // called once, when the next effect has been played to its end
void ClearOnPlayOver();

}  // namespace SoundMgr

#endif
