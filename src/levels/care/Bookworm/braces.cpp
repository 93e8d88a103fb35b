// Her braces may come off at last. The player cuts their three wires, and grinds her two long front teeth even.
#include "foundation/object_pool.h"
#include "levels/care/Bookworm/bookworm.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

namespace Clip {
constexpr auto waiting = "1_qubaoya/1qubaoya_renwuchushijingzhi";
constexpr auto ajar = "1_qubaoya/2qubaoya_weizhangzuijingzhi";
constexpr auto opening = "1_qubaoya/3qubaoya_weizhangbiandazhangzui";
constexpr auto cutting = "1_qubaoya/4qubaoya_qianzijianyagu";  // the last wire
constexpr auto bare = "1_qubaoya/8qubaoya_dazhangwubaoya";
constexpr auto closing = "1_qubaoya/10qubaoya_dazhangbianhelongzui";
}  // namespace Clip

struct BookwarmController : BookwormLevel {
  Ref<Puppet> mouth_ = Child("WideMouth");
  Ref<Tool> pliers_ = Child("Pliers"), grinder_ = Child("Grinder");
  Ref<RubbedLayer> leftTooth_ = Child("ToothLeft"), rightTooth_ = Child("ToothRight");
  Ref<Puppet> apple_ = Child("Apple"), onlooker_ = Child("Onlooker");
  Node dust_ = Child("Dust");

  Sequence Play() override {
    SitDown(GameData::bookwormModelName, Clip::waiting);
    co_await ShowTeeth();
    co_await CutBraces();
    co_await GrindBucktooth();
    co_await FinishAfter(Smile());
  }

  // Before the camera comes near, one sees whose they are.
  Sequence ShowTeeth() {
    mouth_->Play(Clip::ajar);
    co_await CameraHelper::SetCameraToAllFace();
    PlaySound("ting");
    mouth_->Play("grins");
    co_await 1.5s;
    mouth_->Play(Clip::ajar);
  }

  Sequence CutBraces() {
    co_await CameraHelper::SetCameraCutBraces();
    apple_->Play("is away");
    onlooker_.Show();
    onlooker_->Play("comes");
    mouth_->Play(Clip::opening);
    face_->InitFollowingTool(pliers_);
    co_await Fetch(pliers_, {3, -0.272}, {-0.23, -0.272});
    Outline(-0.516, 1.201, 0.542, 1.05);
    pliers_->keepsGrip = true;
    Lasting following = pliers_->Turn();  // also while they snip: nobody has to take them again
    const std::vector<Vec> above{{-0.209, 0.182}, {-0.68, 0.182}};
    for (size_t i = 0; i < above.size(); i++) {
      const int wire = co_await pliers_->BringToOneOf(above, {.near = 0.42, .slide = 0.15s});
      mouth_->PlayOver(wire + 1, wire == 0 ? "drops the left wire" : "drops the right wire");
      co_await Snip("flinches");
    }
    face_->dotLiHelper.ClearDottedLineImage();
    Outline(-0.36, 0.8, 0.36, 0.6);
    co_await pliers_->BringTo({-0.42, -0.26}, {.within = Rect(-0.95, -0.5, 1.05, 0.6), .slide = 0.15s});
    following.Stop();
    face_->dotLiHelper.ClearDottedLineImage();
    Awaitable cutting = mouth_->PlayOver(3, Clip::cutting);
    co_await Snip("winces");
    Run(SendAway(pliers_));
    co_await cutting;
    face_->ClearFollowing();
  }

  Sequence Snip(std::string reaction) {
    PlaySound("cut");
    Vibration::VibratePeek();
    Run(React(reaction));
    onlooker_->Play("cheers");
    co_await pliers_.Get<Puppet>()->Play("snips");
  }

  Sequence GrindBucktooth() {
    mouth_->Play(Clip::bare);
    co_await CameraHelper::SetCameraGrindBucktooth();
    GameObjectPool::WarmPool(dust_, 10, false);
    co_await Fetch(grinder_, {1.5, 0.2}, {0.3, 0.2});
    Outline(-0.181, 1.066, 0.17, 0.836);
    Run(GrindWhatIsBelow());
    for (Node tooth : {leftTooth_, rightTooth_}) Run(LetRestFall(tooth.Get<CoverageLayer>()));
    co_await leftTooth_->RubbedOff(0.05, {.with = grinder_,
                                          .also = {rightTooth_},
                                          .everyFrame = true,
                                          .onProgress = {this, &BookwarmController::RaiseDust}});
    face_->dotLiHelper.ClearDottedLineImage();
    co_await SendAway(grinder_);
    GameObjectPool::ReleaseAllObject(dust_);
  }

  // No piece hangs in the air: once the burr is on a tooth, what lies below it goes, too.
  Sequence GrindWhatIsBelow() {
    constexpr float roots = 1.14;
    const Node burr = Child("Bristles"), below = Child("BelowBurr");
    for (;;) {
      below.Show(burr.Position().y < roots);
      co_await grinder_->Moved();
    }
  }

  // Nobody has to hunt for the pale stump at its root.
  Sequence LetRestFall(Ref<CoverageLayer> tooth) {
    constexpr float stump = 0.15;
    co_await Until([tooth] { return tooth->AlphaRatio() < stump; });
    tooth->Finish(0.4s);
    onlooker_->Play("cheers");
    co_await tooth.LocalMoveTo({.y = tooth.LocalPosition().y - 0.5f}, 0.4s, Ease::InQuad);
  }

  Sequence Smile() {
    onlooker_.Hide();
    co_await CameraHelper::SetCameraToAllFace();
    girl_->Play(Pose::fresh, Looping);
    co_await mouth_->Play(Clip::closing);
    PlaySound("ting");
    co_await apple_->Play("shows its braces");
  }

  Sequence RaiseDust() {
    Node puff = GameObjectPool::CreateObject(dust_, dust_.Position());
    puff.Get<Particles>()->Play();
    co_await 1.3s;
    GameObjectPool::ReleaseObject(puff);
  }
};
COMPONENT(BookwarmController);

}  // namespace
