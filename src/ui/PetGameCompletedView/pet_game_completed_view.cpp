// A level is won: coins, a step towards an egg, and the way on.
#include "data/pet_data.h"
#include "data/release_mode_tool.h"
#include "engine/messages.h"
#include "foundation/engine_extension.h"
#include "foundation/util.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "services/event_logger.h"
#include "ui/PetGameCompletedView/win_rewards.h"
#include "ui/forms.h"
#include "ui/widgets/coin_widget.h"

namespace {

using enum GameCategoryEnum;
using EngineExtension::AddLocalPositionY;

constexpr std::pair<GameCategoryEnum, SoundName> winSounds[] = {
    {CalmoGame, "win_game_1"}, {WaterSort, "watersort_end"},   {TapAway, "tapaway_end"}, {OneLine, "oneline_end"},
    {RiseUp, "riseup_end"},    {PolySphere, "polysphere_end"}, {Jigsaw, "jigsaw_end"},   {PaperFold, "paperfold_end"}};

// How things stand on screens of one form
struct Form {
  float title, titleY, badge, badgeY, buttonsY;  // larger and closer, when there is no egg to wait for
  struct Way {
    float up, bottom;
  };
  Way forBanner, forBannerWithoutEgg;  // that the upper and the lower things make for it
};
constexpr Form tallPhone{1.1f, -12, 1.1f, -105, 30, {60, 90}, {30, 30}};
constexpr Form shortPhone{1.06f, -84, 1.065f, -105, 30, {30, 60}, {30, 60}};
constexpr Form tablet{1.2f, -12, 1.1f, -90, 100, {40, 60}, {0, 0}};

void Grow(Node thing, float by) { thing.SetScale(thing.Scale() * by); }

// ---- How long it takes until an egg hatches

struct HatchProgress : Component {
  Ref<Image> imgHatchProgress_ = Child("Fill");
  Ref<Text> txtHatchCountDown_ = Child("Time");

  void ShowTime(float seconds) {
    txtHatchCountDown_->SetText(Util::GetHMSTime(seconds));
    imgHatchProgress_->SetFill(seconds / GameData::HATCH_TOTAL_TIME);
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
  Node transImg_ = Child("Img"), transImgEgg_ = Child("ImgEgg");
  Ref<HatchProgress> transClaimHatchProgress_ = Child("ClaimHatch");
  Ref<Button> btnClaim_ = Child("Claim");
  Ref<Particles> claimVFXs[2] = {Child("Glow"), Child("Stars")};

  void Open() {
    object.Show();
    transClaimHatchProgress_.Show(IsHatching());
    if (IsHatching()) Run(transClaimHatchProgress_->CountFrom(UserData::GetHatchRetainTime()));
    else FillRoom();

    Timeline show(this);
    auto grow = [&](Node thing, Seconds at, Seconds time, Ease ease = {}) {
      show.Insert(at, thing.ScaleTo(thing.Scale(), time, ease).From(0.f));
    };
    grow(transImg_, 0s, 0.2s);
    grow(transImgEgg_, 0.2s, 0.4s, Ease::OutBack);
    grow(transClaimHatchProgress_, 1s, 0.3s);
    grow(btnClaim_, 1.4s, 0.2s);
    show.CallAt(0.2s, [] { PlaySound("combo"); });
    show.CallAt(0.6s, {this, &ClaimEggWindow::PlayEffects});
  }

  // That of the clock, when the egg needs no time
  void FillRoom() {
    Grow(transImgEgg_, 1.04f);
    for (Node thing : {transImgEgg_, Node(claimVFXs[0]), Node(claimVFXs[1])}) AddLocalPositionY(thing, -69);
  }

  void PlayEffects() {
    for (Ref<Particles> effect : claimVFXs) effect->Play();
  }
};

// ---- The screen

struct PetGameCompletedView : View {
  Node transRoot_ = Child("Root"), transGreat_ = Child("Headline"), transStage_ = Child("Stage");
  Node transLike_ = Child("Like");
  Ref<Puppet> capybara_ = Child("Capybara");
  Ref<Particles> winVFX[2] = {Child("PopperLeft"), Child("PopperRight")};

  Node imgCoin_ = Child("CoinIcon");
  Ref<Text> txtClaim_ = Child("RewardText");
  Ref<CoinWidget> coinWidget_ = Child("Coins");

  Node transEggProgress_ = Child("EggProgress"), transEgg_ = Child("EggProgress/Egg");
  Ref<Image> imgEggProgress_ = Child("EggProgress/Fill");
  Ref<Text> txtEggProgress_ = Child("EggProgress/Count"), txtGainTip_ = Child("EggProgress/GainTip");
  Ref<HatchProgress> transHatchProgress_ = Child("HatchProgress");
  Ref<ClaimEggWindow> transClaimEgg_ = Child("ClaimEgg");

  Ref<Button> btnNext_ = Child("Next"), btnReplay_ = Child("Replay"), btnHome_ = Child("Home");
  Ref<Button> btnPet_ = Child("Pets"), btnPetNew_ = Child("PetsNew");

  const Form& form = Global::IS_IPHONEX ? tallPhone : Global::IS_IPAD ? tablet : shortPhone;
  EggProgress progress;
  int reward = Global::RemoteConfig().PetClaimCoinCount;  // until it is paid
  bool isNeedPopClaimEggView = false;                     // an egg was gained, and the player hasn't seen it yet
  bool isPlayAnim = false;                                // all comes in
  bool canClickButton = true;                             // the way to the egg has been shown
  bool isNextAdChosen = false;
  bool isBannerActive = false;
  float raised = 0;  // the share of their way for the banner that all things have gone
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
    btnNext_->OnClick({this, &PetGameCompletedView::OnBtnNext});
    btnReplay_->OnClick({this, &PetGameCompletedView::OnBtnReplay});
    btnHome_->OnClick({this, &PetGameCompletedView::OnBtnBack});
    for (Ref<Button> pets : {btnPet_, btnPetNew_}) pets->OnClick({this, &PetGameCompletedView::OnClickPet});
    transClaimEgg_->btnClaim_->OnClick({this, &PetGameCompletedView::OnBtnClaim});

    txtClaim_->SetText("+" + std::to_string(reward));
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
    btnPet_.Show(!isNew && hasPet);
    btnPetNew_.Show(isNew && (hasPet || isEgg));
    btnPetNew_.Child("PetFigure").Show(!isEgg);
    btnPetNew_.Child("EggFigure").Show(isEgg);
  }

  void ShowProgress(EggProgress::Kind kind) {
    transEggProgress_.Show(kind == EggProgress::Gaining);
    transHatchProgress_.Show(kind == EggProgress::Hatching);
    txtGainTip_->SetText(Translate("Play _N_ levels to get a egg", progress.steps.needed));
    ShowSteps(float(progress.steps.before));
    transHatchProgress_->ShowTime(float(progress.hatchSeconds));
  }

  static bool IsShortScreen() { return !Global::IS_IPHONEX && !Global::IS_IPAD; }

  void FitToForm() {
    if (IsShortScreen())
      for (Node thing : {transGreat_, transLike_}) Grow(thing, 0.94f);
    if (progress.kind != EggProgress::None) return;
    Grow(transGreat_, form.title);
    Grow(transStage_, form.badge);
    AddLocalPositionY(transGreat_, form.titleY);
    AddLocalPositionY(transStage_, form.badgeY);
    for (Node button : {btnNext_, btnReplay_}) AddLocalPositionY(button, form.buttonsY);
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
    for (Node thing : {transGreat_, transStage_}) AddLocalPositionY(thing, way * up);
    for (Node thing : {Node(btnNext_), Node(btnReplay_), transEggProgress_, Node(transHatchProgress_)})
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
    pop(transGreat_, 0.17s, 0.42s, 0.28s);
    pop(btnNext_, 1s, 0.45s, 0.3s);
    for (Node panel : {transEggProgress_, Node(transHatchProgress_)}) show.Insert(1s, panel.FadeTo(1, 0.5s).From(0.f));
    for (Node button : {btnReplay_, btnPet_, btnPetNew_}) {
      Vec place = button.LocalPosition();
      show.Insert(1s, button.LocalMoveTo({.x = place.x}, 0.57s).From(place - Vec(400, 0)));
    }

    Vec size = transLike_.Scale(), place = transLike_.LocalPosition();
    auto like = [&](Seconds at, Seconds time, float scale, float up, float turn) {
      show.Insert(at, transLike_.ScaleTo(size * scale, time));
      show.Insert(at, transLike_.LocalMoveTo({.y = place.y + up}, time));
      show.Insert(at, transLike_.RotateTo({.z = turn}, time));
    };
    transLike_.SetScale(size * 0.8f);
    show.Insert(0.58s, transLike_.FadeTo(1, 0.25s).From(0.f));
    like(0.58s, 0.25s, 1.5f, 25, 7);
    like(0.83s, 0.33s, 1, 0, 0);

    object.FadeTo(1, 0.2s).From(0.f);
    capybara_->Play("cheers");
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
    if (progress.kind == EggProgress::Hatching) Run(transHatchProgress_->CountFrom(progress.hatchSeconds));
  }

  void CheckRate() {
    bool isMain = GameController::CurrentGameCategory() == CalmoGame;
    bool isTime = GameController::CurrentLevelIndex() >= Global::RemoteConfig().RateShowingLevel;
    if (!isMain || !isTime || IsLeaving() || UserData::HasShownRate) return;
    UserData::HasShownRate = true;
    ViewController::ShowView("RateDialog");
  }

  void ShowSteps(float now) {
    txtEggProgress_->SetText(std::to_string(int(now)) + "/" + std::to_string(progress.steps.needed));
    imgEggProgress_->SetFill(progress.steps.Share(now));
  }

  Sequence ShowEggProgress() {
    auto [before, after, needed] = progress.steps;
    co_await Change(this, float(before), float(after), 0.5s, [this](float now) { ShowSteps(now); });
    if (after > before) ShakeAngles(transEgg_, 9, 0.6s);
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
    transRoot_.Hide();
    transClaimEgg_->Open();
    Stay();
  }

  // ---- Ways out

  Sequence OnBtnNext() {
    if (isPlayAnim || !canClickButton || !Leave()) co_return;
    co_await coinWidget_->PlaySelfCoinAnim(imgCoin_.Position(), std::exchange(reward, 0), 5);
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
                        if (!Global::RemoteConfig().UseNewHomeView_v3 && ResManager::IsExist("PetsView"))
                          return OpenPetsHere();
                        GameController::ResetGameState();
                        ViewController::ShowView("HomeView_v2", false, {petTab, fromWhere});
                      }};
    QZCommon::UIExtension::TransitionsBlack(middle);
  }

  // As the game did before pets had their place on the home screen
  void OpenPetsHere() {
    transClaimEgg_.Hide();
    ViewController::ShowView("PetsView");
  }

  void OnPetsViewBack() {
    if (!ReleaseModeTool::IsReleaseMode()) AdsPlayController::ShowBanner();
    Stay();
    canClickButton = true;
    if (transRoot_.IsShown()) return;  // there was no new egg
    transRoot_.Show();
    ShowPetButton();
    ShowProgress(IsHatching() ? EggProgress::Hatching : EggProgress::None);
    if (IsHatching()) Run(transHatchProgress_->CountFrom(UserData::GetHatchRetainTime()));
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
