#include "ui/widgets/play_more_panel.h"

#include "game/level_reports.h"
#include "game/services.h"

namespace {
constexpr float below = -1400, high = 992;  // y of the panel when hidden and when pulled up, from the screen's middle
constexpr float forBanner = 195, gridForBanner = 72, gridOverBanner = 0.95f;
}  // namespace

void PlayMorePanel::Init(Node home) {
  home_ = home;
  Callback<Selectable> chosen(this,
                              [this](Selectable res) { PlayMore(dynamic_cast<const GameData::GameCategory&>(*res)); });
  strip_->SetSelectData("Choose a Data", GameData::categoryList(), chosen, false);
  strip_->Load();
  categories_->Init({this, &PlayMorePanel::PlayMore});
  grid_.Hide();
  up_->OnClick({this, &PlayMorePanel::OnBtnUpAndDown});
  Place();
}

void PlayMorePanel::PlayMore(GameData::GameCategory category) {
  if (!UserData::GetGameCategoryUnlock(category.categoryId)) return;
  GameController::gameFromWhere = GameController::GameWhere::playMore;
  GameController::EnterGame(category);
}

Sequence PlayMorePanel::OnBtnUpAndDown() {
  isCategoryPop_ = !isCategoryPop_;
  pull_.Stop();
  pull_ = Move(open_, isCategoryPop_ ? 1 : 0, 0.5s);
  arrow_.RotateTo({.z = isCategoryPop_ ? 180.f : 0.f}, 0.5s);
  if (isCategoryPop_) {
    heading_.FadeTo(0, 0.5s);
    LevelReports::ShowLevelList("playMore");
  } else {
    co_await pull_;
    heading_.FadeTo(1, 0.15s);
  }
  strip_.Show(!isCategoryPop_);
  grid_.Show(isCategoryPop_);
}

Tween PlayMorePanel::ComeIn() { return Move(in_, 1, 0.57s); }

void PlayMorePanel::SetRaised(float fraction) {
  raised_ = fraction;
  grid_.SetLocalPosition({.y = gridAt_ + fraction * gridForBanner});
  meadow_.SetLocalPosition({.y = meadowAt_ + fraction * Global::BannerHeight()});
  grid_.SetScale(std::lerp(1.f, gridOverBanner, fraction));
  Place();
}

Tween PlayMorePanel::Move(float& fraction, float to, Seconds time) {
  return Change(this, fraction, to, time, [this, &fraction](float now) { fraction = now, Place(); });
}

void PlayMorePanel::Place() {
  home_.SetAlpha(1 - open_);
  home_.Show(open_ < 1);
  object.SetLocalPosition({.y = std::lerp(below, std::lerp(restsAt_ + raised_ * forBanner, high, open_), in_)});
}
COMPONENT(PlayMorePanel);
