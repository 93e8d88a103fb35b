// Soap bubbles fill the bathroom. The player pops them with a cat's paw.
#include "engine/body.h"
#include "engine/random.h"
#include "foundation/other_helper.h"
#include "levels/cooking/BubbleClear/paw.h"

namespace {

// Floats about until the paw or the edge of the screen bursts it.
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
    float x = Random::Int(-3, 3), y = Random::Int(-3, 3);
    object.Get<Body>()->AddImpulse({x, y});
    ShowAny(object, bubblePictures_);
    ShowAny(blast_, blastPictures_);
    ShowAny(drops_, dropPictures_);
  }

  void ShowAny(Node node, const std::vector<std::string>& sprites) {
    node.SetSprite("BubbleClear/" + sprites[Random::Int(0, int(sprites.size()))]);
  }

  void EveryFrame(Seconds) override {
    constexpr float top = 9;
    Vec place = object.Position();
    if (std::abs(place.x) > edge_ || std::abs(place.y) > top) Boom();
    object.Get<Body>()->SetGravityScale(WayOutOfReach(place));
  }

  // Returns the gravity that moves a bubble off the screen if it is behind the buttons or the banner, where no finger
  // can reach it. Elsewhere 0.
  static float WayOutOfReach(Vec place) {
    constexpr float gravity = 1.5;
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
    if (other.Name() == "claw" && Random::Float(0, 1) < chance) Boom();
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
    co_await FinishAfter(0s);
  }

  // One of the last bubbles is larger than the others.
  Sequence CreateBubbles(float right) {
    int big = Random::Int(20, 28);
    for (int i = 0; i < count_; i++) {
      Ref<bubbleScript> made = bubbles_.CreateCopy(bubble_).Get<bubbleScript>();
      made.SetPosition({Random::Float(1 - right, right - 1), Random::Float(-8, 8)});
      made.SetScale(i == big ? 1.5 : Random::Float(0.8, 1.1));
      made.Show();
      made->Init(right, {this, &BubbleClearController::CountPop});
      co_await 0.05s;
    }
  }

  void HandleFingerDown(const Finger& finger) override { HandleFingerUpdate(finger); }

  // A bubble that touches the paw bursts only by chance. A bubble under the finger always bursts, when the paw arrives.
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
