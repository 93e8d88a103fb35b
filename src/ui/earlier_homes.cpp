// The first design of the home screen: a carousel of categories, and a page that lists them all.
#include "data/game_setup.h"
#include "data/sr_options.h"
#include "engine/messages.h"
#include "game/ui_extension.h"
#include "services/event_logger.h"
#include "ui/ConnectFailForm/connect_state.h"
#include "ui/earlier_home.h"
#include "ui/widgets/select_widgets.h"

namespace {

using GameController::GameWhere;

// The home screen while the feature switch "UseNewHomeView_v3" is off.
struct HomeView : EarlierHome {
  Ref<SelectGameTypeWidget> carousel_ = Child("Carousel");
  Ref<Button> play_ = Child("Play"), list_ = Child("List"), random_ = Child("Random"), test_ = Child("Test");
  GameData::GameCategory selected_;

  void Init(const ViewArguments&) override {
    carousel_->SetSelectData("", GameData::categoryList(), {this, &HomeView::OnSelect}, true);
    carousel_->Load();
    CheckTapPetNotifyEnterApp();
  }

  void Show() override {
    static std::unique_ptr<QZCommonMain::ConnectState> watcher;  // static: it also checks the network during levels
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
    // The test list of levels isn't in every build; without it, the levels of this category are shown.
    GameController::SetCurrentCategory(selected_);
    GameController::BackLevelListView();
  }
};
COMPONENT(HomeView);

// The page with all categories, opened with the button "List" of HomeView.
struct GameCategoryListView : View {
  Ref<Button> home_ = Child("BackHome");

  void Init(const ViewArguments&) override { OfferCategories(Child("Levels"), GameWhere::levelList); }
  void Show() override { home_->OnClick({this, &GameCategoryListView::OnBtnBackHome}); }

  void OnBtnBackHome() {
    Close();
    GameController::EnterHome();
  }
};
COMPONENT(GameCategoryListView);

}  // namespace
