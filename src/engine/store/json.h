// A JSON document as a tree: scenes, saved data, replies of servers.
#ifndef ENGINE_STORE_JSON_H
#define ENGINE_STORE_JSON_H

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

class Json {
 public:
  struct Member;  // a name and its value
  enum class Comments { Refused, Allowed };

  // Empty if the text is invalid; `message` then says why: "Bath.json:12: ...".
  static std::optional<Json> Parse(std::string_view text, std::string_view file, std::string& message,
                                   Comments = Comments::Refused);
  std::string ToText() const;  // compact, with all members in their order

  Json();  // null
  Json(bool);
  Json(int);
  Json(std::int64_t);
  Json(size_t);
  Json(double);
  Json(float);  // stores 0.3f as 0.3, not as 0.30000001192092896
  Json(std::string);
  Json(std::string_view);
  Json(const char*);
  static Json List();  // an empty list; Object() returns an empty object
  static Json Object();

  // The value; empty if it has another type.
  std::optional<bool> Bool() const;
  std::optional<std::int64_t> Int() const;  // also for a real number without decimals, such as 3.0
  std::optional<double> Double() const;     // also for a whole number
  const std::string* Text() const { return std::get_if<std::string>(&value_); }
  bool IsNull() const { return value_.index() == 0; }
  bool IsList() const { return std::holds_alternative<std::vector<Json>>(value_); }
  bool IsObject() const { return std::holds_alternative<Members>(value_); }

  std::span<const Json> Items() const;  // the items of a list; empty for any other value
  Json& Add(Json item);                 // appends an item; a value of another type first becomes an empty list

  std::span<const Member> AllMembers() const;  // the members of an object, in their order; empty for any other value
  const Json* Find(std::string_view name) const;
  // Adds a missing member; a value of another type first becomes an empty object
  Json& operator[](std::string_view name);

  // The value's place in the original text: "Bath.json:12"
  int Line() const { return line_; }
  std::string Where() const;

  // All members in this tree that Find was never asked for, such as misspelt settings. The children of such a member
  // aren't listed again. Find marks what it returns without a lock, so only one thread at a time may use a tree.
  std::vector<const Member*> Unread() const;
  void MarkRead() const { isRead_ = true; }  // keeps this value out of Unread(), if code has read it without Find

 private:
  friend class JsonParser;
  struct Members {
    std::vector<Member> list;
    std::vector<std::uint32_t> byName;  // indices into the list, sorted by name; empty while there are few members
    size_t Place(std::string_view name) const;
  };
  using Value = std::variant<std::nullptr_t, bool, std::int64_t, double, std::string, std::vector<Json>, Members>;
  void Write(std::string& to) const;
  void FindUnread(std::vector<const Member*>& to) const;

  Value value_;
  const std::string* file_ = nullptr;  // names of files are never freed
  int line_ = 0;
  mutable bool isRead_ = false;
};

struct Json::Member {
  std::string name;
  Json value;
};

}  // namespace engine
#endif
