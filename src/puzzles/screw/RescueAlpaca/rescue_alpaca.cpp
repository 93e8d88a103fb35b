// An alpaca walks into a trap. The player unscrews the bars and touches the cage, and it walks out.
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/touch/gestures.h"
#include "puzzles/screw/base_level.h"

namespace {

constexpr char AlpacaIn[] = "1yangtuoruchang/1yangtuo_ruchang";
constexpr char CageFall[] = "1yangtuoruchang/4yangtuo_longzidiaoluo";
constexpr char AlpacaOut[] = "1yangtuoruchang/6yangtuo_zouchulongzi";

struct RescueAlpacaController : BaseController {
  Ref<ScrewPuzzle::BaseLevel> screwPuzzle_ = Child("Puzzle");
  Ref<Puppet> alpacaSpine_ = Child("Story");
  Node cage_ = Child("Cage_longzi");

  Sequence Play() override {
    // Finish() runs on this controller rather than on the board, because the board is destroyed
    // just before whenGone is called.
    screwPuzzle_->whenGone = {this, [this] { Run(Finish()); }};
    co_await alpacaSpine_->Play(AlpacaIn);
    // Not awaited, so that the board slides in half a second after the cage begins to fall.
    alpacaSpine_->Play(CageFall);
    co_await 0.5s;
    screwPuzzle_.Show();
    screwPuzzle_.MoveTo({0, 0}, 0.2s);
  }

  Sequence Finish() {
    Lasting clickGuide = ShowTapGuide(object, {0, 1}, 0.8f);
    // The alpaca walks out only after this touch, even though the board is already gone by then.
    co_await Until(WatchForTouch(cage_));
    clickGuide.Stop();
    co_await FinishAfter(alpacaSpine_->Play(AlpacaOut));
  }
};
COMPONENT(RescueAlpacaController);

}  // namespace
