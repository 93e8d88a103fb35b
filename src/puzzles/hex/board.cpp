#include "puzzles/hex/board.h"

#include <set>

#include "engine/random.h"

namespace QZCommon {

using namespace engine;

// ---- Setup. A board is created solved, then scrambled.

Board::Board(const LevelConfigData& level, Grid cells) : grid(cells) {
  std::set<float> across;
  for (const LevelTileData& record : level.Tiles)
    if (IsComplete(record) && Lay(record)) across.insert(grid.PositionOf(CoordinateOf(record.Coordinate)).x);
    else LogWarning("Faulty cell " + std::to_string(&record - level.Tiles.data()) + " on the board " + level.Id);
  if (!across.empty()) middle = (*across.begin() + *across.rbegin()) / 2;
}

// Adds an item to the board. Returns false if its cell is taken or outside the grid.
bool Board::Lay(const LevelTileData& record) {
  const Coordinate at = CoordinateOf(record.Coordinate);
  if (!grid.Holds(at) || GetItem(at)) return false;
  if (record.ItemType == LevelTileData::TileItem) tiles.emplace_back(grid.CellAt(at), record);
  if (record.ItemType == LevelTileData::EndpointItem) endpoints.emplace_back(grid.CellAt(at), *record.Endpoint);
  return true;
}

void Board::RandomTiles() {
  auto anyTurn = [] { return 60 * Random::Int(1, 6); };
  std::map<int, int> turnOfLinked;
  std::map<int, std::vector<Hextile*>> movable;
  for (Hextile& tile : tiles) {
    if (tile.HasLinked()) tile.angle = turnOfLinked.emplace(tile.linkedGroup, anyTurn()).first->second;
    else if (!tile.inLocking) tile.angle = anyTurn();
    if (tile.Movable()) movable[tile.movableGroup].push_back(&tile);
  }
  for (const auto& [group, members] : movable) {
    std::vector<Hextile*> shuffled = members;
    Random::ShuffleAll(shuffled);
    for (size_t i = 0; i < members.size(); i++) shuffled[i]->CopyFromOther(grid.CellAt(members[i]->origin));
  }
}

void Board::OpenDefault(const std::vector<Coordinate>& cells) {
  for (Hextile& tile : tiles) {
    if (std::ranges::count(cells, tile.coordinate) == 0) continue;
    tile.angle = 0;
    tile.canOperate = false;
  }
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

// ---- Moves. The player turns tiles, alone or as a linked group, and swaps them. A lock opens when all its keys are
// right.

std::vector<int> Board::TurningWith(int tile) const {
  if (!tiles[tile].HasLinked()) return {tile};
  std::vector<int> linked;
  for (int i = 0; i < std::ssize(tiles); i++)
    if (tiles[i].linkedGroup == tiles[tile].linkedGroup && tiles[i].canOperate) linked.push_back(i);
  return linked;
}

std::vector<int> Board::Settle() {
  std::vector<int> settled;
  auto settle = [&](const std::vector<int>& together) {
    if (!std::ranges::all_of(together, [&](int tile) { return tiles[tile].Fitted(); })) return;
    for (int tile : together)
      if (std::exchange(tiles[tile].canOperate, false)) settled.push_back(tile);
  };
  for (int i = 0; i < std::ssize(tiles); i++)
    if (tiles[i].HasLinked() && tiles[i].canOperate) settle(TurningWith(i));
  for (const HexEndpoint& endpoint : endpoints) {
    std::vector<int> thread;
    for (const BaseHex* cell : CheckLink(endpoint))
      for (int i = 0; i < std::ssize(tiles); i++)
        if (cell == &tiles[i]) thread.push_back(i);
    settle(thread);
  }
  return settled;
}

void Board::DoSwap(int first, int second) {
  const Coordinate cell = tiles[first].coordinate;
  tiles[first].CopyFromOther(tiles[second]);
  tiles[second].CopyFromOther(grid.CellAt(cell));
}

// Whether the tile belongs in this place, or has the same lines as the tile that does. Keys of a lock can't be
// replaced.
bool Board::SuitsPlace(const Hextile& tile, Coordinate place) const {
  const Hextile& owner = *std::ranges::find(tiles, place, &Hextile::origin);
  return tile.origin == place || (owner.bindLocks.empty() && tile.bindLocks.empty() && owner.HasSameLines(tile));
}

std::optional<std::pair<int, int>> Board::ExchangeToMake() const {
  std::vector<int> wrong;
  for (int i = 0; i < std::ssize(tiles); i++)
    if (tiles[i].Movable() && !SuitsPlace(tiles[i], tiles[i].coordinate)) wrong.push_back(i);
  for (int i : wrong)
    for (int k : wrong)
      if (tiles[i].CanSwap(tiles[k]) && tiles[k].CanSwap(tiles[i]) && SuitsPlace(tiles[i], tiles[k].coordinate))
        return {{i, k}};
  return {};
}

bool Board::CheckHexUnlocked() {
  bool hasOpened = false;
  for (const Hextile& locked : tiles) {
    auto isKey = [&](const Hextile& tile) { return tile.HasBindLocked(locked.lockedGroup); };
    auto fits = [&](const Hextile& tile) { return tile.CheckBindLockedFitted(locked.lockedGroup); };
    if (!locked.inLocking || std::ranges::none_of(tiles, isKey) || !std::ranges::all_of(tiles, fits)) continue;
    Unlock(locked.lockedGroup);
    hasOpened = true;
  }
  return hasOpened;
}

void Board::Unlock(int group) {
  for (Hextile& tile : tiles) tile.inLocking &= tile.lockedGroup != group;
  for (HexEndpoint& endpoint : endpoints) endpoint.inLocking &= endpoint.lockedGroup != group;
}

// ---- Solved: a line of each colour runs from endpoint to endpoint, and no piece of line is left over

bool Board::CheckGameCompleted() const { return std::ranges::all_of(tiles, &Hextile::Fitted) || AreAllLinked(); }

bool Board::AreAllLinked() const {
  std::set<int> groups;
  std::map<const BaseHex*, size_t> passes;
  for (const HexEndpoint& endpoint : endpoints) {
    if (!groups.insert(endpoint.group).second) continue;
    const Path link = CheckLink(endpoint);
    if (link.empty()) return false;
    for (const BaseHex* cell : link) passes[cell]++;
  }
  auto isUsedUp = [&](const Hextile& tile) { return passes[&tile] >= std::max<size_t>(1, tile.lines.size()); };
  return std::ranges::all_of(tiles, isUsedUp);
}

namespace {

const BaseHex* BeforeLast(const Board::Path& link) { return link.size() > 1 ? link.end()[-2] : nullptr; }

// Whether the link has already passed the edge to `next`. A line may cross itself within a cell, but passing an edge
// twice means a loop.
bool HasCrossed(const Board::Path& link, const BaseHex* next) {
  auto isThatEdge = [=, here = link.back()](const BaseHex* from, const BaseHex* to) {
    return (from == here && to == next) || (from == next && to == here);
  };
  return std::ranges::adjacent_find(link, isThatEdge) != link.end();
}

bool LinkCondition(const Board::Path& link, const BaseHex* next, int group) {
  return link.back()->CanLink(group, BeforeLast(link), next) && !HasCrossed(link, next);
}

std::string Told(const Board::Path& link) {
  std::string text;
  for (const BaseHex* cell : link)
    text += "(" + std::to_string(cell->coordinate.x) + ", " + std::to_string(cell->coordinate.y) + ")->";
  return text;
}

}  // namespace

Board::Path Board::CheckLink(const HexEndpoint& start, bool printLog) const {
  std::vector<Path> links = {{&start}};
  LinkToNeighbors(links, start.group);
  if (printLog) Log("the link : " + Told(links[0]));
  for (const Path& link : links) {
    auto* end = dynamic_cast<const HexEndpoint*>(link.back());
    if (!end || end == &start || !end->CanLink(start.group, BeforeLast(link), nullptr)) continue;
    if (printLog) Log("the full link : " + Told(link));
    return link;
  }
  return {};
}

// Extends the links cell by cell as far as possible. Only the longest ones are kept.
void Board::LinkToNeighbors(std::vector<Path>& links, int group) const {
  while (true) {
    std::vector<Path> longer;
    for (const Path& link : links)
      for (const BaseHex* next : TryToFindNeighbors(*link.back()))
        if (LinkCondition(link, next, group)) longer.emplace_back(link).push_back(next);
    if (longer.empty()) return;
    links = std::move(longer);
  }
}

Board::Path Board::TryToFindNeighbors(const BaseHex& cell) const {
  Path neighbors;
  for (int dx : {-1, 0, 1})
    for (int dy : {-1, 0, 1}) {
      const BaseHex* next = GetItem({cell.coordinate.x + dx, cell.coordinate.y + dy});
      if (next && cell.IsNeighbor(*next)) neighbors.push_back(next);
    }
  return neighbors;
}

// ---- Hints move some tiles to their places

int Board::TipSize() const {
  const int from = int(0.1f * float(tiles.size())), below = int(0.4f * float(tiles.size()));
  return std::clamp(from < below ? Random::Int(from, below) : from, 1, 3);
}

std::vector<Board::Tip> Board::Tips(int n) {
  std::vector<Tip> tips;
  for (int chosen : ChooseTips(n)) {
    Hextile& tile = tiles[chosen];
    if (!std::exchange(tile.canOperate, false)) continue;  // ChooseTips() may return a linked group twice
    const int displaced = int(std::ranges::find(tiles, tile.origin, &BaseHex::coordinate) - tiles.begin());
    tile.angle = 0;
    DoSwap(chosen, displaced);
    tips.push_back({chosen, displaced});
  }
  return tips;
}

std::vector<int> Board::ChooseTips(int n) const {
  std::vector<int> candidates, chosen;
  // Fixed tiles need no hint, but Fitted() is false for some of them: those that were fixed while they were locked.
  for (int i = 0; i < std::ssize(tiles); i++)
    if (tiles[i].canOperate && !tiles[i].Fitted()) candidates.push_back(i);
  Random::Shuffle(candidates);
  for (int tile : candidates) {
    const std::vector<int> together = TurningWith(tile);
    if (std::ssize(chosen) < n && std::ssize(together) <= n)
      chosen.insert(chosen.end(), together.begin(), together.end());
  }
  // Linked groups may have made the hint too large: removes single tiles. The loop skips the tile after each removed
  // one, so a hint may still have more than `n` tiles.
  for (size_t i = 0; i < chosen.size() && std::ssize(chosen) > n; i++)
    if (!tiles[chosen[i]].HasLinked()) chosen.erase(chosen.begin() + std::ptrdiff_t(i));
  return chosen;
}

}  // namespace QZCommon
