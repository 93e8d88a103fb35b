// A bird's cage is boarded up. The player unscrews the bars and opens the door, and the bird flies out.
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/touch/gestures.h"
#include "puzzles/screw/base_level.h"

namespace {

// The bird flies a round in its cage, rests, and flies the next round.
struct BirdAnimator : Component {
  Ref<Puppet> bird_ = object.Add<Puppet>();
  bool loop = true;
  Callback<> fly1OverAction;  // called instead of the next round, once `loop` is false

  void BeforeFirstFrame() override {
    bird_->OnEnd({this, [this](std::string clip) {
                    if (clip == "fly1") Run(OnFly1Finished());
                  }});
    bird_->Play("fly1");
  }

  Sequence OnFly1Finished() {
    if (loop) co_await 2s;
    if (loop) bird_->Play("fly1");
    else fly1OverAction();
  }
};

struct SaveBird : BaseController {
  Ref<ScrewPuzzle::BaseLevel> puzzle_ = Child("Puzzle");
  Ref<Puppet> cageAnimator_ = Child("Cage"), birdAnimator_ = Child("Bird");
  Ref<BirdAnimator> birdAnimatorScript_ = Child("Bird");
  Node door_ = Child("Door_guanmen");
  Lasting chirping_;

  Sequence Play() override {
    chirping_ = PlaySound("bird_nest", Looping);
    puzzle_->whenGone = {this, [this] { Run(Finish()); }};
    co_return;
  }

  Sequence Finish() {
    birdAnimatorScript_->fly1OverAction = {this, &SaveBird::BirdFlutter};
    birdAnimatorScript_->loop = false;
    Lasting clickGuide = ShowTapGuide(object, {0.5, -1});
    co_await Until(WatchForTouch(door_));
    clickGuide.Stop();
    co_await FinishAfter(BirdFlyOut());
  }

  void BirdFlutter() { birdAnimator_->Play("bird", Looping); }

  void OpenCage() {
    cageAnimator_->Play("cage");
    PlaySound("bird_open_door");
  }

  Sequence BirdFlyOut() {
    OpenCage();
    co_await 1s;
    birdAnimatorScript_->fly1OverAction = {};  // BirdFlutter() must not interrupt the flight
    birdAnimator_.SetOrder(birdAnimator_.Order() + 50);
    PlaySound("bird_fly_away");
    co_await birdAnimator_->Play("fly2");
    SoundMgr::StopSound();
  }

  void WhenDestroyed() override { SoundMgr::StopSound(); }
};
COMPONENT(SaveBird);

}  // namespace
