// Sweets of three colours lie mixed in three jars. Drag each into the one of its colour, and its like follow it out of
// the same jar. For each jar that is done the sugar mouse gets a sweet. Put a stopper on, and the others go by
// themselves.
#include <set>

#include "engine/body.h"
#include "engine/random.h"
#include "levels/sorting/color_ball.h"
#include "levels/toolkit/guide/guides.h"

namespace {

// Takes a stopper, which has no body and passes through the glass.
struct ColorBallPlugScript : BallPicker {
  ColorBallPlugScript() { takes = {"Plug"}; }
  void SetPlugOnTouchDownAndUpCallback(Callback<Node> down, Callback<Node> up) { onTake = down, onDrop = up; }
  void ReleaseCurObj() { LetGo(); }
};
COMPONENT(ColorBallPlugScript);

struct ColorCandySortController : BaseController {
  Node ballRoot_ = Child("Ball"), plugRoot_ = Child("Plug");
  Ref<Puppet> gingerbread_ = Child("Gingerbread"), mouse_ = Child("Nibbler");
  std::vector<Vec> openMouths_ =
      FromScene("plugTargetPosList", std::vector<Vec>{{-2.48, 4.06}, {-0.13, 4.06}, {2.2, 4.06}});
  int plugMaxSortOrder_ = 10;
  Lasting guide_;
  std::set<size_t> fedFrom_;  // jars
  bool isMouseEating_ = false;

  struct Band {
    char letter;  // with which the names of its sweets begin
    float from, to;
    const char *jar, *lid;  // and its colour
    bool Holds(float x) const { return x >= from && x <= to; }
  };
  static constexpr Band bands[] = {{'r', -3.43, -1.56, "red_Bottle", "#f4574a"},
                                   {'b', -1.08, 0.79, "blue_Bottle", "#58aef0"},
                                   {'y', 1.28, 3.1, "yellow_Bottle", "#ffc844"}};

  Sequence Play() override {
    plugRoot_.SetPosition({.x = MainCamera()->ToWorld({Screen().width, 0}).x + 3});
    co_await SortCandies();
    gingerbread_->Play("cheers");
    co_await PutInPlug();
    co_await Until([this] { return !isMouseEating_; });
    co_await FinishAfter(1s);
  }

  Sequence SortCandies() {
    Ref<ColorBallDragScript> drag = object.Add<ColorBallDragScript>();
    drag->IsSwipeTriggerClick = true;
    drag->SetBallOnTouchDownAndUpCallback([](Node candy) { candy.Get<Body>()->SetGravityScale(0); },
                                          [](Node candy) { candy.Get<Body>()->SetGravityScale(7); });
    After(1s, [=, this] { ShowHowToTake(drag); });
    Sequence watching = WatchJars(drag), following = LetFollow(drag);
    co_await drag->SortUntil([this] { return std::ranges::all_of(ballRoot_.Children(), IsInPlace); });
    watching.Stop();
    following.Stop();
    for (size_t i = 0; i < std::size(bands); i++) Run(FeedMouse(i));
  }

  void ShowHowToTake(Ref<ColorBallDragScript> drag) {
    drag->ShowHowToTake([this](Node candy) {
      const auto own = std::ranges::find(bands, candy.Name()[0], &Band::letter);
      return own == std::end(bands) ? Node() : Child(own->jar);
    });
  }

  Sequence WatchJars(Ref<ColorBallDragScript> drag) {
    std::array<bool, std::size(bands)> isPraised{};
    while (true) {
      for (size_t i = 0; i < std::size(bands); i++) {
        const std::vector<Node> candies = In(bands[i]);
        if (!IsSorted(bands[i])) isPraised[i] = false;
        else if (!isPraised[i] && std::ranges::all_of(candies, [=](Node candy) { return drag->HasSettled(candy); }))
          isPraised[i] = true, Praise(candies), Run(FeedMouse(i));
      }
      co_await 0.1s;
    }
  }

  // Whoever has come home calls those that lay in the same wrong jar.
  Sequence LetFollow(Ref<ColorBallDragScript> drag) {
    std::vector<const Band*> jars(ballRoot_.ChildCount());
    for (;; co_await 0.1s)
      for (Node candy : ballRoot_.Children()) {
        if (!drag->HasSettled(candy)) continue;
        const auto now = std::ranges::find_if(bands, [=](const Band& band) { return IsWithin(band, candy); });
        if (now == std::end(bands)) continue;
        const Band* before = std::exchange(jars.at(candy.Index()), now);
        if (!before || before == now || !candy.Name().starts_with(now->letter)) continue;
        for (Seconds later = 0s; Node other : In(*before))
          if (other.Name().starts_with(now->letter) && drag->IsLeftAlone(other))
            Run(Follow(drag, other, Child(now->jar), std::exchange(later, later + 0.25s)));
      }
  }

  Sequence Follow(Ref<ColorBallDragScript> drag, Node candy, Node jar, Seconds later) {
    co_await later;
    if (!drag || !drag->IsLeftAlone(candy)) co_return;
    PlaySound("pop_2", 1, true);
    co_await drag->BringTo(jar, candy);
  }

  // It takes one after the other, in three bites.
  Sequence FeedMouse(size_t number) {
    const std::vector<Node> jar = In(bands[number]);
    if (jar.empty() || !fedFrom_.insert(number).second) co_return;
    co_await Until([this] { return !isMouseEating_; });
    isMouseEating_ = true;
    const Node sweet = object.CreateCopy(std::ranges::max(jar, {}, [](Node candy) { return candy.Position().y; }));
    sweet.Get<ColorBall>().Remove();
    sweet.Get<Body>().Remove();
    sweet.Get<Collider>().Remove();
    sweet.SetLayer(Layer::Top);
    const Vec mouth = mouse_.Child("Mouth").Position();
    co_await sweet.MoveTo({.y = sweet.Position().y + 0.8f}, 0.2s, Ease::OutSine);
    co_await sweet.MoveTo(mouth, 0.5s, Ease::InOutSine);
    for (float size : {0.7f, 0.4f, 0.f}) {
      mouse_->Play("bites");
      PlaySound("eat", 1, true);
      co_await sweet.ScaleTo(size, 0.1s);
      co_await 0.2s;
    }
    sweet.Destroy();
    mouse_.ScaleTo(mouse_.Scale().x * 1.07f, 0.3s, Ease::OutBack);
    isMouseEating_ = false;
  }

  void Praise(const std::vector<Node>& jar) {
    PlaySound("match_success", 1, true);
    gingerbread_->Play("cheers");
    for (Node candy : jar) {
      candy.Get<Body>()->SetGravityScale(1);
      candy.Get<Body>()->AddImpulse({0, Random::Real(2, 3)});
    }
  }

  bool IsSorted(const Band& band) const {
    return std::ranges::all_of(ballRoot_.Children(), [&](Node candy) {
      return IsWithin(band, candy) == candy.Name().starts_with(band.letter);
    });
  }

  std::vector<Node> In(const Band& band) const {
    std::vector<Node> candies = ballRoot_.Children();
    std::erase_if(candies, [&](Node candy) { return !IsWithin(band, candy); });
    return candies;
  }

  static bool IsWithin(const Band& band, Node candy) { return band.Holds(candy.Position().x); }

  static bool IsInPlace(Node candy) {
    for (const Band& band : bands)
      if (candy.Name().starts_with(band.letter)) return IsWithin(band, candy);
    return true;
  }

  // ---- The stoppers

  Sequence PutInPlug() {
    plugRoot_.Show();
    co_await plugRoot_.MoveTo({.x = 0}, 0.5s);
    guide_ = ShowDragGuide(object, plugRoot_.Child(0).Position(), plugRoot_.ToWorld(openMouths_[0]));
    Ref<ColorBallPlugScript> drag = object.Add<ColorBallPlugScript>();
    drag->SetPlugOnTouchDownAndUpCallback({this, &ColorCandySortController::Grab},
                                          {this, &ColorCandySortController::LetGo});
    drag->SetBallOnSwipeCallback({this, &ColorCandySortController::LookForMouth});
    drag->Init();
    const size_t all = openMouths_.size();
    co_await Until([=, this] { return openMouths_.size() < all; });
    drag->Unload();
    for (Node plug : plugRoot_.Children()) {
      if (!plug.Get<Collider>()->IsEnabled()) continue;
      co_await 0.35s;
      Grab(plug);
      const Band& own = bands[plug.Index()];
      auto isOwnJar = [&](Vec way) { return own.Holds(plug.LocalPosition().x + way.x); };
      if (!SealOneThat(isOwnJar, plug)) SealOneThat([](Vec) { return true; }, plug);
    }
    co_await 1s;
  }

  void Grab(Node plug) {
    plug.Get<Collider>()->SetEnabled(false);
    for (Node part : plug.Children()) part.SetOrder(plugMaxSortOrder_++);
  }

  void LookForMouth(Node plug) {
    guide_.Stop();
    auto isNear = [](Vec way) { return Dot(way, way) < 0.5f; };
    if (SealOneThat(isNear, plug)) object.Get<ColorBallPlugScript>()->ReleaseCurObj();
  }

  // Anywhere over a jar will do. One that is only tapped goes to the jar of its colour, or else to any.
  void LetGo(Node plug) {
    const bool isTapped = object.Get<ColorBallPlugScript>()->WasTapped();
    auto isOverJar = [=](Vec way) { return isTapped || (std::abs(way.x) < 1.15f && way.y < 6); };
    const Band& own = bands[plug.Index()];
    auto isOwnJar = [=](Vec way) { return isTapped && own.Holds(plug.LocalPosition().x + way.x); };
    plug.Get<Collider>()->SetEnabled(!SealOneThat(isOwnJar, plug) && !SealOneThat(isOverJar, plug));
  }

  bool SealOneThat(auto accepts, Node plug) {
    auto mouth = std::ranges::find_if(openMouths_, [=](Vec place) { return accepts(place - plug.LocalPosition()); });
    if (mouth == openMouths_.end()) return false;
    Run(Seal(plug, *mouth));
    openMouths_.erase(mouth);
    return true;
  }

  // Its cork goes behind the glass, and its lid stays before it, in the colour of that jar.
  Sequence Seal(Node plug, Vec mouth) {
    gingerbread_->Play("cheers");
    for (const Band& band : bands)
      if (band.Holds(mouth.x)) plug.Child(1).Child(0).ColorTo(band.lid, 0.5s);
    co_await plug.LocalMoveTo(mouth + Vec(0, 0.5), 0.5s);
    plug.Child(0).SetOrder(1);
    plug.Child(1).SetOrder(5);
    co_await plug.LocalMoveTo(mouth, 0.5s);
    PlaySound("pop_3", 1, true);
  }
};
COMPONENT(ColorCandySortController);

}  // namespace
