/*
 * Turns the text of a line into a Line in two steps. Split cuts it into phrases, and Understand
 * hands these to a LineReader, which looks up each word in the tables here or in the names it was
 * given. Placement words take effect in the order written, but the form or part is built after the
 * last word, so that settings such as round may stand before or after it. The first mistake throws
 * a Complaint, so no half-read Line gets out.
 */
#include "line.h"

#include <charconv>
#include <glm/gtx/transform.hpp>
#include <sstream>
#include <utility>

namespace toys {
namespace {

constexpr float usualRound = 4;
constexpr size_t mostCopies = 200;

// The numbers after a word. The functions throw a Complaint if these aren't what the word expects.
class Numbers {
 public:
  Numbers(const Phrase& phrase, const std::string& where) : phrase_(phrase), where_(where) {}

  float operator[](size_t i) const { return phrase_.numbers[i]; }
  size_t Count() const { return phrase_.numbers.size(); }

  void Need(bool isRight, const std::string& what) const {
    if (!isRight) throw Complaint(where_, '"' + phrase_.word + "\" takes " + what);
  }
  void None() const { Need(Count() == 0, "no numbers"); }
  float Length() const { return Need(Count() == 1 && (*this)[0] >= 0, "one number, 0 or more"), (*this)[0]; }
  vec3 Triple() const { return Need(Count() == 3, "x y z"), Group<3>(0); }
  vec2 Radii(const std::string& what) const {
    Need(Count() == 2 && ArePositive(), what + ", both above 0");
    return Group<2>(0);
  }
  vec3 Size() const {
    Need((Count() == 1 || Count() == 3) && ArePositive(), "one size or three, above 0");
    return Count() == 1 ? vec3((*this)[0]) : Group<3>(0);
  }

  // Returns the first number as a number of copies. The word must have `count` numbers.
  int Copies(size_t count, const std::string& what) const {
    Need(Count() == count, what);
    const float copies = (*this)[0];
    // Tested before the conversion, as int(copies) would quietly turn 2.5 into 2. At least one
    // copy also keeps the list of places from becoming empty.
    Need(copies >= 1 && copies <= mostCopies && copies == std::floor(copies),
         "a whole number of copies, 1 to " + std::to_string(mostCopies));
    return int(copies);
  }

  // Reads the numbers from index `first` on in groups of N, at least `least` of them.
  template <int N> std::vector<glm::vec<N, float>> Groups(size_t first, size_t least, const std::string& what) const {
    // The first test guards the subtraction, which is unsigned and would wrap around with too few
    // numbers. A slab has first 1, least 3 and N 2, so it takes 7, 9 or 11 numbers and so on, but
    // not 8.
    Need(Count() >= first + least * N && (Count() - first) % N == 0, what);
    std::vector<glm::vec<N, float>> groups;
    for (size_t i = first; i < Count(); i += N) groups.push_back(Group<N>(i));
    return groups;
  }

  template <int N> glm::vec<N, float> Group(size_t first) const {
    glm::vec<N, float> group;
    for (int i = 0; i < N; i++) group[i] = (*this)[first + i];
    return group;
  }

 private:
  // The smallest of no numbers is undefined, so callers must test Count() first.
  bool ArePositive() const { return std::ranges::min(phrase_.numbers) > 0; }

  const Phrase& phrase_;
  const std::string& where_;
};

// ---- Forms ----

Form ReadBall(Numbers numbers, float) { return Ball(numbers.Size()); }
Form ReadBox(Numbers numbers, float round) { return Box(numbers.Size(), round); }

Form ReadDisc(Numbers numbers, float round) {
  const vec2 radii = numbers.Radii("a radius and a height");
  return Disc(radii.x, radii.y, round);
}

Form ReadRing(Numbers numbers, float) {
  const vec2 radii = numbers.Radii("a radius and a thickness");
  return Ring(radii.x, radii.y);
}

Form ReadTube(Numbers numbers, float) { return Tube(numbers.Groups<4>(0, 2, "two or more of: x y z radius")); }
Form ReadLathe(Numbers numbers, float round) {
  return Lathe(numbers.Groups<2>(0, 3, "three or more of: radius y"), round);
}

Form ReadSlab(Numbers numbers, float round) {
  // Groups must run before numbers[0] is read, as its check proves that the thickness is there.
  const auto corners = numbers.Groups<2>(1, 3, "a thickness, and three or more of: x y");
  return Slab(numbers[0], corners, round);
}

const std::map<std::string, Form (*)(Numbers, float round)> forms = {
    {"ball", ReadBall}, {"box", ReadBox},     {"disc", ReadDisc}, {"ring", ReadRing},
    {"tube", ReadTube}, {"lathe", ReadLathe}, {"slab", ReadSlab},
};

// ---- Placement: each word returns a transform for each copy that it makes ----

using Moves = std::vector<mat4>;

// Calls moveOf with 0, 1, 2 and so on. For row and around, 0 gives no movement, so the first copy
// stays where it is.
Moves Several(int copies, auto moveOf) {
  Moves moves;
  for (int i = 0; i < copies; i++) moves.push_back(moveOf(float(i)));
  return moves;
}

Moves At(Numbers numbers) { return {translate(numbers.Triple())}; }
Moves Size(Numbers numbers) { return {scale(numbers.Size())}; }
Moves Mirror(Numbers numbers) { return numbers.None(), Moves{mat4(1), scale(vec3(-1, 1, 1))}; }

Moves Turn(Numbers numbers) {
  const vec3 angles = radians(numbers.Triple());
  // The rightmost matrix acts first: the turn is around x, then y, then z.
  return {rotate(angles.z, zAxis) * rotate(angles.y, yAxis) * rotate(angles.x, xAxis)};
}

Moves Row(Numbers numbers) {
  return Several(numbers.Copies(4, "a number of copies, and the step x y z"),
                 [&](float i) { return translate(i * numbers.Group<3>(1)); });
}

// Divides the full circle by the number of copies, so that the last doesn't land on the first: 4
// copies stand at 0, 90, 180 and 270 degrees. A form at the centre only turns on the spot, so it
// needs an `at` before this word.
Moves Around(Numbers numbers) {
  return Several(numbers.Copies(1, "a number of copies"),
                 [&](float i) { return rotate(glm::radians(360 * i / numbers[0]), yAxis); });
}

// Equal steps in height divide a sphere into belts of equal area, so the copies are spread evenly.
Moves Scatter(Numbers numbers) {
  // Heights are sines of the latitudes, and the added half puts each copy in the middle of its
  // belt. `scatter 2 0 90` gives the heights 0.25 and 0.75, which are latitudes of about 14 and 49
  // degrees. A copy's z axis is tipped up to that height, then swung around y.
  return Several(numbers.Copies(3, "a number of copies, and two latitudes"), [&](float i) {
    const vec2 heights = sin(radians(numbers.Group<2>(1)));
    const float height = glm::mix(heights[0], heights[1], (i + 0.5f) / numbers[0]);
    return rotate(i * goldenAngle, yAxis) * rotate(-std::asin(height), xAxis);
  });
}

const std::map<std::string, Moves (*)(Numbers)> placings = {
    {"at", At},   {"size", Size},     {"mirror", Mirror},   {"turn", Turn},
    {"row", Row}, {"around", Around}, {"scatter", Scatter},
};

// ---- A whole line ----

const std::map<std::string, Action> actions = {{"cut", Action::Cut}, {"keep", Action::Keep}, {"paint", Action::Paint}};

// Take and TakeAlone compare these words one by one. A new one must be added here too, or
// IsWordOfTheLanguage won't know it.
const std::set<std::string> otherWords = {"round", "melt", "soft", "matt", "stick", "spin"};

class LineReader {
 public:
  LineReader(const WrittenLine& written, const Names& names) : written_(written), names_(names) {}

  Line Read() {
    for (const Phrase& phrase : written_.phrases) Take(phrase);
    if (!subject_) Complain("the line needs a shape or a part");
    if (forms.contains(subject_->word)) MakeForm();
    else UsePart();
    if (spins_) Spin();
    return line_;
  }

 private:
  void Take(const Phrase& phrase) {
    const std::string& word = phrase.word;
    const Numbers numbers(phrase, written_.where);
    if (forms.contains(word) || names_.parts.contains(word)) TakeSubject(phrase);
    else if (placings.contains(word)) Place(placings.at(word)(numbers));
    else if (word == "round") round_ = numbers.Length();
    else if (word == "melt") melt_ = numbers.Length();
    else if (word == "soft") soft_ = numbers.Length();
    else TakeAlone(word), numbers.None();
  }

  void TakeAlone(const std::string& word) {
    if (actions.contains(word)) TakeAction(actions.at(word));
    else if (names_.colours.contains(word)) line_.colours.push_back(names_.colours.at(word));
    else if (word == "matt") line_.isMatt = true;
    else if (word == "stick") line_.sticks = true;
    else if (word == "spin") spins_ = true;
    else Complain("unknown word \"" + word + '"');
  }

  // Keeps a pointer into written_, whose phrases must stay alive and unmoved until Read returns.
  void TakeSubject(const Phrase& phrase) {
    if (subject_) Complain('"' + subject_->word + "\" and \"" + phrase.word + "\" need a line each");
    subject_ = &phrase;
  }

  void TakeAction(Action action) {
    if (line_.action != Action::Add) Complain("a line does only one of cut, keep and paint");
    line_.action = action;
  }

  // Multiplies on the left, so each word moves what the words before it built: `row 3 10 0 0` and
  // then `around 4` turns the whole row, which makes 12 copies. The copies of one earlier place
  // stay next to each other, and Spin turns them by their position in this order.
  void Place(const Moves& moves) {
    if (line_.places.size() * moves.size() > mostCopies)
      Complain("more than " + std::to_string(mostCopies) + " copies");
    for (const mat4& place : std::exchange(line_.places, {}))
      for (const mat4& move : moves) line_.places.push_back(move * place);
  }

  // Multiplies on the right, so each copy turns around its own z axis before it is placed. Must
  // run after all words, when the number and order of the copies are final.
  void Spin() {
    for (size_t i = 0; i < line_.places.size(); i++) line_.places[i] *= rotate(float(i) * goldenAngle, zAxis);
  }

  void MakeForm() {
    if (soft_ && line_.action != Action::Paint) Complain("only paint can be soft");
    line_.form = forms.at(subject_->word)(Numbers(*subject_, written_.where), round_.value_or(usualRound));
    line_.melt = melt_.value_or(0);
    line_.soft = soft_.value_or(0);
  }

  // Tests whether the settings were written, not their values, so even `melt 0` is refused.
  void UsePart() {
    Numbers(*subject_, written_.where).None();
    if (line_.action != Action::Add || round_ || melt_ || soft_) Complain("a part can only be placed and coloured");
    line_.part = subject_->word;
  }

  [[noreturn]] void Complain(const std::string& what) const { throw Complaint(written_.where, what); }

  const WrittenLine& written_;
  const Names& names_;
  Line line_{written_.where};
  const Phrase* subject_ = nullptr;
  std::optional<float> round_, melt_, soft_;
  bool spins_ = false;
};

// The whole word must be a number: `12cm` stays a word, and so does `1e3`, as the fixed format
// takes no exponent. The isfinite test turns away `inf` and `nan`, which from_chars accepts.
std::optional<float> NumberIn(const std::string& word) {
  float number = 0;
  const char* last = word.data() + word.size();
  const auto [end, error] = std::from_chars(word.data(), last, number, std::chars_format::fixed);
  if (error != std::errc() || end != last || !std::isfinite(number)) return {};
  return number;
}

}  // namespace

// `ball 20, at 0 5 0` gives the phrases ball (20) and at (0 5 0). A number with no word before it
// becomes a word itself, so that it isn't lost and LineReader can report it.
WrittenLine Split(std::string where, std::string text) {
  std::ranges::replace(text, ',', ' ');
  std::istringstream words(text.substr(0, text.find("//")));
  WrittenLine line{std::move(where)};
  for (std::string word; words >> word;) {
    const std::optional<float> number = NumberIn(word);
    if (number && !line.phrases.empty()) line.phrases.back().numbers.push_back(*number);
    else line.phrases.push_back({word});
  }
  return line;
}

bool IsWordOfTheLanguage(const std::string& word) {
  return forms.contains(word) || placings.contains(word) || actions.contains(word) || otherWords.contains(word);
}

Line Understand(const WrittenLine& written, const Names& names) { return LineReader(written, names).Read(); }

}  // namespace toys
