// Touch input for screens: finds the widget under a finger, and calls its functions.
#include "engine/camera.h"
#include "engine/inside.h"
#include "engine/objects/component_state.h"
#include "engine/time.h"
#include "engine/touch/fingers.h"
#include "engine/ui.h"
#include "engine/widgets/area.h"

namespace engine::inside {

namespace {

constexpr float fingertip = 132;  // minimum size of a touch area, in pixels

Vec OnScreen(Vec point) { return CameraNamed("UICamera")->ToWorld({point.x, point.y, 10}); }

// Whether all groups around a widget allow touches and clicks.
struct Leave {
  bool isTouched = true, hasButtons = true;
};

}  // namespace

struct Screens : Widgets {
  struct Hold {
    int finger = 0;
    Ref<Widget> hit, pressed, dragged;
    bool isOver = false;  // the finger is over the pressed widget
    bool isClick = true;  // false if the finger has moved too far for a click
    float size = 1;       // scale of the pressed widget before it shrank
  };
  std::vector<Hold> holds;

  struct {
    Node screen;
    Vec at;
    Seconds time;
  } lastPress;

  static Leave LeaveOf(Object* object) {
    Leave leave;
    for (; object && object->isOnScreen; object = object->parent)
      for (Component* component : object->components)
        if (auto* group = dynamic_cast<Group*>(component)) {
          leave.isTouched &= group->isTouched_;
          leave.hasButtons &= group->hasButtons_;
        }
    return leave;
  }

  static bool IsSeenAt(Object* object, Vec point) {
    for (object = object->parent; object; object = object->parent)
      if (object->window.width > 0 && !object->window.Contains(Inverse(object->World()).Point(point))) return false;
    return true;
  }

  static void AddAllAt(Vec point, Object& from, std::vector<Ref<Widget>>& found) {
    if (!from.isShown) return;
    if (from.isOnScreen)
      for (Component* component : from.components) {
        auto* widget = dynamic_cast<Widget*>(component);
        if (!widget || !widget->IsEnabled() || !widget->TakesTouchAt(point)) continue;
        if (IsSeenAt(&from, point) && LeaveOf(&from).isTouched) found.push_back(widget);
      }
    for (Object* child : from.children) AddAllAt(point, *child, found);
  }

  // Returns the widgets from front to back. Usually there is at most one, so the draw order needn't be calculated.
  static std::vector<Ref<Widget>> AllAt(Vec screenPoint) {
    std::vector<Ref<Widget>> found;
    AddAllAt(OnScreen(screenPoint), *RootObject(), found);
    if (found.size() < 2) return found;
    const std::vector<Object*>& order = BackToFront();
    std::ranges::stable_sort(found, std::greater(),
                             [&](const Ref<Widget>& widget) { return std::ranges::find(order, Object::Of(widget)); });
    return found;
  }
  static Ref<Widget> WidgetAt(Vec screenPoint) {
    std::vector<Ref<Widget>> found = AllAt(screenPoint);
    return found.empty() ? nullptr : found[0];
  }

  static Ref<Widget> RunningOr(Ref<Widget> hit) {
    for (Object* object = Object::Of(hit); object; object = object->parent)
      for (Component* component : object->components)
        if (auto* widget = dynamic_cast<Widget*>(component); widget && widget->IsRunning()) return widget;
    return hit;
  }

  // Offers an event to the widget that was hit, and then to those on its parents. Returns the first that accepts it.
  template <class F> static Ref<Widget> Offer(Ref<Widget> to, F wants) {
    for (Object* object = Object::Of(to); object; object = object->parent)
      for (Component* component : std::vector(object->components)) {
        auto* widget = dynamic_cast<Widget*>(component);
        if (!widget || !widget->IsEnabled()) continue;
        Ref<Widget> taker = widget;
        bool isTaken = false;
        Guard([&] { isTaken = wants(*widget); });
        if (!taker) return nullptr;  // the widget has destroyed itself
        if (isTaken) return taker;
      }
    return nullptr;
  }

  template <class F> static void Tell(const Ref<Widget>& widget, F what) {
    if (widget && widget.IsShown()) Guard([&] { what(*widget.operator->()); });
  }

  // Returns the screen instead of the widget, as a list may destroy the widget while the finger scrolls.
  Node At(Vec point) const override { return ScreenOf(WidgetAt(point)); }

  static Node ScreenOf(const Ref<Widget>& widget) {
    if (!widget) return {};
    Object* screen = Object::Of(widget);
    while (screen->parent && screen->parent->isOnScreen) screen = screen->parent;
    return screen->Handle();
  }

  void Handle(Node, const Finger& finger) override {
    if (finger.isNew) Press(finger);
    auto hold = std::ranges::find(holds, finger.index, &Hold::finger);
    if (hold == holds.end()) return;
    Move(*hold, finger);
    if (!finger.isLifted) return;
    Hold last = *hold;
    holds.erase(hold);
    Lift(last, finger);
  }

  void Press(const Finger& finger) {
    std::erase_if(holds, [&](const Hold& hold) { return hold.finger == finger.index; });
    Ref<Widget> hit = RunningOr(WidgetAt(finger.position));
    if (!hit || !LeaveOf(Object::Of(hit)).hasButtons) return;
    Hold hold{finger.index, hit};
    const Node screen = ScreenOf(hit);
    if (!IsSecondOfTwoTaps(screen, finger))
      hold.pressed = Offer(hit, [&](Widget& widget) { return widget.HandlePress(finger); });
    hold.isOver = true;
    if (hold.pressed) {
      hold.size = hold.pressed.Scale().x;
      lastPress = {screen, finger.position, TimeSinceStart()};
    }
    holds.push_back(hold);
  }

  // Whether this is the second tap of a double tap whose first tap has opened another screen under the finger. That
  // screen ignores the tap, but can be dragged.
  bool IsSecondOfTwoTaps(Node screen, const Finger& finger) const {
    constexpr Seconds betweenTaps = 0.7s;
    const bool isSoon = lastPress.screen != Node() && TimeSinceStart() - lastPress.time < betweenTaps;
    const float apart = Length(finger.position - lastPress.at) * Canvas().height / Screen().height;
    return isSoon && screen != lastPress.screen && apart < fingertip;
  }

  // A button shrinks while it is pressed. Returns the finger's position in screen pixels, moved towards the button's
  // middle by the same factor, so that a finger near the edge stays on the button.
  static Vec PointOn(const Hold& hold, const Finger& finger) {
    const Vec middle = CameraNamed("UICamera")->ToScreen(hold.pressed.Position());
    return middle + (finger.position - middle) * (hold.pressed.Scale().x / hold.size);
  }
  static bool IsOver(const Hold& hold, const Finger& finger) {
    return hold.pressed->TakesTouchAt(OnScreen(PointOn(hold, finger)));
  }

  void Move(Hold& hold, const Finger& finger) {
    if (hold.isClick && Length(finger.swipe) > longestClick) {
      hold.isClick = false;
      Ref<Widget> from = hold.hit;
      Ref<Widget> dragged = Offer(from, [&](Widget& widget) { return widget.HandleDragBegin(finger); });
      hold.dragged = dragged;
      if (dragged && dragged != hold.pressed) {
        if (hold.isOver) Tell(hold.pressed, [](Widget& widget) { widget.HandleExit(); });
        hold.pressed = nullptr;
      }
    }
    if (hold.pressed) {
      bool isOver = IsOver(hold, finger);
      if (isOver != std::exchange(hold.isOver, isOver))
        Tell(hold.pressed, [&](Widget& widget) { isOver ? void(widget.HandlePress(finger)) : widget.HandleExit(); });
    }
    Tell(hold.dragged, [&](Widget& widget) { widget.HandleDrag(finger); });
  }

  void Lift(const Hold& hold, const Finger& finger) {
    Tell(hold.dragged, [&](Widget& widget) { widget.HandleDragEnd(finger); });
    if (!hold.isOver || !hold.pressed) return;
    const Node there = At(PointOn(hold, finger));
    // Whether another screen has opened in front of the widget
    const bool isCovered = there && there != ScreenOf(hold.pressed);
    Tell(hold.pressed, [&](Widget& widget) { widget.HandleRelease(finger); });
    if (hold.pressed && !isCovered && LeaveOf(Object::Of(hold.pressed)).hasButtons)
      Tell(hold.pressed, [&](Widget& widget) { widget.HandleClick(finger); });
  }
};

namespace {

struct Begin {
  Screens screens;
  Begin() { widgets = &screens; }
} begin;

}  // namespace

}  // namespace engine::inside

namespace engine {

std::vector<Ref<Widget>> AllWidgetsAt(Vec screenPoint) { return inside::Screens::AllAt(screenPoint); }

// The touch area of small widgets is larger than their image.
bool Widget::TakesTouchAt(Vec worldPoint) const {
  inside::Object& node = *inside::Object::Of(object);
  Rect area = inside::AreaWithAllBelow(node);
  const Vec scale = object.WorldScale();
  if (area.width <= 0 || scale.x * scale.y == 0) return false;  // with a scale of 0 it would cover everything
  float wider = std::max(inside::fingertip - area.width, 0.f), higher = std::max(inside::fingertip - area.height, 0.f);
  Vec point = inside::Inverse(node.World()).Point(worldPoint);
  return Rect(area.x - wider / 2, area.y - higher / 2, area.width + wider, area.height + higher).Contains(point);
}

}  // namespace engine
