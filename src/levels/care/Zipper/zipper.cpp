// A zip is pulled down, and the jacket opens behind the finger. Who wears it is in need of a shave.
#include "levels/care/Zipper/shave_chest.h"

// The head of the zip. It goes up and down with the finger, and back to the top when it is let go.
class ZipperDragScript : public TouchTool {
 public:
  float Progress() const { return (maxY - object.Position().y) / (maxY - minY); }  // 0 at the top, 1 at the bottom

 private:
  void BeforeFirstFrame() override { MakeTouchable(); }
  bool IsMeantBy(const Finger& finger) const override { return IsOnMe(finger); }

  void HandlePress(const Finger& finger) override {
    back_.Stop();
    HandleStandstill(finger);
    PlaySound("zip_up", 1, true);
  }

  void HandleStandstill(const Finger& finger) override { grip_ = finger.WorldPoint().y - object.Position().y; }

  void HandleDrag(const Finger& finger) override {
    object.SetPosition({.y = std::clamp(finger.WorldPoint().y - grip_, minY, maxY)});
  }

  void HandleRelease(const Finger&) override {
    SoundMgr::StopSoundPlayer();
    back_ = object.MoveTo({.y = maxY}, Seconds(Progress()));
  }

  static constexpr float maxY = 6.84, minY = -10;
  float grip_ = 0;  // how far above its middle the finger has it
  Tween back_;
};
COMPONENT(ZipperDragScript);

struct ZipperController : BaseController {
  Ref<Puppet> zipper_skeletonAni = Child("Jacket");
  Ref<ZipperDragScript> zipper_head_obj = Child("zipper_head");
  Ref<ShaveChestController> shaveChestController = Child("ShaveChest");

  Sequence Play() override {
    Awaitable opening = zipper_skeletonAni->Play("lakai");
    zipper_skeletonAni->SetSpeed(0);
    zipper_head_obj->EnableTouchInput();
    co_await Until([this] { return FollowZip(); });

    zipper_head_obj->Unload();
    zipper_skeletonAni->SetSpeed(1);
    Run(TakeOffJacket(opening));
    co_await zipper_head_obj.MoveTo({.y = -12}, 0.4s);
    shaveChestController.MoveTo({0, 0}, 0.5s);
    co_await shaveChestController.ScaleTo(1, 0.5s);
    co_await shaveChestController->Play();
  }

  // The jacket is as open as the zip. True: far enough to open by itself.
  bool FollowZip() {
    zipper_skeletonAni->GoTo(Seconds(zipper_head_obj->Progress()));
    return zipper_head_obj.Position().y <= -7;
  }

  Sequence TakeOffJacket(Awaitable opening) {
    co_await opening;
    co_await zipper_skeletonAni->Play("yizou");
  }
};
COMPONENT(ZipperController);
