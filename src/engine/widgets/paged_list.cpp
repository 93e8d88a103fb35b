#include <cmath>

#include "engine/inside.h"
#include "engine/scroll.h"
#include "engine/widgets/area.h"

namespace engine {

PagedList::PagedList()
    : template_(Child("Page")), pageLength_(FromScene("pageLength", 0)), snaps_(FromScene("snaps", IsHorizontal())) {
  if (!template_) return;
  templateAt_ = template_.LocalPosition();
  template_.Hide();
  if (pageLength_ <= 0) pageLength_ = WindowLength();
  if (int count = FromScene("count", 0); count > 0) Init(count, [](Node, int) {});
}

// Removes pages from made_ before it destroys them, as callbacks of their components may use the list.
template <class F> void PagedList::Remove(F isMeant) {
  std::vector<Node> gone;
  std::erase_if(made_, [&](const Made& made) {
    if (isMeant(made.page)) gone.push_back(made.node);
    return isMeant(made.page);
  });
  for (Node node : gone) node.Destroy();
}

void PagedList::Init(int count, Callback<Node, int> fill) {
  fill_ = std::move(fill);
  lastPageLength_ = pageLength_;
  SetScrollOffset(0);
  count_ = std::max(count, 0);
  Refresh();
}

void PagedList::SetCount(int count) {
  count_ = std::max(count, 0);
  Remove([this](int page) { return page >= count_; });
  if (goal_) goal_ = std::min(*goal_, count_ - 1);
  maxOffset_ = MeasureMaxOffset();
  KeepNear(0, count_);
}

void PagedList::Refresh() {
  Remove([](int) { return true; });
  maxOffset_ = MeasureMaxOffset();
  KeepNear(0, count_);
}

// ---- Positions

float PagedList::LengthOf(int page) const { return page == count_ - 1 ? lastPageLength_ : pageLength_; }
float PagedList::StartOf(int page) const { return float(page) * pageLength_; }
float PagedList::BeginOf(int page) const { return StartOf(page) - ScrollOffset(); }
float PagedList::MeasureMaxOffset() {
  return count_ > 0 ? std::max(StartOf(count_ - 1) + lastPageLength_ - WindowLength(), 0.f) : 0;
}

void PagedList::SetLastPageLength(float length) {
  lastPageLength_ = length;
  maxOffset_ = MeasureMaxOffset();
}

// A short last page can't reach the beginning of the window: it stops where the list ends.
float PagedList::SnapOffset(int page) const { return std::min(StartOf(page), maxOffset_); }

int PagedList::NearestPage() const {
  auto distance = [this](int page) { return std::abs(SnapOffset(page) - ScrollOffset()); };
  int nearest = count_ > 0 ? 0 : -1;
  for (int page = std::max(int(ScrollOffset() / pageLength_) - 1, 0); page < count_; page++) {
    if (distance(page) < distance(nearest)) nearest = page;
    if (BeginOf(page) > 0) break;
  }
  return nearest;
}

Node PagedList::Page(int page) const {
  auto made = std::ranges::find(made_, page, &Made::page);
  return made == made_.end() ? Node() : made->node;
}

// ---- Creating and destroying pages

void PagedList::Make(int page) {
  Node node = content_.CreateCopy(template_);
  node.SetName("Page" + std::to_string(page));
  made_.push_back({page, node});
  node.SetLocalPosition(templateAt_ + (IsHorizontal() ? Vec(StartOf(page), 0) : Vec(0, -StartOf(page))));
  node.Show();
  fill_(node, page);
}

void PagedList::KeepNear(float margin, int mostNew) {
  if (!template_ || !fill_) return;
  float window = WindowLength();
  Remove([&](int page) { return BeginOf(page) > 2 * window || BeginOf(page) + LengthOf(page) < -window; });
  for (int page = 0; page < count_ && mostNew > 0 && BeginOf(page) < window + margin; page++) {
    if (BeginOf(page) + LengthOf(page) <= -margin || Page(page)) continue;
    Make(page);
    mostNew--;
  }
}

void PagedList::WhenMoved() { KeepNear(0, count_); }

void PagedList::EveryFrame(Seconds time) {
  ScrollView::EveryFrame(time);
  KeepNear(WindowLength() / 2, 1);  // creates pages before they are visible, at most one per frame
}

// ---- Snapping

void PagedList::WhenLetGo() {
  goal_.reset();
  if (!snaps_ || count_ == 0) return;
  constexpr float fling = 50;  // in pixels per second; a faster flick turns the page
  int page = NearestPage();
  float begin = SnapOffset(page) - ScrollOffset();
  if (Velocity() > fling && begin <= 0) page++;
  if (Velocity() < -fling && begin >= 0) page--;
  SnapTo(page);
}

void PagedList::SnapTo(int page) { goal_ = std::clamp(page, 0, std::max(count_ - 1, 0)); }

std::optional<float> PagedList::Goal() {
  if (!goal_) return {};
  return SnapOffset(*goal_);
}

void PagedList::SetScrollOffset(float way) {
  goal_.reset();
  ScrollView::SetScrollOffset(way);
}

void PagedList::JumpTo(int page, float further) {
  SetScrollOffset(std::clamp(StartOf(std::clamp(page, 0, std::max(count_ - 1, 0))) + further, 0.f, maxOffset_));
}
COMPONENT(PagedList);

// ---- PageDots

PageDots::PageDots() {
  std::string name = FromScene("follows", std::string());
  for (Node above = object.Parent(); above && !name.empty() && !list_; above = above.Parent())
    if (Node list = above.Child(name)) Follow(list.Add<PagedList>());
}

void PageDots::Follow(Ref<PagedList> list) {
  list_ = list;
  pages_ = -1;
  Update();
}

void PageDots::EveryFrame(Seconds) { Update(); }

void PageDots::Update() {
  if (!list_ || (list_->NearestPage() == page_ && list_->Count() == pages_)) return;
  page_ = list_->NearestPage();
  if (int count = list_->Count(); std::exchange(pages_, count) != count) PlaceDots();
  if (page_ >= 0) ShowPage();
}

void PageDots::PlaceDots() {
  constexpr float gap = 96;
  int count = std::min(pages_, 5);
  for (int i = object.ChildCount(); i < count; i++)
    object.CreateCopy(object.Child(0)).SetName("Dot" + std::to_string(i));
  dots_ = object.Children();
  for (int i = 0; i < int(dots_.size()); i++) {
    dots_[i].Show(i < count);
    dots_[i].SetLocalPosition({(float(i) - float(count - 1) / 2) * gap, 0});
    dots_[i].Add<Button>()->OnClick({this, [this, i] { GoTo(i); }});
  }
}

void PageDots::ShowPage() {
  int last = std::min(pages_, 5) - 1;
  big_ = pages_ < 5 || page_ <= 2 ? page_ : page_ < pages_ - 3 ? 2 : page_ + 5 - pages_;
  for (int i = 0; i <= last; i++) {
    bool isSmall = (i == 0 && page_ >= 3) || (i == last && page_ < pages_ - 3);
    std::string_view look = i == big_ ? "dotBig" : isSmall ? "dotSmall" : "dotMid";
    for (Node part : dots_[i].Children()) part.Show(part.Name() == look);
  }
  Node big = dots_[big_].Child("dotBig");
  if (std::vector<Ref<Text>> texts = big.All<Text>(); !texts.empty()) texts[0]->SetNumber(page_ + 1);
}

void PageDots::GoTo(int dot) {
  if (list_ && dot != big_) list_->SnapTo(page_ + dot - big_);
}
COMPONENT(PageDots);

}  // namespace engine
