#include "engine/run/window.h"

#include <SDL2/SDL.h>

#include "engine/camera.h"
#include "engine/controls.h"
#include "engine/draw/context.h"
#include "engine/draw/device.h"
#include "engine/draw/scene.h"
#include "engine/run/frame.h"
#include "engine/sound/device.h"
#include "engine/touch/fingers.h"

namespace engine {

namespace {

std::function<void(bool)> putAside;
std::vector<SDL_FingerID> touching;  // SDL's id + 1 of each finger, at the finger's index; 0: no finger has this index
bool isAside = false, wasSpacePressed = false, isLate = false;

void SetAside(bool now) {
  if (std::exchange(isAside, now) == now) return;
  LiftAllFingers();
  inside::RestSoundDevice(now);
  if (putAside) putAside(now);
}

// The left mouse button acts as a finger, the right one as two fingers on opposite sides of the screen's centre.
template <class F> void ForFingersOfMouse(Uint32 buttons, Vec inWindow, F f) {
  Vec point = draw::FromWindow(inWindow);
  if (buttons & SDL_BUTTON_LMASK) f(0, point);
  if (buttons & SDL_BUTTON_RMASK) f(1, point), f(2, Screen().Centre() * 2 - point);
}

void LiftFingerAt(int index, Vec point) {
  MoveFinger(index, point);
  LiftFinger(index);
}

// Uses the position and the button of the event: by now the mouse may be elsewhere, and the button released.
void HandleButton(const SDL_MouseButtonEvent& click) {
  ForFingersOfMouse(SDL_BUTTON(click.button), {click.x, click.y},
                    click.type == SDL_MOUSEBUTTONDOWN ? PressFinger : LiftFingerAt);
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
  else LiftFingerAt(index, point);
}

void HandleKey(const SDL_KeyboardEvent& press) {
  SDL_Keycode key = press.keysym.sym;
  if (key == SDLK_SPACE && !press.repeat && !TextInput::IsWanted()) wasSpacePressed = true;
  if (key == SDLK_BACKSPACE) TextInput::EraseLetter();
  if (key == SDLK_RETURN || key == SDLK_KP_ENTER) TextInput::Finish();
}

// Lets SDL accept text while a text field has the focus. Phones show their keyboard only then.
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
    case SDL_MOUSEBUTTONUP: HandleButton(event.button); break;
    case SDL_MOUSEMOTION: ForFingersOfMouse(event.motion.state, {event.motion.x, event.motion.y}, MoveFinger); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: HandleTouch(event.tfinger); break;
    case SDL_TEXTINPUT: TextInput::Type(event.text.text); break;
    case SDL_KEYDOWN: HandleKey(event.key); break;
    case SDL_APP_WILLENTERBACKGROUND: SetAside(true); break;
    case SDL_APP_DIDENTERFOREGROUND: SetAside(false); break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_EXPOSED) draw::ShowFrameAgain();
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) LiftAllFingers();
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) SetAside(true);
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) SetAside(false);
      break;
  }
  return true;
}

bool IsPressOrLift(const SDL_Event& event) {
  return event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP || event.type == SDL_FINGERDOWN ||
         event.type == SDL_FINGERUP;
}

// Handles at most one press or lift per frame; all events after it wait for the next frame. So code that checks the
// fingers once per frame, such as brushes, colliders and Until, misses no press or lift.
bool HandleEvents() {
  wasSpacePressed = false;
  SDL_Event event;
  while (SDL_PollEvent(&event) || (isAside && SDL_WaitEvent(&event))) {
    if (!Handle(event)) return false;
    if (IsPressOrLift(event) && !isAside) break;
  }
  return true;
}

// Waits until the next frame is due. If the game is more than a frame late, sets isLate, and the frame isn't drawn;
// this happens at most three times in a row. A small delay also postpones all later frames, which adapts the game to
// displays with 59.9 or 60.1 Hz. After a gap of more than 0.1 s, the game doesn't catch up.
void WaitForFrame() {
  constexpr double frame = 1.0 / 60, mostEarly = 0.001, mostLate = 0.004, mostBehind = 0.1;
  static double due = 0;
  static int skipped = 0;
  auto now = [] { return double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency()); };
  due += frame;
  const double early = due - now();
  if (early > mostEarly) SDL_Delay(Uint32(early * 1000));
  else if (early > -mostLate || early < -mostBehind) due = now();
  isLate = now() - due > frame && skipped < 3;
  skipped = isLate ? skipped + 1 : 0;
}

}  // namespace

bool OpenGameWindow(const std::string& title) {
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that activates the window also counts as a touch
  SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
  if (!draw::Open(draw::Display::Window, {Screen().width, Screen().height}, title)) return false;
  inside::OpenSoundDevice();
  return true;
}

bool NextFrameInWindow(const std::function<void()>& drawOver) {
  if (!HandleEvents()) return false;
  WaitForFrame();
  NextFrameAtOnce();
  AskForLetters();
  if (isLate) return true;
  inside::DrawScene();
  if (drawOver) drawOver();
  draw::ShowFrame();
  return true;
}

bool IsLate() { return isLate; }
bool WasSpacePressed() { return wasSpacePressed; }

void WhenPutAside(std::function<void(bool)> listener) { putAside = std::move(listener); }

std::string DeviceLocale() {
  std::unique_ptr<SDL_Locale, decltype([](SDL_Locale* all) { SDL_free(all); })> locales(SDL_GetPreferredLocales());
  if (!locales || !locales->language) return "";
  std::string language = locales->language, country = locales->country ? locales->country : "";
  if (language == "zh") language += country == "TW" || country == "HK" || country == "MO" ? "-Hant" : "-Hans";
  return language + (country.empty() ? "" : "-" + country);
}

}  // namespace engine
