/*
 * Turns recipe files into sounds in two stages. Read splits a file into recipes and has Parser
 * build a tree of Expressions for each, without checking that the words in it exist, so a recipe
 * can use others that are defined later or in another file. Make then evaluates a tree: Find
 * handles one Expression and calls Follow when it uses another recipe, which calls Find again with
 * that recipe's parameters. Key and Sounds only inspect the stored recipes.
 */
#include "recipe.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <set>

#include "notes.h"

namespace sounds {

namespace {

// An error whose message already begins with its file and line.
struct Mistake : std::runtime_error {
  using runtime_error::runtime_error;
};

bool IsLetter(char letter) { return std::isalnum(letter) || letter == '_'; }

std::string Hex(size_t number) {
  constexpr std::string_view digits = "0123456789abcdef";
  std::string text;
  for (int i = 60; i >= 0; i -= 4) text += digits[(number >> i) & 15];
  return text;
}

// Whether a recipe is only a number or a text, such as the notes of a song
bool IsPlain(const Expression& made) {
  // An operator begins with a sign and has two operands, of which the left one decides: 300>500 is
  // plain, ping(400, 1)*0.5 isn't.
  return made.word.empty() || (!IsLetter(made.word[0]) && IsPlain(made.given[0]));
}

// Recursive descent over rest_, from which each method removes what it has read. Spaces are
// skipped after each piece, so rest_ begins with the next sign or name, or is empty. It is only a
// view, so the text must outlive the parser.
class Parser {
 public:
  explicit Parser(std::string_view text) : rest_(text) { Skip(); }

  std::string Name() {
    size_t length = 0;
    while (length < rest_.size() && IsLetter(rest_[length])) length++;
    if (length == 0)
      throw std::runtime_error(rest_.empty() ? "the recipe isn't complete" : "expected a name at " + Here());
    if (length == 1 && rest_.substr(1, 1) == "#") length = 3;  // a note such as F#4
    return Take(length);
  }

  std::vector<std::string> Names() {
    std::vector<std::string> names;
    if (!Is('(')) return names;
    do names.push_back(Name());
    while (Is(','));
    Need(')');
    return names;
  }

  Expression All() {
    Expression all = Pipe();
    if (!rest_.empty()) throw std::runtime_error("unexpected " + Here());
    return all;
  }

  void Need(char sign) {
    if (!Is(sign)) throw std::runtime_error(std::string("expected \"") + sign + "\" at " + Here());
  }

 private:
  // The left side becomes the first argument, so a | b(1) | c is read as c(b(a, 1)). Only a call
  // can follow the sign; to go on with an operator, put the pipe in brackets.
  Expression Pipe() {
    Expression left = Operation(0);
    while (Is('|')) {
      Expression next = Call();
      next.given.insert(next.given.begin(), std::move(left));
      left = std::move(next);
    }
    return left;
  }

  // Parses operators. Level 0 has the lowest precedence.
  Expression Operation(size_t level) {
    // Operands come from the next level, so later signs bind tighter. The loop groups signs of one
    // level from the left: 5 - 2 - 1 is (5 - 2) - 1.
    constexpr std::string_view signs[] = {">", "+-", "@", "*/"};
    if (level == std::size(signs)) return Single();
    Expression left = Operation(level + 1);
    while (!rest_.empty() && signs[level].find(rest_[0]) != std::string_view::npos) {
      std::string sign = Take(1);
      left = {sign, {std::move(left), Operation(level + 1)}, {}};
    }
    return left;
  }

  Expression Single() {
    if (Is('(')) {
      Expression inner = Pipe();
      Need(')');
      return inner;
    }
    if (Is('"')) {
      size_t end = rest_.find('"');
      if (end == rest_.npos) throw std::runtime_error("a string isn't closed");
      std::string text = Take(end);
      Need('"');
      return {"", {}, text};
    }
    float number = 0;
    auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), number);
    if (error != std::errc()) return Call();
    Take(size_t(end - rest_.data()));
    return {"", {}, Curve(number)};
  }

  Expression Call() {
    Expression call{Name(), {}, {}};
    if (!Is('(') || Is(')')) return call;
    do call.given.push_back(Pipe());
    while (Is(','));
    Need(')');
    return call;
  }

  // Also removes the sign if it is there, so the next call tests what follows it.
  bool Is(char sign) {
    if (!rest_.starts_with(sign)) return false;
    Take(1);
    return true;
  }
  std::string Take(size_t length) {
    std::string taken(rest_.substr(0, length));
    rest_.remove_prefix(taken.size());
    Skip();
    return taken;
  }
  void Skip() { rest_.remove_prefix(std::min(rest_.find_first_not_of(" \t\n"), rest_.size())); }
  std::string Here() const { return "\"" + std::string(rest_.substr(0, 20)) + "\""; }

  std::string_view rest_;
};

}  // namespace

void Book::Read(const std::filesystem::path& file) {
  std::ifstream in(file);
  std::string wrong;
  std::string text, where;
  // Parses the lines gathered since the last recipe began. A mistake is noted rather than thrown,
  // so that the rest of the file is still read.
  auto Finish = [&] {
    if (text.empty()) return;
    try {
      Parser parser(text);
      std::string name = parser.Name();
      Recipe recipe{where, text, parser.Names(), {}};
      parser.Need('=');
      recipe.made = parser.All();
      if (Words().contains(name)) throw std::runtime_error("\"" + name + "\" is a reserved word");
      // try_emplace keeps the first definition, even one from a file that was read before.
      auto [known, isNew] = recipes_.try_emplace(name, std::move(recipe));
      if (!isNew) throw std::runtime_error("\"" + name + "\" is already defined in " + known->second.where);
    } catch (const std::exception& error) {
      wrong += (wrong.empty() ? "" : "\n") + where + ": " + error.what();
    }
    text.clear();
  };
  int number = 0;
  for (std::string line; std::getline(in, line);) {
    number++;
    if (line.empty() || line[0] == '#') continue;
    if (line[0] != ' ') {
      Finish();
      where = file.string() + ":" + std::to_string(number);
    }
    text += line + "\n";
  }
  Finish();
  if (in.bad() || number == 0) wrong = file.string() + ":1: can't be read";
  if (!wrong.empty()) throw std::runtime_error(wrong);
}

std::vector<std::string> Book::Sounds() const {
  std::vector<std::string> names;
  for (const auto& [name, recipe] : recipes_)
    if (recipe.needs.empty() && !IsPlain(recipe.made)) names.push_back(name);
  return names;
}

std::string Book::Key(const std::string& name) const {
  const Recipe& first = recipes_.at(name);
  std::set<std::string> all = {name};
  std::vector<const Expression*> open = {&first.made};
  std::string text = first.text;  // texts of this recipe and of all others that it uses
  while (!open.empty()) {
    const Expression& next = *open.back();
    open.pop_back();
    for (const Expression& part : next.given) open.push_back(&part);
    auto recipe = recipes_.find(next.word);
    // Each recipe's text is added once, which also ends the walk when recipes use each other in a
    // circle.
    if (recipe == recipes_.end() || !all.insert(next.word).second) continue;
    text += recipe->second.text;
    open.push_back(&recipe->second.made);
  }
  return Hex(std::hash<std::string>()(text));
}

Sound Book::Make(const std::string& name) const {
  const Recipe& recipe = recipes_.at(name);
  // The seed depends on the name alone, so a sound gets the same random numbers whatever this
  // thread made before.
  BeginRandom(std::uint32_t(std::hash<std::string>()(name)));
  Value made = Follow(recipe, {}, 0);
  if (auto* sound = std::get_if<Sound>(&made)) return std::move(*sound);
  throw Mistake(recipe.where + ": " + "\"" + name + "\" doesn't result in a sound");
}

Value Book::Follow(const Recipe& recipe, std::vector<Value> given, int depth) const {
  // This check and the next stand outside the try block, so that a calling recipe adds its own
  // place to their messages.
  if (given.size() != recipe.needs.size())
    throw std::runtime_error("expected " + std::to_string(recipe.needs.size()) + " values for " + recipe.where);
  // With a = b and b = a, depth grows by one for each call until the 32nd stops here.
  if (depth > 30) throw std::runtime_error("the recipe uses itself");
  Scope scope;
  for (size_t i = 0; i < given.size(); i++) scope[recipe.needs[i]] = std::move(given[i]);
  try {
    return Find(recipe.made, scope, depth + 1);
  } catch (const Mistake&) {
    // An inner Mistake passes unchanged, so the message begins with just the innermost place.
    throw;
  } catch (const std::exception& error) {
    throw Mistake(recipe.where + ": " + error.what());
  }
}

Value Book::Find(const Expression& expression, const Scope& scope, int depth) const {
  const std::string& word = expression.word;
  if (word.empty()) return expression.value;
  // Parameters come first, so one hides a built-in word, a recipe or a note of the same name,
  // unless it is written with arguments.
  if (auto known = scope.find(word); known != scope.end() && expression.given.empty()) return known->second;

  std::vector<Value> given;
  for (const Expression& part : expression.given) given.push_back(Find(part, scope, depth));
  if (auto known = Words().find(word); known != Words().end()) {
    if (given.size() == known->second.needs) return known->second.make(std::move(given));
    throw std::runtime_error("expected " + std::to_string(known->second.needs) + " values for \"" + word + "\"");
  }
  if (auto known = recipes_.find(word); known != recipes_.end()) {
    const Recipe& recipe = known->second;
    if (!given.empty() || recipe.needs.empty()) return Follow(recipe, std::move(given), depth);
    // A recipe that needs values but got none becomes a function, such as drop when it is given to
    // another word as an instrument. It refers to this Book and the stored recipe, which must
    // outlive it. It keeps depth, so recursion through instruments is limited too.
    return Instrument([this, &recipe, depth](const std::vector<float>& numbers) {
      std::vector<Value> values;
      for (float number : numbers) values.push_back(Curve(number));
      Value made = Follow(recipe, std::move(values), depth);
      return std::get<Sound>(std::move(made));
    });
  }
  if (float pitch = PitchOf(word)) return Curve(pitch);
  throw std::runtime_error("unknown word \"" + word + "\"");
}

}  // namespace sounds
