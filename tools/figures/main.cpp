// calmo-figures PACKAGE FILE: generates a level file for each one-line figure in FILE. The top of FILE explains its
// format.
#include <boards/maker.h>

#include <cmath>
#include <map>
#include <sstream>

#include "puzzles/oneline/dot_level_model.h"
#include "route.h"

namespace {

using engine::Color;
using figures::Vec;

constexpr int columns = 13, rows = 15;
constexpr float cell = 75;  // size of a grid cell, in canvas pixels
constexpr float eyeRadius = 0.5f;
constexpr Color smileColour(0.29f, 0.19f, 0.22f);
// Integer division gives (6, 7), the exact middle point, because both counts are odd.
constexpr Vec gridMiddle{columns / 2, rows / 2};

// The number of a grid point: row by row, from the lower left.
int NumberOf(Vec place) { return (rows - 1 - int(place.y)) * columns + int(place.x); }
// The grid's middle falls on the canvas middle, so (12, 7) lies 6 * 75 = 450 pixels to its right.
// Fractional places work too.
Vec OnCanvas(Vec place) { return Dot::canvasMiddle + (place - gridMiddle) * cell; }
// Mirrors at column 6: x = 2 becomes 10, and points in column 6 are their own twins.
Vec Twin(Vec place) { return {columns - 1 - place.x, place.y}; }

// The outline of a smiling mouth, which is thickest in the middle
std::vector<Vec> Smile(Vec middle, float width) {
  constexpr int steps = 8;
  std::vector<Vec> corners;
  auto add = [&](int step, float side) {
    // `along` runs from -1 to 1, and the sag is 0 at both ends. In the middle, a width of 2 sags
    // by 0.72 cells and is 0.26 thick. The thickness doesn't depend on the width.
    const float along = 2 * float(step) / steps - 1, sag = width * 0.36f * (1 - along * along);
    corners.push_back(middle + Vec(along * width / 2, sag + side * (0.06f + 0.07f * (1 - along * along))));
  };
  for (int step = 0; step <= steps; step++) add(step, -1);
  // The second edge runs backwards, so that the corners form a ring that doesn't cross itself.
  for (int step = steps; step >= 0; step--) add(step, 1);
  return corners;
}

struct Figure {
  std::string name;
  std::vector<figures::Link> lines;
  int arrows = 0;
  Dot::DotLevelModel colours;  // areas, paint and spots, still in grid coordinates

  // The offset that centres the figure in the grid, in whole cells
  Vec Shift() const {
    // Starts at an end of a line rather than at the origin, which may lie outside the figure.
    engine::Rect around{lines[0].from.x, lines[0].from.y};
    for (const figures::Link& line : lines)
      for (Vec end : {line.from, line.to}) around.Encapsulate({end.x, end.y});
    const Vec way = gridMiddle - around.Centre();
    // Whole cells keep the points on grid points. A figure from x = 0 to 5 has its centre at 2.5,
    // so it moves by 3, not 3.5. Rounding towards zero also can't push it past the grid's edge.
    return {std::trunc(way.x), std::trunc(way.y)};
  }

  Dot::DotLevelModel Level() const try {
    // Must come before Shift, which reads lines[0]: Route throws if the figure has no lines.
    const std::vector<figures::Link> route = figures::Route(lines, arrows);
    const Vec shift = Shift();
    Dot::DotLevelModel level = colours;
    for (const figures::Link& link : route)
      level.Links.push_back({NumberOf(link.from + shift), NumberOf(link.to + shift), link.isDouble, link.isOneWay});
    for (auto* patches : {&level.Areas, &level.Paints})
      for (Dot::Patch& patch : *patches)
        for (Vec& corner : patch.Corners) corner = OnCanvas(corner + shift);
    // A radius is a length, so it is scaled but not shifted.
    for (Dot::Spot& spot : level.Spots) spot.Middle = OnCanvas(spot.Middle + shift), spot.Radius *= cell;
    return level;
  } catch (const std::exception& error) {
    throw std::runtime_error("figure" + name + ": " + error.what());
  }
};

// Collects colours and figures line by line; Make then turns each figure into a level. Routes are
// calculated only there, so an error in a route appears after reading, and names its figure.
class Reader : public boards::Maker {
  void ReadLine(std::string line) override {
    // Commas count as spaces, so "3,4" and "3 4" are the same point.
    std::ranges::replace(line, ',', ' ');
    std::istringstream words(line);
    std::string verb;
    if (!(words >> verb)) return;
    if (verb == "figure") {
      // The name keeps the space after the verb, which separates it from "figure" in the error
      // message of Level.
      std::getline(words, figures_.emplace_back().name);
    } else if (verb == "colour") {
      const std::string name = Word(words);
      // Colours are looked up when a line is read. So a name can be defined by an earlier one, and
      // a later redefinition doesn't change parts that were already read.
      colours_[name] = ColourCalled(Word(words));
    } else if (figures_.empty()) {
      throw std::runtime_error("only \"colour\" lines may come before the first figure, but found \"" + verb + "\"");
    } else {
      ReadPart(verb, words, figures_.back());
    }
  }

  void ReadPart(const std::string& verb, std::istream& words, Figure& figure) const {
    if (verb == "arrows") {
      figure.arrows = int(Number(words));
    } else if (verb == "line") {
      for (const std::vector<Vec>& points : ReadShapes(words)) Join(points, figure);
    } else if (verb == "paint") {
      const Color colour = ColourCalled(Word(words));
      // Paint isn't joined into lines, so its corners needn't be grid points, unlike those of
      // areas.
      for (const std::vector<Vec>& corners : ReadShapes(words)) figure.colours.Paints.push_back({colour, corners});
    } else if (verb == "smile") {
      const float width = Number(words);
      for (const std::vector<Vec>& middles : ReadShapes(words))
        for (Vec middle : middles) figure.colours.Paints.push_back({smileColour, Smile(middle, width)});
    } else if (verb == "spot" || verb == "eye") {
      const bool isEye = verb == "eye";
      const Color colour = isEye ? Color() : ColourCalled(Word(words));
      const float radius = isEye ? eyeRadius : Number(words);
      for (const std::vector<Vec>& middles : ReadShapes(words))
        for (Vec middle : middles) figure.colours.Spots.push_back({colour, middle, radius, isEye});
    } else {
      for (std::vector<Vec> corners : ReadShapes(words)) {
        // Any other verb is taken as the colour of an area. The area is stored before its first
        // corner is repeated; only Join needs the repetition, to draw the closing side.
        figure.colours.Areas.push_back({ColourCalled(verb), corners});
        corners.push_back(corners[0]);
        Join(corners, figure);
      }
    }
  }

  static void Join(const std::vector<Vec>& points, Figure& figure) {
    for (Vec point : points)
      if (point != Vec(int(point.x), int(point.y)) || !engine::Rect{0, 0, columns, rows}.Contains(point))
        throw std::runtime_error("a point lies outside the grid");
    // Skips repeated points: a link without length would make Route divide by zero.
    for (size_t i = 1; i < points.size(); i++)
      if (points[i - 1] != points[i]) figure.lines.push_back({points[i - 1], points[i]});
  }

  // Reads the points of a shape. With "twice", returns the shape and its mirror image.
  static std::vector<std::vector<Vec>> ReadShapes(std::istream& words) {
    std::vector<Vec> points, twin;
    std::string word;
    // Reads pairs until a word isn't a number. That word, or an empty one at the end of the line,
    // stays in `word` and decides below what happens to the points.
    for (float x = 0; std::istringstream(word = Word(words)) >> x;) points.emplace_back(x, Number(words));
    if (points.empty()) throw std::runtime_error("expected a point");
    std::ranges::transform(points, std::back_inserter(twin), Twin);
    if (word == "twice") return {points, twin};
    // The twins follow in reverse order, so the shape continues from its last point back to its
    // first. Points on the axis aren't repeated: "6,1 2,5 6,9 mirror" gives 6,1 2,5 6,9 10,5.
    if (word == "mirror")
      std::copy_if(twin.rbegin(), twin.rend(), std::back_inserter(points), [](Vec one) { return one != Twin(one); });
    else if (!word.empty()) throw std::runtime_error("unknown word \"" + word + "\"");
    return {points};
  }

  // Returns an empty string at the end of the line, on which ReadShapes relies.
  static std::string Word(std::istream& words) {
    std::string word;
    words >> word;
    return word;
  }

  Color ColourCalled(const std::string& name) const {
    // Names from the file take precedence over colour codes.
    if (colours_.contains(name)) return colours_.at(name);
    if (auto colour = engine::ParseColor(name)) return *colour;
    throw std::runtime_error("expected a colour like #f4574a, but found \"" + name + "\"");
  }

  cache::Files Make() override {
    cache::Files files;
    engine::Json list, positions;
    for (int number = 1; const Figure& figure : figures_) {
      const std::string id = "Level_" + std::to_string(number++);
      files["Dot/" + id + ".json"] = engine::ToJson(figure.Level()).ToText();
      list["Levels"].Add(id);
    }
    // Begins with the lowest row, so the numbers come in order from 0 to 194. All levels share
    // these positions.
    for (int y = rows - 1; y >= 0; y--)
      for (int x = 0; x < columns; x++) {
        const Vec pixel = OnCanvas({x, y});
        positions[std::to_string(NumberOf({x, y}))] = engine::ToJson(std::vector{int(pixel.x), int(pixel.y)});
      }
    files["Dot_Level.json"] = list.ToText();
    files["Dot_Pos.json"] = positions.ToText();
    return files;
  }

  std::vector<Figure> figures_;
  std::map<std::string, Color> colours_;
};

}  // namespace

int main(int count, char** words) { return Reader().Main(count, words); }
