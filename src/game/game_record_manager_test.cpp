// Taking, saving and loading the pictures of levels.
#include "game/game_record_manager.h"

#include "data/player_test.h"
#include "engine/draw/gpu.h"
#include "engine/run/frames_test.h"
#include "game/camera_helper.h"
#include "stock/game/makeup_pictures.h"

namespace {

using GameRecordManagerTest = PlayerTest;

struct List : Component {
  draw::Picture shown;
  bool isAnswered = false;

  void Show(std::string name) {
    isAnswered = false;
    Run(Wait(name));
  }
  Sequence Wait(std::string name) {
    shown = co_await GameRecordManager::GetRecordBefore(name);
    isAnswered = true;
  }
};
COMPONENT(List);

}  // namespace

TEST_F(GameRecordManagerTest, SavesAndLoadsLevelScreenshots) {
  draw::Open(draw::Display::Hidden);
  Node level = Scene().CreateFrom("TurnOnLight");
  MainCamera()->SetBackground("#204060");
  Ref<List> list = Scene().Create("List").Add<List>();
  list->Show("OneLine_1");
  EXPECT_TRUE(list->isAnswered);  // at once, since no picture was saved yet
  EXPECT_FALSE(list->shown);

  draw::Picture taken = GameRecordManager::RecordBefore("OneLine_1", {0, 0, -10}, {}, 9);
  ASSERT_EQ(taken.width, 512);
  ASSERT_EQ(taken.height, 512);
  EXPECT_TRUE(Soon([] { return GameRecordManager::CheckTxtIsExists("OneLine_1"); }));
  list->Show("OneLine_1");
  EXPECT_TRUE(Soon([&] { return list->isAnswered; }));
  EXPECT_EQ(list->shown.pixels, taken.pixels);

  // A camera far away from the level sees only the background.
  taken = GameRecordManager::RecordBefore("OneLine_2", {100, 0, -10}, {}, 9);
  Color middle = taken.At(256, 256);
  EXPECT_NEAR(middle.b, 0x60 / 255.f, 0.01f);

  GameRecordManager::SaveMakeupImageWithLevelId("Bookworm", taken);
  EXPECT_EQ(GameRecordManager::RecordLevel("OneLine_2", {0, 0, -10}, {}, 9).height, int(Screen().width));
  for (const char* file : {"Makeups/Bookworm.png", "Records/OneLine_2.jpg"})
    EXPECT_TRUE(Soon([=] { return DataFolder().Exists(file); })) << file;
  GameRecordManager::Release();
  EXPECT_FALSE(GameRecordManager::TextureBefore());
  EXPECT_TRUE(complaints.empty()) << complaints[0];

  GameRecordManager::RecordBefore("../OneLine_3", {0, 0, -10}, {}, 9);
  EXPECT_FALSE(complaints.empty());
  level.Destroy();
}

TEST_F(GameRecordManagerTest, RecordsWhatTheRecordCameraShows) {
  draw::Open(draw::Display::Hidden);
  MainCamera()->SetBackground("#000000");
  draw::Picture white(16, 16);
  std::ranges::fill(white.pixels, 255);
  Node dot = Scene().Create("Dot");
  dot.SetSprite(white);
  dot.SetPosition({1, 0.5, 4});
  struct {
    Vec position, angles;
    float fieldOfViewOrSize;
    bool isOrthographic;
  } cameras[] = {{{0, 0, -10}, {}, 9, true},
                 {{0, 0, -10}, {0, 0, 90}, 7, true},
                 {{0, 0, -10}, {}, 60, false},
                 {{-4, 3, -6}, {10, 30, 0}, 85, false}};
  for (const auto& [position, angles, size, isOrthographic] : cameras) {
    draw::Picture taken = GameRecordManager::RecordBefore("Dot", position, angles, size, false, isOrthographic);
    Vec sum;
    float count = 0;
    for (int y = 0; y < taken.height; y++)
      for (int x = 0; x < taken.width; x++) {
        sum += Vec(x + 0.5f, y + 0.5f) * taken.At(x, y).r;
        count += taken.At(x, y).r;
      }
    // The dot must be as far from the picture's centre as it is from the screen's centre.
    Vec expected = CameraHelper::RecordCamera()->ToScreen(dot.Position()) - Screen().Centre() + Vec(256, 256);
    EXPECT_NEAR(sum.x / count, expected.x, 1) << size;
    EXPECT_NEAR(sum.y / count, expected.y, 1) << size;
  }
  dot.Destroy();
}

TEST_F(GameRecordManagerTest, ConvertsPremultipliedToStraightAlpha) {
  draw::Picture picture(3, 1);
  picture.pixels = {100, 0, 20, 128, 200, 10, 0, 100, 7, 7, 7, 0};
  EXPECT_EQ(GameRecordManager::PersistentRecordAfter(picture).pixels,
            (std::vector<std::uint8_t>{199, 0, 39, 128, 255, 25, 0, 100, 7, 7, 7, 0}));
}
