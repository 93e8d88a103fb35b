// Sells a pet item for coins, for a rewarded ad, or for free during the tutorial. The item then drops onto its shelf.
#include "engine/geometry.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "pets/ConfirmPurchaseView/purchase_guide_widget.h"
#include "pets/PetHatchGuideView/pet_hatch_guide_view.h"
#include "pets/PetsView/pet_cells.h"
#include "pets/pet_ads.h"
#include "services/event_logger.h"

namespace {

// The buy and free buttons go through HandOver, while the ad button waits for a callback from
// PetAds. All three end in ShowDropAnim, which reports the purchase, flies the icon to the shelf
// and closes the popup. BeginLeaving is the gate for every tap that pays or closes: when it
// returns false, the popup is already on its way out and the tap does nothing.
struct ConfirmPurchaseView : PopUpView {
  Node body_ = Child("Body"), veil_ = Child("Veil"), icon_ = Child("Goods");
  Ref<Text> price_ = Child("Price"), gain_ = Child("Gain"), count_ = Child("AdText");
  Ref<Button> buy_ = Child("Buy"), free_ = Child("Free"), ad_ = Child("Ad"), close_ = Child("Close");

  GameData::PetResourceItem item_;
  ItemType type_{};
  bool isFromBubble_ = false;
  Ref<FeedItem> cell_;

  // Arguments: the item, its type, whether a bubble opened this popup, unused, the item's cell on the shelf
  void Init(const ViewArguments& data) override {
    item_ = data.Get<GameData::PetResourceItem>(0);
    type_ = data.Get<ItemType>(1);
    isFromBubble_ = data.Get<bool>(2);
    cell_ = data.Get<Ref<FeedItem>>(4);

    icon_.SetSprite(GameData::GetPetsItemsSpriteIcon(item_.iconName));
    price_->SetNumber(item_.coins);
    count_->SetText("+1");
    gain_->SetText("+" + std::to_string(item_.StatusValue) + "%");
    for (Node sign : object.Child("Signs").Children()) sign.Show(sign.Name() == NameOf(type_));
    // An open tutorial popup decides between the two buttons: with it only the free one is shown,
    // without it only the one that takes coins.
    const bool isGuided = bool(PetHatchGuideView::Find());
    buy_->SetInteractive(CanPay());
    buy_.Show(!isGuided);
    free_.Show(isGuided);
  }

  void Show() override {
    PopUpView::Show();
    Wire(buy_, &ConfirmPurchaseView::OnBtnBuy);
    Wire(free_, &ConfirmPurchaseView::OnBtnFree);
    Wire(ad_, &ConfirmPurchaseView::OnBtnAd);
    Wire(close_, &ConfirmPurchaseView::OnBtnClose);
  }

  void Wire(Ref<Button> button, void (ConfirmPurchaseView::*deed)()) {
    button->OnClick({this, [this, deed] { PlaySound("button"), (this->*deed)(); }});
  }

  // Having exactly the price is enough: with 50 coins, an item for 50 can be bought. Init uses
  // this to enable the button, and OnBtnBuy asks again because the balance may have changed since
  // then.
  bool CanPay() const { return UserData::Money >= item_.coins; }

  void OnBtnBuy() {
    if (CanPay() && BeginLeaving()) HandOver(item_.coins);
  }

  void OnBtnFree() {
    if (BeginLeaving()) HandOver(0);
  }

  // The item is saved before the coins are taken, so the player loses nothing if the game is killed in between.
  void HandOver(int price) {
    if (!PurchaseGuideWidget::HasShowGuide) EventLogger::LogToAll("GuideFeedFood");
    UserData::SetPetItemCount(item_.name, UserData::GetPetItemCount(item_.name) + 1);
    UserData::AddMoney(-price);
    Send("Event_UpdateCoin");
    Run(ShowDropAnim("coin"));
  }

  void OnBtnAd() {
    Run(PetAds::Instance()->ForItem(item_.name, {this, [this] { Run(ShowDropAnim("video")); }}));
  }

  void OnBtnClose() {
    if (!BeginLeaving()) return;
    EventLogger::LogEvent(isFromBubble_ ? "BubbleItemPurchaseChoice" : "PackageItemPurchaseChoice",
                          {{"choice", std::string("close")}});
    ViewController::CloseView(object, 0.3s);
  }

  Sequence ShowDropAnim(std::string paidWith) {
    // The ad path comes here without having begun to leave. For the other two paths this is a
    // repeat, so the result is ignored.
    BeginLeaving();
    if (Ref<PetHatchGuideView> guide = PetHatchGuideView::Find()) guide->SetGuideStepCompleted();
    const char* event = type_ == ItemType::Water ? "BuyDrink" : type_ == ItemType::WashTool ? "BuyBath" : "BuyFood";
    EventLogger::LogToAll(
        event, {{"way", (isFromBubble_ ? "bubble_" : "popups_") + paidWith}, {"remainingCoins", int(UserData::Money)}});

    // The icon moves to the popup's root before the body and the veil are hidden, so that it stays
    // visible for the flight.
    icon_.SetParent(object);
    body_.Hide();
    veil_.Hide();
    if (cell_) co_await DropOnto(cell_->GetIcon());
    Send("UpdateFeedCount", item_.name, UserData::GetPetItemCount(item_.name), true);
    Close();
  }

  // The curve bends 55% of the way across and 0.8 above the start: from x 0 to a cell at x 2, the
  // bend is at x 1.1. The icon shrinks or grows to the width of the target, so one of width 200
  // over a cell of width 100 ends at half its scale. The target's position is read again at each
  // tick, as the shelf may still be sliding in.
  Tween DropOnto(Node place) {
    const Vec from = icon_.Position();
    const float way = place.Position().x - from.x;
    const Vec bend = from + Vec(way * 0.55f, 0.8f);
    icon_.ScaleTo(icon_.Scale() * (place.Bounds().width / icon_.Bounds().width), 0.3s);
    return Change(this, 0.f, 1.f, 0.5s, [=, this](float t) {
      if (place) icon_.SetPosition(BezierCurve(icon_.Position(), bend, place.Position(), t));
    });
  }
};
COMPONENT(ConfirmPurchaseView);

}  // namespace
