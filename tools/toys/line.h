// One line of a toy, and what its words mean. content/toys/README.md tells them.
#ifndef TOYS_LINE_H
#define TOYS_LINE_H

#include <map>
#include <set>
#include <stdexcept>
#include <string>

#include "piece.h"

namespace toys {

// Is thrown, and told as "file:line: what is wrong".
struct Complaint : std::runtime_error {
  Complaint(const std::string& where, const std::string& what) : runtime_error(where + ": " + what) {}
};

// A word and the numbers behind it.
struct Phrase {
  std::string word;
  std::vector<float> numbers;
};

struct WrittenLine {
  std::string where;  // "file:line"
  std::vector<Phrase> phrases;
};
WrittenLine Split(std::string where, std::string text);  // no phrases: it is empty, or a comment

// The words that the files themselves bring.
struct Names {
  std::map<std::string, vec3> colours;
  std::set<std::string> parts;  // a toy may be part of another
};
bool IsWordOfTheLanguage(const std::string&);

struct Line {
  std::string where;
  std::optional<Form> form;  // either this,
  std::string part;          // or the name of what stands here
  Action action = Action::Add;
  float melt = 0, soft = 0;
  std::vector<mat4> places{mat4(1)};  // one for each copy
  std::vector<vec3> colours;          // the copies take turns
  bool isMatt = false, sticks = false;
};
Line Understand(const WrittenLine&, const Names&);

}  // namespace toys
#endif
