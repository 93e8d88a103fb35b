#include "play/tile_pictures.h"

#include <sys/wait.h>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <thread>

#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/draw/scene.h"
#include "engine/run/frame.h"
#include "game/services.h"
#include "play/alone.h"
#include "play/game.h"
#include "play/script.h"
#include "play/stage.h"

namespace play {

namespace {

namespace fs = std::filesystem;

constexpr int pixels = 512;
constexpr float across = 1.25f;       // with the room beside a thing that is named,
constexpr float up = 1.6f;            // and above and below it: tiles are wider than high
constexpr float wider = 1.2f;         // than the screen: backgrounds go on beyond its edges,
constexpr float widest = 1.6f;        // and so far
constexpr float aboveMiddle = 0.06f;  // of the screen: there levels have what they are about

const auto longAgo = fs::file_time_type::clock::now() - std::chrono::hours(100000);  // then the next build tries again

fs::path InPackage(const std::string& file) { return fs::path(inside::PackageFolder()) / file; }
fs::path TileOf(const std::string& level) { return InPackage("CalmoGameComplete/" + level + ".jpg"); }
fs::path HintOf(const std::string& level) { return InPackage("Hint/" + level + "_hint.jpg"); }

// What players get for their album: "Pop_1" in "Pop_1_e1c2a2", a vase under the name of its level
std::optional<fs::path> ItemOf(const std::string& level) {
  bool isToy = level.starts_with("Pop_");
  if (!isToy && !std::ranges::count(GameData::vaseCollectionList(), level)) return {};
  return InPackage("DollCollect/" + (isToy ? level.substr(0, level.find('_', 4)) : level) + ".png");
}

bool IsUpToDate(const std::string& level) {
  std::error_code none;
  auto made = fs::last_write_time(TileOf(level), none);
  std::optional<fs::path> item = ItemOf(level);
  if (none || (HasHint(level) && !fs::exists(HintOf(level))) || (item && !fs::exists(*item))) return false;
  std::string scene = SceneOf(level);
  for (const fs::path& source : {InPackage(scene + ".scene"), InPackage(scene + ".json"), InPackage(level + ".scene"),
                                 fs::path(ReadScriptOf(level).file)})
    if (auto changed = fs::last_write_time(source, none); !none && changed > made) return false;
  return true;
}

draw::Picture TakePart(Rect world, int width, int height, Color background = MainCamera()->Background()) {
  draw::Texture target = draw::MakeTexture(2 * width, 2 * height);
  inside::DrawThings(world, target, background, false);
  return draw::Shrunk(draw::Read(target), width, height);
}

draw::Picture TakeTile(const std::string& thing) {
  Rect view = MainCamera()->View();
  Vec middle = view.Centre() + Vec(0, aboveMiddle * view.height);
  float side = view.width * wider;
  if (Node shown = thing.empty() ? Node() : Find(thing)) {
    Rect bounds = shown.Bounds();
    bool isBoard = bounds.width == 0;  // then it is about all that is touched there
    for (Node part : isBoard ? shown.Children() : std::vector<Node>())
      if (auto touched = part.Get<Collider>()) bounds.Encapsulate(touched->Bounds());
    middle = bounds.Centre();
    side = std::min(std::max(bounds.width * across, bounds.height * up), view.width * widest);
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

// The thing alone
draw::Picture TakeItem(Node item) {
  std::vector<Node> hidden;
  for (Node below = item; below && below != GameController::CurrentGameObj(); below = below.Parent())
    for (Node beside : below.Parent().Children())
      if (beside != below && beside.IsShown()) beside.Hide(), hidden.push_back(beside);
  Rect bounds = item.Bounds();
  float side = std::max(bounds.width, bounds.height);
  draw::Picture picture = TakePart(Rect::Around(bounds.Centre(), {side, side}), pixels, pixels, Color(1, 1, 1, 0));
  for (Node thing : hidden) thing.Show();
  return picture;
}

bool Save(const draw::Picture& picture, const fs::path& file) {
  std::vector<std::uint8_t> bytes = file.extension() == ".png" ? draw::ToPng(picture) : draw::ToJpg(picture, 85);
  fs::create_directories(file.parent_path());
  fs::path unfinished = file.string() + ".new";
  std::ofstream out(unfinished, std::ios::binary);
  out.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
  out.close();
  std::error_code failure;
  fs::rename(unfinished, file, failure);
  return out && !failure;
}

}  // namespace

int MakeTilePicture(const std::string& level) {
  draw::Open(draw::Display::Hidden, {1125, 2436});
  Hand hand(NextFrameOfGame);
  std::map<fs::path, draw::Picture> taken;
  auto take = [&](const std::string& thing) {
    taken[TileOf(level)] = TakeTile(thing);
    if (HasHint(level)) taken[HintOf(level)] = TakeHint();
    if (auto file = ItemOf(level); file && !thing.empty()) taken[*file] = TakeItem(Find(thing));
  };
  std::string failure = Play(ReadScriptOf(level), hand, [&](const Line& line) {
    if (line.words[0] == "picture") take(line.words.size() > 1 ? line.words[1] : "");
  });
  if (!failure.empty()) std::cerr << failure << "\n";
  if (taken.empty()) hand.Wait(3s), take("");  // then marks and sparks are gone
  bool areSaved = std::ranges::all_of(taken, [](const auto& entry) { return Save(entry.second, entry.first); });
  if (areSaved && !failure.empty()) fs::last_write_time(TileOf(level), longAgo);
  return areSaved ? 0 : 1;
}

int MakeTilePictures() {
  int running = 0, cores = int(std::thread::hardware_concurrency());
  for (const std::string& level : Levels()) {
    if (IsUpToDate(level)) continue;
    if (running == cores) wait(nullptr), running--;
    RunAlone("tiles", level);
    running++;
  }
  while (wait(nullptr) > 0) continue;
  return 0;
}

}  // namespace play
