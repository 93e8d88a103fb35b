// Balls of three colours have fallen into three bottles. Drag each ball into the bottle of its colour.
#include "engine/random.h"
#include "levels/sorting/color_ball.h"

namespace {

struct ColorBallSortController : BaseController {
  Node crate_ = Child("Balls");
  const std::vector<std::string> colors_ = FromScene("colors");  // colours of the bottles, from left to right
  std::vector<Node> balls_;

  struct Bottle {
    float from, to;     // a ball with its x in this range is in the bottle
    float left, right;  // x of the two columns from which balls fall in at the start
  };
  static constexpr Bottle bottles[] = {
      {-3.15, -1.85, -2.74, -2.23}, {-0.68, 0.68, -0.255, 0.255}, {1.85, 3.15, 2.23, 2.74}};

  Sequence Play() override {
    for (size_t bottle = 0; bottle < colors_.size(); bottle++) {
      BuildGlass(Child(colors_[bottle] + "_Bottle"));
      CreateColorBall(bottle);
    }
    co_await 0.8s;
    co_await object.Add<ColorBallDragScript>()->SortUntil(
        [this] { return std::ranges::all_of(balls_, [this](Node ball) { return IsInPlace(ball); }); });
    co_await FinishAfter(0s);
  }

  // The colliders of neighbouring bottles meet in a ridge, so that no ball can rest on the rims.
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

  // Drops four balls into the bottle, in random order: two of its own colour, and one of each other colour.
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
      balls_.push_back(ball);
    }
  }

  bool IsInPlace(Node ball) const {
    float x = ball.Position().x;
    for (size_t i = 0; i < colors_.size(); i++)
      if (ball.NameContains(colors_[i] + "_Ball")) return x >= bottles[i].from && x <= bottles[i].to;
    return true;
  }
};
COMPONENT(ColorBallSortController);

}  // namespace
