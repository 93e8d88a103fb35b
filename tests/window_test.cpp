// Window events: however many arrive between two frames, none is lost.
#include "engine/run/window.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "engine/assets/package.h"
#include "engine/draw/context.h"
#include "engine/store/files.h"
#include "stock/foundation/scene_components.h"

namespace {

using List = std::vector<std::string>;

enum class Device { Mouse, Touch };
enum class Act { Press, Move, Lift };

// `place` is in tenths of the window, from its lower left corner.
void Push(Device device, Act act, Vec place, Uint8 button = SDL_BUTTON_LEFT) {
  SDL_Event event;
  // SDL measures from the top, hence 1 - y. In a window of 300 by 600 the place {2, 5} becomes the
  // fractions 0.2 and 0.5 for a touch, or the pixel 60, 300 for the mouse.
  Vec fraction(place.x / 10, 1 - place.y / 10), window = draw::WindowSize();
  int x = int(fraction.x * window.x), y = int(fraction.y * window.y);
  bool isPress = act == Act::Press;
  if (device == Device::Touch) {
    Uint32 type = isPress ? SDL_FINGERDOWN : act == Act::Move ? SDL_FINGERMOTION : SDL_FINGERUP;
    // Press, moves and lift carry the same id, which makes them one finger.
    event.tfinger = {.type = type, .fingerId = 7, .x = fraction.x, .y = fraction.y};
  } else if (act == Act::Move) {
    event.motion = {.type = SDL_MOUSEMOTION, .state = Uint32(SDL_BUTTON(button)), .x = x, .y = y};
  } else {
    event.button = {.type = isPress ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP, .button = button, .x = x, .y = y};
  }
  SDL_PushEvent(&event);
}

// The result is in the tenths that Push takes, so a stroke can aim at a widget.
Vec PlaceOf(Node widget) {
  Vec point = CameraNamed("UICamera")->ToScreen(widget.Position());
  return Vec(point.x / Screen().width, point.y / Screen().height) * 10;
}

std::string Across(const Finger& finger) {
  // Rounding to whole tenths gives one digit per finger inside the window, so "91" means two
  // fingers, at 9 and at 1.
  return std::to_string(std::lround(finger.position.x / Screen().width * 10));
}

// Records the touch events that a level gets, and the finger positions that it finds in each frame
struct Witness : Component {
  List told, seen;
  Witness() { EnableTouchInput(); }
  void HandleFingerDown(const Finger& finger) override { told.push_back("down " + Across(finger)); }
  void HandleFingerUp(const Finger& finger) override {
    told.push_back((finger.isTap ? "tap " : "up ") + Across(finger));
  }
  void EveryFrame(Seconds) override {
    std::string places;
    for (const Finger& finger : Fingers()) places += Across(finger);
    // Frames without a finger are left out, so the expected lists don't depend on how many idle
    // frames run.
    if (!places.empty()) seen.push_back(places);
  }
};

class Window : public testing::TestWithParam<Device> {
 protected:
  static void SetUpTestSuite() {
    // SDL reads both variables when it starts video and sound, so they must be set before the
    // window opens. With them the tests need neither a display nor a sound device.
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("SDL_AUDIODRIVER", "dummy", true);
    inside::OpenPackage("resources");
    SetScreen(300, 600);
    ASSERT_TRUE(OpenGameWindow("Calmo"));
  }
  Window() { Frames(2); }
  ~Window() override { witness.Destroy(); }

  static void Frames(int count) {
    while (count-- > 0) NextFrameInWindow();
  }
  // All events are queued before any frame runs. The last place is only lifted at, never moved to:
  // {3, 5, 7} presses at 3, moves to 5 and lifts at 7. A single place is both pressed and lifted.
  void Stroke(std::vector<Vec> places) const {
    Push(GetParam(), Act::Press, places.front());
    for (size_t i = 1; i + 1 < places.size(); i++) Push(GetParam(), Act::Move, places[i]);
    Push(GetParam(), Act::Lift, places.back());
  }

  Ref<Witness> witness = Scene().Create("Level").Add<Witness>();
};

}  // namespace

TEST_P(Window, LevelsGetEveryPressInOrder) {
  Stroke({{2, 5}});
  Stroke({{8, 5}});
  Stroke({{3, 5}, {5, 5}, {7, 5}});
  Frames(10);
  EXPECT_EQ(witness->told, (List{"down 2", "tap 2", "down 8", "tap 8", "down 3", "up 7"}));
  // Each press and each lift gets a frame of its own, so three strokes fill six of the ten frames.
  // The move to 5 shares a frame with other events and is never seen.
  EXPECT_EQ(witness->seen, (List{"2", "2", "8", "8", "3", "7"}));
}

TEST_P(Window, ButtonsGetEveryPressInOrder) {
  Node screen = Scene().CreateFrom("Widgets"), gear = screen.Child("Gear"), play = screen.Child("Play");
  List clicked;
  for (Node button : {gear, play})
    button.Get<Button>()->OnClick({witness.operator->(), [&clicked, button] { clicked.push_back(button.Name()); }});
  Frames(2);
  Stroke({PlaceOf(play), PlaceOf(gear)});  // pressed on one button and released on the other: neither is clicked
  Stroke({PlaceOf(play)});
  Stroke({PlaceOf(gear)});
  Frames(10);
  EXPECT_EQ(clicked, (List{"Play", "Gear"}));
  screen.Destroy();
}
INSTANTIATE_TEST_SUITE_P(, Window, testing::Values(Device::Mouse, Device::Touch));

TEST_F(Window, RightMouseButtonSimulatesTwoFingers) {
  // Push is called directly, as Stroke asks for the parameter, which only tests made with TEST_P
  // have. The second finger mirrors the first across the middle: 9 gives 1, and 6 gives 4.
  Push(Device::Mouse, Act::Press, {9, 5}, SDL_BUTTON_RIGHT);
  Push(Device::Mouse, Act::Lift, {6, 5}, SDL_BUTTON_RIGHT);
  Frames(5);
  EXPECT_EQ(witness->seen, (List{"91", "64"}));
}

TEST_F(Window, TheSpaceKeyTakesOneScreenshot) {
  std::string folder = testing::TempDir() + "calmo-shots-XXXXXX";
  // mkdtemp writes the real name over the six X, in the string itself, so folder can be used later
  // to remove what was created.
  UseDataFolder(mkdtemp(folder.data()));
  witness.Add<screenshot>();
  // Only the second of these counts: the first is another key, and the third is the repeat that a
  // held key sends.
  for (SDL_KeyboardEvent key : {SDL_KeyboardEvent{.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_a}},
                                {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_SPACE}},
                                {.type = SDL_KEYDOWN, .repeat = 1, .keysym = {.sym = SDLK_SPACE}}}) {
    SDL_Event event{.key = key};
    SDL_PushEvent(&event);
    Frames(3);
  }
  List files = DataFolder().List("");
  // The folder is removed before the checks, because a failed ASSERT leaves the test at once.
  std::filesystem::remove_all(folder);
  ASSERT_EQ(files.size(), 1u);
  EXPECT_TRUE(files[0].starts_with("shot_"));
}

// ---- Rendering

struct WindowContent : Window {
  WindowContent() {
    MainCamera()->SetBackground({0, 1, 0});
    Draw();
  }
  static void Draw() { Frames(4); }  // four frames, because a slow machine skips up to three
  static std::array<std::uint8_t, 3> ColorAt(Vec fraction) {
    Vec pixel = draw::WindowPixels();
    std::array<std::uint8_t, 4> color{};
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    // Reads one pixel of the window itself, measured from the lower left corner. The four bytes
    // include alpha, which is dropped.
    glReadPixels(int(pixel.x * fraction.x), int(pixel.y * fraction.y), 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, color.data());
    return {color[0], color[1], color[2]};
  }
  // Paints the window blue without telling the engine. As long as the blue stays, nothing has been
  // drawn anew.
  static void Lose() {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glClearColor(0, 0, 1, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  static void Tell(SDL_WindowEventID what) {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = Uint8(what)}};
    SDL_PushEvent(&event);
  }

  const std::array<std::uint8_t, 3> green{0, 255, 0}, blue{0, 0, 255};
};

TEST_F(WindowContent, IsRedrawnOnlyWhenChangedOrLost) {
  EXPECT_EQ(ColorAt({0.5, 0.5}), green);
  Lose();
  Draw();
  EXPECT_EQ(ColorAt({0.5, 0.5}), blue);
  Tell(SDL_WINDOWEVENT_EXPOSED);
  Draw();
  EXPECT_EQ(ColorAt({0.5, 0.5}), green);
  // The window was green just before, so blue can now come only from drawing the new background.
  MainCamera()->SetBackground({0, 0, 1});
  Draw();
  EXPECT_EQ(ColorAt({0.5, 0.5}), blue);
}
