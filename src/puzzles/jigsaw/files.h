// The files of a jigsaw, and the measures of its board. The tool that makes them reads this, too.
#ifndef PUZZLES_JIGSAW_FILES_H
#define PUZZLES_JIGSAW_FILES_H

#include <array>
#include <cmath>

#include "engine/store/record.h"

namespace Jigsaw {

// "Level_7.json"
struct JigsawLevel {
  std::string TexName;
  int PieceCount = 0, CalmoPieceCount = 0;  // in the category, and in the main collection
  RECORD(TexName, PieceCount, CalmoPieceCount)
};

// "16.json" is for every puzzle of so many pieces that has no "16_7.json" of its own, by its number.
inline std::string FileOf(int pieceCount, int number = 0) {
  return std::to_string(pieceCount) + (number ? "_" + std::to_string(number) : "");
}

// "16.json": how a picture is cut into so many pieces, row by row from the top
struct PieceSizeData {
  int MaskId = 0;
  engine::Vec Scale, Place, Pos;  // the game works these out for itself
  int Order = 0;
  RECORD(MaskId, Scale, Place, Pos, Order)
};
struct SizeData {
  std::vector<PieceSizeData> Pieces;
  RECORD(Pieces)
};

// "Pos_16.json": where their middles lie on the board at first. The lowest z is on top.
struct InitTransformData {
  std::vector<engine::Vec> InitPos, InitEulerAngles;
  RECORD(InitPos, InitEulerAngles)
};

// ---- A mask id tells the four rims of a piece, as digits to the base of three.

enum class Rim { Flat, Tab, Blank };
enum Way { Down, Right, Up, Left };
using Rims = std::array<Rim, 4>;
constexpr int maskCount = 81;

constexpr int MaskIdOf(Rims rims) {
  return int(rims[Down]) + 3 * int(rims[Right]) + 9 * int(rims[Up]) + 27 * int(rims[Left]);
}
constexpr Rims RimsOf(int maskId) {
  return {Rim(maskId % 3), Rim(maskId / 3 % 3), Rim(maskId / 9 % 3), Rim(maskId / 27)};
}

// ---- The board has units of its own. Its origin is the upper left corner of the first piece's square.

constexpr float cellWidth = 1.5f;      // from piece to piece
constexpr float localWidth = 2.2f;     // of the square around a piece and its tabs
constexpr float pictureWidth = 5.12f;  // in the world

inline int SideOf(int pieceCount) { return int(std::sqrt(std::max(pieceCount, 0))); }
constexpr float ScaleOf(int side) { return pictureWidth / (cellWidth * float(side)); }
constexpr float StartScaleOf(int side) { return side == 3 ? 0.78f : 0.9f; }  // of a piece that lies beside the frame
constexpr engine::Vec MiddleOf(float column, float row) {
  return {localWidth / 2 + cellWidth * column, -localWidth / 2 - cellWidth * row};
}
constexpr engine::Vec MiddleOf(int side) { return MiddleOf(float(side - 1) / 2, float(side - 1) / 2); }

}  // namespace Jigsaw
#endif
