// The screen after a won level: coins, progress towards an egg, and buttons to go on.
#include "data/egg.h"
#include "data/pet_data.h"
#include "engine/messages.h"
#include "foundation/engine_extension.h"
#include "game/ads_play_controller.h"
#include "game/level_reports.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/ui_extension.h"
#include "ui/PetGameCompletedView/hatch_progress.h"
#include "ui/completed_view.h"
#include "ui/widgets/coin_widget.h"

namespace {

using EngineExtension::AddLocalPositionY;

// The layout for one type of screen.
struct Form {
  float praise;  // scale of the praise (headline and badge), which stands between the upper buttons
  // Without an egg panel: scale of the headline and of the badge, and the buttons' offset
  float title, badge, buttonsY;
  struct Way {
    float up, bottom;
  };
  Way forBanner, forBannerWithoutEgg;  // how far the upper and the lower parts move up for the ad banner
};
constexpr Form tallPhone{0.5f, 1.1f, 1.1f, 30, {60, 90}, {30, 30}};
constexpr Form shortPhone{0.7f, 1.06f, 1.065f, 30, {30, 60}, {30, 60}};
constexpr Form tablet{1, 1.2f, 1.2f, 100, {40, 60}, {0, 0}};

void Grow(Node node, float by) { node.SetScale(node.Scale() * by); }

// ---- The window with a new egg, in front of everything else

struct ClaimEggWindow : Component {
  Node light_ = Child("Glory"), picture_ = Child("Img"), egg_ = Child("ImgEgg");
  Ref<HatchProgress> hatch_ = Child("ClaimHatch");
  Ref<Button> claim_ = Child("Claim");
  Ref<Particles> effects_[2] = {Child("Glow"), Child("Stars")};

  void Open() {
    object.Show();
    egg_.Child("EggPlace").CreateFrom(UserData::GetLastEggID() + "Egg").Get<Puppet>()->Play("1", Looping);
    hatch_.Show(Egg::IsHatching());
    if (Egg::IsHatching()) Run(hatch_->CountFrom(UserData::GetHatchRetainTime()));
    else FillRoom();

    Timeline show(this);
    auto grow = [&](Node node, Seconds at, Seconds time, Ease ease = {}) {
      show.Insert(at, node.ScaleTo(node.Scale(), time, ease).From(0.f));
    };
    show.Insert(0s, light_.FadeTo(1, 0.2s).From(0.f));
    grow(picture_, 0s, 0.2s);
    grow(egg_, 0.2s, 0.4s, Ease::OutBack);
    grow(hatch_, 1s, 0.3s);
    grow(claim_, 1.4s, 0.2s);
    show.CallAt(0.2s, [] { PlaySound("combo"); });
    show.CallAt(0.6s, {this, &ClaimEggWindow::PlayEffects});
  }

  // Without a countdown, the egg takes the countdown's space.
  void FillRoom() {
    Grow(egg_, 1.04f);
    for (Node node : {egg_, Node(effects_[0]), Node(effects_[1])}) AddLocalPositionY(node, -69);
  }

  void PlayEffects() {
    for (Ref<Particles> effect : effects_) effect->Play();
  }
};

// ---- The screen

struct PetGameCompletedView : CompletedView {
  Node root_ = Child("Root");
  Node reward_ = Child("Reward"), coin_ = Child("CoinIcon");
  Ref<Text> rewardText_ = Child("RewardText");
  Ref<CoinWidget> coins_ = Child("Coins");

  Node eggPanel_ = Child("EggProgress"), egg_ = Child("EggProgress/Egg");
  Ref<Image> eggBar_ = Child("EggProgress/Fill");
  Ref<Text> eggCount_ = Child("EggProgress/Count"), eggTip_ = Child("EggProgress/GainTip");
  Ref<HatchProgress> hatch_ = Child("HatchProgress");
  Ref<ClaimEggWindow> claimWindow_ = Child("ClaimEgg");

  Ref<Button> pets_ = Child("Pets"), newPets_ = Child("PetsNew");

  const Form& form_ = Global::IS_IPHONEX ? tallPhone : Global::IS_IPAD ? tablet : shortPhone;
  EggProgress progress_;
  bool hasUnseenEgg_ = false;  // the player has gained an egg, but hasn't seen it yet
  bool canGoOn_ = true;        // false until the progress towards the egg has been shown
  Lasting whenPetsAreLeft_, whenCoinsChange_;

  void Init(const ViewArguments& data) override {
    ShowPetButton();  // before TakeEggStep, so that the button doesn't show an egg that the player hasn't claimed yet
    if (!GameController::IsTestGame()) progress_ = TakeEggStep(GameController::CurrentLevelIsFinished());
    hasUnseenEgg_ = progress_.IsGained();
    canGoOn_ = progress_.kind != EggProgress::Gaining;
    CompletedView::Init(data);
  }

  void Show() override {
    next_->OnClick({this, &PetGameCompletedView::OnBtnNext});
    for (Ref<Button> pets : {pets_, newPets_}) pets->OnClick({this, &PetGameCompletedView::OnClickPet});
    claimWindow_->claim_->OnClick({this, &PetGameCompletedView::OnBtnClaim});

    UserData::PromisedCoins = GameController::IsTestGame() ? 0 : Global::RemoteConfig().PetClaimCoinCount;
    reward_.Show(!GameController::IsTestGame());
    rewardText_->SetText("+" + std::to_string(UserData::PromisedCoins));
    ShowProgress(progress_.kind);
    FitToForm();
    whenPetsAreLeft_ = Listen("Pets_Back", {this, &PetGameCompletedView::OnPetsViewBack});
    whenCoinsChange_ = Listen("Event_UpdateCoin", {this, &PetGameCompletedView::ShowCoins});
    CompletedView::Show();
    Run(GoOnByItself());
  }

  void Close() override {
    UserData::PayPromisedCoins();  // here, so that the player gets the coins however the screen is left
    CompletedView::Close();
  }

  // ---- What is shown

  void ShowPetButton() {
    bool isNew = Global::RemoteConfig().CompleteViewShowNewPetBtn, isEgg = Egg::IsHatching();
    bool hasPet = !GameData::UserPetInfo().UserPetList.empty();
    pets_.Show(!isNew && hasPet);
    newPets_.Show(isNew && (hasPet || isEgg));
    newPets_.Child("PetFigure").Show(!isEgg);
    newPets_.Child("EggFigure").Show(isEgg);
  }

  void ShowProgress(EggProgress::Kind kind) {
    eggPanel_.Show(kind == EggProgress::Gaining);
    hatch_.Show(kind == EggProgress::Hatching);
    if (kind != EggProgress::None)
      for (Node egg : {egg_, hatch_.Child("Egg"), newPets_.Child("EggFigure")})
        egg.SetSprite(GameData::GetPetsItemsSpriteIcon(progress_.egg + "_Egg"));
    eggTip_->SetText(Translate("Play _N_ levels to get a egg", progress_.steps.needed));
    ShowSteps(float(progress_.steps.before));
    hatch_->ShowTime(float(progress_.hatchSeconds));
  }

  static bool IsShortScreen() { return !Global::IS_IPHONEX && !Global::IS_IPAD; }

  void FitToForm() {
    for (Node node : {headline_, like_}) Grow(node, form_.praise * (IsShortScreen() ? 0.94f : 1));
    if (progress_.kind == EggProgress::None) MakeUseOfTheRoom();
    SetThumbBesideWords();
  }

  void MakeUseOfTheRoom() {
    Grow(headline_, form_.title);
    Grow(like_, form_.badge);
    for (Node node : {Node(next_), Node(replay_), reward_}) AddLocalPositionY(node, form_.buttonsY);
  }

  // Scales the headline and the badge so that both fit between the buttons in every language.
  void SetThumbBesideWords() {
    constexpr float left = 338, right = 358;  // width that the buttons take on each side, in pixels
    constexpr float apart = 20;
    auto width = [](Node node) { return node.Add<ScreenRect>()->Size().x * node.Scale().x; };
    const float all = width(headline_) + apart + width(like_);
    const float fraction = std::min((Canvas().width - left - right) / all, 1.f),
                from = (left - right - all * fraction) / 2;
    for (Node node : {headline_, like_}) Grow(node, fraction);
    headline_.SetLocalPosition({.x = from + width(headline_) / 2});
    like_.SetLocalPosition({.x = from + all * fraction - width(like_) / 2});
  }

  void RaiseForBanner(float way) override {
    auto [up, bottom] = progress_.kind == EggProgress::None ? form_.forBannerWithoutEgg : form_.forBanner;
    for (Node node : {headline_, like_}) AddLocalPositionY(node, way * form_.praise * up);
    for (Node node : {Node(next_), Node(replay_), eggPanel_, Node(hatch_), reward_})
      AddLocalPositionY(node, way * bottom);
  }

  // The praise comes first. Everything else appears a second later, so that the player can look at the finished level.
  void AddToEntrance(Timeline& show) override {
    Pop(show, headline_, 0.17s, 0.42s, 0.28s);
    Praise(show, 0.25s, 0.33s);
    for (Node node : {reward_, Node(home_), Node(coins_)}) Pop(show, node, 1s, 0.3s, 0.2s);
    for (Node panel : {eggPanel_, Node(hatch_)}) show.Insert(1s, panel.FadeTo(1, 0.5s).From(0.f));
    if (progress_.kind == EggProgress::Hatching)
      // The countdown starts while the panel is still fading in.
      show.CallAt(1.15s, {this, [this] { Run(hatch_->CountFrom(progress_.hatchSeconds)); }});
    float outside = -object.Add<ScreenRect>()->Size().x / 2 - 150;  // beyond the left edge of any screen
    for (Node button : {replay_, pets_, newPets_}) {
      Vec place = button.LocalPosition();
      show.Insert(1s, button.LocalMoveTo({.x = place.x}, 0.57s).From(Vec(outside, place.y)));
    }
  }

  // ---- What is shown without a tap. Players who leave earlier lose nothing.

  Sequence GoOnByItself() {
    co_await 1.5s;
    if (Global::RemoteConfig().CompleteViewPlayAdsAfterAnimation && !IsLeaving()) co_await PlayNextAd(DecideNextAd());
    CheckRate();
    co_await Until{[] { return !ViewController::FindView("RateDialog"); }};
    if (progress_.kind == EggProgress::Gaining) Run(ShowEggProgress());
  }

  void ShowSteps(float now) {
    eggCount_->SetText(std::to_string(std::lround(now)) + "/" + std::to_string(progress_.steps.needed));
    eggBar_->SetFill(progress_.steps.Share(now));
  }

  Sequence ShowEggProgress() {
    auto [before, after, needed] = progress_.steps;
    co_await Change(this, float(before), float(after), 0.5s, [this](float now) { ShowSteps(now); });
    canGoOn_ = !progress_.IsGained() || IsEggShownAfterAd();
    if (!canGoOn_ && !IsLeaving()) OpenClaimWindow();
  }

  static bool IsEggShownAfterAd() {
    const QZVClient::QZVSwitcherConfig& config = Global::RemoteConfig();
    return config.ShowClaimEggViewAfterAds && !config.CompleteViewPlayAdsAfterAnimation;
  }

  void OpenClaimWindow() {
    hasUnseenEgg_ = false;
    root_.Hide();
    claimWindow_->Open();
    CancelLeaving();
  }

  // Updates the number of coins, except while the screen is closing: the coins that fly in then are counted when they
  // arrive.
  void ShowCoins() {
    if (!IsLeaving()) coins_->OnChangeCoin();
  }

  // ---- Buttons

  bool CanGoOn() const override { return canGoOn_ && CompletedView::CanGoOn(); }

  Sequence OnBtnNext() {
    if (!CanGoOn() || !BeginLeaving()) co_return;
    // Decided before the coins fly, because their flight must not count as time spent in the level.
    NextAd::When ad = DecideNextAd();
    const int coins = UserData::TakePromisedCoins();
    co_await coins_->PlaySelfCoinAnim(coin_.Position(), coins, coins > 0 ? 5 : 0);
    co_await PlayNextAd(ad);
    if (hasUnseenEgg_) OpenClaimWindow();
    else GameController::DoNextGame();
  }

  Sequence OnClickPet() {
    if (!BeginLeaving()) co_return;
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::CompleteViewToPet);
    GoToPets("");
  }

  void OnBtnClaim() {
    if (!BeginLeaving()) return;
    LevelReports::Report("ClaimEgg", {{"number", int(GameData::UserPetInfo().UserPetList.size())}});
    GoToPets("claimEgg");
  }

  void GoToPets(std::string fromWhere) {
    Callback<> middle(this, [this, fromWhere] {
      constexpr int petTab = 2;
      if (!Global::RemoteConfig().UseNewHomeView_v3) return OpenPetsHere();
      GameController::ResetGameState();
      ViewController::ShowView("HomeView_v2", false, {petTab, fromWhere});
    });
    QZCommon::UIExtension::TransitionsBlack(middle);
  }

  // With the earlier home screens, the pets' screen opens over this one.
  void OpenPetsHere() {
    UserData::PayPromisedCoins();
    reward_.Hide();
    claimWindow_.Hide();
    ViewController::ShowView("PetsView");
  }

  void OnPetsViewBack() {
    AdsPlayController::ShowBannerToPlayers();
    CancelLeaving();
    ShowCoins();
    canGoOn_ = true;
    if (root_.IsShown()) return;  // the rest is only needed after the window with a new egg
    root_.Show();
    ShowPetButton();
    ShowProgress(Egg::IsHatching() ? EggProgress::Hatching : EggProgress::None);
    if (Egg::IsHatching()) Run(hatch_->CountFrom(UserData::GetHatchRetainTime()));
  }
};
COMPONENT(PetGameCompletedView);

}  // namespace
