// Cats in glass tubes, fruit and donuts on skewers: bring together what is alike. A tap lifts the top one, another tap
// says where it goes. They play levels of the water sort, one item at a time.
#include "levels/sorting/tube_board.h"
#include "levels/sorting/tube_finger.h"
#include "levels/sorting/tube_rows.h"

struct TubeItemsController : BaseController {
  struct Profile {
    float highest, apart;  // where the top one of four lies, and the next ones below it
    float lifted;
    TubeRows few, more, many;  // up to 8 tubes, up to 10, and beyond
    bool isLowerInFront = false;
  };
  const Profile profile;
  explicit TubeItemsController(const Profile& profile) : profile(profile) {}

  Node tube_parent_trans = Child("Board"), tube_prefab = Child("Tube"), kinds = Child("Kinds");
  int currentLevel = FromScene("currentLevel", 1);

  SortBoard board;  // changes at once; the items take their time
  std::vector<Node> tubes;
  int selected = -1, inFlight = 0;

  Sequence Play() override {
    board = SortBoard(GameData::waterSortLevelList().at(currentLevel - 1).tubeData, 1);
    FillTubes();
    for (;;) {
      Node tapped = co_await Tapped(tube_parent_trans);
      TapTube(tapped.Index());
    }
  }

  void FillTubes() {
    for (const SortTube& tube : board.tubes) {
      tubes.push_back(tube_parent_trans.CreateCopy(tube_prefab));
      for (int kind : tube.kinds) {
        Node item = Items(tubes.back()).CreateCopy(kinds.Child(kind - 1));
        int place = Items(tubes.back()).ChildCount() - 1;
        item.SetLocalPosition({0, HeightOf(place)});
        item.SetOrder(OrderOf(place));
        item.Show();
      }
      tubes.back().Show();
    }
    size_t count = tubes.size();
    Node shelves = Child("Shelves");
    LayOutTubes(tube_parent_trans, count <= 8 ? profile.few : count <= 10 ? profile.more : profile.many, shelves);
    Child("Floor").SetPosition({.y = shelves.Child(1).Position().y});  // below the lower one
  }

  void TapTube(int tube) {
    bool isFilled = !board.tubes[tube].kinds.empty();
    int from = std::exchange(selected, -1);
    if (from == tube) {
      Drop(tube);
    } else if (from >= 0 && board.CanMove(from, tube)) {
      Run(Bring(from, tube));
    } else {
      if (from >= 0) Drop(from);
      if (isFilled) Lift(tube);
    }
  }

  void Lift(int tube) {
    selected = tube;
    PlaySound("cat_popup");
    MoveTop(tube, profile.lifted);
  }

  void Drop(int tube) {
    PlaySound("cat_fall");
    MoveTop(tube, HeightOf(board.tubes[tube].kinds.size() - 1));
  }

  Sequence Bring(int from, int to) {
    Node item = TopOf(from), taker = tubes[to];
    bool isSameRow = tubes[from].LocalPosition().y == taker.LocalPosition().y;
    int place = board.tubes[to].kinds.size();
    board.Move(from, to);
    inFlight++;
    taker.Get<Collider>()->SetEnabled(false);
    item.StopMoving();
    item.SetParent(Items(taker));
    item.SetOrder(OrderOf(place));
    if (isSameRow) co_await item.LocalMoveTo({0, profile.lifted}, 0.06s);
    else item.SetLocalPosition({0, profile.lifted});

    WhenFalling(item);
    float rest = HeightOf(place);
    co_await item.LocalMoveTo({.y = rest - 0.06f}, 0.4s);
    co_await item.LocalMoveTo({.y = rest + 0.04f}, 0.1s);
    co_await item.LocalMoveTo({.y = rest - 0.02f}, 0.07s);
    co_await item.LocalMoveTo({.y = rest}, 0.05s);
    WhenLanded(to);

    taker.Get<Collider>()->SetEnabled(true);
    if (board.tubes[to].IsFull()) taker.Child("Finish").Get<Particles>()->Play();
    if (--inFlight == 0 && board.IsFinished()) GameController::FinishGame();
  }

  virtual void WhenFalling(Node /*item*/) { PlaySound("tanghulu_down"); }
  virtual void WhenLanded(int /*tube*/) {}

  // ---- Items, counted from the bottom

  static Node Items(Node tube) { return tube.Child("Items"); }
  Node TopOf(int tube) const { return Items(tubes[tube]).Children().back(); }
  float HeightOf(int place) const { return profile.highest - profile.apart * (3 - place); }
  int OrderOf(int place) const { return profile.isLowerInFront ? 4 - place : place + 1; }

  void MoveTop(int tube, float height) {
    TopOf(tube).StopMoving();
    TopOf(tube).LocalMoveTo({.y = height}, 0.35s);
  }
};

struct LiquidCatSortController : TubeItemsController {
  static constexpr TubeRows rows{2.6, 3.38, -4.43, -3.34, 0.7, false, 2.87};
  LiquidCatSortController() : TubeItemsController({1.92, 1.34, 3.98, rows, rows, rows, true}) {}

  Ref<TubeFinger> waterSortGuideObj = Child("Finger");

  Sequence Play() override {
    Sequence play = TubeItemsController::Play();
    if (currentLevel == 2 &&
        !UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), GameController::CurrentLevelId()))
      Run(Guide());
    co_await play;
  }

  // From the left tube into the right one. Then all are open.
  Sequence Guide() {
    Open({0});
    waterSortGuideObj->PointAt({-1.85, -2.97});
    co_await Until([this] { return selected == 0; });
    Open({2});
    waterSortGuideObj->Hide();
    co_await 0.35s;
    if (selected == 0) waterSortGuideObj->PointAt({1.85, -2.97});
    co_await Until([this] { return selected != 0; });
    waterSortGuideObj->Hide();
    Open({0, 1});
  }
  void Open(std::vector<int> open) {
    for (int i = 0; i < 3; i++) tubes[i].Get<Collider>()->SetEnabled(std::ranges::count(open, i) > 0);
  }

  void WhenFalling(Node cat) override { Run(Flow(cat)); }
  void WhenLanded(int tube) override {
    constexpr SoundName meows[] = {"cat_1", "cat_2", "cat_3", "cat_4"};
    PlaySound(meows[landings[tube]++ % 4]);
  }
  std::map<int, int> landings;  // of each tube

  // Cats are liquid. They have their shape again before the next tap.
  Sequence Flow(Node cat) {
    co_await cat.ScaleTo({.x = 0.86, .y = 1.16}, 0.3s);
    co_await cat.ScaleTo({.x = 1.08, .y = 0.84}, 0.13s);
    co_await cat.ScaleTo(1, 0.17s);
  }
};
COMPONENT(LiquidCatSortController);

static constexpr TubeRows SkewerRows(float step, float lower, float edge, float foot) {
  return {step, 2.79, lower, edge, 1, false, foot};
}

struct TangHuLuFruitSortController : TubeItemsController {
  TangHuLuFruitSortController()
      : TubeItemsController({2.35, 1.11, 3.36, SkewerRows(2.2, -4.11, -3.34, 1.88), SkewerRows(2.0, -4.11, -3.5, 1.88),
                             SkewerRows(1.87, -4.11, -3.65, 1.88)}) {}
};
COMPONENT(TangHuLuFruitSortController);

struct TangHuLuDonutSortController : TubeItemsController {
  TangHuLuDonutSortController()
      : TubeItemsController({2.68, 1.24, 3.3, SkewerRows(2.2, -3.81, -3.34, 2), SkewerRows(2.0, -3.81, -3.5, 2),
                             SkewerRows(1.87, -4.1, -3.65, 2)}) {}
};
COMPONENT(TangHuLuDonutSortController);
