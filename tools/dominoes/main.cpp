// calmo-dominoes PACKAGE FILE: generates a level file for each domino table in FILE. The top of FILE explains its
// format.
#include <boards/maker.h>

#include <cmath>
#include <map>
#include <numbers>
#include <sstream>

#include "rows.h"

namespace {

using namespace dominoes;

// ReadLine gathers the tables, and Make turns each of them into a file. A "step", "row" or "pair"
// belongs to the last table begun, so a table has to come before them.
class Reader : public boards::Maker {
  void ReadLine(std::string line) override {
    std::ranges::replace(line, ',', ' ');
    std::istringstream words(line);
    std::string verb, name;
    if (!(words >> verb)) return;
    if (verb == "table") {
      tables_.emplace_back();
    } else if (verb == "call") {
      words >> name;
      // Keeps the rest of the line unread. ReadRow interprets it where a row uses the name, so the
      // name must be defined above that row, and mistakes in it show up only there.
      std::getline(words, called_[name]);
    } else if (verb != "step" && verb != "row" && verb != "pair") {
      throw std::runtime_error("unknown word \"" + verb + "\"");
    } else if (tables_.empty()) {
      throw std::runtime_error("expected \"table\" before this line");
    } else if (verb == "step") {
      // At least 1, which makes SetUp move on by 4 or more points after each domino.
      tables_.back().step = std::max(1.f, Number(words));
    } else {
      Row& row = tables_.back().rows.emplace_back(Row{.isMirrored = verb == "pair"});
      ReadRow(words, row);
      if (row.corners.size() < 2 || row.colours.empty())
        throw std::runtime_error("a row needs at least two points and a colour");
    }
  }

  cache::Files Make() override {
    cache::Files files;
    engine::Json list;
    for (int number = 1; const Table& table : tables_) {
      const std::string id = "Level_" + std::to_string(number++);
      files["Domino/" + id + ".json"] = engine::ToJson(SetUp(table)).ToText();
      list["Levels"].Add(id);
    }
    files["Domino_Level.json"] = list.ToText();
    return files;
  }

  // Words are tried as a number, an arc, a colour and then a name, so a name that also reads as a
  // colour is taken as the colour. A name's words may contain further names.
  void ReadRow(std::istream& words, Row& row) const {
    for (std::string word; words >> word;) {
      float x = 0;
      if (std::istringstream(word) >> x) {
        row.corners.emplace_back(x, Number(words));
      } else if (word == "arc" || word == "coil") {
        ReadArc(words, word == "coil", row);
      } else if (auto colour = engine::ParseColor(word)) {
        row.colours.push_back(*colour);
      } else if (called_.contains(word)) {
        std::istringstream meant(called_.at(word));
        ReadRow(meant, row);
      } else {
        throw std::runtime_error("unknown word \"" + word + "\"");
      }
    }
  }

  static void ReadArc(std::istream& words, bool isCoil, Row& row) {
    // Braces make the two calls run from left to right, so x is read before y.
    const Vec middle{Number(words), Number(words)};
    const float radius = Number(words), lastRadius = isCoil ? Number(words) : radius;
    // No step exceeds 10 degrees: 0 to 90 gives 9 + 1 = 10 steps and, with both ends, 11 corners.
    // The extra step also prevents 0 / 0 below when the two angles are equal.
    const float from = Number(words), to = Number(words), steps = std::ceil(std::abs(to - from) / 10) + 1;
    for (float step = 0; step <= steps; step++) {
      const float angle = std::lerp(from, to, step / steps) * std::numbers::pi_v<float> / 180;
      row.corners.push_back(middle +
                            Vec(std::cos(angle), std::sin(angle)) * std::lerp(radius, lastRadius, step / steps));
    }
  }

  std::vector<Table> tables_;
  std::map<std::string, std::string> called_;
};

}  // namespace

int main(int count, char** words) { return Reader().Main(count, words); }
