// Between the things of a scene and the graphics processor: textures, triangles, masks and what they are drawn into.
// Without such a processor every call is accepted, and pictures come out blank.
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

// ---- Where it is drawn

enum class Display {
  Hidden,  // in memory, and only once something is drawn: whoever never draws never waits for it
  Window,
  None
};

// The screen is in logical pixels; a window shows it as large as it fits. False: there is no window, but all goes on.
bool Open(Display, Vec screen = {1125, 2436}, const std::string& title = {});
void Close();               // also frees all textures
void ShowFrame();           // what was drawn appears in the window
Vec FromWindow(Vec point);  // from a finger's place in the window, counted from its upper left corner, to the screen

// ---- Textures

struct Texture {
  std::uint32_t id = 0;
  explicit operator bool() const { return id != 0; }
  bool operator==(const Texture&) const = default;
};

struct TextureStyle {
  bool repeats = false;
  bool isSmooth = true;
  bool isAlphaOnly = false;  // one byte a pixel, and white
};

// Four bytes a pixel: red, green, blue, alpha, colours already multiplied with alpha; rows from the top. Without
// pixels it is transparent, to be drawn into.
Texture MakeTexture(int width, int height, std::vector<std::uint8_t> pixels = {}, TextureStyle = {});
Texture MakeTexture(const Picture&, TextureStyle = {});
// Or the rows come when it is first drawn, a multiple of 8 at a time but for the last ones. Such a texture never
// changes, and on a display that can't show more than half of its pixels each way only those are kept.
using NextRows = std::function<std::span<const std::uint8_t>()>;
Texture MakeTexture(int width, int height, NextRows);
void Update(Texture, int x, int y, int width, int height, std::span<const std::uint8_t> pixels);  // of that part
void Prepare(Texture);  // it goes to the graphics processor now, and not when it is first drawn
void Free(Texture);
Vec SizeOf(Texture);  // in pixels

// ---- Frames

// From where the world is seen, and how much of it.
struct View {
  Vec origin, right{1, 0, 0}, up{0, 1, 0}, ahead{0, 0, 1};
  Rect window{-1, -1, 2, 2};   // what the target shows, to the right of the origin and above it
  bool isPerspective = false;  // then the window is one unit ahead, and widens from there
  bool isInSpace = false;      // how far ahead things are counts: in perspective, from aslant, or among toys

  static View Of(Rect world) { return {.window = world}; }  // from straight ahead, whatever its depth
  Vec Seen(Vec world) const;                                // how far to the right, above and ahead
  Vec InWorld(Vec seen) const { return origin + right * seen.x + up * seen.y + ahead * seen.z; }
  float Widening(float depth) const;  // how much wider than the window the view is so far ahead
  bool operator==(const View&) const = default;
};

// Into a texture, or onto the screen if there is none. Without a colour it goes on top of what is there.
void Begin(Texture target, const View&, std::optional<Color> clear = {});
void End();
int CallsOfFrame();  // of the last one: how many the graphics processor got
float PixelSize();   // in units of the view's window, between Begin and End
const View& ViewOfFrame();
Picture Read(Texture target = {});

struct Vertex {
  Vec position;        // in the world
  float u = 0, v = 0;  // in the picture, from its upper left corner (0, 0) to its lower right one (1, 1)
  Color color;
  float rim = 0;  // of Material::Edge: how far it grows, 0 to 0.5
};

struct Mesh {
  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> triangles;  // three vertices each
};

enum class Material {
  Picture,  // as it is, tinted
  Edge      // colour wherever the picture covers more than half: words, and drops that merge
};

struct Paint {
  Texture picture;  // none: the colour alone
  Material material = Material::Picture;
  Color veil{1, 1, 1, 0};  // laid over what is seen of it: half-clear white makes it lighter
  bool isGrey = false;     // beneath the veil
  bool operator==(const Paint&) const = default;
};

// What is drawn is seen only inside this shape, or only outside. With a picture its alpha counts, too; then the shape
// is what would be drawn to see it. Of all masks of one call one may have a picture.
struct Mask {
  std::vector<Vertex> shape;  // convex
  bool isHole = false;
  Texture picture = {};
};

// From back to front. What has the same paint is drawn at once where nothing between is covered by it.
void Draw(const Paint&, std::span<const Vertex> shape, std::span<const Mask> = {});  // convex
void Draw(const Paint&, const Mesh&, std::span<const Mask> = {});

}  // namespace engine::draw
#endif
