// A cat has been in the dustbin. The player cleans it with floss, toothbrush, towel and swab, in this order, and feeds
// it.
#include "levels/care/attentive.h"
#include "levels/care/cat_tools.h"
#include "levels/toolkit/guide/dotted_lines.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/props/contact_set.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

namespace Clip {
constexpr auto yellowTeeth = "2cat_yashuang/1shuaya_maomihuangyahuxi_loop";
constexpr auto whiteTeeth = "2cat_yashuang/2shuaya_maomiyabaihuxi_loop";
constexpr auto toothpaste = "2cat_yashuang/3shuaya_yashua_rest";
constexpr auto beingWiped = "3cat_cashi/2cashi_maomizhayan_loop";
constexpr auto sparkling = "3cat_cashi/6cashi_bulingbuling";
constexpr auto itchyEars = "4cat_qingjieershi/2ershi_maomizhayan_loop";
constexpr auto cleanEars = "4cat_qingjieershi/6ershi_maomiganjing_loop";
constexpr auto pouring = "5cat_maoliang/3maoliang_daomaoliang";
constexpr auto eating = "5cat_maoliang/5maoliang_chimaoliang";
constexpr auto happy = "5cat_maoliang/6maoliang_kaixin";
}  // namespace Clip

constexpr float cleanEnough = 0.05;
constexpr Seconds flyingBack = 0.35s, turningBag = 0.3s;
constexpr int inTheHand = 10;

// The start position, rotation and size of a tool, to which it can return
struct Home {
  Node node;
  Vec place = node.Position(), angles = node.Angles(), scale = node.Scale();

  Tween GoBack(Seconds time) const {
    node.MoveTo(place, time);
    node.ScaleTo(scale, time);
    return node.RotateTo(angles, time);
  }
};

struct CatBrushTeethController : BaseController {
  Ref<Puppet> cat_ = Child("Animal");
  Ref<Attentive> mood_ = Child("Animal");
  Node grin_ = Child("Grin"), residues_ = Child("Residues");
  Ref<RubbedLayer> upperPlaque_ = Child("cat_huangyashang"), lowerPlaque_ = Child("cat_huangyaxia");
  Ref<RubbedLayer> dirt_ = Child("cat_zangwu"), leftWax_ = Child("cat_ershizuo"), rightWax_ = Child("cat_ershiyou");
  Ref<Marks> marks_ = Child("Marks");
  DotLiHelper dots_;

  Ref<CatCleanToolDragScript> hand_ = object.Add<CatCleanToolDragScript>();
  Node floss_ = Child("yaXian"), toothbrush_ = Child("yaShua"), towel_ = Child("maoJin"), swab_ = Child("mianQian");
  Ref<CatFoodDragScript> food_ = Child("cat_spine_food");
  std::vector<Home> homes_;
  Node due_;  // the tool whose turn it is; empty while the previous tool flies back

  Sequence Play() override {
    co_await AtEndOfFrame;
    for (Node node : {floss_, toothbrush_, towel_, swab_, Node(food_)}) homes_.push_back({node});
    hand_->SetTouchDownAndTouchUpCallback({this, &CatBrushTeethController::TakeUp},
                                          {this, &CatBrushTeethController::PutDown});
    hand_->SetTouchMoveCallback({this, [this] { SetToWork(hand_->Held()); }});
    hand_->Init();

    co_await Floss();
    co_await BrushTeeth();
    co_await WipeBody();
    co_await CleanEars();
    co_await BringTheFood();
    co_await FinishAfter(Eat());
  }

  // ---- The steps

  Sequence Floss() {
    due_ = floss_;
    cat_->Play(Clip::yellowTeeth, Looping);
    Ref<ContactSet> thread = floss_.Child("paint").Add<ContactSet>();
    co_await thread->MeetAll(WithBoxes(residues_.Children(), 0.7), {this, &CatBrushTeethController::KnockOut});
    PlaySound("cat_wash", 1, true);
    co_await FinishTool();
  }

  Sequence KnockOut(Node residue) {
    residue.Get<BoxCollider>().Remove();
    Vibration::VibratePeek();
    PlaySound("remove_pop", 1, true);
    co_await residue.Get<Puppet>()->Play("falls");
    residue.Hide();
  }

  Sequence BrushTeeth() {
    due_ = toothbrush_;
    toothbrush_.Get<Puppet>()->Play(Clip::toothpaste);
    co_await Rub(upperPlaque_, {lowerPlaque_}, "brush_teeth",
                 [this] { toothbrush_.Child("Lather").Get<Particles>()->Play(); });
    toothbrush_.Child("Paste").Hide();
    grin_.Hide();
    cat_->Play(Clip::whiteTeeth, Looping);
    cat_->PlayOver(1, "shows its teeth");
    PlaySound("cat_wash", 1, true);
    co_await FinishTool();
  }

  Sequence WipeBody() {
    due_ = towel_;
    cat_->Play(Clip::beingWiped, Looping);
    co_await Rub(dirt_, {}, "roll_paper", [this] { mood_->Enjoy(); });
    cat_->Play(Clip::itchyEars, Looping);
    cat_->PlayOver(1, Clip::sparkling);
    PlaySound("cat_wash", 1, true);
    co_await FinishTool();
  }

  Sequence CleanEars() {
    due_ = swab_;
    After(0.3s, [this] { Outline({-2.53, 5.9}, {2.6, 3.5}, 9); });
    co_await Rub(leftWax_, {rightWax_}, "earwax", [this] { SoilSwab(); });
    dots_.ClearDottedLineImage();
    cat_->Play(Clip::cleanEars, Looping);
    hand_->Unload();
    co_await FinishTool();
  }

  void SoilSwab() {
    float wax = leftWax_.Get<CoverageLayer>()->AlphaRatio() + rightWax_.Get<CoverageLayer>()->AlphaRatio();
    swab_.Child("zang").Show();
    swab_.Child("zang").SetAlpha(1 - wax / 2);
  }

  Sequence BringTheFood() {
    food_->SetTouchDownAndTouchUpCallback({this, &CatBrushTeethController::LiftBag},
                                          {this, [this] { HomeOf(food_).GoBack(turningBag); }});
    constexpr Rect overBowl(1.8, -2.8, 3.9, 4.6);
    co_await food_->BringTo({3.72, -1.23}, {.maxDistance = 1, .within = overBowl});
  }

  Sequence Eat() {
    food_.Hide();  // the clip shows its own bag
    After(0.35s, [] { PlaySound("put_down"); });
    co_await cat_->Play(Clip::pouring);
    After(0.1s, [] { PlaySound("eat"); });
    co_await cat_->Play(Clip::eating);
    PlaySound("cat_finish");
    co_await cat_->Play(Clip::happy);
  }

  void LiftBag() {
    food_.StopTweens();
    food_.RotateTo({.z = 0}, turningBag);
    food_.ScaleTo(1, turningBag);
  }

  Sequence Rub(Ref<RubbedLayer> layer, std::vector<Ref<RubbedLayer>> also, SoundName sound, auto shows) {
    Lasting reminder = Remind([=, this] {
      const bool isLeft = also.empty() || layer.Get<CoverageLayer>()->AlphaRatio() >= cleanEnough;
      return NextMove{.node = due_, .over = isLeft ? layer : also[0]};
    });
    co_await layer->RubbedOff(cleanEnough, {.also = also, .after = 0.3s, .sound = sound, .onProgress = {this, shows}});
  }

  void CreateDaoMaoLiangXuXian() { Outline({-2.19, -5.5}, {2.17, -8.36}, 310); }  // a dotted line around the bowl

  void Outline(Vec from, Vec to, int order) {
    dots_.DrawDottedLineWithPositionList(object, Box(from, to), Layer::Default, order);
  }

  // ---- The tools. Each tool's child "paint" does the work, and is hidden while the tool is idle.

  void TakeUp(Node tool) {
    tool.SetOrder(inTheHand);
    SetToWork(tool);
  }

  void SetToWork(Node tool) {
    if (tool == due_) tool.Child("paint").Show();
  }

  void PutDown(Node tool) {
    if (tool == due_) return hand_->HideBrushLater(tool, tool.Child("paint"));
    if (due_) marks_->PlayWrongAnimation();
    Run(FlyBack(tool));
  }

  Sequence FinishTool() {
    const Node done = std::exchange(due_, Node());
    if (hand_->Held() == done) hand_->ReleaseCurrentObj();
    done.Child("paint").Hide();
    marks_->PlayRightAnimation();
    co_await FlyBack(done);
  }

  Sequence FlyBack(Node tool) {
    tool.Get<BoxCollider>()->SetEnabled(false);
    co_await HomeOf(tool).GoBack(flyingBack);
    tool.SetOrder(0);
    tool.Get<BoxCollider>()->SetEnabled(true);
  }

  const Home& HomeOf(Node node) const { return *std::ranges::find(homes_, node, &Home::node); }
};
COMPONENT(CatBrushTeethController);

}  // namespace
