// The player cuts the bookworm's braces off, and grinds her two long front teeth even.
#include "foundation/object_pool.h"
#include "levels/care/Bookworm/bookworm.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

namespace Clip {
// This clip belongs to girl_. The others play on mouth_, in the order ajar, opening, cutting,
// bare, closing.
constexpr auto waiting = "1_qubaoya/1qubaoya_renwuchushijingzhi";
constexpr auto ajar = "1_qubaoya/2qubaoya_weizhangzuijingzhi";
constexpr auto opening = "1_qubaoya/3qubaoya_weizhangbiandazhangzui";
constexpr auto cutting = "1_qubaoya/4qubaoya_qianzijianyagu";
constexpr auto bare = "1_qubaoya/8qubaoya_dazhangwubaoya";
constexpr auto closing = "1_qubaoya/10qubaoya_dazhangbianhelongzui";
}  // namespace Clip

// Two puppets share the scene: girl_ is the whole bookworm, and mouth_ is the close-up that goes
// through the treatment. girl_ keeps her waiting clip, apart from a wince, until Smile() gives her
// the fresh pose.
struct BookwarmController : BookwormLevel {
  Ref<Puppet> mouth_ = Child("WideMouth");
  Ref<Tool> pliers_ = Child("Pliers"), grinder_ = Child("Grinder");
  Ref<RubbedLayer> leftTooth_ = Child("ToothLeft"), rightTooth_ = Child("ToothRight");
  Node dust_ = Child("Dust");

  Sequence Play() override {
    SitDown(GameData::bookwormModelName, Clip::waiting);
    mouth_->Play(Clip::ajar);
    co_await CutBraces();
    co_await GrindBucktooth();
    co_await FinishAfter(Smile());
  }

  Sequence CutBraces() {
    co_await CameraHelper::SetCameraCutBraces();
    mouth_->Play(Clip::opening);
    // This holds until ClearFollowing() after the cut.
    face_->InitFollowingTool(pliers_);
    co_await Fetch(pliers_, {3, -0.272}, {-0.23, -0.272});
    Outline(-0.516, 1.201, 0.542, 0.739);
    // The pliers may be up to 0.35 from the target. A drag to (-0.4, 0.1) is about 0.19 away, so
    // it cuts.
    co_await pliers_->BringTo({-0.209, 0.102}, {.maxDistance = 0.35});
    face_->dotLiHelper.ClearDottedLineImage();
    pliers_.Hide();  // the clip shows its own pliers
    PlaySound("cut");
    // The wince runs beside the cutting clip. Awaiting it would delay the cut.
    Run(React("winces"));
    co_await mouth_->Play(Clip::cutting);
    face_->ClearFollowing();
  }

  Sequence GrindBucktooth() {
    mouth_->Play(Clip::bare);
    co_await CameraHelper::SetCameraGrindBucktooth();
    // The pool is filled before the grinding starts. A puff is in use for 1.3 s, so ten cover
    // about one new puff every 0.13 s.
    GameObjectPool::WarmPool(dust_, 10, false);
    co_await Fetch(grinder_, {1.5, 0.2}, {0.3, 0.2});
    Outline(-0.181, 1.066, 0.17, 0.836);
    // This loop has no end of its own, so it must be run beside the rubbing and never awaited.
    Run(GrindWhatIsBelow());
    // One wait covers both teeth, so the player may grind them in either order.
    co_await leftTooth_->RubbedOff(
        0.05, {.with = grinder_, .also = {rightTooth_}, .onProgress = {this, &BookwarmController::RaiseDust}});
    face_->dotLiHelper.ClearDottedLineImage();
    co_await SendAway(grinder_);
    GameObjectPool::ReleaseAllObject(dust_);
  }

  // Once the burr is on a tooth, the brush "BelowBurr" also removes everything below the burr, so that no piece of the
  // tooth hangs in the air.
  Sequence GrindWhatIsBelow() {
    constexpr float roots = 1.14;
    const Node burr = Child("Bristles"), below = Child("BelowBurr");
    for (;;) {
      // The brush works only while the burr is lower than the roots: at y = 1.2 it is off, at y =
      // 1.1 it is on. The first check comes before the grinder has moved, so the brush starts in
      // the right state.
      below.Show(burr.Position().y < roots);
      co_await grinder_->Moved();
    }
  }

  Sequence Smile() {
    // The camera arrives before the smile starts, so the player sees all of it.
    co_await CameraHelper::SetCameraToAllFace();
    girl_->Play(Pose::fresh, Looping);
    co_await mouth_->Play(Clip::closing);
  }

  // Each call keeps its own puff while it waits, so puffs may overlap.
  Sequence RaiseDust() {
    Node puff = GameObjectPool::CreateObject(dust_, dust_.Position());
    puff.Get<Particles>()->Play();
    co_await 1.3s;
    GameObjectPool::ReleaseObject(puff);
  }
};
COMPONENT(BookwarmController);

}  // namespace
