/*
 * Loads resources by the game's paths and runs the start-up. Each Load maps the path to a name in
 * the package, and logs an error and returns an empty value if nothing is there. Initialization()
 * runs the coroutine Start::Begin, which waits for an update, if any, and then checks the package.
 * GetProgress() and IsBroken() only read the two variables that it sets along the way.
 */
#include "foundation/res_manager.h"

#include <exception>
#include <filesystem>

#include "engine/assets/scene.h"
#include "engine/messages.h"
#include "engine/time.h"
#include "foundation/color_util.h"
#include "foundation/singleton.h"

namespace ResManager {

namespace {

float progress = 0;
bool isBroken = false;

// The game asks for "Main/Json/Fold/Level_7.json"; in the package the file is "Fold/Level_7.json".
std::string_view FileIn(std::string_view path) {
  for (std::string_view kind : {"Main/Json/", "Main/Sprite/", "Main/Svg/"})
    if (path.starts_with(kind)) return path.substr(kind.size());
  return path;
}

template <class T> T Missing(std::string_view path) {
  LogMissing(path);
  return {};
}

class Start : public Singleton<Start> {
 public:
  // If the update fails or stalls, the game starts with the installed package.
  Sequence Begin(Updates updates) {
    // NoteProgress never lowers the value, so a second start must reset it here.
    progress = 0;
    lastNews_ = TimeSinceStart();
    Sequence download = DownLoad(std::move(updates));
    // The clock restarts with each report: a download may take minutes, as long as no gap exceeds
    // 10 s. The check for an update is under the same limit.
    co_await Until([=, this] { return !download.IsRunning() || TimeSinceStart() - lastNews_ > longestSilence; });
    if (download.IsRunning()) LogError("The download of an update took too long");
    download.Stop();
    progress = 0.8f;
    // Until this frame has passed, callers can still begin to listen for BundleUpdateFinish.
    co_await NextFrame;
    InitializePackage();
  }

 private:
  Sequence DownLoad(Updates updates) {
    std::int64_t size = updates.check ? co_await updates.check() : 0;
    // Returns before `download` is touched, so that function may be empty if there is no update.
    if (size == 0) co_return;
    Log("需要更新, 大小: " + std::to_string(size) + " (the bytes of an update)");
    if (!co_await updates.download({this, &Start::NoteProgress}))
      LogError("下载取消 (the download of an update has ended early)");
  }

  void NoteProgress(float fraction) {
    progress = std::max(progress, 0.8f * fraction);
    lastNews_ = TimeSinceStart();
  }

  void InitializePackage() {
    isBroken = !inside::IsInPackage("effects.json");  // Every package contains this file.
    // Without a readable package no message is sent, and progress remains at 0.8.
    if (isBroken) return LogError("Can't read the resources in " + inside::PackageFolder());
    Log("BundleFinish");
    Send("BundleUpdateFinish");
    progress = 1;
  }

  static constexpr Seconds longestSilence = 10s;  // A download without progress for this long is cancelled.
  Seconds lastNews_{};
};

}  // namespace

void LogMissing(std::string_view path) { LogError("not exist " + std::string(path) + " "); }

template <> std::string Load(std::string_view path) {
  return inside::IsInPackage(FileIn(path)) ? inside::ReadText(FileIn(path)) : Missing<std::string>(path);
}

template <> Json Load(std::string_view path) {
  std::string text = Load<std::string>(path), message;
  auto json = Json::Parse(text, FileIn(path), message, Json::Comments::Allowed);
  // A missing file gives an empty text and was logged by Load<std::string>, so it isn't reported
  // twice.
  if (!json && !text.empty()) LogError(message);
  return std::move(json).value_or(Json());
}

template <> Sprite Load(std::string_view path) {
  Sprite sprite = inside::LoadSprite(path, inside::IfMissing::Fine);
  return sprite ? sprite : Missing<Sprite>(path);
}
template <> draw::Picture Load(std::string_view path) {
  // "Main/Sprite/TurnOnLight/Switch.png" becomes "TurnOnLight/Switch": only the last folder is
  // kept, and the path's own ending doesn't decide which file is read.
  const std::filesystem::path whole(path);
  // Decodes the image file if it is in the package: a sprite made from such a file doesn't keep its pixels.
  const std::string file = whole.parent_path().filename() / whole.stem();
  if (inside::IsInPackage(file + ".jpg")) return draw::FromJpg(inside::ReadBytes(file + ".jpg"));
  if (inside::IsInPackage(file + ".png")) return draw::FromPng(inside::ReadBytes(file + ".png"));
  Sprite sprite = Load<Sprite>(path);
  return sprite ? ColorUtil::TextureToTexture2D(*sprite) : draw::Picture();
}

bool IsExist(std::string_view path) {
  const std::string name(inside::NameIn(path)), ending = std::filesystem::path(path).extension();
  if (ending == ".prefab" || ending.empty()) return inside::IsInPackage(name + ".scene");
  if (ending == ".png" || ending == ".jpg")
    return inside::IsInPackage(FileIn(path)) || inside::LoadSprite(path, inside::IfMissing::Fine);
  // Sounds are looked up as .ogg, whichever of these endings the game uses: "Main/Sound/Boom.mp3"
  // is "sounds/Boom.ogg".
  if (ending == ".mp3" || ending == ".wav" || ending == ".ogg") return inside::IsInPackage("sounds/" + name + ".ogg");
  return inside::IsInPackage(FileIn(path));
}

void Unload(std::string_view) { inside::ForgetScenes(); }

void Initialization(Updates updates) {
  std::set_terminate([] {
    // No exception is current if terminate was called for another reason, such as the destruction
    // of a joinable std::thread. The handler must not return, hence abort().
    if (std::current_exception()) inside::LogException();
    std::abort();
  });
  Run(Start::Instance()->Begin(std::move(updates)));
}

float GetProgress() { return progress; }
bool IsBroken() { return isBroken; }

}  // namespace ResManager
