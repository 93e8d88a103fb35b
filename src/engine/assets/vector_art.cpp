/*
 * Parses SVG text with libxml2 and turns its shapes into outlines made of straight lines.
 * ReadParts and ReadElement walk down the tree and pass on the matrix gathered so far, and Draw
 * has a Pen trace each shape. Curves and arcs all end in Pen::LineTo, which stores the transformed
 * points. A mistake in a shape is caught in ReadElement and costs only that element and what it
 * contains, while one in the canvas size loses the whole picture.
 */
#include "engine/vector_art.h"

#include <libxml/parser.h>

#include <cctype>
#include <cmath>
#include <memory>
#include <stdexcept>

#include "engine/assets/svg_text.h"
#include "engine/geometry.h"

namespace engine {
namespace {

using namespace inside;

// Its position stays in the element's own coordinates, in which path commands are written. The
// matrix is applied only to points as they are stored, and to lengths that decide how finely a
// curve is divided.
class Pen {
 public:
  explicit Pen(const Affine& matrix) : matrix_(matrix) {}
  Vec At() const { return at_; }

  void MoveTo(Vec point) {
    at_ = start_ = point;
    // The next line starts a new outline. Moves without a line after them leave none behind.
    isDown_ = false;
  }
  void LineTo(Vec point) {
    if (!isDown_) outlines_.push_back({matrix_.Point(at_)});
    isDown_ = true;
    at_ = point;
    outlines_.back().push_back(matrix_.Point(at_));
  }
  void CurveTo(Vec bend, Vec secondBend, Vec to) {
    Vec from = at_;
    auto drawn = [&](Vec way) { return Length(matrix_.Direction(way)); };
    float length = drawn(bend - from) + drawn(secondBend - bend) + drawn(to - secondBend);
    // Longer curves get more steps, from 8 to 100. A drawn length of 400 has the root 20, half of
    // which is 10, so there are 20 steps.
    int steps = 2 * std::clamp(int(std::sqrt(length) / 2), 4, 50);  // even: one point is in the middle of the curve
    for (int i = 1; i < steps; i++) LineTo(BezierCurve(from, bend, secondBend, to, float(i) / float(steps)));
    // Ends exactly at the given point, without a rounding error.
    LineTo(to);
  }
  void ArcTo(Vec radii, float turn, bool isLong, bool isClockwise, Vec to);
  // Adds no closing line, as Take would remove a last point that equals the first anyway. Lines
  // that follow start a new outline from here.
  void Close() { MoveTo(start_); }

  Outlines Take() {
    // Drops points at the end that repeat the first one, but leaves at least one point, on which
    // Around relies. The outlines are moved out, so a pen is only good for one shape.
    for (std::vector<Vec>& outline : outlines_)
      while (outline.size() > 1 && Length(outline.back() - outline.front()) < 1e-3f) outline.pop_back();
    return std::move(outlines_);
  }

 private:
  Affine matrix_;
  Vec at_, start_;
  bool isDown_ = false;
  Outlines outlines_;
};

// Draws an elliptical arc. Scaled by the radii, the ellipse is a unit circle, whose centre is on the perpendicular
// bisector of the two ends.
void Pen::ArcTo(Vec radii, float turn, bool isLong, bool isClockwise, Vec to) {
  double rx = std::abs(radii.x), ry = std::abs(radii.y);
  double cosine = std::cos(turn * degree), sine = std::sin(turn * degree);
  Vec from = at_, half = (from - to) * 0.5f;
  // Half the way between the ends, turned into the ellipse's axes and divided by the radii. With
  // the midpoint as origin, the arc now runs from (x, y) to (-x, -y) on a unit circle.
  double x = (cosine * half.x + sine * half.y) / rx, y = (cosine * half.y - sine * half.x) / ry;
  double distance = std::hypot(x, y);
  // The distance is 0 if both ends coincide, and not finite if a radius is 0. Neither gives an
  // ellipse, so a straight line is drawn.
  if (!(distance > 0) || !std::isfinite(distance)) return LineTo(to);
  double tooSmall = std::max(distance, 1.0);  // a radius that is too small to reach both ends is enlarged
  // With radii of 5 and ends 20 apart, the distance is 2: the radii become 10 and the distance 1,
  // which puts the centre halfway between the ends.
  rx *= tooSmall, ry *= tooSmall, x /= tooSmall, y /= tooSmall, distance /= tooSmall;
  // By Pythagoras the centre is sqrt(1 - distance²) from the midpoint; dividing by the distance
  // makes up for the length of (y, -x). Two centres are possible, and the flags choose the side.
  // max() guards the root against rounding below 0.
  double aside = std::sqrt(std::max(1 - distance * distance, 0.0)) / distance * (isLong == isClockwise ? -1 : 1);
  double middleX = aside * y, middleY = -aside * x;
  double begin = std::atan2(y - middleY, x - middleX), way = std::atan2(-y - middleY, -x - middleX) - begin;
  // The difference of two angles may go the wrong way round: from 170 to -170 degrees it is -340,
  // which becomes 20 for a clockwise arc.
  if (isClockwise && way < 0) way += 360 * degree;
  if (!isClockwise && way > 0) way -= 360 * degree;

  Affine ellipse = Compose((from + to) * 0.5f, {0, 0, turn}, {rx, ry, 1});
  // Pieces cover about a quarter circle at most. The small excess over 90 keeps rounding from
  // adding a piece: 180 degrees give 2, even if they come out slightly larger.
  int pieces = int(std::ceil(std::abs(way) / (90.001 * degree)));
  // The length of the handles with which a cubic curve follows a unit circle, about 0.552 for a
  // quarter. It is negative for counter-clockwise arcs, which turns the handles round.
  double step = way / pieces, reach = std::tan(step / 4) * 4 / 3;
  for (int i = 0; i < pieces; i++) {
    double a = begin + step * i, b = a + step;
    Vec first(middleX + std::cos(a), middleY + std::sin(a)), last(middleX + std::cos(b), middleY + std::sin(b));
    Vec leaves(-std::sin(a), std::cos(a)), arrives(-std::sin(b), std::cos(b));
    CurveTo(ellipse.Point(first + leaves * float(reach)), ellipse.Point(last - arrives * float(reach)),
            i + 1 < pieces ? ellipse.Point(last) : to);
  }
}

void DrawPath(Pen& pen, SvgWords data) {
  char command = 0, before = 0;
  // `bend` outlives a single command, because S and T continue from the bend of the command
  // before.
  for (Vec bend; data.AreLeft(); before = char(std::toupper(command))) {
    // A command without a letter repeats the last one, except that points after M are lines: "M0 0
    // 10 0" draws one. Z must be followed by a letter, since it reads nothing and would repeat
    // forever.
    if (char letter = data.Letter()) command = letter;
    else if (before == 'M') command = std::islower(command) ? 'l' : 'L';
    else if (before == 'Z') throw std::runtime_error("a path command is missing");
    // Lower-case commands count from where the pen was at their start, for all points of a curve
    // alike.
    Vec at = pen.At(), origin = std::islower(command) ? at : Vec();
    auto point = [&] { return origin + data.Point(); };
    // Mirrors the last bend at the current point, so that the curve goes on without a kink: at
    // (10, 0), a bend of (8, 3) becomes (12, -3). After another kind of command, the point itself
    // is used.
    auto smoothly = [&](std::string_view after) { return after.find(before) != after.npos ? at * 2 - bend : at; };
    auto curve = [&](Vec first) {
      bend = point();
      pen.CurveTo(first, bend, point());
    };
    auto shallowCurve = [&](Vec only) {  // converts a quadratic curve to a cubic one
      Vec to = point();
      // Keeps the quadratic bend, not the cubic ones, as a following T mirrors this one.
      bend = only;
      pen.CurveTo(at + (bend - at) * (2 / 3.f), to + (bend - to) * (2 / 3.f), to);
    };
    switch (std::toupper(command)) {
      case 'M': pen.MoveTo(point()); break;
      case 'L': pen.LineTo(point()); break;
      case 'H': pen.LineTo({origin.x + data.Number(), at.y}); break;
      case 'V': pen.LineTo({at.x, origin.y + data.Number()}); break;
      case 'C': curve(point()); break;
      case 'S': curve(smoothly("CS")); break;
      case 'Q': shallowCurve(point()); break;
      case 'T': shallowCurve(smoothly("QT")); break;
      case 'A': {
        // Read in separate statements to keep the order of the text, as C++ doesn't fix the order
        // in which arguments are evaluated.
        Vec radii = data.Point();
        float turn = data.Number();
        bool isLong = data.Flag(), isClockwise = data.Flag();
        pen.ArcTo(radii, turn, isLong, isClockwise, point());
        break;
      }
      case 'Z': pen.Close(); break;
      default: throw std::runtime_error("unknown path command");
    }
  }
}

float Length(const ArtElement& element, std::string_view attribute) {
  std::string text = element.Get(attribute);
  // A missing attribute counts as 0. Whatever follows the number is ignored, so "12px" gives 12.
  return text.empty() ? 0 : SvgWords(text).Number();
}

void DrawEllipse(Pen& pen, Vec centre, Vec radii) {
  pen.MoveTo(centre - Vec(radii.x, 0));
  // Takes two halves, because ArcTo draws no arc between two equal ends.
  pen.ArcTo(radii, 0, false, true, centre + Vec(radii.x, 0));
  pen.ArcTo(radii, 0, false, true, centre - Vec(radii.x, 0));
}

Outlines Draw(const ArtElement& element, const Affine& matrix) {
  auto length = [&](std::string_view attribute) { return Length(element, attribute); };
  Pen pen(matrix);
  switch (element.kind) {
    // SvgWords only points into the string, which lasts until DrawPath has returned.
    case ArtElement::Kind::Path: DrawPath(pen, SvgWords(element.Get("d"))); break;
    // Relies on points after M being lines: "0,0 10,0 5,8" becomes a move and two lines.
    case ArtElement::Kind::Polygon: DrawPath(pen, SvgWords("M" + element.Get("points"))); break;
    case ArtElement::Kind::Circle: DrawEllipse(pen, {length("cx"), length("cy")}, {length("r"), length("r")}); break;
    case ArtElement::Kind::Ellipse: DrawEllipse(pen, {length("cx"), length("cy")}, {length("rx"), length("ry")}); break;
    case ArtElement::Kind::Rect: {
      Vec corner(length("x"), length("y")), size(length("width"), length("height"));
      pen.MoveTo(corner);
      for (Vec to : {Vec(size.x, 0), size, Vec(0, size.y)}) pen.LineTo(corner + to);
      break;
    }
    default: break;
  }
  return pen.Take();
}

Rect Around(const Outlines& outlines) {
  if (outlines.empty()) return {};
  Vec low = outlines[0][0], high = low;
  for (const std::vector<Vec>& outline : outlines)
    for (Vec point : outline) {
      low = {std::min(low.x, point.x), std::min(low.y, point.y)};
      high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

using Text = std::unique_ptr<xmlChar, decltype(xmlFree)>;

// Needed because ReadParts and ReadElement call each other.
ArtElement ReadElement(xmlNode*, const Affine& above);

std::vector<ArtElement> ReadParts(xmlNode* whole, const Affine& matrix) {
  std::vector<ArtElement> parts;
  for (xmlNode* node = whole->children; node; node = node->next)
    if (node->type == XML_ELEMENT_NODE) parts.push_back(ReadElement(node, matrix));
  return parts;
}

std::map<std::string, std::string, std::less<>> ReadAttributes(xmlNode* node) {
  std::map<std::string, std::string, std::less<>> attributes;
  for (xmlAttr* a = node->properties; a; a = a->next) {
    // libxml2 allocates this string, so it has to be freed with xmlFree. It can be null, which is
    // stored as an empty value.
    Text value(xmlNodeListGetString(node->doc, a->children, 1), xmlFree);
    attributes[reinterpret_cast<const char*>(a->name)] = value ? reinterpret_cast<const char*>(value.get()) : "";
  }
  return attributes;
}

ArtElement ReadElement(xmlNode* node, const Affine& above) {
  static const std::map<std::string_view, ArtElement::Kind> kinds = {
      {"g", ArtElement::Kind::Group},         {"path", ArtElement::Kind::Path},
      {"circle", ArtElement::Kind::Circle},   {"ellipse", ArtElement::Kind::Ellipse},
      {"polygon", ArtElement::Kind::Polygon}, {"rect", ArtElement::Kind::Rect}};
  ArtElement element;
  if (auto kind = kinds.find(reinterpret_cast<const char*>(node->name)); kind != kinds.end())
    element.kind = kind->second;
  element.attributes = ReadAttributes(node);
  try {
    // The element's own transform acts first, then those of the groups around it.
    Affine matrix = above * ReadTransform(element.Get("transform"));
    element.outlines = Draw(element, matrix);
    element.area = Around(element.outlines);
    if (element.kind == ArtElement::Kind::Group) element.parts = ReadParts(node, matrix);
  } catch (const std::exception& mistake) {
    LogError("The shape " + element.Get("id") + " is broken: " + mistake.what());
  }
  return element;
}

Vec SizeOfCanvas(const ArtElement& root) {
  std::string view = root.Get("viewBox");
  // Otherwise the size is the second pair of the viewBox: "0 0 200 100" gives (200, 100).
  if (view.empty()) return {Length(root, "width"), Length(root, "height")};
  SvgWords words(view);
  words.Point();
  return words.Point();
}

}  // namespace

std::string ArtElement::Get(std::string_view attribute) const {
  auto found = attributes.find(attribute);
  return found == attributes.end() ? "" : found->second;
}

std::optional<VectorArt> ReadVectorArt(const std::string& svgText) {
  // Forbids access to the network, and keeps libxml2 from printing errors that are logged below.
  constexpr int options = XML_PARSE_NONET | XML_PARSE_NOERROR | XML_PARSE_NOWARNING;
  std::unique_ptr<xmlDoc, decltype(&xmlFreeDoc)> document(
      xmlReadMemory(svgText.data(), int(svgText.size()), nullptr, nullptr, options), &xmlFreeDoc);
  xmlNode* root = document ? xmlDocGetRootElement(document.get()) : nullptr;
  if (!root) {
    const xmlError* mistake = xmlGetLastError();
    LogError("Vector art is broken: " + std::string(mistake && mistake->message ? mistake->message : "it is empty"));
    return {};
  }
  try {
    // The parts start with an identity matrix, so only transforms from the root's children
    // downwards count.
    return VectorArt{SizeOfCanvas({.attributes = ReadAttributes(root)}), ReadParts(root, {})};
  } catch (const std::exception& mistake) {
    LogError("Vector art is broken: its canvas: " + std::string(mistake.what()));
    return {};
  }
}

}  // namespace engine
