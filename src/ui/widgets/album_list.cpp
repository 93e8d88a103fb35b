#include "ui/widgets/album_list.h"

#include "game/services.h"
#include "services/event_logger.h"

void AlbumListWidget::Init() {
  album_ = Open();
  Ref<TileList> tiles = object.Add<TileList>();
  tiles->Init(int(album_.names.size()), {this, &AlbumListWidget::ShowEntry});
  if (Node dotRoot = object.Parent().Child("DotRoot")) tiles->ShowDots(dotRoot);
  auto latest = std::ranges::find(album_.names, album_.latest);
  if (latest != album_.names.end()) tiles->GoTo(int(latest - album_.names.begin()));
  EventLogger::LogToAll("ShowCollection",
                        {{"type", album_.type},
                         {"levelId", GameController::CurrentLevelId()},
                         {"itemsCount", int(std::ranges::count_if(album_.names, album_.isCollected))}});
}

void AlbumListWidget::ShowEntry(Ref<Tile> tile, int place) {
  const std::string& name = album_.names[place];
  bool isCollected = album_.isCollected(name);
  tile->OnTap({});
  if (!tile->SetItem(album_.folder + "/DollCollect/" + name + ".png", isCollected)) tile->SetTitle("?");
}

// ---- The three albums

namespace {

std::vector<std::string> Names(std::string_view before, std::initializer_list<std::pair<int, int>> ranges) {
  std::vector<std::string> names;
  for (auto [first, last] : ranges)
    for (int i = first; i <= last; i++) names.push_back(std::string(before) + std::to_string(i));
  return names;
}

struct DollAlbumListWidget : AlbumListWidget {
  Album Open() const override {
    return {"doll", "Main/Sprite/CatchDoll", Names("", {{1, 34}, {51, 56}}), UserData::GetLatestDollName(),
            UserData::GetDollUnlock};
  }
};
COMPONENT(DollAlbumListWidget);

struct PopAlbumListWidget : AlbumListWidget {
  Album Open() const override {
    return {"pop", "Main/Sprite/PopAlbum", Names("Pop_", {{1, 4}, {6, 10}}), "", UserData::GetPopUnlock};
  }
};
COMPONENT(PopAlbumListWidget);

struct VaseAlbumListWidget : AlbumListWidget {
  Album Open() const override {
    return {"vase", "Main/Sprite/VaseAlbum", GameData::vaseCollectionList(), "", UserData::GetVaseUnlock};
  }
};
COMPONENT(VaseAlbumListWidget);

}  // namespace
