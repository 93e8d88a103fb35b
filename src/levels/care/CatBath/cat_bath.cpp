// The player shaves, lathers, rinses and dries a stray cat with a matted coat. The tools come one by one.
#include "levels/care/attentive.h"
#include "levels/care/cat_tools.h"
#include "levels/toolkit/guide/dotted_lines.h"
#include "levels/toolkit/props/contact_set.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/held_clip.h"

namespace {

namespace Clip {
// Matted and dirty are loops of the cat's main animation. Shampoo, foamy and wet lie over it on
// the track `lather`, so the coat can change while the cat goes on moving.
constexpr auto matted = "1_timao/2timao_maomizhayan_loop";
constexpr auto dirty = "1_timao/1timao_maomizangwu_loop";
constexpr auto squeezing = "2_dapaopao/1dapaopao_jixifagao";
constexpr auto bottleLeaves = "2_dapaopao/1dapaopao_jixifagaotuichang";
constexpr auto shampoo = "2_dapaopao/2dapaopao_xifagao_loop";
constexpr auto foamy = "2_dapaopao/3dapaopao_paomo_loop";
constexpr auto rinsing = "3_chongxi/1chongxi_maomichongxi";
constexpr auto wet = "3_chongxi/2chongxi_maomidashi_loop";
constexpr auto happy = "4_chuigan/10chuigan_maomi_yaotoukaixin";
}  // namespace Clip

struct Side {
  std::string name;
  // Horizontal scale of the dryer's node: -1 flips it, so one node serves both sides.
  float mirror;
  GuideStep guide;
  std::string dryerComes, drying, dryerLeaves;
};
const Side left{"Left",
                1,
                GuideStep::CatHairLeftFingerGuide,
                "4_chuigan/2chuigan_zuochuifengruchang",
                "4_chuigan/3chuigan_zuomaofachuigan",
                "4_chuigan/4chuigan_zuochuifengtuichang"};
const Side right{"Right",
                 -1,
                 GuideStep::CatHairRightFingerGuide,
                 "4_chuigan/5chuigan_youchuifengruchang",
                 "4_chuigan/6chuigan_youmaofachuigan",
                 "4_chuigan/7chuigan_youchuifengtuichang"};

constexpr int lather = 1;  // animation track of shampoo, foam and wet coat
// The player needn't hunt for the last few tufts. Shave() hides them itself when MeetAll() is
// done.
constexpr int sparedTufts = 4;

// The cat's look is passed on from step to step, so their order matters: SqueezeShampoo() leaves
// shampoo on the track `lather`, SpreadFoam() replaces it with foam, Rinse() with the wet coat,
// and Dry() clears it. cat_, mood_ and hold_ are three components of the same node.
struct CatBathController : BaseController {
  Ref<Puppet> cat_ = Child("Animal");
  Ref<Attentive> mood_ = Child("Animal");
  Ref<HeldClip> hold_ = Child("Animal");
  Node tufts_ = Child("Tufts"), dirt_ = Child("Dirt"), dryerSide_ = Child("DryerSide");
  Ref<RubbedLayer> foam_ = Child("Foam");
  DotLiHelper dots_;

  Ref<Tool> shaver_ = Child("Shaver"), bottle_ = Child("Bottle"), brush_ = Child("FoamBrush"),
            showerHead_ = Child("ShowerHead");
  Ref<ContactSet> blade_ = Child("Blade");
  Ref<Particles> cutHair_ = Child("CutHair");

  Sequence Play() override {
    cat_->Play(Clip::matted, Looping);
    co_await Shave();
    co_await SqueezeShampoo();
    co_await SpreadFoam();
    co_await Rinse();
    co_await Dry(left);
    co_await Dry(right);
    PlaySound("cat_finish");
    // The second sound is set to start 0.7 s after the first, while the happy clip plays.
    After(0.7s, [] { PlaySound("cat_finish", 1, true); });
    co_await FinishAfter(cat_->Play(Clip::happy));
  }

  Sequence Shave() {
    Lasting guide = ShowFingerGuideView();
    co_await shaver_->ComeIn();
    blade_.Show();
    Lasting current = shaver_->MakeCurrent();
    co_await blade_->MeetAll(WithBoxes(tufts_.Children(), 0.5), {this, &CatBathController::CutOff}, sparedTufts);
    tufts_.Hide();
    // Both are stopped by hand, because they would otherwise last until the shaver has left.
    guide.Stop();
    current.Stop();
    PlaySound("cat_shave");
    co_await shaver_->GoOut();
    shaver_.Hide();
  }

  void CutOff(Node tuft) {
    tuft.Hide();
    cutHair_->Play();
    mood_->Enjoy();
  }

  Sequence SqueezeShampoo() {
    co_await bottle_->ComeIn();
    OutlineShampoo();
    // The drop area is given by a corner and a size: x from -1.5 to 2.5 and y from 2.4 to 6.2. The
    // target lies inside it.
    co_await bottle_->BringTo({0.55, 4.46}, {.within = Rect{-1.5, 2.4, 4, 3.8}});
    dots_.ClearDottedLineImage();
    bottle_.Hide();  // the clip shows its own bottle
    After(0.1s, [] { PlaySound("press_down"); });
    co_await cat_->Play(Clip::squeezing);
    co_await Briskly(Clip::bottleLeaves);
    // The coat has been shaved, so the main animation changes from matted to dirty.
    cat_->Play(Clip::dirty, Looping);
    cat_->PlayOver(lather, Clip::shampoo, Looping);
  }

  // The brush makes foam only after it has touched the shampoo.
  Sequence SpreadFoam() {
    co_await brush_->ComeIn();
    OutlineShampoo();
    Lasting guide = ShowFingerGuideView(), current = brush_->MakeCurrent();
    co_await brush_->BringTo({-0.74, 6.16}, {.maxDistance = 1, .slide = {}});
    // The shampoo goes at the moment the foam layer appears, so the two don't overlap.
    cat_->Clear(lather);
    dots_.ClearDottedLineImage();
    foam_.Show();
    co_await foam_->RubbedIn(
        0.9, {.with = brush_, .sound = "spread_foam", .onProgress = {this, [this] { mood_->Enjoy(); }}});
    SoundMgr::StopSoundPlayer();
    cat_->PlayOver(lather, Clip::foamy, Looping);
    // Not awaited, so the shower head can come in while the brush is still leaving.
    Run(DismissBrush());
  }

  Sequence DismissBrush() {
    co_await brush_->GoOut();
    brush_.Hide();
  }

  Sequence Rinse() {
    co_await showerHead_->ComeIn();
    Outline({-3.01, 9.41}, {3.01, 6.32});
    co_await showerHead_->BringTo({2.05, 7.64}, {.maxDistance = 2.5, .within = Rect{-4, -6, 7, 13}});
    dots_.ClearDottedLineImage();
    showerHead_.Hide();
    // This takes away only the foam animation. The layer foam_ stays until the rinsing clip has
    // ended, and covers the change from dirt to wet fur.
    cat_->Clear(lather);
    dirt_.Hide();  // invisible by now, behind the foam
    for (const Side& side : {left, right}) object.Child("Wet" + side.name).Show();
    PlaySound("shower");
    co_await cat_->Play(Clip::rinsing);
    foam_.Hide();
    PlaySound("cat_wash");
    cat_->PlayOver(lather, Clip::wet, Looping);
  }

  Sequence Dry(Side side) {
    // The flip comes before the dryer's entrance, so that it doesn't jump to the other side in
    // view.
    dryerSide_.SetScale({side.mirror, 1});
    co_await Briskly(side.dryerComes);
    // The fluffy fur is shown before the drying and the wet fur hidden after it, so that the side
    // is never bare.
    object.Child("Fluff" + side.name).Show();
    co_await hold_->Play(side.drying, {.guide = ShowFingerGuideView(side.guide), .sound = "dryer"});
    object.Child("Wet" + side.name).Hide();
    // The wet clip from Rinse() covers the whole cat and goes after the first side. The second
    // side keeps its own "Wet" node until its turn.
    cat_->Clear(lather);
    co_await Briskly(side.dryerLeaves);
  }

  // The speed is set after Play(), so that it applies to the new clip. At 1.4 a clip of 1.4 s
  // takes 1 s. This is a plain function, so the clip starts at the call, and the caller awaits its
  // end.
  Awaitable Briskly(std::string_view clip) {
    Awaitable playing = cat_->Play(clip);
    cat_->SetClipSpeed(1.4);
    return playing;
  }

  // The bottle and the brush have the same goal, so both steps mark it with this one box. Its
  // first corner is the upper left.
  void OutlineShampoo() { Outline({-1.65, 6.68}, {0.2, 5.24}); }
  void Outline(Vec from, Vec to) { dots_.DrawDottedLineWithPositionList(object, Box(from, to)); }
};
COMPONENT(CatBathController);

}  // namespace
