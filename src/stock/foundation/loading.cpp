#include "stock/foundation/loading.h"

#include "engine/assets/scene.h"

namespace ResManager {

template <> std::vector<std::uint8_t> Load(std::string_view path) {
  const std::string text = Load<std::string>(path);
  return {text.begin(), text.end()};
}

template <> SoundClip Load(std::string_view path) {
  if (IsExist(path)) return SoundClip(path);
  LogMissing(path);
  return {};
}

void OnLowMemory() {
  inside::ForgetScenes();
  LogError("内存过低! (memory is low)");
}

}  // namespace ResManager
