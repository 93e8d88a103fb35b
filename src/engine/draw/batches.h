// Collects 2D shapes from back to front, and draws them with as few draw calls as possible.
#ifndef ENGINE_DRAW_BATCHES_H
#define ENGINE_DRAW_BATCHES_H

#include <unordered_map>

#include "engine/draw/cut.h"
#include "engine/draw/lens.h"

namespace engine::draw {

class Batches {
 public:
  // Identifies how a shape looks, to find changes: a hash of the shape and its style, and the pixels that it covers.
  struct Mark {
    std::size_t sum;
    Box pixels;
    bool operator==(const Mark&) const = default;
  };

  Batches() = default;
  Batches(const Batches&) = delete;
  ~Batches();  // must run before the OpenGL context is closed

  void Begin(const Lens&);
  void Add(const Paint&, std::span<const Vertex> shape, std::span<const Mask>);
  void Add(const Paint&, const Mesh&, std::span<const Mask>);
  void HideBehindToys(bool hides) { hides_ = hides; }  // applies to the shapes that are added from now on

  void Upload(std::span<const Box> patches = {});  // uploads the shapes that overlap these patches; empty: all shapes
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
    std::uint32_t first, count;   // range of its vertices in corners_
    std::uint32_t firstTriangle;  // index in the batch's `triangles`
  };
  struct Cut {
    std::vector<Piece> pieces;
    std::uint32_t used = 0;  // value of begun_, the count of Begin calls, when this entry was last used
  };
  struct Batch {  // one draw call
    Style style;
    bool isSmall = false;   // some image is scaled down so much that it needs mipmaps
    bool isTinted = false;  // a vertex isn't white; without a GPU, untinted batches are drawn a tenth faster
    float texels = 0;       // number of texels of the whole texture
    std::vector<std::uint32_t> triangles;
    std::vector<Shape> shapes;
    Box all;
    size_t uploaded = 0;  // number of indices that were uploaded
  };

  void AddCut(const Paint&, std::span<const Vertex> shape, std::span<const Mask>, std::size_t sumOfMasks);
  void PutShape(const Paint&, std::span<const Vertex> shape, const Mask* withPicture);
  Batch& Put(const Paint&, std::span<const Vertex>, const Mask* withPicture);
  Batch& BatchFor(const Style&, const Box&);
  void NoteSize(Batch&, const Vertex& a, const Vertex& b, const Vertex& c) const;
  std::span<const Vertex> InViewSpace(std::span<const Vertex>);
  std::span<const Mask> InViewSpace(std::span<const Mask>);
  Box PixelsOf(const Box&) const;
  void SetUp();
  void Run(const Batch&, size_t first, const Matrix& toTarget) const;

  Lens lens_;
  bool hides_ = false;
  std::vector<Corner> corners_;  // in world space, or in view space in 3D
  std::vector<Batch> batches_;   // only the first `used_` are in use; the others keep their memory
  size_t used_ = 0;
  std::vector<std::uint32_t> callOf_;  // index of each shape's batch
  std::vector<Vertex> inViewSpace_;
  std::vector<Mask> seenMasks_;
  // A cache of masked shapes, by a hash of the shape and its masks. Most are used again in the next frame.
  std::unordered_map<std::size_t, Cut> cuts_;
  std::uint32_t begun_ = 0;
  unsigned vertexArray_ = 0, vertexBuffer_ = 0, indexBuffer_ = 0;
};

}  // namespace engine::draw
#endif
