#include "engine/draw/device.h"

#include <GLES3/gl3.h>

#include <array>
#include <memory>
#ifdef __GLIBC__
#include <malloc.h>
#include <sys/mman.h>
#endif

#include "engine/draw/context.h"
#include "engine/draw/figures.h"
#include "engine/draw/frame.h"
#include "engine/draw/programs.h"
#include "engine/draw/textures.h"

namespace engine::draw {

namespace {

bool IsSoftware() {
  std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "SwiftShader"},
                             [&](const char* known) { return name.find(known) != name.npos; });
}

// Uses huge pages, and keeps freed memory for later allocations. Otherwise Linux would map memory page by page when it
// is first written, which took most of the time of decoding images and of rendering without a GPU.
void KeepMemory() {
#if defined(__GLIBC__) && !__has_feature(address_sanitizer)
  constexpr size_t page = 2 << 20, size = 24 << 20;
  mallopt(M_TRIM_THRESHOLD, 128 << 20);
  // Normally glibc raises this threshold itself, but not after M_TRIM_THRESHOLD has been set. 32 MB is the maximum.
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  std::array<void*, 4> blocks;
  std::ranges::generate(blocks, [] { return std::malloc(size); });
  for (void* start : blocks)
    if (size_t room = size; std::align(page, page, start, room)) madvise(start, room / page * page, MADV_HUGEPAGE);
  std::ranges::for_each(blocks, std::free);
#endif
}

void SetUp() {
  device.state = Device::State::Open;
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  BlendAsUsual();
}

// Returns the area of the window that shows the screen. Bars of less than 1 % are left out, as they only come from
// rounding the window's size to whole pixels.
Rect Letterbox(Vec window) {
  Vec size = device.screen * std::min(window.x / device.screen.x, window.y / device.screen.y);
  if (size.x > window.x * 0.99f) size.x = window.x;
  if (size.y > window.y * 0.99f) size.y = window.y;
  return Rect::Around(window * 0.5f, size);
}

}  // namespace

bool Open(Display display, Vec screen, const std::string& title) {
  Close();
  KeepMemory();
  device.display = display;
  device.screen = screen;
  if (display != Display::Window) return true;
  if (!OpenWindow(title, screen)) return device.display = Display::None, false;
  SetUp();
  device.isSmall = HighestWindow() <= screen.y / 2;
  device.hasNoGpu = IsSoftware();
  return true;
}

bool OpenIfHidden() {
  if (device.state == Device::State::Closed) {
    if (device.display == Display::Hidden && OpenHidden()) SetUp();
    else device.state = Device::State::Blank;
  }
  return device.IsOpen();
}

void Close() {
  ForgetFrame();
  ForgetMeshes();
  ForgetPrograms();
  ForgetTextures();
  CloseContext();
  device = {};
}

void ShowFrame() {
  if (device.display != Display::Window) return;
  const Texture picture = ScreenOr({});
  const std::tuple now(picture, ChangesOf(picture), WindowPixels());
  if (device.shown == now) return;
  device.shown = now;
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  SetClearColor({0.16f, 0.12f, 0.17f});  // colour of the bars beside the screen
  glClear(GL_COLOR_BUFFER_BIT);
  const Rect place = Letterbox(WindowPixels());
  const Vec size = SizeOf(picture);
  glViewport(int(place.x), int(place.y), int(size.x), int(size.y));
  Copy(picture);
  SwapWindow();
}

void ShowFrameAgain() { device.shown.reset(); }

Vec FromWindow(Vec point) {
  if (device.display != Display::Window) return {point.x, device.screen.y - point.y};
  Vec window = WindowSize();
  Rect place = Letterbox(window);
  return {(point.x - place.x) * device.screen.x / place.width,
          (window.y - point.y - place.y) * device.screen.y / place.height};
}

// ---- Render targets

// The screen is rendered to a texture even in a window, so that unchanged regions can be kept.
Texture ScreenOr(Texture target) {
  if (target) return target;
  const Rect place = device.display == Display::Window ? Letterbox(WindowPixels()) : Rect::Around({}, device.screen);
  const int width = std::max(int(place.width), 1), height = std::max(int(place.height), 1);
  if (SizeOf(device.picture) != Vec(width, height))
    Free(std::exchange(device.picture, MakeTexture(width, height, {}, {.isSmooth = false})));
  return device.picture;
}

void SetClearColor(Color color) { glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a); }

Picture Read(Texture target) {
  End();
  if (!OpenIfHidden()) {
    Vec size = target ? SizeOf(target) : device.screen;
    return {int(size.x), int(size.y)};
  }
  target = ScreenOr(target);
  const unsigned framebuffer = FramebufferOf(target);
  if (!framebuffer) return {};
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  const Vec size = SizeOf(target);
  Picture picture(int(size.x), int(size.y));
  glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  size_t row = size_t(picture.width) * 4;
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

}  // namespace engine::draw
