#include "play/tile_pictures.h"

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <thread>

#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/draw/scene.h"
#include "engine/run/frame.h"
#include "play/game.h"
#include "play/script.h"
#include "play/stage.h"

namespace play {

namespace {

namespace fs = std::filesystem;

constexpr int pixels = 512;
constexpr float margin = 1.12f;       // around a thing that is named
constexpr float wider = 1.2f;         // than the screen: backgrounds go on beyond its edges
constexpr float aboveMiddle = 0.06f;  // of the screen: there levels have what they are about

fs::path PictureOf(const std::string& level) {
  return fs::path(inside::PackageFolder()) / "CalmoGameComplete" / (level + ".jpg");
}
fs::path HintOf(const std::string& level) { return fs::path(inside::PackageFolder()) / "Hint" / (level + "_hint.jpg"); }

// A level has its own, or that of the scene that it shares with others.
std::string ScriptOf(const std::string& level) {
  std::string own = FindScript(level);
  return fs::exists(own) ? own : FindScript(SceneOf(level));
}

bool IsUpToDate(const std::string& level) {
  std::error_code none;
  auto made = fs::last_write_time(PictureOf(level), none);
  if (none) return false;
  std::string scene = inside::PackageFolder() + "/" + SceneOf(level);
  for (const std::string& source : {scene + ".scene", scene + ".json", ScriptOf(level)})
    if (auto changed = fs::last_write_time(source, none); !none && changed > made) return false;
  return true;
}

draw::Picture TakePart(Rect world, int width, int height) {
  draw::Texture target = draw::MakeTexture(2 * width, 2 * height);
  inside::DrawThings(world, target, MainCamera()->Background(), false);
  return draw::Shrunk(draw::Read(target), width, height);
}

draw::Picture TakeTile(const std::string& thing) {
  Rect view = MainCamera()->View();
  Vec middle = view.Centre() + Vec(0, aboveMiddle * view.height);
  float side = view.width * wider;
  if (Node shown = thing.empty() ? Node() : Find(thing)) {
    Rect bounds = shown.Bounds();
    middle = bounds.Centre();
    side = std::min(std::max(bounds.width, bounds.height) * margin, side);
  }
  return TakePart(Rect::Around(middle, {side, side}), pixels, pixels);
}

// All that the level is about, as high as the frame of a hint
draw::Picture TakeHint() {
  constexpr int width = 640, height = 830;
  Rect view = MainCamera()->View();
  Vec middle = view.Centre() + Vec(0, aboveMiddle * view.height);
  return TakePart(Rect::Around(middle, {view.width, view.width * height / width}), width, height);
}

bool Save(const draw::Picture& picture, const fs::path& file) {
  std::vector<std::uint8_t> bytes = draw::ToJpg(picture, 85);
  fs::create_directories(file.parent_path());
  std::ofstream out(file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
  return bool(out.flush());
}

// Each in a process of its own: a level that fails takes no other one with it.
void RunMaker(const std::string& level) {
  if (fork() != 0) return;
  dup2(open("/dev/null", O_WRONLY), STDOUT_FILENO);
  execl("/proc/self/exe", "calmo", "tiles", level.c_str(), nullptr);
  _exit(1);
}

}  // namespace

int MakeTilePicture(const std::string& level) {
  draw::Open(draw::Display::Hidden, {1125, 2436});
  Script script = ReadScript(ScriptOf(level));
  script.name = level;
  Hand hand(NextFrameOfGame);
  draw::Picture tile, hint;
  auto take = [&](const std::string& thing) {
    tile = TakeTile(thing);
    if (HasHint(level)) hint = TakeHint();
  };
  std::string failure = Play(script, hand, [&](const Line& line) {
    if (line.words[0] == "picture") take(line.words.size() > 1 ? line.words[1] : "");
  });
  if (!failure.empty()) std::cerr << failure << "\n";
  if (!tile) hand.Wait(1s), take("");  // then marks and sparks are gone
  return Save(tile, PictureOf(level)) && (!hint || Save(hint, HintOf(level))) ? 0 : 1;
}

int MakeTilePictures() {
  int running = 0, cores = int(std::thread::hardware_concurrency());
  for (const std::string& level : Levels()) {
    if (IsUpToDate(level)) continue;
    if (running == cores) wait(nullptr), running--;
    RunMaker(level);
    running++;
  }
  while (wait(nullptr) > 0) continue;
  return 0;
}

}  // namespace play
