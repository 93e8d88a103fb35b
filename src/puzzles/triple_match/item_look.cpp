#include "puzzles/triple_match/item_look.h"

#include <sstream>

#include "data/game_data.h"
#include "engine/assets/model.h"

namespace TripleMatch {

namespace {

constexpr float bulk = 0.76f, longest = 1.22f;  // in the pile

// The columns "scale_x", "scale_y" and "scale_z". A number that can't be read is 0.
Vec Read(const CsvRow& row, const std::string& name) {
  std::istringstream numbers(row[name + "_x"] + ' ' + row[name + "_y"] + ' ' + row[name + "_z"]);
  numbers.imbue(std::locale::classic());
  Vec read;
  numbers >> read.x >> read.y >> read.z;
  return read;
}

}  // namespace

ItemLook::ItemLook(Ref<Toy> toy) {
  if (const CsvRow* row = GameData::DataSource_LevelTable::FindScaleWithPrefabId(toy->Name()))
    for (auto [name, field] : {std::pair{"scale", &size}, {"slot_scale", &endSize}, {"rotation", &endRot}})
      if (Vec said = Read(*row, name); said != Vec()) *field = said;
  const Vec box = toy->Shape()->Size();
  const float length = std::max({box.x, box.y, box.z});
  size = size * std::min(bulk / toy->Shape()->bulk, longest / length);
  endSize = endSize / length;
}

}  // namespace TripleMatch
