#include "engine/draw/warm_up.h"

#include <GLES3/gl3.h>

#include <memory>

#include "engine/draw/device.h"
#include "engine/draw/frame.h"

namespace engine::draw {

namespace {

using Step = std::function<void()>;

// ---- 2D

// Texture sizes: one is a power of two, for which the driver compiles different code.
constexpr int even = 16, odd = 24;

struct Swatch {
  int width = 0, height = 0;
  TextureStyle style;
  Texture Make() const {
    const size_t bytes = size_t(width) * height * (style.isAlphaOnly ? 1 : 4);
    return bytes > 0 ? MakeTexture(width, height, std::vector<std::uint8_t>(bytes), style) : Texture();
  }
};
constexpr Swatch page{odd, odd}, fullPage{even, odd}, highPage{odd, even}, square{even, even};
constexpr Swatch coat{odd, odd, {.isAlphaOnly = true}}, letters{even, even, {.isAlphaOnly = true}};
constexpr Swatch cutout{odd, odd, {.isSmooth = false}};

struct Way {
  Swatch picture, mask;
  Material material = Material::Picture;
  bool isSmall = false, isTinted = false, isVeiled = false;
};
constexpr Way usualWays[] = {{page},
                             {fullPage},
                             {highPage},
                             {cutout},
                             {},
                             {.picture = page, .isTinted = true},
                             {.picture = fullPage, .isTinted = true},
                             {.picture = page, .isSmall = true},
                             {.picture = fullPage, .isSmall = true},
                             {.picture = page, .isSmall = true, .isTinted = true},
                             {.picture = square, .isSmall = true, .isTinted = true},
                             {.picture = square, .isSmall = true, .isTinted = true, .isVeiled = true},
                             {.picture = letters, .material = Material::Edge},
                             {page, coat},
                             {fullPage, coat},
                             {page, page},
                             {.mask = page},
                             {.picture = page, .mask = page, .isTinted = true},
                             {.picture = square, .mask = page, .isSmall = true},
                             {.picture = square, .mask = page, .isSmall = true, .isVeiled = true}};

// Must be called between Begin and End, with the default view.
void DrawSpeck(const Way& way) {
  const float side = PixelSize() * (way.isSmall ? 2 : 2 * odd);
  const Color color(1, 1, 1, way.isTinted ? 0.5f : 1);
  const std::vector<Vertex> shape = {{{0, 0}, 0, 0, color}, {{side, 0}, 1, 0, color}, {{0, side}, 0, 1, color}};
  const Paint paint{way.picture.Make(), way.material, {1, 1, 1, way.isVeiled ? 0.5f : 0}};
  const Mask mask{.shape = shape, .picture = way.mask.Make()};
  Draw(paint, shape, std::span(&mask, mask.picture ? 1 : 0));
  Free(paint.picture), Free(mask.picture);
}

void DrawOnTarget(const std::function<void()>& draw) {
  const Texture target = MakeTexture(odd, odd);
  Begin(target, {});
  draw();
  End();
  Free(target);
}

void DrawFlat(const Way& way) {
  DrawOnTarget([&] { DrawSpeck(way); });
}

void DrawAroundStage(const Way& way) {
  DrawOnTarget([&] {
    DrawSpeck(way);
    DrawStage({}, {}, {});
    HideBehindToys(true);
    DrawSpeck(way);
  });
}

// ---- Toys

const Model& Shard() {
  static const engine::Mesh mesh{{{{0, 0, 1}}, {{1, 0, 1}}, {{0, 1, 1}}}, {0, 1, 2}};
  static const Model model{mesh, mesh, mesh};
  return model;
}

// A tiny stage with one toy.
struct Props {
  Lens lens{.view = {.is3D = true}, .size = {odd, odd}};
  Placed toy{{.id = 0, .model = &Shard()}, lens};
  ShadowMap shade{lens, {.rows = odd}};
  Surface heights{Surface::Kind::Heights, lens.size}, flat{Surface::Kind::Flat, lens.size};
  Surface plain{Surface::Kind::Plain, lens.size}, smooth{Surface::Kind::Smooth, lens.size};
  Box patch{1, 1, even, even};

  void DrawToy(const ShadowMap* shadedBy, Care care) const { DrawFigures(std::array{&toy}, lens, {}, shadedBy, care); }
};

Step On(Surface Props::* surface, void (*draw)(const Props&)) {
  return [=] {
    const Props props;
    (props.*surface).BindAsTarget();
    Scissor only(props.patch);
    draw(props);
  };
}

std::vector<Step> AllSteps() {
  std::vector<Step> steps;
  for (const Way& way : usualWays) steps.push_back([&way] { DrawFlat(way); });
  for (Surface Props::* surface : {&Props::plain, &Props::smooth})
    steps.insert(steps.end(), {On(surface, [](const Props&) { glClear(GL_DEPTH_BUFFER_BIT); }),
                               On(surface, [](const Props& p) { p.DrawToy(&p.shade, Care::Full); }),
                               On(surface, [](const Props& p) { p.shade.DrawShaded(p.flat); })});
  steps.insert(steps.end(),
               {On(&Props::flat, [](const Props&) { glClear(GL_COLOR_BUFFER_BIT); }),
                On(&Props::heights, [](const Props&) { glClear(GL_COLOR_BUFFER_BIT); }),
                On(&Props::flat, [](const Props& p) { p.shade.Redraw(p.patch, {}); }),
                On(&Props::flat, [](const Props& p) { p.shade.Redraw(p.patch, std::array{&p.toy.figure}); }),
                On(&Props::plain, [](const Props& p) { p.DrawToy(&p.shade, Care::Hasty); }),
                On(&Props::smooth, [](const Props&) { glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT); }),
                On(&Props::smooth, [](const Props& p) { p.DrawToy(nullptr, Care::Full); }),
                On(&Props::smooth, [](const Props& p) { DrawOutline(p.toy, p.lens); }),
                On(&Props::smooth, [](const Props& p) { p.smooth.CopyTo(p.flat, p.patch); }),
                On(&Props::smooth, [](const Props& p) { p.smooth.CopyTo(p.plain, p.patch); })});
  steps.push_back([] { DrawAroundStage({page}); });
  steps.push_back([] { DrawAroundStage({.picture = page, .isTinted = true}); });
  return steps;
}

}  // namespace

bool WarmUpNext() {
  static const std::vector<Step> steps = AllSteps();
  if (!device.hasNoGpu || device.warmUpSteps == steps.size() || !OpenIfHidden()) return false;
  steps[device.warmUpSteps++]();
  return true;
}

}  // namespace engine::draw
