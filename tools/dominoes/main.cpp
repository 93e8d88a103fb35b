// calmo-dominoes PACKAGE FILE: makes a level file of each table that is described there. The file tells its own words.
#include <cache/cache.h>

#include <cmath>
#include <iostream>
#include <map>
#include <numbers>
#include <sstream>

#include "rows.h"

namespace {

using namespace dominoes;

class Reader {
 public:
  std::vector<Table> tables;

  void ReadLine(std::string line) {
    std::ranges::replace(line, ',', ' ');
    std::istringstream words(line.substr(0, line.find("//")));
    std::string verb, name;
    if (!(words >> verb)) return;
    if (verb == "table") {
      tables.emplace_back();
    } else if (verb == "call") {
      words >> name;
      std::getline(words, called_[name]);
    } else if (tables.empty()) {
      throw std::runtime_error("no table has begun");
    } else if (verb == "step") {
      tables.back().step = std::max(1.f, Number(words));
    } else if (verb == "row" || verb == "pair") {
      Row& row = tables.back().rows.emplace_back(Row{.isMirrored = verb == "pair"});
      ReadRow(words, row);
      if (row.corners.size() < 2 || row.colours.empty()) throw std::runtime_error("a row has two points and a colour");
    } else {
      throw std::runtime_error("what is " + verb + "?");
    }
  }

 private:
  static float Number(std::istream& words) {
    float number = 0;
    if (!(words >> number)) throw std::runtime_error("a number is missing");
    return number;
  }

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
        throw std::runtime_error("what is " + word + "?");
      }
    }
  }

  static void ReadArc(std::istream& words, bool isCoil, Row& row) {
    const Vec middle{Number(words), Number(words)};
    const float radius = Number(words), lastRadius = isCoil ? Number(words) : radius;
    const float from = Number(words), to = Number(words), steps = std::ceil(std::abs(to - from) / 10) + 1;
    for (float step = 0; step <= steps; step++) {
      const float angle = std::lerp(from, to, step / steps) * std::numbers::pi_v<float> / 180;
      row.corners.push_back(middle +
                            Vec(std::cos(angle), std::sin(angle)) * std::lerp(radius, lastRadius, step / steps));
    }
  }

  std::map<std::string, std::string> called_;
};

void Write(const std::filesystem::path& package, const std::vector<Table>& tables) {
  engine::Json list;
  for (int number = 1; const Table& table : tables) {
    const std::string id = "Level_" + std::to_string(number++);
    cache::Write(package / "Domino" / (id + ".json"), engine::ToJson(SetUp(table)).ToText());
    list["Levels"].Add(id);
  }
  cache::Write(package / "Domino_Level.json", list.ToText());
}

}  // namespace

int main(int count, char** words) {
  if (count != 3) return std::cerr << "calmo-dominoes PACKAGE FILE\n", 1;
  int number = 0;
  try {
    Reader reader;
    std::istringstream lines(cache::Read(words[2]));
    for (std::string line; std::getline(lines, line);) number++, reader.ReadLine(line);
    Write(words[1], reader.tables);
  } catch (const std::exception& error) {
    return std::cerr << words[2] << ":" << number << ": " << error.what() << "\n", 1;
  }
}
