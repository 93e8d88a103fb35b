// A mermaid's picture is cut into hexagons, most of them turned. A tap turns a piece by 60 degrees; all must be
// upright.
#include <numeric>

#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/touch/waiting_taps.h"

namespace {

struct MermaidHexPuzzleController : BaseController {
  static constexpr int sides = 6;
  // The count starts at 0 and leaves out pieces that are upright from the start, so this must
  // equal the number of entries in sixths_ that aren't 0 at first. Turning an upright piece away
  // lowers the count, even below 0, until the piece is upright again.
  static constexpr int piecesToWin = 17;  // the number of pieces that are turned at first
  static constexpr Seconds rotateDuration = 0.3s;

  // A piece finds its entry in sixths_ by its index among these children, so the two lists need
  // the same order and length.
  std::vector<Node> pieces_ = Node(Child("Pieces")).Children();
  std::vector<int> sixths_ = FromScene("sixths");  // rotation of each piece in steps of 60 degrees, counter-clockwise
  Node guidePlace_ = Child("GuidePlace"), whole_ = Child("Whole");
  Ref<Particles> sparkles_ = Child("Sparkles");
  Lasting clickGuide_;
  WaitingTaps<Node> taps_;
  Sequence turning_;
  int nowSuccessNum_ = 0;

  Sequence Play() override {
    for (Node piece : pieces_) piece.SetAngles({.z = AngleOf(piece)});
    clickGuide_ = ShowTapGuide(object, guidePlace_.Position());
    EnableTouchInput();
    Lasting reminder = Remind([this] { return NextTurn(); });
    // Turn() raises the count only after its rotation has ended, so the last piece is seen to come
    // to rest before the whole picture appears.
    co_await Until([this] { return nowSuccessNum_ >= piecesToWin; });
    reminder.Stop();
    PlaySound("jigsaw_place");
    whole_.Show();
    whole_.FadeTo(1, 0.3s).From(0.f);
    sparkles_->Play();
    co_await FinishAfter(0.5s);
  }

  // Points to the first piece that isn't upright. The sum of all steps serves as progress, since
  // each turn changes it: by +1, or by -5 when a piece goes from 5 to 0.
  NextMove NextTurn() const {
    const auto askew = std::ranges::find_if(pieces_, [this](Node piece) { return AngleOf(piece) != 0; });
    if (askew == pieces_.end()) return {};
    return {.node = *askew, .done = float(std::reduce(sixths_.begin(), sixths_.end()))};
  }

  void HandleFingerDown(const Finger& finger) override {
    if (!finger.isAlone) return;
    if (Node piece = First<PolygonCollider>(CollidersAt(finger.position))) taps_.Add(piece);
  }

  void EveryFrame(Seconds) override {
    // Pieces turn one at a time. Taps made during a turn wait in taps_, and after the win none is
    // taken out.
    if (turning_.IsRunning() || nowSuccessNum_ >= piecesToWin) return;
    if (const auto piece = taps_.Next()) turning_ = Turn(*piece);
  }

  Sequence Turn(Node piece) {
    clickGuide_.Stop();
    PlaySound("roll_paper");
    // This reference is used again after the wait below, so sixths_ must not be resized while a
    // piece turns.
    int& sixths = sixths_.at(piece.Index());
    // An upright piece stops counting before it moves, but counts again only at the end of a turn.
    // From 5, the next line gives (5 + 1) % 6 = 0, and the count rises when the rotation is over.
    if (sixths == 0) nowSuccessNum_--;
    sixths = (sixths + 1) % sides;
    piece.SetOrder(1);
    piece.ScaleTo(1.1f, rotateDuration / 2).ThereAndBack();
    co_await piece.RotateTo({.z = AngleOf(piece)}, rotateDuration);
    piece.SetOrder(0);
    if (sixths == 0) nowSuccessNum_++;
  }

  float AngleOf(Node piece) const { return 360.f / sides * float(sixths_.at(piece.Index())); }
};
COMPONENT(MermaidHexPuzzleController);

}  // namespace
