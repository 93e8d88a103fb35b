// Nuts and the bolts in them, as plain values. A board is read from two small pictures, a pixel for each nut.
#ifndef LEVELS_SORTING_NUT_BOARD_H
#define LEVELS_SORTING_NUT_BOARD_H

#include "engine/draw/picture.h"

namespace NutBoltSort {

using engine::Color;
using engine::draw::Picture;

struct NutColor {
  const char* hex;
  std::string_view suffix;  // of its sprites
  char letter;              // in Nuts.boards
};
constexpr NutColor anyColor{"#000000", "anyColor", '*'};
constexpr NutColor nutColors[] = {{"#ef6e64", "red", 'r'},
                                  {"#fbcc64", "yellow", 'y'},
                                  {"#ca88db", "purple", 'u'},
                                  {"#f1a1c1", "pink", 'p'},
                                  {"#84dea1", "green", 'g'},
                                  {"#97dbe5", "blue", 'b'},
                                  anyColor};

constexpr int guidedNuts[] = {6, 2};  // the first move, from and to

struct NutBoard {
  static constexpr int none = -1;
  struct Kind {
    std::string_view suffix;
    Color bolt;  // the colour of its bolts, and of those that its nuts accept
  };
  struct Nut {
    int column, row;
    int kind;  // none: it accepts every bolt
    int bolt = none;
  };

  int width = 0, height = 0;
  std::vector<Kind> kinds;
  std::vector<Nut> nuts;   // row by row from the lower left; the one for any colour comes last
  std::vector<int> bolts;  // the kind of each

  // All three throw, and say why, if a picture is not as it must be.
  NutBoard() = default;
  NutBoard(const Picture& boltPicture, const Picture& nutPicture);
  void Deal();  // by chance, into all coloured nuts but one. Whatever goes home first, the rest can follow
  void DealAs(const Picture& guide);

  int AnyColorNut() const { return int(nuts.size()) - 1; }
  bool Accepts(int nut, int bolt) const;
  void Move(int from, int to) { nuts[to].bolt = std::exchange(nuts[from].bolt, none); }
  bool IsSolved() const;

 private:
  int KindCalled(std::string_view suffix) const;
  std::vector<int> NutsOf(int kind) const;
  std::vector<int> BoltsOf(int kind) const;
  int DrawSpareKind() const;
  void DealAround(int spare);
};

}  // namespace NutBoltSort
#endif
