#include "engine/draw/stage.h"

#include <GLES3/gl3.h>

#include "engine/draw/device.h"

namespace engine::draw {

namespace {

constexpr float tile = 90;  // pixels

// Pixels that a toy may move before its shadow follows: that is blurred, and dear, since it lies on many other toys.
constexpr float unnoticedOfShadow = 3;

// What a thrifty device draws smoothly at once
constexpr float cheapPixels = 60000;
constexpr int cheapTriangles = 9000;
constexpr int mostTiles = 3;

// Into boxes that lie apart
void Join(std::vector<Box>& boxes, Box box) {
  if (box.IsEmpty()) return;
  auto meets = [&](const Box& other) { return other.Meets(box); };
  for (auto met = std::ranges::find_if(boxes, meets); met != boxes.end(); met = std::ranges::find_if(boxes, meets)) {
    box.Add(*met);
    boxes.erase(met);
  }
  boxes.push_back(box);
}

int TrianglesOf(std::span<const Placed* const> all) {
  int triangles = 0;
  for (const Placed* placed : all) triangles += placed->mesh->Triangles();
  return triangles;
}

}  // namespace

void Stage::Update(const Setting& setting, Batches& scenery, std::span<const Figure> figures, bool isThrifty) {
  if (!isThrifty || setting != setting_) Reset(setting);
  NoteScenery(scenery.Marks());
  RedrawScenery(scenery);
  NoteFigures(figures);
  RedrawShadows();
  bool isSmooth = quality.antiAliasing > 0 && (!isThrifty || IsCheap());
  if (isSmooth) AddRoughTiles();
  redrawn_ = 0;
  for (const Box& patch : std::exchange(patches_, {})) Redraw(patch, isSmooth);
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
  shadows_ = {shade_->Whole()};
}

// ---- What has changed

void Stage::AddPatch(Box box) { Join(patches_, box.Grown(0).Within(Box::Of(setting_->lens.size))); }

void Stage::NoteScenery(std::vector<Batches::Mark> marks) {
  std::span<const Batches::Mark> old = scenery_, now = marks;
  while (!old.empty() && !now.empty() && old.back() == now.back())
    old = old.first(old.size() - 1), now = now.first(now.size() - 1);
  for (size_t i = 0; i < std::max(old.size(), now.size()); i++) {
    if (i < old.size() && i < now.size() && old[i] == now[i]) continue;
    if (i < old.size()) AddPatch(old[i].pixels.Grown(1));
    if (i < now.size()) AddPatch(now[i].pixels.Grown(1));
  }
  scenery_ = std::move(marks);
}

// Before the toys add their patches
void Stage::RedrawScenery(Batches& scenery) {
  if (patches_.empty()) return;
  scenery.Upload();
  backdrop_->Aim();
  SetClearColor(setting_->background);
  for (const Box& patch : patches_) {
    Scissor only(patch);
    glClear(GL_COLOR_BUFFER_BIT);
    scenery.Run();
  }
}

void Stage::NoteFigures(std::span<const Figure> figures) {
  for (auto& [id, actor] : actors_) actor.isThere = false;
  for (const Figure& figure : figures) {
    if (auto known = actors_.find(figure.id); known != actors_.end()) {
      NoteFigure(known->second, figure);
      continue;
    }
    const Actor& actor =
        actors_.emplace(figure.id, Actor{{figure, setting_->lens}, figure, shade_->ShadowOf(figure)}).first->second;
    NoteToy(actor), NoteShadow(actor);
  }
  for (auto& [id, actor] : actors_)
    if (!actor.isThere) NoteToy(actor), NoteShadow(actor);
  std::erase_if(actors_, [](const auto& entry) { return !entry.second.isThere; });
}

// Both where it was and where it is
void Stage::NoteFigure(Actor& actor, const Figure& figure) {
  const Lens& lens = setting_->lens;
  actor.isThere = true;
  if (LookAlike(actor.placed.figure, figure, lens)) return;
  NoteToy(actor);
  actor.placed = {figure, lens};
  NoteToy(actor);
  if (LookAlike(actor.casting, figure, lens, unnoticedOfShadow)) return;
  NoteShadow(actor);
  actor.casting = figure;
  actor.shadow = shade_->ShadowOf(figure);
  NoteShadow(actor);
}

void Stage::NoteToy(const Actor& actor) {
  if (actor.placed.figure.isSolid) AddPatch(actor.placed.pixels);
}

void Stage::NoteShadow(const Actor& actor) {
  if (actor.casting.castsShadow) Join(shadows_, actor.shadow.pixels);
}

// A shadow that has changed is seen on the floor, and on the toys that stand in it.
void Stage::RedrawShadows() {
  Box all;
  for (const Box& changed : std::exchange(shadows_, {})) {
    all.Add(changed);
    AddPatch(changed);
    for (const auto& [id, actor] : actors_) {
      if (!actor.placed.figure.isSolid || !actor.shadow.pixels.Meets(changed)) continue;
      const Box& rise = actor.shadow.rise;
      Box risen{changed.left + rise.left, changed.bottom + rise.bottom, changed.right + rise.right,
                changed.top + rise.top};
      AddPatch(risen.Within(actor.placed.pixels));
    }
  }
  std::vector<const Figure*> casting;
  for (const auto& [id, actor] : actors_)
    if (actor.casting.castsShadow && actor.shadow.pixels.Meets(all)) casting.push_back(&actor.casting);
  shade_->Redraw(all, casting);
}

// ---- Drawing it anew

// From near to far: what is hidden needn't be lit.
std::vector<const Placed*> Stage::SolidIn(const Box& patch) const {
  std::vector<const Placed*> solid;
  for (const auto& [id, actor] : actors_)
    if (actor.placed.figure.isSolid && actor.placed.pixels.Meets(patch)) solid.push_back(&actor.placed);
  std::ranges::stable_sort(solid, {}, &Placed::nearest);
  return solid;
}

int Stage::TrianglesInPatches() const {
  int triangles = 0;
  for (const Box& patch : patches_) triangles += TrianglesOf(SolidIn(patch));
  return triangles;
}

bool Stage::IsCheap() const {
  float pixels = 0;
  for (const Box& patch : patches_) pixels += patch.Area();
  return pixels <= cheapPixels && TrianglesInPatches() <= cheapTriangles;
}

// One in any case, and a few where toys are sparse
void Stage::AddRoughTiles() {
  int triangles = TrianglesInPatches();
  for (int added = 0; added < mostTiles && !rough_.empty(); added++) {
    triangles += TrianglesOf(SolidIn(rough_.back()));
    if (added > 0 && triangles > cheapTriangles) return;
    patches_.push_back(rough_.back());
    rough_.pop_back();
  }
}

void Stage::Redraw(const Box& patch, bool isSmooth) {
  const Lens& lens = setting_->lens;
  const bool isForNow = !isSmooth && quality.antiAliasing > 0;
  if (isSmooth && !smooth_) smooth_.emplace(Surface::Kind::Smooth, lens.size);
  (isSmooth ? smooth_ : picture_)->Aim();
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
  const bool isCrowd = isForNow && TrianglesOf(solid) > cheapTriangles;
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
