// Parses a line of a .toy file. content/toys/README.md explains the syntax.
#ifndef TOYS_LINE_H
#define TOYS_LINE_H

#include <map>
#include <set>
#include <stdexcept>
#include <string>

#include "piece.h"

namespace toys {

// A mistake in a .toy file, reported as "file:line: what is wrong".
struct Complaint : std::runtime_error {
  Complaint(const std::string& where, const std::string& what) : runtime_error(where + ": " + what) {}
};

// A word and the numbers after it.
struct Phrase {
  std::string word;
  std::vector<float> numbers;
};

struct WrittenLine {
  std::string where;  // "file:line"
  std::vector<Phrase> phrases;
};
WrittenLine Split(std::string where, std::string text);  // returns no phrases for an empty line or a comment

// Names defined in .toy files.
struct Names {
  std::map<std::string, vec3> colours;
  std::set<std::string> parts;  // names of parts and toys, as a toy may be part of another
};
bool IsWordOfTheLanguage(const std::string&);

struct Line {
  std::string where;
  std::optional<Form> form;  // the shape that the line adds; empty if it adds a part
  std::string part;          // name of the part that the line adds, if any
  Action action = Action::Add;
  float melt = 0, soft = 0;
  std::vector<mat4> places{mat4(1)};  // a transform for each copy
  std::vector<vec3> colours;          // used by the copies in turn
  bool isMatt = false, sticks = false;
};
Line Understand(const WrittenLine&, const Names&);

}  // namespace toys
#endif
