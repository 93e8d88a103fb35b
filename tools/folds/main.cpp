// calmo-folds PACKAGE FILE: checks each paper-fold sheet in FILE and writes its files. The top of FILE explains its
// format.
#include <boards/maker.h>

#include <sstream>

#include "layout.h"
#include "press.h"
#include "proof.h"

namespace {

using namespace folds;

constexpr size_t sheetsWithoutWrongOrder = 3;

// Each sheet is laid out, proved and drawn as soon as its line is read, so a "motifs" line applies
// only to the sheets after it. Make just adds the shared files.
class Reader : public boards::Maker {
  void ReadLine(std::string line) override {
    std::istringstream words(line);
    std::string first, name, colour;
    if (!(words >> first >> name)) return;
    if (first == "motifs") return void(drawings_ = cache::Read(name));
    if (!(words >> colour) || !engine::ParseColor(colour)) throw std::runtime_error("expected a colour like #f4574a");
    // Braces guarantee evaluation from left to right, so x, y and size are read in this order.
    const Motif motif{name, {Number(words), Number(words)}, Number(words)};
    AddSheet("Level_" + std::to_string(std::stoi(first)), motif, colour, ReadLayout(words));
  }

  static Layout ReadLayout(std::istream& words) {
    static const std::map<std::string, Vec> compass = {{"N", {0, 1}},   {"NE", {1, 1}}, {"E", {1, 0}},
                                                       {"SE", {1, -1}}, {"S", {0, -1}}, {"SW", {-1, -1}},
                                                       {"W", {-1, 0}},  {"NW", {-1, 1}}};
    Layout layout;
    // After "trim", the rest of the line goes to the trims: "N 100 E 80 trim SW 60" gives two
    // flaps and one trim. The order of the flaps matters, as it is the one that wins.
    std::vector<Flap>* list = &layout.flaps;
    for (std::string word; words >> word;) {
      if (word == "trim") list = &layout.trims;
      else if (!compass.contains(word)) throw std::runtime_error("unknown word \"" + word + "\"");
      else list->push_back({compass.at(word), Number(words)});
    }
    return layout;
  }

  void AddSheet(const std::string& id, const Motif& motif, const std::string& colour, const Layout& layout) {
    Plate print{int(Fold::printPixels)};
    print.Print(drawings_, motif);
    Fold::FoldJsonData data = LayOut(layout);
    data.FoldDataId = motif.name;
    data.WinConditions = Prove(data, print.InkedPoints());
    // No conditions means that no order can lose. `ids_` doesn't contain this sheet yet, so the
    // first three may do so and the fourth throws.
    if (data.WinConditions.empty() && ids_.size() >= sheetsWithoutWrongOrder)
      throw std::runtime_error("every folding order wins");

    // Converts the motif's place from sheet pixels to pixels of the print.
    const Vec offset = motif.middle * (Fold::printPixels / Fold::ImageWidth);
    const std::string folder = "FoldPaper/FoldData/" + motif.name + "/";
    ids_.push_back(id);
    Add("Fold/" + id + ".json",
        engine::ToJson(Fold::FoldLevelData{motif.name, motif.name, offset.x, offset.y, colour}).ToText());
    Add("FoldPaper/" + motif.name + ".png", print.ToPng());
    Add(folder + "FoldData_" + motif.name + ".json", engine::ToJson(data).ToText());
    const Fold::Sheet sheet(data);
    // File numbers start at 1, areas at 0: with three areas, masks 1 and 2 belong to areas 0 and
    // 1.
    for (int number = 1; number < sheet.AreaCount(); number++)
      Add(folder + motif.name + "_Mask_" + std::to_string(number) + ".png",
          Mask(int(Fold::ImageWidth), sheet.CoversOf(number - 1)));
  }

  static std::string Mask(int pixels, const std::vector<Fold::Shape>& blanks) {
    Plate mask(pixels);
    mask.FillAround(blanks);
    return mask.ToPng();
  }

  void Add(const std::string& path, std::string bytes) {
    // `emplace` keeps an existing entry and reports it, so a repeated level number or motif name
    // throws instead of replacing files.
    if (!files_.emplace(path, std::move(bytes)).second) throw std::runtime_error("two sheets have the file " + path);
  }

  cache::Files Make() override {
    engine::Json list;
    list["Levels"] = engine::ToJson(ids_);
    Add("PaperFold_Level.json", list.ToText());
    // Without blanks, the mask is a single white pixel.
    Add("FoldPaper/1px.png", Mask(1, {}));
    return files_;
  }

  std::string drawings_;
  std::vector<std::string> ids_;
  cache::Files files_;
};

}  // namespace

int main(int count, char** words) { return Reader().Main(count, words); }
