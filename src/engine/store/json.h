// A free tree of JSON: scenes, saved data, replies from the net.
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

  // Nothing if the text is broken. The message then says why: "Bath.json:12: ...".
  static std::optional<Json> Parse(std::string_view text, std::string_view file, std::string& message,
                                   Comments = Comments::Refused);
  std::string ToText() const;  // compact, in the order of the tree

  Json();  // null
  Json(bool);
  Json(int);
  Json(std::int64_t);
  Json(size_t);
  Json(double);
  Json(float);  // 0.3f is 0.3, not 0.30000001192092896
  Json(std::string);
  Json(std::string_view);
  Json(const char*);
  static Json List();  // empty ones
  static Json Object();

  // What it holds; nothing if it is of another kind.
  std::optional<bool> Bool() const;
  std::optional<std::int64_t> Whole() const;  // 3.0 is whole, too
  std::optional<double> Real() const;         // of any number
  const std::string* Text() const { return std::get_if<std::string>(&value_); }
  bool IsNull() const { return value_.index() == 0; }
  bool IsList() const { return std::holds_alternative<std::vector<Json>>(value_); }
  bool IsObject() const { return std::holds_alternative<Members>(value_); }

  std::span<const Json> Items() const;  // of a list
  Json& Add(Json item);                 // at its end; whatever was no list becomes one

  std::span<const Member> AllMembers() const;  // of an object, in the order of the text
  const Json* Find(std::string_view name) const;
  Json& operator[](std::string_view name);  // made if it is missing; whatever was no object becomes one

  // Where it stood in its text: "Bath.json:12"
  int Line() const { return line_; }
  std::string Where() const;

  // The members here and further down that Find was never asked for. What is below such a one isn't listed again.
  // Marks are not locked: a tree belongs to one thread at a time.
  std::vector<const Member*> Unread() const;
  void MarkRead() const { isRead_ = true; }  // for those who walk through all members

 private:
  friend class JsonParser;
  struct Members {
    std::vector<Member> list;
    std::vector<std::uint32_t> byName;  // places in the list, sorted; empty while there are few
    size_t Place(std::string_view name) const;
  };
  using Value = std::variant<std::nullptr_t, bool, std::int64_t, double, std::string, std::vector<Json>, Members>;
  void Write(std::string& to) const;
  void FindUnread(std::vector<const Member*>& to) const;

  Value value_;
  const std::string* file_ = nullptr;  // file names are kept for good
  int line_ = 0;
  mutable bool isRead_ = false;
};

struct Json::Member {
  std::string name;
  Json value;
};

}  // namespace engine
#endif
