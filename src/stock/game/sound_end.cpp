/*
 * Runs a stored callback once after the length that SoundMgr reports for an effect. One component,
 * created on the first registration, holds the callback.
 */
#include "stock/game/sound_end.h"

#include "game/sound_mgr.h"

namespace {

struct SoundEnd : Component {
  Callback<> onPlayOver_;

  SoundEnd() {
    SoundMgr::onEffect = {this, [this](Seconds length) {
                            if (onPlayOver_) Run(TellAfter(length));
                          }};
  }

  Sequence TellAfter(Seconds length) {
    co_await length;
    // Empties the member before the call, so a callback registered from inside the call is kept.
    std::exchange(onPlayOver_, nullptr)();
  }
};

}  // namespace

namespace SoundMgr {

void SetOnPlayOver(Callback<> callback) {
  static const Ref<SoundEnd> end = Scene().Create("SoundEnd").Add<SoundEnd>();
  end->onPlayOver_ = std::move(callback);
}
void ClearOnPlayOver() { SetOnPlayOver(nullptr); }

}  // namespace SoundMgr
