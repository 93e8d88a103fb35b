#include "ui/album_list.h"

#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/view.h"
#include "services/event_logger.h"

namespace {

std::vector<std::string> Names(std::string_view before, std::initializer_list<std::pair<int, int>> ranges) {
  std::vector<std::string> names;
  for (auto [first, last] : ranges)
    for (int i = first; i <= last; i++) names.push_back(std::string(before) + std::to_string(i));
  return names;
}

}  // namespace

void AlbumListWidget::Init() {
  album_ = Open();
  collected_ = int(std::ranges::count_if(album_.names, album_.isCollected));
  Ref<TileList> tiles = object.Add<TileList>();
  tiles->Init(Count(), {this, &AlbumListWidget::ShowEntry});
  auto latest = std::ranges::find(album_.names, album_.latest);
  if (latest != album_.names.end()) tiles->GoTo(int(latest - album_.names.begin()));
  EventLogger::LogToAll(
      "ShowCollection",
      {{"type", album_.type}, {"levelId", GameController::CurrentLevelId()}, {"itemsCount", collected_}});
}

void AlbumListWidget::ShowEntry(Ref<Tile> tile, int place) {
  const std::string& name = album_.names[place];
  bool isCollected = album_.isCollected(name);
  tile->OnTap({});
  if (!tile->SetItem(album_.folder + "/DollCollect/" + name + ".png", isCollected)) tile->SetTitle("?");
}

AlbumListWidget::Album DollAlbumListWidget::Open() const {
  return {"doll", "Main/Sprite/CatchDoll", Names("", {{1, 34}, {51, 56}}), UserData::GetLatestDollName(),
          UserData::GetDollUnlock};
}
AlbumListWidget::Album PopAlbumListWidget::Open() const {
  return {"pop", "Main/Sprite/PopAlbum", Names("Pop_", {{1, 4}, {6, 10}}), "", UserData::GetPopUnlock};
}
AlbumListWidget::Album VaseAlbumListWidget::Open() const {
  return {"vase", "Main/Sprite/VaseAlbum", GameData::vaseCollectionList(), "", UserData::GetVaseUnlock};
}
COMPONENT(DollAlbumListWidget);
COMPONENT(PopAlbumListWidget);
COMPONENT(VaseAlbumListWidget);

// ---- The screens that open over a level

namespace {

struct AlbumView : View {
  Ref<Button> back_ = Child("Back");
  Ref<Text> count_ = Child("CountText");
  Callback<> closed_;

  void Init(const Values& data) override {
    closed_ = data.Get<Callback<>>(0);
    Ref<AlbumListWidget> album = object.Child("Album").Get<AlbumListWidget>();
    album->Init();
    count_->SetText(std::to_string(album->Collected()) + "/" + std::to_string(album->Count()));
  }

  void Show() override { back_->OnClick({this, &AlbumView::OnBtnBack}); }

  Sequence OnBtnBack() {
    if (!Leave()) co_return;
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::CollectionToGame);
    closed_();
    Close();
  }
};
COMPONENT(AlbumView);

}  // namespace
