// The board of the nuts and bolts as plain data. It is read from two small pictures with a pixel for each nut.
#ifndef LEVELS_SORTING_NUT_BOARD_H
#define LEVELS_SORTING_NUT_BOARD_H

#include "engine/draw/picture.h"

namespace NutBoltSort {

using engine::Color;
using engine::draw::Picture;

struct NutColor {
  const char* hex;
  std::string_view suffix;  // end of the names of its sprites
  char letter;              // stands for this colour in Nuts.boards
};
constexpr NutColor anyColor{"#000000", "anyColor", '*'};
constexpr NutColor nutColors[] = {{"#ef6e64", "red", 'r'},
                                  {"#fbcc64", "yellow", 'y'},
                                  {"#ca88db", "purple", 'u'},
                                  {"#f1a1c1", "pink", 'p'},
                                  {"#84dea1", "green", 'g'},
                                  {"#97dbe5", "blue", 'b'},
                                  anyColor};

constexpr int guidedNuts[] = {6, 2};  // the guide's first move, as indices of nuts: from, to

struct NutBoard {
  static constexpr int none = -1;
  struct Kind {
    std::string_view suffix;
    Color bolt;  // colour of this kind's bolts, and of the bolts that its nuts accept
  };
  struct Nut {
    int column, row;
    int kind;  // index into `kinds`; none: the nut accepts every bolt
    int bolt = none;
  };

  int width = 0, height = 0;
  std::vector<Kind> kinds;
  std::vector<Nut> nuts;   // row by row from the lower left; the last one accepts any colour
  std::vector<int> bolts;  // the kind of each bolt

  // The constructor that reads pictures, and DealAs, throw a runtime_error that says what is wrong with a picture.
  NutBoard() = default;
  NutBoard(const Picture& boltPicture, const Picture& nutPicture);
  // Puts the bolts into random nuts, and leaves one nut free. Any order of moves to matching nuts solves the board.
  void Deal();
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
  void DealSolvably(int spare);
};

}  // namespace NutBoltSort
#endif
