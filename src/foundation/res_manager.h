// The one door to what was packed with the game: pictures, texts, sounds, by the path that the game knows them by.
// Whole scenes need no loading: thing.CreateFrom(path).
#ifndef FOUNDATION_RES_MANAGER_H
#define FOUNDATION_RES_MANAGER_H

#include <cstdint>

#include "engine/draw/picture.h"
#include "engine/engine.h"
#include "engine/run/posted.h"
#include "engine/sound.h"
#include "engine/store/json.h"

namespace ResManager {

using Sprite = std::shared_ptr<const inside::Sprite>;  // for Image::SetSprite

// Nothing, and an error, if there is none: an empty text, picture or list of bytes. Load(path) gives the file as it is.
template <class T = std::vector<std::uint8_t>> T Load(std::string_view path);
template <> std::string Load(std::string_view path);
template <> std::vector<std::uint8_t> Load(std::string_view path);
template <> Json Load(std::string_view path);
template <> Sprite Load(std::string_view path);
template <> draw::Picture Load(std::string_view path);  // the pixels of a sprite
template <> SoundClip Load(std::string_view path);

bool IsExist(std::string_view path);
void LogMissing(std::string_view path);

// With a handle, which names what was loaded.
using Handle = std::string;
template <class T> T Load(std::string path, Handle& handle) { return Load<T>(handle = std::move(path)); }

// The same for whoever would rather be called: at once and only if it exists, or in the next frame and in any case.
template <class T> void LoadSync(std::string path, Callback<Handle, T> callback) {
  if (IsExist(path)) callback(path, Load<T>(path));
}
template <class T> void LoadAsync(std::string path, Callback<Handle, T> callback) {
  Post([=] { callback(path, Load<T>(path)); });
}

void Unload(std::string_view path);  // what somebody still shows stays
inline void UnloadHanler(const Handle& handle) {
  if (!handle.empty()) Unload(handle);
}
void OnLowMemory();  // forgets all that nobody shows

// ---- When the game starts

// Where newer packages come from. Without any, as on a desktop, the folder beside the game is the newest.
struct Updates {
  std::function<Answer<std::int64_t>()> check;                     // how many bytes there are to load; 0: none
  std::function<Answer<bool>(Callback<float> progress)> download;  // false: it failed, or was cancelled
};
void Initialization(Updates updates = {});  // when all is ready, everybody hears "BundleUpdateFinish"
float GetProgress();                        // of that, from 0 to 1
bool IsBroken();                            // it can't get ready: the game has to be installed again

}  // namespace ResManager

#endif
