/*
 * Turns drawings and atlas pages into packed bytes, and back. A drawing is written member by
 * member between a mark and a checksum; Writer and Reader go through the same Members lists, so
 * the order of those lists is the file format. A page has a short header, then blocks of up to 256
 * rows, each compressed by zstd on its own with its size in front. PackedPage walks through these
 * blocks in one direction, and SkipTo and NextRows move the same position. The page's Unpack uses
 * it to copy out the wanted part.
 */
#include "engine/assets/drawing.h"

#include <zstd.h>

#include <bit>
#include <cmath>
#include <concepts>
#include <cstring>
#include <tuple>

namespace engine {
namespace {

static_assert(std::endian::native == std::endian::little, "numbers are stored in the byte order of the machine");

// The first bytes of a packed file. Change them whenever the format changes, so that old files are refused.
constexpr std::uint32_t drawingMark = 0x32776443, pageMark = 0x35676143;

// Limits what a corrupt header can make NextRows allocate: at most 256 rows of 16384 pixels with 4
// bytes each, which is 16 MiB.
constexpr int longestSide = 16384;
// Part of the page format, as the blocks don't store their number of rows. A page of 600 rows has
// blocks of 256, 256 and 88.
constexpr int rowsAtOnce = 256;
// zstd's level. The highest one takes three times as long, and makes files a seventh smaller.
constexpr int packingEffort = 12;

// The members of each record that are packed. Writer and Reader share these lists, so they can't differ.
template <class T, class Of> concept Is = std::same_as<std::remove_const_t<T>, Of>;
template <Is<Vec> T> auto Members(T& v) { return std::tie(v.x, v.y); }
template <Is<Rect> T> auto Members(T& r) { return std::tie(r.x, r.y, r.width, r.height); }
template <Is<DrawnSprite> T> auto Members(T& s) {
  return std::tie(s.name, s.page, s.pixels, s.pivot, s.outline, s.shrink);
}
template <Is<DrawnNode> T> auto Members(T& t) { return std::tie(t.name, t.parent, t.position, t.sprite, t.isHidden); }
template <Is<Drawing> T> auto Members(T& d) { return std::tie(d.pixelsPerUnit, d.pages, d.sprites, d.nodes); }
template <class T> concept Record = requires(T& record) { Members(record); };

class Writer {
 public:
  std::vector<std::uint8_t> bytes;

  void Put(Number auto value) {
    bytes.resize(bytes.size() + sizeof value);
    std::memcpy(bytes.data() + bytes.size() - sizeof value, &value, sizeof value);
  }
  void Put(const std::string& text) {
    Put(std::uint32_t(text.size()));
    bytes.insert(bytes.end(), text.begin(), text.end());
  }
  template <class T> void Put(const std::vector<T>& list) {
    Put(std::uint32_t(list.size()));
    for (const T& item : list) Put(item);
  }
  void Put(const Record auto& record) {
    // The comma operator runs the calls from left to right, so members are written in the order of
    // their list. Records inside records come back here.
    std::apply([this](const auto&... members) { (this->Put(members), ...); }, Members(record));
  }
};

// Reads packed data. If the data is too short, the missing values are zero, and IsWhole returns false.
class Reader {
 public:
  explicit Reader(std::span<const std::uint8_t> bytes) : left_(bytes) {}
  bool IsWhole() const { return !isShort_ && left_.empty(); }

  void Get(Number auto& value) {
    value = {};
    if (auto bytes = Take(sizeof value); !bytes.empty()) std::memcpy(&value, bytes.data(), sizeof value);
  }
  // Copying a byte other than 0 or 1 into a bool would be undefined behaviour, so the byte is read
  // as a number first.
  void Get(bool& value) {
    std::uint8_t byte;
    Get(byte);
    value = byte != 0;
  }
  void Get(std::string& text) {
    std::uint32_t size;
    Get(size);
    auto bytes = Take(size);
    text.assign(bytes.begin(), bytes.end());
  }
  template <class T> void Get(std::vector<T>& list) {
    std::uint32_t count;
    Get(count);
    if (count > left_.size()) isShort_ = true;  // a corrupt count, as every item takes at least a byte
    list.resize(isShort_ ? 0 : count);
    for (T& item : list) Get(item);
  }
  void Get(Record auto& record) {
    std::apply([this](auto&... members) { (this->Get(members), ...); }, Members(record));
  }

 private:
  std::span<const std::uint8_t> Take(std::size_t size) {
    // Once a read was too long, all later ones fail too, even those that would fit. Otherwise they
    // would take bytes from the wrong place.
    if (size > left_.size()) isShort_ = true;
    if (isShort_) return {};
    auto taken = left_.first(size);
    left_ = left_.subspan(size);
    return taken;
  }

  std::span<const std::uint8_t> left_;
  bool isShort_ = false;
};

// The 32-bit FNV-1a hash. The product is meant to overflow, which is well defined for unsigned
// numbers.
std::uint32_t Checksum(std::span<const std::uint8_t> bytes) {
  std::uint32_t sum = 2166136261;
  for (std::uint8_t byte : bytes) sum = (sum ^ byte) * 16777619;
  return sum;
}

}  // namespace

std::vector<std::uint8_t> Pack(const Drawing& drawing) {
  Writer writer;
  writer.Put(drawingMark);
  writer.Put(drawing);
  // The sum is computed before Put appends it, so it covers the mark and the drawing but not
  // itself.
  writer.Put(Checksum(writer.bytes));
  return std::move(writer.bytes);
}

bool Unpack(std::span<const std::uint8_t> bytes, Drawing& drawing) {
  drawing = {};
  std::uint32_t sum, mark;
  if (bytes.size() < sizeof sum + sizeof mark) return false;
  auto content = bytes.first(bytes.size() - sizeof sum);
  Reader(bytes.last(sizeof sum)).Get(sum);
  if (sum != Checksum(content)) return false;

  Reader reader(content);
  reader.Get(mark);
  if (mark != drawingMark) return false;
  reader.Get(drawing);
  if (!reader.IsWhole()) drawing = {};
  // Bytes left over after the last member also count as broken, not only missing ones.
  return reader.IsWhole();
}

std::vector<std::uint8_t> Pack(const Page& page) {
  Writer writer;
  writer.Put(pageMark);
  writer.Put(page.width);
  writer.Put(page.height);
  for (int top = 0; top < page.height; top += rowsAtOnce) {
    std::size_t size = std::size_t(std::min(rowsAtOnce, page.height - top)) * std::size_t(page.width) * 4;
    std::vector<std::uint8_t> packed(ZSTD_compressBound(size));
    const std::uint8_t* rows = &page.pixels[std::size_t(top) * std::size_t(page.width) * 4];
    packed.resize(ZSTD_compress(packed.data(), packed.size(), rows, size, packingEffort));
    writer.Put(packed);
  }
  return std::move(writer.bytes);
}

PackedPage::PackedPage(std::span<const std::uint8_t> bytes) {
  // The mark, the width and the height, with 4 bytes each.
  constexpr std::size_t head = 12;
  if (bytes.size() <= head) return;
  std::uint32_t mark;
  int width, height;
  Reader reader(bytes.first(head));
  reader.Get(mark);
  reader.Get(width);
  reader.Get(height);
  // Width and height stay 0 after this return, so NextRows finds no rows to unpack.
  if (mark != pageMark || width <= 0 || height <= 0 || width > longestSide || height > longestSide) return;
  width_ = width, height_ = height;
  left_ = bytes.subspan(head);
}

std::span<const std::uint8_t> PackedPage::TakePacked() {
  std::uint32_t size = 0;
  if (left_.size() < sizeof size) return {};
  Reader(left_).Get(size);
  left_ = left_.subspan(sizeof size);
  if (size > left_.size()) return {};
  auto packed = left_.first(size);
  left_ = left_.subspan(size);
  return packed;
}

std::span<const std::uint8_t> PackedPage::NextRows() {
  int count = std::min(rowsAtOnce, height_ - done_);
  auto packed = count > 0 ? TakePacked() : std::span<const std::uint8_t>();
  if (packed.empty()) return {};
  rows_.resize(std::size_t(count) * std::size_t(width_) * 4);
  std::size_t unpacked = ZSTD_decompress(rows_.data(), rows_.size(), packed.data(), packed.size());
  done_ += count;
  // On failure zstd returns an error code, which is larger than any real size and so never
  // matches. The data must also end exactly with the last row, neither earlier nor later.
  if (unpacked != rows_.size() || left_.empty() != (done_ == height_)) return {};
  return rows_;
}

int PackedPage::SkipTo(int row) {
  // Only whole blocks are skipped, without decompressing them. For row 300 the first block is
  // passed over, and the result is 256.
  for (; done_ + rowsAtOnce <= row; done_ += rowsAtOnce) TakePacked();
  return done_;
}

bool Unpack(std::span<const std::uint8_t> bytes, Page& page, std::optional<Rect> part) {
  page = {};
  PackedPage packed(bytes);
  Rect cut = part.value_or(Rect{0, 0, float(packed.Width()), float(packed.Height())});
  // The part grows to whole pixels and is then cut to the page: x = 1.5 with width 2 covers
  // columns 1 to 3. As right is at least left, and bottom at least top, no size becomes negative.
  int left = std::clamp(int(cut.x), 0, packed.Width()), top = std::clamp(int(cut.y), 0, packed.Height());
  int right = std::clamp(int(std::ceil(cut.x + cut.width)), left, packed.Width());
  int bottom = std::clamp(int(std::ceil(cut.y + cut.height)), top, packed.Height());
  std::size_t row = std::size_t(packed.Width()) * 4, size = std::size_t(right - left) * 4;
  if (size == 0 || top == bottom) return false;

  std::vector<std::uint8_t> pixels;
  pixels.reserve(size * std::size_t(bottom - top));
  for (int y = packed.SkipTo(top); y < bottom;) {
    auto rows = packed.NextRows();
    if (rows.empty()) return false;
    // The first and last blocks can hold rows outside the part. With top = 300, rows 256 to 299
    // are counted but not copied.
    for (; !rows.empty(); rows = rows.subspan(row), y++)
      if (auto from = rows.begin() + left * 4; y >= top && y < bottom) pixels.insert(pixels.end(), from, from + size);
  }
  page = {right - left, bottom - top, std::move(pixels)};
  return true;
}

}  // namespace engine
