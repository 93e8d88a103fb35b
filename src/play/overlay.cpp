/*
 * Draws rulers, names, collider outlines and the playing hand on top of a picture that is already
 * there. Each of these drawings opens a pass with draw::Begin, in world or in screen coordinates,
 * and closes it with draw::End; the small helpers draw into the open pass. They take widths in
 * pixels and convert them with draw::PixelSize(). What lies in a 3D world is first projected to
 * the screen, so that its lines keep their width at any distance.
 */
#include "play/overlay.h"

#include <cmath>
#include <numbers>

#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/debug.h"
#include "engine/draw/line.h"
#include "engine/objects/object.h"
#include "engine/room.h"
#include "engine/space.h"
#include "engine/touches.h"
#include "engine/toy.h"
#include "play/hand.h"
#include "play/stage.h"

namespace play {

using namespace engine;

namespace {

const Color ink("#3B2D5C"), paper("#FFFDF6E6"), red("#E8455F"), blue("#2F7BD9");

void Line(std::vector<Vec> points, float pixels, Color color, bool isClosed = false) {
  float width = pixels * draw::PixelSize();
  draw::Draw({}, draw::Line(points, {.begin = {width, color}, .end = {width, color}, .isClosed = isClosed}));
}

// The white rim makes the line visible on light and dark pictures.
void LineWithRim(const std::vector<Vec>& points, float pixels, Color color, bool isClosed = false) {
  // Four more pixels leave a rim of two on both sides. It must be drawn first, or it would cover
  // the line.
  Line(points, pixels + 4, Color(1, 1, 1, color.a * 0.7f), isClosed);
  Line(points, pixels, color, isClosed);
}

// Goes around the rectangle, so that a closed line through the corners doesn't cross itself.
std::vector<Vec> Corners(Rect r) {
  return {{r.x, r.y}, {r.x + r.width, r.y}, {r.x + r.width, r.y + r.height}, {r.x, r.y + r.height}};
}

// The extra width is 0.6 of the letter size: 18 pixels for letters of 30. DrawNames also uses this
// size to keep labels apart.
Vec LabelSize(const std::string& text, float pixels) {
  float pixel = draw::PixelSize();
  return draw::SizeOf(text, {.size = pixels * pixel}) + Vec(pixels * 0.6f * pixel, 0);
}

void Label(const std::string& text, Vec middle, float pixels, Color color) {
  Vec size = LabelSize(text, pixels);
  // The paper is one thick line whose round ends add half its width on both sides. For a label of
  // 100 by 40, half is 30, and the ends add 20 each. A very short text gets a round spot.
  float half = std::max(0.f, size.x - size.y) / 2;
  std::vector<Vec> ends{{middle.x - half, middle.y}, {middle.x + half + 0.001f, middle.y}};
  // Line multiplies by the pixel size again, so it is divided out here.
  Line(ends, size.y / draw::PixelSize(), paper);
  DrawWords(draw::Write(text, {.size = pixels * draw::PixelSize(), .color = color}), middle);
}

// A tiny line with round ends looks like a disc; pixels is its diameter.
void Disc(Vec middle, float pixels, Color color) { Line({middle, middle + Vec(0.01f, 0)}, pixels, color); }

// The outline of a circle, or of a shape with round corners
std::vector<Vec> Around(const Outline& shape) {
  // For 48 directions, takes the corner that lies furthest that way and moves it outwards by the
  // radius. A circle has its middle as the single corner; with several corners, the points form
  // arcs joined by straight sides. The shape needs at least one corner.
  std::vector<Vec> points;
  for (int i = 0; i < 48; i++) {
    float angle = float(i) / 48 * 2 * std::numbers::pi_v<float>;
    Vec way(std::cos(angle), std::sin(angle));
    auto outmost = std::ranges::max_element(shape.corners, {}, [&](Vec at) { return Dot(at, way); });
    points.push_back(*outmost + way * shape.radius);
  }
  return points;
}

void BeginInWorld() { draw::Begin({}, draw::View::Of(MainCamera()->View())); }
void BeginOnScreen() { draw::Begin({}, draw::View::Of(Screen())); }

// Returns the screen positions of a line's two ends. The part behind the camera is cut off; empty if that is the whole
// line.
std::vector<Vec> Seen(Vec from, Vec to) {
  constexpr float nearest = 0.1f;
  Ref<Camera> camera = MainCamera();
  // How far the ends lie beyond the nearest visible depth; negative means cut off. With a = -1 and
  // b = 3, the first end moves a quarter of the way to the second, where the depth is just right.
  float a = camera->ToScreen(from).z - nearest, b = camera->ToScreen(to).z - nearest;
  if (a < 0 && b < 0) return {};
  if (a < 0 || b < 0) (a < 0 ? from : to) = from + (to - from) * (a / (a - b));
  return {WorldToScreen(from), WorldToScreen(to)};
}

void GridLine(const std::vector<Vec>& ends, float at, float step) {
  // This exact comparison works because the callers pass whole multiples of a whole step. With
  // step 5, the lines at 0, 25 and 50 stand out.
  bool isFifth = std::fmod(at, 5 * step) == 0;
  Line(ends, at == 0 ? 5 : 3, at == 0 ? "#E8455FD0" : isFifth ? "#3B2D5C99" : "#3B2D5C4D");
  Line(ends, 1, Color(1, 1, 1, 0.5f));
}

void GridNumber(float at, Vec place) { Label(std::to_string(std::lround(at)), place, 30, at == 0 ? red : ink); }

// The grid of a 3D level, with numbers along the axes x and z.
void DrawGridOnFloor() {
  constexpr float reach = 20;
  const float y = Shadows::Current().floor;
  BeginOnScreen();
  // Lines come first and numbers in a second pass, so that no line crosses a number.
  for (float at = -reach; at <= reach; at++)
    for (const auto& ends : {Seen({at, y, -reach}, {at, y, reach}), Seen({-reach, y, at}, {reach, y, at})})
      if (!ends.empty()) GridLine(ends, at, 1);
  for (float at = -reach; at <= reach; at++)
    for (Vec point : {Vec(at, y, 0), Vec(0, y, at)})
      if (MainCamera()->ToScreen(point).z > 0) GridNumber(at, WorldToScreen(point));
  draw::End();
}

void DrawFlat(Ref<Collider> collider, Color color) {
  const Outline& shape = collider->WorldShape();
  std::vector<Vec> corners = shape.radius > 0 ? Around(shape) : shape.corners;
  // The outline has just x and y; the depth comes from the collider's position.
  for (Vec& corner : corners) corner = WorldToScreen({corner.x, corner.y, collider.Position().z});
  if (corners.size() > 1) LineWithRim(corners, 4, color, true);
}

void DrawEdges(const BoxCollider3D& block, Color color) {
  std::array<Vec, 8> corners = block.Corners();
  // The bits of a corner's index tell its side along the three axes, so setting one bit leads to a
  // neighbour. Skipping bits that are already set draws each of the 12 edges once: corner 5 has
  // bits 1 and 4, and is joined just to corner 7.
  for (size_t i = 0; i < corners.size(); i++)
    for (size_t axis : {1, 2, 4})
      if (auto ends = Seen(corners[i], corners[i | axis]); !(i & axis) && !ends.empty()) LineWithRim(ends, 3, color);
}

void DrawSilhouette(const Collider3D& collider, Color color) {
  // A circle of radius 1 around the origin gives 48 directions in the picture plane. Each is
  // turned into the world and replaced by the screen position of the collider's furthest point
  // that way.
  std::vector<Vec> points = Around({{Vec()}, 1});
  for (Vec& point : points) point = WorldToScreen(collider.FurthestPoint(MainCamera().DirectionToWorld(point)));
  // Neighbouring directions may find the same point, which would give lines of no length.
  points.erase(std::ranges::unique(points).begin(), points.end());
  LineWithRim(points, 4, color, true);
}

bool IsPictured(inside::Object& object) { return object.sprite || object.Handle().Get<Toy>(); }

template <class F> void ForAllShown(F f) {
  for (inside::Object* object : inside::BackToFront())
    if (!object->isOnScreen) f(*object);
}

}  // namespace

void DrawGrid() {
  if (MainCamera()->Is3D()) return DrawGridOnFloor();
  BeginInWorld();
  Rect view = MainCamera()->View();
  float right = view.x + view.width, top = view.y + view.height, pixel = draw::PixelSize();
  // Views higher than 60 units get a line at every fifth unit.
  float step = view.height / 2 > 30 ? 5 : 1;
  // Begins at the first multiple inside the view: from -7.3 with step 5, that is -5.
  for (float x = std::ceil(view.x / step) * step; x < right; x += step) GridLine({{x, view.y}, {x, top}}, x, step);
  for (float y = std::ceil(view.y / step) * step; y < top; y += step) GridLine({{view.x, y}, {right, y}}, y, step);
  for (float x = std::ceil(view.x / step) * step; x < right; x += step)
    for (float y : {view.y + 28 * pixel, top - 28 * pixel}) GridNumber(x, {x, y});
  // Stays 60 pixels away from the top and bottom, where the numbers of x are.
  for (float y = std::ceil((view.y + 60 * pixel) / step) * step; y < top - 60 * pixel; y += step)
    for (float x : {view.x + 32 * pixel, right - 32 * pixel}) GridNumber(y, {x, y});
  draw::End();
}

void DrawNames() {
  BeginOnScreen();
  Rect view = Screen();
  // Places of the labels, in the order of drawing. The first pass draws frames and finds places;
  // the second draws the labels, so that no frame covers them. Both must skip the same objects, or
  // names and places would no longer match.
  std::vector<Rect> taken;
  ForAllShown([&](inside::Object& object) {
    if (!IsPictured(object)) return;
    Rect bounds = ScreenRectOfPicture(object.Handle());
    Vec size = LabelSize(object.name, 30), middle = bounds.Centre();
    if (bounds.width < view.width * 0.9f) LineWithRim(Corners(bounds), 2, Color("#2F7BD9B0"), true);
    float left = view.x + size.x / 2, right = view.x + view.width - size.x / 2;
    // std::clamp needs ordered limits, but a label wider than the screen has right < left. It then
    // begins at the left edge.
    middle.x = std::clamp(middle.x, left, std::max(left, right));
    middle.y = std::clamp(middle.y, view.y + size.y, view.y + view.height - size.y);
    // A label that overlaps an earlier one moves down in steps of half its height, until it is
    // free or has reached the bottom edge.
    auto isTaken = [&](const Rect& other) { return other.OverlapArea(Rect::Around(middle, size)) > 0; };
    while (std::ranges::any_of(taken, isTaken) && middle.y > view.y) middle.y -= size.y * 0.5f;
    taken.push_back(Rect::Around(middle, size));
  });
  size_t place = 0;
  ForAllShown([&](inside::Object& object) {
    if (IsPictured(object)) Label(object.name, taken[place++].Centre(), 30, blue);
  });
  draw::End();
}

void DrawColliders() {
  BeginOnScreen();
  for (Ref<Collider> collider : Scene().All<Collider>()) {
    if (!collider.IsShown() || inside::Object::Of(collider)->isOnScreen) continue;
    Color color = collider->IsEnabled() ? Color("#00C98D") : Color("#8A94A680");
    // Boxes are picked out first, as they get edges instead of a silhouette.
    if (auto* block = dynamic_cast<BoxCollider3D*>(collider.operator->())) DrawEdges(*block, color);
    else if (auto* round = dynamic_cast<Collider3D*>(collider.operator->())) DrawSilhouette(*round, color);
    else DrawFlat(collider, color);
  }
  draw::End();
  inside::DrawDebugView();
}

void DrawHand(const Hand& hand, draw::Texture target) {
  Rect screen = Screen();
  draw::Begin(target, draw::View::Of(screen));
  // Sizes below are meant for a screen 2436 high and grow with it. Dividing by the pixel size
  // cancels the factor in Line: at a height of 1218, a size of 96 becomes 48.
  float unit = screen.height / 2436 / draw::PixelSize();
  if (hand.Trail().size() > 1) {
    Line(hand.Trail(), 26 * unit, Color(1, 1, 1, hand.IsDown() ? 0.5f : 0.25f));
    Line(hand.Trail(), 12 * unit, Color(1, 0.44f, 0.57f, hand.IsDown() ? 0.8f : 0.4f));
  }
  // A second fingertip mirrors the first about the hand's point; without a distance between them
  // there is just one.
  std::vector<Vec> tips{hand.Point() + hand.Apart()};
  if (hand.Apart() != Vec()) tips.push_back(hand.Point() - hand.Apart());
  for (Vec tip : tips) {
    if (tip == Vec()) continue;
    // A lifted finger is larger and fainter than one that touches.
    float size = (hand.IsDown() ? 96 : 120) * unit, alpha = hand.IsDown() ? 1 : 0.4f;
    Disc(tip + Vec(0, -8), size * 1.18f, Color(0.23f, 0.18f, 0.36f, 0.25f * alpha));
    Disc(tip, size * 1.1f, Color(1, 1, 1, alpha));
    Disc(tip, size * 0.9f, Color(1, 0.44f, 0.57f, alpha * 0.9f));
    Disc(tip + Vec(-10, 12), size * 0.3f, Color(1, 1, 1, alpha * 0.6f));
  }
  for (const Finger& finger : AllFingers())
    // A finger of the second hand.
    if (finger.index > 1) Disc(finger.position, 90 * unit, Color(0.3f, 0.55f, 0.95f, 0.8f));
  draw::End();
}

// Moves the vertices of its own copy, so the caller's words keep their place.
void DrawWords(draw::TextMesh words, Vec middle) {
  for (auto& [paint, mesh] : words.parts) {
    for (draw::Vertex& vertex : mesh.vertices) vertex.position += middle;
    draw::Draw(paint, mesh);
  }
}

std::vector<draw::Vertex> RoundedRect(Rect place, float radius, Color color) {
  std::vector<draw::Vertex> corners;
  for (int corner = 0; corner < 4; corner++)
    for (int i = 0; i <= 8; i++) {
      // Four quarter circles of nine points, counterclockwise from the right end of the top right
      // corner. Corner 1 with i = 4 gives 135 degrees, the middle of the top left arc.
      float angle = (corner + i / 8.f) * std::numbers::pi_v<float> / 2;
      Vec middle(corner == 0 || corner == 3 ? place.x + place.width - radius : place.x + radius,
                 corner < 2 ? place.y + place.height - radius : place.y + radius);
      Vec at = middle + Vec(std::cos(angle), std::sin(angle)) * radius;
      corners.push_back({at, (at.x - place.x) / place.width, 1 - (at.y - place.y) / place.height, color});
    }
  return corners;
}

}  // namespace play
