#include "engine/draw/changes.h"

#include <algorithm>

namespace engine::draw {

namespace {

using Marks = std::span<const Batches::Mark>;

// Cost of an additional patch, as a number of pixels that could be drawn in that time
constexpr float pixelsPerPatch = 10000;
constexpr size_t farthest = 30;  // number of shapes in which PlaceOf searches for a match

size_t PlaceOf(const Batches::Mark& mark, Marks marks) {
  marks = marks.first(std::min(marks.size(), farthest));
  return size_t(std::ranges::find(marks, mark) - marks.begin());
}

// Removes the part that is equal at the end of both lists.
void DropCommonEnd(Marks& a, Marks& b) {
  while (!a.empty() && !b.empty() && a.back() == b.back()) a = a.first(a.size() - 1), b = b.first(b.size() - 1);
}

}  // namespace

void Patches::Add(Box box) {
  box = box.Grown(1).Within(all_);
  if (box.IsEmpty()) return;
  auto isDearerAlone = [&](const Box& other) {
    Box both = box;
    both.Add(other);
    return both.Area() <= box.Area() + other.Area() + pixelsPerPatch;
  };
  for (auto near = patches_.begin(); (near = std::ranges::find_if(patches_, isDearerAlone)) != patches_.end();) {
    box.Add(*near);
    patches_.erase(near);
  }
  patches_.push_back(box);
}

// A simple diff: shapes that are found in the same order in both lists count as unchanged.
void Patches::AddDifferences(Marks before, Marks now) {
  DropCommonEnd(before, now);
  auto drop = [this](Marks& marks, size_t count) {
    for (const Batches::Mark& mark : marks.first(count)) Add(mark.pixels);
    marks = marks.subspan(count);
  };
  while (!before.empty() && !now.empty()) {
    const size_t gone = PlaceOf(now.front(), before), come = PlaceOf(before.front(), now);
    const bool isGone = gone < std::min(before.size(), farthest), isNew = come < std::min(now.size(), farthest);
    if (gone == 0) before = before.subspan(1), now = now.subspan(1);
    else if (isGone && (!isNew || gone <= come)) drop(before, gone);
    else if (isNew) drop(now, come);
    else drop(before, 1), drop(now, 1);
  }
  drop(before, before.size()), drop(now, now.size());
}

}  // namespace engine::draw
