// Shared by the home screens of earlier designs: categories in place of tabs, and a button for the pets.
#ifndef UI_EARLIER_HOME_H
#define UI_EARLIER_HOME_H

#include "game/services.h"
#include "ui/home_screen.h"
#include "ui/widgets/category_list.h"

struct EarlierHome : HomeScreen {
  Ref<Button> pet_ = Child("Pet");

  void Show() override {
    pet_.Show(Global::RemoteConfig().IsOpenPet_v2 && !UserData::GetLastEggID().empty());
    pet_->OnClick({this, &EarlierHome::OnBtnPet});
    HomeScreen::Show();
  }

  void OnBtnPet() { ViewController::ShowView("PetsView", false, {"homePet"}); }
};

inline void OfferCategories(Node list, GameController::GameWhere where) {
  GameController::gameFromWhere = where;
  list.Add<GameCategoryListWidget>()->Init([](auto category) { GameController::EnterGame(category); });
}

#endif
