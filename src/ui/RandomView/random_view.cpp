// A slot machine that chooses a category. Each card shows one; the card at which the reel stops is played.
#include "engine/random.h"
#include "game/services.h"
#include "game/ui_extension.h"
#include "game/view.h"
#include "services/event_logger.h"
#include "ui/widgets/category_items.h"

namespace {

constexpr float slot = 673;  // distance between two cards, in pixels
constexpr int rollNum = 12, randomSumCount = 40;
constexpr Seconds speedUpTime = 0.7s, rollTime = 1.5s, speedDownTime = 0.8s, matchTime = 0.8s;
constexpr float rollSpeed = rollNum * slot / rollTime.count(), endSpeed = 100;

struct RandomView : View {
  Node veil_ = Child("Veil"), root_ = Child("Root"), strip_ = Child("ItemRoot");
  Ref<Group> reel_ = Child("Reel");
  Ref<Puppet> machine_ = Child("Machine");
  Ref<Button> close_ = Child("Close");
  Ref<RandomItem> centre_ = Child("Card"), up_ = CopyCard(), down_ = CopyCard();
  Seconds openTime_ = FromScene("openTime", 0.4s), closeTime_ = FromScene("closeTime", 0.4s);

  int first_ = 0, handedOut_ = 0;  // index of the first card's category, and how many cards have been set since
  float speed_ = 0, moved_ = 0;    // `moved_`: pixels since the cards last changed places

  Ref<RandomItem> CopyCard() { return strip_.CreateCopy(centre_).Add<RandomItem>(); }

  void Show() override {
    int count = int(GameData::categoryList().size());
    if (count == 0) return Close();
    close_->OnClick({this, &RandomView::OnBtnClose});
    reel_->EnableTouch(false);
    const int fourthFromTheEnd = ((count - 4) % count + count) % count;  // modulo, because there may be fewer than four
    first_ = UserData::HasTapRandomBtn ? Random::Int(0, count) : fourthFromTheEnd;
    HandOut(centre_);
    HandOut(up_);
    PlaceCards();
    Run(Play());
  }

  Sequence Play() {
    veil_.FadeTo(1, 0.2s).From(0.f);
    co_await root_.ScaleTo(1.1f, 0.6f * openTime_, Ease::InQuad).From(0.f);
    co_await root_.ScaleTo(1, 0.4f * openTime_, Ease::InQuad);
    machine_->Play("rolls", Looping);
    co_await Roll();
    machine_->SetSpeed(0);
    BeginLeaving();
    co_await CloseAnim();
    QZCommon::UIExtension::TransitionsBlack({this, &RandomView::StartGame});
  }

  Sequence Roll() {
    auto setSpeed = [this](float speed) { speed_ = speed; };
    co_await Change(this, 0.f, rollSpeed, speedUpTime, setSpeed).Eased(Ease::InQuad);
    co_await rollTime;
    co_await Change(this, rollSpeed, endSpeed, speedDownTime, setSpeed);
    speed_ = 0;
    co_await Change(this, moved_, slot, matchTime, [this](float way) { MoveStripTo(way); }).Eased(Ease::Linear);
  }

  void EveryFrame(Seconds time) override {
    if (speed_ > 0) MoveStripTo(moved_ + speed_ * time.count());
  }

  void MoveStripTo(float way) {
    for (moved_ = way; moved_ >= slot; moved_ -= slot) ChangeCards();
    strip_.SetLocalPosition({.y = -moved_});
  }

  // The lowest card moves to the top and gets the next category.
  void ChangeCards() {
    HandOut(down_);
    down_ = std::exchange(centre_, std::exchange(up_, down_));
    PlaceCards();
  }

  void PlaceCards() {
    up_.SetLocalPosition({.y = slot});
    centre_.SetLocalPosition({.y = 0});
    down_.SetLocalPosition({.y = -slot});
  }

  void HandOut(Ref<RandomItem> card) {
    const auto& all = GameData::categoryList();
    const GameData::GameCategory& category =
        all[size_t(first_ + std::min(handedOut_++, randomSumCount - 1)) % all.size()];
    card->SetIcon(GameData::GetGameCategorySpriteIcon(category.categoryId));
    card->SetCategory(category);
  }

  // ---- Leaving

  // The cards keep rolling while the screen closes. If they stop before it has closed, Play starts the category.
  Sequence OnBtnClose() {
    if (!BeginLeaving()) co_return;
    EventLogger::LogToAll("ClickRandom", {{"which", "close"}});
    co_await CloseAnim();
    Close();
  }

  Sequence CloseAnim() {
    root_.StopTweens();
    veil_.FadeTo(0, closeTime_);
    co_await root_.ScaleTo(root_.Scale() * 1.1f, 0.4f * closeTime_);
    co_await root_.ScaleTo(0, 0.6f * closeTime_);
  }

  void StartGame() {
    const GameData::GameCategory result = centre_->GetRandomCategory();
    Close();
    ViewController::CloseView("HomeView");
    GameController::gameFromWhere = GameController::GameWhere::random;
    GameController::StartGameCategory(result);
    UserData::HasTapRandomBtn = true;
    EventLogger::LogToAll("ClickRandom", {{"which", "enterGame"},
                                          {"levelId", GameController::CurrentLevelId()},
                                          {"gameType", GameController::CurrentCategory().Name}});
  }
};
COMPONENT(RandomView);

}  // namespace
