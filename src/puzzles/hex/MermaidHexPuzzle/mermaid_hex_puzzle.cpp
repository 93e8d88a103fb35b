// A mermaid's picture is cut into hexagons, most of them turned away. Each tap turns one on, and a
// drag turns it the way the finger goes, until all stand upright.
#include "levels/toolkit/guide/guides.h"
#include "puzzles/dragged_turn.h"
#include "puzzles/turned_piece.h"

namespace {

struct MermaidHexPuzzleController : BaseController {
  static constexpr float step = 60;
  static constexpr Seconds rotateDuration = 0.3s;

  std::vector<Node> pieces_ = Node(Child("Pieces")).Children();
  std::vector<int> sixths_ = FromScene("sixths");  // by which each is turned, counter-clockwise
  Node guidePlace_ = Child("GuidePlace"), whole_ = Child("Whole");
  Ref<Particles> sparkles_ = Child("Sparkles");
  Lasting clickGuide_;
  DraggedTurn drag_;

  Sequence Play() override {
    for (Node piece : pieces_) {
      piece.SetLocalAngles({.z = step * float(sixths_.at(piece.Index()))});
      piece.Add<TurnedPiece>();
    }
    clickGuide_ = ShowTapGuide(object, guidePlace_.Position());
    EnableTouchInput();
    co_await Until([this] { return TurnedPiece::AreUpright(pieces_); });
    DismissTouchInput();
    PlaySound("jigsaw_place");
    whole_.Show();
    whole_.FadeTo(1, 0.3s).From(0.f);
    sparkles_->Play();
    co_await FinishAfter(0.5s);
  }

  void HandleFingerDown(const Finger& finger) override {
    drag_ = {};
    if (!finger.isAlone) return;
    Node piece = First<PolygonCollider>(Pick(finger.position));
    if (!piece) return;
    drag_ = {piece, finger, false};
    Run(Turn(piece, step));
  }

  void HandleFingerUpdate(const Finger& finger) override {
    if (Node piece = drag_.AgainstTurn(finger)) Run(Turn(piece, -2 * step));
  }
  void HandleFingerUp(const Finger& finger) override { HandleFingerUpdate(finger); }

  Sequence Turn(Node piece, float degrees) {
    clickGuide_.Stop();
    PlaySound("roll_paper");
    piece.SetOrder(1);
    const Tween turn = piece.Get<TurnedPiece>()->TurnOn(degrees, rotateDuration);
    piece.ScaleTo(1.1f, rotateDuration / 2);
    co_await turn;
    piece.SetOrder(0);
    piece.ScaleTo(1, rotateDuration / 2);
  }
};
COMPONENT(MermaidHexPuzzleController);

}  // namespace
