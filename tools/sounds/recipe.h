// Reads the files that tell how sounds are made. Each line is a sound, or a recipe for some:
//   drop(pitch) = ping(pitch>pitch*2, 0.1)
//   pop_1 = drop(400) + drop(600) * 0.5 @ 0.05 | room(0.4, 0.2)
// "@" is when it begins, ">" goes from one value to the next, and "|" gives all before it to the word behind it.
// A line that begins with a space goes on with the one above.
#ifndef SOUNDS_RECIPE_H
#define SOUNDS_RECIPE_H

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "words.h"

namespace sounds {

// A word with what it is given; a plain value is one without a word.
struct Expression {
  std::string word;
  std::vector<Expression> given;
  Value value;
};

struct Recipe {
  std::string where, text;
  std::vector<std::string> needs;
  Expression made;
};

class Book {
 public:
  void Read(const std::filesystem::path& file);    // throws what is wrong with it
  std::vector<std::string> Sounds() const;         // those that need nothing
  std::string Key(const std::string& name) const;  // another one after each change of what it is made from
  Sound Make(const std::string& name) const;

 private:
  using Scope = std::map<std::string, Value>;
  Value Find(const Expression&, const Scope&, int depth) const;
  Value Follow(const Recipe&, std::vector<Value> given, int depth) const;

  std::map<std::string, Recipe> recipes_;
};

}  // namespace sounds
#endif
