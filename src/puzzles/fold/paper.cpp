/*
 * Draws a stack of pieces from the lowest to the highest, with shadows, the side that is visible
 * and the marks of creases. Lay stores the pieces, an optional turn and a pointer to the Print,
 * which must stay alive as long as it is drawn. Shapes are kept in sheet coordinates, at the place
 * where they land; InWorld applies the turn and converts them just before drawing. A turn moves
 * every piece of its Paper, so paper that stays at rest needs a Paper of its own.
 */
#include "puzzles/fold/paper.h"

#include <numbers>

#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "puzzles/fold/authoring.h"

namespace Fold {

namespace {

constexpr float radians = std::numbers::pi_v<float> / 180;
constexpr float widening = 0.09f;  // perspective: enlargement per unit of height
constexpr float watermark = 0.5f, paleness = 0.8f;
constexpr Vec shadowWay{0.3, -0.45};  // offset of the shadow per unit of height
constexpr Color shade{0.25f, 0.17f, 0.3f};

Color Faint(Color color, float alpha) { return {color.r, color.g, color.b, alpha}; }

void DrawSoftly(const Shape& shape, float softness, const DrawStyle& style) {
  if (shape.empty()) return;
  draw::Mesh mesh = draw::Fan(shape);
  draw::Soften(mesh, softness);
  draw::Draw({}, mesh, style.masks);
}

// Converts the shape's texture coordinates from the sprite to the texture that contains it, and returns that texture.
draw::Texture MapOnto(const inside::Sprite& picture, Shape& shape) {
  // If the sprite starts at 0.25 of its texture and is 0.5 wide, a `u` of 1 becomes 0.75. The
  // shape is changed in place, so each picture needs its own copy of it.
  const auto [texture, part] = inside::OnGpu(picture);
  for (draw::Vertex& corner : shape)
    corner.u = part.x + corner.u * part.width, corner.v = part.y + corner.v * part.height;
  return texture;
}

// The part of a shape within `width` to the left of a line, fading out; to its right if `width` is negative
Shape Strip(const Shape& shape, Segment line, float width) {
  // Reversing the line swaps its sides, so the rest of the code only has to deal with the left.
  if (width < 0) line = {line.end, line.start};
  const Segment far = MoveAlongNormalAndIntersect(line, std::abs(width));
  Shape strip = draw::LeftOf(far.end, far.start, draw::LeftOf(line.start, line.end, shape));
  // With a width of 0.45, a corner 0.15 from the line gets an opacity of 2/3. The fading is
  // linear, so values at the corners are enough.
  for (draw::Vertex& corner : strip) corner.color.a = std::max(0.f, 1 - line.LeftBy(corner.position) / std::abs(width));
  return strip;
}

}  // namespace

// A flap lands to the right of its crease, where LeftBy is negative; the minus makes the height
// positive. One unit from the crease, it is 1 at 90 degrees and 0 at 180.
float Turn::Height(Vec landing) const { return -crease.LeftBy(landing) * std::sin(angle * radians); }

// The cosine moves a point across the crease: a point that lands one unit to the right is seen one
// unit to the left at 0 degrees, half a unit to the left at 60, and on the crease at 90.
Vec Turn::Seen(Vec landing) const {
  const float along = Dot(landing - crease.Middle(), crease.Axis()) * (1 + widening * Height(landing));
  return crease.Middle() + crease.Axis() * along - crease.Left() * (crease.LeftBy(landing) * std::cos(angle * radians));
}

void Paper::Lay(const Print& print, Pieces pieces, std::optional<Turn> turn) {
  print_ = &print, pieces_ = std::move(pieces), turn_ = turn;
}

void Paper::Draw(const DrawStyle& style) {
  // In the first half of a turn, the flap still shows its former side, with its layers in reverse order.
  const bool isRising = turn_ && turn_->angle < 90;
  for (size_t i = 0; i < pieces_.size(); i++) {
    const Piece& piece = pieces_[isRising ? pieces_.size() - 1 - i : i];
    if (piece.turns < 2) DrawShadow(piece, style);
    // While the flap rises, each piece shows the side opposite to the one it will show after
    // landing.
    if (piece.IsFolded() != isRising) DrawBack(piece, style);
    else DrawFront(piece, style);
    if (piece.turns > 0) DrawMarks(piece, style);
    // The squared sine darkens the paper most at 90 degrees and not at all at 0 and 180, so there
    // is no jump when a turn starts or ends.
    if (turn_) Fill(piece.shape, Faint(shade, 0.12f * std::pow(std::sin(turn_->angle * radians), 2.f)), style);
  }
}

void Paper::DrawShadow(const Piece& piece, const DrawStyle& style) const {
  constexpr float thickness = 0.045f;
  Shape shadow = InWorld(piece.shape, Faint(shade, 0.2f * style.color.a));
  // The height comes from the corner of the original piece, because the shadow's own corners have
  // already been converted to world coordinates.
  for (size_t i = 0; i < shadow.size(); i++)
    shadow[i].position += shadowWay * (thickness + (turn_ ? turn_->Height(piece.shape[i].position) : 0));
  DrawSoftly(shadow, turn_ ? 0.14f : 0.085f, style);
}

void Paper::DrawFront(const Piece& piece, const DrawStyle& style) const {
  Fill(piece.shape, print_->front, style);
  if (print_->pattern && piece.turns < 2) DrawPattern(piece, style);
  if (piece.turns > 0) return;
  // Draws faint creases, as if the sheet had been folded here before.
  for (size_t area = 0; area < print_->creases.size(); area++) {
    if (!print_->isWorn[area]) continue;
    const Segment crease = print_->creases[area];
    Fill(Strip(piece.shape, crease, 0.45f), {1, 1, 1, 0.3f}, style);
    Fill(Strip(piece.shape, crease, -0.14f), Faint(shade, 0.08f), style);
  }
  if (!print_->picture) return;
  // The print is drawn twice: as a watermark on the whole piece, and with the opacity `ink`
  // everywhere but in the covers, which are holes in the second mask.
  Shape faint = InWorld(piece.shape, Faint({}, watermark)),
        clear = InWorld(piece.shape, Faint(style.color, print_->ink));
  std::vector<draw::Mask> covers;
  for (const Shape& cover : print_->covers) covers.push_back({.shape = InWorld(cover, {}), .isHole = true});
  draw::Draw({.picture = MapOnto(*print_->picture, faint), .veil = Faint({}, 0.7f)}, faint, style.masks);
  draw::Draw({.picture = MapOnto(*print_->picture, clear), .veil = Faint({}, print_->glow)}, clear, covers);
}

void Paper::DrawMarks(const Piece& piece, const DrawStyle& style) const {
  constexpr float width = 0.09f;
  for (size_t area = 0; area < print_->creases.size(); area++) {
    if (!print_->isOpen[area]) continue;
    Fill(Strip(piece.shape, print_->creases[area], width), Faint(shade, 0.22f), style);
    Fill(Strip(piece.shape, print_->creases[area], -width), {1, 1, 1, 0.8f}, style);
  }
}

void Paper::DrawPattern(const Piece& piece, const DrawStyle& style) const {
  Shape shape = piece.shape;
  // The texture coordinates of a flap belong to its landing place. Mirroring them back shows the
  // pattern of the place it came from: with a crease at pixel 128, a corner at 228 takes the
  // pattern from 28.
  if (piece.IsFolded())
    for (draw::Vertex& corner : shape) {
      const draw::Vertex flat = Printed(print_->creases[piece.area].Mirrored(corner.position));
      corner.u = flat.u, corner.v = flat.v;
    }
  shape = InWorld(shape, style.color);
  draw::Draw({.picture = MapOnto(*print_->pattern, shape)}, shape, style.masks);
}

// Needs a piece that has been turned at least once: an unturned piece has area -1, which is no
// index into `masks` and `creases`.
void Paper::DrawBack(const Piece& piece, const DrawStyle& style) const {
  Fill(piece.shape, inside::Between(print_->front, Color("#FFFDF6"), paleness), style);
  if (print_->picture) {
    Shape printed = InWorld(piece.shape, style.color), masked = printed;
    std::vector<draw::Mask> masks;
    if (const ResManager::Sprite& mask = print_->masks[piece.area]) {
      const draw::Texture texture = MapOnto(*mask, masked);
      masks.push_back({.shape = masked, .picture = texture});
    }
    draw::Draw({.picture = MapOnto(*print_->picture, printed), .veil = Faint({}, print_->glow)}, printed, masks);
  }
  Fill(Strip(piece.shape, print_->creases[piece.area], -0.2f), Faint(print_->front, 0.75f), style);
}

void Paper::Fill(const Shape& shape, Color color, const DrawStyle& style) const {
  DrawSoftly(InWorld(shape, inside::Tinted(color, style.color)), draw::PixelSize(), style);
}

Shape Paper::InWorld(Shape shape, Color color) const {
  for (draw::Vertex& corner : shape) {
    corner.position = object.ToWorld(turn_ ? turn_->Seen(corner.position) : corner.position);
    corner.color = inside::Tinted(corner.color, color);
  }
  return shape;
}

COMPONENT(Paper);

}  // namespace Fold
