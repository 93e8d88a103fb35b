// A finger anywhere peels a film; a sticker has to be touched itself. Both only peel while they are enabled.
#include "levels/toolkit/peel/flip.h"
#include "engine/assets/package.h"
#include "engine/objects/object.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/stage_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

struct Flipping : OnStage {
  Node rug = (inside::OpenPackage("resources"), stage.CreateFrom("Carpet").Child("Rug"));
  Vec middle = rug.Bounds().Centre(), across = Vec(rug.Bounds().width, 0);

  Ref<FlipScript> Film() {
    auto film = rug.Add<FlipScript>();
    film->SetTouchDownAndTouchUpCallback(Tell("d"), Tell("u"));
    film->CancelTear(Tell("c")), film->JMFlipAway(Tell("a")), film->FinishedEyeTearJM(Tell("f"));
    Frames(1);
    return film;
  }
  void Peel(float widths, int frames = 60) { Press(middle), Move(middle + across * widths), Lift(), Frames(frames); }
};

TEST_F(Flipping, FilmPeelsOnlyAfterInit) {
  auto film = Film();
  film->Speed = 3;
  Peel(0.5);
  EXPECT_EQ(recorded, "");
  film->Init();
  Peel(0.3);
  EXPECT_EQ(recorded, "duc");
  Peel(0.5);
  EXPECT_EQ(recorded, "ducduaf");
}

TEST_F(Flipping, TwoFilmsFollowOneFinger) {
  auto other = stage.CreateCopy(rug).Add<FlipScript>();
  other->FinishedEyeTearJM(Tell("f"));
  Film()->Init(), other->Init();
  Peel(2);
  EXPECT_EQ(recorded, "duaff");
}

TEST_F(Flipping, RemainingFingerTakesOverFilm) {
  Film()->Init();
  Press(middle), Press(middle - across * 3, 1), Move(middle - across * 2, 1), Lift(), Frames(60);
  EXPECT_EQ(recorded, "d");
  Move(middle, 1), Lift(1), Frames(60);
  EXPECT_EQ(recorded, "duaf");
}

TEST_F(Flipping, FilmThatSpringsBackCanBePeeledOnceFlat) {
  Film()->Init();
  Peel(0.5, 5);
  Press(middle), Frames(10);
  EXPECT_EQ(recorded, "du");
  Frames(30), Move(middle + across * 2), Lift(), Frames(60);
  EXPECT_EQ(recorded, "duduaf");
}

TEST_F(Flipping, TapOrRestingThumbDoesNotBlockPeeling) {
  Film()->Init();
  Press(middle), Lift();
  Press(middle - across, 1), Frames(20);
  Press(middle), Move(middle + across * 2), Lift(), Frames(60);
  EXPECT_EQ(recorded, "dududuaf");
}

TEST_F(Flipping, ReminderHandPeelsInSameDirectionAsLevelHand) {
  const Sequence peeling = Film()->PeeledOff();
  Lasting levels = ShowDragGuide(stage, middle, middle + Vec(2, 2));
  Frames(90);
  levels.Stop();
  Frames(360);
  const std::vector<Ref<GuideHand>> hands = Scene().All<GuideHand>();
  ASSERT_EQ(hands.size(), 1u);
  const Vec way = hands[0]->Path()[1] - hands[0]->Path()[0];
  EXPECT_GT(std::min(way.x, way.y), 1);
}

TEST_F(Flipping, HiddenGuideHandFoldsNothing) {
  Lasting guide = ShowDragGuide(stage, middle, middle + across);
  const Ref<GuideHand> hand = Scene().All<GuideHand>().back();
  Press({0, 8}), Move({2, 8}), Lift(), Frames(13);
  for (int frame = 0; frame < 120; frame++, Frames(1))
    EXPECT_TRUE(hand->Drawn() == Vec() || inside::Object::Must(hand).alpha == 1);
}

TEST_F(Flipping, FilmStaysHeldWhileTouchIsDisabled) {
  auto film = Film();
  film->Init();
  Press(middle), Move(middle + across);
  film->DisableTouch();
  Move(middle), Frames(40);
  EXPECT_EQ(recorded, "d");
  film->EnableTouch();
  Move(middle + across * 0.3f), Lift(), Frames(60);
  EXPECT_EQ(recorded, "duaf");
}

TEST_F(Flipping, SmallerFilmAreaComesOffSooner) {
  auto film = Film();
  film->imageRect = Rect::Around(middle, {across.x / 4, across.x / 4});
  film->Init();
  Peel(0.35);
  EXPECT_EQ(recorded, "duaf");
}

TEST_F(Flipping, StickerComesOffWhenPulledFurtherThanItsWidth) {
  auto sticker = rug.Add<FlipStickerScript>();
  stage.Add<FlipStickerDragScript>()->Init();
  Frames(1);
  Peel(1.15);
  EXPECT_FALSE(sticker->IsOff());
  Peel(1.25);
  EXPECT_TRUE(sticker->IsOff());
}

TEST_F(Flipping, StickersPeelOnlyWhileTheirScriptIsLoaded) {
  auto sticker = rug.Add<FlipStickerScript>();
  auto stickers = stage.Add<FlipStickerDragScript>();
  Frames(1);
  Peel(1.5);
  stickers->Init(), stickers->Unload();
  Peel(1.5);
  EXPECT_FALSE(sticker->IsOff());
  stickers->Load();
  Peel(1.5);
  EXPECT_EQ(stickers->finishedCount, 1);
}

TEST_F(Flipping, LastStickerDoesNotStopTheNextSound) {
  SoundMgr::Init();
  rug.Add<FlipStickerScript>();
  Sequence peeling = stage.Add<FlipStickerDragScript>()->PeeledOff();
  Frames(1);
  Peel(1.5, 33);
  ASSERT_FALSE(peeling.IsRunning());
  ASSERT_TRUE(rug.IsShown());
  PlaySound("win_game_1");
  Frames(15);
  EXPECT_FALSE(rug.IsShown());
  EXPECT_TRUE(Hears("win_game_1"));
}

TEST_F(Flipping, FilmDisabledWhileHeldReportsNothingMore) {
  auto film = Film();
  film->Init();
  Press(middle), Move(middle + across * 2);
  film->DismissTouchInput();
  Lift(), Frames(60);
  EXPECT_EQ(recorded, "d");
}

TEST_F(Flipping, FilmFollowsFingerOverButtonsAndKeepsDrawOrder) {
  ButtonAtTheRight button(stage);
  int order = rug.Order();
  Film()->Init();
  Press({-1, 0}), Move(across * 2);
  EXPECT_EQ(rug.Order(), order);
  Lift(), Frames(60);
  EXPECT_EQ(recorded, "duaf");
}

}  // namespace
