// More ways to load what was packed with the game: as bytes or a sound, with a handle, or for whoever would be called.
#ifndef STOCK_FOUNDATION_LOADING_H
#define STOCK_FOUNDATION_LOADING_H

#include "engine/run/posted.h"
#include "engine/sound.h"
#include "foundation/res_manager.h"

namespace ResManager {

template <class T = std::vector<std::uint8_t>> T Load(std::string_view path);  // Load(path) gives the file as it is
template <> std::vector<std::uint8_t> Load(std::string_view path);
template <> SoundClip Load(std::string_view path);

using Handle = std::string;  // names what was loaded
template <class T> T Load(std::string path, Handle& handle) { return Load<T>(handle = std::move(path)); }
inline void UnloadHanler(const Handle& handle) {
  if (!handle.empty()) Unload(handle);
}

// At once and only if it exists, or in the next frame and in any case.
template <class T> void LoadSync(std::string path, Callback<Handle, T> callback) {
  if (IsExist(path)) callback(path, Load<T>(path));
}
template <class T> void LoadAsync(std::string path, Callback<Handle, T> callback) {
  Post([=] { callback(path, Load<T>(path)); });
}

void OnLowMemory();  // forgets all that nobody shows

}  // namespace ResManager

#endif
