// A girl has all sorts of objects in her hair. The player picks them out, then washes, dries and dyes her hair.
#include "foundation/edges.h"
#include "levels/care/gaze.h"
#include "levels/care/guided_tool.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

namespace Clip {
constexpr auto lettingHairDown = "2sankai_toufa/1sankai_bianzisankai";
constexpr auto rinsing = "3chongxi/2chongxi_huasachushui";
constexpr auto wet = "3chongxi/4chongxi_linshitoufa_renwu";
constexpr auto squeezingShampoo = "4dapaomo/2dapapmo_jichuxifashui";
constexpr auto shampooGoing = "4dapaomo/3dapapmo_xifashui_chuhua";
constexpr auto washing = "4dapaomo/9dapapmo_chongxipaomo";
constexpr auto dryerComing = "5chuigan/3chui_chuifengjiruchang";
constexpr auto drying = "5chuigan/4chui_chuigantoufa";
constexpr auto stirringDye = "6ranfa/4ranfa_tiaoshiranfagao";
constexpr auto dyeIsReady = "6ranfa/5ranfa_ranfaji_shuazi";
constexpr auto dyed = "6ranfa/7anfa_wanchengranfa";
constexpr auto showingOff = "7huanzhuang/4huanzhuang_tiaofapiaodong";
}  // namespace Clip

constexpr Rect showerArea{-2.29, 5.15, 5.38, 3.48}, shampooArea{-1, 0.13, 2.58, 2.31};
constexpr Rect shampooOutline{-1, 0.13, 2.58, 2.21};
constexpr Seconds sliding = 0.35s;

struct HairCareController : BaseController {
  Ref<Puppet> girl_ = Child("Girl");
  Ref<Gaze> pupils_ = Child("Pupils");
  Node dirty_ = Child("Dirty"), dollop_ = Child("Dollop");
  Ref<RubbedLayer> foam_ = Child("Bubble"), dye_ = Child("DyeHair");
  Ref<Marks> marks_ = Child("Marks");
  Ref<Tool> showerHead_ = Child("ShowerHead"), shampoo_ = Child("Shampoo"), brush_ = Child("Brush");
  Ref<Tool> dyeBrush_ = Child("DyeToolParent");
  Ref<Puppet> dyeTool_ = Child("DyeTool");
  Ref<ToolPullScript> dryer_ = Child("Dryer");
  Event<Vec> pressed_;  // screen position of a new touch
  Event<Vec> dragged_;  // how far a finger has moved since its press, in world units

  Sequence Play() override {
    EnableTouchInput();
    girl_->Play("pouts");
    co_await PickOutDirt();
    PlaySound("roll_paper");
    co_await girl_->Play(Clip::lettingHairDown);
    co_await Rinse();
    co_await SqueezeShampoo();
    co_await WorkUpFoam();
    co_await Wash();
    co_await Dry();
    co_await Dye();
    co_await FinishAfter(ShowOff());
  }

  void HandleFingerDown(const Finger& finger) override { pressed_.Tell(finger.position); }
  void HandleFingerUpdate(const Finger& finger) override {
    dragged_.Tell(finger.swipe * (2 * MainCamera()->Size() / Screen().height));
  }

  // The last child is her hair tie, which can only be taken off after everything else.
  Sequence PickOutDirt() {
    std::vector<Node> left = dirty_.Children();
    const Node tie = left.back();
    Lasting guide = ShowTapGuide(object, {0, 5.09}),
            reminder = Remind([&left] { return left.empty() ? NextMove() : NextMove{left[0]}; });
    while (!left.empty()) {
      std::vector<Ref<Collider>> hits = CollidersAt(co_await pressed_.Next());
      auto item = std::ranges::find_first_of(hits, left, [](Node hit, Node node) { return hit == node; });
      if (item == hits.end()) continue;
      if (*item == tie && left.size() > 1) {
        marks_->PlayWrongAnimation();
        girl_->PlayOver(1, "winces");
        continue;
      }
      guide.Stop();
      Run(FlyOff(*item));
      std::erase(left, *item);
      if (!left.empty()) PlaySound("push_button");
      if (left.size() != 1) continue;
      guide = ShowTapGuide(object, {0, -6.39});
      marks_->CloseWrongAnimation();
    }
  }

  Sequence FlyOff(Node item) {
    pupils_->Watch(item);
    item.SetLayer(Layer::Tool);
    item.RotateTo({.z = -70}, 0.5s);
    co_await item.MoveTo({.x = BeyondRightEdge(item)}, 0.5s);
    item.Hide();
  }

  Sequence Rinse() {
    co_await BringShowerHead();
    co_await girl_->Play(Clip::rinsing);
    girl_->Play(Clip::wet);
    showerHead_.Show();
    co_await GoOut(showerHead_);
  }

  Sequence BringShowerHead() {
    co_await ComeIn(showerHead_);
    co_await Bring(showerHead_, showerArea, {1.93, 7.99}, ShowOutline(object, showerArea));
    PlaySound("flushing");
    girl_->PlayOver(1, "enjoys");
  }

  Sequence SqueezeShampoo() {
    Lasting outline = ShowOutline(object, shampooOutline);
    co_await ComeIn(shampoo_);
    co_await Bring(shampoo_, shampooArea, {1.624, -0.01}, std::move(outline));
    PlaySound("foam");
    dollop_.Show();
    co_await girl_->Play(Clip::squeezingShampoo);
    co_await girl_->Play(Clip::shampooGoing);
  }

  // The brush makes foam only after it has touched the shampoo.
  Sequence WorkUpFoam() {
    co_await ComeIn(brush_);
    Lasting current = brush_->MakeCurrent();
    Rect atShampoo = dollop_.Bounds();
    atShampoo.Encapsulate(shampooArea);
    co_await Reach(brush_, atShampoo);
    girl_->Play(Clip::wet);
    foam_.Show();
    co_await foam_->RubbedIn(0.95, {.with = brush_, .sound = "spread_foam", .tellsOfTheEnd = true});
    current.Stop();
    dollop_.Hide();
    girl_->PlayOver(1, "beams");
    Child("Bubbles").Show();
    co_await GoOut(brush_);
  }

  Sequence Wash() {
    co_await BringShowerHead();
    foam_.Hide();  // the clip shows its own foam
    Child("Bubbles").Get<Particles>()->Stop();
    co_await girl_->Play(Clip::washing);
  }

  Sequence Dry() {
    pupils_->Watch(dryer_);
    co_await girl_->Play(Clip::dryerComing);
    Lasting guide = ShowSlideGuide(object, {1.46, 0.78});
    bool isPulled = false;
    dryer_->minScrrenDistance = Screen().height / (2 * MainCamera()->Size());  // one world unit, in pixels
    dryer_->Init({this, [&] { isPulled = true; }});
    co_await Until([&] { return isPulled; });
    guide.Stop();
    PlaySound("dryer");
    girl_->PlayOver(1, "enjoys");
    co_await girl_->Play(Clip::drying);
    SoundMgr::StopSoundPlayer();
  }

  Sequence Dye() {
    co_await SlideIn(dyeBrush_, 1s);
    PlaySound("swirl_soap");
    co_await dyeTool_->Play(Clip::stirringDye);
    dyeTool_->Play(Clip::dyeIsReady);
    co_await dyeTool_.LocalRotateTo({.z = 34.598}, 0.3s);
    dye_.Show();
    co_await dye_->RubbedIn(0.95, {.with = dyeBrush_, .sound = "spread_foam", .tellsOfTheEnd = true});
    co_await GoOut(dyeBrush_);
    dye_.Hide();
    co_await girl_->Play(Clip::dyed);
  }

  Sequence ShowOff() {
    PlaySound("magic_effect");
    Node garden = Child("Garden");
    garden.Show();
    garden.FadeTo(1, 0.6s).From(0.f);
    girl_->PlayOver(1, "is happy");
    co_await girl_->Play(Clip::showingOff);
  }

  // ---- Tools slide in from the right edge, and back out

  Tween SlideIn(Ref<Tool> tool, Seconds time = 0.5s) {
    pupils_->Watch(tool);
    tool.SetLocalPosition({BeyondRightEdge(tool), tool->rest.y});
    tool.Show();
    return tool.LocalMoveTo(tool->rest, time);
  }

  // Returns when the tool has arrived, or as soon as the player grabs it on its way. After a mere tap it slides on.
  Sequence ComeIn(Ref<Tool> tool) {
    const Lasting current = tool->MakeCurrent();
    Tween sliding = SlideIn(tool);
    Run(StopWhenPulled(sliding, tool));
    co_await Until([=] { return tool->IsHeld() || !sliding.IsRunning(); });
  }

  Sequence StopWhenPulled(Tween sliding, Ref<Tool> tool) {
    constexpr float longestTap = 0.2;
    while (Length(co_await dragged_.Next()) < longestTap || !tool->IsHeld()) continue;
    sliding.Stop();
  }

  Sequence GoOut(Node tool) {
    co_await tool.MoveTo({.x = BeyondRightEdge(tool)}, 0.5s);
    tool.Hide();
  }

  static Sequence Reach(Ref<Tool> tool, Rect area) {
    tool->tip = tool.Child("TriggerPos").Position() - tool.Position();
    return tool->BringTo(area.Centre(), {.within = area, .slide = {}});
  }

  // Waits until the player has brought the tool to the area, slides it to `place` and hides it: the girl's next clip
  // shows the same tool there.
  Sequence Bring(Ref<Tool> tool, Rect area, Vec place, Lasting outline) {
    co_await Reach(tool, area);
    outline.Stop();
    co_await tool.LocalMoveTo(place, sliding);
    tool.Hide();
  }
};
COMPONENT(HairCareController);

}  // namespace
