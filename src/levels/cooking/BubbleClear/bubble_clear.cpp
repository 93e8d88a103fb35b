// Soap bubbles fill the bathroom. The player pops them with a cat's paw.
#include "engine/body.h"
#include "engine/random.h"
#include "foundation/other_helper.h"
#include "levels/cooking/BubbleClear/paw.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

// Floats about until the paw gets it, or it leaves the screen.
struct bubbleScript : Component {
  const std::vector<std::string> bubblePictures_ = FromScene("bubbleSprites"),
                                 blastPictures_ = FromScene("blastSprites"),
                                 dropPictures_ = FromScene("blastSubSprites");
  Node blast_ = Child("Blast"), drops_ = Child("Drops");
  float edge_ = 0;
  bool hasBurst_ = false;
  Callback<> popped_;

  void Init(float edge, Callback<> popped) {
    edge_ = edge;
    popped_ = std::move(popped);
    float x = Random::Whole(-3, 3), y = Random::Whole(-3, 3);
    object.Get<Body>()->AddImpulse({x, y});
    ShowAny(object, bubblePictures_);
    ShowAny(blast_, blastPictures_);
    ShowAny(drops_, dropPictures_);
  }

  void ShowAny(Node thing, const std::vector<std::string>& sprites) {
    thing.SetSprite("BubbleClear/" + sprites[Random::Whole(0, int(sprites.size()))]);
  }

  void EveryFrame(Seconds) override {
    constexpr float top = 9;
    Vec place = object.Position();
    if (std::abs(place.x) > edge_ || std::abs(place.y) > top) Boom();
    object.Get<Body>()->SetGravityScale(WayOutOfReach(place));
  }

  // Behind the buttons and the banner no finger gets it, so it floats on out of the picture.
  static float WayOutOfReach(Vec place) {
    constexpr float gravity = 0.2;
    const Vec point = MainCamera()->ToScreen(place);
    const float way = QZCommon::OtherHelper::CheckoutScreenPosInUI(point, Global::BannerHeight()).y - point.y;
    return way == 0 ? 0 : std::copysign(gravity, way);
  }

  bool IsUnder(Vec fingertip) const {
    constexpr float size = 0.25;
    return Length(object.Position() - fingertip) < object.Get<CircleCollider>()->Bounds().width / 2 + size;
  }

  void WhenMet(Ref<Collider> other) override { BoomByChance(other, 0.2); }
  void WhileMet(Ref<Collider> other) override { BoomByChance(other, 0.1); }
  void BoomByChance(Node other, float chance) {
    if (other.Name() == "claw" && Random::Real(0, 1) < chance) Boom();
  }

  void Boom() {
    if (!std::exchange(hasBurst_, true)) Run(Burst());
  }

  Sequence Burst() {
    object.SetColor({1, 1, 1, 0});
    object.Get<CircleCollider>()->SetEnabled(false);
    blast_.Show();
    co_await blast_.ScaleTo(1, 0.15s).From(0.01);
    co_await blast_.FadeTo(0, 0.05s);
    popped_();
    object.Hide();
  }
};
COMPONENT(bubbleScript);

struct BubbleClearController : BaseController {
  Node bubbles_ = Child("Bubbles"), bubble_ = Child("Bubble");
  Ref<BubbleClearDragScript> paw_ = Child("Paw");
  Ref<Puppet> elephant_ = Child("Elephant"), duck_ = Child("Duck");
  Node duckling_ = Child("Duckling");
  std::vector<Node> gifts_ = Child("Gifts").Children();
  const int count_ = FromScene("bubbleCount", 30);
  int popped_ = 0;

  Sequence Play() override {
    float right = MainCamera()->View().width / 2;
    co_await CreateBubbles(right);

    paw_->leftOriginPosition = {-right - 2.5f, 0};
    paw_->rightOriginPosition = {right + 2.5f, 0};
    paw_->Init();
    EnableTouchInput();
    co_await Until([this] { return popped_ == count_; });
    DismissTouchInput();
    paw_->ToolMoveOutAnimation();
    co_await FinishAfter(BlowOneMore());
  }

  // A duckling is in it. It bursts at a tap, or in time.
  Sequence BlowOneMore() {
    constexpr Vec trunk{-0.3, -2.3}, overTheTub{0, 1.5};
    elephant_->Play("blows");
    Ref<bubbleScript> last = bubbles_.CreateCopy(bubble_).Get<bubbleScript>();
    last.Get<Body>()->SetType(BodyType::Kinematic);
    last.Show();
    last->Init(MainCamera()->View().width / 2, {this, &BubbleClearController::CountPop});
    last.ScaleTo(4, 1.2s).From(0.1f);
    last.MoveTo(overTheTub, 1.8s).From(trunk);
    const Vec cap = duckling_.Position();
    duckling_.Show();
    duckling_.ScaleTo(1, 1.2s).From(0.1f);
    duckling_.MoveTo(overTheTub, 1.8s).From(trunk);
    co_await 0.6s;
    co_await Until(TappedOrAfter(2s));
    last->Boom();
    duckling_.StopMoving();
    co_await LandOn(cap);
  }

  Sequence LandOn(Vec cap) {
    duckling_.ScaleTo(1, 0.5s);
    co_await duckling_.MoveTo(cap, 0.5s, Ease::InQuad);
    PlaySound("boing");
    elephant_->Play("is landed on");
    duck_->Play("hops");
    co_await duckling_.MoveTo({.y = cap.y - 0.12f}, 0.12s).ThereAndBack();
    co_await duckling_.MoveTo({.y = cap.y + 0.5f}, 0.2s, Ease::OutQuad).ThereAndBack();
    co_await 0.8s;
  }

  // It drifts about in its bubble, and plops into the tub when that bursts.
  Sequence Carry(Node gift, Ref<bubbleScript> bubble) {
    constexpr float above = 2;
    const Vec home = gift.Position();
    gift.SetLayer(Layer::Mid);  // before the tub, too
    gift.Show();
    while (!bubble->hasBurst_) {
      gift.SetPosition(bubble.Position());
      co_await NextFrame;
    }
    co_await gift.MoveTo({home.x, std::max(gift.Position().y, home.y + above)}, 0.35s, Ease::OutQuad);
    gift.SetLayer(Layer::Default);
    co_await gift.MoveTo(home, 0.4s, Ease::InQuad);
    PlaySound("jump_water");
    co_await gift.MoveTo({.y = home.y - 0.3f}, 0.2s).ThereAndBack();
  }

  // One of the last is larger than the others, and so are those with something in them.
  Sequence CreateBubbles(float right) {
    constexpr int apart = 6;
    int big = Random::Whole(20, 28);
    for (int i = 0; i < count_; i++) {
      Ref<bubbleScript> made = bubbles_.CreateCopy(bubble_).Get<bubbleScript>();
      made.SetPosition({Random::Real(1 - right, right - 1), Random::Real(-8, 8)});
      const bool hasGift = i % apart == 0 && i / apart < int(gifts_.size());
      made.SetScale(i == big || hasGift ? 1.5 : Random::Real(0.8, 1.1));
      made.Show();
      made->Init(right, {this, &BubbleClearController::CountPop});
      if (hasGift) Run(Carry(gifts_[i / apart], made));
      co_await 0.05s;
    }
  }

  void HandleFingerDown(const Finger& finger) override { HandleFingerUpdate(finger); }

  // What the paw only brushes may slip away. What the finger is on bursts as soon as the paw is there.
  void HandleFingerUpdate(const Finger& finger) override {
    for (Ref<bubbleScript> bubble : bubbles_.All<bubbleScript>())
      if (bubble->IsUnder(finger.WorldPoint())) After(0.1s, [bubble] { bubble->Boom(); });
  }

  void CountPop() {
    popped_++;
    PlaySound("bubble_bust");
  }
};
COMPONENT(BubbleClearController);

}  // namespace
