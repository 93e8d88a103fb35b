// The player cleans a girl's ear under a magnifying lamp: tools come one after another, and are dragged to marked
// spots.
#include <span>

#include "game/camera_helper.h"
#include "levels/care/gaze.h"
#include "levels/care/guided_tool.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

// Clips that Treat plays exist twice under the same name: for the tool, and for the spot that it treats.
namespace Clip {
constexpr auto swabbingCanal = "1_penjiujing/niezimianqiu_qinglierdao";
constexpr auto squeezingCyst = "2_jinangzhong/jinangzhong";
constexpr auto pickingBlackhead = "3_jiheitou/jiaheitou";
constexpr auto swabsComing = "4_jinongye/jinong_ruchang";
constexpr auto squeezingPimple = "4_jinongye/jinong_jichunong";
constexpr auto swabsGoing = "4_jinongye/jinong_tuichang";
constexpr auto spreadingOintment = "4_jinongye/tuyaogao_cayao";
constexpr auto ointmentSoakingIn = "4_jinongye/tuyaogao_xiaoshi";
constexpr auto scabHealing = "4_jinongye/renjiejia_xiaoshi";
constexpr auto spreadingWax = "5_tumila/tumila";
constexpr auto tearingWax = "5_tumila/simila";
constexpr auto waxingCanal = "5_tumila/zhanmaomila_qinglierdao";
constexpr auto dropping = "6_jinghua/jinghua_dijinghua";
constexpr auto dropperHalfFull = "6_jinghua/jinghuaguan_jingzhi02";
constexpr auto rubbingIn = "6_jinghua/jinghuashou_roukaijinghua";
}  // namespace Clip

// clang-format off
//                                  from            aim             place           turn    marker maxDistance
constexpr GuidedDrag toCanal       {{0.778, 1.91},  {0.71, 2.724},  {0.968, 2.724}, 57.876, 0.5};
constexpr GuidedDrag toCysts[] = { {{0.88, 2.37},   {0.873, 2.956}, {0.952, 3.045}},
                                   {{1.028, 3.007}, {0.841, 2.91},  {0.914, 2.999}},
                                   {{1.084, 3.152}, {0.925, 2.92},  {1.015, 3.021}},
                                   {{1.208, 2.815}, {0.894, 2.842}, {0.981, 2.927}},
                                   {{1.081, 2.88},  {0.794, 2.709}, {0.884, 2.796}}};
constexpr GuidedDrag toBlackheads[] = {
                                   {{1.05, 2.443},  {1.071, 3.092}, {1.127, 3.109}},
                                   {{1.308, 3.102}, {0.974, 3.118}, {1.025, 3.138}},
                                   {{1.179, 3.16},  {0.656, 3.037}, {0.706, 3.062}},
                                   {{1.231, 2.816}, {0.863, 2.593}, {0.913, 2.61}},
                                   {{1.107, 2.49},  {0.737, 2.42},  {0.812, 2.452}}};
constexpr GuidedDrag toLobe        {{0.45, 1.83},   {0.532, 2.139}, {0.632, 2.188}, 0,      0.3};
constexpr GuidedDrag toFuzz[] = {  {{1.09, 2.11},   {1.181, 2.695}, {1.464, 3.165}},
                                   {{1.198, 2.174}, {0.811, 3.205}, {1.075, 3.449}},
                                   {{0.925, 2.789}, {1.117, 3.141}, {1.254, 3.424}},
                                   {{1.325, 2.904}, {0.999, 2.844}, {1.186, 3.227}},
                                   {{1.145, 2.51},  {0.624, 2.743}, {0.834, 3.116}}};
constexpr GuidedDrag toWax[] = {   {{0.952, 1.672}, {1.181, 2.695}, {1.087, 2.468}},
                                   {{1.137, 2.369}, {0.783, 3.169}, {0.766, 3.085}, 18.776},
                                   {{1.251, 2.478}, {1.108, 3.139}, {1.142, 3.048}, 2.566},
                                   {{1.042, 2.133}, {1.009, 2.866}, {1.019, 2.776}, -4.004},
                                   {{1.028, 2.644}, {0.619, 2.755}, {0.531, 2.609}, 2.521}};
constexpr GuidedDrag toCanalFuzz   {{0.952, 1.672}, {0.722, 2.704}, {1.113, 2.764}, 0,      0.5};
constexpr GuidedDrag toDrops[] = { {{0.787, 1.73},  {1.124, 2.971}, {1.194, 3.311}},
                                   {{0.87, 2.952},  {0.963, 2.699}, {1.087, 2.837}}};
constexpr GuidedDrag toEssence     {{0.952, 1.672}, {0.895, 2.783}, {0.895, 2.783}, 0,      0,     0.5};
// clang-format on

constexpr float pace = 2.2;  // playback speed of tools and spots: faster than normal, as there are many spots

constexpr Rect aroundSmudge{0.637, 2.254, 0.732, 1.186}, aroundMiddle{0.525, 2.311, 0.697, 0.994};

struct HairyFaceEarController : BaseController {
  Node set_ = Child("Set");  // its local space is the same as world space
  Ref<Puppet> girl_ = Child("Girl");
  Ref<Gaze> pupils_ = Child("Pupils");
  Ref<RubbedLayer> smudge_ = Child("Smudge"), balm_ = Child("Balm");
  Node cysts_ = Child("Cysts"), blackheads_ = Child("Blackheads"), patches_ = Child("Patches"), drops_ = Child("Drops");
  Ref<Puppet> pimple_ = Child("Pimple"), ointment_ = Child("Ointment"), scab_ = Child("Scab");

  Ref<Tool> wiper_ = Child("Wiper"), balmPad_ = Child("BalmPad");
  Ref<GuidedTool> cottonBall_ = Child("CottonBall"), needle_ = Child("Needle"), tweezers_ = Child("Tweezers");
  Ref<GuidedTool> swab_ = Child("Swab"), spatula_ = Child("Spatula"), tearingHand_ = Child("TearingHand");
  Ref<GuidedTool> waxStick_ = Child("WaxStick"), dropper_ = Child("Dropper"), rubbingHand_ = Child("RubbingHand");
  Lasting outline_;

  Sequence Play() override {
    for (Ref<Puppet> part : set_.All<Puppet>())
      if (part != girl_) part->SetSpeed(pace);
    girl_->Play("pouts");
    co_await LookClosely();
    co_await WipeOffSmudge();
    co_await SwabCanal();
    co_await LookClosely();
    co_await SqueezeCysts();
    co_await LookClosely();
    co_await PickBlackheads();
    co_await LookClosely();
    co_await SqueezePimple();
    co_await SpreadOintment();
    co_await HealScab();
    co_await LookClosely();
    co_await Wax();
    co_await LookClosely();
    co_await DripEssence();
    co_await FinishAfter(RubEssenceIn());
  }

  // The camera moves only the first time. Later calls are just a short pause between two steps.
  static Awaitable LookClosely() { return CameraHelper::SetCameraToHairyFaceGirlDealEar(); }

  Sequence WipeOffSmudge() {
    co_await SlideIn(wiper_, aroundSmudge);
    Callback<> soilCotton{this, [this] { Child("Stain").SetAlpha(1 - smudge_.Get<CoverageLayer>()->AlphaRatio()); }};
    co_await smudge_->RubbedOff(
        0.03, {.with = wiper_, .sound = "wipe_surface", .onProgress = soilCotton, .tellsOfTheEnd = true});
    girl_->Clear(0);
    co_await SlideOut(wiper_, 0.9s);
    smudge_.Hide();
  }

  Sequence SwabCanal() {
    co_await Lead(cottonBall_, toCanal);
    React("enjoys", "stick_in_ear");
    co_await Treat(Child("Crumbs"), cottonBall_, toCanal, Clip::swabbingCanal);
  }

  Sequence SqueezeCysts() {
    return TreatAll(cysts_, needle_, toCysts, Clip::squeezingCyst, {this, &HairyFaceEarController::PopCyst});
  }

  // The last cyst is squeezed more slowly, and the redness around all of them fades.
  Sequence PopCyst(size_t index) {
    React("winces", "squeeze_cyst", 0.4s);
    if (index + 1 < std::size(toCysts)) co_return;
    for (Node slow : {Node(needle_), cysts_.Child(int(index))}) slow.Get<Puppet>()->SetSpeed(0.7f * pace);
    co_await 1s;
    PlaySound("disappear");
    Child("Redness").FadeTo(0, 0.8s);
  }

  Sequence PickBlackheads() {
    return TreatAll(blackheads_, tweezers_, toBlackheads, Clip::pickingBlackhead,
                    {this, [this](size_t) { React("winces", "clip_blackhead"); }});
  }

  Sequence SqueezePimple() {
    co_await pimple_->Play(Clip::swabsComing);
    constexpr Vec place(0.48, 2.094);
    Lasting marker = ShowMarker(set_, place, 0.25), guide = ShowPinchGuide(set_, place);
    co_await Until(WatchForSqueeze());
    guide.Stop();
    Vibration::VibratePeek();
    React("winces", "squeeze_earpus");
    co_await pimple_->Play(Clip::squeezingPimple);
    marker.Stop();
    co_await pimple_->Play(Clip::swabsGoing);
  }

  Sequence SpreadOintment() {
    co_await Lead(swab_, toLobe);
    React("enjoys", "ear_cream", 0.3s);
    co_await Treat(ointment_, swab_, toLobe, Clip::spreadingOintment);
    PlaySound("disappear");
    co_await ointment_->Play(Clip::ointmentSoakingIn);
  }

  Sequence HealScab() {
    co_await SlideIn(balmPad_, aroundMiddle);
    balm_.Show();
    co_await balm_->RubbedIn(0.95, {.with = balmPad_, .sound = "towel_wipe", .tellsOfTheEnd = true});
    co_await SlideOut(balmPad_, 0.7s);
    PlaySound("disappear");
    balm_.FadeTo(0, scab_->Length(Clip::scabHealing));
    co_await scab_->Play(Clip::scabHealing);
    balm_.Hide();
  }

  Sequence Wax() {
    co_await TreatAll(patches_, spatula_, toFuzz, Clip::spreadingWax, {this, &HairyFaceEarController::SpreadWax});
    co_await TreatAll(patches_, tearingHand_, toWax, Clip::tearingWax,
                      {this, [this](size_t) { React("winces", "move_wax", 0.3s); }});
    co_await Lead(waxStick_, toCanalFuzz);
    React("winces", "pull_wax");
    co_await Treat(Child("CanalFuzz"), waxStick_, toCanalFuzz, Clip::waxingCanal);
  }

  void SpreadWax(size_t index) {
    constexpr SoundName sounds[] = {"spread_wax1", "spread_wax2", "spread_wax3"};
    React("beams", sounds[std::min<size_t>(index, 2)]);  // the warm wax tickles her
  }

  Sequence DripEssence() {
    constexpr Vec above{0, 0.2};
    for (size_t i = 0; i < std::size(toDrops); i++) {
      co_await Lead(dropper_, toDrops[i], {.fliesIn = i == 0});
      React("beams", "drop_essence_ear");
      dropper_.Get<Puppet>()->PlayOver(1, Clip::dropperHalfFull);
      co_await Treat(drops_.Child(int(i)), dropper_, toDrops[i], Clip::dropping, above);
    }
    co_await Lead(rubbingHand_, toEssence, {.onEntered = {this, [this] { Outline(aroundMiddle); }}});
    outline_.Stop();
  }

  Sequence RubEssenceIn() {
    React("enjoys", "spread_essence_ear");
    drops_.FadeTo(0, 1.2s);
    co_await Treat(Child("Glow"), rubbingHand_, toEssence, Clip::rubbingIn);
    PlaySound("magic");
    Child("Spark").Show();
    girl_->PlayOver(1, "is happy");
    co_await 0.6s;
  }

  // ---- Used by several steps

  Sequence SlideIn(Ref<Tool> tool, Rect work) {
    pupils_->Watch(tool);
    tool.Show();
    co_await tool.LocalMoveTo(tool->rest, 0.7s).From(tool->away);
    Outline(work);
  }

  Sequence SlideOut(Ref<Tool> tool, Seconds time) {
    outline_.Stop();
    girl_->PlayOver(1, "beams");
    co_await tool.LocalMoveTo(tool->away, time);
    tool.Hide();
  }

  void Outline(Rect area) { outline_ = ShowOutline(set_, area); }

  Sequence Lead(Ref<GuidedTool> tool, GuidedDrag drag, Guiding how = {}) {
    pupils_->Watch(tool);
    return tool->Lead(drag, std::move(how));
  }

  void React(std::string_view mood, SoundName sound, Seconds later = 0s) {
    girl_->PlayOver(1, mood);
    After(later, [sound] { PlaySound(sound); });
  }

  // Moves the tool to the spot, and plays the clip `clip` of both. `hover` is added to the tool's target position.
  Sequence Treat(Node spot, Node tool, GuidedDrag drag, std::string clip, Vec hover = {}) {
    Ref<Puppet> motion = tool.Get<Puppet>();
    tool.LocalMoveTo(drag.aim + hover, 0.25s);
    spot.Get<Puppet>()->Play(clip);
    co_await motion->Play(clip);
    tool.Hide();
    motion->Clear(0);
  }

  Sequence TreatAll(Node spots, Ref<GuidedTool> tool, std::span<const GuidedDrag> drags, std::string clip,
                    Callback<size_t> reached) {
    for (size_t i = 0; i < drags.size(); i++) {
      co_await Lead(tool, drags[i], {.fliesIn = i == 0, .showsHand = i == 0});
      reached(i);
      co_await Treat(spots.Child(int(i)), tool, drags[i], clip);
    }
  }
};
COMPONENT(HairyFaceEarController);

}  // namespace
