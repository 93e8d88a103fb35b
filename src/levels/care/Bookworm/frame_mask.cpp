// A sheet mask: the player tears its bag open, pats the sheet onto the bookworm's face with five taps, and peels it
// off.
#include "levels/care/Bookworm/bookworm.h"

namespace {

// All four sheets use the same clips.
namespace Clip {
constexpr auto tearing = "3_mianno/futiepianmianmo/1_sikaimianmodaoju";
constexpr auto folded = "3_mianno/futiepianmianmo/2_mianmo4_1jingzhi";
constexpr auto blueLightComing = "zhaolanguang/1_languangyijinchang";
constexpr auto blueLightShining = "zhaolanguang/2_zhaoshelanguangchuchang";
}  // namespace Clip

struct Pat {
  Vec place;
  const char* clip;
};
const Pat pats[] = {{{0.48, 1.05}, "3_mianno/futiepianmianmo/3_mianmozhankai"},
                    {{0, 1.52}, "3_mianno/futiepianmianmo/4_mianmotiebizi"},
                    {{0, 3.17}, "3_mianno/futiepianmianmo/5_mianmotieetou"},
                    {{1.05, 1.61}, "3_mianno/futiepianmianmo/6_mianmotielianjia"},
                    {{0, 0.25}, "3_mianno/futiepianmianmo/7_mianmotieheshirun7"}};

struct FrameMaskFeatureManager : BookwormLevel {
  Ref<Puppet> tool_ = Child("MaskTool");
  std::string maskName_ = FromScene("mask");  // node with the unfolded sheet, as it lies on her face
  Node mask_ = Child(maskName_);
  bool hasBlueLight_ = FromScene("blueLight", false);  // a blue lamp shines on the mask before it is peeled off

  Sequence Play() override {
    SitDown(GameData::hangoverModelName, Pose::tiredWithClosedEyes);
    co_await TearMaskBag();
    co_await BringSheet();
    for (const Pat& pat : pats) co_await PatOn(pat);
    if (hasBlueLight_) co_await ShineBlue();
    mask_.Show();
    tool_.Hide();
    girl_->Play(Pose::freshWithClosedEyes);
    co_await PeelOffAndWin(mask_);
  }

  Sequence TearMaskBag() {
    tool_.SetLocalPosition({10, 0});
    tool_.SetScale(1.2);
    Awaitable tearing = tool_->Play(Clip::tearing);
    tool_->SetClipSpeed(0);
    CameraHelper::SetCameraToTool();
    co_await TappedNear({10, 3.3}, 0.5, tool_);
    tool_->SetClipSpeed(1);
    PlaySound("peel_off");
    co_await tearing;
  }

  Sequence BringSheet() {
    CameraHelper::SetCameraToAllFace(false);
    tool_->Reset();
    tool_->Play(Clip::folded);
    tool_.SetScale(1);
    co_await tool_.LocalMoveTo({0, 0}, 0.7s).From({3, 0});
  }

  Sequence PatOn(Pat pat) {
    co_await TappedNear(pat.place, 0.6, Child("Sheet"));
    PlaySound("spread");
    Vibration::VibratePeek();
    co_await tool_->Play(pat.clip);
  }

  Sequence ShineBlue() {
    co_await tool_->Play(Clip::blueLightComing);
    Awaitable shining = tool_->Play(Clip::blueLightShining);
    tool_->SetClipSpeed(2);
    co_await 0.3s;
    Lasting ticking = PlaySound("count", Looping);
    co_await 1.2s;
    ticking.Stop();
    co_await shining;
  }
};
COMPONENT(FrameMaskFeatureManager);

}  // namespace
