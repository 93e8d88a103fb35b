/*
 * Builds OpenGL programs on demand and caches them by the address of their Shader and the feature
 * bits. Use compiles and links if needed, then makes the program current; the setters write to
 * whichever program is current, so they belong after the matching Use. ForgetPrograms empties the
 * cache, which also ends the references that Use returned.
 */
#include "engine/draw/programs.h"

#include <GLES3/gl3.h>

namespace engine::draw {

namespace {

std::map<std::pair<const Shader*, unsigned>, Program> programs;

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

}  // namespace

Program& Program::Use(const Shader& shader, unsigned features) {
  // A new entry has the name 0, which marks it as not built yet. A map keeps its elements in
  // place, so earlier references stay valid.
  Program& program = programs[{&shader, features}];
  if (!program.name_) {
    // #version has to be the first line. With two features and the bits 2, the first macro becomes
    // 0 and the second 1.
    std::string top = "#version 300 es\n";
    for (size_t i = 0; i < shader.features.size(); i++)
      top += std::string("#define ") + shader.features[i] + (features >> i & 1 ? " 1\n" : " 0\n");
    program.name_ = glCreateProgram();
    for (GLuint part :
         {Compile(GL_VERTEX_SHADER, top + shader.vertex), Compile(GL_FRAGMENT_SHADER, top + shader.fragment)}) {
      glAttachShader(program.name_, part);
      glDeleteShader(part);  // takes effect when the program is deleted
    }
    glLinkProgram(program.name_);
  }
  glUseProgram(program.name_);
  return program;
}

int Program::PlaceOf(std::string_view name) {
  auto [entry, isNew] = places_.try_emplace(name);
  // A uniform that doesn't exist is stored as -1, which glUniform ignores, so OpenGL is asked just
  // once per name.
  if (isNew) entry->second = glGetUniformLocation(name_, std::string(name).c_str());
  return entry->second;
}

void Program::Set(std::string_view name, int value) { glUniform1i(PlaceOf(name), value); }
void Program::Set(std::string_view name, float value) { glUniform1f(PlaceOf(name), value); }
void Program::Set(std::string_view name, Vec value) { glUniform3f(PlaceOf(name), value.x, value.y, value.z); }
void Program::Set(std::string_view name, Color value) {
  glUniform4f(PlaceOf(name), value.r, value.g, value.b, value.a);
}
void Program::Set(std::string_view name, const Matrix& value) {
  glUniformMatrix4fv(PlaceOf(name), 1, GL_FALSE, value.data());
}

void SetAttribute(unsigned place, int count, unsigned kind, size_t stride, size_t offset) {
  glEnableVertexAttribArray(place);
  glVertexAttribPointer(place, count, kind, kind != GL_FLOAT, GLsizei(stride), reinterpret_cast<const void*>(offset));
}

void BlendAsUsual() {
  glEnable(GL_BLEND);
  // Also undoes the GL_MAX that ShadowMap::Redraw sets.
  glBlendEquation(GL_FUNC_ADD);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void ForgetPrograms() { programs.clear(); }

}  // namespace engine::draw
