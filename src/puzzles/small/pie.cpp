// Something lies in pieces, such as a waffle, a map or a wooden lion. The player drags each piece to its place.
#include "engine/body.h"
#include "engine/random.h"
#include "levels/toolkit/carry/own_places.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/props/side_walls.h"

namespace {

enum class E_PuzzleType { Wood, Pie, Shield, Lollipop, SketchPuzzle, Crab, TreasureMap, RoomPuzzle };

struct Variant {
  SoundName matchSound = "put_right";
  bool rustles = true;           // plays a sound when a piece is dropped beside its place
  bool isPhysical = false;       // pieces fall, and collide with each other
  bool showsFirstChild = false;  // shows the first child of a piece only while the piece is held
  bool isHard = false;           // a piece must be dropped twice as near to its place
  bool isJumbled = false;        // pieces start at random angles
  bool takesInPassing = false;
  float height = 1.5;     // how far a held piece is lifted
  float placedScale = 1;  // scale of a piece in its place, relative to a loose piece
  Seconds rotateDuration = 0.2s;
};

Variant VariantOf(E_PuzzleType type) {
  using enum E_PuzzleType;
  switch (type) {
    case Wood: return {.matchSound = "wood_match", .rustles = false, .isPhysical = true, .rotateDuration = 0.1s};
    case Pie: return {.matchSound = "cookie_right", .showsFirstChild = true};
    case Shield: return {.matchSound = "glass_right", .rustles = false, .isPhysical = true, .showsFirstChild = true};
    case Lollipop: return {.matchSound = "cookie_right"};
    case Crab: return {.takesInPassing = true, .height = 2.5};
    case TreasureMap: return {.matchSound = "jigsaw_place", .isHard = true};
    case RoomPuzzle: return {.rustles = false, .isJumbled = true, .placedScale = 0.83};
    case SketchPuzzle: break;
  }
  return {};
}

// Marks where a piece belongs. It is named like the piece, plus "_MatchPos".
struct MatchPosItem : Component {};
COMPONENT(MatchPosItem);

// A piece. The drawing shows it in its place, and the scene sets its start position.
class PieItem : public Component {
 public:
  std::function<bool()> isHeard;  // called when the piece lands; returns whether to play a sound

  std::string MatchPosName() const { return object.Name() + "_MatchPos"; }

  void Scatter(const Variant& variant) {
    variant_ = variant;
    collider_ = object.Add<PolygonCollider>();
    object.Parent().Parent().Create(MatchPosName()).Add<MatchPosItem>().SetPosition(object.Position());
    object.SetPosition(lies_);
    object.SetScale(1 / variant_.placedScale);
    if (variant_.isJumbled) object.LocalRotateTo({.z = rotateZ_ = Random::Float(-45, 45)}, 0.5s);
    else object.SetLocalAngles({.z = rotateZ_});
    if (variant_.isPhysical) {
      // Not the floor's layer, because a dragged piece passes through objects of its own layer.
      object.SetObjectLayer("Mirror");
      body_ = object.Add<Body>();
    }
    SetHeld(false);
  }

  // From now on, a piece that hasn't been touched yet can only fall straight down. So it doesn't roll away from the
  // finger.
  void Settle() {
    hasSettled_ = true;
    if (body_) HoldUpright();
  }

  void Held() {
    object.SetLayer(Layer::Top);
    object.LocalRotateTo({.z = 0}, variant_.rotateDuration);
    if (!heldSprite_.empty()) object.SetSprite(heldSprite_);
    SetHeld(true);
  }

  // Called when the piece was dropped beside its place
  void Release() {
    object.LocalRotateTo({.z = rotateZ_}, variant_.rotateDuration);
    if (!heldSprite_.empty()) object.SetSprite(initSprite_);
    SetHeld(false);
  }

  bool Fits(Vec place) const {
    const Rect size = object.Bounds();  // the longer side counts, so that a slim piece is as easy to place as others
    return Length(object.Position() - place) < std::max(size.width, size.height) / (variant_.isHard ? 4 : 2);
  }

  bool IsPlaced() const { return !object.Get<PolygonCollider>(); }
  Vec FirstPlace() const { return lies_; }
  OwnPlace Place() const { return {object, place_, IsPlaced()}; }

  Sequence Organize(Vec place) {
    SetHeld(false);
    collider_.Remove();
    if (body_) std::exchange(body_, nullptr).Remove();
    object.ScaleTo(1, 0.2s);
    co_await object.MoveTo(place, 0.3s);
    object.SetLayer(Layer::Default);
  }

 private:
  static constexpr int maxSortingOrder = 20;
  static constexpr float gravityScale = 3, fastestShove = 8;

  void SetHeld(bool isHeld) {
    isHeld_ = isHeld;
    wasHeld_ |= isHeld;
    object.SetOrder(isHeld ? maxSortingOrder : initSortingOrder_);
    if (variant_.showsFirstChild) object.Child(0).Show(isHeld);
    if (!body_) return;
    body_->SetGravityScale(isHeld ? 0 : gravityScale);
    HoldUpright();
    if (isHeld) body_->SetVelocity(Vec());
  }

  // Restricts how the body moves. A held piece can't rotate, and a dropped one moves freely. Before its first touch, a
  // piece can rotate only if it is of wood; after Settle, it can only fall straight down.
  void HoldUpright() {
    body_->Freeze({.x = hasSettled_ && !wasHeld_, .turn = isHeld_ || (!wasHeld_ && (hasSettled_ || !isWood_))});
  }

  // Limits the speed of pieces that a dropped one pushes aside, so that they don't shoot across the room.
  void EveryPhysicsStep(Seconds) override {
    if (!body_ || isHeld_) return;
    Vec velocity = body_->Velocity();
    if (velocity.y > fastestShove || std::abs(velocity.x) > fastestShove)
      body_->SetVelocity({std::clamp(velocity.x, -fastestShove, fastestShove), std::min(velocity.y, fastestShove)});
  }

  void WhenMet(Ref<Collider> other) override {
    if (isWood_ && !isHeld_ && other.Tag() == "Ground" && isHeard()) PlaySound("wood_move");
  }

  Rect place_ = object.Bounds();
  Vec lies_ = FromScene("lies", object.Position());
  float rotateZ_ = FromScene("tilt", 0);
  bool isWood_ = FromScene("isWood", false);
  std::string heldSprite_ = FromScene("heldSprite", std::string()),
              initSprite_ = FromScene("initSprite", std::string());
  int initSortingOrder_ = object.Order();
  Variant variant_;
  Ref<PolygonCollider> collider_;
  Ref<Body> body_;
  bool isHeld_ = false, wasHeld_ = false, hasSettled_ = false;
};
COMPONENT(PieItem);

struct PieManager : BaseController {
  static constexpr Seconds tumbling = 2s;
  static constexpr float bodySpeed = 100;  // enough for a piece to rise to the finger within one physics step

  Variant variant_ = VariantOf(FromScene("puzzleType", E_PuzzleType::Wood));
  Node bow_ = Named(FromScene("bow", std::string()));
  Node shield_ = Named(FromScene("shield", std::string()));
  Node shieldLight_ = Named(FromScene("shieldLight", std::string()));
  Ref<Picker> picker_ = Child("Pieces");
  std::vector<Ref<PieItem>> pieces_ = object.All<PieItem>();
  std::map<std::string, Vec> matchPosDic_;
  int fallenCount_ = 0;
  Sequence settling_;  // moves the piece that was placed last into its place

  Node Named(const std::string& name) const { return name.empty() ? Node() : object.Child(name); }
  int AllCount() const { return int(matchPosDic_.size()); }
  void AddMatchPos(const std::string& name, Vec place) { matchPosDic_.emplace(name, place); }
  Vec GetMatchPosition(const std::string& name) const { return matchPosDic_.at(name); }

  Sequence Play() override {
    ScatterPieces();
    if (variant_.isPhysical) PutUpWalls();
    else object.Add<MistakeHint>()->whatIsWrong = [this] { return AlmostInPlace(Places()); };
    OpenTouchInput();
    Awaitable settling = After(tumbling, [this] { SettlePieces(); });
    co_await PutTogether();
    picker_->DismissTouchInput();

    if (bow_) {
      bow_.Show();
      co_await FinishAfter(bow_.ScaleTo(1, 1s).From(0.f));
    } else {
      co_await settling_;
      co_await (shield_ ? FinishAfter(ShowShield()) : FinishAfter(RealTime{0.2s}));
    }
  }

  void ScatterPieces() {
    for (Ref<PieItem> piece : pieces_) {
      piece->Scatter(variant_);
      piece->isHeard = [this] { return CountLanding(); };
    }
    for (Node place : object.All<MatchPosItem>()) AddMatchPos(place.Name(), place.Position());
  }

  void SettlePieces() {
    for (Ref<PieItem> piece : pieces_) piece->Settle();
  }

  // Keeps rolling pieces on the screen.
  void PutUpWalls() {
    for (const char* name : {"LeftWall", "RightWall"}) object.Create(name).Add<BoxCollider>()->SetSize({10, 100});
    object.Add<SideColliderAdapter>();
  }

  // Counts the landings, and returns whether this one makes a sound. While the pieces fall at the start, only the first
  // landing does; later, each dropped piece does.
  bool CountLanding() {
    bool isHeard = fallenCount_ == 0 || fallenCount_ == AllCount();
    fallenCount_ = std::min(fallenCount_ + 1, AllCount());
    return isHeard;
  }

  void OpenTouchInput() {
    picker_->lift = Picker::Lift::Raised;
    picker_->height = variant_.height;
    picker_->takesInPassing = variant_.takesInPassing;
    picker_->bodySpeed = bodySpeed;
    picker_->ignoresOwnLayer = true;
    picker_->stopsMoves = true;
    picker_->ignores = {"Ground", "Wall"};
    picker_->onTake = {this, &PieManager::Take};
    picker_->EnableTouchInput();
  }

  Sequence PutTogether() {
    for (int placed = 0; placed < AllCount();) {
      const Node dropped = co_await picker_->Dropped();
      const Ref<PieItem> piece = dropped.Get<PieItem>();
      const Vec place = GetMatchPosition(piece->MatchPosName());
      if (picker_->FindWhereLetGo(piece, [=] { return piece->Fits(place); })) {
        PlaySound(variant_.matchSound, 1, true);
        settling_ = piece->Organize(place);
        placed++;
      } else {
        if (variant_.rustles) PlaySound("roll_paper");
        piece->Release();
        if (!variant_.isPhysical) SendBackIfInTheWay(piece, Places(), picker_->TakenFrom(), piece->FirstPlace());
      }
    }
  }

  OwnPlaces Places() const {
    OwnPlaces places;
    for (Ref<PieItem> piece : pieces_) places.push_back(piece->Place());
    return places;
  }

  void Take(Node piece) {
    SettlePieces();
    fallenCount_ = AllCount();  // also counts pieces that came to rest on others, and never hit the ground
    piece.Get<PieItem>()->Held();
  }

  Sequence ShowShield() {
    co_await shield_.ScaleTo(1.4, 1s);
    PlaySound("catch_complete");
    shieldLight_.Show();
    co_await shieldLight_.LocalMoveTo(shieldLight_.LocalPosition() * -1, 1s);
    co_await shield_.ScaleTo(1, 1s);
  }
};
COMPONENT(PieManager);

}  // namespace
