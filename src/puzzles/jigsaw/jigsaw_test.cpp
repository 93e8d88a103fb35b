// Checks that the pieces of all jigsaws fit, where a dropped piece goes, and how the tray reacts to drags.
#include <set>

#include "data/global.h"
#include "data/sr_options.h"
#include "data/user_data.h"
#include "engine/assets/scene.h"
#include "engine/bodies/convex.h"
#include "engine/draw/picture.h"
#include "engine/objects/object.h"
#include "levels/toolkit/level_test.h"
#include "puzzles/jigsaw/jigsaw_games.h"
#include "puzzles/whole_record.h"
#include "stock/game/mode_entrances.h"

namespace {

using namespace Jigsaw;

// A failed read is reported but doesn't stop the test; the caller then goes on with whatever the
// record holds.
template <class Record> Record FileOf(const std::string& name) {
  Record record;
  EXPECT_TRUE(ReadWhole("Main/Json/Jigsaw/" + name + ".json", record));
  return record;
}

// Starts each test in a main collection jigsaw, where all pieces lie on the board; tests that need
// the tray call Enter with a level of the jigsaw category. Pieces are indexed by id, row by row
// from the top left, so with four columns piece 5 is in the second row and second column, and 1,
// 4, 6 and 9 are its neighbours.
struct Jigsaws : InLevel {
  Pieces pieces;
  Jigsaws() : InLevel("Jigsaw_3") { Look(); }  // four by four pieces

  void Look() {
    level = GameController::CurrentGameObj();
    pieces = level.All<PieceItem>();
    Frames(2);
  }
  // Looks again after the change, because the pieces found before belong to the level that was
  // left.
  void Enter(const std::string& id) { InLevel::Enter("Jigsaw", id), Look(); }

  // The world position of a piece's place, plus an offset in board units
  Vec Beside(int id, Vec way = {}) const { return pieces[id].Parent().ToWorld(pieces[id]->Place() + way); }
  // Brings a piece to a world position from the board or from the tray, and leaves finger 0 down,
  // so the caller must lift it.
  void Carry(int id, Vec to) {
    if (pieces[id]->IsInUse()) {
      for (Ref<PieceItem> piece : pieces) piece->SetOrder(piece == pieces[id]);  // brings the piece to the front
      Press(pieces[id].Position());
    } else {
      // The cell has to be scrolled into view first, or the finger would miss it. The long way
      // straight up then pulls the piece out of the tray instead of scrolling.
      Tray()->ScrollTo(Cell(id), 0s);
      PressFinger(0, play::ScreenPointOf(Cell(id))), Frames(1);
      MoveFinger(0, play::ScreenPointOf(Cell(id)) + Vec(0, 400)), Frames(30);
    }
    Move(to);
  }
  // Drops the piece at this offset from its place, in board units. The frames after the lift let
  // it finish snapping or joining.
  void Put(int id, Vec way = {}) { Carry(id, Beside(id, way)), Lift(), Frames(10); }

  static Ref<ExchangeScroll> Tray() { return play::Find("Scroller").Get<ExchangeScroll>(); }
  static Node Cell(int id) { return play::Find("Scroller/Content").Child(std::to_string(id)); }
  // The ids in the order of the tray's slots, with -1 for an empty slot, so that comparing rows
  // also reveals a gap left behind.
  static std::vector<int> Row() {
    std::vector<int> ids;
    for (Node slot : Tray()->Content().Children())
      ids.push_back(slot.ChildCount() ? std::stoi(slot.Child(0).Name()) : -1);
    return ids;
  }
  // Each way is an offset from the starting point, not from the previous one: {0, 500}, {0, 510}
  // moves the finger by only 10 in the second step. The last frames give the tray time to settle.
  static void Stroke(Vec from, std::vector<Vec> ways) {
    PressFinger(0, from), Frames(1);
    for (Vec way : ways) MoveFinger(0, from + way), Frames(8);
    LiftFinger(0), Frames(40);
  }
};

TEST_F(Jigsaws, EveryJigsawHasItsTileAndFittingPieces) {
  std::set<int> counts;
  for (int place = 1; const std::string& id : GameData::LevelIds(GameCategoryEnum::Jigsaw)) {
    const auto file = FileOf<JigsawLevel>(id);
    // Each level needs two pictures: the one its file names, and one named after its position in
    // the list, counted from 1.
    for (const std::string& picture : {file.TexName, std::to_string(place++)})
      EXPECT_TRUE(ResManager::IsExist("Main/Sprite/Jigsaw/" + picture + ".jpg")) << id;
    counts.insert({file.PieceCount, file.CalmoPieceCount});
  }
  // Makes sure that the list really covered small and large puzzles, since an empty list would
  // pass all other checks.
  EXPECT_TRUE(counts.contains(9) && counts.contains(64));
  for (int count : counts) {
    const auto cut = FileOf<SizeData>(std::to_string(count));
    const int side = SideOf(count);
    float area = 0;
    for (int k = 0; k < count; k++) {
      auto rim = [&](int id, Way way) { return int(RimsOf(cut.Pieces[id].MaskId)[way]); };
      // A tab must meet a blank, so the values of two touching rims add up to this sum. With four
      // columns, the left rim of piece 5 is compared with the right rim of piece 4, and its upper
      // rim with the lower rim of piece 1. Piece 4 starts a row, so its left rim must be 0.
      const int mated = int(Rim::Tab) + int(Rim::Blank);
      EXPECT_EQ(rim(k, Left), k % side ? mated - rim(k - 1, Right) : 0);
      EXPECT_EQ(rim(k, Up), k / side ? mated - rim(k - side, Down) : 0);
      area += inside::AreaOf(OutlineOf(cut.Pieces[k].MaskId));
    }
    // What a tab adds to one piece, the matching blank takes from its neighbour, so the outlines
    // together cover exactly the square cells. A single tab sticking out at the right or lower
    // border, where no rim is compared, would show up here.
    EXPECT_NEAR(area, float(count) * cellWidth * cellWidth, 0.01f);
  }
}

TEST_F(Jigsaws, LevelTileShowsItsPictureAtAnyListPosition) {
  // Level_3 comes first in this list, so a tile that took its picture from the list position would
  // show the wrong one.
  GameData::BindJigsawLevelData(R"({"Levels": ["Level_3", "Level_1"]})");
  Enter("Level_3");
  UserData::SetLevelUnlockCategoryLevelId("Jigsaw", "Level_3");
  ViewController::ShowView("LevelSelectView", false, {2}), Frames(2);
  EXPECT_EQ(inside::Object::Must(play::Find("Levels/Page0/0/Item")).sprite->texture,
            inside::LoadSprite("Main/Sprite/Jigsaw/3.jpg")->texture);
  // Restores the real list, because the changed one would otherwise remain for later tests.
  GameData::BindJigsawLevelData(ResManager::Load<std::string>("Jigsaw_Level.json"));
}

// The fraction of a square's pixels that differ clearly from its median colour
float DetailOf(const draw::Picture& picture, int left, int bottom, int width) {
  std::vector<int> red, green, blue;
  // Looks at every fourth pixel in both directions, which is enough for a fraction: a square 200
  // pixels wide gives 50 by 50 samples.
  for (int y = bottom; y < bottom + width; y += 4) {
    for (int x = left; x < left + width; x += 4) {
      const std::uint8_t* pixel = &picture.pixels[size_t(y * picture.width + x) * 4];
      red.push_back(pixel[0]), green.push_back(pixel[1]), blue.push_back(pixel[2]);
    }
  }
  std::vector<bool> standsOut(red.size());
  for (const std::vector<int>& channel : {red, green, blue}) {
    // Reorders a copy, because an index into the channel must keep meaning the same pixel as that
    // index into standsOut. One channel far from its median is enough for a pixel to count.
    std::vector<int> sorted = channel;
    const auto median = sorted.begin() + std::ssize(sorted) / 2;
    std::ranges::nth_element(sorted, median);
    for (size_t i = 0; i < channel.size(); i++)
      if (std::abs(channel[i] - *median) > 30) standsOut[i] = true;
  }
  return float(std::ranges::count(standsOut, true)) / float(standsOut.size());
}

// The expected colours follow the level number in a cycle of three: 3, 1 and 50 leave the
// remainders 0, 1 and 2. Level 2 of the other list also leaves 2, and has the same cloth as 50.
TEST_F(Jigsaws, ThreeTableclothColoursAlternateInBothLists) {
  for (auto [list, id, cloth] : {std::tuple{"CalmoGame", "Jigsaw_3", "#8EA6BE"},
                                 {"CalmoGame", "Jigsaw_1", "#F092A7"},
                                 {"CalmoGame", "Jigsaw_50", "#C49F84"},
                                 {"Jigsaw", "Level_2", "#C49F84"}}) {
    InLevel::Enter(list, id);
    EXPECT_EQ(MainCamera()->Background(), Color(cloth)) << id;
  }
}

TEST_F(Jigsaws, PieceCountsIncreaseAndNoPieceIsASingleColour) {
  int before = 0;
  for (const std::string& id : GameData::LevelIds(GameCategoryEnum::Jigsaw)) {
    const auto file = FileOf<JigsawLevel>(id);
    // The exchange returns the count of the previous level and stores this one. Equal counts in a
    // row are allowed.
    EXPECT_LE(std::exchange(before, file.PieceCount), file.PieceCount) << id;
    const auto picture = ResManager::Load<draw::Picture>("Main/Sprite/Jigsaw/" + file.TexName + ".jpg");
    ASSERT_TRUE(picture) << id;
    // The set drops the second count if both lists use the same one.
    for (int count : std::set{file.PieceCount, file.CalmoPieceCount}) {
      const int side = SideOf(count), width = picture.width / side;
      for (int k = 0; k < count; k++) {
        // Pixel rows count from the bottom but piece rows from the top, so the row is flipped.
        // With four pieces of 200 pixels to a side, piece 5 starts at 200 from the left and 400
        // from the bottom.
        EXPECT_GT(DetailOf(picture, k % side * width, (side - 1 - k / side) * width, width), 0.08f)
            << file.TexName << " in " << count << " pieces: row " << k / side + 1 << ", column " << k % side + 1;
      }
    }
  }
}

// The order of the drops matters. Piece 5 is 0.71 from its place and snaps, but nothing holds it
// there. Piece 3, a corner, stays loose at 0.82 and is fixed at 0.78. Piece 6 joins 5, still
// unfixed. Piece 2 is at the border, so it is fixed and then holds 6, which takes 5 along. Only
// because of that are 10 and 9 fixed at once.
TEST_F(Jigsaws, PieceSnapsNearItsPlaceAndIsFixedByFrameOrNeighbour) {
  struct {
    int id;
    Vec way;
    bool liesWell, isHome;
  } drops[] = {{5, {0.5, 0.5}, true, false}, {3, {0, -0.82}, false, false}, {3, {0, -0.78}, true, true},
               {6, {0.4, 0}, true, false},   {2, {0.3, 0}, true, true},     {10, {0.2, 0.2}, true, true},
               {9, {-0.5, 0}, true, true}};
  for (auto [id, way, liesWell, isHome] : drops) {
    Put(id, way);
    EXPECT_EQ(pieces[id]->IsFinish(), isHome) << id;
    ExpectNear(pieces[id].Position(), Beside(id, liesWell ? Vec() : way));
    EXPECT_NEAR(pieces[id].Scale().x, liesWell ? 1 : 0.9f, 1e-4) << id;
  }
  for (int id : {5, 6}) {  // pieces 5 and 6 were in place already, and are fixed now that they have neighbours
    EXPECT_TRUE(pieces[id]->IsFinish() && pieces[id]->WayHome() == Vec() && pieces[id]->IsUpright()) << id;
    EXPECT_EQ(pieces[id].Scale().x, 1) << id;
  }
}

TEST_F(Jigsaws, PieceHeldByItsRimSnapsWhenFingerIsAtItsPlace) {
  // The finger holds the piece 0.85 from its centre. In the second drop the finger is exactly at
  // the target, which leaves the piece itself 0.85 away, too far to snap by its own distance of
  // 0.8. In the first, piece and finger are both too far: 1.5 and about 1.08.
  const Vec rim(0.6, -0.6);
  for (auto [finger, isHome] : {std::pair(Vec(-1.5, 0) + rim, false), {Vec(), true}}) {
    Press(pieces[3].Parent().ToWorld(pieces[3].LocalPosition() + rim)), Move(Beside(3, finger)), Lift(), Frames(10);
    EXPECT_EQ(pieces[3]->IsFinish(), isHome);
  }
}

TEST_F(Jigsaws, ThumbRestingOnAPieceDoesNotBlockAnotherPiece) {
  // Finger 1 stays down without moving, so the board lets go of piece 5 as soon as finger 0 asks
  // for piece 6.
  Press(pieces[5].Position(), 1), Frames(40);
  const Vec place = pieces[6].Position(), way(0, 0.5);
  Press(place), Move(place + way), Lift();
  ExpectNear(pieces[6].Position(), place + way);
}

TEST_F(Jigsaws, SecondThumbTakesItsPieceWhenFirstIsLifted) {
  // Moves the two pieces apart first, so that neither lies under the finger meant for the other.
  for (int id : {5, 6}) Put(id, {0, id == 5 ? 2.f : -2.f});
  const Vec place = pieces[6].Position(), way(0, -0.5);
  // Finger 1 goes down before finger 0 is lifted, and must still get piece 6.
  Press(pieces[5].Position()), Move(pieces[5].Position() + way), Press(place, 1), Lift(), Move(place + way, 1), Lift(1);
  ExpectNear(pieces[6].Position(), place + way);
}

TEST_F(Jigsaws, PieceDroppedBetweenTwoJoinsTheNearerOne) {
  Enter("Level_3");
  // Piece 6 is 0.14 from fitting piece 5 and 0.22 from fitting piece 7. Both are within the
  // joining distance, so only the comparison decides.
  Put(5, {0, 1}), Put(7, {0.3, 1}), Put(6, {0.1, 1.1});
  Frames(10);
  EXPECT_TRUE(pieces[6]->IsJoinedTo(pieces[5]));
  EXPECT_FALSE(pieces[6]->IsJoinedTo(pieces[7]));
  EXPECT_LT(Length(pieces[6]->WayHome() - pieces[5]->WayHome()), 0.001f);
}

TEST_F(Jigsaws, GroupJoinedNearItsPlaceIsStraightenedButCanStillMove) {
  Enter("Level_3");
  // All three are dropped within 0.8 of their places, each with a different error. Joining a
  // neighbour near its place sends the whole group home, but none of these pieces touches the
  // border or a fixed piece, so none is fixed.
  Put(5, {0.4, -0.4}), Put(6, {0.5, -0.2}), Put(9, {0.5, 0.5});
  for (int id : {5, 6, 9}) {
    ExpectNear(pieces[id].Position(), Beside(id));
    EXPECT_FALSE(pieces[id]->IsFinish()) << id;
  }
  Put(6, {0, 2});
  ExpectNear(pieces[5].Position(), Beside(5, {0, 2}));
}

TEST_F(Jigsaws, MisplacedPieceShakesWhenFrameIsFull) {
  for (int id = 0; id < 16; id++)
    if (id != 3 && id != 7) Put(id);
  auto stirs = [this] {
    const Vec place = pieces[3].Position();
    bool hasMoved = false;
    // Compares in every frame, because a shaken piece may be back where it was at the end.
    for (int i = 0; i < 180; i++) Frames(1), hasMoved |= pieces[3].Position() != place;
    return hasMoved;
  };
  // Piece 3 now lies in the frame, but piece 7 is still outside it, and the hint waits until all
  // pieces are inside. Putting 7 in its place leaves 3 as the only wrong one.
  Put(3, {-1, 0});
  EXPECT_FALSE(stirs());
  Put(7);
  EXPECT_TRUE(stirs());
}

TEST_F(Jigsaws, FlickedPieceEndsUprightAndFlashesWithItsNeighbours) {
  for (int id : {0, 2, 4}) Put(id);
  std::vector<int> flashed;
  Lasting listening = Listen<std::vector<int>>(
      "Move_Finish", {stage.Add<BaseController>().operator->(), [&](std::vector<int> ids) { flashed = ids; }});
  pieces[5]->SetOrder(1000);
  Press(pieces[5].Position()), Flick(Beside(5)), Frames(10);
  ExpectNear(pieces[5].Position(), Beside(5));
  EXPECT_TRUE(pieces[5]->IsUpright());
  // Piece 4 is a fixed neighbour, and the diagonal piece 0 counts because 4 lies between. Piece 2
  // is fixed and diagonal too, but neither 1 nor 6 connects it to 5, so it is left out.
  EXPECT_EQ(flashed, (std::vector{0, 4, 5}));
}

TEST_F(Jigsaws, PieceOnBoardJoinsOnlyUprightNeighbours) {
  // Both have the same offset, so they would fit exactly, but piece 5 was left loose and is
  // tilted. Once it is upright, piece 6 joins it even from 0.3 away, and 5 grows to full size.
  Put(5, {1, 1}), Put(6, {1, 1});
  EXPECT_FALSE(pieces[6]->IsInGroup());
  pieces[5].SetLocalAngles(Vec());
  Put(6, {1.3, 1});
  EXPECT_TRUE(pieces[6]->IsJoinedTo(pieces[5]));
  EXPECT_EQ(pieces[5].Scale().x, 1);
}

TEST_F(Jigsaws, GroupsJoinMoveAndSnapTogetherAndStayOnScreen) {
  Enter("Level_3");
  // Makes two pairs: 6 joins 5, and 8 joins 9, which is too far from 5 to join it. Dropping 9 at
  // 0.28 from fitting 5 then merges the pairs, and the moved pair takes on the offset of 5.
  Put(5, {0, 1}), Put(6, {0.5, 1}), Put(9, {1, -1}), Put(8, {1, -1.4});
  EXPECT_FALSE(pieces[9]->IsJoinedTo(pieces[5]));
  Put(9, {0.2, 1.2});
  ASSERT_EQ(pieces[5]->GetGroup().size(), 4u);
  for (int id : {5, 6, 8, 9}) ExpectNear(pieces[id].Position(), Beside(id, {0, 1}));

  Carry(5, {-3, -5.8}), Lift(), Frames(10);  // over the tray, which takes no groups
  // Piece 8 is the lower left one of the group, so its box shows that the group was pushed back to
  // the view's left edge and the tray's top.
  const Rect corner = pieces[8]->Bounds();
  ExpectNear({corner.x, corner.y}, {MainCamera()->View().x, play::Find("JigsawView").Get<JigsawView>()->GetBottom()});
  Put(6, {0.5, 0.5});
  // Piece 8 is at the picture's border, which is enough to fix the whole group.
  for (int id : {5, 6, 8, 9}) EXPECT_TRUE(pieces[id]->IsFinish() && pieces[id]->WayHome() == Vec());
}

TEST_F(Jigsaws, PieceCanBePickedUpFromJustBesideIt) {
  for (bool isInCategory : {false, true}) {
    if (isInCategory) Enter("Level_50");
    // Leaves no other piece on the board that the finger could hit. In the tray game piece 9 is
    // hidden as well, and Put pulls it from the tray.
    for (Ref<PieceItem> other : pieces) other.Show(other == pieces[9] && !isInCategory);
    Put(9, {1, 1});
    // The finger goes down 0.85 to the right of and above the piece's centre, then moves up by 1,
    // and the piece must follow by the same way.
    Press(Beside(9, {1.85, 1.85})), Move(Beside(9, {1.85, 2.85})), Lift(), Frames(10);
    ExpectNear(pieces[9].Position(), Beside(9, {1, 2}));
  }
}

TEST_F(Jigsaws, DragOnTrayCellScrollsOrPullsPieceByDirection) {
  // The slope of the stroke decides: 100 up on 300 across scrolls, while 250 up on 550 across
  // pulls the piece out. Very short strokes and a low one straight up do neither. The last stroke
  // begins as a scroll and pulls the piece when it turns upwards.
  struct {
    std::vector<Vec> ways;
    bool scrolls, pulls;
  } drags[] = {{{{-300, 100}}, true, false}, {{{-20, 26}}, false, false},
               {{{-300, 250}}, false, true}, {{{0, 120}}, false, false},
               {{{-550, 250}}, false, true}, {{{-300, 60}, {-300, 120}, {-400, 500}}, true, true}};
  for (const auto& [ways, scrolls, pulls] : drags) {
    // Enters again for each stroke, so that the tray is full and not scrolled.
    Enter("Level_3");
    std::vector<int> row = Row();
    const int id = row[2];
    Stroke(play::ScreenPointOf(Cell(id)), ways);
    EXPECT_EQ(Tray()->ScrollOffset() > 0, scrolls) << ways[0].x;
    EXPECT_EQ(pieces[id]->IsInUse(), pulls) << ways[0].x;
    if (pulls) std::erase(row, id);
    EXPECT_EQ(Row(), row);
  }
}

TEST_F(Jigsaws, TrayMakesRoomWherePieceIsDropped) {
  Enter("Level_50");
  std::vector<int> row = Row();
  const Vec first = play::ScreenPointOf(Cell(row[0])), step = play::ScreenPointOf(Cell(row[1])) - first;
  // Lifts the first piece a little, then drops it two and a half cells further on, so it becomes
  // the third: a, b, c, d turns into b, c, a, d.
  Stroke(first, {{0, 60}, step * 2.5f});
  std::rotate(row.begin(), row.begin() + 1, row.begin() + 3);
  EXPECT_EQ(Row(), row);

  // At 0.9 the piece is too far from its place to snap, so it stays loose and can be put back. It
  // is then dropped halfway between the first two cells and must become the second.
  Put(row[0], {0.9, 0});
  Stroke(play::ScreenPointOf(pieces[row[0]]), {first + step * 0.5f - play::ScreenPointOf(pieces[row[0]])});
  EXPECT_FALSE(pieces[row[0]]->IsInUse());
  std::swap(row[0], row[1]);
  EXPECT_EQ(Row(), row);
  // Dividing by 100 widens the tolerance, as these are screen pixels and not world units.
  ExpectNear(play::ScreenPointOf(Cell(row[1])) / 100, (first + step) / 100);
}

TEST_F(Jigsaws, TrayPieceFliesBackWhileAnotherFingerDragsAPiece) {
  Enter("Level_3");
  const std::vector<int> row = Row();
  Put(row[0], {0.9, 0.9});
  // Finger 1 keeps a piece in hand, so the board refuses the one that finger 0 pulls from the
  // tray. The stroke goes on in small steps after that, and the refused piece must end up in the
  // row once, neither lost nor doubled.
  Press(pieces[row[0]].Position(), 1), Move(pieces[row[0]].Position() + Vec(0, 0.3), 1);
  Stroke(play::ScreenPointOf(Cell(row[1])), {{0, 500}, {0, 510}, {0, 520}});
  EXPECT_EQ(Row().size(), row.size() - 1);
  EXPECT_EQ(std::ranges::count(Row(), row[1]), 1);
}

TEST_F(Jigsaws, BannerRaisesTrayAndNoPieceStaysBehindIt) {
  Enter("Level_50");
  Global::IsBannerActive = false;
  const Ref<JigsawView> view = play::Find("JigsawView").Get<JigsawView>();
  // Leaves a piece just above the tray, where the rising tray would cover it.
  Carry(9, {0, view->GetBottom() + 0.5f}), Lift(), Frames(10);
  const float tray = play::ScreenPointOf(Tray()).y, board = Beside(0).y;
  // Sets the flag twice, because the second time must not raise the tray again.
  for (int i = 0; i < 2; i++) Global::IsBannerActive = true, Frames(10);
  EXPECT_NEAR(play::ScreenPointOf(Tray()).y - tray, 171, 0.1f);
  EXPECT_NEAR(Beside(0).y - board, 0.0616f, 1e-3);
  EXPECT_GT(pieces[9]->Bounds().y, view->GetBottom() - 0.01f);
}

TEST_F(Jigsaws, PiecesNeverEndUpUnderAButton) {
  const Rect usual = Screen();
  // Checks the corners of the outline as the piece lies now, with its tilt and size, rather than
  // its bounding box, which also covers empty space.
  auto isCovered = [](Ref<PieceItem> piece) {
    return std::ranges::any_of(OutlineOf(piece->GetCutout().maskId), [&](Vec corner) {
      return !AllWidgetsAt(MainCamera()->ToScreen(piece.ToWorld(corner))).empty();
    });
  };
  for (auto [width, height] : {std::pair(1125, 2436), {720, 1280}, {1080, 2520}, {1536, 2048}}) {
    GameController::ResetGameState();
    SetScreen(width, height);
    for (const char* id : {"1", "2", "3", "4", "5", "6", "8", "25", "37", "50"}) {
      play::Start(std::string("Jigsaw_") + id);
      Look();
      for (Ref<PieceItem> piece : pieces) EXPECT_FALSE(isCovered(piece)) << id << ": " << piece.Name() << ", " << width;
    }
    for (const char* button : {"Back", "Skip"}) {
      const Vec place = MainCamera()->ToWorld(play::ScreenPointOf(play::Find(std::string("InGameView/") + button)));
      // Stops one unit below the button and then drops the piece right on it, so the board has to
      // move it away.
      Carry(5, place - Vec(0, 1)), Move(place), Lift(), Frames(20);
      EXPECT_FALSE(isCovered(pieces[5])) << button << ", " << width;
    }
  }
  // Gives later tests the usual screen back.
  GameController::ResetGameState();
  SetScreen(int(usual.width), int(usual.height));
}

TEST_F(Jigsaws, JigsawWithMissingOrBrokenFileIsEmptyButCanBeLeft) {
  // What is missing in these levels: a member of the file, a square number of pieces, the picture, the start positions,
  // all files
  for (int number : {901, 902, 903, 904, 999}) {
    level.Destroy();
    GameController::LoadCalmoJigsaw(number);
    Look();
    // Each level must report at least one error. The exchange also clears the count, so that the
    // next level is judged on its own.
    EXPECT_GE(std::exchange(errors, 0), 1) << number;
    EXPECT_TRUE(pieces.empty() && play::Find("InGameView/Back")) << number;
  }
}

TEST_F(Jigsaws, MainCollectionJigsawCanBeSkippedForAnAd) {
  SROptions::SkipAdBoolean = true;
  Push(play::Find("InGameView/Skip")), Frames(160);
  // Switches the option off again at once, as it would otherwise stay on for later tests.
  SROptions::SkipAdBoolean = false;
  EXPECT_TRUE(UserData::GetCategoryLevelFinished("CalmoGame", "Jigsaw_3"));
  EXPECT_FALSE(level);
}

TEST_F(Jigsaws, HiddenTraySkipButtonLeadsToNextLevel) {
  Enter("Level_3");
  const Node skip = play::Find("JigsawView/Skip");
  EXPECT_FALSE(skip.IsShown());
  // The button is hidden at first, so the test shows it itself.
  skip.Show();
  Push(skip), Frames(160);
  EXPECT_TRUE(UserData::GetCategoryLevelFinished("Jigsaw", "Level_3"));
  EXPECT_FALSE(level);
}

}  // namespace
