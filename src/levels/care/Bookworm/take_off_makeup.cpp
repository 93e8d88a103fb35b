// After the party, the player takes off the bookworm's make-up, washes her face and dries it.
#include "levels/care/Bookworm/bookworm.h"
#include "levels/care/towel.h"
#include "levels/toolkit/touch/held_clip.h"

namespace {

namespace Clip {
// The clips belong to different puppets: pouring to remover_, squeezing to tube_, the two that end
// in "rest" to girl_, and the hands, the spreading and the rinsing to washing_.
constexpr auto pouring = "1_xiezhuang/2xiezhuang_daoxiezhuangshui";
constexpr auto beforeWashing = "2_xilian/1xilian_xilianqianren_rest";
constexpr auto squeezing = "2_xilian/3xilian_jiximiannai";
constexpr auto handsComing = "2_xilian/8xilian_shouruchang";
constexpr auto spreading = "2_xilian/9xilian_mokaiximiannai";
constexpr auto handsLeaving = "2_xilian/10xilian_shouchuchang";
constexpr auto rinsing = "2_xilian/11xilian_chongshui";
constexpr auto rinsed = "2_xilian/12xilian_xilianhouren_rest";
}  // namespace Clip

// Left and right are as she sees them.
struct Region {
  // The first names a node on the girl, which is hidden once it is wiped off. The clip plays on
  // washing_, and the reaction on girl_ at the same time.
  const char *makeup, *clip, *reaction;
  Vec target;
  // Heights grow upwards, so top is the larger number.
  float left, top, right, bottom;
};
// clang-format off
const Region regions[] = {
  {"MakeupLeft",  "1_xiezhuang/4xiezhuang_xiezouyan",  "shutsLeftEye",  {0.616, 2.178},  0.124,  2.729, 1.19,   1.816},
  {"MakeupRight", "1_xiezhuang/5xiezhuang_xieyouyan",  "shutsRightEye", {-0.795, 2.178}, -1.281, 2.715, -0.212, 1.818},
  {"Lipstick",    "1_xiezhuang/6xiezhuang_xiezuichun", "enjoys",        {0, 0.917},      -0.516, 1.435, 0.56,   0.534}};
// clang-format on

struct Blob {
  const char* clip;
  // `tube` is where the tube stands while it squeezes, and `place` is where the blob lands. In the
  // first row the blob is 0.751 to the left of the tube and 0.97 below it.
  Vec tube, place;
};
// A row's index also picks its aim, its circle and its animation track, so the three stay in step
// with this order.
const Blob blobs[] = {{"2_xilian/5xilian_ximiannaixiaba_rest", {0.77, 1.55}, {0.019, 0.58}},
                      {"2_xilian/7xilian_ximiannaizuolian_rest", {1.49, 2.64}, {0.738, 1.698}},
                      {"2_xilian/6xilian_ximiannaiyoulian_rest", {0, 2.6}, {-0.719, 1.658}},
                      {"2_xilian/4xilian_ximiannaietou_rest", {0.7, 3.97}, {0.059, 2.995}}};

struct TakeOffMakeupController : BookwormLevel {
  Ref<Puppet> remover_ = Child("Remover"), washing_ = Child("Washing");
  Ref<Tool> pad_ = Child("Pad"), tube_ = Child("Tube");
  Ref<Tool> towel_ = Child("Towel");
  Node drops_ = Child("Drops");
  // A member, because it starts in WipeWater() and has to last until PutTowelAway() stops it.
  Lasting guide_;

  Sequence Play() override {
    SitDown(GameData::hangoverModelName, Pose::madeUp);
    co_await PourRemover();
    CameraHelper::SetCameraToAllFace(false);
    for (const Region& region : regions) co_await TakeOff(region);
    co_await CameraHelper::SetCameraToWashFace();
    co_await SqueezeFaceWash();
    co_await SpreadAndRinse();
    co_await WipeWater();
    co_await FinishAfter(PutTowelAway());
  }

  Sequence PourRemover() {
    CameraHelper::SetCameraToTool();
    const Vec cap = remover_.ToWorld({-0.72, 1.44});
    // The bottle may be scaled in the scene, so the reach grows with it: a scale of 1.5 gives
    // 1.05. The circle is drawn 2.1 across and shows just this reach, though a tap anywhere on the
    // bottle counts too.
    const float near = 0.7f * remover_.Scale().x;
    Node prompt = Circle(cap, 2 * near);
    co_await TappedNear(cap, near, remover_);
    prompt.Hide();
    Run(PouringSounds());
    co_await remover_->Play(Clip::pouring);
  }

  // Runs beside the pouring clip and is timed by hand: the cap opens at 0 s, the liquid flows from
  // 1.45 s to 2.53 s, and the cap closes at 3.23 s. If the clip's timing changes, these delays
  // must follow.
  Sequence PouringSounds() {
    PlaySound("open_cap");
    co_await 1.45s;
    Lasting gurgling = PlaySound("pour_remove", Looping);
    co_await 1.08s;
    gurgling.Stop();
    co_await 0.7s;
    PlaySound("close_cap");
  }

  Sequence TakeOff(Region region) {
    co_await Fetch(pad_, {3, 0}, {0, 0});
    Outline(region.left, region.top, region.right, region.bottom);
    // Rect() takes the lower left corner and a size, unlike the table. For "MakeupLeft" this gives
    // a corner at (0.124, 1.816), a width of 1.066 and a height of 0.913.
    co_await pad_->BringTo(region.target, {.within = Rect(region.left, region.bottom, region.right - region.left,
                                                          region.top - region.bottom)});
    face_->dotLiHelper.ClearDottedLineImage();
    pad_.Hide();  // the clip shows its own cotton pad
    PlaySound("remove_makeup");
    Run(React(region.reaction));
    co_await washing_->Play(region.clip);
    // Hidden only after the clip, or the make-up would be gone before the pad has wiped it.
    girl_.Child(region.makeup).Hide();
    SoundMgr::StopSound();
  }

  Sequence SqueezeFaceWash() {
    girl_->Play(Clip::beforeWashing, Looping);
    face_->InitFollowingTool(tube_);
    co_await Fetch(tube_, {3, 0.25}, {0.85, 0.25});
    std::vector<Vec> places;
    std::vector<Node> circles;
    for (const Blob& blob : blobs) {
      // The player aims with the tip, so the aim is the tip's position when the tube stands at
      // blob.tube.
      places.push_back(blob.tube + tube_->tip);
      circles.push_back(Circle(blob.place, 0.5));
    }
    for (size_t done = 0; done < places.size(); done++) {
      // The player chooses the order. `done` only counts the blobs, and `i` tells which one was
      // reached.
      int i = co_await tube_->BringToOneOf(places, {.maxDistance = 0.4, .slide = {}});
      // The tube can be up to 0.4 off, so it first slides to the exact spot that fits the blob's
      // clip.
      co_await tube_.LocalMoveTo(blobs[i].tube, 0.5s);
      circles[i].Hide();
      PlaySound("squeeze_cleanser");
      co_await tube_.Get<Puppet>()->Play(Clip::squeezing);
      // Each blob has a track of its own, 1 to 4, so it stays on the face while the next is
      // squeezed out. Track 0 is left to the puppet's main clip.
      washing_->PlayOver(i + 1, blobs[i].clip);
      // Not awaited, so the next blob can be placed while she still giggles.
      Run(React("giggles"));
    }
    co_await SendAway(tube_);
  }

  Sequence SpreadAndRinse() {
    girl_->Play(Pose::tiredWithClosedEyes);
    co_await washing_->Play(Clip::handsComing);
    co_await washing_.Add<HeldClip>()->Play(Clip::spreading, {.guide = ShowFingerGuideView(GuideStep::SwipeFingerGuide),
                                                              .stroke = "spread_foam",
                                                              .fades = false,
                                                              .endsByPull = false});
    // These are the tracks that SqueezeFaceWash() filled. The blobs have been spread by now, and
    // without this they would lie on the face through the rinsing.
    for (size_t i = 0; i < std::size(blobs); i++) washing_->Clear(int(i) + 1);
    co_await washing_->Play(Clip::handsLeaving);
    PlayWaterSplash();
    girl_->Play(Pose::freshWithClosedEyes);
    Run(React("winces"));
    // The drops appear as the rinsing starts, and WipeWater() later hands them to the towel.
    drops_.Show();
    co_await washing_->Play(Clip::rinsing);
  }

  Sequence WipeWater() {
    girl_->Play(Clip::rinsed, Looping);
    // The towel takes over from the tube here, and PutTowelAway() ends the following.
    face_->InitFollowingTool(towel_);
    guide_ = ShowFingerGuideView(GuideStep::SwipeFingerGuideBlack);
    co_await Fetch(towel_, {4, -1.5}, {0.6, -1.5});
    co_await towel_.Get<TowelToolDragScript>()->WipeAll(drops_);
  }

  Sequence PutTowelAway() {
    // She looks fresh as soon as the face is dry, while the towel is still on its way out.
    girl_->Play(Pose::fresh, Looping);
    co_await SendAway(towel_);
    guide_.Stop();
    face_->ClearFollowing();
  }
};
COMPONENT(TakeOffMakeupController);

}  // namespace
