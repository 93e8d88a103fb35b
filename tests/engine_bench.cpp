// Benchmarks of the engine's performance targets, and of the same work done without the engine. The last lines compare
// the results with the targets.
#include <GLES3/gl3.h>
#include <SDL.h>
#include <benchmark/benchmark.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#if __has_include(<tweeny/tweeny.h>)  // from the Debian package libtweeny-dev
#include <tweeny/tweeny.h>
#define HAS_TWEENY
#endif

#include "content/build.h"
#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/draw/gpu.h"
#include "engine/log.h"
#include "engine/objects/object.h"
#include "engine/run/frame.h"
#include "engine/run/window.h"
#include "engine/store/files.h"
#include "engine/store/prefs.h"
#include "engine/touch/fingers.h"
#include "game/start.h"

namespace {

using namespace engine;
using namespace engine::draw;

// ---- The first frame in a window. Each try runs in its own process, and the lowest CPU time is reported: other
// programs only add to it.

template <class F> void ShowInWindow(benchmark::State& state, F show) {
  constexpr int tries = 20;
  auto seconds = [](timeval time) { return double(time.tv_sec) + double(time.tv_usec) / 1e6; };
  for (auto _ : state) {
    double least = INFINITY;
    for (int i = 0; i < tries; i++) {
      // Each child begins with a copy of what this process has set up, so these benchmarks must
      // stay registered ahead of those that draw or make nodes in the process itself.
      pid_t child = fork();
      if (child == 0) {
        // A child that hangs is killed after 20 seconds, which the parent sees as a failed try.
        alarm(20);
        // Leaves without running exit handlers or flushing output buffers copied from the parent,
        // whose text could otherwise be printed twice.
        _exit(show() ? 0 : 1);
      }
      int result = 1;
      rusage used{};
      // Fills used with the CPU time of this child only, not with the sum over all tries.
      wait4(child, &result, 0, &used);
      if (result != 0) return state.SkipWithError("there is no display: xvfb-run gives one");
      least = std::min(least, seconds(used.ru_utime) + seconds(used.ru_stime));
    }
    state.SetIterationTime(least);
  }
}

void FirstFrameOfBareWindow(benchmark::State& state) {
  ShowInWindow(state, [] {
    if (SDL_Init(SDL_INIT_VIDEO) != 0) return false;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 450, 974, SDL_WINDOW_OPENGL);
    if (!window || !SDL_GL_CreateContext(window)) return false;
    glClear(GL_COLOR_BUFFER_BIT);
    SDL_GL_SwapWindow(window);
    glFinish();
    return true;
  });
}
// One iteration already makes all the tries. The time comes from SetIterationTime, since the
// measured work happens in other processes.
BENCHMARK(FirstFrameOfBareWindow)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

void FirstFrameOfGame(benchmark::State& state) {
  ShowInWindow(state, [] {
    inside::OpenPackage("resources");
    if (!OpenGameWindow("Calmo")) return false;
    GameLauncher::Instance();
    NextFrameInWindow();
    glFinish();
    return true;
  });
}
BENCHMARK(FirstFrameOfGame)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// ---- Frames without rendering

void MoveAThousandThings(benchmark::State& state) {
  Node world = Scene().Create("World");
  // The moves go back and forth without end, so every frame has 1,000 of them to update, however
  // many iterations are run.
  for (int i = 0; i < 1000; i++) world.Create("Thing").MoveTo({3, 4}, 2s).ThereAndBack(Looping);
  for (auto _ : state) NextFrameOfGame();
  world.Destroy();
  // Lets the destroyed nodes go now, so that they don't burden the next benchmark.
  NextFrameOfGame();
}
BENCHMARK(MoveAThousandThings)->Unit(benchmark::kMicrosecond);

#ifdef HAS_TWEENY
void MoveAThousandByTweeny(benchmark::State& state) {
  struct Thing {
    float x, y;
  };
  // Has its full size from the start, because the callbacks below keep references to its elements,
  // which growing would invalidate.
  std::vector<Thing> nodes(1000);
  std::vector<tweeny::tween<float, float>> moves;
  for (Thing& node : nodes)
    moves.push_back(tweeny::from(0.f, 0.f)
                        .to(3.f, 4.f)
                        .during(120)
                        .via(tweeny::easing::quadraticOut)
                        .onStep([&node](tweeny::tween<float, float>& move, float x, float y) {
                          node = {x, y};
                          // Turns round at either end, so the move never comes to rest. Its 120
                          // steps are 2 seconds at 60 frames a second, the time that
                          // MoveAThousandThings uses.
                          if (move.progress() >= 1) move.backward();
                          if (move.progress() <= 0) move.forward();
                          // Keeps the callback; tweeny drops one that returns true.
                          return false;
                        }));
  for (auto _ : state)
    for (auto& move : moves) move.step(1);
}
BENCHMARK(MoveAThousandByTweeny)->Unit(benchmark::kMicrosecond);
#endif

struct Toy : Component {
  void HandleFingerUpdate(const Finger& finger) override { object.SetPosition(finger.WorldPoint()); }
};

void FrameOfUsualLevel(benchmark::State& state) {
  Node level = Scene().Create("Level");
  for (int i = 0; i < 30; i++) {
    Node node = level.Create("Thing");
    // Integer division makes five columns and six rows: thing 7 stands at 2, 1. Only the first ten
    // things get colliders, and the first five of these also turn.
    node.SetPosition({i % 5, i / 5});
    if (i < 10) node.Add<BoxCollider>()->SetSize({1, 1});
    if (i < 5) node.RotateTo({.z = 20}, 1s).ThereAndBack(Looping);
  }
  level.Child(20).Add<Toy>()->EnableTouchInput();
  NextFrameOfGame();
  PressFinger(0, {500, 500});
  float way = 0;
  for (auto _ : state) {
    // The finger swings between x = 200 and 800 and moves in every frame, so the toy always has a
    // new position to follow.
    MoveFinger(0, {500 + 300 * std::sin(way += 0.05f), 500});
    NextFrameOfGame();
  }
  LiftFinger(0);
  level.Destroy();
  NextFrameOfGame();
}
BENCHMARK(FrameOfUsualLevel)->Unit(benchmark::kMicrosecond);

void MakeAndFreeAHundredThings(benchmark::State& state) {
  namespace fs = std::filesystem;
  // The process number keeps two runs at the same time out of each other's folder.
  fs::path folder = fs::temp_directory_path() / ("calmo-bench-" + std::to_string(getpid()));
  fs::create_directories(folder / "sources");
  std::ofstream svg(folder / "sources/Hundred.svg");
  svg << R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1125 2436">)";
  for (int i = 0; i < 100; i++)
    svg << "<g id=\"Thing" << i << "\"><circle cx=\"" << i * 10 << "\" cy=\"" << i * 20 << "\" r=\"30\"/></g>";
  svg << "</svg>";
  // Writes out what is still buffered, since Build reads the file while svg is in scope. The
  // stream for the JSON file is a temporary, which closes at the end of its own statement.
  svg.close();
  std::ofstream(folder / "sources/Hundred.json") << R"({ "Thing1, Thing2, Thing3": { "BoxCollider": {} } })";
  std::ostringstream told;
  content::Build(folder / "package", {folder / "sources"}, told);
  inside::OpenPackage(folder / "package");
  for (auto _ : state) {
    Node scene = Scene().CreateFrom("Hundred");
    if (scene.ChildCount() != 100) return state.SkipWithError("it isn't made");
    scene.Destroy();
    // No frame runs in this loop, so the nodes are freed here, and freeing them is part of the
    // measured time.
    inside::FreeDestroyed();
  }
  fs::remove_all(folder);
}
BENCHMARK(MakeAndFreeAHundredThings)->Unit(benchmark::kMicrosecond);

// ---- 1,000 rotated sprites of 64 pixels, drawn by the engine and by the shortest OpenGL code for the same result

constexpr int kSprites = 1000, kWidth = 1125, kHeight = 2436, kPage = 1024;

std::vector<std::uint8_t> PagePixels() {
  std::vector<std::uint8_t> pixels(size_t(kPage) * kPage * 4);
  for (size_t i = 0; i < pixels.size(); i++) pixels[i] = std::uint8_t(i % 4 == 3 ? 255 : i / 64);
  return pixels;
}

std::array<Vertex, 4> Sprite(int i) {
  float angle = float(i), x = float(i * 37 % kWidth), y = float(i * 91 % kHeight);
  // The vectors right and up are half the sides, so 32 units each way give 64. Turning right by 90
  // degrees gives up, which keeps the sprite square at every angle.
  Vec right(std::cos(angle) * 32, std::sin(angle) * 32), up(-right.y, right.x), centre(x, y);
  float u = float(i % 16) / 16, v = float(i / 16 % 16) / 16, size = 64.f / kPage;
  return {Vertex{centre - right - up, u, v + size},
          {centre + right - up, u + size, v + size},
          {centre + right + up, u + size, v},
          {centre - right + up, u, v}};
}

void DrawnByTheGame(benchmark::State& state) {
  Texture page = MakeTexture(kPage, kPage, PagePixels());
  for (auto _ : state) {
    Begin({}, View::Of({0, 0, kWidth, kHeight}), Color());
    for (int i = 0; i < kSprites; i++) Draw({page}, Sprite(i));
    End();
    glFinish();
  }
  Free(page);
}
// Counts the CPU time of all threads in the process, so that work a graphics driver does in
// threads of its own is included.
BENCHMARK(DrawnByTheGame)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime();

GLuint Shader(GLenum kind, const char* text) {
  GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  return shader;
}

void DrawnByHand(benchmark::State& state) {
  Begin({}, View(), Color());  // opens the same render target
  End();
  // The vertex shader maps 0 to 1125 and 0 to 2436 onto -1 to 1 and so replaces the view: x = 1125
  // gives 1125 / 562.5 - 1 = 1.
  GLuint program = glCreateProgram();
  glAttachShader(program, Shader(GL_VERTEX_SHADER, R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
out vec2 at;
void main() { at = uv; gl_Position = vec4(position / vec2(562.5, 1218.0) - 1.0, 0.0, 1.0); })"));
  glAttachShader(program, Shader(GL_FRAGMENT_SHADER, R"(#version 300 es
precision mediump float;
uniform sampler2D page;
in vec2 at;
out vec4 result;
void main() { result = texture(page, at); })"));
  glLinkProgram(program);

  GLuint page, array, buffer;
  glGenTextures(1, &page);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, page);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, kPage, kPage, 0, GL_RGBA, GL_UNSIGNED_BYTE, PagePixels().data());
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  GLint usualArray, usualBuffer;
  // Remembers what was bound before this function binds its own objects. Both bindings are put
  // back at the end, so that later drawing finds them unchanged.
  glGetIntegerv(GL_VERTEX_ARRAY_BINDING, &usualArray);
  glGetIntegerv(GL_ARRAY_BUFFER_BINDING, &usualBuffer);
  glGenVertexArrays(1, &array);
  glBindVertexArray(array);
  glGenBuffers(1, &buffer);
  glBindBuffer(GL_ARRAY_BUFFER, buffer);
  glEnableVertexAttribArray(0);
  glEnableVertexAttribArray(1);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 16, nullptr);
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, 16, reinterpret_cast<void*>(8));

  std::vector<float> corners;
  for (auto _ : state) {
    corners.clear();
    for (int i = 0; i < kSprites; i++) {
      auto sprite = Sprite(i);
      for (int corner : {0, 1, 2, 0, 2, 3})
        corners.insert(corners.end(),
                       {sprite[corner].position.x, sprite[corner].position.y, sprite[corner].u, sprite[corner].v});
    }
    glClearColor(1, 1, 1, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glUseProgram(program);
    // 1,000 sprites of 6 corners with 4 floats each are 96,000 bytes a frame. Dividing the number
    // of floats by 4 gives the 6,000 vertices to draw.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * 4), corners.data(), GL_STREAM_DRAW);
    glDrawArrays(GL_TRIANGLES, 0, GLsizei(corners.size() / 4));
    glFinish();
  }
  glBindVertexArray(GLuint(usualArray));
  glBindBuffer(GL_ARRAY_BUFFER, GLuint(usualBuffer));
}
BENCHMARK(DrawnByHand)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime();

// ---- Saving as the game does it: a number each time, and sometimes a long text

void SetAndSave(benchmark::State& state) {
  Preferences prefs(DataFolder().PathOf("measured"));
  std::string story(50'000, 'x');
  int count = 0;
  for (auto _ : state) {
    prefs.SetInt("count", ++count);
    // The number at the end makes each text differ from the last one. With the iterations fixed at
    // 1,000, this happens ten times.
    if (count % 100 == 0) prefs.SetText("story", story + std::to_string(count));
    prefs.Save();
  }
}
BENCHMARK(SetAndSave)->Unit(benchmark::kMicrosecond)->Iterations(1000);

// ---- Results, compared with the targets

struct Promises : benchmark::ConsoleReporter {
  std::map<std::string, double> seconds;
  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      bool isManual = run.run_name.time_type == "manual_time";
      // The library reports time set by hand as real time, so the CPU time would be the wrong one
      // for the window benchmarks.
      double time = isManual ? run.GetAdjustedRealTime() : run.GetAdjustedCPUTime();
      // Times come in the unit of the run, so dividing by its multiplier gives seconds: 50 us /
      // 1e6 = 0.00005. A run with an error is left out, and Of() then gives NAN.
      if (!run.error_occurred) seconds[run.run_name.function_name] = time / GetTimeUnitMultiplier(run.time_unit);
    }
    ConsoleReporter::ReportRuns(runs);
  }
  void Tell(const char* what, double is, double most) const {
    // NAN passes through subtractions and divisions, so a comparison isn't printed when one of its
    // benchmarks failed, was filtered out or wasn't built.
    if (std::isfinite(is)) std::printf("%-58s %8.3g  (at most %g)\n", what, is, most);
  }
  double Of(const char* name) const { return seconds.contains(name) ? seconds.at(name) : NAN; }
};

}  // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  // The 0 keeps a driver that is already set in the environment.
  setenv("SDL_AUDIODRIVER", "dummy", 0);  // there may be no sound card
  std::string player = std::filesystem::temp_directory_path() / "calmo-bench-XXXXXX";
  // Replaces the six X in place and creates the folder. It serves as the data folder, so the
  // values saved by SetAndSave stay out of the usual one.
  if (!mkdtemp(player.data())) return 1;
  UseDataFolder(player);
  ListenToLog([](LogLevel level, const std::string&) { return level == LogLevel::Error; });
  Promises all;
  benchmark::RunSpecifiedBenchmarks(&all);
  std::filesystem::remove_all(player);

  std::puts("");
  // Both are the lowest CPU times of their tries, in seconds. The difference is what the game
  // needs beyond opening a window.
  double later = all.Of("FirstFrameOfGame") - all.Of("FirstFrameOfBareWindow");
  all.Tell("First frame after that of a bare window, ms", later * 1e3, 50);
  all.Tell("Frame with 1,000 moving things, us", all.Of("MoveAThousandThings") * 1e6, 50);
  all.Tell("The same, times what tweeny takes", all.Of("MoveAThousandThings") / all.Of("MoveAThousandByTweeny"), 1);
  all.Tell("Frame of a usual level, us", all.Of("FrameOfUsualLevel") * 1e6, 50);
  all.Tell("Scene of 100 things made and freed, us", all.Of("MakeAndFreeAHundredThings") * 1e6, 200);
  all.Tell("A value set and saved, us", all.Of("SetAndSave") * 1e6, 200);
  all.Tell("1,000 sprites drawn, times what the shortest code takes", all.Of("DrawnByTheGame") / all.Of("DrawnByHand"),
           1.1);
}
