#include "engine/draw/gpu.h"

#include <GLES3/gl3.h>

#include <cmath>
#include <cstddef>
#include <map>
#include <unordered_map>

#include "engine/draw/context.h"
#include "engine/draw/cut.h"

namespace engine::draw {

namespace {

// ---- Textures

struct Stored {
  int width = 0, height = 0;
  TextureStyle style;
  std::vector<std::uint8_t> waiting;  // until it is first drawn
  NextRows next;                      // or from here
  GLuint name = 0, frame = 0;
  bool isFinal = false;     // it was made of rows that came one after another
  bool hasSmaller = false;  // copies of a half and a quarter of its size
  GLint filter = GL_LINEAR;

  int Channels() const { return style.isAlphaOnly ? 1 : 4; }
  size_t Bytes() const { return size_t(width) * height * Channels(); }
};

// ---- What a frame collects

struct Corner {
  float x, y, z, u, v;
  std::uint8_t color[4];
  float maskU, maskV, rim;
};

struct Box {
  float left = INFINITY, bottom = INFINITY, right = -INFINITY, top = -INFINITY;
  void Add(float x, float y) {
    left = std::min(left, x), right = std::max(right, x), bottom = std::min(bottom, y), top = std::max(top, y);
  }
  void Add(const Box& box) { Add(box.left, box.bottom), Add(box.right, box.top); }
  bool Meets(const Box& box) const {
    return left < box.right && box.left < right && bottom < box.top && box.bottom < top;
  }
};

struct Style {
  Paint paint;
  Texture mask;
  bool isHole = false;
  bool operator==(const Style&) const = default;
};

struct Batch {  // one call
  Style style;
  bool isSmall = false;   // something is drawn much smaller than its picture is
  bool isTinted = false;  // if nothing is, a tenth of the time is saved without a graphics processor
  float texels = 0;       // of the whole picture
  std::vector<std::uint32_t> triangles;
  std::vector<Box> boxes;
  Box all;
};

struct Program {
  GLuint name = 0;
  GLint view, veil, isHole;
};

enum class State { Closed, Open, Blank };

struct Device {
  Display display = Display::Hidden;
  State state = State::Closed;
  Vec screen{1125, 2436};
  Texture hiddenScreen;
  bool isSmall = false;  // no window can show half of the screen's pixels each way

  std::unordered_map<std::uint32_t, Stored> textures;
  std::uint32_t lastTexture = 0;
  std::vector<Texture> freed;  // while a frame may still draw them

  std::map<int, Program> programs;
  GLuint vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;

  bool isInFrame = false, isNewFrame = true;
  Texture target;
  View view;
  std::optional<Color> clear;
  float pixel = 1;
  bool isFlat = true;  // what lies apart in the world does so in the picture
  std::vector<Corner> corners;
  std::vector<Batch> batches;  // only the first ones are in use, the others keep their memory
  size_t used = 0;
};
Device& device = *new Device;  // never destroyed: others may free their textures last of all

// ---- Shaders

enum Feature { HasPicture = 1, IsEdge = 2, IsSmall = 4, HasMask = 8, HasVeil = 16, HasTint = 32, IsGrey = 64 };

constexpr const char* vertexShader = R"(#version 300 es
uniform mat4 view;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec3 more;
out highp vec2 at;
out highp vec2 atMask;
out mediump float rim;
out mediump vec4 color;
void main() {
  gl_Position = view * vec4(position, 1.0);
  at = uv;
  atMask = more.xy;
  rim = more.z;
  color = vec4(tint.rgb * tint.a, tint.a);
}
)";

// Smaller copies are chosen half a step late: pictures stay crisp, and are still calm when they move.
constexpr const char* fragmentShader = R"(
precision mediump float;
uniform sampler2D picture;
uniform sampler2D mask;
uniform vec4 veil;
uniform float isHole;
in highp vec2 at;
in highp vec2 atMask;
in float rim;
in vec4 color;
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
}
)";

GLuint Compile(GLenum kind, const std::string& text) {
  GLuint shader = glCreateShader(kind);
  const char* start = text.c_str();
  glShaderSource(shader, 1, &start, nullptr);
  glCompileShader(shader);
  GLint isRight = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isRight);
  if (!isRight) {
    char log[1000] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    LogError(std::string("A shader does not compile: ") + log);
  }
  return shader;
}

const Program& ProgramFor(int features) {
  Program& program = device.programs[features];
  if (program.name) return program;
  auto define = [&](const char* name, Feature feature) {
    return std::string("#define ") + name + (features & feature ? " 1\n" : " 0\n");
  };
  std::string text = "#version 300 es\n" + define("PICTURE", HasPicture) + define("EDGE", IsEdge) +
                     define("SMALL", IsSmall) + define("MASK", HasMask) + define("VEIL", HasVeil) +
                     define("TINT", HasTint) + define("GREY", IsGrey) + fragmentShader;
  GLuint vertex = Compile(GL_VERTEX_SHADER, vertexShader), fragment = Compile(GL_FRAGMENT_SHADER, text);
  program.name = glCreateProgram();
  glAttachShader(program.name, vertex);
  glAttachShader(program.name, fragment);
  glLinkProgram(program.name);
  glDeleteShader(vertex);
  glDeleteShader(fragment);
  glUseProgram(program.name);
  glUniform1i(glGetUniformLocation(program.name, "picture"), 0);
  glUniform1i(glGetUniformLocation(program.name, "mask"), 1);
  program.view = glGetUniformLocation(program.name, "view");
  program.veil = glGetUniformLocation(program.name, "veil");
  program.isHole = glGetUniformLocation(program.name, "isHole");
  return program;
}

// ---- Opening

void SetUp() {
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glGenVertexArrays(1, &device.vertexArray);
  glBindVertexArray(device.vertexArray);
  glGenBuffers(1, &device.vertexBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, device.vertexBuffer);
  glGenBuffers(1, &device.indexBuffer);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, device.indexBuffer);
  auto attribute = [](GLuint place, GLint count, GLenum kind, size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, kind, kind == GL_UNSIGNED_BYTE, sizeof(Corner),
                          reinterpret_cast<const void*>(offset));
  };
  attribute(0, 3, GL_FLOAT, offsetof(Corner, x));
  attribute(1, 2, GL_FLOAT, offsetof(Corner, u));
  attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Corner, color));
  attribute(3, 3, GL_FLOAT, offsetof(Corner, maskU));
}

bool IsOpen() {
  if (device.state == State::Closed) {
    device.state = device.display == Display::Hidden && OpenHidden() ? State::Open : State::Blank;
    if (device.state == State::Open) SetUp();
  }
  return device.state == State::Open;
}

// ---- Uploading

Stored* Find(Texture texture) {
  auto found = device.textures.find(texture.id);
  return found == device.textures.end() ? nullptr : &found->second;
}

// Two parts of a pixel at a time, each with room for a carry
std::uint32_t Mean(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  constexpr std::uint32_t odd = 0x00ff00ff, half = 0x00020002;
  std::uint32_t low = ((a & odd) + (b & odd) + (c & odd) + (d & odd) + half) >> 2;
  std::uint32_t high = ((a >> 8 & odd) + (b >> 8 & odd) + (c >> 8 & odd) + (d >> 8 & odd) + half) >> 2;
  return (low & odd) | (high & odd) << 8;
}

void Halve(std::span<const std::uint8_t> pixels, int width, int height, std::vector<std::uint8_t>& half) {
  half.resize(size_t(width / 2) * (height / 2) * 4);
  auto from = reinterpret_cast<const std::uint32_t*>(pixels.data());
  auto to = reinterpret_cast<std::uint32_t*>(half.data());
  for (int y = 0; y < height / 2; y++) {
    const std::uint32_t *upper = from + size_t(y) * 2 * width, *lower = upper + width;
    for (int x = 0; x < width / 2; x++) *to++ = Mean(upper[x * 2], upper[x * 2 + 1], lower[x * 2], lower[x * 2 + 1]);
  }
}

bool IsHalved(const Stored& texture) { return device.isSmall && texture.isFinal; }

void Upload(Stored& texture) {
  bool isEmpty = !texture.next && texture.waiting.empty();
  if (isEmpty) texture.waiting.resize(texture.Bytes());
  int left = IsHalved(texture), width = texture.width >> left, height = texture.height >> left;
  texture.hasSmaller = !isEmpty && texture.style.isSmooth && !texture.style.isAlphaOnly && std::min(width, height) >= 4;
  int copies = texture.hasSmaller ? 3 : 1;
  glGenTextures(1, &texture.name);
  glBindTexture(GL_TEXTURE_2D, texture.name);
  glTexStorage2D(GL_TEXTURE_2D, copies, texture.style.isAlphaOnly ? GL_R8 : GL_RGBA8, width, height);
  size_t row = size_t(texture.width) * texture.Channels();
  std::vector<std::uint8_t> halves[3];  // used again and again: fresh memory is slow
  for (int top = 0, count; top < texture.height; top += count) {
    std::span<const std::uint8_t> rows = texture.next ? texture.next() : texture.waiting;
    count = int(rows.size() / row);
    if (count == 0) {
      LogError("A texture's rows end too early");
      break;
    }
    // Smaller copies by hand: the driver's way costs a tenth of a second at its first use without a graphics processor.
    for (int i = 0; i < left + copies; i++) {
      if (i > 0) {
        Halve(rows, texture.width >> (i - 1), count >> (i - 1), halves[i - 1]);
        rows = halves[i - 1];
      }
      if (i >= left)
        glTexSubImage2D(GL_TEXTURE_2D, i - left, 0, top >> i, texture.width >> i, count >> i,
                        texture.style.isAlphaOnly ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    }
  }
  texture.waiting = {}, texture.next = nullptr;
  if (texture.style.isAlphaOnly)
    for (GLenum part : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
      glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
  GLint edge = texture.style.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  texture.filter = texture.style.isSmooth ? GL_LINEAR : GL_NEAREST;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, texture.filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, texture.filter);
}

// Gone textures are drawn as nothing.
void Bind(int unit, Texture texture, bool isSmall) {
  glActiveTexture(GL_TEXTURE0 + unit);
  Stored* stored = Find(texture);
  if (!stored) return glBindTexture(GL_TEXTURE_2D, 0);
  if (!stored->name) Upload(*stored);
  glBindTexture(GL_TEXTURE_2D, stored->name);
  if (!stored->style.isSmooth) return;
  // Looking at the smaller copies costs time on weak machines, so it is done only where they are needed.
  GLint filter = isSmall && stored->hasSmaller ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR;
  if (filter == stored->filter) return;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
  stored->filter = filter;
}

void Delete(Texture texture) {
  auto found = device.textures.find(texture.id);
  if (found == device.textures.end()) return;
  if (found->second.frame) glDeleteFramebuffers(1, &found->second.frame);
  if (found->second.name) glDeleteTextures(1, &found->second.name);
  device.textures.erase(found);
}

// ---- Targets

Texture ScreenOr(Texture target) {
  if (target || device.display == Display::Window) return target;
  if (!device.hiddenScreen) device.hiddenScreen = MakeTexture(int(device.screen.x), int(device.screen.y));
  return device.hiddenScreen;
}

// The screen within the window. Bars that nobody would see are left out: the window's size is in whole pixels.
Rect Letterbox(Vec window) {
  Vec size = device.screen * std::min(window.x / device.screen.x, window.y / device.screen.y);
  if (size.x > window.x * 0.99f) size.x = window.x;
  if (size.y > window.y * 0.99f) size.y = window.y;
  return Rect::Around(window * 0.5f, size);
}

Rect Place(Texture target) {
  if (!target) return Letterbox(WindowPixels());
  Vec size = SizeOf(target);
  return {0, 0, size.x, size.y};
}

// Sets the target, and tells which part of it is meant.
Rect Aim(Texture target) {
  Rect place = Place(target);
  Stored* stored = Find(target);
  if (stored && !stored->frame) {
    if (!stored->name) Upload(*stored);
    glGenFramebuffers(1, &stored->frame);
    glBindFramebuffer(GL_FRAMEBUFFER, stored->frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, stored->name, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, stored ? stored->frame : 0);
  glViewport(int(place.x), int(place.y), int(place.width), int(place.height));
  return place;
}

void ClearTarget(Rect place) {
  Vec whole = device.target ? SizeOf(device.target) : WindowPixels();
  bool hasBars = place.width < whole.x || place.height < whole.y;
  if (hasBars && device.isNewFrame) {
    glClearColor(0.16f, 0.12f, 0.17f, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  if (!device.target) device.isNewFrame = false;
  if (!device.clear) return;
  Color color = *device.clear;
  glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
  if (hasBars) glEnable(GL_SCISSOR_TEST);  // only then: on some machines it costs a shader
  glScissor(int(place.x), int(place.y), int(place.width), int(place.height));
  glClear(GL_COLOR_BUFFER_BIT);
  glDisable(GL_SCISSOR_TEST);
}

// ---- Collecting

std::uint8_t ToByte(float part) { return part > 0 ? part < 1 ? std::uint8_t(part * 255 + 0.5f) : 255 : 0; }

// The call that takes up what covers this box: the last one, or an earlier one if nothing was drawn above it since.
Batch& BatchFor(const Style& style, const Box& box) {
  int patience = 300;
  for (size_t i = device.used; i-- > 0;) {
    Batch& batch = device.batches[i];
    if (batch.style == style) return batch;
    if (!device.isFlat) break;
    if (!batch.all.Meets(box)) continue;
    patience -= int(batch.boxes.size());
    if (patience < 0 || std::ranges::any_of(batch.boxes, [&](const Box& other) { return other.Meets(box); })) break;
  }
  if (device.used == device.batches.size()) device.batches.emplace_back();
  Batch& batch = device.batches[device.used++];
  batch.style = style;
  batch.isSmall = batch.isTinted = false;
  batch.triangles.clear();
  batch.boxes.clear();
  batch.all = {};
  Stored* picture = Find(style.paint.picture);
  batch.texels = picture ? float(picture->width) * picture->height / (IsHalved(*picture) ? 4 : 1) : 0;
  return batch;
}

// Whether a pixel covers more than two of the picture's
bool IsSmallOn(float texels, const Vertex& a, const Vertex& b, const Vertex& c) {
  Vec ab = b.position - a.position, ac = c.position - a.position;
  float onScreen = std::abs(ab.x * ac.y - ab.y * ac.x) / (device.pixel * device.pixel);
  float inPicture = std::abs((b.u - a.u) * (c.v - a.v) - (b.v - a.v) * (c.u - a.u)) * texels;
  return inPicture > 2 * onScreen;
}

// The place in a mask's picture: it changes evenly along two of the mask's sides.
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

// Puts the corners down, and returns the call whose triangles may use them.
Batch& Put(const Style& style, std::span<const Vertex> vertices, const Mask* mask) {
  Box box;
  bool isTinted = false;
  std::optional<MaskPicture> place;
  if (mask) place.emplace(*mask);
  for (const Vertex& from : vertices) {
    const Color& color = from.color;
    Vec atMask = place ? place->At(from.position) : Vec();
    device.corners.push_back({from.position.x,
                              from.position.y,
                              from.position.z,
                              from.u,
                              from.v,
                              {ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)},
                              atMask.x,
                              atMask.y,
                              from.rim});
    box.Add(from.position.x, from.position.y);
    isTinted |= color != Color();
  }
  Batch& batch = BatchFor(style, box);
  batch.boxes.push_back(box);
  batch.all.Add(box);
  batch.isTinted |= isTinted;
  return batch;
}

void PutShape(const Style& style, std::span<const Vertex> shape, const Mask* mask) {
  auto first = std::uint32_t(device.corners.size());
  Batch& batch = Put(style, shape, mask);
  for (std::uint32_t i = 2; i < shape.size(); i++)
    batch.triangles.insert(batch.triangles.end(), {first, first + i - 1, first + i});
  if (batch.texels > 0 && !batch.isSmall) batch.isSmall = IsSmallOn(batch.texels, shape[0], shape[1], shape[2]);
}

void DrawMasked(const Paint& paint, std::span<const Vertex> shape, std::span<const Mask> masks) {
  std::vector<Piece> pieces{{{shape.begin(), shape.end()}}};
  const Mask* withPicture = nullptr;
  for (const Mask& mask : masks) {
    bool asksPicture = mask.picture && !withPicture && mask.shape.size() > 2;
    if (asksPicture) withPicture = &mask;
    CutToMask(pieces, mask, asksPicture, device.pixel);
  }
  for (const Piece& piece : pieces) {
    if (piece.asksPicture) PutShape({paint, withPicture->picture, withPicture->isHole}, piece.shape, withPicture);
    else PutShape({paint}, piece.shape, nullptr);
  }
}

void Run(const Batch& batch, size_t first) {
  const Style& style = batch.style;
  int features = style.mask ? HasMask : 0;
  if (style.paint.picture) features |= style.paint.material == Material::Edge ? IsEdge : HasPicture;
  if (features & HasPicture && batch.isSmall) features |= IsSmall;
  if (batch.isTinted || !(features & HasPicture)) features |= HasTint;
  const Color& veil = style.paint.veil;
  if (veil.a > 0) features |= HasVeil;
  if (style.paint.isGrey) features |= IsGrey;
  const Program& program = ProgramFor(features);
  glUseProgram(program.name);
  glUniformMatrix4fv(program.view, 1, GL_FALSE, device.view.m);
  if (features & HasVeil) glUniform4f(program.veil, veil.r, veil.g, veil.b, veil.a);
  if (style.mask) glUniform1f(program.isHole, style.isHole);
  if (style.mask) Bind(1, style.mask, false);
  if (style.paint.picture) Bind(0, style.paint.picture, batch.isSmall);
  glDrawElements(GL_TRIANGLES, GLsizei(batch.triangles.size()), GL_UNSIGNED_INT,
                 reinterpret_cast<const void*>(first * sizeof(std::uint32_t)));
}

}  // namespace

bool Open(Display display, Vec screen, const std::string& title) {
  Close();
  device.display = display;
  device.screen = screen;
  if (display != Display::Window) return true;
  if (OpenWindow(title, screen)) {
    device.state = State::Open;
    device.isSmall = HighestWindow() <= screen.y / 2;
    SetUp();
    return true;
  }
  device.display = Display::None;
  return false;
}

void Close() {
  CloseContext();
  device = {.lastTexture = device.lastTexture};  // whoever still has an old one doesn't get somebody else's
}

void ShowFrame() {
  if (device.display == Display::Window) SwapWindow();
  device.isNewFrame = true;
}

Vec FromWindow(Vec point) {
  if (device.display != Display::Window) return {point.x, device.screen.y - point.y};
  Vec window = WindowSize();
  Rect place = Letterbox(window);
  return {(point.x - place.x) * device.screen.x / place.width,
          (window.y - point.y - place.y) * device.screen.y / place.height};
}

Texture MakeTexture(int width, int height, std::vector<std::uint8_t> pixels, TextureStyle style) {
  Stored stored{std::max(width, 1), std::max(height, 1), style, std::move(pixels)};
  if (!stored.waiting.empty() && stored.waiting.size() != stored.Bytes()) {
    LogError("A texture's pixels don't fit its size");
    stored.waiting.clear();
  }
  device.textures[++device.lastTexture] = std::move(stored);
  return {device.lastTexture};
}

Texture MakeTexture(int width, int height, NextRows next) {
  Texture texture = MakeTexture(width, height);
  Stored& stored = *Find(texture);
  stored.next = std::move(next), stored.isFinal = true;
  return texture;
}

Texture MakeTexture(const Picture& picture, TextureStyle style) {
  std::vector<std::uint8_t> pixels(picture.pixels.size());
  size_t row = size_t(picture.width) * 4;
  for (int y = 0; y < picture.height; y++) {
    const std::uint8_t* from = &picture.pixels[(picture.height - 1 - y) * row];
    std::uint8_t* to = &pixels[y * row];
    for (size_t i = 0; i < row; i += 4) {
      for (size_t part = 0; part < 3; part++) to[i + part] = std::uint8_t((from[i + part] * from[i + 3] + 127) / 255);
      to[i + 3] = from[i + 3];
    }
  }
  style.isAlphaOnly = false;
  return MakeTexture(picture.width, picture.height, std::move(pixels), style);
}

void Update(Texture texture, int x, int y, int width, int height, std::span<const std::uint8_t> pixels) {
  Stored* stored = Find(texture);
  if (!stored || width <= 0 || height <= 0) return;
  size_t row = size_t(width) * stored->Channels();
  if (x < 0 || y < 0 || x + width > stored->width || y + height > stored->height || pixels.size() != row * height ||
      stored->isFinal)
    return LogError("An update doesn't fit its texture");
  if (!stored->name) {
    if (stored->waiting.empty()) stored->waiting.resize(stored->Bytes());
    for (int i = 0; i < height; i++)
      std::copy_n(&pixels[i * row], row, &stored->waiting[(size_t(y + i) * stored->width + x) * stored->Channels()]);
    return;
  }
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, stored->name);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, stored->style.isAlphaOnly ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE,
                  pixels.data());
  stored->hasSmaller = false;  // they show what was there before
}

void Prepare(Texture texture) {
  Stored* stored = device.state == State::Open ? Find(texture) : nullptr;
  if (stored && !stored->name) Upload(*stored);
}

void Free(Texture texture) {
  if (device.isInFrame) device.freed.push_back(texture);
  else Delete(texture);
}

Vec SizeOf(Texture texture) {
  Stored* stored = Find(texture);
  return stored ? Vec(stored->width, stored->height) : Vec();
}

View View::Of(Rect world) {
  Vec centre = world.Centre();
  View view;
  view.m[0] = 2 / world.width, view.m[5] = 2 / world.height, view.m[10] = 0;
  view.m[12] = -centre.x * view.m[0], view.m[13] = -centre.y * view.m[5];
  return view;
}

void Begin(Texture target, const View& view, std::optional<Color> clear) {
  End();
  device.isInFrame = true;
  device.view = view;
  device.clear = clear;
  device.corners.clear();
  device.used = 0;
  const float* m = view.m;
  device.isFlat = m[3] == 0 && m[7] == 0 && m[11] == 0 && m[8] == 0 && m[9] == 0;
  if (!IsOpen()) return;
  device.target = ScreenOr(target);
  Rect place = Place(device.target);
  device.pixel = 2 * std::abs(m[15]) / std::max(std::hypot(m[0] * place.width, m[1] * place.height), 1e-6f);
  // A texture's first row is its upper one, OpenGL draws the lower one first.
  if (device.target)
    for (int column = 0; column < 4; column++) device.view.m[column * 4 + 1] *= -1;
}

void End() {
  if (!device.isInFrame) return;
  device.isInFrame = false;
  if (IsOpen()) {
    ClearTarget(Aim(device.target));
    std::vector<std::uint32_t> triangles;
    for (size_t i = 0; i < device.used; i++)
      triangles.insert(triangles.end(), device.batches[i].triangles.begin(), device.batches[i].triangles.end());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(device.corners.size() * sizeof(Corner)), device.corners.data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * sizeof(std::uint32_t)), triangles.data(),
                 GL_STREAM_DRAW);
    size_t first = 0;
    for (size_t i = 0; i < device.used; i++) {
      Run(device.batches[i], first);
      first += device.batches[i].triangles.size();
    }
    if (Stored* target = Find(device.target)) target->hasSmaller = false;
  }
  for (Texture texture : device.freed) Delete(texture);
  device.freed.clear();
}

int CallsOfFrame() { return int(device.used); }
float PixelSize() { return device.pixel; }

Picture Read(Texture target) {
  End();
  if (!IsOpen()) {
    Vec size = target ? SizeOf(target) : device.screen;
    return {int(size.x), int(size.y)};
  }
  target = ScreenOr(target);
  if (target && !Find(target)) return {};
  Rect place = Aim(target);
  Picture picture(int(place.width), int(place.height));
  glReadPixels(int(place.x), int(place.y), picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE,
               picture.pixels.data());
  size_t row = size_t(picture.width) * 4;
  if (target)
    for (int y = 0; y < picture.height / 2; y++)
      std::swap_ranges(&picture.pixels[y * row], &picture.pixels[y * row] + row,
                       &picture.pixels[(picture.height - 1 - y) * row]);
  for (size_t i = 0; i < picture.pixels.size(); i += 4) {
    std::uint8_t* pixel = &picture.pixels[i];
    int alpha = pixel[3];
    for (int part = 0; alpha > 0 && alpha < 255 && part < 3; part++)
      pixel[part] = std::uint8_t(std::min((pixel[part] * 255 + alpha / 2) / alpha, 255));
  }
  return picture;
}

void Draw(const Paint& paint, std::span<const Vertex> shape, std::span<const Mask> masks) {
  if (device.state != State::Open || shape.size() < 3) return;
  if (!device.isInFrame) return LogError("Something is drawn outside a frame");
  if (masks.empty()) PutShape({paint}, shape, nullptr);
  else DrawMasked(paint, shape, masks);
}

void Draw(const Paint& paint, const Mesh& mesh, std::span<const Mask> masks) {
  const auto& [vertices, triangles] = mesh;
  if (device.state != State::Open || triangles.size() < 3) return;
  if (!device.isInFrame) return LogError("Something is drawn outside a frame");
  if (!masks.empty()) {
    for (size_t i = 0; i + 2 < triangles.size(); i += 3)
      DrawMasked(paint, Shape{vertices[triangles[i]], vertices[triangles[i + 1]], vertices[triangles[i + 2]]}, masks);
    return;
  }
  auto first = std::uint32_t(device.corners.size());
  Batch& batch = Put({paint}, vertices, nullptr);
  for (std::uint32_t corner : triangles) batch.triangles.push_back(first + corner);
  if (batch.texels > 0 && !batch.isSmall)
    batch.isSmall = IsSmallOn(batch.texels, vertices[triangles[0]], vertices[triangles[1]], vertices[triangles[2]]);
}

}  // namespace engine::draw
