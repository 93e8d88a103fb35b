#include "engine/draw/figures.h"

#include <GLES3/gl3.h>

#include <cstddef>
#include <unordered_map>

#include "engine/draw/programs.h"
#include "engine/draw/shadow_map.h"

namespace engine::draw {

namespace {

constexpr float fineFrom = 100;   // toys with at least this many pixels across get the fine mesh
constexpr float outline = 0.05f;  // width of the white outline, in the toy's local space

// GLSL code that lights a toy: from a dark shade of its colour through the colour itself to a warm white, never grey.
const std::string ramp = R"(
precision highp float;
uniform sampler2D shadeMap;
uniform float shadeHeight;
uniform vec3 toSun, toGleam, sunColor;
vec4 Lit(vec4 facing, vec4 paint, vec4 inShade) {
  vec3 n = normalize(facing.xyz), middle = paint.rgb;
  float open = facing.w;
#if SHADED
  vec2 above = texture(shadeMap, inShade.xy / inShade.w * 0.5 + 0.5).rg;
  float cover = max((above.r - above.g * inShade.z) * shadeHeight - 0.02, 0.0);
  open *= 0.3 / (cover + 0.3);
#endif
  float sun = (0.5 + 0.5 * dot(n, toSun)) * open;
  vec3 dark = middle * (0.44 + 0.48 * middle) * vec3(1.0, 0.93, 0.97);
  vec3 c = mix(dark * vec3(0.46, 0.34, 0.50), dark, clamp(sun * 2.5, 0.0, 1.0));
  c = mix(c, middle * sunColor, smoothstep(0.34, 0.82, sun));
  c += (1.0 - c) * middle.ggg * vec3(0.5, 0.46, 0.34) * smoothstep(0.74, 1.05, sun);
  float edge = 1.0 - abs(n.z), gleam = dot(n, toGleam);
  c += (middle * 0.6 + 0.4 - c) * edge * edge * 0.6 * open;
  c += (1.0 - c) * paint.a * open * (0.62 * smoothstep(0.966, 0.988, gleam) + 0.14 * smoothstep(0.8, 1.0, gleam));
  return vec4(c, 1.0);
})";

const std::string toyVertex = ramp + R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;  // w: how much light reaches the vertex
layout(location = 2) in vec4 color;   // a: gloss
uniform mat4 toTarget, toShade, turn;
uniform vec4 tint, veil;
#if HASTY
out vec3 lit;
vec4 facing, paint, inShade;
#else
out vec4 facing, paint, inShade;
#endif
void main() {
  facing = vec4(normalize(mat3(turn) * normal.xyz), normal.w);
  paint = vec4(mix(color.a > 0.5 ? color.rgb * tint.rgb : color.rgb, veil.rgb, veil.a), color.a);
  inShade = toShade * vec4(position, 1.0);
  gl_Position = toTarget * vec4(position, 1.0);
#if HASTY
  lit = Lit(facing, paint, inShade).rgb;
#endif
})";

const std::string toyFragment = ramp + R"(
out vec4 result;
#if HASTY
in vec3 lit;
void main() { result = vec4(lit, 1.0); }
#else
in vec4 facing, paint, inShade;
void main() { result = Lit(facing, paint, inShade); }
#endif
)";

const Shader toyShader{toyVertex.c_str(), toyFragment.c_str(), {"SHADED", "HASTY"}};

const Shader outlineShader{R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
uniform mat4 toTarget;
uniform float width;
void main() { gl_Position = toTarget * vec4(position + normal.xyz * width, 1.0); })",
                           R"(
out lowp vec4 result;
void main() { result = vec4(1.0); })"};

struct Uploaded {
  GLuint vertexArray = 0, buffers[2] = {};
};
std::unordered_map<const engine::Mesh*, Uploaded> uploaded;

template <class T> void Fill(GLenum kind, GLuint buffer, const std::vector<T>& items) {
  glBindBuffer(kind, buffer);
  glBufferData(kind, GLsizeiptr(items.size() * sizeof(T)), items.data(), GL_STATIC_DRAW);
}

Uploaded Upload(const engine::Mesh& mesh) {
  Uploaded made;
  glGenVertexArrays(1, &made.vertexArray);
  glBindVertexArray(made.vertexArray);
  glGenBuffers(2, made.buffers);
  Fill(GL_ARRAY_BUFFER, made.buffers[0], mesh.vertices);
  Fill(GL_ELEMENT_ARRAY_BUFFER, made.buffers[1], mesh.indices);
  SetAttribute(0, 3, GL_FLOAT, sizeof(MeshVertex), offsetof(MeshVertex, position));
  SetAttribute(1, 4, GL_BYTE, sizeof(MeshVertex), offsetof(MeshVertex, normal));
  SetAttribute(2, 4, GL_UNSIGNED_BYTE, sizeof(MeshVertex), offsetof(MeshVertex, colour));
  return made;
}

float LongestAxis(const Affine& at) { return std::max({Length(at.x), Length(at.y), Length(at.z)}); }
bool IsMirrored(const Affine& at) { return Dot(inside::Cross(at.x, at.y), at.z) < 0; }

// Returns the matrix for normals, which stays correct if a toy is squashed.
Affine ForNormals(const Affine& at) {
  using inside::Cross;
  float side = IsMirrored(at) ? -1 : 1;
  return {Cross(at.y, at.z) * side, Cross(at.z, at.x) * side, Cross(at.x, at.y) * side, {}};
}

void SetLighting(Program& program, const Lighting& lighting) {
  constexpr float usual = Lighting().intensity, coloured = 0.4f;
  Vec toGleam = lighting.toSun + Vec(0, 0, -0.35f);
  program.Set("toSun", lighting.toSun * std::pow(std::max(lighting.intensity, 0.f) / usual, 0.25f));
  program.Set("toGleam", toGleam / Length(toGleam));
  program.Set("sunColor",
              Vec(1, 1, 1) * (1 - coloured) + Vec(lighting.color.r, lighting.color.g, lighting.color.b) * coloured);
}

}  // namespace

float PixelsApart(const Figure& a, const Figure& b, const Lens& lens) {
  auto looks = [](const Figure& f) {
    return std::tie(f.model, f.tint, f.veil, f.castsShadow, f.isOnStage, f.isOutlined);
  };
  if (looks(a) != looks(b)) return INFINITY;
  if (a.at == b.at) return 0;
  float reach = std::max(Length(a.model->low), Length(a.model->high));
  float turned = LongestAxis({a.at.x - b.at.x, a.at.y - b.at.y, a.at.z - b.at.z, {}});
  return (Length(a.at.origin - b.at.origin) + turned * reach) /
         std::abs(lens.PixelSize(lens.view.ToView(a.at.origin).z));
}

Placed::Placed(const Figure& figure, const Lens& lens) : figure(figure) {
  const Affine seen = lens.WorldToView() * figure.at;
  float pixelsPerUnit = LongestAxis(seen) / lens.PixelSize(seen.origin.z);
  bool isLarge = figure.model->bulk * pixelsPerUnit >= fineFrom;
  mesh = isLarge || !figure.isOnStage ? &figure.model->fine : &figure.model->plain;
  for (const MeshVertex& vertex : mesh->vertices) {
    Vec point = seen.Point(vertex.position);
    pixels.Add(lens.PixelOf(point));
    nearest = std::min(nearest, point.z);
  }
  pixels = pixels.Grown(1 + (figure.isOutlined ? outline * pixelsPerUnit * 1.2f : 0)).Within(Box::Of(lens.size));
}

void DrawMesh(const engine::Mesh& mesh) {
  Uploaded& known = uploaded[&mesh];
  if (!known.vertexArray) known = Upload(mesh);
  glBindVertexArray(known.vertexArray);
  glDrawElements(GL_TRIANGLES, GLsizei(mesh.indices.size()), GL_UNSIGNED_SHORT, nullptr);
}

void DrawFigures(std::span<const Placed* const> all, const Lens& lens, const Lighting& lighting, const ShadowMap* shade,
                 Care care) {
  if (all.empty()) return;
  Program& program = Program::Use(toyShader, (shade ? 1 : 0) | (care == Care::Hasty ? 2 : 0));
  SetLighting(program, lighting);
  if (shade) shade->BindTo(program);
  glDisable(GL_BLEND);
  glEnable(GL_DEPTH_TEST);
  glEnable(GL_CULL_FACE);
  for (const Placed* placed : all) {
    const Figure& figure = placed->figure;
    const Affine seen = lens.WorldToView() * figure.at;
    program.Set("toTarget", lens.ToTarget(seen));
    program.Set("turn", ToMatrix(ForNormals(seen)));
    program.Set("tint", figure.tint);
    program.Set("veil", figure.veil);
    if (shade) program.Set("toShade", shade->ToMap(placed->shadedAt));
    glFrontFace(IsMirrored(seen) == lens.isUpsideDown ? GL_CCW : GL_CW);
    DrawMesh(*placed->mesh);
  }
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
  BlendAsUsual();
}

// Draws an enlarged, plain white copy without depth. The toy must be drawn over it.
void DrawOutline(const Placed& placed, const Lens& lens) {
  Program& program = Program::Use(outlineShader);
  program.Set("toTarget", lens.ToTarget(lens.WorldToView() * placed.figure.at));
  program.Set("width", outline);
  DrawMesh(placed.figure.model->plain);
}

void ForgetMeshes(const Model& model) {
  for (const engine::Mesh* mesh : {&model.fine, &model.plain, &model.rough}) {
    auto known = uploaded.find(mesh);
    if (known == uploaded.end()) continue;
    glDeleteVertexArrays(1, &known->second.vertexArray);
    glDeleteBuffers(2, known->second.buffers);
    uploaded.erase(known);
  }
}

void ForgetMeshes() { uploaded.clear(); }

}  // namespace engine::draw
