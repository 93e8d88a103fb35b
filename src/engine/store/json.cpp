/*
 * Parses JSON into a tree of values, gives access to it and writes it as compact text. JsonParser
 * works recursively: Value looks at the first character and hands over to Object, List, Text or
 * Number, which all move `at_` forward. The first Fail sets the message, and its false ends every
 * level above. Parsed values remember their file and line for Where. Find marks what it returns as
 * read, so Unread is useful only after the code that uses the tree has run.
 */
#include "engine/store/json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <mutex>
#include <set>

namespace engine {

namespace {

constexpr size_t fewMembers = 16;  // up to this number of members, a linear search is faster
constexpr int maxDepth = 200;      // limits the recursion, so that no text can cause a stack overflow

// Values hold only a pointer to their file name. The names are never removed, and a set doesn't
// move its elements, so the pointers stay valid however many files follow.
const std::string* KeepFileName(std::string_view file) {
  static std::mutex mutex;
  static std::set<std::string, std::less<>> names;
  std::lock_guard lock(mutex);
  return &*names.emplace(file).first;
}

std::string Place(const std::string* file, int line) {
  return (file && !file->empty() ? *file + ":" : "line ") + std::to_string(line);
}

void AppendUtf8(std::string& to, unsigned code) {
  if (code < 0x80) {
    to += char(code);
    return;
  }
  int further = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
  // The shift gives the leading ones of the first byte. Example: 0x20AC has two further bytes, so
  // 0xFF << 5 leaves 0xE0 in the low byte, and with 0x20AC >> 12 = 2 it becomes 0xE2. The loop
  // then adds 0x82 and 0xAC.
  to += char(0xFF << (7 - further) | code >> (6 * further));
  while (further--) to += char(0x80 | (code >> (6 * further) & 0x3F));
}

void WriteText(std::string& to, std::string_view text) {
  static constexpr char hex[] = "0123456789abcdef";
  to += '"';
  for (char c : text) {
    if (c == '"' || c == '\\') to += '\\', to += c;
    else if (c == '\n') to += "\\n";
    else if (static_cast<unsigned char>(c) < ' ') to += "\\u00", to += hex[c >> 4], to += hex[c & 15];
    else to += c;
  }
  to += '"';
}

template <class N> void WriteNumber(std::string& to, N number) {
  char text[32];
  // Without a precision, to_chars writes the shortest text that gives the same number again, which
  // fits into 32 characters.
  to.append(text, std::to_chars(text, std::end(text), number).ptr);
}

}  // namespace

// Texts need not be valid UTF-8: a name that was cut off within a character must not cost the player the whole file.
class JsonParser {
 public:
  JsonParser(std::string_view text, const std::string* file, Json::Comments comments)
      : at_(text.data()), end_(at_ + text.size()), file_(file), allowsComments_(comments == Json::Comments::Allowed) {
    if (text.starts_with("\xEF\xBB\xBF")) at_ += 3;
  }

  bool Document(Json& to) {
    if (!Value(to, 0)) return false;
    SkipSpace();
    return at_ == end_ || Fail("expected the end of the text");
  }

  std::string message;

 private:
  // Returns false, so that callers can fail in one expression.
  bool Fail(const char* why) {
    message = Place(file_, line_) + ": " + why;
    return false;
  }

  bool Take(char c) {
    bool isThere = at_ != end_ && *at_ == c;
    at_ += isThere;
    return isThere;
  }

  bool TakeWord(std::string_view word) {
    bool isThere = std::string_view(at_, end_).starts_with(word);
    if (isThere) at_ += word.size();
    return isThere;
  }

  bool TakeNext(char c) {
    SkipSpace();
    return Take(c);
  }

  void SkipSpace() {
    for (; at_ != end_; at_++) {
      // The newline that ends a comment isn't skipped with it: after the loop's step, `at_` is on
      // it, and the next round counts the line. At the end of the text, the same step leads
      // exactly to `end_`.
      if (*at_ == '\n') line_++;
      else if (allowsComments_ && std::string_view(at_, end_).starts_with("//")) at_ = std::find(at_, end_, '\n') - 1;
      else if (*at_ != ' ' && *at_ != '\t' && *at_ != '\r') return;
    }
  }

  bool Value(Json& to, int depth) {
    if (depth > maxDepth) return Fail("lists and objects are nested too deeply");
    SkipSpace();
    to.file_ = file_;
    // Taken after the space is skipped, so it is the line where the value itself begins.
    to.line_ = line_;
    if (Take('{')) return Object(to, depth);
    if (Take('[')) return List(to, depth);
    if (Take('"')) return Text(to.value_.emplace<std::string>());
    if (TakeWord("true")) to.value_ = true;
    else if (TakeWord("false")) to.value_ = false;
    else if (!TakeWord("null")) return Number(to);
    return true;
  }

  bool Object(Json& to, int depth) {
    to.value_ = Json::Members();
    if (TakeNext('}')) return true;
    do {
      std::string name;
      if (!TakeNext('"')) return Fail("expected a name in quotes");
      if (!Text(name)) return false;
      if (!TakeNext(':')) return Fail("expected \":\" after the name");
      Json& value = to[name];
      // If a name occurs twice, the last value wins, at the place of the first. Without the reset,
      // {"a":1,"a":null} would keep the 1.
      value = Json();
      if (!Value(value, depth + 1)) return false;
    } while (TakeNext(','));
    // TakeNext has already skipped the space while it looked for a comma. After a comma another
    // member must follow, so {"a":1,} is refused.
    return Take('}') || Fail("expected \",\" or \"}\"");
  }

  bool List(Json& to, int depth) {
    to.value_ = std::vector<Json>();
    if (TakeNext(']')) return true;
    do {
      if (!Value(to.Add({}), depth + 1)) return false;
    } while (TakeNext(','));
    return Take(']') || Fail("expected \",\" or \"]\"");
  }

  bool TakeDigits() {
    const char* start = at_;
    while (at_ != end_ && *at_ >= '0' && *at_ <= '9') at_++;
    return at_ != start;
  }

  bool Number(Json& to) {
    const char* start = at_;
    Take('-');
    // Nothing may follow a leading zero directly: in "012" the number ends after the 0, and the
    // caller fails at the 1.
    if (!Take('0') && !TakeDigits()) return Fail("expected a value");
    const char* wholeEnd = at_;
    if (Take('.') && !TakeDigits()) return Fail("expected a digit after the decimal point");
    if (Take('e') || Take('E')) {
      if (!Take('+')) Take('-');
      if (!TakeDigits()) return Fail("expected a digit in the exponent");
    }
    auto& whole = to.value_.emplace<std::int64_t>();
    // Only digits without a point or exponent become whole numbers, so 1e3 is a double. If they
    // don't fit into 64 bits, as with 9223372036854775808, the text is read again as a double.
    if (at_ == wholeEnd && std::from_chars(start, at_, whole).ec == std::errc()) return true;
    auto& real = to.value_.emplace<double>();
    return std::from_chars(start, at_, real).ec == std::errc() || Fail("the number is too large or too small");
  }

  bool Text(std::string& to) {
    for (;;) {
      const char* start = at_;
      while (at_ != end_ && *at_ != '"' && *at_ != '\\' && static_cast<unsigned char>(*at_) >= ' ') at_++;
      to.append(start, at_);
      if (Take('"')) return true;
      if (!Take('\\')) return Fail("a string isn't closed, or contains a control character");
      if (!Escape(to)) return Fail("unknown escape sequence");
    }
  }

  bool Escape(std::string& to) {
    // Both texts have the same order: "n" is at place 5 in the first, and the line feed at place 5
    // in the second.
    static constexpr std::string_view letters = "\"\\/bfnrt", meant = "\"\\/\b\f\n\r\t";
    if (at_ == end_) return false;
    if (size_t found = letters.find(*at_); found != letters.npos) {
      at_++;
      to += meant[found];
      return true;
    }
    unsigned code = 0, low = 0;
    if (!Unit(code)) return false;
    const char* afterFirst = at_;
    // Joins two halves: D83D and DE00 give 0x10000 + (0x3D << 10) + 0x200 = 0x1F600.
    if (code >= 0xD800 && code < 0xDC00 && Unit(low) && low >= 0xDC00 && low < 0xE000) {
      code = 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
    } else {
      // Goes back if a second unit was read but doesn't belong to the first, so that it is parsed
      // as an escape of its own.
      at_ = afterFirst;
      if (code >= 0xD800 && code < 0xE000) code = 0xFFFD;  // only one half of a surrogate pair
    }
    AppendUtf8(to, code);
    return true;
  }

  // Reads uXXXX. For the second half of a surrogate pair, it also reads the backslash.
  bool Unit(unsigned& code) {
    Take('\\');
    // The end pointer shows that all four characters were hexadecimal digits.
    if (!Take('u') || end_ - at_ < 4 || std::from_chars(at_, at_ + 4, code, 16).ptr != at_ + 4) return false;
    at_ += 4;
    return true;
  }

  const char* at_;
  const char* end_;
  const std::string* file_;
  int line_ = 1;
  bool allowsComments_;
};

std::optional<Json> Json::Parse(std::string_view text, std::string_view file, std::string& message, Comments comments) {
  JsonParser parser(text, KeepFileName(file), comments);
  std::optional<Json> tree(std::in_place);
  // `message` changes only on failure, and then no partly filled tree is returned.
  if (!parser.Document(*tree)) {
    message = parser.message;
    tree.reset();
  }
  return tree;
}

Json::Json() = default;
Json::Json(bool value) : value_(value) {}
Json::Json(int value) : value_(std::int64_t(value)) {}
Json::Json(std::int64_t value) : value_(value) {}
Json::Json(size_t value) : value_(std::int64_t(value)) {}
Json::Json(double value) : value_(value) {}
Json::Json(std::string value) : value_(std::move(value)) {}
Json::Json(std::string_view value) : value_(std::string(value)) {}
// Without this constructor, a text literal would convert to bool.
Json::Json(const char* value) : value_(std::string(value)) {}
Json::Json(float value) : value_(double(value)) {
  double& real = std::get<double>(value_);
  char text[32];
  // Goes through the shortest text of the float, so that 0.1f becomes the double 0.1 and not
  // 0.10000000149. Infinity and NaN keep the plain conversion.
  if (std::isfinite(value)) std::from_chars(text, std::to_chars(text, std::end(text), value).ptr, real);
}

Json Json::List() {
  Json list;
  list.value_ = std::vector<Json>();
  return list;
}

Json Json::Object() {
  Json object;
  object.value_ = Members();
  return object;
}

std::optional<bool> Json::Bool() const {
  auto value = std::get_if<bool>(&value_);
  return value ? std::optional(*value) : std::nullopt;
}

std::optional<std::int64_t> Json::Int() const {
  if (auto value = std::get_if<std::int64_t>(&value_)) return *value;
  auto value = std::get_if<double>(&value_);
  // Accepts 3.0 but not 3.5. The limit comes first, because converting a double outside the range
  // of 64 bits is undefined; NaN fails it as well.
  bool isWhole = value && std::abs(*value) < 0x1p63 && *value == std::trunc(*value);
  return isWhole ? std::optional(std::int64_t(*value)) : std::nullopt;
}

std::optional<double> Json::Double() const {
  if (auto value = std::get_if<double>(&value_)) return *value;
  auto value = std::get_if<std::int64_t>(&value_);
  return value ? std::optional(double(*value)) : std::nullopt;
}

// Anything but a list gives an empty span, so callers can loop without checking the type.
std::span<const Json> Json::Items() const {
  auto list = std::get_if<std::vector<Json>>(&value_);
  return list ? std::span<const Json>(*list) : std::span<const Json>();
}

Json& Json::Add(Json item) {
  // Any other value is discarded and replaced by an empty list. The returned reference may become
  // invalid with the next Add.
  if (!IsList()) value_ = std::vector<Json>();
  return std::get<std::vector<Json>>(value_).emplace_back(std::move(item));
}

// Returns the size of the list if there is no such name. `byName` holds places in the list, sorted
// by their names, and stays empty while there are few members.
size_t Json::Members::Place(std::string_view name) const {
  if (byName.empty()) return std::ranges::find(list, name, &Member::name) - list.begin();
  auto nameOf = [this](std::uint32_t place) -> const std::string& { return list[place].name; };
  auto found = std::ranges::lower_bound(byName, name, std::less<>(), nameOf);
  return found != byName.end() && nameOf(*found) == name ? *found : list.size();
}

std::span<const Json::Member> Json::AllMembers() const {
  auto members = std::get_if<Members>(&value_);
  return members ? std::span<const Member>(members->list) : std::span<const Member>();
}

const Json* Json::Find(std::string_view name) const {
  auto members = std::get_if<Members>(&value_);
  size_t place = members ? members->Place(name) : 0;
  if (!members || place == members->list.size()) return nullptr;
  const Json& found = members->list[place].value;
  found.MarkRead();
  return &found;
}

// Adds a missing member as null, and turns a value that isn't an object into an empty one first.
// Unlike Find, it doesn't mark the member as read. A reference from here may become invalid when
// another name is added.
Json& Json::operator[](std::string_view name) {
  if (!IsObject()) value_ = Members();
  auto& [list, byName] = std::get<Members>(value_);
  size_t place = std::get<Members>(value_).Place(name);
  if (place < list.size()) return list[place].value;

  list.push_back({std::string(name), {}});
  auto nameOf = [&list = list](std::uint32_t place) -> const std::string& { return list[place].name; };
  // With the 17th member the index is still empty, so the loop enters all 17; after that it enters
  // one for each new member. The places stay right because members are only added at the end.
  while (list.size() > fewMembers && byName.size() < list.size()) {
    std::uint32_t next = byName.size();
    byName.insert(std::ranges::lower_bound(byName, nameOf(next), std::less<>(), nameOf), next);
  }
  return list.back().value;
}

std::string Json::Where() const { return Place(file_, line_); }

std::vector<const Json::Member*> Json::Unread() const {
  std::vector<const Member*> unread;
  FindUnread(unread);
  return unread;
}

// An unread member is reported alone, without what is inside it. List items have no mark of their
// own, so they are always searched. The pointers lead into this tree and are valid only while it
// is unchanged.
void Json::FindUnread(std::vector<const Member*>& to) const {
  for (const Json& item : Items()) item.FindUnread(to);
  for (const Member& member : AllMembers()) {
    if (member.value.isRead_) member.value.FindUnread(to);
    else to.push_back(&member);
  }
}

std::string Json::ToText() const {
  std::string text;
  Write(text);
  return text;
}

void Json::Write(std::string& to) const {
  if (IsNull()) {
    to += "null";
  } else if (auto flag = Bool()) {
    to += *flag ? "true" : "false";
  } else if (auto whole = std::get_if<std::int64_t>(&value_)) {
    WriteNumber(to, *whole);
  } else if (auto real = std::get_if<double>(&value_)) {
    // JSON has no infinity or NaN, so these are read back as null.
    if (!std::isfinite(*real)) {
      to += "null";
      return;
    }
    size_t start = to.size();
    WriteNumber(to, *real);
    // 2.0 is first written as "2" and needs the ending, while "1e+20" already has an exponent. The
    // search begins at `start`, so that earlier text doesn't count.
    if (to.find_first_of(".e", start) == to.npos) to += ".0";  // so that it is read as a real number again
  } else if (auto text = Text()) {
    WriteText(to, *text);
  } else if (IsList()) {
    to += '[';
    for (const Json& item : Items()) {
      // Compares addresses to find the first item, which gets no comma before it.
      if (&item != Items().data()) to += ',';
      item.Write(to);
    }
    to += ']';
  } else {
    to += '{';
    for (const Member& member : AllMembers()) {
      if (&member != AllMembers().data()) to += ',';
      WriteText(to, member.name);
      to += ':';
      member.value.Write(to);
    }
    to += '}';
  }
}

}  // namespace engine
