#include "engine/paint/opacity_map.h"

#include <cmath>

namespace engine::inside {

void Box::Add(const Box& other) {
  if (other.IsEmpty()) return;
  if (IsEmpty()) *this = other;
  left = std::min(left, other.left), right = std::max(right, other.right);
  top = std::min(top, other.top), bottom = std::max(bottom, other.bottom);
}

OpacityMap::OpacityMap(const Shape& shape)
    : width_(shape.width), height_(shape.height), limits_(shape.alpha.size(), 255) {
  for (size_t i = 0; i < limits_.size(); i++) {
    int alpha = shape.alpha[i];
    if (alpha < std::max(shape.inside, 1)) continue;
    inside_++;
    if (alpha >= shape.threshold) limits_[i] = std::uint8_t(std::max(shape.threshold * 255 - 1, 0) / alpha);
  }
  texels_.resize(limits_.size());
  Fill(true);
}

void OpacityMap::Fill(bool isThere) {
  std::ranges::fill(texels_, isThere ? 255 : 0);
  changed = All();
  count_ = Count(changed);
}

int OpacityMap::Count(const Box& box) const {
  int count = 0;
  for (int y = box.top; y < box.bottom; y++) {
    const std::uint8_t *texels = &texels_[Place(0, y)], *limits = &limits_[Place(0, y)];
    for (int x = box.left; x < box.right; x++) count += texels[x] > limits[x];
  }
  return count;
}

Box OpacityMap::LargestPatch(bool isThere) const {
  constexpr int cellsAcross = 24;
  constexpr float few = 0.15f;  // a cell counts if at least this fraction is visible (without isThere: wiped away)
  const int size = std::max((std::max(width_, height_) + cellsAcross - 1) / cellsAcross, 1);
  const int columns = (width_ + size - 1) / size, rows = (height_ + size - 1) / size;
  auto cell = [&](int index) {
    const int left = index % columns * size, top = index / columns * size;
    return Box{left, top, std::min(left + size, width_), std::min(top + size, height_)};
  };
  std::vector<int> left(size_t(columns) * rows);
  for (int i = 0; i < std::ssize(left); i++) {
    const Box box = cell(i);
    int counting = 0;
    for (int y = box.top; y < box.bottom; y++)
      for (int x = box.left; x < box.right; x++) counting += limits_[Place(x, y)] < 255;
    left[i] = isThere ? Count(box) : counting - Count(box);
    if (float(left[i]) < few * float(box.Area())) left[i] = 0;
  }

  Box largest;
  int most = 0;
  std::vector<int> open;
  for (int first = 0; first < std::ssize(left); first++) {
    Box patch;
    int sum = 0;
    for (open = {first}; !open.empty();) {
      const int index = open.back(), column = index % columns, row = index / columns;
      open.pop_back();
      if (left[index] == 0) continue;
      sum += std::exchange(left[index], 0);
      patch.Add(cell(index));
      if (column > 0) open.push_back(index - 1);
      if (column + 1 < columns) open.push_back(index + 1);
      if (row > 0) open.push_back(index - columns);
      if (row + 1 < rows) open.push_back(index + columns);
    }
    if (sum > most) most = sum, largest = patch;
  }
  return largest;
}

// Adds up the columns first, as the compiler can vectorize that.
void OpacityMap::SumUp(const Box& box, int size, bool isThere, Sum* sums) const {
  static std::vector<std::uint16_t> left, inside;
  int width = box.right - box.left;
  left.assign(width, 0), inside.assign(width, 0);
  std::uint8_t there = isThere ? 255 : 0;
  for (int y = box.top; y < box.bottom; y++) {
    const std::uint8_t *texels = &texels_[Place(box.left, y)], *limits = &limits_[Place(box.left, y)];
    std::uint16_t *leftHere = left.data(), *insideHere = inside.data();
    for (int x = 0; x < width; x++) {
      std::uint8_t counts = limits[x] < 255 ? 255 : 0;
      leftHere[x] += (texels[x] ^ there) & counts, insideHere[x] += counts & 1;
    }
  }
  for (int x = 0; x < width;) {
    Sum sum;
    for (int end = std::min(x + size, width); x < end; x++) sum += {left[x], inside[x]};
    *sums++ = sum;
  }
}

namespace {

// A row of texels relative to a stroke. All lengths are in radii of the brush.
struct Row {
  Vec start, right;  // from the start of the stroke to the first texel, and from one texel to the next
  Vec way;
  float perLength;  // 1 / (length of `way`)²
  float soft;       // how steeply the edge fades
  float press, rub;
};

// Paints one row, and returns whether anything has changed. Plain arithmetic, so that the compiler can vectorize it.
bool Paint(Row row, std::uint8_t* texels, int count, std::uint8_t gone) {
  int changes = 0;
  for (int i = 0; i < count; i++) {
    float x = row.start.x + row.right.x * float(i), y = row.start.y + row.right.y * float(i);
    float along = std::min(std::max((x * row.way.x + y * row.way.y) * row.perLength, 0.f), 1.f);
    x -= along * row.way.x, y -= along * row.way.y;
    float edge = std::min(std::max((1 - x * x - y * y) * row.soft, 0.f), 1.f);
    float touch = edge * edge * (3 - 2 * edge);
    float done = std::max(float(texels[i] ^ gone), touch * row.press);
    done += (255 - done) * touch * row.rub;
    std::uint8_t now = std::uint8_t(int(done + 0.5f)) ^ gone;
    changes |= now ^ texels[i];
    texels[i] = now;
  }
  return changes;
}

// Converts a point from world space to texels.
Vec On(const TexelGrid& at, Vec world) {
  float size = at.right.x * at.down.y - at.right.y * at.down.x;
  Vec point = world - at.corner;
  return {(point.x * at.down.y - point.y * at.down.x) / size, (point.y * at.right.x - point.x * at.right.y) / size};
}

}  // namespace

Box OpacityMap::Around(Vec world, float radius, const TexelGrid& at) const {
  float size = std::abs(at.right.x * at.down.y - at.right.y * at.down.x);
  if (size < 1e-12f) return {};
  Vec middle = On(at, world);
  Vec reach = Vec(std::hypot(at.down.x, at.down.y), std::hypot(at.right.x, at.right.y)) * (radius / size);
  auto within = [](float texel, int size) { return int(std::clamp(texel, 0.f, float(size))); };
  return {within(std::floor(middle.x - reach.x), width_), within(std::floor(middle.y - reach.y), height_),
          within(std::ceil(middle.x + reach.x), width_), within(std::ceil(middle.y + reach.y), height_)};
}

void OpacityMap::Paint(const Stroke& stroke, const TexelGrid& at, bool isThere) {
  if (stroke.radius <= 0) return;
  Box begin = Around(stroke.from, stroke.radius, at), end = Around(stroke.to, stroke.radius, at);
  Box box{std::min(begin.left, end.left), std::min(begin.top, end.top), std::max(begin.right, end.right),
          std::max(begin.bottom, end.bottom)};
  if (box.IsEmpty()) return;

  float unit = 1 / stroke.radius, hardness = std::clamp(stroke.hardness, 0.f, 0.99f);
  Vec way = (stroke.to - stroke.from) * unit;
  way.z = 0;  // ignores the depth, so that a tool above the surface paints, too
  float length = Dot(way, way);
  Row row{.right = at.right * unit,
          .way = way,
          .perLength = length > 0 ? 1 / length : 0,
          .soft = 1 / (1 - hardness * hardness),
          .press = stroke.press * 255,
          .rub = stroke.rub};
  for (int y = box.top; y < box.bottom; y++) {
    Vec first = at.corner + at.right * (float(box.left) + 0.5f) + at.down * (float(y) + 0.5f);
    row.start = (first - stroke.from) * unit;
    Box line{box.left, y, box.right, y + 1};
    int before = Count(line);
    if (!inside::Paint(row, &texels_[Place(box.left, y)], box.right - box.left, isThere ? 0 : 255)) continue;
    count_ += Count(line) - before;
    changed.Add(line);
  }
}

void OpacityMap::DissolveCrumbs(const Box& box, int width, bool isThere) {
  if (box.IsEmpty()) return;
  constexpr int cellsAcross = 8, reach = cellsAcross / 2;
  constexpr float little = 0.3f, perCall = 0.25f;
  int size = std::clamp(width / cellsAcross, 1, 64);
  int columns = (box.right - box.left + size - 1) / size, rows = (box.bottom - box.top + size - 1) / size;
  auto cell = [&](int column, int row) {
    int left = box.left + column * size, top = box.top + row * size;
    return Box{left, top, std::min(left + size, box.right), std::min(top + size, box.bottom)};
  };

  // A summed-area table: four of its values give the sum of any rectangle of cells.
  static std::vector<Sum> sums;
  sums.assign(size_t(columns + 1) * (rows + 1), {});
  auto at = [&](int column, int row) -> Sum& { return sums[size_t(row) * (columns + 1) + column]; };
  for (int row = 0; row < rows; row++) {
    SumUp({box.left, cell(0, row).top, box.right, cell(0, row).bottom}, size, isThere, &at(1, row + 1));
    Sum line;
    for (int column = 1; column <= columns; column++) {
      line += at(column, row + 1);
      at(column, row + 1) = at(column, row), at(column, row + 1) += line;
    }
  }
  auto within = [&](int left, int top, int right, int bottom) {
    left = std::max(left, 0), top = std::max(top, 0), right = std::min(right, columns), bottom = std::min(bottom, rows);
    Sum a = at(left, top), b = at(right, top), c = at(left, bottom), d = at(right, bottom);
    return Sum{d.left - b.left - c.left + a.left, d.inside - b.inside - c.inside + a.inside};
  };

  // A cell is judged by the square of cells around it. Near the edge of the box this square isn't fully known, so such
  // cells are skipped, except at the edge of the image itself.
  int firstColumn = box.left > 0 ? reach : 0, endColumn = box.right < width_ ? columns - reach : columns;
  int firstRow = box.top > 0 ? reach : 0, endRow = box.bottom < height_ ? rows - reach : rows;
  auto isSparse = [&](int column, int row) {
    column = std::clamp(column, 0, columns - 1), row = std::clamp(row, 0, rows - 1);
    if (column < firstColumn || column >= endColumn || row < firstRow || row >= endRow) return false;
    Sum around = within(column - reach, row - reach, column + reach + 1, row + reach + 1);
    return float(around.left) < little * 255 * float(around.inside);
  };
  // Each corner gets the mean of the four cells around it. Dissolve interpolates between corners, so that no squares
  // are visible.
  auto corner = [&](int column, int row) {
    int sparse = isSparse(column - 1, row - 1) + isSparse(column, row - 1) + isSparse(column - 1, row);
    return perCall * float(sparse + isSparse(column, row)) / 4;
  };
  for (int row = std::max(firstRow - 1, 0); row < std::min(endRow + 1, rows); row++)
    for (int column = std::max(firstColumn - 1, 0); column < std::min(endColumn + 1, columns); column++) {
      if (within(column, row, column + 1, row + 1).left == 0) continue;
      const Corners fractions{corner(column, row), corner(column + 1, row), corner(column, row + 1),
                              corner(column + 1, row + 1)};
      if (fractions != Corners()) Dissolve(cell(column, row), fractions, isThere);
    }
}

void OpacityMap::Dissolve(const Box& box, Corners fractions, bool isThere) {
  std::uint8_t gone = isThere ? 0 : 255;
  count_ -= Count(box);
  for (int y = box.top; y < box.bottom; y++) {
    const float down = (float(y - box.top) + 0.5f) / float(box.bottom - box.top);
    const float left = std::lerp(fractions.upperLeft, fractions.lowerLeft, down);
    const float step =
        (std::lerp(fractions.upperRight, fractions.lowerRight, down) - left) / float(box.right - box.left);
    for (int x = box.left; x < box.right; x++) {
      const float fraction = left + step * (float(x - box.left) + 0.5f);
      std::uint8_t& texel = texels_[Place(x, y)];
      texel = std::uint8_t(int(float(255 - (texel ^ gone)) * (1 - fraction))) ^ gone ^ 255;
    }
  }
  count_ += Count(box);
  changed.Add(box);
}

// Looks up the stamp's alpha at the middle of each texel.
void OpacityMap::Print(const Shape& stamp, const TexelGrid& stampAt, const TexelGrid& at, bool isThere) {
  if (stamp.alpha.empty()) return;
  Vec middle = stampAt.corner + (stampAt.right * float(stamp.width) + stampAt.down * float(stamp.height)) * 0.5f;
  Box box = Around(middle, Length(middle - stampAt.corner), at);
  std::uint8_t gone = isThere ? 0 : 255;
  for (int y = box.top; y < box.bottom; y++) {
    Box line{box.left, y, box.right, y + 1};
    count_ -= Count(line);
    for (int x = box.left; x < box.right; x++) {
      Vec on = On(stampAt, at.corner + at.right * (float(x) + 0.5f) + at.down * (float(y) + 0.5f));
      if (on.x < 0 || on.y < 0 || on.x >= float(stamp.width) || on.y >= float(stamp.height)) continue;
      std::uint8_t touch = stamp.alpha[size_t(on.y) * stamp.width + size_t(on.x)], &texel = texels_[Place(x, y)];
      texel = std::max<std::uint8_t>(texel ^ gone, touch) ^ gone;
    }
    count_ += Count(line);
  }
  changed.Add(box);
}

}  // namespace engine::inside
