// The rendering interface: textures, triangles and masks, drawn onto the screen or into a texture. Without OpenGL every
// call is accepted, and Read returns blank images.
#ifndef ENGINE_DRAW_GPU_H
#define ENGINE_DRAW_GPU_H

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/draw/picture.h"
#include "engine/values.h"

namespace engine::draw {

// ---- Display

enum class Display {
  Hidden,  // renders in memory, and opens OpenGL only when something is drawn
  Window,
  None
};

// `screen` is the game's resolution in logical pixels; the window scales it to fit. Returns false if no window can be
// opened; the game can go on without one.
bool Open(Display, Vec screen = {1125, 2436}, const std::string& title = {});
void Close();
void ShowFrame();           // presents the screen in the window
Vec FromWindow(Vec point);  // converts a touch position, measured from the window's upper left corner, to screen pixels

// ---- Textures

struct Texture {
  std::uint32_t id = 0;
  explicit operator bool() const { return id != 0; }
  bool operator==(const Texture&) const = default;
};

struct TextureStyle {
  bool repeats = false;
  bool isSmooth = true;
  bool isAlphaOnly = false;  // one byte per pixel: the alpha; the colour is white
};

// `pixels` has four bytes per pixel, RGBA with premultiplied alpha, and its rows start at the top. Without pixels the
// texture is transparent, and can be a render target.
Texture MakeTexture(int width, int height, std::vector<std::uint8_t> pixels = {}, TextureStyle = {});
Texture MakeTexture(const Picture&, TextureStyle = {});
// `next` is called when the texture is first drawn, and returns the next rows each time: a multiple of 8, except at the
// end. Such a texture can't be updated. It is stored at half its size if the display's height in pixels is at most half
// of the logical screen's.
using NextRows = std::function<std::span<const std::uint8_t>()>;
Texture MakeTexture(int width, int height, NextRows);
// Replaces the pixels of a rectangle; `x` and `y` count from the upper left corner.
void Update(Texture, int x, int y, int width, int height, std::span<const std::uint8_t> pixels);
void Prepare(Texture);  // uploads it now instead of when it is first drawn
void Free(Texture);
Vec SizeOf(Texture);

// ---- Frames

// A camera's view: its position and axes, and how much of the world it shows.
struct View {
  Vec origin, right{1, 0, 0}, up{0, 1, 0}, ahead{0, 0, 1};
  Rect window{-1, -1, 2, 2};   // the visible area, measured along `right` and `up` from the origin
  bool isPerspective = false;  // if true, `window` is the visible area at a distance of one unit
  bool is3D = false;           // whether depth matters: with perspective, a tilted camera, or toys

  static View Of(Rect world) { return {.window = world}; }  // shows this rectangle from the front, at any depth
  Vec ToView(Vec world) const;  // converts a point to view space: its distances along `right`, `up` and `ahead`
  Vec ToWorld(Vec seen) const { return origin + right * seen.x + up * seen.y + ahead * seen.z; }
  float ScaleAt(float depth) const;  // how many times larger than `window` the visible area is at this depth
  bool operator==(const View&) const = default;
};

// Starts to draw into a texture, or onto the screen if `target` is empty. Without `clear`, the old content stays.
void Begin(Texture target, const View&, std::optional<Color> clear = {});
void End();
int CallsOfFrame();  // draw calls since the last Begin
// Size of a pixel in world units; with perspective, at a distance of one unit. Valid between Begin and End.
float PixelSize();
const View& ViewOfFrame();
Picture Read(Texture target = {});

struct Vertex {
  Vec position;        // in world space
  float u = 0, v = 0;  // texture coordinates, from the upper left corner (0, 0) to the lower right one (1, 1)
  Color color;
  float rim = 0;  // for Material::Edge: makes the shape larger by lowering its alpha threshold, by 0 to 0.5
};

struct Mesh {
  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> triangles;  // vertex indices, three per triangle
};

enum class Material {
  Picture,  // the texture, tinted with the vertex colours
  Edge      // the vertex colour wherever the texture's alpha is above 0.5: for text, and for drops that merge
};

struct Paint {
  Texture picture;  // if empty, only the vertex colours are drawn
  Material material = Material::Picture;
  Color veil{1, 1, 1, 0};  // blended over the result: half-transparent white makes it lighter
  bool isGrey = false;     // greyscale; the veil is applied afterwards
  bool operator==(const Paint&) const = default;
};

// Restricts drawing to the inside of a shape, or to its outside. With a picture, the picture's alpha is applied, too;
// `shape` must then be the quad that the picture fills. Only one mask per call may have a picture.
struct Mask {
  std::vector<Vertex> shape;  // a convex polygon
  bool isHole = false;
  Texture picture = {};
};

// Shapes must be drawn from back to front. Those with equal paint are drawn in one call if nothing between them
// overlaps. `shape` is a convex polygon.
void Draw(const Paint&, std::span<const Vertex> shape, std::span<const Mask> = {});
void Draw(const Paint&, const Mesh&, std::span<const Mask> = {});

}  // namespace engine::draw
#endif
