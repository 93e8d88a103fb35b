#include "stock/game/game_pictures.h"

#include "engine/draw/gpu.h"
#include "engine/store/files.h"
#include "foundation/singleton.h"
#include "game/game_record_manager.h"

Answer<bool> Gallery::Save(std::string album, std::string name, std::string picture) {
  return AnswerNextFrame(DataFolder().Write(album + "/" + name, picture));
}

namespace GameController {

namespace {

struct PicturesOfLevels : Singleton<PicturesOfLevels> {
  Sequence TakeAllPictures() {
    co_await 0.5s;
    if (CurrentGameCategory() == GameCategoryEnum::Domino) co_return;
    bool isJigsaw = CurrentGameCategory() == GameCategoryEnum::Jigsaw;
    const std::vector<std::string> levels = GameData::LevelIds(CurrentGameCategory());
    for (const std::string& level : levels) {
      ResetGameState();
      if (CurrentGameCategory() == GameCategoryEnum::CalmoGame) LoadCalmoGameLevel(level);
      else SelectLevel(level);
      co_await (isJigsaw ? 0.2s : 2s);
      std::string name = CurrentCategoryId() + "_" + level;
      Ref<Camera> camera = MainCamera();
      if (isJigsaw) GameRecordManager::RecordLevel(name, camera.Position() + Vec(0, 0.68), {}, camera->Size() + 2);
      else GameRecordManager::RecordLevel(name, {0, 1.04, -10}, {}, 85, false);
      co_await AtEndOfFrame;
    }
  }

  Sequence Capture(std::string fileName) {
    co_await AtEndOfFrame;
    std::vector<std::uint8_t> png = engine::draw::ToPng(engine::draw::Read());
    const std::string file = fileName + ".png", picture(png.begin(), png.end());
    if (!DataFolder().Write(file, picture)) LogError("Can't save the picture " + file);
    co_await 1s;
    Run(The<Gallery>().Save("Calmo", file, picture));
  }
};

}  // namespace

void ScreenshotForEveryLevel() { Run(PicturesOfLevels::Instance()->TakeAllPictures()); }
void CaptureAndSave(const std::string& fileName) { Run(PicturesOfLevels::Instance()->Capture(fileName)); }

}  // namespace GameController
