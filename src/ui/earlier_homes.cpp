// The homes of earlier days: large cards to leaf through, and pages of categories.
#include "data/game_setup.h"
#include "data/sr_options.h"
#include "engine/messages.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/ui_extension.h"
#include "services/event_logger.h"
#include "ui/ConnectFailForm/connect_state.h"
#include "ui/home_screen.h"
#include "ui/widgets/category_list.h"
#include "ui/widgets/select_widgets.h"

namespace {

using GameController::GameWhere;

void OfferCategories(Node list, GameWhere where) {
  GameController::gameFromWhere = where;
  list.Add<GameCategoryListWidget>()->Init([](auto category) { GameController::EnterGame(category); });
}

// Pets have no tab here, but a button.
struct EarlierHome : HomeScreen {
  Ref<Button> pet_ = Child("Pet");

  void Show() override {
    pet_.Show(Global::RemoteConfig().IsOpenPet_v2 && !UserData::GetLastEggID().empty());
    pet_->OnClick({this, &EarlierHome::OnBtnPet});
    HomeScreen::Show();
  }

  void OnBtnPet() { ViewController::ShowView("PetsView", false, {"homePet"}); }
};

// ---- The first one, which players get while "UseNewHomeView_v3" is off

struct HomeView : EarlierHome {
  Ref<SelectGameTypeWidget> carousel_ = Child("Carousel");
  Ref<Button> play_ = Child("Play"), list_ = Child("List"), random_ = Child("Random"), test_ = Child("Test");
  GameData::GameCategory selected_;

  void Init(const Values&) override {
    carousel_->SetSelectData("", GameData::categoryList(), {this, &HomeView::OnSelect}, true);
    carousel_->Load();
    CheckTapPetNotifyEnterApp();
  }

  void Show() override {
    static std::unique_ptr<QZCommonMain::ConnectState> watcher;  // it goes on in levels
    if (Node note = ViewController::FindTopView("ConnectFailForm")) ViewController::CloseTopView(note);
    watcher = std::make_unique<QZCommonMain::ConnectState>();

    play_->OnClick({this, &HomeView::OnBtnGame});
    list_->OnClick({this, &HomeView::OnBtnList});
    random_->OnClick([] { ViewController::ShowView("RandomView"); });
    test_->OnClick({this, &HomeView::OnBtnTestPlay});
    test_.Show(GameSetup::appConfig().InDebugMode);
    EarlierHome::Show();
  }

  void OnSelect(Selectable res) { selected_ = dynamic_cast<const GameData::GameCategory&>(*res); }

  void OnBtnGame() {
    if (UserData::GetGameCategoryUnlock(selected_.categoryId))
      QZCommon::UIExtension::TransitionsBlack({this, &HomeView::StartGame});
  }

  void StartGame() {
    Close();
    GameController::SetTestGame(false);
    SROptions::IsPalyLastLevel = true;
    GameController::gameFromWhere = GameWhere::play;
    UserData::SetCurrentBeginCategory(selected_.categoryId);
    GameController::StartGameCategory(GameController::ChooseCategory());
  }

  void OnBtnList() {
    Close();
    GameController::SetTestGame(false);
    ViewController::ShowView("GameCategoryView");
    EventLogger::LogToAll("ShowLevelList", {{"where", "home"}, {"gameType", selected_.Name}});
  }

  void OnBtnTestPlay() {
    GameController::SetTestGame(true);
    GameController::SetCurrentCategory(selected_);  // a build without the testers' list shows its levels
    GameController::BackLevelListView();
  }
};
COMPONENT(HomeView);

// All categories at once, from there
struct GameCategoryListView : View {
  Ref<Button> home_ = Child("BackHome");

  void Init(const Values&) override { OfferCategories(Child("Levels"), GameWhere::levelList); }
  void Show() override { home_->OnClick({this, &GameCategoryListView::OnBtnBackHome}); }

  void OnBtnBackHome() {
    Close();
    GameController::EnterHome();
  }
};
COMPONENT(GameCategoryListView);

// ---- The second one

struct HomeView_v1 : EarlierHome {
  Node phone_ = Child("iPhone"), tablet_ = Child("iPad");
  Lasting whenPetsAreLeft_;

  void Init(const Values&) override {
    phone_.Show(!Global::IS_IPAD);
    tablet_.Show(Global::IS_IPAD);
    OfferCategories((Global::IS_IPAD ? tablet_ : phone_).Child("Categories"), GameWhere::newHomePage);
    CheckTapPetNotifyEnterApp();
  }

  void Show() override {
    whenPetsAreLeft_ = Listen("Pets_Back", [] { AdsPlayController::ShowBannerToPlayers(); });
    EarlierHome::Show();
    AdsPlayController::ShowBannerToPlayers();
  }

  void Close() override {
    whenPetsAreLeft_.Stop();
    AdsPlayController::HideBanner();
    View::Close();
  }
};
COMPONENT(HomeView_v1);

}  // namespace
