/*
 * Turns a picture's pieces into texture pages, sprites and a tree of nodes. MakeScene paints the
 * pieces, works out where each one sits on the canvas, and gives identical images one shared spot
 * before the spots are packed. Then it copies the pixels and describes the sprites and nodes.
 * Paintings, places, spot indices and node indices are parallel to the list of pieces, and the
 * code relies on parents coming before their children there.
 */
#include "scene.h"

#include <algorithm>
#include <stdexcept>

#include "even_out.h"
#include "pages.h"
#include "paint.h"
#include "parallel.h"

namespace content {
namespace {

using engine::Vec;

constexpr int rim = 1;  // transparent pixels around each sprite, which keep its edge smooth when it is rotated

std::vector<Painting> PaintAll(const std::vector<Piece>& pieces, int threads) {
  std::vector<Painting> paintings(pieces.size());
  // Each call writes only its own element, so no lock is needed. A piece without SVG keeps an
  // empty painting, which later steps recognize by its empty area.
  ForEach(int(pieces.size()), threads, [&](int i) {
    try {
      if (!pieces[i].svg.empty()) paintings[i] = Paint(pieces[i].svg);
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(pieces[i].source + ": " + error.what());
    }
  });
  return paintings;
}

// The smallest area that contains both. Empty ones are skipped, as their zero corner would
// otherwise stretch the result to the canvas origin.
Area Around(Area a, Area b) {
  if (a.IsEmpty()) return b;
  if (b.IsEmpty()) return a;
  int x = std::min(a.x, b.x), y = std::min(a.y, b.y);
  return {x, y, std::max(a.x + a.width, b.x + b.width) - x, std::max(a.y + a.height, b.y + b.height) - y};
}

// The position of each piece's node on the canvas: its pivot, or else the middle of its shapes.
std::vector<Vec> Places(const std::vector<Piece>& pieces, const std::vector<Painting>& paintings) {
  std::vector<Area> areas;
  for (std::size_t i = 0; i < pieces.size(); i++) {
    areas.push_back(paintings[i].OnCanvas());
    bool isFront = pieces[i].name.empty();
    // Nameless pieces hold shapes of their parent, so they count towards its middle. The parent's
    // area is already in the list, since parents come first.
    if (isFront) areas[pieces[i].parent] = Around(areas[pieces[i].parent], areas[i]);
  }
  // Needs a second loop: a parent's area is final only after its last front piece.
  std::vector<Vec> places;
  for (std::size_t i = 0; i < pieces.size(); i++) {
    Vec middle = {areas[i].x + areas[i].width / 2.0, areas[i].y + areas[i].height / 2.0};
    places.push_back(pieces[i].pivot.value_or(areas[i].IsEmpty() ? canvasMiddle : middle));
  }
  return places;
}

// Compares pixels only, not the place on the canvas or the shrink factor; MakeSprite stores those
// per sprite.
bool AreAlike(const Painting& a, const Painting& b) {
  if (a.Width() != b.Width() || a.Height() != b.Height()) return false;
  for (int row = 0; row < a.Height(); row++)
    if (!std::equal(a.Row(row), a.Row(row) + a.Width(), b.Row(row))) return false;
  return true;
}

void Copy(const Painting& painting, const Spot& spot, engine::Page& page) {
  for (int row = 0; row < painting.Height(); row++) {
    std::uint8_t* to = &page.pixels[(std::size_t(spot.y + rim + row) * page.width + spot.x + rim) * 4];
    std::for_each_n(painting.Row(row), painting.Width(), [&to](std::uint32_t pixel) {
      // From 0xAARRGGBB to the bytes R, G, B, A: 0x80402010 becomes 40 20 10 80.
      for (int shift : {16, 8, 0, 24}) *to++ = std::uint8_t(pixel >> shift);
    });
  }
}

std::vector<engine::Page> MakePages(const std::vector<Spot>& spots) {
  std::vector<engine::Page> pages;
  for (const Spot& spot : spots) {
    if (spot.page >= int(pages.size())) pages.resize(spot.page + 1);
    engine::Page& page = pages[spot.page];
    page.width = std::max(page.width, spot.x + spot.width);
    page.height = std::max(page.height, spot.y + spot.height);
  }
  // Allocated only now, because the final width determines where each row starts. The new bytes
  // are zero, so the rims stay transparent.
  for (engine::Page& page : pages) page.pixels.resize(std::size_t(page.width) * page.height * 4);
  return pages;
}

engine::DrawnSprite MakeSprite(const Piece& piece, const Painting& painting, Vec place, const Spot& spot) {
  Area area = painting.OnCanvas();
  engine::DrawnSprite sprite = {.name = piece.name, .page = spot.page};
  sprite.pixels = {float(spot.x), float(spot.y), float(spot.width), float(spot.height)};
  sprite.shrink = painting.Shrink();
  // From the sprite's lower left corner, y up. With area {100, 200, 40, 60}, shrink 1 and place
  // (120, 230), this is (20, 30), plus the rim (21, 31). The rim is in stored pixels, so it is
  // added after the division.
  sprite.pivot = Vec{place.x - area.x, area.y + area.height - place.y} / float(sprite.shrink) + Vec{rim, rim};
  for (Vec corner : piece.isCutOut ? ConcaveOutline(painting) : Outline(painting))
    sprite.outline.push_back(corner + Vec{rim, rim});
  return sprite;
}

}  // namespace

Scene MakeScene(const Picture& picture, int threads) {
  const std::vector<Piece>& pieces = picture.pieces;
  std::vector<Painting> paintings = PaintAll(pieces, threads);
  std::vector<Vec> places = Places(pieces, paintings);

  std::vector<Spot> spots;
  std::vector<const Painting*> onSpots;
  std::vector<std::size_t> spotOf;  // index of each piece's spot; identical images share one
  for (const Painting& painting : paintings) {
    auto alike = std::ranges::find_if(onSpots, [&](const Painting* other) { return AreAlike(painting, *other); });
    // Without a match this is the index that the new spot is about to get: images A, B, A give 0,
    // 1, 0. For an empty painting the number is never used.
    spotOf.push_back(std::size_t(alike - onSpots.begin()));
    if (painting.OnCanvas().IsEmpty() || alike != onSpots.end()) continue;
    spots.push_back({painting.Width() + 2 * rim, painting.Height() + 2 * rim});
    // Points into `paintings`, which must not be resized from here on.
    onSpots.push_back(&painting);
  }
  PutOnPages(spots);

  Scene scene = {.pages = MakePages(spots)};
  for (std::size_t i = 0; i < spots.size(); i++) Copy(*onSpots[i], spots[i], scene.pages[spots[i].page]);
  ForEach(int(scene.pages.size()), threads, [&](int i) { EvenOut(scene.pages[i]); });
  engine::Drawing& drawing = scene.drawing;
  drawing.pixelsPerUnit = picture.pixelsPerUnit;
  drawing.pages = int(scene.pages.size());
  std::vector<int> nodes;  // index of each piece's node in drawing.things
  for (std::size_t i = 0; i < pieces.size(); i++) {
    const Piece& piece = pieces[i];
    int sprite = -1;
    if (!paintings[i].OnCanvas().IsEmpty()) {
      sprite = int(drawing.sprites.size());
      drawing.sprites.push_back(MakeSprite(piece, paintings[i], places[i], spots[spotOf[i]]));
    }
    // Also added for pieces that are no nodes, to keep the indices in step with `pieces`. Such
    // pieces have no children, so nobody looks up their entry.
    nodes.push_back(int(drawing.nodes.size()));
    if (!piece.isNode) continue;
    // Relative to the parent, with y flipped to point up: 200 pixels right of and 100 below it, at
    // 100 pixels per unit, gives (2, -1).
    Vec from = piece.parent < 0 ? canvasMiddle : places[piece.parent], way = places[i] - from;
    drawing.nodes.push_back({.name = piece.name,
                             .parent = piece.parent < 0 ? -1 : nodes[piece.parent],
                             .position = Vec{way.x, -way.y} / picture.pixelsPerUnit,
                             .sprite = sprite,
                             .isHidden = piece.isHidden});
  }
  return scene;
}

}  // namespace content
