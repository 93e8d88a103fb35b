// The home screen, with three tabs: the categories, the levels of the main collection, and the pets.
#include "data/game_setup.h"
#include "data/keys.h"
#include "data/pet_data.h"
#include "engine/messages.h"
#include "engine/time.h"
#include "game/services.h"
#include "game/ui_extension.h"
#include "services/event_logger.h"
#include "ui/home_screen.h"
#include "ui/widgets/category_list.h"

namespace {

using GameController::GameWhere;

Saved<int> HasEnterCalmoGameFirst{GameConfig::KEY::HAS_ENTER_CALMOGAME_FIRST};

struct HomeView_v2 : HomeScreen {
  enum E_TabType { None = -1, Play, Calmo, Pet };
  struct Tab {
    Node node;
    const char* event;
  };
  Tab tabs_[3] = {{Child("PlayTab"), "games"}, {Child("CalmoTab"), "calmo"}, {Child("PetTab"), "pets"}};
  Node categories_ = Child("Categories"), petRoom_ = Child("PetRoom"), petLock_ = Child("LockPet");
  Node meadow_[2] = {Child("Background"), Child("Header")};
  Ref<TileList> levels_ = Child("Levels");

  E_TabType tab_ = None;
  std::string fromWhereToPet_ = "homePet";
  Lasting whenLevelsAreReplaced_;

  void Init(const ViewArguments& data) override {
    GameController::gameFromWhere = GameWhere::newHomePage;
    UserData::AutoUnlockLevelIndex = UserData::GetCategoryNextLevel(GameCategoryEnum::CalmoGame);
    categories_.Add<GameCategoryListWidget>()->Init([](auto category) { GameController::EnterGame(category); });
    levels_->Init(CountTiles(), {this, &HomeView_v2::ShowTile});
    E_TabType tab = E_TabType(data.Get<int>(0));
    if (tab == Pet) fromWhereToPet_ = data.Get<std::string>(1) == "claimEgg" ? "claimEgg" : "completedView";
    SwitchTab(tab);
    if (data.Get<std::string>(1) == "launch") CheckTapPetNotifyEnterApp();
  }

  void Show() override {
    for (E_TabType tab : {Play, Calmo, Pet})
      tabs_[tab].node.Add<Button>()->OnClick({this, [this, tab] { OnBtnTab(tab); }});
    levels_->TurnBySwipes();
    whenLevelsAreReplaced_ = Listen("OnlineJsonReplaceOver", {this, &HomeView_v2::UpdateCalmoTab});
    HomeScreen::Show();
  }

  // ---- Tabs

  void OnBtnTab(E_TabType tab) {
    Vibration::VibratePeek();
    SwitchTab(tab);
  }

  void SwitchTab(E_TabType tab) {
    if (tab == tab_) return;
    E_TabType before = std::exchange(tab_, tab);
    if (before != None) SetTabState(before, false);
    SetTabState(tab, true);
    if (before != None) EventLogger::LogToAll("SwitchHomeTab", {{"changeTo", std::string(tabs_[tab].event)}});
    if (tab == Calmo) levels_->GoTo(UserData::GetLastLevelIndex() - 1);
  }

  void SetTabState(E_TabType tab, bool isShown) {
    tabs_[tab].node.Child("On").Show(isShown);
    tabs_[tab].node.Child("Off").Show(!isShown);
    if (tab == Pet) ShowPets(isShown);
    else (tab == Play ? categories_ : levels_).Show(isShown);
  }

  // The pets' screen is drawn behind the tabs and buttons. Players without a pet see an empty room instead.
  void ShowPets(bool isShown) {
    bool isOpen = isShown && !GameData::UserPetInfo().UserPetList.empty();
    for (Node locked : {petRoom_, petLock_}) locked.Show(isShown && !isOpen);
    if (!isOpen) SayWhatPetsWaitFor();
    for (Node part : meadow_) part.Show(!isOpen);
    object.Get<Group>()->BlockTouches(!isOpen);
    std::string fromWhere = std::exchange(fromWhereToPet_, "homePet");
    if (!isOpen) return ViewController::CloseView("PetsView");
    Ref<TabView> pets = ViewController::ShowView("PetsView", false, {fromWhere}).Get<TabView>();
    pets.SetOrder(object.Order() - 1);
    pets->EnterTabMode();
  }

  // The note promises a pet after level 5. But skipped levels don't count towards the pet: a player who is past level 5
  // and has no pet yet sees how many levels to play instead.
  void SayWhatPetsWaitFor() {
    const std::vector<GameData::EggInfo>& eggs = GameData::EggInfos();
    if (eggs.empty() || UserData::AutoUnlockLevelIndex <= eggs[0].GainNeedLevelNum) return;
    Child("PetNoteText").Get<Text>()->SetText(Translate("Play _N_ levels to get a egg", eggs[0].GainNeedLevelNum));
  }

  // ---- The levels of the main collection, and a last tile to go on with random ones

  static int CountTiles() { return int(GameData::calmoGameLevelList().size()) + 1; }

  void UpdateCalmoTab() {
    UserData::AutoUnlockLevelIndex = UserData::GetCategoryNextLevel(GameCategoryEnum::CalmoGame);
    levels_->SetCount(CountTiles());
    if (tab_ == Calmo) levels_->GoTo(UserData::GetLastLevelIndex() - 1);
  }

  void ShowTile(Ref<Tile> tile, int place) {
    int level = place + 1;
    if (level >= CountTiles()) return ShowLastTile(tile);
    std::string id = GameData::calmoGameLevelList()[place].levelId;
    bool isNext = level == UserData::AutoUnlockLevelIndex;
    bool isOpen = isNext || UserData::GetLevelUnlockCategoryLevelId("CalmoGame", id);
    bool isFinished = UserData::GetCategoryLevelFinished("CalmoGame", id);
    bool isFirst = level == 1 && HasEnterCalmoGameFirst == 0;
    tile->SetState(isFinished ? Tile::State::Done
                   : isNext   ? Tile::State::Next
                   : isOpen   ? Tile::State::Open
                              : Tile::State::ForAd);
    tile->SetLevel(level, id);
    if (GameSetup::appConfig().InDebugMode) tile->SetName(id);
    if (isFirst) tile->ShowGuide();
    tile->OnTap({this, [=, this] { OnTapLevel(id, isOpen); }});
  }

  void OnTapLevel(const std::string& id, bool isOpen) {
    if (isOpen) return EnterLevel(id, GameWhere::levelList);
    auto unlock = [=, this](GameWhere where) {
      EnterLevel(id, where);
      UserData::SetLevelUnlockCategoryLevelId("CalmoGame", id);
    };
    if (GameSetup::appConfig().InDebugMode) return unlock(GameWhere::levelList);
    Callback<> watched(this, [=] { unlock(GameWhere::watchVideoUnlock); });
    ViewController::ShowView("AdsUnlockLevelView", false,
                             {watched, GameData::IndexOf(GameCategoryEnum::CalmoGame, id), id});
  }

  void EnterLevel(const std::string& id, GameWhere where) {
    Callback<> enter(this, [=, tilesPerPage = levels_->TilesPerPage()] {
      GameController::gameFromWhere = where;
      ViewController::CloseView("HomeView_v2");
      ChooseMainCategory();
      GameController::SelectLevel(id);
      const int level = GameController::CurrentLevelIndex();
      UserData::SetLastPageIndex((level - 1) / tilesPerPage);
      if (level == 1) HasEnterCalmoGameFirst = 1;
    });
    QZCommon::UIExtension::TransitionsBlack(enter);
  }

  static void ChooseMainCategory() {
    const GameData::GameCategory category = MainCategory();
    GameController::SetCurrentCategory(category);
    UserData::SetCurrentBeginCategory(category.categoryId);
  }

  void ShowLastTile(Ref<Tile> tile) {
    bool isComingSoon = Global::RemoteConfig().ShowComingSoon;
    bool isOpen = !isComingSoon && UserData::IsCategoryAllFinished(GameCategoryEnum::CalmoGame);
    tile->SetPicture(GameData::GetGameCategorySpriteIcon(isComingSoon ? "ComingSoon" : "Random"));
    tile->SetState(isComingSoon || isOpen ? Tile::State::Open : Tile::State::Closed);
    if (isOpen) tile->OnTap({this, &HomeView_v2::PlayAtRandom});
  }

  void PlayAtRandom() {
    QZCommon::UIExtension::TransitionsBlack([] {
      ChooseMainCategory();
      GameController::ResetGameState();
      GameController::StartGameCategory(GameController::ChooseCategory());
    });
  }
};
COMPONENT(HomeView_v2);

}  // namespace
