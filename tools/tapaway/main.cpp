// calmo-tapaway PACKAGE FILE: generates "TapAway_Level.json", the list of the tap-away boards in FILE. The top of FILE
// explains its format.
#include <boards/maker.h>

#include <algorithm>
#include <sstream>

#include "data/tap_away/level_file.h"
#include "fill.h"
#include "solve.h"

namespace {

using namespace TapAway;
using Rows = std::vector<std::string>;

constexpr int mostTries = 500;
constexpr float room = 5.5f;  // largest height of a board, in world units

// Keeps its state from line to line, so the order in FILE matters: a shape has to be drawn above
// the "play" line that uses it.
class Reader : public boards::Maker {
  void ReadLine(std::string line) override {
    std::istringstream words(line);
    std::string verb;
    if (!(words >> verb)) return;
    if (verb == "shapes") ReadNames(line);
    else if (verb == "play") ReadBoards(words);
    else ReadRow(line);
  }

  cache::Files Make() override { return {{"TapAway_Level.json", list_.ToText()}}; }

  // ---- Shapes: drawn side by side, each below its name

  void ReadNames(const std::string& line) {
    columns_.clear();
    // The key is the column in which a name begins: "shapes cat dog" gives 7 for cat and 11 for
    // dog. ReadRow finds the rows of a shape by this column.
    for (size_t at = line.find(' '); (at = line.find_first_not_of(' ', at)) != line.npos; at = line.find(' ', at))
      if (shapes_.contains(columns_[at] = WordAt(line, at)))
        throw std::runtime_error("two shapes are named " + columns_[at]);
  }

  void ReadRow(const std::string& line) {
    if (line.find_first_not_of(" .#^>v<O@") != line.npos)
      throw std::runtime_error("expected a row of shapes, made of . # ^ > v < O @");
    // A row must begin exactly in the column of its name. A space there, or a line that ends
    // earlier, adds nothing to that shape, so shapes may differ in height.
    for (const auto& [at, name] : columns_)
      if (const std::string row = WordAt(line, at); !row.empty()) shapes_[name].push_back(row);
  }

  static std::string WordAt(const std::string& line, size_t at) {
    return at < line.size() ? line.substr(at, line.find(' ', at) - at) : "";
  }

  // ---- Boards

  void ReadBoards(std::istream& words) {
    // Settings apply to the shapes after them on the same line: with "knots 3 cat knots 7 dog",
    // cat gets 3 and dog 7. The next line starts from the defaults again.
    Recipe recipe;
    for (std::string word; words >> word;) {
      if (word == "knots") recipe.knots = std::clamp(int(Number(words)), 0, 9);
      else if (word == "slides") recipe.slides = int(Number(words));
      else if (word == "needed") recipe.needsSlides = true;
      else if (word == "turners") recipe.turners = int(Number(words));
      else if (shapes_.contains(word)) AddBoard(word, recipe);
      else throw std::runtime_error("unknown word \"" + word + "\"");
    }
  }

  void AddBoard(const std::string& name, Recipe recipe) {
    Rows rows = shapes_[name];
    // The number of the board is the seed, so the same FILE gives the same boards again. A board
    // inserted in between gives all later ones another seed.
    std::mt19937 random(++count_);
    // A shape with a # gets its arrows from Fill. Any other shape is a finished board, which is
    // only checked.
    const bool isOpen = std::ranges::any_of(rows, [](const std::string& row) { return row.find('#') != row.npos; });
    // The second, fourth, sixth use of a shape is mirrored.
    const bool isMirrored = uses_[name]++ % 2;
    for (std::string& row : rows) {
      std::ranges::replace(row, '#', '^');
      if (isMirrored) std::ranges::reverse(row);
    }
    const Board shape = Board::FromRows(rows);
    for (int tries = 0; tries < mostTries; tries++) {
      const std::optional<Board> board = isOpen ? Fill(shape, recipe, random) : shape;
      // If slides are needed, a board that can also be cleared without them is dropped and the
      // next attempt starts.
      if (!board || (recipe.needsSlides && Solve(WithoutSlides(*board), recipe.turners))) continue;
      const int turners = board->Count(Piece::Rotate);
      const auto taps = Solve(*board, turners);
      if (!taps) throw std::runtime_error(name + " can't be cleared");
      // Accepts only boards on which every turning block has to be turned.
      if (std::ssize(*taps) == board->Count(Piece::Arrow) + turners) return Keep(name, *board, *taps);
    }
    throw std::runtime_error(name + " has no room for all these pieces");
  }

  static Board WithoutSlides(Board board) {
    std::erase_if(board.pieces, [](const auto& entry) { return entry.second.kind == Piece::Slide; });
    return board;
  }

  void Keep(const std::string& name, const Board& board, const std::vector<Cell>& taps) {
    std::string answer;
    for (Cell tap : taps) answer += (answer.empty() ? "" : " ") + tap.Name();
    const std::string id = "Main_level_" + std::to_string(count_);
    list_["Levels"].Add(id);
    // Reads the new level back, so that the height is checked on the layout that ReadLevel
    // returns. With corner.y 2 and blocks 1 wide, the height is 5, which fits.
    const std::optional<Layout> layout = ReadLevel(list_[id] = WriteLevel(board, answer));
    if (!layout || 2 * layout->corner.y + layout->blockWidth > room)
      throw std::runtime_error(name + " doesn't fit on the screen");
  }

  std::map<size_t, std::string> columns_;
  std::map<std::string, Rows> shapes_;
  std::map<std::string, int> uses_;
  engine::Json list_;
  unsigned count_ = 0;
};

}  // namespace

int main(int count, char** words) { return Reader().Main(count, words); }
