/*
 * Resolves list ranges, edits paths and texts, makes MD5 digests, and wraps small tasks of
 * logging, callbacks and movement. The functions don't depend on each other's results and can be
 * called in any order.
 */
#include "stock/foundation/chance_and_paths.h"

#include <algorithm>
#include <stdexcept>

#include "engine/log.h"
#include "engine/store/cipher.h"
#include "engine/store/file.h"
#include "stock/foundation/text_edits.h"

namespace UtilSet {

void NormalizationPosition(int sourceLength, int& start, std::optional<int>& length) {
  // Of 10 items, a start of -3 becomes 7 and leaves 3; a length of -1 then becomes 2, so the range
  // covers items 7 and 8. The start is resolved first because the length is limited by what is
  // left after it.
  start = start < 0 ? std::max(sourceLength + start, 0) : std::min(start, sourceLength);
  int left = sourceLength - start;
  if (!length) length = left;
  else length = *length < 0 ? std::max(left + *length, 0) : std::min(*length, left);
}

std::string FixPathEndWith(std::string text, std::string_view ending) {
  if (!text.empty() && !text.ends_with(ending)) text += ending;
  return text;
}
std::string ReplacePathSlash(std::string path) { return Str::Replace({"\\"}, "/", std::move(path)); }

std::string MD5File(const std::string& path) {
  inside::File file = inside::File::ToRead(path);
  std::string bytes;
  if (!file || !file.Read(bytes)) throw std::runtime_error("md5file() fail, error:" + path + " can't be read");
  return Md5(bytes);
}
std::string MD5String(std::string_view text) { return text.empty() ? "" : Md5(text); }

std::string FormatByteSize(double size) {
  constexpr const char* units[] = {"B", "KB", "MB", "GB", "TB", "PB"};
  size_t unit = 0;
  // Stops at the last unit, so larger sizes stay in PB. Rounding comes afterwards, with halves
  // going to the even number by default: 1536 is 1.5 and gives "2KB", and 2560 is 2.5 and also
  // gives "2KB".
  for (; size >= 1024 && unit + 1 < std::size(units); unit++) size /= 1024;
  return std::to_string(std::llrint(size)) + units[unit];
}

std::string Reverse(std::string text) {
  if (text.empty()) throw std::invalid_argument("str is IsNullOrEmpty！");
  return Str::Reverse(std::move(text));
}

void DoMethod(bool condition, Callback<> a, Callback<> b) {
  if (a && b) (condition ? a : b)();
}

void CheckDebugEnable(bool enable) {
  ListenToLog(enable ? LogListener() : [](LogLevel, const std::string&) { return false; });
}

void Translate(Node target, float speed) {
  Vec up = target.DirectionToWorld({0, 1});
  // Dividing by the length makes `speed` the distance moved per call, however long the converted
  // axis is. An axis of length zero has no direction, so the node stays put.
  if (float length = Length(up); length > 0) target.SetPosition(target.Position() + up * (speed / length));
}

}  // namespace UtilSet
