#include "engine/draw/frame.h"

#include <GLES3/gl3.h>

#include <map>
#include <memory>

#include "engine/draw/composite.h"
#include "engine/draw/device.h"
#include "engine/draw/textures.h"

namespace engine::draw {

namespace {

struct Frame {
  bool isOpen = false;
  Texture target;
  std::shared_ptr<Pass> alone = std::make_shared<Pass>(), pass = alone;
  std::map<std::uint32_t, Composite> composites;  // composites by the id of their target texture
  Composite* together = nullptr;                  // the composite that DrawTogether collects passes for; otherwise null
  float redrawn = 0;
  std::shared_ptr<Batches> copy = std::make_shared<Batches>();

  std::shared_ptr<Stage> stageOfScreen;  // kept between frames; a texture's stage is not
  std::unique_ptr<Surface> forCutouts;   // shared by all cutouts, and freed with the last one
};
Frame& frame = *new Frame;  // never destroyed: at exit the OpenGL context may be gone already
int cutouts = 0;

bool CanDraw() {
  if (device.IsOpen() && !frame.isOpen) LogError("A draw call outside a frame is ignored");
  return device.IsOpen() && frame.isOpen;
}

// Returns a texture size for a toy, rounded up so that a growing toy doesn't need a new texture in every frame.
// Multiples of 60 are never powers of two, for which a software driver would compile another shader.
Vec RoomFor(Vec size, Vec has) {
  auto up = [](float pixels) { return std::ceil(pixels / 60) * 60; };
  return {std::max(up(size.x), has.x), std::max(up(size.y), has.y)};
}

}  // namespace

void Begin(Texture target, const View& view, std::optional<Color> clear) {
  End();
  frame.isOpen = true;
  HoldTextures(true);
  Lens lens{view, {1, 1}, true};
  if (OpenIfHidden()) {
    frame.target = ScreenOr(target);
    if (Vec size = SizeOf(frame.target); size != Vec()) lens.size = size;
  }
  frame.pass = frame.together && frame.together->Takes(frame.target) ? frame.together->NextPass() : frame.alone;
  frame.pass->lens = lens, frame.pass->clear = clear;
  frame.pass->batches.Begin(lens);
}

void End() {
  if (!std::exchange(frame.isOpen, false)) return;
  if (frame.pass != frame.alone) return;
  if (device.IsOpen()) frame.pass->Draw(frame.target);
  frame.pass->stage = nullptr;
  HoldTextures(frame.together);
}

void DrawTogether(Texture target, const std::function<void()>& draw) {
  End();
  if (!OpenIfHidden()) return draw();
  std::erase_if(frame.composites, [](const auto& composite) { return SizeOf({composite.first}) == Vec(); });
  target = ScreenOr(target);
  Composite& composite = frame.composites.try_emplace(target.id, target).first->second;
  struct Around {
    Composite* composite;
    ~Around() { frame.together = composite, HoldTextures(composite); }
  } around{std::exchange(frame.together, &composite)};  // resets frame.together even if `draw` throws
  composite.Begin();
  draw();
  End();
  composite.End();
  frame.redrawn = composite.Redrawn();
}

float Redrawn() { return frame.redrawn; }
void DrawAllAnew() { frame.composites.clear(); }

// Draws a quad: glBlitFramebuffer would make a software driver compile more shaders.
void Copy(Texture picture) {
  frame.copy->Begin({View::Of({0, 0, 1, 1}), SizeOf(picture)});
  frame.copy->Add({.picture = picture},
                  std::array{Vertex{{0, 0}, 0, 1}, Vertex{{1, 0}, 1, 1}, Vertex{{1, 1}, 1, 0}, Vertex{{0, 1}, 0, 0}},
                  {});
  frame.copy->Upload();
  frame.copy->Run();
}

int CallsOfFrame() { return frame.pass->batches.Calls(); }
float PixelSize() { return frame.pass->lens.PixelSize(1); }
const View& ViewOfFrame() { return frame.pass->lens.view; }

void Draw(const Paint& paint, std::span<const Vertex> shape, std::span<const Mask> masks) {
  if (shape.size() >= 3 && CanDraw()) frame.pass->batches.Add(paint, shape, masks);
}

void Draw(const Paint& paint, const Mesh& mesh, std::span<const Mask> masks) {
  if (mesh.triangles.size() >= 3 && CanDraw()) frame.pass->batches.Add(paint, mesh, masks);
}

void ForgetFrame() { frame = {}; }

// ---- Toys

void DrawStage(std::span<const Figure> figures, const Lighting& lighting, const ShadowStyle& shadows) {
  if (!CanDraw()) return;
  Pass& pass = *frame.pass;
  bool isScreen = frame.target == ScreenOr({});
  pass.stage = isScreen && frame.stageOfScreen ? frame.stageOfScreen : std::make_shared<Stage>();
  if (isScreen) frame.stageOfScreen = pass.stage;
  Stage::Setting setting{pass.lens, pass.clear.value_or(Color(0, 0, 0, 0)), lighting, shadows};
  pass.stage->Update(setting, pass.batches, figures, isScreen && device.hasNoGpu);
  pass.batches.Begin(pass.lens);
}

void HideBehindToys(bool hides) { frame.pass->batches.HideBehindToys(hides && frame.pass->stage); }
void LeaveStage() { frame.stageOfScreen = nullptr; }
float RedrawnOfStage() { return frame.stageOfScreen ? frame.stageOfScreen->Redrawn() : 0; }

Cutout::Cutout() { cutouts++; }
Cutout::~Cutout() {
  Free(texture_);
  if (--cutouts == 0) frame.forCutouts = nullptr;
}

void Cutout::Draw(const Figure& figure, const Lighting& lighting, float alpha, bool isGrey,
                  std::span<const Mask> masks) {
  if (!CanDraw()) return;
  bool isKept = placed_ && SizeOf(texture_) != Vec() && lens_ == frame.pass->lens && lighting_ == lighting;
  if (!isKept || PixelsApart(placed_->figure, figure, lens_) >= unnoticed) {
    lens_ = frame.pass->lens, lighting_ = lighting;
    placed_.emplace(figure, lens_);
    Make();
  }
  if (placed_->pixels.IsEmpty()) return;
  const Rect window = lens_.Part(placed_->pixels).view.window;
  const Vec size = placed_->pixels.Size(), room = SizeOf(texture_);
  auto corner = [&](float across, float up) {
    Vec seen =
        Vec(window.x + across * window.width, window.y + up * window.height) * lens_.view.ScaleAt(placed_->nearest);
    seen.z = placed_->nearest;
    return Vertex{lens_.view.ToWorld(seen), across * size.x / room.x, (1 - up) * size.y / room.y, {1, 1, 1, alpha}};
  };
  draw::Draw({.picture = texture_, .isGrey = isGrey},
             std::array{corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)}, masks);
}

void Cutout::Make() {
  if (placed_->pixels.IsEmpty()) return;
  const Lens part = lens_.Part(placed_->pixels);
  if (Vec room = RoomFor(part.size, SizeOf(texture_)); room != SizeOf(texture_))
    Free(std::exchange(texture_, MakeTexture(int(room.x), int(room.y), {}, {.isSmooth = false})));
  std::unique_ptr<Surface>& surface = frame.forCutouts;
  if (Vec has = surface ? surface->Size() : Vec(), room = RoomFor(part.size, has); room != has)
    surface = std::make_unique<Surface>(Surface::Kind::Smooth, room);
  const unsigned framebuffer = FramebufferOf(texture_);
  surface->BindAsTarget(part.size);
  Scissor only(Box::Of(part.size));
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  if (placed_->figure.isOutlined) DrawOutline(*placed_, part);
  DrawFigures(std::array{&std::as_const(*placed_)}, part, lighting_, nullptr);
  surface->CopyTo(framebuffer, Box::Of(part.size));
  NoteDrawnInto(texture_);
}

}  // namespace engine::draw
