// Scroll views and paged lists.
#ifndef ENGINE_SCROLL_H
#define ENGINE_SCROLL_H

#include "engine/ui.h"

namespace engine {

// Follows the finger exactly, scrolls on when it is lifted, and slows down smoothly. The node itself is the window; its
// child "Content" moves. All of this also works while the game is paused.
class ScrollView : public Widget {
 public:
  ScrollView();
  Node Content() const { return content_; }
  bool IsHorizontal() const { return isHorizontal_; }

  float Position() const;   // 0 at the bottom or at the left, 1 at the other end
  void SetPosition(float);  // does nothing if the whole content fits into the window
  // Brings the item to the centre of the window, as far as the content reaches
  void ScrollTo(Node item, Seconds = 0.8s);

  float ScrollOffset() const { return offset_; }  // in pixels from the beginning, which is the top or the left
  virtual void SetScrollOffset(float);
  float Velocity() const { return velocity_; }  // in pixels per second, positive towards the end
  void SetVelocity(float velocity) { velocity_ = velocity; }

  bool IsDragged() const { return isDragged_; }
  void EndDrag();                                   // ends the drag, even if the finger is still down
  Vec PointerPosition() const { return pointer_; }  // position of the dragging finger, in screen pixels
  void OnDragBegin(Callback<> callback) { dragBegan_ = std::move(callback); }
  void OnDragEnd(Callback<> callback) { dragEnded_ = std::move(callback); }

 protected:
  virtual float MeasureMaxOffset();  // the greatest scroll offset
  virtual void WhenMoved() {}
  virtual void WhenLetGo() {}
  // The scroll offset to which the view moves when no finger drags it; empty: it slows down and stops anywhere
  virtual std::optional<float> Goal() { return {}; }

  bool HandlePress(const Finger&) override;
  void HandleExit() override { isHeld_ = false; }
  void HandleRelease(const Finger&) override { isHeld_ = false; }
  bool HandleDragBegin(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleDragEnd(const Finger&) override;
  void BeforeFirstFrame() override;
  void EveryFrame(Seconds) override;
  void WhenHidden() override;
  bool IsRunning() const override;

  float WindowLength() const;
  void Put(float offset);

  Node content_;
  Vec start_;  // position of the content at scroll offset 0
  float offset_ = 0, maxOffset_ = 0;

 private:
  bool isHorizontal_, isDragged_ = false, isHeld_ = false;
  int dragFinger_ = 0;  // index of the finger that began the last drag
  float velocity_ = 0, offsetAtDrag_ = 0, dragFrom_ = 0;
  std::vector<float> recentOffsets_;  // scroll offsets in the last frames of a drag, for the velocity
  Vec pointer_;
  Callback<> dragBegan_, dragEnded_;
};

// A list of pages, of which only those near the window exist. The list's child "Page" is the template, at the position
// of the first page. Each page that comes near the window is a new copy of the template, so nothing is left over from
// another page. Late callbacks for a destroyed page have no effect.
class PagedList : public ScrollView {
 public:
  PagedList();
  void Init(int count, Callback<Node, int> fill);  // `fill` is called for each page that is created
  void SetScrollOffset(float) override;            // also cancels SnapTo
  int Count() const { return count_; }
  void SetCount(int);             // keeps the scroll offset
  void Refresh();                 // recreates the existing pages
  void SetLastPageLength(float);  // the last page may be shorter than the others

  void JumpTo(int page, float further = 0);
  int NearestPage() const;
  Node Page(int) const;           // empty if the page doesn't exist at the moment
  float BeginOf(int page) const;  // distance from the beginning of the window to the beginning of the page
  void SnapTo(int page);          // scrolls to the page, and settles there

 private:
  float MeasureMaxOffset() override;
  void WhenMoved() override;
  void WhenLetGo() override;
  std::optional<float> Goal() override;
  void EveryFrame(Seconds) override;

  float LengthOf(int page) const;
  float StartOf(int page) const;
  float SnapOffset(int page) const;  // the scroll offset at which the list settles on this page
  void Make(int page);
  void KeepNear(float margin, int mostNew);
  template <class F> void Remove(F isMeant);

  struct Made {
    int page;
    Node node;
  };
  std::vector<Made> made_;
  Node template_;
  Vec templateAt_;
  float pageLength_, lastPageLength_ = 0;
  bool snaps_;
  int count_ = 0;
  std::optional<int> goal_;
  Callback<Node, int> fill_;
};

// Shows the position in a PagedList by at most five dots. The scene names the list with { "follows": "List" }, or the
// code calls Follow. The big dot shows the page number; a small dot at either end means that the current page has at
// least three more on that side. The first child is the template of a dot, and contains "dotSmall", "dotMid" and
// "dotBig". A tap on a dot scrolls to its page.
class PageDots : public Component {
 public:
  PageDots();
  void Follow(Ref<PagedList>);

 private:
  void EveryFrame(Seconds) override;
  void Update();
  void PlaceDots();
  void ShowPage();
  void GoTo(int dot);

  Ref<PagedList> list_;
  std::vector<Node> dots_;
  int page_ = -1, pages_ = -1, big_ = -1;
};

}  // namespace engine
#endif
