// "calmo-tubes > content/tables/WaterSort_Level.json" generates the levels of the water sort, from the first pour to
// fourteen tubes. "calmo-tubes TUBES [PORTION]" solves one board, written like "lanes" in that file, and prints the
// moves as lines of a play script. PORTION is the largest number of slots that one move may empty: 4 for water, which
// is the default, or 1 for items that move one at a time.
#include <iostream>
#include <numeric>
#include <sstream>

#include "tubes/solver.h"

using Rows = std::vector<std::vector<int>>;  // the slots of each tube from the top; 0 is empty

namespace {

struct Shape {
  int filled;                // number of tubes that hold a mixture
  std::vector<int> helpers;  // capacity of each empty tube
};

// The first ten levels. Those without small tubes are also used for sorting cats, fruit and donuts.
const Rows first{{0, 0, 2, 2}, {0, 0, 2, 2}};
const Shape beginning[] = {{2, {4}},    {2, {4}},    {3, {4, 4}}, {3, {4}},   {4, {4, 4}},
                           {4, {4, 2}}, {4, {4, 4}}, {5, {4, 4}}, {5, {4, 4}}};

// All later levels: ten for each shape. They grow harder, but the last of the ten is easy.
const Shape chapters[] = {{4, {4, 2}},     {5, {4, 4}},    {5, {4, 3}},     {6, {4, 4}},    {7, {4, 2, 2}},
                          {5, {4, 2}},     {7, {4, 3, 1}}, {4, {4, 1}},     {8, {4, 3, 2}}, {8, {4, 3, 1}},
                          {6, {4, 3}},     {9, {4, 4, 2}}, {7, {4, 4}},     {9, {4, 3, 2}}, {6, {4, 2}},
                          {10, {4, 4, 2}}, {7, {4, 3}},    {10, {4, 4, 1}}, {8, {4, 4}},    {11, {4, 4, 1}},
                          {8, {4, 3}},     {9, {4, 4}},    {10, {4, 4}},    {11, {4, 4}}};

// Like std::shuffle, but with the same result in every standard library
template <class T> void Shuffle(std::vector<T>& items, std::mt19937& random) {
  for (size_t i = items.size(); i > 1; i--) std::swap(items[i - 1], items[random() % i]);
}

// Picks colours that are easy to tell apart: one of each family of similar colours, before any family gets a second
// one.
std::vector<int> Kinds(int count, std::mt19937& random) {
  std::vector<std::vector<int>> families{{2}, {7, 8, 9}, {1, 4}, {3, 5}, {6}};
  std::vector<int> kinds;
  for (auto& family : families) Shuffle(family, random);
  for (size_t member = 0; member < 3; member++)
    for (const auto& family : families)
      if (member < family.size()) kinds.push_back(family[member]);
  for (int i = 0; int(kinds.size()) < count; i++) kinds.push_back(kinds[i]);
  kinds.resize(count);
  return kinds;
}

Rows Deal(const Shape& shape, std::mt19937& random) {
  std::vector<int> slots;
  for (int kind : Kinds(shape.filled, random)) slots.insert(slots.end(), 4, kind);
  Shuffle(slots, random);
  Rows rows;
  for (auto slot = slots.begin(); slot != slots.end(); slot += 4) rows.push_back({slot, slot + 4});
  for (int helper : shape.helpers) rows.push_back(std::vector<int>(helper));
  return rows;
}

bool IsMixed(const Rows& rows) {
  return std::ranges::all_of(SortBoard(rows).tubes, [](const SortTube& tube) { return tube.TopBand() < 3; });
}

// Deals many boards, and returns a solvable one of the given hardness: from 0, the easiest, to 1.
Rows Choose(const Shape& shape, double hardness, int level) {
  std::mt19937 random(level);
  std::vector<std::tuple<int, int, Rows>> deals;  // from hard to easy
  while (deals.size() < 40) {
    Rows rows = Deal(shape, random);
    SortBoard board(rows);
    // The tutorial of level 2 shows a move from the first tube to the last, so the board must be solvable after that
    // move.
    if (level == 2) board.Move(0, board.tubes.size() - 1);
    int length = IsMixed(rows) ? tubes::Solve(board).size() : 0;
    if (length > 0) deals.push_back({tubes::LuckyWins(board, random), -length, rows});
  }
  std::ranges::sort(deals);
  return std::get<Rows>(deals[std::lround((1 - hardness) * (deals.size() - 1))]);
}

// Makes sure that the player can't get stuck, as items can't be moved back. Returns the given board if it is safe, or
// else the next random board that is safe and takes at least as many moves.
Rows NeverLost(Rows rows, const Shape& shape, int level) {
  std::mt19937 random(level);
  const size_t length = tubes::Solve(SortBoard(rows, 1)).size();
  if (!tubes::WayToLose(SortBoard(rows, 1))) return rows;
  for (;;) {
    rows = Deal(shape, random);
    SortBoard water(rows), items(rows, 1);
    if (!IsMixed(rows) || tubes::Solve(water).empty() || tubes::Solve(items).size() < length) continue;
    if (!tubes::WayToLose(items)) return rows;
  }
}

void WriteList() {
  std::vector<Rows> levels{first};
  for (const Shape& shape : beginning) {
    int level = levels.size() + 1;
    Rows rows = Choose(shape, 0.4, level);
    levels.push_back(shape.helpers.back() == 4 ? NeverLost(rows, shape, level) : rows);
  }
  for (const Shape& shape : chapters)
    for (int i = 0; i < 10; i++) levels.push_back(Choose(shape, i < 9 ? 0.2 + 0.08 * i : 0, levels.size() + 1));

  std::cout << "{\n  \"levels\": [";
  for (size_t level = 0; level < levels.size(); level++) {
    std::cout << (level ? ",\n" : "\n") << "    { \"id\": \"" << level + 1 << "\", \"lanes\": \"";
    for (size_t tube = 0; tube < levels[level].size(); tube++)
      for (size_t slot = 0; slot < levels[level][tube].size(); slot++)
        std::cout << (slot ? "," : tube ? ";" : "") << levels[level][tube][slot];
    std::cout << "\" }";
  }
  std::cout << "\n  ]\n}\n";
}

bool WriteWay(const std::string& lanes, int portion) {
  Rows rows;
  std::istringstream tubes(lanes);
  for (std::string tube, slot; std::getline(tubes, tube, ';');) {
    rows.emplace_back();
    for (std::istringstream slots(tube); std::getline(slots, slot, ',');) rows.back().push_back(std::stoi(slot));
  }
  auto way = tubes::Solve(SortBoard(rows, portion));
  std::cout << "only from the start\n" << tubes::Taps(way) << "won\n";
  return !way.empty();
}

}  // namespace

int main(int count, char** words) {
  if (count == 1) return WriteList(), 0;
  return WriteWay(words[1], count > 2 ? std::stoi(words[2]) : 4) ? 0 : 1;
}
