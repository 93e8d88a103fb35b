// The scale animations of toys, from content/tables/GameCenterConfig.json.
#ifndef PUZZLES_TRIPLE_MATCH_GAME_CENTER_CONFIG_H
#define PUZZLES_TRIPLE_MATCH_GAME_CENTER_CONFIG_H

#include "engine/store/record.h"
#include "foundation/res_manager.h"

namespace TripleMatch {

// A record that is loaded once, from the file T::file
template <class T> struct GlobalConfig {
  static const T* Instance() {  // null if the file is missing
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
  ScaleData magnificationScaleData;  // a touched toy grows
  ScaleData reduceScaleData;         // a toy is smaller in its slot, and shrinks away when it is used up
  ScaleData moveScaleData, mergeScaleData;
  std::string RaycastlLayer;
  RECORD(RaycastlLayer, magnificationScaleData, reduceScaleData, moveScaleData, mergeScaleData)
};

}  // namespace TripleMatch
#endif
