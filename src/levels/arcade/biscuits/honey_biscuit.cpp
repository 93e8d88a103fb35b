// A figure is pressed into a honey biscuit. The player pricks dots along its groove with a needle, and the rim breaks
// off piece by piece. Too many dots in a row that miss the groove break the whole biscuit.
//
// The groove is the outline of "Figure". The first of the "Pieces" lies between the first two "Cuts", and so on.
#include "engine/geometry.h"
#include "engine/messages.h"
#include "game/game_config.h"
#include "levels/arcade/biscuits/groove.h"
#include "levels/toolkit/guide/guides.h"
#include "services/vibration.h"

namespace {

using namespace biscuits;

constexpr float reach = 0.6;  // a dot this far from the groove still counts as on it
constexpr float rim = 4.85;   // radius of the biscuit; the needle stops there
constexpr float plate = 5.45;
constexpr Color yellow(1, 0.92156863, 0.015686275), red(1, 0, 0);

struct SquidPiece : Component {
  float successDis_ = FromScene("successDis", 0.5);
  Points stretch;
  std::optional<Tracing> tracing;
  bool isLoose = false;
  Lasting dots_;

  void Init(Points along) {
    stretch = std::move(along);
    tracing.emplace(stretch, reach, successDis_);
    dots_ = Listen<Vec>("Draw_Point", {this, [this](Vec dot) {
                                         if (tracing->CheckSuccess(dot)) Run(Drop());
                                       }});
  }

  Sequence Drop() {
    isLoose = true;
    dots_.Stop();
    PlaySound("squid_click");
    co_await object.ScaleTo(0, 1s);
    object.Hide();
    Send("Item_Success");
  }
};
COMPONENT(SquidPiece);

struct SquidGame : BaseController {
  int warningNum_ = FromScene("warningNum", 5), redNum_ = FromScene("redNum", 3);
  int needSuccessNum_ = FromScene("needSuccessNum", 9);
  float drawDis_ = FromScene("drawDis", 0.5);
  Ref<PolygonCollider> figure_ = Child("Figure"), grip_ = Child("Needle");
  Node cuts_ = Child("Cuts"), icing_ = Child("Icing"), needle_ = Child("Needle"), drawPoint_ = Child("DrawPoint");
  Node dotLine_ = Child("dot"), pointRoot_ = Child("PointRoot"), dotPrefab_ = Child("Prick");
  Node cracks_ = Child("Cracks");
  Ref<Particles> crumbs_ = Child("Crumbs");
  std::vector<Ref<SquidPiece>> pieceList_ = object.All<SquidPiece>();

  std::optional<Zone> trueArea_;
  std::optional<Vec> lastDrawPoint_;
  Vec lastTouchPos_, beyond_;  // beyond_ is how far the finger has moved on while the needle's tip waits at the rim
  int curSuccessNum_ = 0, wrongNum_ = 0;
  // Whether a hand shows the way from the start, as in the first of these levels.
  const bool isGuided_ = GameController::CurrentLevelId() == GameConfig::Name::SQUID_GUIDE_LEVEL;
  Lasting guide_;
  Lasting drops_ = Listen("Item_Success", {this, [this] { curSuccessNum_++; }});
  Lasting banner_;

  Sequence Play() override {
    banner_ = Global::FollowBanner({this, &SquidGame::AdjustForBanner});
    LayOutGroove();
    if (isGuided_) guide_ = ShowDragGuide(object, drawPoint_.Position(), {2.47, 1.03}, 1s);
    EnableTouchInput();
    Run(DecorateOnceFree());
    Sequence showing = ShowWhoWaits();
    co_await Until([this] { return IsBroken() || curSuccessNum_ >= needSuccessNum_; });
    showing.Stop();
    DismissTouchInput();
    pointRoot_.Hide();
    dotLine_.Hide();
    co_await (IsBroken() ? Fail() : FinishAfter(0s));
  }

  // If nobody has touched the screen for a while, a hand traces the next piece.
  Sequence ShowWhoWaits() {
    if (isGuided_) co_await Until(IsAnybodyPlaying);
    for (;;) {
      co_await Until(WatchForQuiet(5s));
      const auto next = std::ranges::find_if(pieceList_, [](Ref<SquidPiece> piece) { return !piece->isLoose; });
      if (next == pieceList_.end()) co_return;
      const Lasting hand = ShowStrokeGuide(object, (*next)->stretch, 1.6s);
      co_await Until(IsAnybodyPlaying);
    }
  }

  void LayOutGroove() {
    const Points groove = EvenlyAround(figure_->WorldShape().corners, 0.1);
    trueArea_.emplace(groove, reach);
    auto cut = [this](int i) { return cuts_.Child(i % cuts_.ChildCount()).Position(); };
    for (int i = 0; i < std::ssize(pieceList_); i++) pieceList_[i]->Init(Stretch(groove, cut(i), cut(i + 1)));
    FollowTip();
  }

  void HandleFingerDown(const Finger& finger) override {
    lastTouchPos_ = finger.WorldPoint();
    beyond_ = {};
    if (!finger.isAlone) return;
    if (Length(lastTouchPos_) <= plate && !grip_->Contains(lastTouchPos_)) {
      for (Ref<SquidPiece> piece : pieceList_) piece->tracing->Lift();
      MoveTip(lastTouchPos_);
    }
    FollowTip();
    Prick();
  }

  // A finger on the needle's grip, or beside the plate, moves the needle from where it is, so the finger needn't cover
  // the tip.
  void HandleFingerUpdate(const Finger& finger) override {
    const Vec way = finger.WorldPoint() - std::exchange(lastTouchPos_, finger.WorldPoint());
    if (!finger.isAlone || finger.isOverUI) return;
    guide_.Stop();
    if (finger.delta == Vec()) return;
    Vibration::VibratePeekLoop();
    MoveTip(drawPoint_.Position() + beyond_ + way);
    FollowTip();
    Prick();
  }

  void MoveTip(Vec wanted) {
    const Vec to = Unit(wanted) * std::min(Length(wanted), rim);
    beyond_ = wanted - to;
    needle_.SetPosition(needle_.Position() + to - drawPoint_.Position());
  }

  void FollowTip() {
    if (trueArea_->Follow(drawPoint_.Position()) == Zone::Crossing::Enter) wrongNum_ = 0;
    for (Ref<SquidPiece> piece : pieceList_) piece->tracing->Follow(drawPoint_.Position());
  }

  void Prick() {
    const Vec tip = drawPoint_.Position();
    if (!lastDrawPoint_ || Length(tip - *lastDrawPoint_) >= drawDis_) DrawPoint(tip);
  }

  void DrawPoint(Vec position) {
    Node dot = pointRoot_.CreateCopy(dotPrefab_);
    dot.SetPosition(position);
    dot.Show();
    if (!trueArea_->HasTip()) dot.SetColor(++wrongNum_ <= warningNum_ ? yellow : red);
    crumbs_->Play();
    lastDrawPoint_ = position;
    Send("Draw_Point", position);
  }

  // Once all pieces are loose, disables touch input, so that no slip can still break the figure, and shows the icing.
  Sequence DecorateOnceFree() {
    co_await Until(
        [this] { return std::ranges::all_of(pieceList_, [](Ref<SquidPiece> piece) { return piece->isLoose; }); });
    DismissTouchInput();
    for (Node tool : {needle_, pointRoot_, dotLine_}) tool.FadeTo(0, 0.3s);
    icing_.Show();
    icing_.FadeTo(1, 0.3s).From(0.f);
  }

  bool IsBroken() const { return wrongNum_ > warningNum_ + redNum_; }

  Sequence Fail() {
    GameController::GameWillFinishGame();
    cracks_.Show();  // otherwise the figure would seem to have come free
    for (Node piece : pieceList_) {
      piece.MoveTo(piece.Position() + Unit(piece.Position()), 0.5s);
      piece.FadeTo(0, 0.5s);
    }
    co_await 0.5s;
    ViewController::CloseView("InGameView");
    ViewController::ShowView("GameFailedView", true);
  }

  void AdjustForBanner(bool isShown) { MainCamera().SetPosition({.y = isShown ? -1.26f : 0}); }
};
COMPONENT(SquidGame);

}  // namespace
