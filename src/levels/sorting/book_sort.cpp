// Books stand out of order. Drag a book along its shelf: the books that it passes slide into the gap that it has left.
#include "levels/sorting/place_dropped_on.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/guide/mistake_hint.h"

namespace {

constexpr Seconds slideTime = 0.2s;

// Base of the book levels. A book at rest is on Layer::Bottom, a held or sliding one on Layer::Top.
class BookShelf : public BaseController {
 protected:
  explicit BookShelf(float tolerance) : tolerance_(tolerance) {}

  Node books_ = Child("Objects");
  const Vec bookSize_ = books_.Child(0).SpriteSize();
  std::vector<std::pair<Node, float>> finalX_;
  Vec gap_;  // where the held book will settle

  virtual void Arrange() = 0;
  virtual void MakeRoomFor(Node held) = 0;
  virtual bool CheckShelves() = 0;  // returns whether all books are in order

  Sequence Play() override {
    Arrange();
    hand_->keepsGrip = false;
    hand_->stopsMoves = true;  // picking up a book stops its shaking as a hint
    hand_->onMove = {this, [this](Node held) { MakeRoomFor(held); }};
    for (bool isSorted = false; !isSorted;) {
      hand_->EnableTouchInput();
      Node book = co_await hand_->Taken();
      book.SetLayer(Layer::Top);
      gap_ = book.Position();

      co_await hand_->Dropped();
      hand_->DismissTouchInput();
      if (Node other = BookBelow(book)) MoveGapTo(other);
      co_await book.MoveTo(gap_, slideTime);
      book.SetLayer(Layer::Bottom);
      isSorted = IsInPlace(book) && CheckShelves();
    }
    co_await FinishAfter(PlaySound("jigsaw_place"));
  }

  bool IsOnOtherShelf(Node book) const { return std::abs(book.Position().y - gap_.y) > bookSize_.y / 2; }

  // The held book takes the place of `other`. On the same shelf, each book in between slides to the next place, also
  // when a quick drag has passed several at once. On another shelf, only `other` moves, into the gap.
  void MoveGapTo(Node other) {
    if (IsOnOtherShelf(other)) return void(Run(SlideIntoGap(other)));
    const float from = gap_.x, to = other.Position().x;
    std::vector<Node> between = books_.Children();
    std::erase_if(between, [=, this](Node book) {
      const float x = book.Position().x;
      return book.Layer() != Layer::Bottom || IsOnOtherShelf(book) || (x - from) * (x - to) > 0;
    });
    std::ranges::sort(between, {}, [from](Node book) { return std::abs(book.Position().x - from); });
    for (Node book : between) Run(SlideIntoGap(book));
  }

  // Slides the book into the gap; its old place becomes the gap. Ignores the result of CheckShelves: the level can't be
  // won before the held book has landed.
  Sequence SlideIntoGap(Node book) {
    book.Get<Collider>()->SetEnabled(false);
    book.SetLayer(Layer::Top);
    book.SetOrder(-1);
    book.StopTweens();
    PlaySound("roll_paper");
    co_await book.MoveTo(std::exchange(gap_, book.Position()), slideTime);
    book.Get<Collider>()->SetEnabled(true);
    book.SetLayer(Layer::Bottom);
    book.SetOrder(0);
    if (IsInPlace(book)) CheckShelves();
  }

  // The book on which `held` was dropped. Empty if that book is locked, or is sliding: then it has got a new place
  // already.
  Node BookBelow(Node held) const {
    const std::vector<Node> books = books_.Children();
    std::vector<Rect> places;
    for (Node book : books) places.push_back(Rect::Around(book == held ? gap_ : book.Position(), book.SpriteSize()));
    const std::optional<size_t> place = PlaceDroppedOn(places, held, hand_);
    const Node book = place ? books[*place] : Node();
    return book && book != held && book.Get<Collider>()->IsEnabled() ? book : Node();
  }

  // False while the book is held or sliding.
  bool IsInPlace(Node book) const {
    float x = std::ranges::find(finalX_, book, &std::pair<Node, float>::first)->second;
    return book.Layer() == Layer::Bottom && std::abs(book.Position().x - x) <= tolerance_;
  }

  const float tolerance_;

 private:
  Ref<Picker> hand_ = object.Add<Picker>();
};

// One shelf. The scene shuffles the books, and gives the target x of each.
struct BookSort : BookShelf {
  BookSort() : BookShelf(0.1) {}
  const std::vector<float> finalXs_ = FromScene("finalX");

  void Arrange() override {
    for (Node book : books_.All<BoxCollider>()) finalX_.emplace_back(book, finalXs_.at(finalX_.size()));
  }

  void MakeRoomFor(Node held) override {
    const float x = held.Position().x;
    std::vector<Ref<Collider>> passed = CollidersTouching(held.Get<Collider>());
    std::erase_if(passed, [&](Node book) { return (book.Position().x - x) * (book.Position().x - gap_.x) >= 0; });
    if (passed.empty()) return;
    MoveGapTo(std::ranges::min(passed, {}, [x](Node book) { return std::abs(book.Position().x - x); }));
  }

  bool CheckShelves() override {
    return std::ranges::all_of(finalX_, [this](auto& entry) { return IsInPlace(entry.first); });
  }
};
COMPONENT(BookSort);

// Several shelves. The drawing shows the books in order, the scene shuffles them. Complete rows are locked.
struct MultiBookSort : BookShelf {
  MultiBookSort() : BookShelf(0.01) {}
  using RowItems = std::vector<std::string>;
  std::vector<RowItems> rows_ = FromScene("rows");  // the rows that aren't locked yet
  const std::vector<Vec> initPos_ = FromScene("initPos");
  const Seconds waitTime_ = FromScene("waitTime", 0.5s);  // hover time before a book on another shelf is swapped
  Node hovered_;
  Seconds hoverTime_ = 0s;
  Seconds frameTime_ = 0s;

  void EveryFrame(Seconds step) override { frameTime_ = step; }

  void Arrange() override {
    for (Node book : books_.Children()) {
      finalX_.emplace_back(book, book.Position().x);
      book.SetPosition(initPos_.at(book.Index()));
    }
    object.Add<MistakeHint>()->whatIsWrong = [this] { return OutOfOrder(); };
  }

  void MakeRoomFor(Node held) override {
    for (Node book : CollidersTouching(held.Get<Collider>())) {
      Vec way = book.Position() - held.Position();
      if (std::abs(way.x) >= bookSize_.x / 2 || std::abs(way.y) >= bookSize_.y / 2) continue;
      if (!IsOnOtherShelf(book) || HasHoveredOver(book)) MoveGapTo(book);
      return;
    }
  }

  bool HasHoveredOver(Node book) {
    if (std::exchange(hovered_, book) != book) hoverTime_ = 0s;
    hoverTime_ += frameTime_;
    if (hoverTime_ < waitTime_) return false;
    hovered_ = {};
    return true;
  }

  bool CheckShelves() override {
    std::erase_if(rows_, [this](const RowItems& row) {
      if (!IsComplete(row)) return false;
      for (const std::string& name : row) books_.Child(name).Get<Collider>()->SetEnabled(false);
      return true;
    });
    return rows_.empty();
  }

  // The misplaced books of rows that stand on one shelf, but out of order. Leaves out the held book: it would still be
  // shaking when dropped.
  std::vector<Node> OutOfOrder() const {
    std::vector<Node> wrong;
    for (const RowItems& row : rows_) {
      const float y = books_.Child(row[0]).Position().y;
      auto isBeside = [&](const std::string& name) { return std::abs(books_.Child(name).Position().y - y) < 0.1f; };
      if (!std::ranges::all_of(row, isBeside)) continue;
      for (const std::string& name : row)
        if (Node book = books_.Child(name); book.Layer() == Layer::Bottom && !IsInPlace(book)) wrong.push_back(book);
    }
    return wrong;
  }

  bool IsComplete(const RowItems& row) const {
    const float y = books_.Child(row.front()).Position().y;
    return std::ranges::all_of(row, [&](const std::string& name) {
      Node book = books_.Child(name);
      return IsInPlace(book) && std::abs(book.Position().y - y) <= tolerance_;
    });
  }
};
COMPONENT(MultiBookSort);

}  // namespace
