// The bolts of a toy sit in the wrong nuts. Tap a bolt to unscrew it, then tap a free nut of its colour to move it
// there; dragging the bolt works, too. One nut takes any bolt, but is locked until the player watches an ad.
#include "foundation/res_manager.h"
#include "game/ads_play_controller.h"
#include "levels/sorting/NutBoltSort/nut_board.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/touch/waiting_taps.h"
#include "services/event_logger.h"
#include "ui/InGameView/in_game_view.h"

namespace {

using namespace NutBoltSort;

constexpr float ItemWidth = 2.16, ItemLength = 2.16, BoltUpOffsetY = 0.578;
constexpr float usualSize = 12;  // camera size for up to four columns
constexpr int none = NutBoard::none;
constexpr float reach = ItemLength / 2;  // a bolt within this distance of a nut counts as lying on it
constexpr Vec aboveFinger{0, 1};         // offset of a dragged bolt from the finger
constexpr int aboveAllNuts = 19;

std::string PathOf(std::string_view picture, std::string_view suffix = {}) {
  return "Main/Sprite/NutBoltSort/" + std::string(picture) + std::string(suffix) + ".png";
}

struct Bolt : Component {
  Node head_ = Child("Head"), body_ = Child("Body");

  void SetSprite(std::string_view suffix) {
    head_.SetSprite(PathOf("Head_", suffix));
    body_.SetSprite(PathOf("Body_", suffix));
  }

  // Draws the bolt's head in front of the nut, and its body behind it.
  void SetSortingOrder(int ofNut) { head_.SetOrder(ofNut + 1), body_.SetOrder(ofNut - 1); }

  void StandIn(Node nut) {
    Halt();
    object.SetParent(nut);
    object.SetLocalPosition({0, 0});
    SetSortingOrder(nut.Child("Ring").Order());
  }

  Tween UpAnim() { return Screw("screw_1", 720, BoltUpOffsetY); }
  Tween DownAnim() { return Screw("screw_2", -720, 0); }

  Sequence MatchAnim(Node nut) {
    Halt();
    SetSortingOrder(aboveAllNuts);
    co_await object.MoveTo(nut.Position() + Vec(0, BoltUpOffsetY), 0.4s);
    object.SetParent(nut);
    co_await DownAnim();
  }

  void FollowFinger(const Finger& finger) {
    Halt();
    SetSortingOrder(aboveAllNuts);
    object.SetPosition(finger.WorldPoint() + aboveFinger);
  }

  Tween Screw(SoundName sound, float degrees, float height) {
    Halt();
    PlaySound(sound);
    SetSortingOrder(object.Parent().Child("Ring").Order());
    head_.LocalRotateTo({.z = degrees}, 0.3s).FullTurn();
    return object.LocalMoveTo({.x = 0, .y = height}, 0.3s);
  }

  void Halt() {
    object.StopTweens(), head_.StopTweens();
    head_.SetLocalAngles({.z = 0});
  }
};
COMPONENT(Bolt);

struct NutBoltSortController : BaseController {
  Node rack_ = Child("Board"), nutTemplate_ = Child("Nut"), boltTemplate_ = Child("Bolt");
  Ref<Particles> clickVFX_ = Child("ClickVFX");
  const int currentLevel_ = FromScene("currentLevel", 1);
  Ref<Puppet> toy_;

  NutBoard board_, atStart_;
  std::vector<Ref<Bolt>> bolts_;
  int lifted_ = none;  // the nut whose bolt is lifted, or none
  int held_ = none;    // the nut whose bolt is being dragged, or none
  Sequence move_;
  struct Touch {
    int nut;                  // the nut on which the finger went down, or none
    std::optional<Vec> drop;  // screen point where the bolt of that nut was dropped; empty for a tap
    bool operator==(const Touch&) const = default;
  };
  WaitingTaps<Touch> waiting_;  // touches that came during a move, and are answered after it
  std::map<int, int> grips_;    // for each finger: the nut whose bolt it went down on, or none
  int useAnyColorNut_ = 0;

  std::vector<int> guidedTaps_;  // the nuts that the guide still asks the player to tap
  Lasting guide_;

  Node Nut(int nut) const { return rack_.Child(nut); }
  Ref<Bolt> BoltIn(int nut) const { return bolts_[board_.nuts[nut].bolt]; }
  Node Lock() const { return Nut(board_.AnyColorNut()).Child("AD"); }

  Sequence Play() override {
    Ref<InGameView> buttons = ViewController::GetView<InGameView>("InGameView");
    buttons->ShowReplayNutBtn(true, false);
    buttons->SetReplayBtnCallback({this, &NutBoltSortController::Reset});
    if (!ReadBoard()) co_return;
    ShowRoom();
    CreateNutsAndBolts();
    SetUp();
    ShowGuide();
    EnableTouchInput();
  }

  // ---- The board

  bool ReadBoard() try {
    auto load = [](const std::string& name) { return ResManager::Load<Picture>(PathOf(name)); };
    const std::string level = "Level" + std::to_string(currentLevel_);
    atStart_ = NutBoard(load(level + "_1"), load(level + "_2"));
    if (currentLevel_ == 1 &&
        !UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), GameController::CurrentLevelId())) {
      atStart_.DealAs(load("Guide"));
      guidedTaps_.assign(std::begin(guidedNuts), std::end(guidedNuts));
    } else {
      atStart_.Deal();
    }
    return true;
  } catch (const std::runtime_error& fault) {
    LogError("Board " + std::to_string(currentLevel_) + " of the nuts and bolts: " + fault.what());
    return false;
  }

  // Places the board on this screen, with the toy behind it, and scales the room to fill the view.
  void ShowRoom() {
    const float size = usualSize + std::max(0, atStart_.width - 4) * ItemWidth;
    MainCamera()->SetSize(size);
    MainCamera()->SetBackground("#FFE7CE");
    const Vec centre = MainCamera()->ToWorld({Screen().width * 0.48f, Screen().height * 0.55f});
    rack_.SetPosition({centre.x, centre.y});

    Node rooms = Child("Rooms"), room = rooms.Child((currentLevel_ - 1) % rooms.ChildCount());
    rooms.SetScale(size / usualSize);
    room.Child("Toy").SetPosition({.x = centre.x});
    room.Show();
    toy_ = room.Get<Puppet>();
  }

  void CreateNutsAndBolts() {
    for (const NutBoard::Nut& place : atStart_.nuts) {
      const std::string suffix(place.kind == none ? anyColor.suffix : atStart_.kinds[place.kind].suffix);
      const int order = atStart_.height - place.row;
      Node nut = rack_.CreateCopy(nutTemplate_);
      nut.SetName("Nut_" + suffix);
      nut.SetLocalPosition({(place.column - (atStart_.width - 1) / 2.f) * ItemWidth,
                            (place.row - (atStart_.height - 1) / 2.f) * ItemLength});
      nut.Child("Ring").SetSprite(PathOf("Nut_", suffix));
      nut.Child("Ring").SetOrder(order);
      nut.Child("Shadow").SetOrder(order - 2);
      nut.Show();
    }
    for (int kind : atStart_.bolts) {
      Node bolt = object.CreateCopy(boltTemplate_);
      bolts_.push_back(bolt.Add<Bolt>());
      bolts_.back()->SetSprite(atStart_.kinds[kind].suffix);
      bolt.Show();
    }
  }

  void SetUp() {
    move_.Stop();
    waiting_.Forget();
    board_ = atStart_;
    lifted_ = none;
    for (int nut = 0; nut < board_.AnyColorNut(); nut++)
      if (board_.nuts[nut].bolt != none) BoltIn(nut)->StandIn(Nut(nut));
    Lock().Show();
  }

  Sequence Reset() {
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::ReplayInGame);
    if (!bolts_.empty()) SetUp();
  }

  void ShowGuide() { guide_ = guidedTaps_.empty() ? Lasting() : ShowTapGuide(Nut(guidedTaps_[0]), {}, 0.7); }

  // ---- Moves

  void HandleFingerDown(const Finger& finger) override {
    IgnoreFinger();  // so that a second finger is reported, too
    const int nut = NutAt(finger.position);
    grips_[finger.index] = nut != none && board_.nuts[nut].bolt != none ? nut : none;
    Answer({nut});
  }

  int NutAt(Vec point) const {
    const std::vector<Ref<Collider>> hits = CollidersAt(point);
    return hits.empty() ? none : hits[0].Index();
  }

  bool IsBusy() const { return move_.IsRunning() || !waiting_.IsEmpty(); }

  void Answer(const Touch& touch) {
    if (IsBusy()) waiting_.AddOnce(touch);
    else Do(touch);
  }

  void Do(const Touch& touch) { touch.drop ? Drop(touch.nut, *touch.drop) : Choose(touch.nut); }

  void EveryFrame(Seconds) override {
    const int before = std::exchange(held_, none);
    for (const Finger& finger : Fingers())
      if (const auto grip = grips_.find(finger.index); finger.isSwiping && grip != grips_.end())
        Carry(grip->second, finger);
    if (before != none && before == lifted_ && held_ == none) BoltIn(before)->UpAnim();
    if (move_.IsRunning()) return;
    if (const std::optional<Touch> touch = waiting_.Next()) Do(*touch);
  }

  // Drags the bolt of the nut `from`. A movement of less than a quarter of a nut's length counts as a tap.
  void Carry(int from, const Finger& finger) {
    if (from == none || board_.nuts[from].bolt == none) return;
    const Vec way = finger.WorldPoint() - MainCamera()->ToWorld(finger.position - finger.swipe);
    const bool isTap = Length(way) < ItemLength / 4, rests = finger.isResting && !finger.isLifted;
    if (!isTap && !rests && lifted_ != from && !IsBusy()) Choose(from);
    if (finger.isLifted && !isTap) Answer({from, finger.position});
    else if (!finger.isLifted && lifted_ == from) BoltIn(held_ = from)->FollowFinger(finger);
  }

  void Drop(int from, Vec screenPoint) {
    if (lifted_ != from && board_.nuts[from].bolt != none) Choose(from);
    if (lifted_ != from) return;
    if (const int nut = NutFor(board_.nuts[from].bolt, screenPoint); nut != none) Choose(nut);
  }

  // Returns a free nut that accepts the bolt and is under the finger or under the dragged bolt. The locked nut must be
  // under both.
  int NutFor(int bolt, Vec screenPoint) const {
    const int below = NutAt(screenPoint);
    const Vec hangsAt = MainCamera()->ToWorld(screenPoint) + aboveFinger;
    for (int nut = 0; nut <= board_.AnyColorNut(); nut++) {
      const bool isBelow = nut == below, isSeenOn = Length(Nut(nut).Position() - hangsAt) < reach;
      const bool isMeant = Nut(nut).Child("AD").IsShown() ? isBelow && isSeenOn : isBelow || isSeenOn;
      if (isMeant && board_.nuts[nut].bolt == none && board_.Accepts(nut, bolt)) return nut;
    }
    return none;
  }

  void Choose(int nut) {
    if (!guidedTaps_.empty()) {
      if (nut != guidedTaps_[0]) return;
      guidedTaps_.erase(guidedTaps_.begin());
      ShowGuide();
    }
    if (nut == board_.AnyColorNut() && Lock().IsShown()) Run(Unlock());
    else if (nut != none) move_ = Tap(nut);
    else if (lifted_ != none) BoltIn(std::exchange(lifted_, none))->DownAnim();
  }

  Sequence Unlock() {
    if (co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::ColorNuts)) Lock().Hide();
  }

  Sequence Tap(int nut) {
    clickVFX_.SetPosition(Nut(nut).Position());
    clickVFX_->Play();
    const int from = std::exchange(lifted_, none);
    const bool isEmpty = board_.nuts[nut].bolt == none;
    if (!isEmpty && nut != from) BoltIn(lifted_ = nut)->UpAnim();
    if (from == none) co_return;
    if (isEmpty && board_.Accepts(nut, board_.nuts[from].bolt)) {
      useAnyColorNut_ += nut == board_.AnyColorNut();
      board_.Move(from, nut);
      co_await BoltIn(nut)->MatchAnim(Nut(nut));
      toy_->Play("cheers");
      if (board_.IsSolved()) Run(Win());
    } else {
      co_await BoltIn(from)->DownAnim();
    }
  }

  Sequence Win() {
    DismissTouchInput();
    waiting_.Forget();
    EventLogger::LogToAll("FinishColorNuts", {{"level", GameController::CurrentLevelIndex()},
                                              {"levelId", GameController::CurrentLevelId()},
                                              {"useColorNuts", useAnyColorNut_}});
    co_await FinishAfter(0s);
  }
};
COMPONENT(NutBoltSortController);

}  // namespace
