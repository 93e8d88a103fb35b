// Reads sound recipes. Each line of a .sound file defines a sound, or a function with parameters for use in others:
//   drop(pitch) = ping(pitch>pitch*2, 0.1)
//   pop_1 = drop(400) + drop(600) * 0.5 @ 0.05 | room(0.4, 0.2)
// "@" sets the start time in seconds, "a>b" is a value that changes from a to b, and "|" passes everything before it as
// the first argument to the function after it. A line that begins with a space continues the line above.
#ifndef SOUNDS_RECIPE_H
#define SOUNDS_RECIPE_H

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "words.h"

namespace sounds {

// A function, operator or parameter with its arguments. A plain value has no word.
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
  void Read(const std::filesystem::path& file);    // throws a list of all mistakes in the file
  std::vector<std::string> Sounds() const;         // names of the recipes that are complete sounds
  std::string Key(const std::string& name) const;  // changes whenever the recipe or another one that it uses is changed
  Sound Make(const std::string& name) const;

 private:
  using Scope = std::map<std::string, Value>;
  Value Find(const Expression&, const Scope&, int depth) const;
  Value Follow(const Recipe&, std::vector<Value> given, int depth) const;

  std::map<std::string, Recipe> recipes_;
};

}  // namespace sounds
#endif
