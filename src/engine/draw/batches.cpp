#include "engine/draw/batches.h"

#include <GLES3/gl3.h>

#include <cstddef>

#include "engine/draw/programs.h"
#include "engine/draw/textures.h"

namespace engine::draw {

namespace {

enum Feature {
  HasPicture = 1,
  IsEdge = 2,
  IsSmall = 4,
  HasMask = 8,
  HasVeil = 16,
  HasTint = 32,
  IsGrey = 64,
  Hides = 128
};

// 2D shapes are never clipped by the near or far plane. With HIDES, the fragment shader compares their depth with that
// of the toys, so the target needs no depth buffer.
constexpr char vertexShader[] = R"(
uniform mat4 view;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec3 more;
out highp vec2 at;
out highp vec2 atMask;
out mediump float rim;
out mediump vec4 color;
#if HIDES
out highp vec2 far;
#endif
void main() {
  gl_Position = view * vec4(position, 1.0);
#if HIDES
  far = gl_Position.zw;
#endif
  gl_Position.z = 0.0;
  at = uv;
  atMask = more.xy;
  rim = more.z;
  color = vec4(tint.rgb * tint.a, tint.a);
}
)";

// A mipmap bias of -0.5 makes images crisp, but not so sharp that they flicker when they move.
constexpr char fragmentShader[] = R"(
precision mediump float;
uniform sampler2D picture;
uniform sampler2D mask;
uniform vec4 veil;
uniform float isHole;
in highp vec2 at;
in highp vec2 atMask;
in float rim;
in vec4 color;
#if HIDES
uniform highp sampler2D depthOfToys;
in highp vec2 far;
#endif
out vec4 result;
void main() {
#if TINT
  result = color;
#else
  result = vec4(1.0);
#endif
#if EDGE
  float there = texture(picture, at).a;
  float soft = max(fwidth(there) * 0.7, 0.004);
  result *= smoothstep(0.5 - rim - soft, 0.5 - rim + soft, there);
#elif PICTURE && SMALL
  result *= texture(picture, at, -0.5);
#elif PICTURE
  result *= texture(picture, at);
#endif
#if GREY
  result.rgb = vec3(dot(result.rgb, vec3(0.3, 0.59, 0.11)));
#endif
#if VEIL
  result.rgb = mix(result.rgb, veil.rgb * result.a, veil.a);
#endif
#if MASK
  result *= abs(isHole - texture(mask, atMask).a);
#endif
#if HIDES
  result *= step(min(0.5 + 0.5 * far.x / far.y, 1.0), texelFetch(depthOfToys, ivec2(gl_FragCoord.xy), 0).r);
#endif
}
)";

const Shader shader{
    vertexShader, fragmentShader, {"PICTURE", "EDGE", "SMALL", "MASK", "VEIL", "TINT", "GREY", "HIDES"}};

constexpr Box anywhere{-INFINITY, -INFINITY, INFINITY, INFINITY};

// Maps points to texture coordinates of a mask's picture.
struct MaskPicture {
  Vec origin, across, up, uv, uvAcross, uvUp;
  explicit MaskPicture(const Mask& mask) {
    const Vertex &a = mask.shape[0], &b = mask.shape[1], &c = mask.shape[2];
    Vec ab = b.position - a.position, ac = c.position - a.position;
    float area = ab.x * ac.y - ab.y * ac.x;
    if (area == 0) return;
    origin = a.position, uv = {a.u, a.v};
    across = Vec(ac.y, -ac.x) / area, up = Vec(-ab.y, ab.x) / area;
    uvAcross = {b.u - a.u, b.v - a.v}, uvUp = {c.u - a.u, c.v - a.v};
  }
  Vec At(Vec point) const {
    Vec from = point - origin;
    return uv + uvAcross * Dot(from, across) + uvUp * Dot(from, up);
  }
};

template <class T> std::size_t SumOf(std::span<const T> plain) {
  return std::hash<std::string_view>()({reinterpret_cast<const char*>(plain.data()), plain.size_bytes()});
}

std::size_t SumOf(std::span<const Mask> masks) {
  std::vector<std::size_t> sums;
  for (const Mask& mask : masks) sums.insert(sums.end(), {SumOf<Vertex>(mask.shape), mask.isHole, mask.picture.id});
  return SumOf<std::size_t>(sums);
}

}  // namespace

// ---- Collecting

void Batches::Begin(const Lens& lens) {
  // When the lens changes, the cached shapes are outdated: the width of their soft edges depends on the pixel size.
  if (std::exchange(lens_, lens) != lens) cuts_.clear();
  hides_ = false;
  constexpr size_t few = 1000;  // buffers for up to 4 * few elements are never freed
  if (corners_.capacity() > 4 * std::max(corners_.size(), few)) corners_ = {}, callOf_ = {}, batches_ = {};
  corners_.clear();
  callOf_.clear();
  used_ = 0;
  begun_++;
  std::erase_if(cuts_, [this](const auto& cut) { return begun_ - cut.second.used > 2; });
}

void Batches::Add(const Paint& paint, std::span<const Vertex> shape, std::span<const Mask> masks) {
  if (masks.empty()) PutShape(paint, InViewSpace(shape), nullptr);
  else masks = InViewSpace(masks), AddCut(paint, InViewSpace(shape), masks, SumOf(masks));
}

void Batches::Add(const Paint& paint, const Mesh& mesh, std::span<const Mask> masks) {
  std::span<const Vertex> vertices = InViewSpace(mesh.vertices);
  const std::vector<std::uint32_t>& triangles = mesh.triangles;
  if (!masks.empty()) {
    masks = InViewSpace(masks);
    const std::size_t sum = SumOf(masks);
    for (size_t i = 0; i + 2 < triangles.size(); i += 3)
      AddCut(paint, std::array{vertices[triangles[i]], vertices[triangles[i + 1]], vertices[triangles[i + 2]]}, masks,
             sum);
    return;
  }
  auto first = std::uint32_t(corners_.size());
  Batch& batch = Put(paint, vertices, nullptr);
  for (std::uint32_t corner : triangles) batch.triangles.push_back(first + corner);
  NoteSize(batch, vertices[triangles[0]], vertices[triangles[1]], vertices[triangles[2]]);
}

// In 3D, converts the vertices to view space, in which shapes are masked and tested for overlap.
std::span<const Vertex> Batches::InViewSpace(std::span<const Vertex> vertices) {
  if (!lens_.view.is3D) return vertices;
  inViewSpace_.assign(vertices.begin(), vertices.end());
  for (Vertex& vertex : inViewSpace_) vertex.position = lens_.view.ToView(vertex.position);
  return inViewSpace_;
}

std::span<const Mask> Batches::InViewSpace(std::span<const Mask> masks) {
  if (!lens_.view.is3D) return masks;
  seenMasks_.assign(masks.begin(), masks.end());
  for (Mask& mask : seenMasks_)
    for (Vertex& vertex : mask.shape) vertex.position = lens_.view.ToView(vertex.position);
  return seenMasks_;
}

void Batches::AddCut(const Paint& paint, std::span<const Vertex> shape, std::span<const Mask> masks,
                     std::size_t sumOfMasks) {
  const auto withPicture =
      std::ranges::find_if(masks, [](const Mask& mask) { return mask.picture && mask.shape.size() > 2; });
  auto [entry, isNew] = cuts_.try_emplace(SumOf(shape) ^ sumOfMasks);
  auto& [pieces, used] = entry->second;
  used = begun_;
  if (isNew) {
    pieces = {{{shape.begin(), shape.end()}}};
    const float softness = lens_.PixelSize(shape[0].position.z);
    for (auto mask = masks.begin(); mask != masks.end(); ++mask)
      CutToMask(pieces, *mask, mask == withPicture, softness);
  }
  for (const Piece& piece : pieces) PutShape(paint, piece.shape, piece.needsPicture ? &*withPicture : nullptr);
}

void Batches::PutShape(const Paint& paint, std::span<const Vertex> shape, const Mask* withPicture) {
  auto first = std::uint32_t(corners_.size());
  Batch& batch = Put(paint, shape, withPicture);
  for (std::uint32_t i = 2; i < shape.size(); i++)
    batch.triangles.insert(batch.triangles.end(), {first, first + i - 1, first + i});
  NoteSize(batch, shape[0], shape[1], shape[2]);
}

// Adds the corners, and returns the batch to which the caller must add their triangles.
Batches::Batch& Batches::Put(const Paint& paint, std::span<const Vertex> vertices, const Mask* withPicture) {
  Style style{.paint = paint, .hides = hides_};
  std::optional<MaskPicture> place;
  if (withPicture) {
    style.mask = withPicture->picture, style.isHole = withPicture->isHole;
    place.emplace(*withPicture);
  }
  Shape shape{{}, std::uint32_t(corners_.size()), std::uint32_t(vertices.size()), 0};
  bool isTinted = false;
  for (const Vertex& from : vertices) {
    const Color& color = from.color;
    Vec atMask = place ? place->At(from.position) : Vec();
    corners_.push_back({from.position,
                        from.u,
                        from.v,
                        {ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)},
                        atMask.x,
                        atMask.y,
                        from.rim});
    // A shape that reaches behind the camera may cover any pixel.
    if (lens_.view.isPerspective && from.position.z <= 0) shape.box = anywhere;
    else shape.box.Add(lens_.view.is3D ? lens_.PixelOf(from.position) : from.position);
    isTinted |= color != Color();
  }
  Batch& batch = BatchFor(style, shape.box);
  shape.firstTriangle = std::uint32_t(batch.triangles.size());
  batch.shapes.push_back(shape);
  callOf_.push_back(std::uint32_t(&batch - batches_.data()));
  batch.all.Add(shape.box);
  batch.isTinted |= isTinted;
  return batch;
}

// Returns the batch to which a shape that covers `box` can be added: the last one with this style, if nothing that was
// drawn later overlaps the box, or else a new one.
Batches::Batch& Batches::BatchFor(const Style& style, const Box& box) {
  int patience = 300;
  for (size_t i = used_; i-- > 0;) {
    Batch& batch = batches_[i];
    if (batch.style == style) return batch;
    if (!batch.all.Meets(box)) continue;
    patience -= int(batch.shapes.size());
    if (patience < 0 || std::ranges::any_of(batch.shapes, [&](const Shape& other) { return other.box.Meets(box); }))
      break;
  }
  if (used_ == batches_.size()) batches_.emplace_back();
  Batch& batch = batches_[used_++];
  batch.style = style;
  batch.isSmall = batch.isTinted = false;
  batch.triangles.clear();
  batch.shapes.clear();
  batch.all = {};
  batch.texels = TexelsOf(style.paint.picture);
  return batch;
}

// Notes whether a pixel covers more than two texels, so that the image needs mipmaps.
void Batches::NoteSize(Batch& batch, const Vertex& a, const Vertex& b, const Vertex& c) const {
  if (batch.texels == 0 || batch.isSmall) return;
  Vec ab = b.position - a.position, ac = c.position - a.position;
  float pixel = lens_.PixelSize(a.position.z), onScreen = std::abs(ab.x * ac.y - ab.y * ac.x) / (pixel * pixel);
  float inPicture = std::abs((b.u - a.u) * (c.v - a.v) - (b.v - a.v) * (c.u - a.u)) * batch.texels;
  batch.isSmall = inPicture > 2 * onScreen;
}

Box Batches::PixelsOf(const Box& box) const {
  if (lens_.view.is3D) return box;
  Box pixels;
  for (Vec corner :
       {Vec(box.left, box.bottom), Vec(box.right, box.bottom), Vec(box.left, box.top), Vec(box.right, box.top)})
    pixels.Add(lens_.PixelOf(lens_.view.ToView(corner)));
  return pixels;
}

std::vector<Batches::Mark> Batches::Marks() const {
  struct Call {
    std::size_t style;
    const Shape* next;
  };
  std::vector<Call> calls;
  for (const Batch& batch : std::span(batches_).first(used_)) {
    const auto& [paint, mask, isHole, hides] = batch.style;
    const double style[] = {double(paint.picture.id),
                            double(ChangesOf(paint.picture)),
                            double(mask.id),
                            double(ChangesOf(mask)),
                            double(isHole),
                            double(hides),
                            double(paint.material),
                            double(paint.isGrey),
                            double(batch.isSmall),
                            paint.veil.r,
                            paint.veil.g,
                            paint.veil.b,
                            paint.veil.a};
    calls.push_back({SumOf<double>(style), batch.shapes.data()});
  }
  std::vector<Mark> marks;
  marks.reserve(callOf_.size());
  for (std::uint32_t call : callOf_) {
    const Shape& shape = *calls[call].next++;
    const std::size_t corners = SumOf(std::span(corners_).subspan(shape.first, shape.count));
    marks.push_back({calls[call].style ^ corners, PixelsOf(shape.box)});
  }
  return marks;
}

// ---- Drawing

void Batches::SetUp() {
  glGenVertexArrays(1, &vertexArray_);
  glBindVertexArray(vertexArray_);
  glGenBuffers(1, &vertexBuffer_);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
  glGenBuffers(1, &indexBuffer_);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
  SetAttribute(0, 3, GL_FLOAT, sizeof(Corner), offsetof(Corner, position));
  SetAttribute(1, 2, GL_FLOAT, sizeof(Corner), offsetof(Corner, u));
  SetAttribute(2, 4, GL_UNSIGNED_BYTE, sizeof(Corner), offsetof(Corner, color));
  SetAttribute(3, 3, GL_FLOAT, sizeof(Corner), offsetof(Corner, maskU));
}

Batches::~Batches() {
  if (!vertexArray_) return;
  glDeleteVertexArrays(1, &vertexArray_);
  glDeleteBuffers(2, std::array{vertexBuffer_, indexBuffer_}.data());
}

void Batches::Upload(std::span<const Box> patches) {
  if (!vertexArray_) SetUp();
  std::vector<std::uint32_t> triangles;
  auto isSeen = [&](const Shape& shape) {
    const Box pixels = PixelsOf(shape.box).Grown(0);
    return patches.empty() || std::ranges::any_of(patches, [&](const Box& patch) { return patch.Meets(pixels); });
  };
  for (Batch& batch : std::span(batches_).first(used_)) {
    const size_t before = triangles.size();
    for (size_t i = 0; i < batch.shapes.size(); i++) {
      if (!isSeen(batch.shapes[i])) continue;
      const auto end = i + 1 < batch.shapes.size() ? batch.shapes[i + 1].firstTriangle : batch.triangles.size();
      triangles.insert(triangles.end(), batch.triangles.begin() + batch.shapes[i].firstTriangle,
                       batch.triangles.begin() + std::ptrdiff_t(end));
    }
    batch.uploaded = triangles.size() - before;
  }
  glBindVertexArray(vertexArray_);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners_.size() * sizeof(Corner)), corners_.data(), GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * sizeof(std::uint32_t)), triangles.data(),
               GL_STREAM_DRAW);
}

void Batches::Run(const Box& patch, unsigned depthOfToys) const {
  glBindVertexArray(vertexArray_);
  glActiveTexture(GL_TEXTURE2);
  glBindTexture(GL_TEXTURE_2D, depthOfToys);
  const Matrix toTarget = lens_.ToTarget(lens_.view.is3D ? Affine() : lens_.WorldToView());
  size_t first = 0;
  for (const Batch& batch : std::span(batches_).first(used_)) {
    if (batch.uploaded > 0 && PixelsOf(batch.all).Grown(0).Meets(patch)) Run(batch, first, toTarget);
    first += batch.uploaded;
  }
}

void Batches::Run(const Batch& batch, size_t first, const Matrix& toTarget) const {
  const Style& style = batch.style;
  unsigned features = style.mask ? HasMask : 0;
  if (style.paint.picture) features |= style.paint.material == Material::Edge ? IsEdge : HasPicture;
  if (features & HasPicture && batch.isSmall) features |= IsSmall;
  if (batch.isTinted || !(features & HasPicture)) features |= HasTint;
  if (style.paint.veil.a > 0) features |= HasVeil;
  if (style.paint.isGrey) features |= IsGrey;
  if (style.hides) features |= Hides;
  Program& program = Program::Use(shader, features);
  program.Set("view", toTarget);
  if (features & HasVeil) program.Set("veil", style.paint.veil);
  if (style.hides) program.Set("depthOfToys", 2);
  if (style.mask) {
    program.Set("mask", 1);
    program.Set("isHole", float(style.isHole));
    Bind(1, style.mask);
  }
  if (style.paint.picture) Bind(0, style.paint.picture, batch.isSmall);
  glDrawElements(GL_TRIANGLES, GLsizei(batch.uploaded), GL_UNSIGNED_INT,
                 reinterpret_cast<const void*>(first * sizeof(std::uint32_t)));
}

}  // namespace engine::draw
