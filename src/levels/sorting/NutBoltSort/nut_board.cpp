#include "levels/sorting/NutBoltSort/nut_board.h"

#include <numeric>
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

// ---- Dealing

void NutBoard::Deal() {
  // A short board may have no deal with so many.
  const int fewestMoves = std::min(AnyColorNut() / 2, 7), mostMoves = fewestMoves + 4;
  constexpr int enoughDeals = 50;
  const int spare = DrawSpareKind();
  for (int kind = 0; kind < std::ssize(kinds); kind++)
    bolts.insert(bolts.end(), NutsOf(kind).size() - (kind == spare), kind);

  std::vector<int> order(AnyColorNut());
  std::iota(order.begin(), order.end(), 0);
  for (int deal = 0; deal < enoughDeals; deal++) {
    Random::Shuffle(order);
    for (int i = 0; i < AnyColorNut(); i++) nuts[order[i]].bolt = i < std::ssize(bolts) ? i : none;
    OpenRings(spare);
    UnsettleIfComplete(spare);
    const auto moves = std::ranges::count_if(order, [this](int nut) { return nuts[nut].bolt != none && !IsHome(nut); });
    if (moves >= fewestMoves && moves <= mostMoves) return;
  }
}

// Bolts that stand in each other's nuts would be left over once the hole is back at the spare kind, whose bolts are all
// home by then. So each such ring needs one of the spare kind: all others only stand in nuts of an earlier kind.
void NutBoard::OpenRings(int spare) {
  const auto mayBeInRing = [&](const Nut& nut) {
    return nut.bolt != none && nut.kind != spare && bolts[nut.bolt] != spare && bolts[nut.bolt] < nut.kind;
  };
  for (int nut = 0; nut < AnyColorNut(); nut++)
    while (mayBeInRing(nuts[nut]) && !IsHome(nut)) {
      int home = 0;
      while (IsHome(home) || !Accepts(home, nuts[nut].bolt)) home++;
      std::swap(nuts[nut].bolt, nuts[home].bolt);
    }
}

// The kind that has a bolt fewer than nuts
int NutBoard::DrawSpareKind() const {
  std::vector<int> plenty;
  for (int kind = 0; kind < std::ssize(kinds); kind++)
    if (NutsOf(kind).size() > 1) plenty.push_back(kind);
  return plenty[Random::Whole(0, int(plenty.size()))];
}

// Else the one empty nut would wait for a bolt that there isn't.
void NutBoard::UnsettleIfComplete(int spare) {
  std::vector<int> filled = NutsOf(spare);
  std::erase_if(filled, [this](int nut) { return nuts[nut].bolt == none; });
  if (!std::ranges::all_of(filled, [this](int nut) { return Accepts(nut, nuts[nut].bolt); })) return;
  const std::vector<int> others = NutsOf(spare == 0 ? 1 : 0);
  std::swap(nuts[filled[0]].bolt, nuts[others[Random::Whole(0, int(others.size()))]].bolt);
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

// ---- Questions

bool NutBoard::Accepts(int nut, int bolt) const {
  return nuts[nut].kind == none || AreAlike(kinds[nuts[nut].kind].bolt, kinds[bolts[bolt]].bolt);
}

bool NutBoard::IsSolved() const {
  for (int nut = 0; nut < std::ssize(nuts); nut++)
    if (nuts[nut].bolt != none && !Accepts(nut, nuts[nut].bolt)) return false;
  return true;
}

int NutBoard::FinishedKinds() const {
  int finished = 0;
  for (int kind = 0; kind < std::ssize(kinds); kind++)
    finished += std::ranges::none_of(nuts, [=, this](const Nut& nut) {
      return nut.bolt != none && (nut.kind == kind) != (bolts[nut.bolt] == kind);
    });
  return finished;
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

}  // namespace NutBoltSort
