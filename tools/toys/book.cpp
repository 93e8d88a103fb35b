/*
 * Turns the texts of .toy files into a Book in three passes. Skim registers the names and queues
 * the lines of recipes, Add parses these lines once all names are known, and Check rejects empty
 * recipes and parts that contain themselves. Try collects the Complaints of each pass, so that a
 * single error can list them all. WholeText later joins a recipe with its parts, and relies on
 * Check having ruled out cycles.
 */
#include "book.h"

#include <sstream>

namespace toys {
namespace {

bool IsMadeOf(const std::string& word, const char* letters) { return word.find_first_not_of(letters) == word.npos; }

std::optional<vec3> ColourIn(const Phrase& phrase) {
  const std::string digits = phrase.word.substr(1);
  if (phrase.word[0] != '#' || digits.size() != 6 || !IsMadeOf(digits, "0123456789abcdefABCDEF")) return {};
  const int rgb = std::stoi(digits, nullptr, 16);
  // For #f4574a this gives 244, 87 and 74, each divided by 255.
  return vec3(rgb >> 16, rgb >> 8 & 255, rgb & 255) / 255.f;
}

// Reads all names first, and only then the lines that use them.
class BookReader {
 public:
  Book Read(const std::map<std::string, std::string>& files) {
    for (const auto& [path, text] : files) Skim(path, text);
    for (const auto& [recipe, line] : lines_) Try([&] { Add(*recipe, line); });
    // Only checks complete recipes: a line that failed in Add is missing from its recipe, which
    // could then be reported as empty too.
    if (complaints_.empty())
      for (const auto& [name, recipe] : book_) Try([&] { Check(name, recipe); });
    if (!complaints_.empty()) throw std::runtime_error(complaints_);
    return std::move(book_);
  }

 private:
  void Skim(const std::string& path, const std::string& text) {
    std::istringstream rows(text);
    // A file can't continue the last recipe of the file before it.
    open_ = nullptr;
    int number = 0;
    for (std::string row; std::getline(rows, row);) {
      const WrittenLine line = Split(path + ":" + std::to_string(++number), row);
      if (!line.phrases.empty()) Try([&] { Sort(line); });
    }
  }

  void Sort(const WrittenLine& line) {
    const std::string& first = line.phrases[0].word;
    if (first == "colours") NameColours(line);
    else if (first == "toy" || first == "part") Open(line, first == "toy");
    else if (open_) lines_.emplace_back(open_, line);
    else throw Complaint(line.where, "expected \"toy\" or \"part\" before this line");
  }

  void NameColours(const WrittenLine& line) {
    // Names and values alternate after the first word. If a pair is wrong, the pairs before it
    // stay defined.
    for (size_t i = 1; i < line.phrases.size(); i += 2) {
      const std::string& name = line.phrases[i].word;
      const std::optional<vec3> colour = i + 1 < line.phrases.size() ? ColourIn(line.phrases[i + 1]) : std::nullopt;
      if (!colour) throw Complaint(line.where, "expected a colour like #f4574a for \"" + name + '"');
      Claim(name, line.where);
      names_.colours[name] = *colour;
    }
  }

  void Open(const WrittenLine& line, bool isToy) {
    // Comes first, as the checks below may throw; otherwise the following lines would be added to
    // the previous recipe.
    open_ = &nameless_;
    if (line.phrases.size() < 2) throw Complaint(line.where, "a name is missing");
    const std::string& name = line.phrases[1].word;
    Claim(name, line.where);
    names_.parts.insert(name);
    open_ = &(book_[name] = {line.where, isToy});
    // Comes after open_ is set, so that a wrong budget doesn't detach the lines below from their
    // recipe.
    if (line.phrases.size() > 2 || !line.phrases[1].numbers.empty()) TakeBudget(line);
  }

  void TakeBudget(const WrittenLine& line) {
    const auto& [word, numbers] = line.phrases.back();
    if (line.phrases.size() != 3 || word != "triangles" || numbers.size() != 1 || numbers[0] < roughTriangles ||
        numbers[0] > mostTriangles)
      throw Complaint(line.where, "only \"triangles\" may follow the name, with a number from " +
                                      std::to_string(roughTriangles) + " to " + std::to_string(mostTriangles));
    open_->triangles = int(numbers[0]);
    // The budget is part of the text, so that changing it also changes the key under which the toy
    // is cached.
    open_->text = "triangles " + std::to_string(open_->triangles) + "\n";
  }

  // Colours, toys and parts share one set of names across all files.
  void Claim(const std::string& name, const std::string& where) {
    if (!IsMadeOf(name, "abcdefghijklmnopqrstuvwxyz")) throw Complaint(where, "a name is made of small letters");
    if (IsWordOfTheLanguage(name)) throw Complaint(where, '"' + name + "\" is a reserved word");
    const auto [first, isNew] = claims_.try_emplace(name, where);
    if (!isNew) throw Complaint(where, '"' + name + "\" is already defined in " + first->second);
  }

  void Add(Recipe& recipe, const WrittenLine& written) {
    const Line& line = recipe.lines.emplace_back(Understand(written, names_));
    std::ostringstream text;
    for (const auto& [word, numbers] : written.phrases) {
      text << word << ' ';
      // Hexadecimal floats are exact. With the default six digits, 1234.567 and 1234.568 would
      // both become 1234.57, and the change would go unnoticed.
      for (float number : numbers) text << std::hexfloat << number << ' ';
    }
    // Adds the values of the colours to their names, so that a colour defined anew changes the
    // text of each recipe that uses it.
    for (vec3 colour : line.colours) text << colour.r << ' ' << colour.g << ' ' << colour.b << ' ';
    recipe.text += text.str() + "\n";
  }

  void Check(const std::string& name, const Recipe& recipe) const {
    if (recipe.lines.empty()) throw Complaint(recipe.where, '"' + name + "\" has no lines");
    std::set<std::string> parts;
    GatherParts(recipe, parts);
    if (parts.contains(name)) throw Complaint(recipe.where, '"' + name + "\" is a part of itself");
  }

  // Collects direct and indirect parts. A part that is already in the set isn't followed again,
  // which ends the recursion in a cycle: if a uses b and b uses a, the set for a becomes {a, b},
  // and Check finds a in it.
  void GatherParts(const Recipe& recipe, std::set<std::string>& parts) const {
    for (const Line& line : recipe.lines)
      if (!line.form && parts.insert(line.part).second) GatherParts(book_.at(line.part), parts);
  }

  void Try(auto work) {
    try {
      // Other exceptions than Complaints pass through and end the reading.
      work();
    } catch (const Complaint& complaint) {
      complaints_ += (complaints_.empty() ? "" : "\n") + std::string(complaint.what());
    }
  }

  Book book_;
  Names names_;
  std::map<std::string, std::string> claims_;  // where each name was defined
  // The pointers lead into book_ or to nameless_. They stay valid while more recipes are added, as
  // a std::map doesn't move its elements.
  std::vector<std::pair<Recipe*, WrittenLine>> lines_;
  Recipe* open_ = nullptr;  // the recipe that the current line belongs to
  Recipe nameless_;         // takes the lines after a wrong name, which would otherwise be reported as errors
  std::string complaints_;
};

}  // namespace

Book ReadBook(const std::map<std::string, std::string>& files) { return BookReader().Read(files); }

std::string WholeText(const Book& book, const std::string& name) {
  const Recipe& recipe = book.at(name);
  std::string text = recipe.text;
  // Each use of a part adds its whole text in braces, so a change in a nested part reaches the
  // text of every toy above it.
  for (const Line& line : recipe.lines)
    if (!line.form) text += "{" + WholeText(book, line.part) + "}";
  return text;
}

}  // namespace toys
