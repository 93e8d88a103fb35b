// The player pricks pimples in any order, squeezes the big ones, and wipes them away. Then the bookworm gets a mask of
// green mud.
#include "levels/care/Bookworm/bookworm.h"
#include "levels/care/spots.h"
#include "levels/care/towel.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

// All pimples use the same clips.
namespace Clip {
constexpr auto pricking = "4_chulidoudou/2_zhenyuandizayixia";
constexpr auto pinching = "4_chulidoudou/3_shouyuandinieyxia";
constexpr auto pricked = "4_chulidoudou/4_dadoudouchuozhenkong_A";
constexpr auto squeezed = "4_chulidoudou/4_dadoudoujinongye_A";
constexpr auto popped = "4_chulidoudou/5_xiaodoudoubeichuo_A";
constexpr auto mark = "4_chulidoudou/6_douyinjingzhi_A";
constexpr auto fading = "4_chulidoudou/7_douyinjingzhixiaoshi_A";
constexpr auto tearing = "4_chulidoudou/8_sikaimianpiandaoju";
constexpr auto stirring = "7_nimianmoshua";
}  // namespace Clip

// Playback speed of needle, hand and pimples: faster than normal, as there are many pimples
constexpr float pace = 1.6;

struct Area {
  Awaitable (*look)();
  std::vector<Vec> big, small;
};
const Area areas[] = {
    {CameraHelper::SetCameraToForeheadBlain,
     {{0.54, 3.04}, {0.2183, 2.933}, {-0.349, 2.9995}},
     {{-0.652, 2.82}, {-0.145, 3.221}}},
    {CameraHelper::SetCameraToLeftEyeTakeOff,
     {{0.627, 1.067}, {0.83, 1.748}},
     {{0.89, 1.369}, {0.508, 1.544}, {0.603, 1.841}}},
    {CameraHelper::SetCameraToRightEyeTakeOff, {{-0.616, 0.906}, {-0.509, 1.586}, {-0.777, 1.861}}, {{-0.86, 1.626}}}};

struct PimpleModelScript : WipedSpot {
  void BeWiped() override { object.Get<Puppet>()->Play(Clip::mark); }
};
COMPONENT(PimpleModelScript);

struct Pimple {
  Node node;
  bool isBig;
  Node circle = {};
};

struct BlainManager : BookwormLevel {
  Ref<Spots> pimples_ = Child("Pimples");
  Node pimple_ = Child("Pimple");
  Ref<Tool> needle_ = Child("Needle"), hand_ = Child("Pincher");
  bool needsHint_ = false;  // the guide that shows how to pinch a big pimple hasn't appeared yet in this area
  Ref<Puppet> packet_ = Child("Packet");
  Ref<Tool> pad_ = Child("Pad");

  Ref<Tool> mudTool_ = Child("MudTool");
  Node brush_ = Child("MudBrush"), box_ = Child("MudBox"), driedMud_ = Child("g_cheekmm01");
  Ref<RubbedLayer> mud_ = Child("g_cheekmm_z");

  Sequence Play() override {
    SitDown(GameData::hangoverModelName, Pose::tired);
    for (Node tool : {Node(needle_), Node(hand_)}) tool.Get<Puppet>()->SetSpeed(pace);
    std::vector<std::vector<Pimple>> groups;
    for (const Area& area : areas) {
      std::vector<Pimple>& group = groups.emplace_back();
      for (Vec place : area.big) group.push_back({Grow(place, 1), true});
      for (Vec place : area.small) group.push_back({Grow(place, 0.65), false});
    }
    for (size_t i = 0; i < groups.size(); i++) {
      co_await areas[i].look();
      co_await Treat(groups[i]);
    }
    co_await TearCottonSheet();
    co_await WipeBlain();
    co_await CameraHelper::SetCameraToAllFace();
    co_await TakeMud();
    co_await PaintMud();
    co_await DryMud();
    co_await PeelOffAndWin(driedMud_);
  }

  // ---- Pimples

  Node Grow(Vec place, float size) {
    Node pimple = pimples_.CreateCopy(pimple_);
    pimple.SetPosition(place);
    pimple.SetScale(pimple.Scale() * size);
    pimple.Get<Puppet>()->SetSpeed(pace);
    pimple.Show();
    return pimple;
  }

  Sequence Treat(std::vector<Pimple> left) {
    needsHint_ = true;
    for (Pimple& pimple : left) pimple.circle = Circle(pimple.node.Position(), 0.3);
    while (!left.empty()) {
      if (!needle_.IsShown()) co_await FetchNeedle(left[0].node.Position());
      std::vector<Node> nodes;
      for (const Pimple& pimple : left) nodes.push_back(pimple.node);
      const int chosen = co_await pimples_->Chosen(needle_, nodes);
      const Pimple pimple = left[chosen];
      left.erase(left.begin() + chosen);
      const auto isSqueezed = WatchForSqueeze();  // created here, so that a pinch counts before the hand has arrived
      co_await needle_.LocalMoveTo(pimple.node.Position(), 0.5s);
      if (!pimple.isBig) pimple.circle.Hide();
      co_await Prick(pimple.node, pimple.isBig ? Clip::pricked : Clip::popped);
      if (pimple.isBig) co_await SqueezeOut(pimple, isSqueezed);
    }
    if (needle_.IsShown()) co_await SendAway(needle_);
  }

  Sequence SqueezeOut(Pimple pimple, std::function<bool()> isSqueezed) {
    const Vec place = pimple.node.Position();
    needle_.LocalMoveTo({.x = -2}, 0.65s).OnEnd({this, [this] { needle_.Hide(); }});
    hand_.Get<Puppet>()->Reset();
    face_->InitFollowingTool(hand_);
    co_await Fetch(hand_, {2.5, place.y}, place);
    Lasting hint;
    Awaitable hinting = After(0.3s, [&] {
      if (std::exchange(needsHint_, false)) hint = ShowPinchGuide(world_, place - Vec(0, 0.1));
    });
    Lasting reminder = Remind([=] { return NextMove{pimple.node}; });
    co_await Until(isSqueezed);
    reminder.Stop();
    hinting.Stop();
    hint.Stop();
    pimple.circle.Hide();
    co_await Squeeze(pimple.node);
    Run(SendAway(hand_));
    needle_.Hide();
  }

  Sequence FetchNeedle(Vec place) {
    face_->InitFollowingTool(needle_);
    return Fetch(needle_, {-2, place.y + 0.2f}, place + Vec(-0.15, 0.2));
  }

  Sequence Prick(Node pimple, std::string clip) {
    Awaitable pricking = needle_.Get<Puppet>()->Play(Clip::pricking);
    co_await 0.1s;
    PlaySound("poke_acne");
    co_await 0.1s;
    pimple.Get<Puppet>()->Play(clip);
    Vibration::VibratePeek();
    Run(React("flinches"));
    co_await pricking;
  }

  Sequence Squeeze(Node pimple) {
    Awaitable pinching = hand_.Get<Puppet>()->Play(Clip::pinching);
    pimple.Get<Puppet>()->Play(Clip::squeezed);
    pimple.SetLayer(Layer::Tool);  // draws the pimple between the squeezing fingers
    Run(React("winces"));
    co_await 0.1s;
    PlaySound("remove_acne");
    Vibration::VibratePeek();
    co_await pinching;
    pimple.SetLayer(Layer::Default);
  }

  Sequence TearCottonSheet() {
    co_await CameraHelper::SetCameraToCheek();
    packet_.Show();
    face_->InitFollowingTool(packet_);
    co_await packet_.LocalMoveTo({0.602, -0.55}, 0.5s).From({3, -0.55});
    PlaySound("peel_off");
    co_await packet_->Play(Clip::tearing);
    face_->ClearFollowing();
    packet_.Hide();
  }

  Sequence WipeBlain() {
    pad_.Show();
    pad_.SetLocalPosition({0.6, 0.44});
    pad_->away = {5, 0.44};
    face_->InitFollowingTool(pad_);
    Lasting guide = ShowFingerGuideView(GuideStep::SwipeFingerGuide);
    co_await pad_.Get<TowelToolDragScript>()->WipeAll(pimples_);
    guide.Stop();
    for (Node pimple : pimples_.Children()) pimple.Get<Puppet>()->Play(Clip::fading);
    Run(React("giggles"));
    co_await SendAway(pad_);
    face_->ClearFollowing();
  }

  // ---- Green mud

  Sequence TakeMud() {
    constexpr float speed = 1.6;
    mudTool_.Show();
    box_.Show();
    face_->InitFollowingTool(brush_);
    box_.LocalMoveTo({-0.45, -1.14}, 0.7s).From({-3, -1.14});
    co_await brush_.LocalMoveTo({0.8, 1.42}, 0.7s).From({4, 1.42});
    co_await brush_.LocalMoveTo({0, 0}, 0.7s);

    Ref<Puppet> puppet = brush_.Get<Puppet>();
    Awaitable stirring = puppet->Play(Clip::stirring);
    puppet->SetClipSpeed(speed);
    Lasting smacking = PlaySound("spread_mask", Looping, 1.2);
    co_await (puppet->Length(Clip::stirring) / speed - 0.5s);
    mudTool_.LocalMoveTo({0.466, -0.081}, 0.5s);
    brush_.LocalRotateTo({.z = -134.693}, 0.5s);
    co_await stirring;
    smacking.Stop();
    co_await box_.LocalMoveTo({-3.45, -1.36}, 0.5s);
    box_.Hide();
  }

  Sequence PaintMud() {
    if (const auto& outline = face_->svgHelper.niMoShapeModel)
      face_->dotLiHelper.DrawDottedLineWith2dPositionList(world_, outline->svgPathList);
    girl_->Play(Pose::tiredWithClosedEyes, Looping);
    mud_.Show();
    co_await mud_->RubbedIn(0.95, {.with = mudTool_, .sound = "spread_mask", .tellsOfTheEnd = true});
    face_->dotLiHelper.ClearDottedLineImage();
    mudTool_->away = Tool::BeyondEdge({3, -0.081});
    co_await SendAway(mudTool_);
    face_->ClearFollowing();
  }

  Sequence DryMud() {
    driedMud_.Show();
    driedMud_.Add<FlipScript>()->SetTopSpriteAction("Bookworm_Blain/g_cheekmm02");
    driedMud_.FadeTo(1, 1s).From(0.f);
    co_await 0.7s;
    After(0.15s, [this] { girl_->Play(Pose::freshWithClosedEyes); });
    co_await mud_.FadeTo(0, 1s);
    mud_.Hide();
  }
};
COMPONENT(BlainManager);

}  // namespace
