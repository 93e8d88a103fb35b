// Soap bubbles fill the bathroom. The player pops them with a cat's paw.
#include "engine/body.h"
#include "engine/random.h"
#include "levels/cooking/BubbleClear/claw_drag.h"

// Floats about until the paw gets it, or it leaves the screen.
struct bubbleScript : Component {
  const std::vector<std::string> bubbleSprites = FromScene("bubbleSprites"), blastSprites = FromScene("blastSprites"),
                                 blastSubSprites = FromScene("blastSubSprites");
  Node boomSpriteRenderer = Child("Blast"), subBoomSpriteRenderer = Child("Drops");
  float rightBoxX = 0;
  bool isBoom = false;
  Callback<> boomCallback;

  void Init(float rightX, Callback<> popped) {
    rightBoxX = rightX;
    boomCallback = std::move(popped);
    float x = Random::Whole(-3, 3), y = Random::Whole(-3, 3);
    object.Get<Body>()->AddImpulse({x, y});
    ShowAny(object, bubbleSprites);
    ShowAny(boomSpriteRenderer, blastSprites);
    ShowAny(subBoomSpriteRenderer, blastSubSprites);
  }

  void ShowAny(Node thing, const std::vector<std::string>& sprites) {
    thing.SetSprite("BubbleClear/" + sprites[Random::Whole(0, int(sprites.size()))]);
  }

  void EveryFrame(Seconds) override {
    constexpr float top = 9;
    Vec place = object.Position();
    if (std::abs(place.x) > rightBoxX || std::abs(place.y) > top) Boom();
  }

  void WhenMet(Ref<Collider> other) override { BoomByChance(other, 0.2); }
  void WhileMet(Ref<Collider> other) override { BoomByChance(other, 0.1); }
  void BoomByChance(Node other, float chance) {
    if (other.Name() == "claw" && Random::Real(0, 1) < chance) Boom();
  }

  void Boom() {
    if (!std::exchange(isBoom, true)) Run(Burst());
  }

  Sequence Burst() {
    object.SetColor({1, 1, 1, 0});
    object.Get<CircleCollider>()->SetEnabled(false);
    boomSpriteRenderer.Show();
    co_await boomSpriteRenderer.ScaleTo(1, 0.15s).From(0.01);
    co_await boomSpriteRenderer.FadeTo(0, 0.05s);
    boomCallback();
    object.Hide();
  }
};
COMPONENT(bubbleScript);

struct BubbleClearController : BaseController {
  Node leftBoxObj = Child("LeftWall"), rightBoxObj = Child("RightWall");
  Node bubbleParent = Child("Bubbles"), bubble = Child("Bubble");
  Ref<BubbleClearDragScript> clawPivotObj = Child("Paw");
  const int bubbleCount = FromScene("bubbleCount", 30);
  int boomCount = 0;

  Sequence Play() override {
    float right = MainCamera()->View().width / 2;
    leftBoxObj.SetPosition({-right, 0});
    rightBoxObj.SetPosition({right, 0});
    co_await CreateBubbles(right);

    clawPivotObj->leftOriginPosition = {-right - 2.5f, 0};
    clawPivotObj->rightOriginPosition = {right + 2.5f, 0};
    clawPivotObj->Init();
    co_await Until([this] { return boomCount == bubbleCount; });
    GameController::FinishGame();
  }

  // One of the last is larger than the others.
  Sequence CreateBubbles(float right) {
    int big = Random::Whole(20, 28);
    for (int i = 0; i < bubbleCount; i++) {
      Ref<bubbleScript> made = bubbleParent.CreateCopy(bubble).Get<bubbleScript>();
      made.SetPosition({Random::Real(1 - right, right - 1), Random::Real(-8, 8)});
      made.SetScale(i == big ? 1.5 : Random::Real(0.8, 1.1));
      made.Show();
      made->Init(right, {this, &BubbleClearController::CountPop});
      co_await 0.05s;
    }
  }

  void CountPop() {
    boomCount++;
    PlaySound("bubble_bust");
  }
};
COMPONENT(BubbleClearController);
