#include "levels/sorting/NutBoltSort/nut_board.h"

#include <stdexcept>

#include "engine/random.h"

namespace NutBoltSort {

namespace Random = engine::Random;

static void Require(bool holds, const char* fault) {
  if (!holds) throw std::runtime_error(fault);
}

static bool IsOpaque(Color pixel) { return pixel.a > 0.5f; }
static bool AreAlike(Color a, Color b) { return Length(engine::Vec(a.r - b.r, a.g - b.g, a.b - b.b)) < 1e-5f; }

static std::string_view SuffixOf(Color pixel) {
  for (const NutColor& color : nutColors)
    if (AreAlike(pixel, color.hex)) return color.suffix;
  throw std::runtime_error("a pixel has a colour that no nut has");
}

NutBoard::NutBoard(const Picture& boltPicture, const Picture& nutPicture)
    : width(nutPicture.width), height(nutPicture.height) {
  Require(boltPicture.width >= width && boltPicture.height >= height, "the picture of the bolts is too small");
  std::vector<Nut> forAnyColor;
  for (int row = 0; row < height; row++)
    for (int column = 0; column < width; column++) {
      if (!IsOpaque(nutPicture.At(column, row))) continue;
      const std::string_view suffix = SuffixOf(nutPicture.At(column, row));
      const bool isColored = suffix != anyColor.suffix;
      if (isColored && KindCalled(suffix) == none) kinds.push_back({suffix, boltPicture.At(column, row)});
      (isColored ? nuts : forAnyColor).push_back({column, row, KindCalled(suffix)});
    }
  Require(forAnyColor.size() == 1, "one nut must be black");
  Require(kinds.size() >= 2, "there must be two colours");
  Require(nuts.size() > kinds.size(), "one colour must have two nuts");
  nuts.push_back(forAnyColor[0]);
}

// ---- Dealing the bolts to the nuts

void NutBoard::Deal() {
  const int spare = DrawSpareKind();
  for (int kind = 0; kind < std::ssize(kinds); kind++)
    bolts.insert(bolts.end(), NutsOf(kind).size() - (kind == spare), kind);
  do DealSolvably(spare);
  while (IsSolved());
}

// Deals the bolts to random nuts, so that the player can't get stuck. After a plain shuffle, two kinds could sit in
// each other's nuts while the only free nut belongs to the spare kind, whose bolts are all in place. So the kinds are
// dealt one after the other: the nuts of a kind take only its own bolts, those of the spare kind, and those of kinds
// dealt earlier. About as many bolts are in wrong nuts as after a plain shuffle.
void NutBoard::DealSolvably(int spare) {
  std::vector<int> order, otherBolts = BoltsOf(spare);
  otherBolts.push_back(none);  // the free nut is dealt like a bolt of the spare kind
  for (int kind = 0; kind < std::ssize(kinds); kind++)
    if (kind != spare) order.push_back(kind);
  Random::Shuffle(order);
  for (int kind : order) {
    std::vector<int> places = NutsOf(kind), own = BoltsOf(kind);
    const float shareAtHome = float(own.size()) / float(AnyColorNut());
    Random::Shuffle(places);
    Random::Shuffle(otherBolts);
    for (int nut : places) {
      const bool isAtHome = otherBolts.empty() || Random::Float(0, 1) < shareAtHome;
      std::vector<int>& from = isAtHome ? own : otherBolts;
      nuts[nut].bolt = from.back();
      from.pop_back();
    }
    otherBolts.insert(otherBolts.end(), own.begin(), own.end());
  }
  Random::Shuffle(otherBolts);
  for (int nut : NutsOf(spare)) nuts[nut].bolt = otherBolts.back(), otherBolts.pop_back();
}

// Chooses the kind that gets one bolt fewer than it has nuts.
int NutBoard::DrawSpareKind() const {
  std::vector<int> plenty;
  for (int kind = 0; kind < std::ssize(kinds); kind++)
    if (NutsOf(kind).size() > 1) plenty.push_back(kind);
  return plenty[Random::Int(0, int(plenty.size()))];
}

void NutBoard::DealAs(const Picture& guide) {
  Require(guide.width == width && guide.height == height, "the guide has another size");
  int nut = 0;
  for (int row = 0; row < height; row++)
    for (int column = 0; column < width; column++) {
      if (!IsOpaque(guide.At(column, row))) continue;
      Require(nut < AnyColorNut(), "the guide has too many nuts");
      if (const std::string_view suffix = SuffixOf(guide.At(column, row)); suffix != anyColor.suffix) {
        Require(KindCalled(suffix) != none, "a bolt of the guide has no nut");
        nuts[nut].bolt = int(bolts.size());
        bolts.push_back(KindCalled(suffix));
      }
      nut++;
    }
  const auto [from, to] = guidedNuts;
  Require(from < AnyColorNut() && nuts[from].bolt != none && nuts[to].bolt == none && Accepts(to, nuts[from].bolt),
          "the guided move can't be made");
}

// ---- Queries

bool NutBoard::Accepts(int nut, int bolt) const {
  return nuts[nut].kind == none || AreAlike(kinds[nuts[nut].kind].bolt, kinds[bolts[bolt]].bolt);
}

bool NutBoard::IsSolved() const {
  for (int nut = 0; nut < std::ssize(nuts); nut++)
    if (nuts[nut].bolt != none && !Accepts(nut, nuts[nut].bolt)) return false;
  return true;
}

int NutBoard::KindCalled(std::string_view suffix) const {
  const auto kind = std::ranges::find(kinds, suffix, &Kind::suffix);
  return kind == kinds.end() ? none : int(kind - kinds.begin());
}

std::vector<int> NutBoard::NutsOf(int kind) const {
  std::vector<int> found;
  for (int nut = 0; nut < std::ssize(nuts); nut++)
    if (nuts[nut].kind == kind) found.push_back(nut);
  return found;
}

std::vector<int> NutBoard::BoltsOf(int kind) const {
  std::vector<int> found;
  for (int bolt = 0; bolt < std::ssize(bolts); bolt++)
    if (bolts[bolt] == kind) found.push_back(bolt);
  return found;
}

}  // namespace NutBoltSort
