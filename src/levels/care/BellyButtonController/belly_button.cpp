// Three plump guests have their bellies treated, one in each level: the piglet's is waxed, the hippo's pimples are
// popped, and the bear's sunburn gets cream.
#include "data/game_data.h"
#include "levels/care/BellyButtonController/belly_tools.h"
#include "levels/care/face_model.h"
#include "levels/care/guided_tool.h"
#include "levels/care/spots.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

namespace Clip {
constexpr auto bristly = "1_zaiqiding/1_duqihuliqianjingzhi";
constexpr auto smooth = "2_tumila/2_qumaoduqijingzhi";
constexpr auto sore = "3_jidoudou/3_qunongyejingzhi";
constexpr auto poking = "3_zhenyuandizayixia";
constexpr auto popping = "3_jidoudou/3_jidoudou";
constexpr auto squeezingCream = "4_cayao/4_jiyaogao";
constexpr auto healing = "4_cayao/4_hongzhongxiaoshi";
}  // namespace Clip

constexpr int feelings = 1;  // animation track for giggles and winces

struct BellyButtonController : BaseController {
  std::string whose_ = FromScene("guest", "Piglet");

  Ref<Puppet> guest_ = Child("Guest");
  Ref<BellyButtonModelInfoScript> model_ = Child("Body");
  Node lineParent_ = Child("Lines");
  DotLiHelper dots_;
  Ref<Particles> sparkles_ = Child("Sparkles"), hearts_ = Child("Hearts");
  Sequence giggle_;

  Ref<HTFingerDragScript> finger_ = Child("Finger");
  Ref<RubbedLayer> wax_ = Child("Wax");
  Ref<FlipScript> strip_ = Child("Strip");

  Ref<Tool> needle_ = Child("Needle");
  Ref<UnderarmCleanNongController> pad_ = Child("Pad");
  Ref<Spots> pimples_ = Child("Pimples");
  Ref<RubbedLayer> pus_ = Child("Pus");

  Ref<GuidedTool> tube_ = Child("Tube");
  Ref<Tool> swab_ = Child("Swab");
  Node dollop_ = Child("Dollop"), dab_ = Child("Dab");
  Ref<CoverageLayer> cream_ = Child("Cream");

  Sequence Play() override {
    model_->Init(GameData::BellyButtonModelName);
    guest_->SetSkin(whose_);
    if (whose_ == "Piglet") {
      co_await Welcome(Clip::bristly);
      co_await SpreadWax();
      co_await PeelWax();
    } else if (whose_ == "Hippo") {
      co_await Welcome(Clip::smooth);
      co_await PokePimples();
      co_await WipePus();
    } else {
      co_await Welcome(Clip::sore);
      co_await SqueezeCream();
      co_await RubCreamIn();
      co_await Heal();
    }
    Beam();
    co_await FinishAfter(0s);
  }

  Sequence Welcome(std::string clip) {
    guest_->Play(clip);
    co_await AtEndOfFrame;
  }

  // ---- The piglet

  Sequence SpreadWax() {
    Outline(model_->svgHelper.duQiModel);
    co_await finger_->Init();
    Lasting guide = ShowFingerGuideView(GuideStep::SwipeFingerGuide);
    wax_.Show();
    co_await wax_->RubbedIn(0.95, {.with = finger_.Get<Tool>(),
                                   .sound = "spread_eyecream",
                                   .onProgress = {this, &BellyButtonController::Tickle},
                                   .tellsOfTheEnd = true});
    dots_.ClearDottedLineImage();
    guide.Stop();
    co_await finger_->ToolMoveOutAnimation();
  }

  // The wax turns into a strip, which the player peels off together with the stubble.
  Sequence PeelWax() {
    strip_.Show();
    strip_->SetTopSpriteAction("BellyButtonController/StripBack");
    co_await strip_.FadeTo(1, 0.3s).From(0.f);
    co_await wax_.FadeTo(0, 0.3s);
    wax_.Hide();
    Child("Stubble").Hide();
    guest_->Play(Clip::smooth);
    strip_->SetTouchDownAndTouchUpCallback({this, [this] { guest_->PlayOver(feelings, "holdsBreath"); }},
                                           {this, [this] { guest_->PlayOver(feelings, "winces"); }});
    Lasting guide = ShowFingerGuideView(GuideStep::HTFingerGuide);
    co_await strip_->PeeledOff();
    strip_.Hide();
  }

  // ---- The hippo

  Sequence PokePimples() {
    guest_->Play(Clip::sore);
    co_await needle_->ComeIn();
    std::vector<Node> left = pimples_.Children();
    std::vector<Lasting> circles;
    for (Node pimple : left) circles.push_back(ShowMarker(lineParent_, lineParent_.ToLocal(pimple.Position()), 0.8));
    for (float speed = 1.8f; !left.empty(); speed = 1.4f) {
      const int chosen = co_await pimples_->Chosen(needle_, left);
      const Node pimple = left[chosen];
      left.erase(left.begin() + chosen);
      circles.erase(circles.begin() + chosen);
      co_await needle_.MoveTo(pimple.Position(), 0.5s);
      co_await Poke(pimple.Get<Puppet>(), speed);
    }
    co_await needle_->GoOut();
    needle_.Hide();
  }

  Sequence Poke(Ref<Puppet> pimple, float speed) {
    needle_.Get<Puppet>()->Play(Clip::poking);
    co_await 0.1s;
    PlaySound("poke_acne");
    guest_->PlayOver(feelings, "giggles");
    co_await 0.1s;
    Awaitable popping = pimple->Play(Clip::popping);
    pimple->SetClipSpeed(speed);
    Vibration::VibratePeek();
    co_await popping;
  }

  Sequence WipePus() {
    pus_.Show();
    pimples_.Hide();
    co_await pad_->ComeIn();
    Lasting guide = ShowFingerGuideView(GuideStep::SwipeFingerGuide);
    co_await pus_->RubbedOff(0.05, {.with = pad_.Get<Tool>(),
                                    .sound = "wipe_dirt",
                                    .onProgress = {this, &BellyButtonController::Soak},
                                    .tellsOfTheEnd = true});
    guide.Stop();
    co_await pad_->MoveOut();
    pad_.Hide();
  }

  void Soak() {
    pad_->UpdateChangeRatio(pus_.Get<CoverageLayer>()->AlphaRatio());
    Tickle();
  }

  // ---- The bear

  Sequence SqueezeCream() {
    co_await tube_->Lead(
        {.from = {0.23, -2.24}, .aim = {-0.217, -1.214}, .place = {-0.767, -1.134}, .marker = 0, .maxDistance = 0.6},
        {.onEntered = {this, &BellyButtonController::OutlineRedness}});
    dots_.ClearDottedLineImage();
    PlaySound("ear_cream");
    guest_->Play("cools");
    co_await tube_.Get<Puppet>()->Play(Clip::squeezingCream);
    tube_.Hide();
    guest_->Play(Clip::sore);
    dollop_.Show();
  }

  void OutlineRedness() {
    dots_.DrawDottedLineWithPositionList(lineParent_, Box({-1.04, -0.55}, {0.5, -1.87}), Layer::Default, 2);
    dots_.WidenLastLine(1.3);
  }

  Sequence RubCreamIn() {
    cream_.Show();
    cream_->BeginPainting();
    co_await swab_->ComeIn();
    Outline(model_->svgHelper.yaoGaoModel);
    Lasting current = swab_->MakeCurrent();
    co_await DipSwab();
    co_await SpreadCream();
    current.Stop();
    dollop_.Hide();
    cream_->Finish();
    co_await swab_->GoOut();
    dots_.ClearDottedLineImage();
  }

  // The swab spreads cream only after it has been dipped into the dollop.
  Sequence DipSwab() {
    co_await swab_->BringTo(swab_.Parent().ToLocal(cream_.Position()), {.maxDistance = 0.5, .slide = {}});
    dab_.Show();
  }

  Sequence SpreadCream() {
    Lasting guide = ShowFingerGuideView(GuideStep::SwipeFingerGuide),
            reminder = Remind([this] { return NextMove{.node = swab_, .over = cream_}; });
    for (float spread = 0; spread <= 0.95f;) {
      co_await swab_->Moved();
      PlaySound("foam");      // has no effect while the sound is still playing
      co_await AtEndOfFrame;  // the brush has painted by then
      if (float before = std::exchange(spread, cream_->MatchRatio()); spread > before) Tickle();
      dollop_.SetScale(1 - spread);
    }
  }

  // The cream fades out, and the redness behind it heals.
  Sequence Heal() {
    guest_->Clear(feelings);
    PlaySound("disappear");
    cream_.FadeTo(0, 0.9s, Ease::InQuad);
    co_await guest_->Play(Clip::healing);
    Child("Redness").Hide();
  }

  // ---- All three

  void Outline(const ModelSvgHelper::Model& region) {
    if (!region || region->svgPathList.empty()) return;
    dots_.DrawDottedLineWith2dPositionList(lineParent_, region->svgPathList);
    dots_.GetLastLineObj().SetLocalPosition({9, -9, 0});
    dots_.GetLastLineObj().SetScale({30, 30, 1});
    dots_.WidenLastLine(2);
  }

  void Tickle() {
    if (!giggle_.IsRunning()) giggle_ = Giggle();
  }

  Sequence Giggle() {
    guest_->PlayOver(feelings, "giggles");
    co_await 1.2s;
  }

  void Beam() {
    guest_->Clear(feelings);
    sparkles_->Play();
    hearts_->Play();
    guest_->Play("beams");
  }
};
COMPONENT(BellyButtonController);

}  // namespace
