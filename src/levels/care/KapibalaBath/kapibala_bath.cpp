// A capybara sits in the mud. The player builds it a road to the bath, fills the tub, then lathers, rinses and dries
// it. At the end it rides home on a turtle.
#include "foundation/edges.h"
#include "levels/care/attentive.h"
#include "levels/toolkit/carry/pic_puzzle.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/early_touches.h"
#include "levels/toolkit/touch/held_clip.h"

namespace {

namespace Clip {
constexpr auto inTheMud = "1zangwu_nitan/2zangwukapi_paopao";
constexpr auto crossing = "1zangwu_nitan/3zangwukapi_tiaochunitan";
constexpr auto besideTheTub = "2fangshui/1fangshui_zaopenwai_idle";
constexpr auto filling = "2fangshui/5fangshui_fangshui";
constexpr auto fallingIn = "2fangshui/7fangshui_diaojinshuipen";
constexpr auto soaking = "2fangshui/8fangshui_zaopennei_loop";
constexpr auto squeezing = "3dapaomo/2dapaomo_jipaomo";
constexpr auto bubbling = "3dapaomo/5dapaomo_paomo";
constexpr auto rinsing = "chongxi/1chongxi_shuilongtouchushui";
constexpr auto jumpingOut = "chuigan/1chongxi_chuzaopen";
constexpr auto dripping = "chuigan/2chongxi_dimian_loop";
constexpr auto dryerComes = "chuigan/4chongxi_chuifengjiruchang";
constexpr auto drying = "chuigan/5chongxi_chuifengjichuigan";
constexpr auto dryerLeaves = "chuigan/6chongxi_chufengjihuiqu";
constexpr auto dry = "chuigan/7chongxi_chuiganjing_loop";
constexpr auto ridingOff = "qiwugui/2qiwugui_qiwuguichuhua";
}  // namespace Clip

constexpr int inTheHand = 10;
constexpr int tubTrack = 1, gelTrack = 2;  // animation tracks that play on top of the capybara's own clip
constexpr Seconds sliding = 0.2s;
constexpr float aTap = 0.3;  // a stone that has moved less than this was only tapped

// All tools can be touched, but only the gel and the brush (tagged "Loose") can be dragged.
struct KapibalaBathToolController : Picker {
  Event<Node> moved;

  void Carry(Vec to) override {
    if (held_.Tag() != "Loose") return;
    Picker::Carry(to);
    moved.Tell(held_);
  }
};
COMPONENT(KapibalaBathToolController);

struct KapibalaBathController : BaseController {
  Ref<Puppet> show_ = Child("Animal");
  Ref<Attentive> mood_ = Child("Animal");
  Ref<HeldClip> hold_ = Child("Animal");
  Node capybara_ = Child("Capybara"), wet_ = Child("Wet"), tubFront_ = Child("TubFront");
  Ref<RubbedLayer> foam_ = Child("Foam");
  Ref<PicPuzzleBoard> road_ = Child("Road");
  Ref<Marks> marks_ = Child("Marks");

  Ref<KapibalaBathToolController> hand_ = Child("Tools");
  Node pipe_ = Child("shuiguan"), gel_ = Child("cat_muyulu_pingshen"), brush_ = Child("cat_shuazi_benti");
  Node showerHead_ = Child("cat_huasa"), dryer_ = Child("cat_chuifengji"), turtle_ = Child("wuguitou");
  Vec gelRest_ = gel_.LocalPosition(), brushRest_ = brush_.LocalPosition(), inTheTub_ = capybara_.LocalPosition();
  Node due_;  // the tool whose turn it is
  Ref<EarlyTouches> early_ = object.Add<EarlyTouches>();
  Lasting guide_;

  Sequence Play() override {
    co_await LayRoad();
    EnterBath();
    co_await FillTub();
    co_await JumpIn();
    co_await SqueezeGel();
    co_await SpreadFoam();
    co_await Rinse();
    co_await Dry();
    co_await TapTheTurtle();
    co_await FinishAfter(RideOff());
  }

  // ---- The steps

  Sequence LayRoad() {
    Stand({2.4, 6.4}, 0.62);
    show_->Play(Clip::inTheMud, Looping);
    const NextMove first = NextStone();
    guide_ = ShowDragGuide(road_, first.node.Position(), first.node.Position() + first.offset);
    road_->onMove = {this, [this](Node stone) {
                       if (Length(stone.Position() - road_->TakenFrom()) > aTap) guide_.Stop();
                     }};
    Lasting reminder = Remind([this] { return NextStone(); });
    co_await road_->PlaceAll();
    reminder.Stop();
    co_await Walk(Clip::crossing);
  }

  NextMove NextStone() const {
    std::vector<Ref<PicPuzzle>> loose = road_.All<PicPuzzle>();
    std::erase_if(loose, [](auto stone) { return !stone->IsLoose(); });
    const auto next = std::ranges::find_if(loose, LiesFree);
    if (next == loose.end()) return {};
    return {.node = *next, .offset = road_.ToWorld((*next)->targetPos) - next->Position(), .done = float(loose.size())};
  }

  static bool LiesFree(Node stone) {
    return First<PicPuzzle>(CollidersAt(MainCamera()->ToScreen(stone.Position()))) == stone;
  }

  void EnterBath() {
    show_->Reset();
    for (auto name : {"Marsh", "Puddle"}) object.Child(name).Hide();
    for (auto name : {"Garden", "TubFront", "Tools"}) object.Child(name).Show();
    Stand({2.64, 1.93}, 0.72);
    show_->Play(Clip::besideTheTub, Looping);
    hand_->StayAboveBanner();
    hand_->onTake = {this, &KapibalaBathController::Select};
    hand_->onDrop = {this, &KapibalaBathController::PutDown};
    hand_->EnableTouchInput();
  }

  Sequence FillTub() {
    co_await Touched(pipe_);
    co_await pipe_.LocalMoveTo({-5.93, 3.82}, sliding);
    Lasting running = PlaySound("flushing", Looping);
    co_await show_->PlayOver(tubTrack, Clip::filling);
    pipe_.Hide();
    marks_->PlayRightAnimation();
    hand_->EnableTouchInput();
  }

  Sequence JumpIn() {
    due_ = gel_;
    co_await capybara_.LocalMoveTo({-0.28, 8.64}, sliding);
    Stand(inTheTub_, 1);
    PlaySound("jump_water");
    co_await show_->Play(Clip::fallingIn);
    show_->Play(Clip::soaking, Looping);
  }

  Sequence SqueezeGel() {
    constexpr Vec place{1.495, 3.2};
    Lasting reminder = Remind([=, this] { return NextMove{gel_, gel_.Parent().ToWorld(place) - gel_.Position()}; });
    auto isOverTheTub = [=, this](Vec point) {
      return Rect::Around(place, {5, 5}).Contains(gel_.Parent().ToLocal(point)) ||
             WithSeenParts(tubFront_).Contains(point);
    };
    if (!WasUsedEarly(gel_, isOverTheTub))
      while (!isOverTheTub(gel_.Position())) co_await hand_->moved.Next();
    reminder.Stop();
    if (hand_->Held() == brush_) Run(GoBack(brush_, sliding));
    TakeFromHand();
    co_await gel_.LocalMoveTo(place, sliding);
    marks_->PlayRightAnimation();
    PlaySound("foam");
    co_await show_->PlayOver(gelTrack, Clip::squeezing);
    show_->PlayOver(gelTrack, Clip::bubbling, Looping);
    co_await GoBack(gel_, 0.3s);
    hand_->EnableTouchInput();
  }

  Sequence SpreadFoam() {
    due_ = brush_;
    foam_.Show();
    Lasting reminder = Remind([this] { return NextMove{.node = brush_, .over = foam_}; });
    co_await foam_->RubbedIn(0.98, {.after = 0.3s,
                                    .sound = "spread_foam",
                                    .onProgress = {this, [this] { mood_->Enjoy(); }},
                                    .leastProgress = 0.001});
    if (hand_->Held() == gel_) Run(GoBack(gel_, sliding));
    TakeFromHand();
    co_await GoBack(brush_, sliding);
    show_->Clear(gelTrack);
    marks_->PlayRightAnimation();
    hand_->EnableTouchInput();
  }

  Sequence Rinse() {
    co_await Touched(showerHead_);
    co_await showerHead_.LocalMoveTo({4.52, 6.24}, sliding);
    PlaySound("flushing");
    wet_.Show();
    co_await show_->Play(Clip::rinsing);
    for (auto gone : {"cat_huasa", "Mud", "MudMask", "Foam"}) object.Child(gone).Hide();
    SoundMgr::StopSound();
    marks_->PlayRightAnimation();
    Stand({-1.2, -5.7}, 1);
    co_await show_->Play(Clip::jumpingOut);
    show_->Play(Clip::dripping, Looping);
    tubFront_.Hide();
  }

  Sequence Dry() {
    marks_.SetLocalPosition(marks_.LocalPosition() - Vec(1.5, 0));
    hand_->EnableTouchInput();
    co_await Touched(dryer_);
    co_await show_->Play(Clip::dryerComes);
    co_await hold_->Play(Clip::drying,
                         {.guide = ShowFingerGuideView(GuideStep::KapibalaHairFingerGuide), .sound = "dryer"});
    wet_.Hide();
    marks_->PlayRightAnimation();
    co_await show_->Play(Clip::dryerLeaves);
    dryer_.SetOrder(0);
    show_->Play(Clip::dry, Looping);
  }

  Sequence TapTheTurtle() {
    guide_ = ShowTapGuide(hand_, turtle_.LocalPosition());
    hand_->EnableTouchInput();
    co_await Touched(turtle_);
  }

  Sequence RideOff() {
    co_await Walk(Clip::ridingOff);
    co_await 0.5s;
  }

  void Stand(Vec place, float size) {
    capybara_.SetLocalPosition(place);
    capybara_.SetScale(size);
  }

  Sequence Walk(std::string clip) {
    Awaitable walking = show_->Play(clip);
    co_await 0.5s;
    Lasting steps = PlaySound("walking_walking", Looping);
    co_await walking;
  }

  // ---- The tools

  Sequence Touched(Node tool) {
    due_ = tool;
    Lasting reminder = Remind([tool] { return NextMove{tool}; });
    if (WasUsedEarly(tool, [](Vec) { return true; })) Select(tool);
    else
      while (co_await hand_->Taken() != tool) continue;
    TakeFromHand();
  }

  void TakeFromHand() {
    hand_->LetGo();
    hand_->DismissTouchInput();
    early_->Start();
  }

  template <class F> bool WasUsedEarly(Node tool, F isThere) const {
    while (const std::optional<Finger> touch = early_->Next())
      if (touch->on == tool && (touch->isTap || tool != turtle_) && isThere(touch->WorldPoint())) return true;
    return false;
  }

  void Select(Node tool) {
    guide_.Stop();
    if (tool != turtle_) tool.SetOrder(inTheHand);
    if (tool != brush_) return;
    brush_.SetLocalAngles({.z = -50});
    brush_.Child("Suds").Show();
  }

  void PutDown(Node tool) {
    if (tool == due_) return;
    marks_->PlayWrongAnimation();
    ShakeSoftly(due_);
    if (tool == gel_ || tool == brush_) Run(GoBack(tool, sliding));
    else tool.SetOrder(0);
  }

  Sequence GoBack(Node tool, Seconds time) {
    if (tool == brush_) brush_.Child("Suds").Hide();
    tool.LocalRotateTo({.z = 0}, time);
    co_await tool.LocalMoveTo(tool == gel_ ? gelRest_ : brushRest_, time);
    tool.SetOrder(0);
  }
};
COMPONENT(KapibalaBathController);

}  // namespace
