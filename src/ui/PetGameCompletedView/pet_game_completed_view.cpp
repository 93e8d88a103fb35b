// A level is won: coins, a step towards an egg, and the way on.
#include "data/pet_data.h"
#include "engine/messages.h"
#include "foundation/engine_extension.h"
#include "foundation/util.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "services/release_mode_tool.h"
#include "ui/widgets/coin_widget.h"
#include "ui/forms.h"
#include "ui/PetGameCompletedView/win_rewards.h"

namespace {

using enum GameCategoryEnum;
using EngineExtension::AddLocalPositionY;

constexpr std::pair<GameCategoryEnum, SoundName> winSounds[] = {
    {CalmoGame, "win_game_1"},     {WaterSort, "watersort_end"}, {TapAway, "tapaway_end"},
    {OneLine, "oneline_end"},      {RiseUp, "riseup_end"},       {PolySphere, "polysphere_end"},
    {Jigsaw, "jigsaw_end"},        {PaperFold, "paperfold_end"}};

// How things stand on screens of one form
struct Form {
  float title, titleY, badge, badgeY, buttonsY;  // larger and closer, when there is no egg to wait for
  struct Way { float up, bottom; };
  Way forBanner, forBannerWithoutEgg;            // that the upper and the lower things make for it
};
constexpr Form tallPhone{1.1f, -12, 1.1f, -105, 30, {60, 90}, {30, 30}};
constexpr Form shortPhone{1.06f, -84, 1.065f, -105, 30, {30, 60}, {30, 60}};
constexpr Form tablet{1.2f, -12, 1.1f, -90, 100, {40, 60}, {0, 0}};

void Grow(Node thing, float by) { thing.SetScale(thing.Scale() * by); }

// ---- How long it takes until an egg hatches

struct HatchProgress : Component {
  Ref<Image> m_img_HatchProgress = Child("Fill");
  Ref<Text> m_txt_HatchCountDown = Child("Time");

  void ShowTime(float seconds) {
    m_txt_HatchCountDown->SetText(Util::GetHMSTime(seconds));
    m_img_HatchProgress->SetFill(seconds / GameData::HATCH_TOTAL_TIME);
  }

  // It hurries to what is left by now, and goes on with the clock.
  Sequence CountFrom(int seconds) {
    co_await Change(this, float(seconds), float(UserData::GetHatchRetainTime()), 0.8s, [this](float left) {
      ShowTime(left);
    }).Eased(Ease::Linear);
    while (int left = UserData::GetHatchRetainTime()) {
      ShowTime(float(left));
      co_await 1s;
    }
    ShowTime(0);
    EndHatch();
  }
};

// ---- A new egg, which covers all else

struct ClaimEggWindow : Component {
  Node m_trans_Img = Child("Img"), m_trans_ImgEgg = Child("ImgEgg");
  Ref<HatchProgress> m_trans_ClaimHatchProgress = Child("ClaimHatch");
  Ref<Button> m_btn_Claim = Child("Claim");
  Ref<Particles> claimVFXs[2] = {Child("Glow"), Child("Stars")};

  void Open() {
    object.Show();
    m_trans_ClaimHatchProgress.Show(IsHatching());
    if (IsHatching()) Run(m_trans_ClaimHatchProgress->CountFrom(UserData::GetHatchRetainTime()));
    else FillRoom();

    Timeline show(this);
    auto grow = [&](Node thing, Seconds at, Seconds time, Ease ease = {}) {
      show.Insert(at, thing.ScaleTo(thing.Scale(), time, ease).From(0.f));
    };
    grow(m_trans_Img, 0s, 0.2s);
    grow(m_trans_ImgEgg, 0.2s, 0.4s, Ease::OutBack);
    grow(m_trans_ClaimHatchProgress, 1s, 0.3s);
    grow(m_btn_Claim, 1.4s, 0.2s);
    show.CallAt(0.2s, [] { PlaySound("combo"); });
    show.CallAt(0.6s, {this, &ClaimEggWindow::PlayEffects});
  }

  // That of the clock, when the egg needs no time
  void FillRoom() {
    Grow(m_trans_ImgEgg, 1.04f);
    for (Node thing : {m_trans_ImgEgg, Node(claimVFXs[0]), Node(claimVFXs[1])}) AddLocalPositionY(thing, -69);
  }

  void PlayEffects() {
    for (Ref<Particles> effect : claimVFXs) effect->Play();
  }
};

// ---- The screen

struct PetGameCompletedView : View {
  Node m_trans_root = Child("Root"), m_trans_great = Child("Headline"), m_trans_stage = Child("Stage");
  Node m_trans_like = Child("Like");
  Ref<Puppet> m_Capybara = Child("Capybara");
  Ref<Particles> winVFX[2] = {Child("PopperLeft"), Child("PopperRight")};

  Node m_img_Coin = Child("CoinIcon");
  Ref<Text> m_txt_Claim = Child("RewardText");
  Ref<CoinWidget> m_CoinWidget = Child("Coins");

  Node m_trans_EggProgress = Child("EggProgress"), m_trans_Egg = Child("EggProgress/Egg");
  Ref<Image> m_img_EggProgress = Child("EggProgress/Fill");
  Ref<Text> m_txt_EggProgress = Child("EggProgress/Count"), m_txt_GainTip = Child("EggProgress/GainTip");
  Ref<HatchProgress> m_trans_HatchProgress = Child("HatchProgress");
  Ref<ClaimEggWindow> m_trans_ClaimEgg = Child("ClaimEgg");

  Ref<Button> m_btn_next = Child("Next"), m_btn_replay = Child("Replay"), m_btn_home = Child("Home");
  Ref<Button> m_btn_Pet = Child("Pets"), m_btn_PetNew = Child("PetsNew");

  const Form& form = Global::IS_IPHONEX ? tallPhone : Global::IS_IPAD ? tablet : shortPhone;
  EggProgress progress;
  int reward = Global::RemoteConfig().PetClaimCoinCount;  // until it is paid
  bool isNeedPopClaimEggView = false;  // an egg was gained, and the player hasn't seen it yet
  bool isPlayAnim = false;             // all comes in
  bool canClickButton = true;          // the way to the egg has been shown
  bool isNextAdChosen = false;
  bool isBannerActive = false;
  float raised = 0;                    // the share of their way for the banner that all things have gone
  Lasting whenBannerChanges, whenPetsAreLeft;

  void Init(const Values&) override {
    progress = TakeEggStep(GameController::CurrentLevelIsFinished());
    isNeedPopClaimEggView = progress.IsGained();
    canClickButton = progress.kind != EggProgress::Gaining;
    SoundMgr::ClearOnPlayOver();
    SoundMgr::StopSound();
    for (auto [category, sound] : winSounds)
      if (category == GameController::CurrentGameCategory()) PlaySound(sound);
  }

  void Show() override {
    object.Add<Group>()->TakeAllTouches();
    m_btn_next->OnClick({this, &PetGameCompletedView::OnBtnNext});
    m_btn_replay->OnClick({this, &PetGameCompletedView::OnBtnReplay});
    m_btn_home->OnClick({this, &PetGameCompletedView::OnBtnBack});
    for (Ref<Button> pets : {m_btn_Pet, m_btn_PetNew}) pets->OnClick({this, &PetGameCompletedView::OnClickPet});
    m_trans_ClaimEgg->m_btn_Claim->OnClick({this, &PetGameCompletedView::OnBtnClaim});

    m_txt_Claim->SetText("+" + std::to_string(reward));
    ShowPetButton();
    ShowProgress(progress.kind);
    FitToForm();
    Run(PlayAnim());
    whenPetsAreLeft = Listen("Pets_Back", {this, &PetGameCompletedView::OnPetsViewBack});
    whenBannerChanges = Listen<bool>("ShowBanner", {this, &PetGameCompletedView::AdjustForBanner});
    if (!ReleaseModeTool::IsReleaseMode()) AdsPlayController::ShowBanner();
    Run(AdjustForBanner(Global::IsBannerActive));
    Run(GoOnByItself());
  }

  void Close() override {
    whenBannerChanges.Stop();
    AdsPlayController::HideBanner();
    View::Close();
  }

  // ---- What there is to be seen

  void ShowPetButton() {
    bool isNew = Global::RemoteConfig().CompleteViewShowNewPetBtn, isEgg = IsHatching();
    bool hasPet = !GameData::UserPetInfo().UserPetList.empty();
    m_btn_Pet.Show(!isNew && hasPet);
    m_btn_PetNew.Show(isNew && (hasPet || isEgg));
    m_btn_PetNew.Child("PetFigure").Show(!isEgg);
    m_btn_PetNew.Child("EggFigure").Show(isEgg);
  }

  void ShowProgress(EggProgress::Kind kind) {
    m_trans_EggProgress.Show(kind == EggProgress::Gaining);
    m_trans_HatchProgress.Show(kind == EggProgress::Hatching);
    m_txt_GainTip->SetText(Translate("Play _N_ levels to get a egg", progress.steps.needed));
    ShowSteps(float(progress.steps.before));
    m_trans_HatchProgress->ShowTime(float(progress.hatchSeconds));
  }

  static bool IsShortScreen() { return !Global::IS_IPHONEX && !Global::IS_IPAD; }

  void FitToForm() {
    if (IsShortScreen())
      for (Node thing : {m_trans_great, m_trans_like}) Grow(thing, 0.94f);
    if (progress.kind != EggProgress::None) return;
    Grow(m_trans_great, form.title);
    Grow(m_trans_stage, form.badge);
    AddLocalPositionY(m_trans_great, form.titleY);
    AddLocalPositionY(m_trans_stage, form.badgeY);
    for (Node button : {m_btn_next, m_btn_replay}) AddLocalPositionY(button, form.buttonsY);
  }

  Sequence AdjustForBanner(bool isActive) {
    if (std::exchange(isBannerActive, isActive) == isActive) co_return;
    co_await Until{[this] { return !isPlayAnim; }};
    if (isActive != isBannerActive) co_return;  // it has changed once more
    Change(this, [this] { return raised; }, isActive ? 1.f : 0.f, 0.3s, [this](float share) { RaiseAll(share); });
  }

  void RaiseAll(float share) {
    auto [up, bottom] = progress.kind == EggProgress::None ? form.forBannerWithoutEgg : form.forBanner;
    float way = share - std::exchange(raised, share);
    for (Node thing : {m_trans_great, m_trans_stage}) AddLocalPositionY(thing, way * up);
    for (Node thing : {Node(m_btn_next), Node(m_btn_replay), m_trans_EggProgress, Node(m_trans_HatchProgress)})
      AddLocalPositionY(thing, way * bottom);
  }

  Sequence PlayAnim() {
    isPlayAnim = true;
    Timeline show(this);
    auto pop = [&](Node thing, Seconds at, Seconds grow, Seconds settle) {
      Vec size = thing.Scale();
      show.Insert(at, thing.ScaleTo(size * 1.1f, grow).From(0.f));
      show.Insert(at + grow, thing.ScaleTo(size, settle));
    };
    pop(m_trans_great, 0.17s, 0.42s, 0.28s);
    pop(m_btn_next, 1s, 0.45s, 0.3s);
    for (Node panel : {m_trans_EggProgress, Node(m_trans_HatchProgress)})
      show.Insert(1s, panel.FadeTo(1, 0.5s).From(0.f));
    for (Node button : {m_btn_replay, m_btn_Pet, m_btn_PetNew}) {
      Vec place = button.LocalPosition();
      show.Insert(1s, button.LocalMoveTo({.x = place.x}, 0.57s).From(place - Vec(400, 0)));
    }

    Vec size = m_trans_like.Scale(), place = m_trans_like.LocalPosition();
    auto like = [&](Seconds at, Seconds time, float scale, float up, float turn) {
      show.Insert(at, m_trans_like.ScaleTo(size * scale, time));
      show.Insert(at, m_trans_like.LocalMoveTo({.y = place.y + up}, time));
      show.Insert(at, m_trans_like.RotateTo({.z = turn}, time));
    };
    m_trans_like.SetScale(size * 0.8f);
    show.Insert(0.58s, m_trans_like.FadeTo(1, 0.25s).From(0.f));
    like(0.58s, 0.25s, 1.5f, 25, 7);
    like(0.83s, 0.33s, 1, 0, 0);

    object.FadeTo(1, 0.2s).From(0.f);
    m_Capybara->Play("cheers");
    for (Ref<Particles> popper : winVFX) popper->Play();
    co_await show;
    isPlayAnim = false;
  }

  // ---- What happens while the player looks on. Whoever goes home sooner has got all of it.

  Sequence GoOnByItself() {
    co_await 1.5s;
    if (Global::RemoteConfig().CompleteViewPlayAdsAfterAnimation && !IsLeaving()) co_await PlayNextAd();
    CheckRate();
    co_await Until{[] { return !ViewController::FindView("RateDialog"); }};
    if (progress.kind == EggProgress::Gaining) Run(ShowEggProgress());
    if (progress.kind == EggProgress::Hatching) Run(m_trans_HatchProgress->CountFrom(progress.hatchSeconds));
  }

  void CheckRate() {
    bool isMain = GameController::CurrentGameCategory() == CalmoGame;
    bool isTime = GameController::CurrentLevelIndex() >= Global::RemoteConfig().RateShowingLevel;
    if (!isMain || !isTime || IsLeaving() || UserData::HasShownRate) return;
    UserData::HasShownRate = true;
    ViewController::ShowView("RateDialog");
  }

  void ShowSteps(float now) {
    m_txt_EggProgress->SetText(std::to_string(int(now)) + "/" + std::to_string(progress.steps.needed));
    m_img_EggProgress->SetFill(progress.steps.Share(now));
  }

  Sequence ShowEggProgress() {
    auto [before, after, needed] = progress.steps;
    co_await Change(this, float(before), float(after), 0.5s, [this](float now) { ShowSteps(now); });
    if (after > before) ShakeAngles(m_trans_Egg, 9, 0.6s);
    canClickButton = !progress.IsGained() || IsEggShownAfterAd();
    if (canClickButton) co_return;
    co_await 0.6s;
    if (!IsLeaving()) OpenClaimWindow();
  }

  static bool IsEggShownAfterAd() {
    const QZVClient::QZVSwitcherConfig& config = Global::RemoteConfig();
    return config.ShowClaimEggViewAfterAds && !config.CompleteViewPlayAdsAfterAnimation;
  }

  void OpenClaimWindow() {
    isNeedPopClaimEggView = false;
    m_trans_root.Hide();
    m_trans_ClaimEgg->Open();
    Stay();
  }

  // ---- Ways out

  Sequence OnBtnNext() {
    if (isPlayAnim || !canClickButton || !Leave()) co_return;
    co_await m_CoinWidget->PlaySelfCoinAnim(m_img_Coin.Position(), std::exchange(reward, 0), 5);
    co_await PlayNextAd();
    if (isNeedPopClaimEggView) OpenClaimWindow();
    else GameController::DoNextGame();
  }

  Sequence PlayNextAd() {
    if (std::exchange(isNextAdChosen, true)) co_return;
    using namespace GameController;
    WonLevel won{.category = CurrentGameCategory(),
                 .number = CurrentLevelIndex(),
                 .playAdWhenNext = CurrentCalmoLevel().playAdWhenNext,
                 .seconds = int(GetCurrentTimeMillis() - StartGameTimestamp()),
                 .lastLevelWithAd = LastLevelPlayAds};
    NextAd ad = ChooseNextAd(won, Global::RemoteConfig());
    if (ad.isCounted) LastLevelPlayAds = won.number;
    if (ad.when == NextAd::Never) co_return;
    using AdsPlayController::Often;
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::FinishViewNext,
                                                      ad.when == NextAd::Always ? Often::Always : Often::WhenItIsTime);
  }

  Sequence OnBtnReplay() {
    if (isPlayAnim || !canClickButton || !Leave()) co_return;
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::FinishViewReplay);
    Report("ReplayGame");
    GameController::DoReplayCurrentGame();
  }

  void OnBtnBack() {
    if (Leave()) GameController::GoHome();
  }

  Sequence OnClickPet() {
    if (!Leave()) co_return;
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::CompleteViewToPet);
    GoToPets("");
  }

  void OnBtnClaim() {
    if (!Leave()) return;
    Report("ClaimEgg", {{"number", int(GameData::UserPetInfo().UserPetList.size())}});
    GoToPets("claimEgg");
  }

  void GoToPets(std::string fromWhere) {
    Callback<> middle{this, [this, fromWhere] {
      constexpr int petTab = 2;
      if (!Global::RemoteConfig().UseNewHomeView_v3 && ResManager::IsExist("PetsView")) return OpenPetsHere();
      GameController::ResetGameState();
      ViewController::ShowView("HomeView_v2", false, {petTab, fromWhere});
    }};
    QZCommon::UIExtension::TransitionsBlack(middle);
  }

  // As the game did before pets had their place on the home screen
  void OpenPetsHere() {
    m_trans_ClaimEgg.Hide();
    ViewController::ShowView("PetsView");
  }

  void OnPetsViewBack() {
    if (!ReleaseModeTool::IsReleaseMode()) AdsPlayController::ShowBanner();
    Stay();
    canClickButton = true;
    if (m_trans_root.IsShown()) return;  // there was no new egg
    m_trans_root.Show();
    ShowPetButton();
    ShowProgress(IsHatching() ? EggProgress::Hatching : EggProgress::None);
    if (IsHatching()) Run(m_trans_HatchProgress->CountFrom(UserData::GetHatchRetainTime()));
  }

  static void Report(std::string_view event, EventLogger::Parameters more = {}) {
    EventLogger::Parameters all{{"level", GameController::CurrentLevelIndex()},
                                {"levelId", GameController::CurrentLevelId()},
                                {"gameType", GameController::CurrentCategory().Name}};
    all.insert(all.end(), more.begin(), more.end());
    EventLogger::LogToAll(event, all);
  }
};
COMPONENT(PetGameCompletedView);

}  // namespace
