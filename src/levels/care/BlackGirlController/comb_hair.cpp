// At the salon, a girl's windswept curls are combed, washed, dried and styled, one side of her head after the other.
#include "data/game_data.h"
#include "game/camera_helper.h"
#include "levels/care/face_model.h"
#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/touch/held_clip.h"

namespace {

namespace Clip {
constexpr auto resting = "0_renwuzhayan/1zhayan_chushi";
constexpr auto showering = "2_xitou/xitou_dashitoufa";
constexpr auto tuckingStraightHair = "4_jiazhitoufa/jiazhi_luchuerduo";
constexpr auto tuckingCurls = "5_juanfa/juanfa_luchuerduo";
}  // namespace Clip

// A tool that the player pulls down through the hair, first on one side of her head, then on the other
struct Styling {
  struct Pass {
    std::string clip, hair;  // the clip, and the state of the hair after it
  };
  std::string tool;
  std::vector<Pass> passes;
  SoundName sound = "none";
  bool fadesOnLeft = true;  // the sound fades out when the finger lifts; false: it stops at once on her left side
  bool clamps = false;      // the clip waits until the finger pulls down, and then the hair sizzles
};
const Styling combing{
    .tool = "Comb", .passes = {{"1_shutou/shutou_shuyoutoufa", "Combed"}}, .sound = "brush_hair", .fadesOnLeft = false};
const Styling drying{
    .tool = "Dryer",
    .passes = {{"3_chuifa/chuifa_chuiyoutoufa02", "Combed"}, {"3_chuifa/chuifa_chuiyoutoufa04", "Fluffy"}},
    .sound = "dryer"};
const Styling straightening{
    .tool = "Straightener",
    .passes = {{"4_jiazhitoufa/jiazhi_jiayoutoufa02", "Wavy"}, {"4_jiazhitoufa/jiazhi_jiayoutoufa04", "Straight"}},
    .clamps = true};
const Styling curling{.tool = "Curler", .passes = {{"5_juanfa/juanfa_juanyoutoufa", "Combed"}}};

// One side of her head, with an image for each state of the hair
struct Side {
  Node states;
  GuideStep guide;
  std::string watching;  // clip in which she watches this side
  Node hair = states.Child("Tangled"), before = {};

  // `curtain` is a mask that the hand pulls down: the new hair is visible inside the mask, the old hair outside.
  void BeginChange(const std::string& state, Node curtain) {
    before = std::exchange(hair, states.Child(state));
    before.MaskOutside(curtain);
    hair.MaskInside(curtain);
    hair.Show();
  }

  void EndChange() const {
    before.Hide();
    before.RemoveMasks();
    hair.RemoveMasks();
  }
};

struct BlackGirlController : BaseController {
  bool isCurled_ = FromScene("isCurled", false);  // curls the hair instead of straightening it

  Ref<Puppet> girl_ = Child("Girl"), hand_ = Child("Hand");
  Ref<HeldClip> hold_ = Child("Hand");
  Ref<BlackGirlModelInfoScript> face_ = Child("Head");
  Side left_{Child("Left"), GuideStep::BlackGirlLeftFingerGuide, "watchesLeft"};
  Side right_{Child("Right"), GuideStep::BlackGirlRightFingerGuide, "watchesRight"};
  Node curtain_ = Child("Curtain");
  Ref<Tool> showerHead_ = Child("ShowerHead");
  Lasting sizzle_;

  Sequence Play() override {
    face_->Init(GameData::BlackGirlModelName);
    face_->SetPupil(Child("PupilLeft"), Child("PupilRight"));
    girl_->Play(Clip::resting);
    co_await AtEndOfFrame;
    co_await Style(combing);
    co_await Wash();
    co_await Style(drying);
    co_await Style(isCurled_ ? curling : straightening);
    co_await FinishAfter(UncoverEars());
  }

  Sequence Style(Styling styling) {
    CameraHelper::SetCameraToAllFaceForBlackGirlLeftBlowHair();
    co_await StyleSide(styling, true);
    co_await CameraHelper::SetCameraToAllFaceForBlackGirlRightBlowHair();
    co_await StyleSide(styling, false);
  }

  Sequence StyleSide(Styling styling, bool isLeft) {
    Side& side = isLeft ? left_ : right_;
    TakeTool(styling.tool, isLeft);
    Callback<> pulled(this, [this, clamps = styling.clamps] {
      girl_->Play("enjoys");
      if (clamps) Run(Sizzle());
    });
    std::string toTheTop = "comes";
    for (const Styling::Pass& pass : styling.passes) {
      girl_->Play(side.watching);
      co_await hand_->Play(toTheTop);
      toTheTop = "movesUp";
      side.BeginChange(pass.hair, curtain_);
      co_await hold_->Play(pass.clip, {.guide = ShowFingerGuideView(side.guide),
                                       .sound = styling.sound,
                                       .fades = styling.fadesOnLeft || !isLeft,
                                       .runsWhileHeld = !styling.clamps,
                                       .onPull = pulled});
      sizzle_.Stop();
      side.EndChange();
    }
    girl_->Play("laughs");
    co_await hand_->Play("goes");
  }

  Sequence Sizzle() {
    co_await 0.2s;
    PlaySound("straightener");
    sizzle_ = PlaySound("curl_hair", Looping);
  }

  Sequence Wash() {
    co_await CameraHelper::SetCameraToBlackGirlAllFace();
    girl_->Play(Clip::resting);
    face_->InitFollowingTool(showerHead_);
    co_await showerHead_->ComeIn();
    face_->dotLiHelper.DrawDottedLineWithPositionList(Child("Lines"), Box({-1.66, 6.32}, {1.66, 4.47}));
    co_await showerHead_->BringTo({-0.003, 5.207}, {.maxDistance = 1.2});
    face_->dotLiHelper.ClearDottedLineImage();
    face_->ClearFollowing();
    showerHead_.Hide();  // the hand's clip shows its own shower head

    PlaySound("shower");
    TakeTool("Shower", true);
    girl_->Play("splutters");
    for (Side* side : {&left_, &right_}) side->BeginChange("Wet", curtain_);
    co_await hand_->Play(Clip::showering);
    for (Side* side : {&left_, &right_}) side->EndChange();
  }

  Sequence UncoverEars() {
    co_await CameraHelper::SetCameraToBlackGirlAllFace();
    Awaitable tucking = girl_->Play(isCurled_ ? Clip::tuckingCurls : Clip::tuckingStraightHair);
    co_await 0.95s;
    PlaySound("headband");
    Child("Sparkles").Get<Particles>()->Play();
    co_await tucking;
  }

  void TakeTool(const std::string& tool, bool isLeft) {
    hand_->SetSkin(tool);
    hand_.SetScale({.x = isLeft ? 1.f : -1.f});
  }
};
COMPONENT(BlackGirlController);

}  // namespace
