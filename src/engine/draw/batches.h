// Collects flat shapes from back to front, and draws them in as few calls as it can.
#ifndef ENGINE_DRAW_BATCHES_H
#define ENGINE_DRAW_BATCHES_H

#include <unordered_map>

#include "engine/draw/cut.h"
#include "engine/draw/lens.h"

namespace engine::draw {

class Batches {
 public:
  // What tells a shape from all others, and the pixels that it covers
  struct Mark {
    std::size_t sum;
    Box pixels;
    bool operator==(const Mark&) const = default;
  };

  Batches() = default;
  Batches(const Batches&) = delete;
  ~Batches();  // before its context goes

  void Begin(const Lens&);
  void Add(const Paint&, std::span<const Vertex> shape, std::span<const Mask>);
  void Add(const Paint&, const Mesh&, std::span<const Mask>);
  void HideBehindToys(bool hides) { hides_ = hides; }  // those that are added from now on

  void Upload(std::span<const Box> patches = {});  // what is seen in these; or all
  void Run(unsigned depthOfToys = 0) const { Run(Box::Of(lens_.size), depthOfToys); }
  void Run(const Box& patch, unsigned depthOfToys) const;
  int Calls() const { return int(used_); }
  std::vector<Mark> Marks() const;  // in the order in which the shapes were added

 private:
  struct Corner {
    Vec position;
    float u, v;
    std::uint8_t color[4];
    float maskU, maskV, rim;
  };
  struct Style {
    Paint paint;
    Texture mask;
    bool isHole = false, hides = false;
    bool operator==(const Style&) const = default;
  };
  struct Shape {
    Box box;
    std::uint32_t first, count;   // of the corners
    std::uint32_t firstTriangle;  // in its call's list
  };
  struct Cut {
    std::vector<Piece> pieces;
    std::uint32_t used = 0;  // the last time
  };
  struct Batch {  // one call
    Style style;
    bool isSmall = false;   // something is drawn much smaller than its picture is
    bool isTinted = false;  // if nothing is, a tenth of the time is saved without a graphics processor
    float texels = 0;       // of the whole picture
    std::vector<std::uint32_t> triangles;
    std::vector<Shape> shapes;
    Box all;
    size_t uploaded = 0;  // corners of triangles
  };

  void AddCut(const Paint&, std::span<const Vertex> shape, std::span<const Mask>, std::size_t sumOfMasks);
  void PutShape(const Paint&, std::span<const Vertex> shape, const Mask* withPicture);
  Batch& Put(const Paint&, std::span<const Vertex>, const Mask* withPicture);
  Batch& BatchFor(const Style&, const Box&);
  void NoteSize(Batch&, const Vertex& a, const Vertex& b, const Vertex& c) const;
  std::span<const Vertex> Seen(std::span<const Vertex>);
  std::span<const Mask> Seen(std::span<const Mask>);
  Box PixelsOf(const Box&) const;
  void SetUp();
  void Run(const Batch&, size_t first, const Matrix& toTarget) const;

  Lens lens_;
  bool hides_ = false;
  std::vector<Corner> corners_;  // in the world; in space as they are seen
  std::vector<Batch> batches_;   // only the first ones are in use, the others keep their memory
  size_t used_ = 0;
  std::vector<std::uint32_t> callOf_;  // for each shape
  std::vector<Vertex> seen_;
  std::vector<Mask> seenMasks_;
  std::unordered_map<std::size_t, Cut> cuts_;  // most masks leave the same of a shape in the next frame
  std::uint32_t begun_ = 0;
  unsigned vertexArray_ = 0, vertexBuffer_ = 0, indexBuffer_ = 0;
};

}  // namespace engine::draw
#endif
