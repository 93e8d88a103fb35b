// The player tidies a playroom: throws broken toys into the bin, scrubs the rug, and puts the good toys from a box in
// their places.
#include "levels/storage/item_box.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

struct DirtToy : Component {
  Callback<> onEnterBin;

  Sequence EnterBin(Vec bin) {
    object.SetLayer(Layer::Default);
    PlaySound("throwing", 1, true);
    object.MoveTo(bin, 0.5s);
    co_await object.ScaleTo(0, 0.5s);
    object.Hide();
    onEnterBin();
  }
};
COMPONENT(DirtToy);

struct ToyStorage : PutAwayBoard {
  Ref<Picker> litterPicker_ = Child("DirtRoot");
  Ref<BoxCollider> bin_ = Child("Bin");
  Ref<RubbedLayer> dirt_ = Child("Dirt");
  Ref<Tool> cleanObj_ = Child("CleanObj");
  Ref<ItemBox> toyBox_ = Child("ToyBox");
  Ref<Puppet> jack_ = Child("Jack");
  Lasting guide_;
  size_t binned_ = 0;

  Sequence Play() override {
    ScanItems();
    co_await ThrowLitterAway();
    co_await Scrub();
    jack_->Play("wakes");
    co_await UnpackToys();
    co_await AllInPlace();
    co_await FinishAfter(0s);
  }

  Sequence ThrowLitterAway() {
    std::vector<Ref<DirtToy>> litter = object.All<DirtToy>();
    auto next = [&] {
      const auto toy = std::ranges::find_if(litter, [](Node toy) { return toy.Get<Collider>()->IsEnabled(); });
      return toy == litter.end() ? NextMove() : NextMove{*toy, bin_.Position() - toy->Position()};
    };
    guide_ = ShowMove(next());
    Lasting reminder = Remind(next);
    for (Ref<DirtToy> toy : litter) {
      toy.SetParent(object);  // so that it can be drawn in front of the bin
      toy->onEnterBin = {this, [this] { binned_++; }};
    }
    litterPicker_->onTake = {this, &ToyStorage::TakeLitter};
    litterPicker_->onDrop = {this, [this](Node toy) { Run(DropLitter(toy.Get<DirtToy>())); }};
    co_await 0.6s;
    litterPicker_->EnableTouchInput();
    co_await Until([&] { return binned_ == litter.size(); });
    litterPicker_->DismissTouchInput();
    co_await bin_.MoveTo({.x = BeyondLeftEdge(bin_)}, 0.5s);
    bin_.Hide();
  }

  void TakeLitter(Node toy) {
    toy.SetLayer(Layer::Top);
    toy.ScaleTo(1.05, 0.2s);
  }

  Sequence DropLitter(Ref<DirtToy> toy) {
    toy.ScaleTo(1, 0.2s);
    Rect bin = bin_->Bounds();
    if (!litterPicker_->FindWhereLetGo(toy, [&] { return bin.Contains(toy.Position()); })) co_return;
    toy.Get<Collider>()->SetEnabled(false);
    co_await toy.MoveTo(bin.Centre() + Vec(0, bin.height / 2), 0.2s);
    guide_.Stop();
    co_await toy->EnterBin(bin_.Position());
  }

  Sequence Scrub() {
    cleanObj_.Show();
    cleanObj_.SetLayer(Layer::Mid);
    co_await cleanObj_.MoveTo({.x = cleanObj_->rest.x}, 0.5s).From({.x = BeyondRightEdge(cleanObj_)});
    guide_ = ShowFingerGuideView();
    Callback<> hideGuide{this, [this] { guide_.Stop(); }};
    co_await dirt_->RubbedOff(0.05, {.with = cleanObj_, .sound = "roll_paper", .onProgress = hideGuide});
    guide_.Stop();
    co_await cleanObj_.MoveTo({.x = BeyondNearerEdge(cleanObj_)}, 0.5s);
    cleanObj_.Hide();
  }

  Sequence UnpackToys() {
    for (Ref<Item> toy : items_) toy.SetPosition(toyBox_.Position());
    toyBox_->Fill(items_);
    co_await toyBox_->ComeIn(0.5s);
    rightSound_ = "throwing";
    picker_->takesInPassing = picker_->avoidsButtons = false;
    picker_->EnableTouchInput();
  }

  void Touch(Node other, const Finger& finger) override {
    PutAwayBoard::Touch(other, finger);
    if (other == toyBox_) Run(toyBox_->Tap());
  }
};
COMPONENT(ToyStorage);

}  // namespace
