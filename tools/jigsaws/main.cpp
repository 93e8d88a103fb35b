// calmo-jigsaws PACKAGE FILE: generates the level file, the image and the thumbnail of each jigsaw in FILE, their list,
// and the layouts of their pieces. The top of FILE explains its format.
#include <boards/maker.h>
#include <content/paint.h>
#include <content/parallel.h>
#include <content/picture.h>

#include <ranges>
#include <sstream>

#include "cuts.h"
#include "engine/draw/picture.h"

namespace {

using namespace engine;

// Folders with drawings: a jigsaw may show any picture of the game. Later folders take precedence, so the jigsaws' own
// drawings come last.
constexpr auto folders = {"content/props", "src", "src/puzzles/jigsaw/Jigsaw.drawings"};
// A drawing is rendered once at 960 pixels, and its tile of 360 pixels is shrunk from that
// picture.
constexpr int pixels = 960, tilePixels = 360;  // image sizes, as large as a phone shows them
constexpr int quality = 80;

// Renders the square from 0 0 to 1000 1000 of a drawing.
draw::Picture PaintSquare(const std::string& svg) {
  const std::string side = std::to_string(pixels);
  // The white rectangle fills whatever the drawing leaves empty, as a JPEG has no transparency.
  // The view box scales 1000 units to 960 pixels, so one unit becomes 0.96 pixels.
  const content::Painting painting =
      content::Paint("<svg width='" + side + "' height='" + side + "' viewBox='0 0 1000 1000'>" +
                     "<rect width='1000' height='1000' fill='#fff'/>" + svg + "</svg>");
  draw::Picture picture(pixels, pixels);
  // Rows are copied from the last to the first, so the picture stores them in the reverse order of
  // the painting. The shifts take a 32-bit pixel apart into four bytes: 0x11223344 becomes 22 33
  // 44 11.
  for (auto to = picture.pixels.begin(); int y : std::views::iota(0, pixels) | std::views::reverse)
    for (std::uint32_t pixel : std::span(painting.Row(y), pixels))
      for (int shift : {16, 8, 0, 24}) *to++ = std::uint8_t(pixel >> shift);
  return picture;
}

std::string AsJpg(const draw::Picture& picture) {
  const std::vector<std::uint8_t> bytes = draw::ToJpg(picture, quality);
  return {bytes.begin(), bytes.end()};
}

// ReadLine checks and collects the puzzles, and Make turns the collected ones into files. The
// drawings are indexed in the constructor, because ReadLine already looks names up.
class Reader : public boards::Maker {
 public:
  // Files are keyed by their name without folder and extension, so a later find replaces an
  // earlier one of the same name. The last folder lies inside "src" and is visited twice; the
  // second visit lets its drawings win. The paths are relative to the working directory, and a
  // missing folder throws.
  Reader() {
    for (const char* folder : folders)
      for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
        if (file.path().extension() == ".svg") drawings_[file.path().stem()] = file;
  }

 private:
  struct Puzzle {
    int number = 0;
    Jigsaw::JigsawLevel level;
    // Empty until Make fills it with the JPEGs "picture" and "tile".
    cache::Files pictures;
  };

  // A line holds the puzzle number, the drawing and two piece counts: "12 boat 64 25" is puzzle 12
  // with 8 x 8 or 5 x 5 pieces. Blank lines are skipped.
  void ReadLine(std::string line) override {
    std::istringstream words(line);
    if ((words >> std::ws).eof()) return;
    Puzzle puzzle{.number = int(Number(words))};
    // This also rules out duplicates, which would write to the same level file.
    if (!puzzles_.empty() && puzzle.number <= puzzles_.back().number)
      throw std::runtime_error("the numbers must increase from line to line");
    words >> puzzle.level.TexName;
    // PicturesOf relies on this check when it looks the name up with at().
    if (!drawings_.contains(puzzle.level.TexName))
      throw std::runtime_error("unknown drawing \"" + puzzle.level.TexName + "\"");
    puzzle.level.PieceCount = Count(words, 8);
    puzzle.level.CalmoPieceCount = Count(words, 5);
    puzzles_.push_back(puzzle);
  }

  // Squaring the side again rejects counts that aren't squares: no whole side gives 12.
  static int Count(std::istream& words, int longestSide) {
    const int count = int(Number(words)), side = Jigsaw::SideOf(count);
    if (side * side == count && side >= 3 && side <= longestSide) return count;
    throw std::runtime_error("the number of pieces must be a square, from 3 x 3 to " + std::to_string(longestSide) +
                             " x " + std::to_string(longestSide));
  }

  cache::Files Make() override {
    // Each call writes only to its own puzzle, so the threads need no lock for the results.
    content::ForEach(int(puzzles_.size()), int(std::thread::hardware_concurrency()),
                     [this](int i) { puzzles_[i].pictures = PicturesOf(puzzles_[i].level.TexName); });
    cache::Files files;
    Json list;
    auto file = [&](const std::string& name) -> std::string& { return files["Jigsaw/" + name]; };
    // Level files are named by puzzle number, but tiles by place in the list: puzzles 3 and 7 get
    // Level_3.json and Level_7.json, yet 1.jpg and 2.jpg.
    for (int place = 1; const auto& [number, level, pictures] : puzzles_) {
      const std::string id = "Level_" + std::to_string(number);
      list["Levels"].Add(id);
      file(id + ".json") = ToJson(level).ToText();
      file(level.TexName + ".jpg") = pictures.at("picture");
      file(std::to_string(place++) + ".jpg") = pictures.at("tile");
      // Layout 0 depends on the count alone, so puzzles of equal size write the same text to the
      // same file again. The other layout belongs to this puzzle.
      for (int count : {level.PieceCount, level.CalmoPieceCount})
        for (int whose : {0, number})
          file(Jigsaw::FileOf(count, whose) + ".json") = ToJson(jigsaws::Cut(Jigsaw::SideOf(count), whose)).ToText();
      for (int whose : {0, number})
        file("Pos_" + Jigsaw::FileOf(level.CalmoPieceCount, whose) + ".json") =
            ToJson(jigsaws::Scatter(Jigsaw::SideOf(level.CalmoPieceCount), whose)).ToText();
    }
    files["Jigsaw_Level.json"] = list.ToText();
    return files;
  }

  // The cache key comes from the SVG text, so an unchanged drawing is neither rendered nor encoded
  // again, even under another name.
  cache::Files PicturesOf(const std::string& name) const {
    const std::vector<content::Piece> nodes = content::ReadPicture(drawings_.at(name), drawings_).pieces;
    if (nodes.size() != 1) throw std::runtime_error(name + R"(.svg must be one <g id="Picture" data-sprite="">)");
    const std::string key = cache_.Key({nodes[0].svg});
    if (std::optional<cache::Files> kept = cache_.Find(key)) return *kept;
    const draw::Picture picture = PaintSquare(nodes[0].svg);
    const cache::Files made = {{"picture", AsJpg(picture)},
                               {"tile", AsJpg(draw::Shrunk(picture, tilePixels, tilePixels))}};
    cache_.Keep(key, made);
    return made;
  }

  const cache::Cache cache_{TOOL_SUM, cache::UsualFolder()};
  content::Props drawings_;
  std::vector<Puzzle> puzzles_;
};

}  // namespace

int main(int count, char** words) { return Reader().Main(count, words); }
