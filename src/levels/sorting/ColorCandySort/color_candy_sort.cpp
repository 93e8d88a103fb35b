// Sweets of three colours lie mixed in three jars. Drag each into the jar of its colour, then put the stoppers on.
#include "levels/sorting/color_ball.h"
#include "levels/toolkit/guide/guides.h"

namespace {

// Drags a stopper. Stoppers have no physics body, so they pass through the glass.
struct ColorBallPlugScript : BallPicker {
  ColorBallPlugScript() { takes = {"Plug"}; }
  void SetPlugOnTouchDownAndUpCallback(Callback<Node> down, Callback<Node> up) { onTake = down, onDrop = up; }
  void ReleaseCurObj() { LetGo(); }
};
COMPONENT(ColorBallPlugScript);

struct ColorCandySortController : BaseController {
  Node ballRoot_ = Child("Ball"), plugRoot_ = Child("Plug");
  Ref<Puppet> gingerbread_ = Child("Gingerbread");
  std::vector<Vec> openMouths_ =
      FromScene("plugTargetPosList", std::vector<Vec>{{-2.48, 4.06}, {-0.13, 4.06}, {2.2, 4.06}});
  int plugMaxSortOrder_ = 10;
  Lasting guide_;

  struct Band {
    char letter;  // first letter of the names of its sweets
    float from, to;
  };
  static constexpr Band bands[] = {{'r', -3.43, -1.56}, {'b', -1.08, 0.79}, {'y', 1.28, 3.1}};

  Sequence Play() override {
    plugRoot_.SetPosition({.x = MainCamera()->ToWorld({Screen().width, 0}).x + 3});
    co_await SortCandies();
    gingerbread_->Play("cheers");
    co_await PutInPlug();
    co_await FinishAfter(1s);
  }

  Sequence SortCandies() {
    Ref<ColorBallDragScript> drag = object.Add<ColorBallDragScript>();
    drag->IsSwipeTriggerClick = true;
    drag->SetBallOnTouchDownAndUpCallback([](Node candy) { candy.Get<Body>()->SetGravityScale(0); },
                                          [](Node candy) { candy.Get<Body>()->SetGravityScale(7); });
    co_await drag->SortUntil([this] { return std::ranges::all_of(ballRoot_.Children(), IsInPlace); });
  }

  static bool IsInPlace(Node candy) {
    const float x = candy.Position().x;
    for (const Band& band : bands)
      if (candy.Name().starts_with(band.letter)) return x >= band.from && x <= band.to;
    return true;
  }

  // ---- The stoppers

  Sequence PutInPlug() {
    plugRoot_.Show();
    co_await plugRoot_.MoveTo({.x = 0}, 0.5s);
    guide_ = ShowDragGuide(object, GrabArea(plugRoot_.Child(0)).Centre(), plugRoot_.ToWorld(openMouths_[0]));
    Ref<ColorBallPlugScript> drag = object.Add<ColorBallPlugScript>();
    drag->SetPlugOnTouchDownAndUpCallback({this, &ColorCandySortController::Grab},
                                          {this, &ColorCandySortController::LetGo});
    drag->SetBallOnSwipeCallback({this, &ColorCandySortController::LookForMouth});
    drag->Init();
    co_await Until([this] { return openMouths_.empty(); });
    drag->Unload();
  }

  void Grab(Node plug) {
    guide_.Stop();
    plug.Get<Collider>()->SetEnabled(false);
    for (Node part : plug.Children()) part.SetOrder(plugMaxSortOrder_++);
  }

  void LookForMouth(Node plug) {
    auto isNear = [](Vec way) { return Dot(way, way) < 0.5f; };
    if (SealOneThat(isNear, plug)) object.Get<ColorBallPlugScript>()->ReleaseCurObj();
  }

  // A stopper that is dropped on or above an open jar seals the jar. A tapped stopper seals the open jar in its column,
  // or else any open jar.
  void LetGo(Node plug) {
    const bool isTapped = object.Get<ColorBallPlugScript>()->WasTapped();
    auto isOverJar = [=](Vec way) { return std::abs(way.x) < 1.15f && (isTapped || way.y < 6); };
    auto isAny = [=](Vec) { return isTapped; };
    plug.Get<Collider>()->SetEnabled(!SealOneThat(isOverJar, plug) && !SealOneThat(isAny, plug));
  }

  bool SealOneThat(auto accepts, Node plug) {
    auto mouth = std::ranges::find_if(openMouths_, [=](Vec place) { return accepts(place - plug.LocalPosition()); });
    if (mouth == openMouths_.end()) return false;
    Run(Seal(plug, *mouth));
    openMouths_.erase(mouth);
    return true;
  }

  // The cork ends up behind the glass, the lid in front of it.
  Sequence Seal(Node plug, Vec mouth) {
    gingerbread_->Play("cheers");
    co_await plug.LocalMoveTo(mouth + Vec(0, 0.5), 0.5s);
    plug.Child(0).SetOrder(1);
    plug.Child(1).SetOrder(5);
    plug.LocalMoveTo(mouth, 0.5s);
  }
};
COMPONENT(ColorCandySortController);

}  // namespace
