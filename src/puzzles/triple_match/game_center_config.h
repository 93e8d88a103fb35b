// How toys grow and shrink, as content/tables/GameCenterConfig.json says.
#ifndef PUZZLES_TRIPLE_MATCH_GAME_CENTER_CONFIG_H
#define PUZZLES_TRIPLE_MATCH_GAME_CENTER_CONFIG_H

#include "engine/store/record.h"
#include "foundation/res_manager.h"

namespace TripleMatch {

// A record that is read once, from the file that it names
template <class T> struct GlobalConfig {
  static const T* Instance() {  // null while there is no such file
    static std::optional<T> instance;
    if (T read; !instance && FromJson(ResManager::Load<Json>(T::file), read)) instance = read;
    return instance ? &*instance : nullptr;
  }
};

struct ScaleData {
  float rate = 1;
  Seconds duration{};
  Ease ease{};
  RECORD(rate, duration, ease)
};

struct GameCenterConfig : GlobalConfig<GameCenterConfig> {
  static constexpr char file[] = "GameCenterConfig.json";
  ScaleData magnificationScaleData;  // under the finger
  ScaleData reduceScaleData;         // in its slot, and when it vanishes
  ScaleData moveScaleData, mergeScaleData;
  std::string RaycastlLayer;
  RECORD(RaycastlLayer, magnificationScaleData, reduceScaleData, moveScaleData, mergeScaleData)
};

}  // namespace TripleMatch
#endif
