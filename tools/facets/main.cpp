// calmo-facets PACKAGE FILE: cuts each poly-sphere figure in FILE into facets, and writes its level file. The top of
// FILE explains its format.
#include <boards/maker.h>

#include <iostream>
#include <sstream>

#include "cut.h"
#include "engine/store/json.h"
#include "puzzles/polysphere/poly_data.h"

namespace {

using namespace facets;
using engine::Color;

Vec Mirrored(Vec point) { return {-point.x, point.y}; }
// Moves the middle of the drawing from (0, 0) to (500, 500) and enlarges it four times, so x =
// -110 becomes 60 and x = 110 becomes 940.
Vec InPicture(Vec point) { return point * 4 + Vec(500, 500); }

struct Figure {
  std::string id;
  std::vector<Shape> shapes = {};
};

// How to draw a shape: the words of a line before its numbers
struct Manner {
  std::string form;
  Color color;
  // isPair adds a mirrored copy as a second outline, while isWhole joins the points and their
  // mirror images into one. If both isMark and isHole are set, the outline becomes a hole.
  bool isMark = false, isHole = false, isPair = false, isWhole = false;
  int around = 1;
};

class GeneratePolyData : public boards::Maker {
  void ReadLine(std::string line) override {
    std::istringstream shapes(line);
    for (std::string shape; std::getline(shapes, shape, ';');) Read(std::istringstream(shape));
  }

  // Words come first; the first character that isn't a letter begins the numbers. Each group
  // between commas is drawn in the same manner: "pair oval 20 0 5, 30 0 5" makes ovals at x = 20,
  // -20, 30 and -30. Every part between semicolons starts with a fresh Manner. Words without
  // numbers draw nothing.
  void Read(std::istringstream words) {
    Manner manner;
    for (std::string word; std::isalpha((words >> std::ws).peek()) && words >> word;) {
      // All shapes that follow go to this figure, until the next one begins.
      if (word == "figure") return words >> figures_.emplace_back().id, void();
      if (word == "colour") return ReadColour(words);
      if (word == "oval" || word == "soft" || word == "line" || word == "eye") manner.form = word;
      else if (word == "on") manner.isMark = true;
      else if (word == "hole") manner.isHole = true;
      else if (word == "pair") manner.isPair = true;
      else if (word == "whole") manner.isWhole = true;
      else if (word == "around") manner.around = int(Number(words));
      else if (colours_.contains(word)) manner.color = colours_.at(word);
      else throw std::runtime_error("unknown word \"" + word + "\"");
    }
    if (words.eof()) return;
    if (figures_.empty()) throw std::runtime_error("expected \"figure\" before this line");
    for (std::string numbers; std::getline(words, numbers, ',');) Draw(manner, std::istringstream(numbers));
  }

  void ReadColour(std::istream& words) {
    std::string name, hex;
    words >> name >> hex;
    if (!engine::ParseColor(hex)) throw std::runtime_error("expected a colour like #f4574a, but found \"" + hex + "\"");
    // Shapes copy their colour when read, so defining a name again affects only the shapes after
    // it.
    colours_[name] = *engine::ParseColor(hex);
  }

  static bool HasMore(std::istream& numbers) { return !(numbers >> std::ws).eof(); }
  static Vec Point(std::istream& numbers) { return {Number(numbers), Number(numbers)}; }

  void Draw(Manner manner, std::istringstream numbers) {
    if (manner.form != "eye") return Place(manner, OutlineOf(manner, numbers));
    const Vec middle = Point(numbers);
    const float radius = Number(numbers);
    // An eye ignores the given colour and adds two shapes of its own. With a radius of 10, these
    // are a dark oval of 10 by 11.5 and a white one of 4 by 4, moved by (-3, -4). The shift is the
    // same for both eyes, so the highlights aren't mirrored.
    for (Vec eye : manner.isPair ? std::vector{middle, Mirrored(middle)} : std::vector{middle}) {
      Add({.form = {}, .color = "#33202a"}, Oval(eye, {radius, radius * 1.15f}, 0));
      Add({.form = {}, .color = "#ffffff"}, Oval(eye - Vec(0.3, 0.4) * radius, Vec(0.4, 0.4) * radius, 0));
    }
  }

  static Outline OutlineOf(const Manner& manner, std::istream& numbers) {
    const Vec first = Point(numbers);
    if (manner.form == "oval") {
      // Height and angle are optional: without them, the oval is as high as it is wide, and isn't
      // turned.
      const float width = Number(numbers), height = HasMore(numbers) ? Number(numbers) : width;
      return Oval(first, {width, height}, HasMore(numbers) ? Number(numbers) : 0);
    }
    Outline points{first};
    while (HasMore(numbers)) points.push_back(Point(numbers));
    if (points.size() < 3) throw std::runtime_error("expected a number");
    // The first two numbers of a line are settings for Stroke, not a point, so the check above
    // leaves at least two points here.
    if (manner.form == "line") return Stroke({points.begin() + 1, points.end()}, first.x, first.y);
    // Walks back over the points so that the outline closes on the other side: (0, -10), (8, 0),
    // (0, 10) gains (-8, 0). Points on the axis aren't doubled. The index counts down from the old
    // size, so added points aren't mirrored again.
    if (manner.isWhole)
      for (size_t i = points.size(); i-- > 0;)
        if (points[i].x != 0) points.push_back(Mirrored(points[i]));
    return manner.form == "soft" ? Soft(points) : Straight(points);
  }

  // Each copy is turned from the original outline: with 5 copies, by 0, 72, 144, 216 and 288
  // degrees. The mirrored copy of a pair is made once, from the unturned outline.
  void Place(const Manner& manner, Outline outline) {
    for (int i = 0; i < manner.around; i++) {
      Outline turned;
      for (Vec corner : outline) turned.push_back(Turned(corner, 360.f * float(i) / float(manner.around)));
      Add(manner, turned);
    }
    if (!manner.isPair) return;
    std::ranges::transform(outline, outline.begin(), Mirrored);
    Add(manner, outline);
  }

  // Marks and holes go to the last shape added. After a pair, this is the mirrored copy; after an
  // eye, its highlight.
  void Add(const Manner& manner, const Outline& outline) {
    std::vector<Shape>& shapes = figures_.back().shapes;
    if (!manner.isMark && !manner.isHole) return shapes.push_back({{outline}, manner.color});
    if (shapes.empty()) throw std::runtime_error("expected a shape before its marks and holes");
    if (manner.isHole) shapes.back().outlines.push_back(outline);
    else shapes.back().marks.push_back({outline, manner.color});
  }

  static std::string GeneratePolyDataAction(const Figure& figure) {
    PolySphere::PolyData picture;
    for (const Facet& facet : Cut(figure.shapes)) {
      PolySphere::CustomMeshData piece;
      for (const Outline& part : facet.parts) {
        const int first = int(piece.vertices.size());
        // A fan from the first corner works because the parts are convex: four corners starting at
        // index 3 give (3, 4, 5) and (3, 5, 6).
        for (int i = 2; i < std::ssize(part); i++)
          piece.triangles.insert(piece.triangles.end(), {first, first + i - 1, first + i});
        for (Vec corner : part) piece.vertices.push_back(InPicture(corner));
      }
      piece.fillColor = facet.color;
      // Taken while the vertices are still in picture coordinates; the next step makes them
      // relative to it.
      piece.center = picture.CalculateCenter(piece.vertices);
      for (Vec& vertex : piece.vertices) vertex -= piece.center;
      picture.pieces.push_back(std::move(piece));
    }
    return SerializeMeshDataArray(picture);
  }

  cache::Files Make() override { return ConvertSVG(); }

  // Returns the level file of each figure, and their list.
  cache::Files ConvertSVG() const {
    cache::Files files;
    engine::Json list;
    for (const Figure& figure : figures_) {
      // emplace keeps an existing entry and reports false, so a second figure with the same id
      // stops the run instead of replacing the first.
      if (!files.emplace("PolyData/" + figure.id + ".bytes", GeneratePolyDataAction(figure)).second)
        throw std::runtime_error("two figures are called " + figure.id);
      list["Levels"].Add(figure.id);
    }
    files["PolySphere_Level.json"] = list.ToText();
    std::cout << "Custom Mesh Data generated and saved.\n";
    return files;
  }

  std::vector<Figure> figures_;
  std::map<std::string, Color> colours_;
};

}  // namespace

int main(int count, char** words) { return GeneratePolyData().Main(count, words); }
