/*
 * Renders toys flattened onto the floor into a small texture, and darkens the scenery with it.
 * Redraw updates only the changed part: it draws the meshes into sharp_, then blurs them sideways
 * into across_ and vertically into soft_, which DrawShaded and BindTo read. Pressed defines where
 * a shadow lands, and both ToMap and ShadowOf use it, so the drawn shadows and their computed
 * boxes agree.
 */
#include "engine/draw/shadow_map.h"

#include <GLES3/gl3.h>

#include "engine/draw/programs.h"

namespace engine::draw {

namespace {

constexpr float highest = 12;  // height that a red value of 1 stands for
constexpr float blurred = 6;   // texels by which blur and texture filtering enlarge a shadow on each side

// Passes the height on as a colour and sets z to 0, so that the depth range cuts nothing off.
// Parts below the floor leave green at 0.
const Shader pressShader{R"(
layout(location = 0) in vec3 position;
uniform mat4 toShade;
out float height;
void main() {
  gl_Position = toShade * vec4(position, 1.0);
  height = gl_Position.z;
  gl_Position.z = 0.0;
})",
                         R"(
precision highp float;
in float height;
out vec4 result;
void main() { result = vec4(height, step(0.0, height), 0.0, 1.0); })"};

// The weights add up to 1 (0.26 + 2 * 0.25 + 2 * 0.12), so even areas keep their value. With a
// step of 0 this is a plain copy, which Blur uses for hard shadows.
const Shader blurShader{fullScreenVertexShader, R"(
precision highp float;
in vec2 uv;
uniform sampler2D source;
uniform vec3 texel;
out vec4 result;
vec4 Pair(float far) { return texture(source, uv + texel.xy * far) + texture(source, uv - texel.xy * far); }
void main() { result = texture(source, uv) * 0.26 + Pair(1.45) * 0.25 + Pair(3.4) * 0.12; })"};

// `margin` skips the border of the map. The scenery is read by pixel position, so it has to line
// up with the target. A cover of 0.5 and an alpha of 0.4 move the factor 20% from white to the
// colour.
const Shader sceneryShader{fullScreenVertexShader, R"(
precision highp float;
in vec2 uv;
uniform sampler2D shadeMap, scenery;
uniform vec4 color;
uniform vec3 margin;
out vec4 result;
void main() {
  float cover = texture(shadeMap, mix(margin.xy, 1.0 - margin.xy, uv)).g;
  result = texelFetch(scenery, ivec2(gl_FragCoord.xy), 0) * vec4(mix(vec3(1.0), color.rgb, cover * color.a), 1.0);
})"};

// Columns are rounded to a whole number: 1000 x 600 pixels with 300 rows give 500 columns and
// texels of 2 x 2 pixels.
Vec TexelFor(const Lens& lens, const ShadowStyle& shadows) {
  float columns = std::max(1.f, std::round(float(shadows.rows) * lens.size.x / lens.size.y));
  return {lens.size.x / columns, lens.size.y / float(shadows.rows)};
}

}  // namespace

// Whole() reads lens_ and texel_, so they must stay declared before the surfaces. With texels of 2
// x 2 pixels, a lens of 1000 x 600 gets a margin of 12 pixels on each side and 512 x 312 texels.
ShadowMap::ShadowMap(const Lens& lens, const ShadowStyle& shadows)
    : lens_(lens),
      shading_(shadows),
      texel_(TexelFor(lens, shadows)),
      sharp_(Surface::Kind::Heights,
             {std::round(Whole().Size().x / texel_.x), std::round(Whole().Size().y / texel_.y)}),
      across_(Surface::Kind::Heights, sharp_.Size()),
      soft_(Surface::Kind::Heights, sharp_.Size()) {}

// The map is larger than the view, as shadows just outside are blurred into it.
Box ShadowMap::Whole() const {
  Vec margin = texel_ * blurred;
  return {-margin.x, -margin.y, lens_.size.x + margin.x, lens_.size.y + margin.y};
}

Affine ShadowMap::Pressed(const Affine& at) const {
  Vec down = shading_.aside - shading_.up;
  // Lowers a point by its height and shifts it aside in proportion: with the floor at 0 and aside
  // (0.5, 0, 0), the point (0, 2, 0) lands at (1, 0, 0). Axes are directions, so the floor's
  // position matters only for the origin.
  auto press = [&](Vec way, float floor) { return way + down * (Dot(way, shading_.up) - floor); };
  return lens_.WorldToView() * Affine{press(at.x, 0), press(at.y, 0), press(at.z, 0), press(at.origin, shading_.floor)};
}

Matrix ShadowMap::ToMap(const Affine& at) const {
  const Lens wider{lens_.Part(Whole()).view, soft_.Size(), lens_.isUpsideDown};
  Matrix matrix = wider.ToTarget(Pressed(at));
  // Replaces the row for z with the height before flattening: 3 above the floor gives 0.25.
  matrix[2] = Dot(at.x, shading_.up) / highest;
  matrix[6] = Dot(at.y, shading_.up) / highest;
  matrix[10] = Dot(at.z, shading_.up) / highest;
  matrix[14] = (Dot(at.origin, shading_.up) - shading_.floor) / highest;
  return matrix;
}

ShadowMap::Shadow ShadowMap::ShadowOf(const Figure& figure) const {
  const Affine pressed = Pressed(figure.at), seen = lens_.WorldToView() * figure.at;
  Shadow shadow;
  for (const MeshVertex& vertex : figure.model->rough.vertices) {
    Vec landed = lens_.PixelOf(pressed.Point(vertex.position));
    shadow.pixels.Add(landed);
    shadow.rise.Add(lens_.PixelOf(seen.Point(vertex.position)) - landed);
  }
  shadow.pixels = shadow.pixels.Grown(blurred * texel_.y);
  return shadow;
}

Box ShadowMap::Texels(const Box& pixels) const {
  return pixels.Scaled({1 / texel_.x, 1 / texel_.y}).Moved({blurred, blurred}).Grown(0).Within(Box::Of(soft_.Size()));
}

void ShadowMap::Redraw(const Box& changed, std::span<const Figure* const> figures) const {
  const Box texels = Texels(changed);
  if (texels.IsEmpty()) return;
  {
    sharp_.BindAsTarget();
    Scissor only(texels);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    // Keeps the larger value, so the topmost toy wins in any drawing order.
    glBlendEquation(GL_MAX);
    Program& program = Program::Use(pressShader);
    for (const Figure* figure : figures) {
      program.Set("toShade", ToMap(figure->at));
      DrawMesh(figure->model->rough);
    }
  }
  // Each blur pass has to overwrite its target instead of mixing with the old contents.
  glDisable(GL_BLEND);
  Blur(sharp_, across_, {1 / soft_.Size().x, 0}, texels);
  Blur(across_, soft_, {0, 1 / soft_.Size().y}, texels);
  BlendAsUsual();
}

void ShadowMap::Blur(const Surface& from, const Surface& to, Vec way, const Box& texels) const {
  to.BindAsTarget();
  Scissor only(texels);
  from.BindColors(0);
  Program::Use(blurShader).Set("texel", shading_.isSoft ? way : Vec());
  DrawFullScreen();
}

void ShadowMap::DrawShaded(const Surface& scenery) const {
  scenery.BindColors(1);
  soft_.BindColors(0);
  Program& program = Program::Use(sceneryShader);
  // `shadeMap` needs no such call, as samplers start at unit 0.
  program.Set("scenery", 1);
  program.Set("color", shading_.color);
  program.Set("margin", Vec(blurred / soft_.Size().x, blurred / soft_.Size().y));
  glDisable(GL_BLEND);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  DrawFullScreen();
  glDepthFunc(GL_LESS);
  glDisable(GL_DEPTH_TEST);
  BlendAsUsual();
}

void ShadowMap::BindTo(Program& program) const {
  soft_.BindColors(0);
  // `program` has to be in use already, as Set writes to the current program.
  program.Set("shadeHeight", highest * shading_.onToys);
}

}  // namespace engine::draw
