// What is larger than the window it is seen through: scroll views and lists of pages.
#ifndef ENGINE_SCROLL_H
#define ENGINE_SCROLL_H

#include "engine/ui.h"

namespace engine {

// It follows the finger exactly, runs on when it is let go, and settles softly. The thing itself is the window; its
// child "Content" moves. All of that goes on while the game stands still.
class ScrollView : public Widget {
 public:
  ScrollView();
  Node Content() const { return content_; }
  bool IsHorizontal() const { return isHorizontal_; }

  float Position() const;                    // 0 at the bottom or the left, 1 at the other end
  void SetPosition(float);                   // nothing happens when all of it can be seen
  void ScrollTo(Node item, Seconds = 0.8s);  // to the middle of the window, as far as it goes

  float ScrollOffset() const { return offset_; }  // pixels from its beginning: the top or the left
  virtual void SetScrollOffset(float);
  float Velocity() const { return velocity_; }  // pixels a second, above 0 towards the end
  void SetVelocity(float velocity) { velocity_ = velocity; }

  bool IsDragged() const { return isDragged_; }
  void EndDrag();                                   // the finger that drags it doesn't any more
  Vec PointerPosition() const { return pointer_; }  // of that finger, in pixels of the screen
  void OnDragBegin(Callback<> callback) { dragBegan_ = std::move(callback); }
  void OnDragEnd(Callback<> callback) { dragEnded_ = std::move(callback); }

 protected:
  virtual float MeasureMaxOffset();  // how far it can be scrolled
  virtual void WhenMoved() {}
  virtual void WhenLetGo() {}
  virtual std::optional<float> Goal() { return {}; }  // where it settles; nothing: wherever it comes to rest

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
  Vec start_;  // where the content stands at its beginning
  float offset_ = 0, length_ = 0;

 private:
  bool isHorizontal_, isDragged_ = false, isHeld_ = false;
  int dragger_ = 0;  // the finger that has begun to drag last
  float velocity_ = 0, offsetAtDrag_ = 0, dragFrom_ = 0;
  std::vector<float> latest_;  // ways of the last frames of a drag
  Vec pointer_;
  Callback<> dragBegan_, dragEnded_;
};

// Pages one after the other, of which only those near the window exist. Its child "Page" is how one looks, and stands
// where the first one stands. Every page is made anew when it comes near, so nothing of another one is left on it, and
// what was still on its way for one that is gone goes nowhere.
class PagedList : public ScrollView {
 public:
  PagedList();
  void Init(int count, Callback<Node, int> fill);  // fills a new page
  void SetScrollOffset(float) override;            // also ends a SnapTo
  int Count() const { return count_; }
  void SetCount(int);             // it stays where it is
  void Refresh();                 // the pages that exist are made anew
  void SetLastPageLength(float);  // it may be shorter than the others

  void JumpTo(int page, float further = 0);
  int NearestPage() const;
  Node Page(int) const;           // nothing if it doesn't exist at the moment
  float BeginOf(int page) const;  // from the beginning of the window
  void SnapTo(int page);          // and it settles there

 private:
  float MeasureMaxOffset() override;
  void WhenMoved() override;
  void WhenLetGo() override;
  std::optional<float> Goal() override;
  void EveryFrame(Seconds) override;

  float LengthOf(int page) const;
  float StartOf(int page) const;
  float SnapOffset(int page) const;  // the way at which the list settles on it
  void Make(int page);
  void KeepNear(float margin, int mostNew);
  template <class F> void Remove(F isMeant);

  struct Made {
    int page;
    Node thing;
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

// At most five dots tell where a list stands: the one that their scene names, { "follows": "List" }, or another. The
// big one bears the page's number; small ones at an edge say that there is more. Its first child is how a dot looks,
// with "dotSmall", "dotMid" and "dotBig" in it. A tap goes to that page.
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
