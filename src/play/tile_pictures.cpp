#include "play/tile_pictures.h"

#include <cache/cache.h>

#include <filesystem>
#include <iostream>
#include <map>
#include <set>

#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/run/frame.h"
#include "engine/store/json.h"
#include "game/services.h"
#include "play/alone.h"
#include "play/game.h"
#include "play/script.h"
#include "play/stage.h"

namespace play {

namespace {

namespace fs = std::filesystem;

constexpr int pixels = 512, quality = 75;
constexpr int itemPixels = 384;  // size of an album item's picture; the largest tiles of albums are 351 pixels high
constexpr float across = 1.25f;  // side of the square that a tile shows, relative to the width of the nodes in it
// Side of the square, relative to the nodes' height; larger, because lists show tiles wider than high
constexpr float up = 1.6f;
// Usual side of the square, in screen widths: backgrounds continue beyond the edges of the screen
constexpr float wider = 1.2f;
constexpr float widest = 1.6f;  // longest side of a picture's area, in screen widths
// Height of the square's centre above the screen's centre, in screen heights; most levels have their subject there
constexpr float aboveMiddle = 0.06f;

fs::path InPackage(const std::string& file) { return fs::path(inside::PackageFolder()) / file; }
std::string TileOf(const std::string& level) { return "CalmoGameComplete/" + level + ".jpg"; }
std::string HintOf(const std::string& level) { return "Hint/" + level + "_hint.jpg"; }
std::string HintOf(const std::string& level, const std::string& number) {
  return "Hint/" + level + "_hint_" + number + ".jpg";
}
std::string KeyFileOf(const std::string& level) { return "CalmoGameComplete/" + level + ".sum"; }

// The picture file of the album item that the player gets for the level, if any: "Pop_1" for the level "Pop_1_e1c2a2",
// or a vase with the name of its level
std::optional<std::string> ItemOf(const std::string& level) {
  bool isToy = level.starts_with("Pop_");
  if (!isToy && !std::ranges::count(GameData::vaseCollectionList(), level)) return {};
  return "DollCollect/" + (isToy ? level.substr(0, level.find('_', 4)) : level) + ".png";
}

// ---- Cache keys: a picture is taken again when anything has changed that the picture depends on

const cache::Cache& Kept() {
  static const cache::Cache kept(TOOL_SUM, cache::UsualFolder());
  return kept;
}

std::string TextOf(const std::string& file) { return inside::ReadText(file, inside::IfMissing::Fine); }

// The level's row of the level table, and the rows that it inherits from by "like"
std::string RowsOf(const std::string& level) {
  std::string message, rows;
  static const Json table =
      Json::Parse(TextOf("LevelTable.json"), "LevelTable.json", message, Json::Comments::Allowed).value_or(Json());
  const Json* levels = table.Find("levels");
  for (const Json* row = levels ? levels->Find(level) : nullptr; row;) {
    rows += row->ToText();
    const Json* like = row->Find("like");
    row = like && like->Text() ? levels->Find(*like->Text()) : nullptr;
  }
  return rows;
}

// Whether the file may also be used by other levels. A drawing or scene with a play script of the same name is used
// only by that level.
bool IsRuleOrBoard(const fs::path& file) {
  const bool isOfOneLevel = fs::exists(fs::path(file).replace_extension(".play"));
  return fs::is_regular_file(file) && !isOfOneLevel && !file.stem().string().ends_with("_test");
}

// Returns a key for all rules in a folder, and for the sources of puzzles, such as "Fold.sheets" and the files in
// "Jigsaw.drawings"
const std::string& KeyOfRulesIn(const fs::path& folder) {
  static std::map<fs::path, std::string> keys;
  if (keys.contains(folder)) return keys[folder];
  std::error_code none;
  std::vector<std::string> rules;
  for (const fs::path& file : std::set<fs::path>(fs::directory_iterator(folder, none), {})) {
    if (IsRuleOrBoard(file)) rules.push_back(cache::Read(file));
    if (!fs::is_directory(file) || !file.has_extension()) continue;
    for (const fs::path& part : std::set<fs::path>(fs::directory_iterator(file, none), {}))
      rules.push_back(cache::Read(part));
  }
  return keys[folder] = Kept().Key(rules);
}

// The key depends on the rule files beside the script and in the parent folder, but on no other code. Otherwise each
// change of the engine would lead to hundreds of plays.
std::string KeyOf(const std::string& level) {
  const Script script = ReadScriptOf(level);
  const fs::path folder = fs::path(script.file).parent_path();
  std::vector<std::string> madeFrom = {level, RowsOf(level), KeyOfRulesIn(folder), KeyOfRulesIn(folder.parent_path()),
                                       ItemOf(level).value_or("")};
  for (const std::string& scene : {SceneOf(level), level})
    madeFrom.insert(madeFrom.end(), {TextOf(scene + ".sum"), TextOf(scene + ".json")});
  for (const Line& line : script.lines) madeFrom.push_back(line.text);
  return Kept().Key(madeFrom);
}

// Writes the key last: if it is there, so are all pictures.
void Save(const std::string& level, const cache::Files& pictures, const std::string& key) {
  for (const auto& [file, bytes] : pictures) cache::Write(InPackage(file), bytes);
  cache::Write(InPackage(KeyFileOf(level)), key);
}

// Returns whether the pictures are up to date in the package, or could be copied from the cache.
bool TakeWhatIsMade(const std::string& level) {
  const std::string key = KeyOf(level);
  if (TextOf(KeyFileOf(level)) == key && inside::IsInPackage(TileOf(level))) return true;
  std::optional<cache::Files> pictures = Kept().Find(key);
  if (pictures) Save(level, *pictures, key);
  return pictures.has_value();
}

// ---- Taking pictures

draw::Picture TakePart(Rect ofScreen, int width, int height, Color background = MainCamera()->Background()) {
  draw::Texture target = draw::MakeTexture(2 * width, 2 * height);
  MainCamera()->Draw(ofScreen, target, background);
  return draw::Shrunk(draw::Read(target), width, height);
}

Vec UsualMiddle() { return Screen().Centre() + Vec(0, aboveMiddle * Screen().height); }

draw::Picture TakeTile(const std::vector<Node>& nodes) {
  Vec middle = UsualMiddle();
  float side = Screen().width * wider;
  if (!nodes.empty()) {
    Rect bounds = TileRectOf(nodes[0]);
    for (Node node : nodes) bounds.Encapsulate(TileRectOf(node));
    side = std::min(std::max(bounds.width * across, bounds.height * up), Screen().width * widest);
    float leeway = (Screen().width * widest - side) / 2;
    middle = {std::clamp(bounds.Centre().x, middle.x - leeway, middle.x + leeway),
              std::clamp(bounds.Centre().y, side / 2, Screen().height - side / 2)};
  }
  return TakePart(Rect::Around(middle, {side, side}), pixels, pixels);
}

// A picture as wide as the screen, with the height of a hint's frame, or of one of several strips in it. If a single
// picture is too tall for the frame, the camera zooms out.
draw::Picture TakeHint(Rect shown, int strips = 1) {
  constexpr float margin = 1.08f;
  const int width = 640, height = 830 / strips;
  const Vec usual(Screen().width, Screen().width * height / width);
  const float further = strips == 1 ? std::clamp(shown.height * margin / usual.y, 1.f, widest) : 1;
  return TakePart(Rect::Around(shown.Centre(), usual * further), width, height);
}

draw::Picture TakeUsualHint() { return TakeHint(Rect::Around(UsualMiddle(), {})); }

void AddBelow(draw::Picture& picture, const draw::Picture& strip) {
  picture.pixels.insert(picture.pixels.begin(), strip.pixels.begin(), strip.pixels.end());
  picture.width = strip.width;
  picture.height += strip.height;
}

// Draws the node alone, on a transparent background.
draw::Picture TakeItem(Node item) {
  std::vector<Node> hidden;
  for (Node below = item; below && below != GameController::CurrentGameObj(); below = below.Parent())
    for (Node beside : below.Parent().Children())
      if (beside != below && beside.IsShown()) beside.Hide(), hidden.push_back(beside);
  Rect bounds = TileRectOf(item);
  float side = std::max(bounds.width, bounds.height);
  draw::Picture picture =
      TakePart(Rect::Around(bounds.Centre(), {side, side}), itemPixels, itemPixels, Color(1, 1, 1, 0));
  for (Node node : hidden) node.Show();
  return picture;
}

std::vector<Node> NamedIn(const Line& line) {
  std::vector<Node> nodes;
  for (size_t i = 1; i < line.words.size(); i++)
    if (Node node = Find(line.words[i])) nodes.push_back(node);
  return nodes;
}

std::string Text(const std::vector<std::uint8_t>& bytes) { return {bytes.begin(), bytes.end()}; }

}  // namespace

int MakeTilePicture(const std::string& level) {
  draw::Open(draw::Display::Hidden, {1125, 2436});
  Hand hand(NextFrameOfGame);
  cache::Files taken;
  auto take = [&](const std::vector<Node>& nodes) {
    taken[TileOf(level)] = Text(draw::ToJpg(TakeTile(nodes), quality));
    if (HasHint(level)) taken[HintOf(level)] = Text(draw::ToJpg(TakeUsualHint(), quality));
    if (auto file = ItemOf(level); file && !nodes.empty()) taken[*file] = Text(draw::ToPng(TakeItem(nodes[0])));
  };
  const Script script = ReadScriptOf(level);
  const int strips = std::ranges::count(script.lines, "hint", [](const Line& line) { return line.words[0]; });
  draw::Picture hint;
  std::string failure = Play(script, hand, [&](const Line& line) {
    if (line.words[0] == "picture") take(NamedIn(line));
    if (line.words[0] == "step") taken[HintOf(level, line.words.back())] = Text(draw::ToJpg(TakeUsualHint(), quality));
    if (line.words[0] != "hint") return;
    for (Node node : NamedIn(line)) {
      const bool isOnlyForHint = !node.IsShown();
      if (isOnlyForHint) node.Show();
      Rect shown = TileRectOf(node);
      // Doesn't zoom out for a node that is shown only for the hint: its drawing has the size of the frame.
      if (isOnlyForHint) shown = Rect::Around(shown.Centre(), {});
      AddBelow(hint, TakeHint(shown, strips));
      if (isOnlyForHint) node.Hide();
    }
  });
  if (!failure.empty()) std::cerr << failure << "\n";
  if (!taken.contains(TileOf(level))) hand.Wait(3s), take({});  // waits until effects have ended
  if (hint) taken[HintOf(level)] = Text(draw::ToJpg(hint, quality));
  const std::string key = KeyOf(level);  // only now, as it needs the list of vases, which the game has read meanwhile
  Save(level, taken, failure.empty() ? key : "");  // without a key, the next build tries again
  if (failure.empty()) Kept().Keep(key, taken);
  return failure.empty() ? 0 : 1;
}

int MakeTilePictures() {
  std::vector<std::string> levels = Levels();
  std::erase_if(levels, TakeWhatIsMade);
  std::string failed;
  for (const std::string& level : RunEachAlone("tiles", levels)) failed += " " + level;
  if (!failed.empty())
    std::cerr << "The play scripts of these levels failed, so their thumbnails aren't right:" << failed << "\n";
  return failed.empty() ? 0 : 1;
}

}  // namespace play
