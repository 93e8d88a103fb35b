// 1,000 turned sprites of 64 pixels, drawn as the game draws them and by the shortest code that can do it.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <array>
#include <cmath>

#include "engine/draw/gpu.h"

namespace {

using namespace engine;
using namespace engine::draw;

// The vertex shader in DrawnByHand contains half of kWidth and kHeight as 562.5 and 1218, so these
// numbers must change together.
constexpr int kSprites = 1000, kWidth = 1125, kHeight = 2436, kPage = 1024;

std::vector<std::uint8_t> PagePixels() {
  std::vector<std::uint8_t> pixels(size_t(kPage) * kPage * 4);
  // Every fourth byte is alpha, so the page is opaque. The other bytes grow by one every 64 bytes
  // and start again at 0 after 255, as at byte 16,384.
  for (size_t i = 0; i < pixels.size(); i++) pixels[i] = std::uint8_t(i % 4 == 3 ? 255 : i / 64);
  return pixels;
}

std::array<Vertex, 4> Sprite(int i) {
  // The factors scatter the sprites without random numbers, so every run draws the same: sprite 31
  // lands at 1147 % 1125 = 22 and 2821 % 2436 = 385.
  float angle = float(i), x = float(i * 37 % kWidth), y = float(i * 91 % kHeight);
  Vec right(std::cos(angle) * 32, std::sin(angle) * 32), up(-right.y, right.x), centre(x, y);
  // The page holds 16 x 16 cells of 64 pixels. Sprite 17 takes the second cell of the second row,
  // and sprite 256 starts over at the first.
  float u = float(i % 16) / 16, v = float(i / 16 % 16) / 16, size = 64.f / kPage;
  return {Vertex{centre - right - up, u, v + size}, {centre + right - up, u + size, v + size},
          {centre + right + up, u + size, v}, {centre - right + up, u, v}};
}

void DrawnByTheGame(benchmark::State& state) {
  Texture page = MakeTexture(kPage, kPage, PagePixels());
  for (auto _ : state) {
    Begin({}, View::Of({0, 0, kWidth, kHeight}), Color());
    for (int i = 0; i < kSprites; i++) Draw({page}, Sprite(i));
    End();
    // Waits until the drawing is finished, so that each iteration pays for its own work.
    glFinish();
  }
  Free(page);
}
BENCHMARK(DrawnByTheGame)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime();

GLuint Shader(GLenum kind, const char* text) {
  GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  return shader;
}

void DrawnByHand(benchmark::State& state) {
  Begin({}, View(), Color());  // opens the same target
  End();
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
  // Without this, the default filter would expect smaller mipmap levels, which are never uploaded,
  // and the page would count as incomplete.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  GLint usualArray, usualBuffer;
  glGetIntegerv(GL_VERTEX_ARRAY_BINDING, &usualArray);
  glGetIntegerv(GL_ARRAY_BUFFER_BINDING, &usualBuffer);
  glGenVertexArrays(1, &array);
  glBindVertexArray(array);
  glGenBuffers(1, &buffer);
  glBindBuffer(GL_ARRAY_BUFFER, buffer);
  glEnableVertexAttribArray(0);
  glEnableVertexAttribArray(1);
  // A vertex is four floats, thus 16 bytes: the position at byte 0 and the texture coordinates at
  // byte 8.
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 16, nullptr);
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, 16, reinterpret_cast<void*>(8));

  std::vector<float> corners;
  for (auto _ : state) {
    corners.clear();
    for (int i = 0; i < kSprites; i++) {
      auto sprite = Sprite(i);
      // Two triangles share the diagonal from corner 0 to corner 2, so a frame has 6,000 vertices
      // of four floats.
      for (int corner : {0, 1, 2, 0, 2, 3})
        corners.insert(corners.end(), {sprite[corner].position.x, sprite[corner].position.y, sprite[corner].u,
                                       sprite[corner].v});
    }
    glClearColor(1, 1, 1, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glUseProgram(program);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * 4), corners.data(), GL_STREAM_DRAW);
    glDrawArrays(GL_TRIANGLES, 0, GLsizei(corners.size() / 4));
    glFinish();
  }
  glBindVertexArray(GLuint(usualArray));
  glBindBuffer(GL_ARRAY_BUFFER, GLuint(usualBuffer));
}
BENCHMARK(DrawnByHand)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime();

}  // namespace

BENCHMARK_MAIN();
