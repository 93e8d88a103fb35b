// calmo-nuts PACKAGE FILE: draws each nuts-and-bolts board in FILE as a small image, with one pixel per nut. The top of
// FILE explains its format.
#include <boards/maker.h>

#include <sstream>

#include "levels/sorting/NutBoltSort/nut_board.h"

namespace {

using namespace NutBoltSort;

// One image, written under each of the names in `files`, which are without folder and extension.
struct Board {
  std::vector<std::string> files;
  std::vector<std::vector<Color>> rows = {};  // the top row first

  std::string ToPng() const {
    // A header line without rows below it ends up here; without this check, rows[0] wouldn't
    // exist.
    if (rows.empty()) throw std::runtime_error(files[0] + " has no rows");
    Picture picture(int(rows[0].size()), int(rows.size()));
    // The picture's row 0 is the bottom one, so the rows are taken in reverse: of three rows, y =
    // 0 shows rows[2]. ReadRow has made sure that all rows are as long as the first.
    for (int y = 0; y < picture.height; y++)
      for (int x = 0; x < picture.width; x++) picture.Set(x, y, rows[picture.height - 1 - y][x]);
    const std::vector<std::uint8_t> bytes = engine::draw::ToPng(picture);
    return {bytes.begin(), bytes.end()};
  }
};

// A "level" or "guide" line opens a board, and each other line adds a row to the board opened
// last.
class Reader : public boards::Maker {
  void ReadLine(std::string line) override {
    std::istringstream words(line);
    std::string verb;
    // Blank lines are skipped, even between the rows of a board.
    if (!(words >> verb)) return;
    if (verb == "level") {
      const std::string level = "Level" + std::to_string(int(Number(words)));
      boards_.push_back({{level + "_1", level + "_2"}});  // the images of the bolts and of the nuts are equal
    } else if (verb == "guide") {
      boards_.push_back({{"Guide"}});
    } else if (boards_.empty()) {
      throw std::runtime_error("expected \"level\" or \"guide\" before this line");
    } else {
      ReadRow(line, boards_.back());
    }
  }

  // Spaces only separate nuts: ". . ." and "..." both give three pixels. The first row is compared
  // with itself, so it sets the width.
  static void ReadRow(const std::string& line, Board& board) {
    std::vector<Color>& row = board.rows.emplace_back();
    for (char letter : line)
      if (letter != ' ') row.push_back(ColorOf(letter));
    if (row.size() != board.rows[0].size()) throw std::runtime_error("this row is not as long as the first");
  }

  // A dot becomes a pixel with all four channels zero. Other letters must be in nutColors, or the
  // line is refused.
  static Color ColorOf(char letter) {
    if (letter == '.') return {0, 0, 0, 0};
    const NutColor* color = std::ranges::find(nutColors, letter, &NutColor::letter);
    if (color == std::end(nutColors)) throw std::runtime_error(std::string("unknown nut \"") + letter + "\"");
    return color->hex;
  }

  cache::Files Make() override {
    cache::Files files;
    for (const Board& board : boards_)
      for (const std::string& file : board.files) files["NutBoltSort/" + file + ".png"] = board.ToPng();
    return files;
  }

  std::vector<Board> boards_;
};

}  // namespace

int main(int count, char** words) { return Reader().Main(count, words); }
