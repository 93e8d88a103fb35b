/*
 * Sucks up the pieces of rubbish that the tool comes near, until none is left. SuckUp stores the
 * pieces and waits for isDone_, while Suck runs on each touch and move and starts a Swallow for
 * each piece in reach. Several Swallows can run at once; they share rubbish_, and one that ends
 * with the list empty sets isDone_.
 */
#include "levels/cleaning/suction.h"

#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/props/decoration.h"

Sequence Suction::SuckUp(Node rubbishes, Ref<BezierCurveTest> hose, Node lump) {
  head_ = object.Get<Tool>();
  rubbish_ = rubbishes.Children();
  hose_ = hose;
  lump_ = lump;
  Lasting current = head_->MakeCurrent();
  head_->SetTouchDownAndTouchUpCallback({this, &Suction::Suck}, {this, &Suction::SwitchOff});
  Lasting reminder = Remind([this] {
    if (rubbish_.empty()) return NextMove();
    return NextMove{
        .node = head_, .offset = rubbish_[0].Position() - object.Position(), .done = float(rubbish_.size())};
  });
  Sequence sucking = SuckOnTheWay();
  co_await Until([this] { return isDone_; });
  sucking.Stop();
  SwitchOff();  // stops the sound, although the player may still hold the vacuum cleaner
  head_->SetTouchDownAndTouchUpCallback({}, {});
}

Sequence Suction::SuckOnTheWay() {
  for (;;) {
    co_await head_->Moved();
    Suck();
    if (sound_ != "none") PlaySound(sound_);
  }
}

void Suction::Suck() {
  for (Node piece : std::vector(rubbish_)) {  // a copy, because Swallow removes pieces from the list
    float distance = Length(piece.Position() - object.Position());
    if (distance >= suckedWithin_ && distance <= tremblesWithin_) piece.Add<ShakeScript>()->StartShake();
    else piece.Add<ShakeScript>()->StopShake();
    if (distance < suckedWithin_) Run(Swallow(piece));
  }
}

void Suction::SwitchOff() {
  if (sound_ != "none") SoundMgr::StopSoundPlayer();
  for (Node piece : rubbish_) piece.Add<ShakeScript>()->StopShake();
}

Sequence Suction::Swallow(Node piece) {
  // Leaves the list before the first wait, so that the next Suck can't start a second Swallow for
  // this piece.
  std::erase(rubbish_, piece);
  piece.SetParent(object);
  piece.ScaleTo(0.5, 0.3s);
  co_await piece.LocalMoveTo({0, 0}, 0.3s);
  piece.Hide();

  Node lump = lump_.Parent().CreateCopy(lump_);
  lump.Show();
  // Shows the lump at points 1, 5, 9 and so on, one per frame; without a hose the loop is skipped.
  for (size_t point = 1; hose_ && point < hose_->CurvePointList.size(); point += 4) {
    lump.SetPosition(hose_->CurvePointList[point]);
    co_await NextFrame;
  }
  co_await lumpStays_;
  lump.Destroy();
  if (rubbish_.empty()) isDone_ = true;
}
COMPONENT(Suction);
