#include "engine/run/window.h"

#include <SDL2/SDL.h>

#include "engine/camera.h"
#include "engine/controls.h"
#include "engine/draw/context.h"
#include "engine/draw/gpu.h"
#include "engine/draw/scene.h"
#include "engine/run/frame.h"
#include "engine/sound/device.h"
#include "engine/touch/fingers.h"

namespace engine {

namespace {

std::function<void(bool)> putAside;
std::function<void()> closed;
std::vector<SDL_FingerID> touching;  // in the places of their numbers; 0 is free
bool isAside = false;

void SetAside(bool now) {
  if (std::exchange(isAside, now) == now) return;
  LiftAllFingers();
  inside::RestSoundDevice(now);
  if (putAside) putAside(now);
}

void HandleMouse() {
  int x = 0, y = 0;
  Uint32 buttons = SDL_GetMouseState(&x, &y);
  MoveMouse(draw::FromWindow(Vec(x, y)), buttons & SDL_BUTTON_LMASK, buttons & SDL_BUTTON_RMASK);
}

void HandleTouch(const SDL_TouchFingerEvent& touch) {
  auto place = std::ranges::find(touching, touch.fingerId + 1);
  if (place == touching.end() && touch.type != SDL_FINGERDOWN) return;
  if (place == touching.end()) place = std::ranges::find(touching, 0);
  if (place == touching.end()) place = touching.insert(place, 0);
  int index = int(place - touching.begin());
  Vec window = draw::WindowSize(), point = draw::FromWindow(Vec(touch.x * window.x, touch.y * window.y));
  *place = touch.type == SDL_FINGERUP ? 0 : touch.fingerId + 1;
  if (touch.type == SDL_FINGERDOWN) PressFinger(index, point);
  else if (touch.type == SDL_FINGERMOTION) MoveFinger(index, point);
  else LiftFinger(index);
}

void HandleKey(SDL_Keycode key) {
  if (key == SDLK_BACKSPACE) TextInput::EraseLetter();
  if (key == SDLK_RETURN || key == SDLK_KP_ENTER) TextInput::Finish();
}

// Phones show their keyboard meanwhile.
void AskForLetters() {
  bool isWanted = TextInput::IsWanted();
  if (isWanted == bool(SDL_IsTextInputActive())) return;
  if (isWanted) SDL_StartTextInput();
  else SDL_StopTextInput();
}

bool Handle(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT: return false;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEMOTION: HandleMouse(); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: HandleTouch(event.tfinger); break;
    case SDL_TEXTINPUT: TextInput::Type(event.text.text); break;
    case SDL_KEYDOWN: HandleKey(event.key.keysym.sym); break;
    case SDL_APP_WILLENTERBACKGROUND: SetAside(true); break;
    case SDL_APP_DIDENTERFOREGROUND: SetAside(false); break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) LiftAllFingers();
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) SetAside(true);
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) SetAside(false);
      break;
  }
  return true;
}

bool HandleEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event) || (isAside && SDL_WaitEvent(&event)))
    if (!Handle(event)) return false;
  return true;
}

// Waits until the next frame is due. False: it is late, and there is no time to draw.
bool WaitForFrame() {
  constexpr double frame = 1.0 / 60, near = 0.004, mostBehind = 0.1;
  static double due = 0;
  static int skipped = 0;
  auto now = [] { return double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency()); };
  due += frame;
  double early = due - now();
  if (early > near) SDL_Delay(Uint32(early * 1000));
  if (early < near && (early > -near || early < -mostBehind)) due = now();  // a display of 59.9 Hz sets the pace
  bool isLate = now() - due > frame && skipped < 3;
  skipped = isLate ? skipped + 1 : 0;
  return !isLate;
}

}  // namespace

bool OpenGameWindow(const std::string& title) {
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
  if (!draw::Open(draw::Display::Window, {Screen().width, Screen().height}, title)) return false;
  inside::OpenSoundDevice();
  return true;
}

bool NextFrameInWindow(const std::function<void()>& drawOver) {
  if (!HandleEvents()) {
    if (closed) closed();
    return false;
  }
  bool hasTime = WaitForFrame();
  NextFrameAtOnce();
  AskForLetters();
  if (!hasTime) return true;
  inside::DrawScene();
  if (drawOver) drawOver();
  draw::ShowFrame();
  return true;
}

void WhenPutAside(std::function<void(bool)> listener) { putAside = std::move(listener); }
void WhenClosed(std::function<void()> listener) { closed = std::move(listener); }

std::string DeviceLocale() {
  std::unique_ptr<SDL_Locale, decltype(&SDL_free)> locales(SDL_GetPreferredLocales(), SDL_free);
  if (!locales || !locales->language) return "";
  std::string language = locales->language, country = locales->country ? locales->country : "";
  if (language == "zh") language += country == "TW" || country == "HK" || country == "MO" ? "-Hant" : "-Hans";
  return language + (country.empty() ? "" : "-" + country);
}

}  // namespace engine
