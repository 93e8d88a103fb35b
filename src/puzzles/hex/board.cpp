#include "puzzles/hex/board.h"

#include <map>
#include <ranges>
#include <set>

#include "engine/random.h"

namespace QZCommon {

using namespace engine;
using enum BaseHex::Direction;
using Line = LevelTileData::Line;
using BindLock = LevelTileData::BindLock;

// ---- Cells

constexpr int straight = 0, kindsOfLine = 3;

std::pair<BaseHex::Direction, BaseHex::Direction> FillDirectionFromType(int type) {
  constexpr BaseHex::Direction ends[kindsOfLine] = {RightBottom, RightTop, Right};
  if (type < 0 || type >= kindsOfLine) return {NotAdjacent, NotAdjacent};
  return {LeftTop, ends[type]};
}

std::optional<Line> LineFromDirection(BaseHex::Direction from, BaseHex::Direction to, int colorGroup,
                                      bool isStandardHex) {
  auto rotation = [=](BaseHex::Direction edge) { return BaseHex::RotationFromDirection(edge, isStandardHex); };
  const int apart = BaseHex::WrapAngle(rotation(from) - rotation(to)) / 60, sixths = std::min(apart, 6 - apart);
  if (sixths == 0) return {};
  const int type = sixths % 3;
  auto [first, second] = FillDirectionFromType(type);
  return Line{
      .Index = type, .Color = colorGroup, .Rotate = {0, 0, rotation(from) - rotation(apart <= 3 ? first : second)}};
}

bool Hextile::LinesAngleFitted(int a, int b) const {
  bool isStraight =
      !lines.empty() && lines.size() <= 3 && std::ranges::count(lines, straight, &Line::Index) == std::ssize(lines);
  return (WrapAngle(a) - WrapAngle(b)) % (isStraight ? 180 : 360) == 0;
}

bool Hextile::HasBindLocked(int group) const { return std::ranges::count(bindLocks, group, &BindLock::Group) > 0; }

bool Hextile::CheckBindLockedFitted(int group) const {
  for (const BindLock& lock : bindLocks | std::views::reverse)  // the last word counts
    if (lock.Group == group)
      return coordinate == Coordinate{lock.Coordinate[0], lock.Coordinate[1]} && LinesAngleFitted(lock.Angle[2], angle);
  return true;
}

bool Hextile::CanLink(int group, Direction from, Direction to) const {
  return from != to && std::ranges::any_of(lines, [&](const Line& line) {
           auto [a, b] = FillDirectionFromType(line.Index);
           auto liesAt = [&](Direction end, Direction edge) {
             return WrapAngle(Rotation(end) + WrapAngle(line.Rotate[2]) + angle) == Rotation(edge);
           };
           return line.Color == group && ((liesAt(a, from) && liesAt(b, to)) || (liesAt(b, from) && liesAt(a, to)));
         });
}

bool HexEndpoint::CanLink(int linkGroup, Direction from, Direction to) const {
  if (linkGroup != group || (from != NotAdjacent && to != NotAdjacent)) return false;
  return Rotation(from == NotAdjacent ? to : from) == WrapAngle(int(WrapAngle(originAngle).z) + Rotation(LeftTop));
}

// ---- Laying it out

namespace {

bool IsComplete(const LevelTileData& record) {
  if (record.ItemType == LevelTileData::EndpointItem) return record.Endpoint && record.Endpoint->Angle.size() >= 3;
  if (record.ItemType != LevelTileData::TileItem) return true;
  auto isLine = [](const Line& line) { return line.Rotate.size() >= 3 && line.Index >= 0 && line.Index < kindsOfLine; };
  auto isLock = [](const BindLock& lock) { return lock.Angle.size() >= 3 && lock.Coordinate.size() >= 2; };
  return record.Lines && std::ranges::all_of(*record.Lines, isLine) &&
         (!record.BindLocks || std::ranges::all_of(*record.BindLocks, isLock));
}

Coordinate CoordinateOf(const LevelTileData& record) {
  return record.Coordinate.size() < 2 ? Coordinate{-1, -1} : Coordinate{record.Coordinate[0], record.Coordinate[1]};
}

}  // namespace

Board::Board(const LevelConfigData& level, Grid cells) : grid(cells) {
  std::set<float> across;
  for (const LevelTileData& record : level.Tiles) {
    const Coordinate at = CoordinateOf(record);
    if (!grid.Holds(at) || GetItem(at) || !IsComplete(record)) {
      LogWarning("Cell " + std::to_string(&record - level.Tiles.data()) + " of the board " + level.Id + " is faulty");
      continue;
    }
    across.insert(grid.PositionOf(at).x);
    Add(record);
  }
  if (!across.empty()) middle = (*across.begin() + *across.rbegin()) / 2;
}

void Board::Add(const LevelTileData& record) {
  const BaseHex cell = grid.CellAt(CoordinateOf(record));
  if (record.ItemType == LevelTileData::TileItem) {
    Hextile& tile = tiles.emplace_back();
    tile.CopyFromOther(cell);
    tile.origin = cell.coordinate;
    tile.movableGroup = record.MovableGroup;
    tile.linkedGroup = record.LinkedGroup;
    tile.lockedGroup = record.LockedGroup;
    tile.inLocking = record.LockedGroup > 0;
    tile.lines = *record.Lines;
    if (record.BindLocks) tile.bindLocks = *record.BindLocks;
  } else if (record.ItemType == LevelTileData::EndpointItem) {
    HexEndpoint& endpoint = endpoints.emplace_back();
    const auto& [group, lockedGroup, angle] = *record.Endpoint;
    endpoint.CopyFromOther(cell);
    endpoint.group = group;
    endpoint.lockedGroup = lockedGroup;
    endpoint.inLocking = lockedGroup > 0;
    endpoint.originAngle = {angle[0], angle[1], angle[2]};
  }
}

void Board::RandomTiles() {
  auto anyTurn = [] { return 60 * Random::Whole(1, 6); };
  std::map<int, std::vector<int>> movable;
  std::map<int, int> turnOfLinked;
  for (int i = 0; i < std::ssize(tiles); i++) {
    Hextile& tile = tiles[i];
    if (tile.Movable()) movable[tile.movableGroup].push_back(i);
    if (tile.HasLinked()) tile.angle = turnOfLinked.emplace(tile.linkedGroup, anyTurn()).first->second;
    else if (!tile.inLocking) tile.angle = anyTurn();
  }
  for (const auto& [group, members] : movable) {
    std::vector<int> shuffled = members;
    Random::ShuffleAll(shuffled);
    for (size_t i = 0; i < members.size(); i++) tiles[shuffled[i]].CopyFromOther(grid.CellAt(tiles[members[i]].origin));
  }
}

void Board::OpenDefault(const std::vector<Coordinate>& cells) {
  for (Hextile& tile : tiles)
    if (std::ranges::count(cells, tile.coordinate)) tile.angle = 0, tile.canOperate = false;
}

const BaseHex* Board::GetItem(Coordinate at) const {
  if (auto tile = std::ranges::find(tiles, at, &BaseHex::coordinate); tile != tiles.end()) return &*tile;
  auto endpoint = std::ranges::find(endpoints, at, &BaseHex::coordinate);
  return endpoint == endpoints.end() ? nullptr : &*endpoint;
}

bool Board::HasCorner() const {
  const int right = grid.raw - 1, top = grid.column - 1;
  return GetItem({0, 0}) || GetItem({0, top}) || GetItem({right, 0}) || GetItem({right, top});
}

// ---- Moves

std::vector<int> Board::TilesWith(const std::function<bool(const Hextile&)>& isMeant) const {
  std::vector<int> found;
  for (int i = 0; i < std::ssize(tiles); i++)
    if (isMeant(tiles[i])) found.push_back(i);
  return found;
}

std::vector<int> Board::TurningWith(int tile) const {
  if (!tiles[tile].HasLinked()) return {tile};
  return TilesWith([&](const Hextile& other) { return other.linkedGroup == tiles[tile].linkedGroup; });
}

void Board::DoSwap(int first, int second) {
  const BaseHex slot = grid.CellAt(tiles[first].coordinate);
  tiles[first].CopyFromOther(tiles[second]);
  tiles[second].CopyFromOther(slot);
}

bool Board::CheckHexUnlocked() {
  std::set<int> opened;
  for (const Hextile& locked : tiles) {
    auto isKey = [&](const Hextile& tile) { return tile.HasBindLocked(locked.lockedGroup); };
    auto fits = [&](const Hextile& tile) { return tile.CheckBindLockedFitted(locked.lockedGroup); };
    if (locked.inLocking && std::ranges::any_of(tiles, isKey) && std::ranges::all_of(tiles, fits))
      opened.insert(locked.lockedGroup);
  }
  for (Hextile& tile : tiles) tile.inLocking &= !opened.contains(tile.lockedGroup);
  for (HexEndpoint& endpoint : endpoints) endpoint.inLocking &= !opened.contains(endpoint.lockedGroup);
  return !opened.empty();
}

// ---- Links

namespace {

const BaseHex* BeforeLast(const Board::Path& path) { return path.size() > 1 ? path.end()[-2] : nullptr; }

// A line may cross itself, but in a loop it would use one piece again.
bool RepeatsItself(const Board::Path& path, const BaseHex& next) {
  if (path.size() < 2) return false;
  const Board::Path step = {BeforeLast(path), path.back(), &next};
  return !std::ranges::search(path, step).empty() || !std::ranges::search(path, step | std::views::reverse).empty();
}

std::string Told(const Board::Path& path) {
  std::string text;
  for (const BaseHex* cell : path)
    text += "(" + std::to_string(cell->coordinate.x) + ", " + std::to_string(cell->coordinate.y) + ")->";
  return text;
}

}  // namespace

Board::Path Board::TryToFindNeighbors(const BaseHex& cell) const {
  Path neighbors;
  for (int dx : {-1, 0, 1})
    for (int dy : {-1, 0, 1})
      if (const BaseHex* next = GetItem({cell.coordinate.x + dx, cell.coordinate.y + dy});
          next && cell.IsNeighbor(*next))
        neighbors.push_back(next);
  return neighbors;
}

// Only the longest ones are left.
void Board::LinkToNeighbors(std::vector<Path>& links, const LinkCondition& mayGrow) const {
  while (true) {
    std::vector<Path> grown;
    for (const Path& path : links)
      for (const BaseHex* neighbor : TryToFindNeighbors(*path.back()))
        if (mayGrow(path, *neighbor)) grown.emplace_back(path).push_back(neighbor);
    if (grown.empty()) return;
    links = std::move(grown);
  }
}

Board::Path Board::CheckLink(const HexEndpoint& start, bool printLog) const {
  std::vector<Path> links = {{&start}};
  LinkToNeighbors(links, [&](const Path& path, const BaseHex& neighbor) {
    return path.back()->CanLink(start.group, BeforeLast(path), &neighbor) && !RepeatsItself(path, neighbor);
  });
  if (printLog) Log("the link : " + Told(links[0]));
  for (const Path& path : links) {
    auto* end = dynamic_cast<const HexEndpoint*>(path.back());
    if (!end || end == &start || !end->CanLink(start.group, BeforeLast(path), nullptr)) continue;
    if (printLog) Log("the full link : " + Told(path));
    return path;
  }
  return {};
}

bool Board::AreAllLinked() const {
  std::set<int> groups;
  std::map<const BaseHex*, size_t> passes;
  for (const HexEndpoint& endpoint : endpoints) {
    if (!groups.insert(endpoint.group).second) continue;
    const Path path = CheckLink(endpoint);
    if (path.empty()) return false;
    for (const BaseHex* cell : path) passes[cell]++;
  }
  return std::ranges::all_of(
      tiles, [&](const Hextile& tile) { return passes[&tile] >= std::max<size_t>(1, tile.lines.size()); });
}

bool Board::CheckGameCompleted() const { return std::ranges::all_of(tiles, &Hextile::Fitted) || AreAllLinked(); }

// ---- Hints

int Board::TipSize() const {
  const int from = int(0.1f * float(tiles.size())), below = int(0.4f * float(tiles.size()));
  return std::clamp(from < below ? Random::Whole(from, below) : from, 1, 3);
}

std::vector<int> Board::ChooseTips(int n) const {
  // One that was given away under its lock never fits before that opens, and is no help a second time.
  std::vector<int> candidates = TilesWith([](const Hextile& tile) { return tile.canOperate && !tile.Fitted(); }),
                   chosen;
  Random::Shuffle(candidates);
  for (int tile : candidates) {
    if (std::ssize(chosen) >= n) break;
    if (std::vector<int> group = TurningWith(tile); std::ssize(group) <= n)
      chosen.insert(chosen.end(), group.begin(), group.end());
  }
  for (size_t i = 0; i < chosen.size() && std::ssize(chosen) > n; i++)
    if (!tiles[chosen[i]].HasLinked()) chosen.erase(chosen.begin() + std::ptrdiff_t(i));
  return chosen;
}

std::vector<Board::Tip> Board::Tips(int n) {
  std::vector<Tip> tips;
  for (int chosen : ChooseTips(n)) {
    Hextile& tile = tiles[chosen];
    if (!std::exchange(tile.canOperate, false)) continue;  // its group was chosen twice
    const int displaced = int(std::ranges::find(tiles, tile.origin, &BaseHex::coordinate) - tiles.begin());
    tile.angle = 0;
    DoSwap(chosen, displaced);
    tips.push_back({chosen, displaced});
  }
  return tips;
}

}  // namespace QZCommon
