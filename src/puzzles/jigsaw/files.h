// The files of a jigsaw, and the dimensions of its board. The tool that makes the files uses this header, too.
#ifndef PUZZLES_JIGSAW_FILES_H
#define PUZZLES_JIGSAW_FILES_H

#include <array>
#include <cmath>

#include "engine/store/record.h"

namespace Jigsaw {

// A level's file, such as Level_7.json
struct JigsawLevel {
  std::string TexName;
  int PieceCount = 0, CalmoPieceCount = 0;  // pieces in the jigsaw category, and in the main collection
  RECORD(TexName, PieceCount, CalmoPieceCount)
};

// The file name of a cut, without its extension: "16" for all puzzles of 16 pieces, or "16_7" only for puzzle 7.
inline std::string FileOf(int pieceCount, int number = 0) {
  return std::to_string(pieceCount) + (number ? "_" + std::to_string(number) : "");
}

// A piece in a file such as 16.json, which tells how pictures are cut. The pieces are listed row by row from the top.
struct PieceSizeData {
  int MaskId = 0;
  engine::Vec Scale, Place, Pos;  // not used; the game computes them
  int Order = 0;
  RECORD(MaskId, Scale, Place, Pos, Order)
};
struct SizeData {
  std::vector<PieceSizeData> Pieces;
  RECORD(Pieces)
};

// The start positions of 16 pieces, by their centres in board units: Pos_16.json. The lowest z is in front.
struct InitTransformData {
  std::vector<engine::Vec> InitPos, InitEulerAngles;
  RECORD(InitPos, InitEulerAngles)
};

// ---- A mask id encodes the four sides of a piece as base-3 digits.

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

// ---- Dimensions in board units. The origin is the upper left corner of the square around the first piece.

constexpr float cellWidth = 1.5f;      // distance between neighbouring pieces
constexpr float localWidth = 2.2f;     // side of the square around a piece and its tabs
constexpr float pictureWidth = 5.12f;  // in world units

inline int SideOf(int pieceCount) { return int(std::sqrt(std::max(pieceCount, 0))); }
constexpr float ScaleOf(int side) { return pictureWidth / (cellWidth * float(side)); }
// Local scale of a piece that lies beside the frame. `side` is the number of pieces in a row.
constexpr float StartScaleOf(int side) { return side == 3 ? 0.78f : 0.9f; }
constexpr engine::Vec MiddleOf(float column, float row) {
  return {localWidth / 2 + cellWidth * column, -localWidth / 2 - cellWidth * row};
}
constexpr engine::Vec MiddleOf(int side) { return MiddleOf(float(side - 1) / 2, float(side - 1) / 2); }

}  // namespace Jigsaw
#endif
