/*
 * Works out how large and how turned a kind of toy appears, and which portrait, skin and tint a
 * table row gives it. ItemLook lets the table replace its defaults first and then fits the result
 * to the toy's own shape. DyeOf builds on SkinOf, so a row without a skin has no tint either.
 */
#include "puzzles/triple_match/item_look.h"

#include <sstream>

#include "engine/assets/model.h"
#include "foundation/res_manager.h"

namespace TripleMatch {

namespace {

// Upper limits for toys in the pile: Model::bulk, and the length of the longest side
constexpr float bulk = 0.76f, longest = 1.22f;

// Reads a vector from the columns name_x, name_y and name_z; zero if they are empty.
Vec Read(const CsvRow& row, const std::string& name) {
  std::istringstream numbers(row[name + "_x"] + ' ' + row[name + "_y"] + ' ' + row[name + "_z"]);
  numbers.imbue(std::locale::classic());
  Vec read;
  numbers >> read.x >> read.y >> read.z;
  return read;
}

}  // namespace

ItemLook::ItemLook(Ref<Toy> toy) {
  // A vector that reads as zero counts as not given and leaves the default in place.
  if (const CsvRow* row = GameData::DataSource_LevelTable::FindScaleWithPrefabId(toy->Kind()))
    for (auto [name, field] : {std::pair{"scale", &size}, {"slot_scale", &endSize}, {"rotation", &endRot}})
      if (Vec said = Read(*row, name); said != Vec()) *field = said;
  const Vec box = toy->Shape()->Size();
  const float length = std::max({box.x, box.y, box.z});
  // The stricter limit decides: bulk 1.52 and length 1.22 give min(0.5, 1) = 0.5. The table's
  // scale is multiplied by it, so 2 means twice the normal size.
  size = size * std::min(bulk / toy->Shape()->bulk, longest / length);
  endSize = endSize / length;
}

std::string PortraitOf(const CsvRow& row) {
  constexpr std::string_view mark = "_portrait";
  std::string portrait = row["portrait"];
  // In an old row, pig_portrait_2 becomes pig_2.
  if (size_t at = portrait.find(mark); row["type"] == "old" && at != portrait.npos) portrait.erase(at, mark.size());
  return portrait;
}

std::string SkinOf(const CsvRow& row) {
  if (row["texture"].empty() || row["format"].empty()) return "";
  return "TripleMatchItemSkins/" + row["texture"] + row["format"];
}

Color DyeOf(const CsvRow& row) {
  const std::string path = SkinOf(row);
  const draw::Picture skin = path.empty() ? draw::Picture() : ResManager::Load<draw::Picture>(path);
  if (!skin) return {};
  const Color mean = draw::Shrunk(skin, 1, 1).At(0, 0);
  return {mean.r, mean.g, mean.b};
}

}  // namespace TripleMatch
