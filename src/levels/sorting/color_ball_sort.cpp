// Balls of three colours have fallen into three bottles. Drag each into the one of its colour. A bottle that is sorted
// gets its cork, and a sign of its colour appears.
#include "engine/random.h"
#include "levels/sorting/color_ball.h"

namespace {

struct ColorBallSortController : BaseController {
  Node crate_ = Child("Balls");
  Ref<Puppet> onlookers_ = Child("Onlookers");
  const std::vector<std::string> colors_ = FromScene("colors");  // of the bottles, from left to right
  Ref<ColorBallDragScript> drag_;
  struct Ball {
    Node node;
    size_t bottle;  // to which it belongs
    bool isHome;    // and has been welcomed there
  };
  std::vector<Ball> balls_;

  struct Bottle {
    float from, to;     // its balls lie between these
    float left, right;  // and fall into it from there
  };
  static constexpr Bottle bottles[] = {
      {-3.15, -1.85, -2.74, -2.23}, {-0.68, 0.68, -0.255, 0.255}, {1.85, 3.15, 2.23, 2.74}};

  Sequence Play() override {
    for (size_t bottle = 0; bottle < colors_.size(); bottle++) {
      BuildGlass(Child(colors_[bottle] + "_Bottle"));
      CreateColorBall(bottle);
    }
    co_await 0.8s;
    drag_ = object.Add<ColorBallDragScript>();
    drag_->SetBallOnTouchDownAndUpCallback({this, &ColorBallSortController::Uncork},
                                           {this, [this](Node) { onlookers_->Play("peeks"); }});
    drag_->ShowHowToTake([this](Node ball) {
      const auto found = std::ranges::find(balls_, ball, &Ball::node);
      return found == balls_.end() ? Node() : Child(colors_[found->bottle] + "_Bottle");
    });
    Sequence watching = WatchBottles();
    co_await drag_->SortUntil(
        [this] { return std::ranges::all_of(balls_, [this](const Ball& ball) { return IsInPlace(ball); }); });
    watching.Stop();
    co_await FinishAfter(Rejoice());
  }

  Sequence WatchBottles() {
    while (true) {
      for (Ball& ball : balls_) {
        if (!IsInPlace(ball)) ball.isHome = false;
        else if (!ball.isHome && drag_->HasSettled(ball.node)) Welcome(ball);
      }
      for (size_t bottle = 0; bottle < colors_.size(); bottle++)
        if (!IsCorked(bottle) && IsSorted(bottle)) Cork(bottle);
      co_await 0.1s;
    }
  }

  // The others of its colour hop, and the more are at home, the higher it sounds.
  void Welcome(Ball& newcomer) {
    newcomer.isHome = true;
    const auto atHome = std::ranges::count_if(balls_, &Ball::isHome);
    PlaySound("tripleMatch_collectItem", std::exp2(float(atHome - 8) / 6), true);
    for (const Ball& ball : balls_)
      if (ball.bottle == newcomer.bottle && ball.isHome) Hop(ball, 2.2);
  }

  // All of a colour are together, and nobody else is with them
  bool IsSorted(size_t bottle) const {
    return std::ranges::all_of(balls_, [=, this](const Ball& ball) {
      return ball.bottle == bottle ? ball.isHome && drag_->HasSettled(ball.node) : !IsOver(bottle, ball.node);
    });
  }

  void Cork(size_t bottle) {
    drag_->closed.push_back(Child(colors_[bottle] + "_Bottle"));
    const Ref<Puppet> cork = Child(colors_[bottle] + "_Cork"), sign = Child(colors_[bottle] + "_Sign");
    cork.Show();
    cork.Get<Collider>()->SetEnabled(true);
    cork->Play("comes");
    After(0.2s, [] { PlaySound("pop_3", 1, true), PlaySound("match_success", 1, true); });
    for (const Ball& ball : balls_)
      if (ball.bottle == bottle) Hop(ball, Random::Real(3, 4));
    if (!sign.IsShown()) sign.Show(), sign->Play("comes");
    onlookers_->Play("cheers");
  }

  bool IsCorked(size_t bottle) const {
    return std::ranges::count(drag_->closed, Child(colors_[bottle] + "_Bottle")) > 0;
  }

  // Whoever wants a ball out of it again may have it.
  void Uncork(Node ball) {
    for (size_t bottle = 0; bottle < colors_.size(); bottle++) {
      if (!IsCorked(bottle) || !IsOver(bottle, ball)) continue;
      std::erase(drag_->closed, Child(colors_[bottle] + "_Bottle"));
      const Ref<Puppet> cork = Child(colors_[bottle] + "_Cork");
      cork.Get<Collider>()->SetEnabled(false);
      cork->Play("goes");
      PlaySound("pop_1");
    }
  }

  Sequence Rejoice() {
    for (size_t bottle = 0; bottle < colors_.size(); bottle++)
      if (!IsCorked(bottle)) Cork(bottle);
    co_await 0.7s;
    onlookers_->Play("rejoices");
    Run(HopForJoy());
  }

  // Not so high that one would knock against its cork
  Sequence HopForJoy() {
    for (int hop = 0; hop < 4; hop++) {
      for (const Ball& ball : balls_) Hop(ball, Random::Real(3.5, 5));
      co_await 0.55s;
    }
  }

  static void Hop(const Ball& ball, float speed) { ball.node.Get<Body>()->AddImpulse({0, speed}); }

  // Between the bottles stands a ridge, and beside them a wall, so that no ball stays on the rims.
  void BuildGlass(Node bottle) {
    bottle.SetTag("Bottle");
    Ref<PolygonCollider> glass = bottle.Add<PolygonCollider>();
    glass->SetFriction(0.2);
    glass->SetCorners({{-0.97, 2.77},
                       {-0.82, 2.17},
                       {-0.82, -2.1},
                       {-0.74, -2.42},
                       {-0.45, -2.66},
                       {0.45, -2.66},
                       {0.74, -2.42},
                       {0.82, -2.1},
                       {0.82, 2.17},
                       {0.97, 2.77},
                       {1.26, 2.95},
                       {1.26, -3.3},
                       {-1.26, -3.3},
                       {-1.26, 2.95}});
    Ref<BoxCollider> room = bottle.Add<BoxCollider>();
    room->SetSize({1.3, 4.4});
    room->SetTrigger(true);
  }

  // Two of its own colour and one of each other, in any order from top to bottom
  void CreateColorBall(size_t bottle) {
    auto [from, to, left, right] = bottles[bottle];
    std::vector<Vec> places{{left, 4.874}, {right, 4.048}, {left, 3.217}, {right, 2.384}};
    Random::Shuffle(places);
    std::vector<std::string> kinds = colors_;
    kinds.push_back(colors_[bottle]);
    for (size_t i = 0; i < kinds.size(); i++) {
      Node ball = crate_.CreateCopy(crate_.Child(kinds[i] + "_Ball"));
      ball.SetPosition(places[i]);
      ball.Show();
      balls_.push_back(
          {ball, size_t(std::ranges::find(colors_, kinds[i]) - colors_.begin()), kinds[i] == colors_[bottle]});
    }
  }

  bool IsInPlace(const Ball& ball) const { return IsOver(ball.bottle, ball.node); }
  static bool IsOver(size_t bottle, Node ball) {
    return ball.Position().x >= bottles[bottle].from && ball.Position().x <= bottles[bottle].to;
  }
};
COMPONENT(ColorBallSortController);

}  // namespace
