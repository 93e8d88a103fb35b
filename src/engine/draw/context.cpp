#include "engine/draw/context.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <SDL2/SDL.h>

namespace engine::draw {

namespace {

bool isVideoOn = false;
SDL_Window* window = nullptr;
SDL_GLContext inWindow = nullptr;
EGLDisplay display = EGL_NO_DISPLAY;
EGLContext hidden = EGL_NO_CONTEXT;

}  // namespace

bool OpenWindow(const std::string& title, Vec screen) {
  isVideoOn = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_Rect desktop{0, 0, int(screen.x), int(screen.y)};
  SDL_GetDisplayUsableBounds(0, &desktop);
  float scale = std::min({1.f, desktop.w * 0.9f / screen.x, desktop.h * 0.9f / screen.y});
  // Without a display SDL may choose its invisible "offscreen" driver. Only accept that if SDL_VIDEODRIVER is set.
  bool isSeen = isVideoOn && (SDL_getenv("SDL_VIDEODRIVER") || SDL_GetCurrentVideoDriver() != std::string("offscreen"));
  if (isSeen)
    window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(screen.x * scale),
                         int(screen.y * scale), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (window) inWindow = SDL_GL_CreateContext(window);
  if (!inWindow) {
    LogWarning(std::string("Can't open a window: ") + SDL_GetError());
    CloseContext();
    return false;
  }
  SDL_GL_SetSwapInterval(1);
  return true;
}

bool OpenHidden() {
  // The EGL display is never closed: opening it again would load the driver again, which is slow.
  if (display == EGL_NO_DISPLAY)
    display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
  const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, 0, EGL_NONE};
  const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
  EGLConfig config = nullptr;
  EGLint count = 0;
  if (eglInitialize(display, nullptr, nullptr) && eglBindAPI(EGL_OPENGL_ES_API) &&
      eglChooseConfig(display, wanted, &config, 1, &count) && count == 1)
    hidden = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
  if (hidden != EGL_NO_CONTEXT && eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, hidden)) return true;
  LogWarning("OpenGL ES 3 isn't available: pictures stay blank");
  CloseContext();
  return false;
}

void CloseContext() {
  if (inWindow) SDL_GL_DeleteContext(inWindow);
  if (window) SDL_DestroyWindow(window);
  if (isVideoOn) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  if (hidden != EGL_NO_CONTEXT) {
    eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(display, hidden);
  }
  isVideoOn = false, inWindow = nullptr, window = nullptr, hidden = EGL_NO_CONTEXT;
}

void SwapWindow() { SDL_GL_SwapWindow(window); }

Vec WindowPixels() {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(window, &width, &height);
  return {width, height};
}

float HighestWindow() {
  SDL_DisplayMode display{};
  SDL_GetDesktopDisplayMode(std::max(SDL_GetWindowDisplayIndex(window), 0), &display);
  return float(display.h) * WindowPixels().y / WindowSize().y;
}

Vec WindowSize() {
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  return {width, height};
}

}  // namespace engine::draw
