// A raccoon has knocked two bins over. Stand them up again, and drop each piece of garbage into the bin of its kind:
// flowers grow where it lay.
#include "levels/sorting/sorting_pickers.h"

namespace {

// Orders of drawing. What is thrown away falls between the inside of a bin and its front.
constexpr int insideOfBin = 0, thrownAway = 1, standing = 2, lying = 3, knockedOver = 5, flying = 6;

constexpr int knownAfter = 3;  // pieces of a kind that the player has thrown away

constexpr std::string_view bulky[] = {"KitchenWaste2", "KitchenWaste3",   "KitchenWaste5",  "Recyclables1",
                                      "Recyclables6",  "HazardousWaste5", "HazardousWaste6"};

struct GarbageItem : Component {
  void WhenMet(Ref<Collider> other) override {
    if (other.Tag() == "Ground") PlaySound("rub_dustbin");
  }
};
COMPONENT(GarbageItem);

struct GarbageSortingController : BaseController {
  Node cans_ = Child("Cans"), garbage_ = Child("Garbage"), bins_ = Child("Bins"), flowers_ = Child("Flowers");
  Node diver_ = Child("Diver");  // the raccoon again, in a bin
  Ref<Puppet> raccoon_ = Child("Raccoon");
  int cansInPlace_ = 0, sorted_ = 0;
  std::vector<Vec> origins_;  // of the garbage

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
                                         {this, &GarbageSortingController::FallBack});
    drag->onMove = {this, &GarbageSortingController::CheckTrashCanPos};
    drag->Init();
    co_await Until([this] { return cansInPlace_ == std::ssize(cans); });
    drag->Unload();

    StartGarbageSorting();
    co_await Until([this] { return sorted_ == garbage_.ChildCount(); });
    co_await FinishAfter(Bloom());
  }

  // Where garbage lay, flowers grow.
  Sequence Bloom() {
    constexpr Seconds apart = 0.12s;
    Run(PopOutOfBin());
    flowers_.Show();
    for (Node flower : flowers_.Children()) flower.SetScale(0);
    for (Node flower : flowers_.Children()) {
      PlaySound("pop_2", 1, true);
      flower.ScaleTo(1, 0.5s, Ease::OutBack);
      co_await apart;
    }
    co_await 1.4s;
  }

  // The raccoon has only waited for the fish bones.
  Sequence PopOutOfBin() {
    constexpr float depth = 2.55f;
    raccoon_->Play("ducks");
    Child("Paws").Hide();
    co_await 0.35s;
    raccoon_.Hide();
    diver_.SetOrder(thrownAway);
    diver_.Show();
    co_await diver_.MoveTo(diver_.Position(), 0.45s, Ease::OutBack).From(diver_.Position() - Vec(0, depth));
    PlaySound("boing");
    diver_.LocalRotateTo({.z = 9}, 0.2s, Ease::InOutSine).From({.z = -9}).ThereAndBack(Looping);
  }

  // ---- The cans

  Sequence CheckTrashCanPos(Node can) {
    const Vec upright = cans[can.Index()].upright;
    if (Length(can.LocalPosition() - upright) >= 1) co_return;
    PlaySound("trash_right");
    raccoon_->Play("ducks");
    can.Get<Collider>()->SetEnabled(false);
    object.Get<TrashCanDragScript>()->LetGo();
    co_await can.LocalMoveTo(upright, 0.35s);
    can.SetOrder(standing);
    Node inside = can.Child(0);
    inside.SetParent(object);  // within the can, nothing could come between the two
    inside.SetOrder(insideOfBin);
    cansInPlace_++;
  }

  Sequence FallBack(Node can) {
    can.StopMoving();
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
      if (!isOver) return Run(FlyBack(piece));
      Run(ThrowAway(piece, bin, 0.25s));
      if (std::ranges::count_if(garbage_.Children(), [=](Node other) { return IsThrownInto(bin, other); }) ==
          knownAfter)
        Run(LetOthersFollow(bin));
      return;
    }
  }

  static bool IsThrownInto(Node bin, Node piece) {
    return piece.NameContains(bin.Name()) && !piece.Get<Collider>()->IsEnabled();
  }

  // The player knows by now what goes there.
  Sequence LetOthersFollow(Node bin) {
    constexpr Seconds apart = 0.3s;
    for (Node piece : garbage_.Children()) {
      const bool isHeld = piece == object.Get<GarbageSortingDragScript>()->Held();
      if (isHeld || !piece.NameContains(bin.Name()) || IsThrownInto(bin, piece)) continue;
      co_await apart;
      piece.StopMoving();
      piece.SetOrder(flying);
      Run(ThrowAway(piece, bin, 0.09s));
    }
  }

  static bool IsOver(Node piece, Node bin) {
    const Vec way = piece.Position() - bin.Child("Mouth").Position();
    return Length(way) < 1 || (way.y > 0 && std::abs(way.x) < 0.5f);
  }

  Sequence ThrowAway(Node piece, Node bin, Seconds perUnit) {
    const Vec mouth = bin.Child("Mouth").Position();
    const Seconds flight = Length(mouth - piece.Position()) * perUnit;
    piece.Get<Collider>()->SetEnabled(false);
    if (std::ranges::count(bulky, piece.Name())) piece.ScaleTo(0.8, flight);
    co_await piece.MoveTo(mouth, flight);
    piece.SetOrder(thrownAway);
    PlaySound("throwing", 1, true);
    co_await piece.MoveTo(bin.Child("Depth").Position(), 0.4s);
    piece.Hide();
    raccoon_->Play("cheers");
    sorted_++;
    if (HasAll(bin)) Smile(bin);
  }

  bool HasAll(Node bin) const {
    return std::ranges::none_of(garbage_.Children(),
                                [=](Node piece) { return piece.IsShown() && piece.NameContains(bin.Name()); });
  }

  void Smile(Node bin) {
    PlaySound("match_success", 1, true);
    Node face = Child(bin.Name() + "Face");
    face.Show();
    face.ScaleTo(1, 0.5s, Ease::OutBack).From(0.f);
  }

  Sequence FlyBack(Node piece) {
    co_await piece.MoveTo(origins_[piece.Index()], 0.45s);
    piece.SetOrder(lying);
  }
};
COMPONENT(GarbageSortingController);

}  // namespace
