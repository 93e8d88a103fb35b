// More loaders for packaged resources: raw bytes, sounds, and loading with a handle or a callback.
#ifndef STOCK_FOUNDATION_LOADING_H
#define STOCK_FOUNDATION_LOADING_H

#include "engine/run/posted.h"
#include "engine/sound.h"
#include "foundation/res_manager.h"

namespace ResManager {

// Without a type, returns the file's bytes
template <class T = std::vector<std::uint8_t>> T Load(std::string_view path);
template <> std::vector<std::uint8_t> Load(std::string_view path);
template <> SoundClip Load(std::string_view path);

using Handle = std::string;  // path of the loaded resource, for unloading it
template <class T> T Load(std::string path, Handle& handle) { return Load<T>(handle = std::move(path)); }
inline void UnloadHanler(const Handle& handle) {
  if (!handle.empty()) Unload(handle);
}

// LoadSync calls back at once, but only if the resource exists; LoadAsync calls back in the next frame, in any case.
template <class T> void LoadSync(std::string path, Callback<Handle, T> callback) {
  if (IsExist(path)) callback(path, Load<T>(path));
}
template <class T> void LoadAsync(std::string path, Callback<Handle, T> callback) {
  Post([=] { callback(path, Load<T>(path)); });
}

void OnLowMemory();  // frees unused scenes and toy models, and logs an error

}  // namespace ResManager

#endif
