// A dirty, shaggy alpaca trots in. Six tools lie on the tray, and each has its turn.
#include "levels/toolkit/carry/tool.h"

namespace Clip {
constexpr auto AlpacaIn = "1yangtuoruchang/1yangtuo_ruchang";
constexpr auto AlpacaCutHairIdle = "3timao/5timaoqi_tiwanzamao";
constexpr auto JiPaoPao = "4jipaopao/2muyulu_jipaopao";
constexpr auto AlpacaWetIdle = "5chongxigchuigan/2chongxi_dapaomoyang";
constexpr auto Showering = "5chongxigchuigan/2chongxi_shuilongtouchongxi";
constexpr auto Drying = "5chongxigchuigan/6chuigan_chuifengjichuigan";
}  // namespace Clip

struct AlpacaBathController : BaseController {
  Ref<Puppet> m_AlpacaSpine = Child("Alpaca");
  Node m_ZangPanel = Child("Dirt"), m_ZaMaoPanel = Child("Tufts"), m_GelPaoMo = Child("GelFoam");
  Ref<CoverageLayer> m_AlpacaPaoMo = Child("Foam");
  Ref<Marks> m_Marks = Child("Marks");

  Node m_ToolPanel = Child("Tray");
  Ref<Tool> m_CleanBrush = Child("CleanBrush"), m_Shaver = Child("Shaver"), m_ShowerGel = Child("ShowerGel");
  Ref<Tool> m_HairBrush = Child("HairBrush"), m_ShowerHead = Child("ShowerHead"), m_HairDryer = Child("HairDryer");
  Ref<Particles> m_CutHair = Child("CutHair");

  // Where these three slide to when they are near enough
  static constexpr Vec ShowerGelTargetPosition{1.27, 1.21};
  static constexpr Vec ShowerHeadTargetPosition{-1.2, 6.97};
  static constexpr Vec HairDryerTargetPosition{3.21, -0.4};

  Sequence Play() override {
    co_await WalkIn();
    co_await RemoveDirty();
    co_await Shaving();
    co_await DaPaoPao();  // squeeze out the gel
    co_await TuPaoPao();  // spread the foam
    co_await Shower();
    co_await Drying();
    co_await FinishAfter(0.5s);
  }

  Sequence WalkIn() {
    m_ToolPanel.SetLocalPosition({15, 0});
    Lasting steps = PlaySound("walking_walking", Looping);
    co_await m_AlpacaSpine->Play(Clip::AlpacaIn);
    steps.Stop();
    PlaySound("sheep");
    m_ZangPanel.Show();
    m_ZaMaoPanel.Show();
    m_AlpacaSpine->Play(Clip::AlpacaCutHairIdle);
    co_await m_ToolPanel.LocalMoveTo({0, 0}, 0.3s);
  }

  Sequence RemoveDirty() {
    while (Node spot = co_await m_CleanBrush->Touches(m_ZangPanel)) Run(FallOff(spot));
    co_await FinishTool(m_CleanBrush);
  }

  Sequence FallOff(Node spot) {
    PlaySound("roll_paper");
    spot.LocalMoveTo({.y = -3}, 0.5s);
    co_await spot.FadeTo(0, 0.5s);
    spot.Hide();
  }

  Sequence Shaving() {
    while (Node tuft = co_await m_Shaver->Touches(m_ZaMaoPanel)) Run(CutOff(tuft));
    m_CutHair->Stop();
    co_await FinishTool(m_Shaver);
  }

  Sequence CutOff(Node tuft) {
    m_CutHair->Play();
    co_await tuft.FadeTo(0, 0.5s);
    tuft.Hide();
  }

  Sequence DaPaoPao() {
    co_await m_ShowerGel->BringTo({-3.5, -3, 7, 6}, ShowerGelTargetPosition);
    PlaySound("foam");
    m_ShowerGel.Hide();  // the clip has a bottle of its own
    co_await m_AlpacaSpine->Play(Clip::JiPaoPao);
    m_ShowerGel.Show();
    m_GelPaoMo.Show();
    m_AlpacaSpine->Play(Clip::AlpacaCutHairIdle);
    co_await FinishTool(m_ShowerGel);
  }

  Sequence TuPaoPao() {
    m_AlpacaPaoMo.Show();
    m_AlpacaPaoMo->PaintIn(0.3s);
    co_await m_HairBrush->Covers(m_AlpacaPaoMo, 0.99, "spread_foam");
    m_AlpacaSpine->Play(Clip::AlpacaWetIdle, Looping);
    m_AlpacaPaoMo.Hide();
    m_GelPaoMo.Hide();
    co_await FinishTool(m_HairBrush);
    m_HairBrush->DismissTouchInput();  // of all tools only this one can't be taken again
  }

  Sequence Shower() {
    co_await m_ShowerHead->BringTo({-4.5, 3, 9, 4}, ShowerHeadTargetPosition);
    m_ShowerHead.Hide();
    PlaySound("shower");
    co_await m_AlpacaSpine->Play(Clip::Showering);
    Praise();
  }

  // The dryer blows as soon as the player pulls down.
  Sequence Drying() {
    co_await m_HairDryer->BringTo({-4, -4, 8, 8}, HairDryerTargetPosition);
    m_HairDryer.Hide();
    Awaitable drying = m_AlpacaSpine->Play(Clip::Drying);
    m_AlpacaSpine->SetSpeed(0);
    Lasting guide = ShowFingerGuideView(GuideStep::AlpacaHairFingerGuide);
    co_await PulledDown();
    guide.Stop();
    m_AlpacaSpine->SetSpeed(1);
    Lasting blowing = PlaySound("dryer", Looping);
    co_await drying;
    blowing.Stop();
    Praise();
  }

  Sequence FinishTool(Ref<Tool> tool) {
    Praise();
    co_await tool->PutAway();
  }

  void Praise() {
    PlaySound("sheep");
    m_Marks->PlayRightAnimation();
  }
};
COMPONENT(AlpacaBathController);
