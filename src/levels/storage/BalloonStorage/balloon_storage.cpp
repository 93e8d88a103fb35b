// The player unpacks a toy circus from its trunk and puts it in place. Then a pump rolls in, and the player blows up
// balloons and ties them to the elephant.
#include "levels/storage/item_box.h"
#include "levels/toolkit/carry/balloon_pump.h"
#include "levels/toolkit/guide/guides.h"

namespace {

constexpr float limp = 0.2;                       // initial scale of a balloon
constexpr float growth = 0.081 * 5;               // growth of a balloon's scale for each unit of a pump stroke
constexpr float lowest = -5.12, highest = -2.55;  // limits of the lever's y
constexpr float headroom = 4;  // distance from the centre of a floating balloon to the screen's upper edge

// Attached to balloons that nobody holds, which rise faster and faster
struct Floating : Component {
  float speed_ = 0;

  void EveryFrame(Seconds time) override {
    speed_ += time.count();
    Rect view = MainCamera()->View();
    float ceiling = view.y + view.height - headroom - object.SpriteSize().y / 2;
    object.SetPosition({.y = std::min<float>(object.Position().y + speed_ * time.count(), ceiling)});
  }
};

bool IsBalloon(Node item) { return item.Name().starts_with("Balloon"); }

struct BalloonStorage : PutAwayBoard {
  Ref<ItemBox> box_ = Child("Box");
  Node boxHint_ = Child("Box/Hint"), airPump_ = Child("AirPump");
  Ref<BalloonPump> pump_ = object.Add<BalloonPump>();
  Ref<Puppet> elephant_ = Child("Elephant");
  Vec balloonPos_ = FromScene("balloonPos", Vec());

  std::vector<Ref<Item>> toys_, balloons_;
  std::vector<std::pair<Ref<Item>, float>> turnedPlaces_;
  size_t taps_ = 0;
  bool isFinishPumpBalloon_ = false;
  Sequence reminder_;
  Lasting slideGuide_;

  Sequence Play() override {
    Pack();
    co_await Until([this] { return std::ranges::all_of(toys_, [this](Ref<Item> place) { return IsDone(place); }); });
    co_await airPump_.MoveTo({.x = 0}, 0.5s);
    StartPump();
    co_await PumpAllUp();
    co_await AllInPlace();
    co_await FinishAfter(RealTime{0.1s});
  }

  // ---- The toys

  void Pack() {
    ScanItems();
    for (Ref<Item> item : items_) {
      (IsBalloon(item) ? balloons_ : toys_).push_back(item);
      if (item.Name().ends_with("Rotate")) turnedPlaces_.emplace_back(item, item.LocalAngles().z);
    }
    for (Ref<Item> toy : toys_) toy.SetPosition(toy->initPos);
    for (Ref<Item> balloon : balloons_) balloon.Get<Collider>()->SetEnabled(false), balloon.Hide();
    box_->FillAtRandom(toys_);
    boxHint_.FadeTo(0, 0.6s, Ease::Linear).ThereAndBack(Looping);
    airPump_.SetPosition({.x = MainCamera()->View().x - 2.1f});

    rightSound_ = "win_game";
    picker_->takesInPassing = picker_->avoidsButtons = false;
    picker_->EnableTouchInput();
  }

  void Touch(Node other, const Finger& finger) override {
    PutAwayBoard::Touch(other, finger);
    if (other != box_) return;
    PlaySound("stamp_pick");
    boxHint_.Hide();
    Run(box_->Tap());
    if (++taps_ == toys_.size()) box_.Get<Collider>()->SetEnabled(false);
  }

  // ---- Picking up and dropping. Held objects don't rotate.

  void PickUp(Ref<Item> item) override {
    item.SetLayer(Layer::Top);
    BringToFront(item);
    item.ScaleTo(item->originScale * 1.05, 0.2s);
    if (Ref<Floating> floating = item.Get<Floating>()) floating.Remove();
  }

  void Missed(Ref<Item> item) override {
    if (IsBalloon(item)) item.Add<Floating>();
    else KeepPlacesFree(item);
  }

  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override {
    for (auto [turned, angle] : turnedPlaces_)
      if (turned == place) item.SetLocalAngles({0, 0, angle});
    co_await PutAwayBoard::MoveToTarget(item, place);
    if (!IsBalloon(item)) co_return;
    item.Child("String").Show();
    elephant_->Play("flaps");
  }

  // ---- The pump

  void StartPump() {
    pump_->Init();
    pump_->onPush = {this, [this] { reminder_.Stop(), slideGuide_.Stop(); }};
    pump_->lever->SetMinMaxHeight(lowest, highest);
    pump_->lever->touchUpCallback = {this, [this] {
                                       if (!reminder_.IsRunning()) reminder_ = RemindOfPump();
                                     }};
    ShowPumpGuide();
  }

  Sequence PumpAllUp() {
    lift_ += balloons_[0]->shift.y;  // lifts a balloon by its lower end, where the string is, and not by its middle
    for (Ref<Item> balloon : balloons_) {
      if (balloon != balloons_[0]) co_await 1.5s;
      balloon.SetPosition(balloonPos_);
      balloon.SetLocalAngles({0, 0, 0});
      balloon.SetScale(limp);
      balloon.SetLayer(Layer::Mid);
      balloon.Show();
      co_await pump_->BlowUp(balloon, growth);
      PlaySound("tire_pump");
      balloon.Add<Floating>();
      balloon.Get<Collider>()->SetEnabled(true);
    }
    isFinishPumpBalloon_ = true;
  }

  Sequence RemindOfPump() {
    co_await 3s;
    if (!isFinishPumpBalloon_) ShowPumpGuide();
  }

  void ShowPumpGuide() {
    const Vec handle = GrabArea(pump_->lever).Centre();
    slideGuide_ = ShowDragGuide(object, handle, handle - Vec(0, highest - lowest));
  }

  void DrawDebug() override {
    PutAwayBoard::DrawDebug();
    DrawOutline(Rect::Around(balloonPos_, {2, 2}), "#FFFF00");
  }
};
COMPONENT(BalloonStorage);

}  // namespace
