#include "play/overlay.h"

#include <cmath>

#include "engine/camera.h"
#include "engine/draw/line.h"
#include "engine/draw/words.h"
#include "engine/objects/object.h"

namespace play {

using namespace engine;

namespace {

const Color ink("#3B2D5C"), paper("#FFFDF6E6"), red("#E8455F"), blue("#2F7BD9");

void Line(std::vector<Vec> points, float pixels, Color color, bool isClosed = false) {
  float width = pixels * draw::PixelSize();
  draw::Draw({}, draw::Line(points, {.begin = {width, color}, .end = {width, color}, .isClosed = isClosed}));
}

// Readable on light and on dark pictures alike.
void LineWithRim(const std::vector<Vec>& points, float pixels, Color color, bool isClosed = false) {
  Line(points, pixels + 4, Color(1, 1, 1, color.a * 0.7f), isClosed);
  Line(points, pixels, color, isClosed);
}

std::vector<Vec> Corners(Rect r) {
  return {{r.x, r.y}, {r.x + r.width, r.y}, {r.x + r.width, r.y + r.height}, {r.x, r.y + r.height}};
}

Vec LabelSize(const std::string& text, float pixels) {
  float pixel = draw::PixelSize();
  return draw::SizeOf(text, {.size = pixels * pixel}) + Vec(pixels * 0.6f * pixel, 0);
}

void Label(const std::string& text, Vec middle, float pixels, Color color) {
  Vec size = LabelSize(text, pixels);
  float half = std::max(0.f, size.x - size.y) / 2;
  std::vector<Vec> ends{{middle.x - half, middle.y}, {middle.x + half + 0.001f, middle.y}};
  Line(ends, size.y / draw::PixelSize(), paper);
  draw::Words words = draw::Write(text, {.size = pixels * draw::PixelSize(), .color = color});
  for (auto& [paint, mesh] : words.parts) {
    for (draw::Vertex& vertex : mesh.vertices) vertex.position = vertex.position + middle;
    draw::Draw(paint, mesh);
  }
}

void Begin() { draw::Begin({}, draw::View::Of(MainCamera()->View())); }

template <class F> void ForAllShown(F f) {
  for (inside::Object* object : inside::BackToFront())
    if (!object->isOnScreen) f(*object);
}

}  // namespace

void DrawGrid() {
  Begin();
  Rect view = MainCamera()->View();
  float right = view.x + view.width, top = view.y + view.height, pixel = draw::PixelSize();
  float step = view.height / 2 > 30 ? 5 : 1;
  auto style = [&](float at) { return at == 0 ? Color("#E8455FD0") : std::fmod(at, 5 * step) == 0 ? Color("#3B2D5C99") : Color("#3B2D5C4D"); };
  auto line = [&](std::vector<Vec> ends, float at) {
    Line(ends, at == 0 ? 5 : 3, style(at));
    Line(ends, 1, Color(1, 1, 1, 0.5f));
  };
  for (float x = std::ceil(view.x / step) * step; x < right; x += step) line({{x, view.y}, {x, top}}, x);
  for (float y = std::ceil(view.y / step) * step; y < top; y += step) line({{view.x, y}, {right, y}}, y);
  auto number = [](float at) { return std::to_string(int(std::lround(at))); };
  for (float x = std::ceil(view.x / step) * step; x < right; x += step)
    for (float y : {view.y + 28 * pixel, top - 28 * pixel}) Label(number(x), {x, y}, 30, x == 0 ? red : ink);
  for (float y = std::ceil((view.y + 60 * pixel) / step) * step; y < top - 60 * pixel; y += step)
    for (float x : {view.x + 32 * pixel, right - 32 * pixel}) Label(number(y), {x, y}, 30, y == 0 ? red : ink);
  draw::End();
}

void DrawNames() {
  Begin();
  Rect view = MainCamera()->View();
  std::vector<Rect> taken;
  ForAllShown([&](inside::Object& object) {
    if (!object.sprite) return;
    Rect bounds = object.Bounds();
    Vec size = LabelSize(object.name, 30), middle = bounds.Centre();
    if (bounds.width < view.width * 0.9f) LineWithRim(Corners(bounds), 2, Color("#2F7BD9B0"), true);
    middle.x = std::clamp(middle.x, view.x + size.x / 2, std::max(view.x + size.x / 2, view.x + view.width - size.x / 2));
    middle.y = std::clamp(middle.y, view.y + size.y, view.y + view.height - size.y);
    auto isTaken = [&](const Rect& other) { return other.OverlapArea(Rect::Around(middle, size)) > 0; };
    while (std::ranges::any_of(taken, isTaken) && middle.y > view.y) middle.y -= size.y * 0.5f;
    taken.push_back(Rect::Around(middle, size));
  });
  size_t place = 0;
  ForAllShown([&](inside::Object& object) {
    if (object.sprite) Label(object.name, taken[place++].Centre(), 30, blue);
  });
  draw::End();
}

void DrawColliders() {}

}  // namespace play
