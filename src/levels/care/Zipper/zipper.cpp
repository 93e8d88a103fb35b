// The player pulls a zip down, and the jacket opens along with it. Then the man who wears it is shaved.
#include "levels/care/Zipper/shave.h"
#include "levels/toolkit/carry/tool_presets.h"
#include "levels/toolkit/guide/reminder.h"

namespace {

// The second half of the level, started by ZipperController
struct ShaveChestController : Shave {
  Ref<RubbedLayer> chest_ = Child("ChestHair"), beard_ = Child("BeardHair");

  Sequence Play() override {
    co_await ShaveOff(chest_, {beard_}, 0.05);
    co_await FinishAfter(fading + twoFrames);
  }
};
COMPONENT(ShaveChestController);

constexpr float top = 6.84, bottom = -10;
constexpr float opensAt = -5;  // y at which the zip counts as open: further down, the finger would be over the banner

// The zip's slider only moves up and down.
struct ZipperDragScript : SingleToolNoTargetDragScript {
  ZipperDragScript() {
    keepsGrip = true;
    staysOnScreen = false;
    track = {rest.x, bottom, 0, top - bottom};
  }
};
COMPONENT(ZipperDragScript);

struct ZipperController : BaseController {
  Ref<Puppet> jacket_ = Child("Jacket");
  Ref<Tool> zip_ = Child("zipper_head");
  Ref<ShaveChestController> man_ = Child("ShaveChest");
  Tween closing_;

  Sequence Play() override {
    Awaitable opening = jacket_->Play("lakai");
    jacket_->SetSpeed(0);
    co_await PullZip();

    jacket_->SetSpeed(1);
    Run(TakeOffJacket(opening));
    co_await zip_.MoveTo({.y = -12}, 0.4s);
    man_.MoveTo({0, 0}, 0.5s);
    co_await man_.ScaleTo(1, 0.5s);
    co_await man_->Play();
  }

  // If the zip is released too early, it closes again.
  Sequence PullZip() {
    zip_->SetTouchDownAndTouchUpCallback({this, &ZipperController::TakeZip}, {this, &ZipperController::CloseZip});
    Lasting current = zip_->MakeCurrent(),
            reminder = Remind(
                [this] { return NextMove{.node = zip_, .offset = Vec(0, opensAt - zip_.Position().y), .done = 0}; });
    const auto isOpen = [this] { return zip_.Position().y <= opensAt; };
    for (bool isLetGo = false; !(isLetGo ? zip_->FindWhereLetGo(zip_, isOpen) : isOpen());) {
      isLetGo = co_await zip_->MovedOrDropped();
      FollowZip();
    }
    closing_.Stop();
  }

  void TakeZip() {
    closing_.Stop();
    PlaySound("zip_up", 1, true);
  }

  void CloseZip() {
    SoundMgr::StopSoundPlayer();
    closing_ = zip_.MoveTo({.y = top}, Opened()).OnStep({this, &ZipperController::FollowZip});
  }

  void FollowZip() { jacket_->GoTo(Opened()); }
  // The time in the jacket's clip that matches the slider's position
  Seconds Opened() const { return 1s * (top - zip_.Position().y) / (top - bottom); }

  Sequence TakeOffJacket(Awaitable opening) {
    co_await opening;
    co_await jacket_->Play("yizou");
  }
};
COMPONENT(ZipperController);

}  // namespace
