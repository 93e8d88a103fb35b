// A raccoon has knocked two bins over. Stand them up again, and drop each piece of garbage into the bin of its kind.
#include "engine/geometry.h"
#include "levels/sorting/sorting_pickers.h"

namespace {

// Draw orders. Garbage in a bin is drawn between the bin's inside and its front.
constexpr int insideOfBin = 0, thrownAway = 1, standing = 2, lying = 3, knockedOver = 5;

constexpr std::string_view bulky[] = {"KitchenWaste2", "KitchenWaste3",   "KitchenWaste5",  "Recyclables1",
                                      "Recyclables6",  "HazardousWaste5", "HazardousWaste6"};

struct GarbageItem : Component {
  void WhenMet(Ref<Collider> other) override {
    if (other.Tag() == "Ground") PlaySound("rub_dustbin");
  }
};
COMPONENT(GarbageItem);

struct GarbageSortingController : BaseController {
  Node cans_ = Child("Cans"), garbage_ = Child("Garbage"), bins_ = Child("Bins");
  Ref<Puppet> raccoon_ = Child("Raccoon");
  int cansInPlace_ = 0, sorted_ = 0;
  std::vector<Vec> origins_;  // start positions of the garbage

  struct Can {
    Vec upright, fallen;
    float fallenAngle;
  };
  static constexpr Can cans[] = {{{0, 0.45}, {-1.46, -4.73}, 78.29}, {{3.237, 2.3625}, {1.5, -3.6}, -75.643}};

  Sequence Play() override {
    for (Node piece : garbage_.Children()) piece.Get<Collider>()->SetEnabled(false);
    for (Node can : cans_.Children()) {
      can.SetLocalPosition(cans[can.Index()].fallen);
      can.SetLocalAngles({.z = cans[can.Index()].fallenAngle});
      can.SetOrder(knockedOver);
    }
    Ref<TrashCanDragScript> drag = object.Add<TrashCanDragScript>();
    drag->ignores = {"Ground"};
    drag->SetTouchDownAndTouchUpCallback([](Node can) { can.LocalRotateTo({.z = 0}, 0.35s); },
                                         {this, &GarbageSortingController::LetGo});
    drag->onMove = {this, &GarbageSortingController::CheckTrashCanPos};
    drag->Init();
    co_await Until([this] { return cansInPlace_ == std::ssize(cans); });
    drag->Unload();

    StartGarbageSorting();
    co_await Until([this] { return sorted_ == garbage_.ChildCount(); });
    co_await FinishAfter(0s);
  }

  // ---- The cans

  static bool IsInPlace(Node can) { return Length(can.LocalPosition() - cans[can.Index()].upright) < 1; }

  void CheckTrashCanPos(Node can) {
    if (!IsInPlace(can)) return;
    object.Get<TrashCanDragScript>()->LetGo();
    Run(StandUp(can));
  }

  void LetGo(Node can) {
    const bool isThere = object.Get<TrashCanDragScript>()->FindWhereLetGo(can, [=] { return IsInPlace(can); });
    Run(isThere ? StandUp(can) : FallBack(can));
  }

  Sequence StandUp(Node can) {
    PlaySound("trash_right");
    raccoon_->Play("ducks");
    can.Get<Collider>()->SetEnabled(false);
    co_await can.LocalMoveTo(cans[can.Index()].upright, 0.35s);
    can.SetOrder(standing);
    Node inside = can.Child(0);
    inside.SetParent(object);  // otherwise garbage couldn't be drawn between the inside and the front of the can
    inside.SetOrder(insideOfBin);
    cansInPlace_++;
  }

  Sequence FallBack(Node can) {
    can.StopTweens();
    can.LocalRotateTo({.z = cans[can.Index()].fallenAngle}, 0.35s);
    co_await can.LocalMoveTo(cans[can.Index()].fallen, 0.35s);
    can.SetOrder(knockedOver);
  }

  // ---- The garbage

  void StartGarbageSorting() {
    for (Node piece : garbage_.Children()) {
      piece.Get<Collider>()->SetEnabled(true);
      origins_.push_back(piece.Position());
    }
    Ref<GarbageSortingDragScript> drag = object.Add<GarbageSortingDragScript>();
    drag->SetTouchDownAndTouchUpCallback({}, {this, &GarbageSortingController::Drop});
    drag->Init();
  }

  void Drop(Node piece) {
    if (!piece) return;
    auto hand = object.Get<GarbageSortingDragScript>();
    for (Node bin : bins_.Children()) {
      if (!piece.NameContains(bin.Name())) continue;
      const bool isOver = hand->FindWhereLetGo(piece, [&] { return IsOver(piece, bin); });
      return Run(isOver ? ThrowAway(piece, bin) : FlyBack(piece));
    }
  }

  // Whether the piece is near the bin's opening or inside the bin, or anywhere above the opening.
  static bool IsOver(Node piece, Node bin) {
    const Vec at = piece.Position(), mouth = bin.Child("Mouth").Position(), depth = bin.Child("Depth").Position();
    return Length(at - NearestOnSegment(depth, mouth, at)) < 1 || (at.y > mouth.y && std::abs(at.x - mouth.x) < 0.5f);
  }

  Sequence ThrowAway(Node piece, Node bin) {
    const Vec mouth = bin.Child("Mouth").Position();
    const Seconds flight = Length(mouth - piece.Position()) * 0.25s;
    piece.Get<Collider>()->SetEnabled(false);
    if (std::ranges::count(bulky, piece.Name())) piece.ScaleTo(0.8, flight);
    co_await piece.MoveTo(mouth, flight);
    piece.SetOrder(thrownAway);
    PlaySound("throwing", 1, true);
    co_await piece.MoveTo(bin.Child("Depth").Position(), 0.4s);
    piece.Hide();
    raccoon_->Play("cheers");
    sorted_++;
  }

  Sequence FlyBack(Node piece) {
    co_await piece.MoveTo(origins_[piece.Index()], 0.45s);
    piece.SetOrder(lying);
  }
};
COMPONENT(GarbageSortingController);

}  // namespace
