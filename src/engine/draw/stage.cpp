#include "engine/draw/stage.h"

#include <GLES3/gl3.h>

#include "engine/draw/changes.h"
#include "engine/draw/device.h"

namespace engine::draw {

namespace {

constexpr float tile = 64;  // in pixels; software drivers render in tiles of the same size

// Pixels that a toy may move before its shadow is redrawn. Redrawing is expensive, as a shadow falls on many other
// toys, and the delay isn't noticed, as shadows are blurred.
constexpr float unnoticedOfShadow = 3;

// The work of a frame is estimated in triangles. If it would exceed mostWork, toys may lag behind by up to mostBehind
// pixels, and shadows by up to mostBehindOfShadow.
constexpr float pixelsPerTriangle = 4, littleWork = 9000, mostWork = 40000;
constexpr float mostBehind = 4, mostBehindOfShadow = 24;

// Without a GPU, patches with up to this many pixels and triangles are drawn in full quality at once.
constexpr float cheapPixels = 60000;
constexpr int cheapTriangles = 9000;
constexpr int mostTiles = 3;

// Adds a box to a list, and merges boxes that overlap.
void Join(std::vector<Box>& boxes, Box box) {
  if (box.IsEmpty()) return;
  auto meets = [&](const Box& other) { return other.Meets(box); };
  for (auto met = std::ranges::find_if(boxes, meets); met != boxes.end(); met = std::ranges::find_if(boxes, meets)) {
    box.Add(*met);
    boxes.erase(met);
  }
  boxes.push_back(box);
}

// Returns an anti-aliased surface that is at least this large. All stages share it, to save memory.
std::shared_ptr<const Surface> SmoothSurface(Vec size) {
  static std::weak_ptr<const Surface> latest;
  std::shared_ptr<const Surface> surface = latest.lock();
  if (!surface || surface->Size().x < size.x || surface->Size().y < size.y)
    latest = surface = std::make_shared<Surface>(Surface::Kind::Smooth, size);
  return surface;
}

}  // namespace

void Stage::Update(const Setting& setting, Batches& scenery, std::span<const Figure> figures, bool hasNoGpu) {
  if (!hasNoGpu || setting != setting_) Reset(setting);
  NoteScenery(scenery.Marks());
  RedrawScenery(scenery);
  Follow(NoteFigures(figures));
  RedrawShadows();
  bool isSmooth = quality.antiAliasing > 0 && (!hasNoGpu || IsCheap());
  if (isSmooth) AddRoughTiles();
  redrawn_ = 0;
  changed_ = std::exchange(patches_, {});
  for (const Box& patch : changed_) Redraw(patch, isSmooth);
}

void Stage::Reset(const Setting& setting) {
  const Vec size = setting.lens.size;
  if (!picture_ || picture_->Size() != size) {
    picture_.emplace(Surface::Kind::Plain, size);
    backdrop_.emplace(Surface::Kind::Flat, size);
    smooth_.reset();
  }
  if (setting != setting_) shade_.emplace(setting.lens, setting.shading);
  setting_ = setting;
  actors_.clear();
  rough_.clear();
  patches_ = {Box::Of(size)};
  shadows_ = shade_->Whole();
}

// ---- What has changed

void Stage::AddPatch(Box box) { Join(patches_, box.Grown(0).Within(Box::Of(setting_->lens.size))); }

void Stage::NoteScenery(std::vector<Batches::Mark> marks) {
  Patches changed(setting_->lens.size);
  changed.AddDifferences(scenery_, marks);
  for (const Box& box : changed.Boxes()) AddPatch(box);
  scenery_ = std::move(marks);
}

// Must run before the patches of toys are added: toys don't change the scenery.
void Stage::RedrawScenery(Batches& scenery) {
  if (patches_.empty()) return;
  scenery.Upload();
  backdrop_->BindAsTarget();
  SetClearColor(setting_->background);
  for (const Box& patch : patches_) {
    Scissor only(patch);
    glClear(GL_COLOR_BUFFER_BIT);
    scenery.Run();
  }
}

// Adds new figures and removes those that have gone. Returns the updates that are due for all others.
std::vector<Stage::Move> Stage::NoteFigures(std::span<const Figure> figures) {
  const Lens& lens = setting_->lens;
  std::vector<Move> moves;
  for (auto& [id, actor] : actors_) actor.isThere = false;
  for (const Figure& figure : figures) {
    if (auto known = actors_.find(figure.id); known != actors_.end()) {
      Actor& actor = known->second;
      actor.isThere = true;
      if (float behind = PixelsApart(actor.placed.figure, figure, lens); behind >= unnoticed)
        moves.push_back({&actor, &figure, false, behind / mostBehind});
      if (float behind = PixelsApart(actor.casting, figure, lens); behind >= unnoticedOfShadow)
        moves.push_back({&actor, &figure, true, behind / mostBehindOfShadow});
      continue;
    }
    const Actor& actor =
        actors_.emplace(figure.id, Actor{{figure, lens}, figure, shade_->ShadowOf(figure)}).first->second;
    NoteToy(actor), NoteShadow(actor);
  }
  for (auto& [id, actor] : actors_)
    if (!actor.isThere) NoteToy(actor), NoteShadow(actor);
  std::erase_if(actors_, [](const auto& entry) { return !entry.second.isThere; });
  return moves;
}

// Applies the moves, the most urgent first. A move that can wait is undone if it makes the frame too expensive.
void Stage::Follow(std::vector<Move> moves) {
  std::ranges::stable_sort(moves, std::greater(), &Move::urgency);
  for (const Move& move : moves) {
    const float work = move.urgency < 1 ? Work() : 0;
    auto before = std::tuple(*move.actor, patches_, shadows_);
    Follow(move);
    if (work > littleWork && Work() > std::max(work, mostWork))
      std::tie(*move.actor, patches_, shadows_) = std::move(before);
  }
}

// Updates the toy or its shadow, and marks its old and its new position for redrawing.
void Stage::Follow(const Move& move) {
  Actor& actor = *move.actor;
  NoteToy(actor);
  if (move.isOfShadow) {
    NoteShadow(actor);
    actor.casting = *move.to;
    actor.shadow = shade_->ShadowOf(*move.to);
    NoteShadow(actor);
  } else {
    actor.placed = {*move.to, setting_->lens};
    NoteToy(actor);
  }
  actor.placed.shadedAt = actor.casting.at;
}

void Stage::NoteToy(const Actor& actor) {
  if (actor.placed.figure.isOnStage) AddPatch(actor.placed.pixels);
}

// Marks the floor under a shadow for redrawing, and also the toys that stand in the shadow.
void Stage::NoteShadow(const Actor& caster) {
  if (!caster.casting.castsShadow) return;
  const Box& changed = caster.shadow.pixels;
  shadows_.Add(changed);
  AddPatch(changed);
  for (const auto& [id, actor] : actors_) {
    if (!actor.placed.figure.isOnStage || !actor.shadow.pixels.Meets(changed)) continue;
    const Box& rise = actor.shadow.rise;
    Box risen{changed.left + rise.left, changed.bottom + rise.bottom, changed.right + rise.right,
              changed.top + rise.top};
    AddPatch(risen.Within(actor.placed.pixels));
  }
}

void Stage::RedrawShadows() {
  const Box all = std::exchange(shadows_, {});
  std::vector<const Figure*> casting;
  for (const auto& [id, actor] : actors_)
    if (actor.casting.castsShadow && actor.shadow.pixels.Meets(all)) casting.push_back(&actor.casting);
  shade_->Redraw(all, casting);
}

// ---- Redrawing

// Returns the solid toys from near to far, so that hidden pixels aren't shaded.
std::vector<const Placed*> Stage::SolidIn(const Box& patch) const {
  std::vector<const Placed*> solid;
  for (const auto& [id, actor] : actors_)
    if (actor.placed.figure.isOnStage && actor.placed.pixels.Meets(patch)) solid.push_back(&actor.placed);
  std::ranges::stable_sort(solid, {}, &Placed::nearest);
  return solid;
}

int Stage::TrianglesIn(const Box& patch) const {
  int triangles = 0;
  for (const auto& [id, actor] : actors_)
    if (actor.placed.figure.isOnStage && actor.placed.pixels.Meets(patch)) triangles += actor.placed.mesh->Triangles();
  return triangles;
}

int Stage::TrianglesInPatches() const {
  int triangles = 0;
  for (const Box& patch : patches_) triangles += TrianglesIn(patch);
  return triangles;
}

float Stage::PixelsInPatches() const {
  float pixels = 0;
  for (const Box& patch : patches_) pixels += patch.Area();
  return pixels;
}

float Stage::Work() const { return float(TrianglesInPatches()) + PixelsInPatches() / pixelsPerTriangle; }
bool Stage::IsCheap() const { return PixelsInPatches() <= cheapPixels && TrianglesInPatches() <= cheapTriangles; }

// Adds tiles that need better quality: at least one, and more if they contain few triangles.
void Stage::AddRoughTiles() {
  int triangles = TrianglesInPatches();
  for (int added = 0; added < mostTiles && !rough_.empty(); added++) {
    triangles += TrianglesIn(rough_.back());
    if (added > 0 && triangles > cheapTriangles) return;
    patches_.push_back(rough_.back());
    rough_.pop_back();
  }
}

void Stage::Redraw(const Box& patch, bool isSmooth) {
  const Lens& lens = setting_->lens;
  const bool isForNow = !isSmooth && quality.antiAliasing > 0;
  if (isSmooth && !smooth_) smooth_ = SmoothSurface(lens.size);
  (isSmooth ? *smooth_ : *picture_).BindAsTarget(lens.size);
  {
    Scissor only(patch);
    glClear(GL_DEPTH_BUFFER_BIT);
    DrawSolid(patch, isForNow);
    shade_->DrawShaded(*backdrop_);
  }
  if (isSmooth) smooth_->CopyTo(*picture_, patch);
  if (isForNow) NoteRough(patch);
  redrawn_ += patch.Area() / Box::Of(lens.size).Area();
}

void Stage::DrawSolid(const Box& patch, bool isForNow) const {
  std::vector<const Placed*> solid = SolidIn(patch);
  const bool isCrowd = isForNow && TrianglesIn(patch) > cheapTriangles;
  const auto small = std::ranges::stable_partition(solid, [=](auto one) { return !isCrowd || one->IsLarge(); });
  DrawFigures({solid.begin(), small.begin()}, setting_->lens, setting_->lighting, &*shade_, Care::Full);
  DrawFigures(small, setting_->lens, setting_->lighting, &*shade_, Care::Hasty);
}

void Stage::NoteRough(const Box& patch) {
  for (int row = int(patch.bottom / tile); float(row) * tile < patch.top; row++)
    for (int column = int(patch.left / tile); float(column) * tile < patch.right; column++) {
      Box one = Box{float(column), float(row), float(column + 1), float(row + 1)}
                    .Scaled({tile, tile})
                    .Within(Box::Of(setting_->lens.size));
      if (!std::ranges::count(rough_, one) && !SolidIn(one).empty()) rough_.push_back(one);
    }
}

}  // namespace engine::draw
