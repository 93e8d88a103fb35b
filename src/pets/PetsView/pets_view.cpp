/*
 * Runs the pets' screen, which shows one pet or egg at a time. SelectPet copies the chosen record
 * into pet_; strokes, food, hatching and the passing of time change this copy, and UpdatePetInfo
 * stores it. An egg counts down until HatchEgg turns it into a pet, after which UpdatePetUI
 * switches the screen over. A pet has bars, shelves and bubbles, and returns to an idle clip
 * through Rest after each deed. The tutorial runs in its own popup, which this screen opens and
 * moves forward.
 */
#include "pets/PetsView/pets_view.h"

#include "data/egg.h"
#include "engine/random.h"
#include "foundation/engine_extension.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/start_setup.h"
#include "pets/PetHatchGuideView/pet_hatch_guide_view.h"
#include "services/event_logger.h"

using EngineExtension::AddLocalPositionY;
using Pets::StateType;

// ---- Opening and closing

void PetsView::Init(const ViewArguments& data) {
  fromWhere_ = data.Get<std::string>(0);
  SoundMgr::PlayLevelBGM("pet_bgm");
  FillPickers();
}

void PetsView::Show() {
  back_->OnClick({this, &PetsView::OnBtnBack});
  speedUp_->OnClick({this, &PetsView::OpenSpeedUp});
  buttons_->OnHeart({this, &PetsView::ShowTouchGuide});
  for (Node bubble : bubbleRoot_.Children())
    bubble.Add<Button>()->OnClick({this, [this, bubble] { BubbleButtonClicked(size_t(bubble.Index())); }});
  // The same area serves both states: OpenSpeedUp ignores a press unless an egg is shown, and the
  // stroke callbacks ignore an egg.
  gesture_->SetPointerDownCallback({this, &PetsView::OpenSpeedUp});
  gesture_->SetTouchDownCallbackAndMoveCallbackAndTouchUpCallback(
      {this, &PetsView::OnStrokeBegin}, {this, &PetsView::OnStroke}, {this, &PetsView::OnStrokeEnd});
  for (auto [name, seconds] : {std::pair{"HatchOver", GameData::HATCH_TOTAL_TIME}, {"HatchReduce", 3600}}) {
    Ref<Button> forTesters = Child(name);
    forTesters.Show(GameSetup::InDebugMode());
    forTesters->OnClick({this, [this, seconds] { ReduceHatchTime(seconds); }});
  }

  banner_ = Global::FollowBanner({this, &PetsView::AdjustForBanner});
  if (!Global::RemoteConfig().UseNewHomeView_v3) AdsPlayController::ShowBannerToPlayers();
  Run(TickHatch());
  EventLogger::LogToAll(
      "EnterPet",
      {{"fromWhere", fromWhere_}, {"clockTime", Now().hour}, {"isSleep", isAsleep_}, {"isHatched", !pet_.IsEgg}});
}

void PetsView::EnterTabMode() {
  for (Node node : {bannerRect_, Node(speedUp_)}) AddLocalPositionY(node, tabHeight_);
  back_.Hide();
  coins_.SetPosition(back_.Position());  // moved, because the home screen has a button in their usual place
}

void PetsView::AdjustForBanner(bool active) {
  // The shift is relative, so a repeated report must be dropped: two in a row would lift the
  // button by 120 instead of 60.
  if (std::exchange(hasBanner_, active) == active) return;
  const float lift = Global::IS_IPHONEX || Global::IS_IPAD ? 120 : 60;
  AddLocalPositionY(speedUp_, active ? lift : -lift);
}

void PetsView::OnBtnBack() {
  AdsPlayController::HideBanner();
  Send("Pets_Back");
  Close();
}

// Also closes the popups: a second finger may have opened one just now.
void PetsView::Close() {
  // Ending the stroke saves the pet and may open the tutorial, so it has to come before the popups
  // are closed.
  gesture_->EndStroke();
  for (const char* screen :
       {"PetHatchGuideView", "PetNameView", "PetHatchSuccessView", "PetSpeedUpView", "ConfirmPurchaseView"})
    ViewController::CloseView(screen);
  View::Close();
  SoundMgr::PlayBGM();  // plays the default music for the home screen, which is behind this one
}

// ---- Which pet is shown

// Selects the first pet, or an egg if it is new or ready to hatch.
void PetsView::FillPickers() {
  buttons_->Fill();
  std::vector<GameData::Pet> owned = GameData::PetList();
  // The list is reduced to the pets for which the player has a record. The code below relies on
  // this when it dereferences the record of each cell.
  std::erase_if(owned, [](const GameData::Pet& pet) { return !GameData::GetPetInfoWithId(pet.nameId); });
  if (owned.empty()) return LogError("宠物ID错误 (the player has no pet)");
  petPicker_->SetSelectData("", owned, {this, &PetsView::SelectPet}, false);
  petPicker_->Load();
  petPicker_.Show(owned.size() > 1);

  const std::vector<Ref<PetItem>> cells = petPicker_->GetScrollArea().All<PetItem>();
  auto egg = std::ranges::find_if(cells, [this](Ref<PetItem> cell) {
    const Pets::PetInfo& pet = *GameData::GetPetInfoWithId(cell->Id());
    bool isNew = fromWhere_ == "claimEgg" && pet.ID == UserData::GetLastEggID();
    return pet.IsEgg && (isNew || Pets::SecondsToHatch(pet) == 0);
  });
  (egg == cells.end() ? cells[0] : *egg)->ShowSelect();
}

void PetsView::SelectPet(Selectable chosen) {
  const Pets::PetInfo* record = GameData::GetPetInfoWithId(static_cast<const GameData::Pet&>(*chosen).nameId);
  if (!record) return LogError("宠物ID错误 (the player has no such pet)");
  // This must happen while pet_ is still the old pet, since OnStrokeEnd stores pet_. The hatching
  // is stopped for a similar reason: it would go on with the newly chosen pet.
  gesture_->EndStroke();
  hatching_.Stop();
  pet_ = *record;
  // During the tutorial the pet stays awake, because a sleeping pet has no bubbles.
  isAsleep_ = Pets::IsAsleep(pet_, UnixSeconds()) && UserData::IsHatchGuideCompleted();
  background_.SetSprite(GameConfig::PATH::PET_BG + pet_.ID + ".jpg");
  UpdatePetUI(false);
  // An egg whose time is already up starts to hatch right here.
  if (pet_.IsEgg) UpdateHatchProgress();
  else TryOpenGuide();
}

// Serves both a new selection and the moment after hatching, so it sets everything that differs
// between an egg and a pet.
void PetsView::UpdatePetUI(bool doAnimation) {
  const bool isEgg = pet_.IsEgg;
  for (Node node : {cushion_, Node(bars_), bubbleRoot_, Node(namePlate_)}) node.Show(!isEgg);
  speedUp_.Show(isEgg);
  countdown_.Show(isEgg && !Global::RemoteConfig().NoNeedHatch);
  eggBubble_->SetTalking(isEgg);
  spineManager_->ShowPet(pet_.ID, isEgg);
  // Stopped in both cases: an egg has no needs to refresh, and for a pet a new loop starts below.
  refreshing_.Stop();
  if (isEgg) {
    buttons_->Close();
    return Run(RestInStage(Pets::EggStage(Pets::SecondsToHatch(pet_))));
  }
  namePlate_->ShowPet(pet_);
  UpdateCurrentPetState(doAnimation);
  Rest();
  refreshing_ = KeepUpToDate();
}

void PetsView::Rename(std::string name) {
  pet_.Name = std::move(name);
  GameData::UpdatePetInfo(pet_);
  namePlate_->ShowPet(pet_);
}

// ---- An egg

Sequence PetsView::RestInStage(int stage) {
  // The egg cracks into its stage from the one before: for stage 3, clip 2 is played to its end
  // and then clip 3 starts. Stage 1 has nothing before it.
  if (stage > 1) co_await spineManager_->ShowEggSpineAnimation(EggSkinName::D1, stage - 1);
  spineManager_->ShowEggSpineAnimation(EggSkinName::D1, stage);
}

Sequence PetsView::TickHatch() {
  while (Egg::HasBegun()) {
    co_await 1s;
    Send("UpdateHatchProcess");
  }
}

// If the countdown ends while another pet is shown, the egg hatches as soon as it is selected.
void PetsView::UpdateHatchProgress() {
  // Comes before the check of the shown pet, so the countdown is ended even if another pet is on
  // the screen.
  if (Egg::HasBegun() && UserData::GetHatchRetainTime() == 0) Egg::End();
  // While the egg is breaking, its remaining time is still 0, so without this check each further
  // call would start the hatching again.
  if (!pet_.IsEgg || hatching_.IsRunning()) return;
  const int left = Pets::SecondsToHatch(pet_);
  countdown_->ShowTime(float(left));
  if (left == 0) hatching_ = HatchEgg();
}

void PetsView::ReduceHatchTime(int seconds) {
  Egg::Shorten(seconds);
  UpdateHatchProgress();
}

void PetsView::OpenSpeedUp() {
  if (!pet_.IsEgg || hatching_.IsRunning() || ViewController::FindView("PetSpeedUpView")) return;
  PlaySound("button");
  ViewController::ShowView("PetSpeedUpView");
  eggBubble_->SetTalking(false);  // hides the speech bubble, as half of it would stick out from behind the popup
}

void PetsView::ReActive(std::string lastViewName) {
  TabView::ReActive(lastViewName);
  // The egg may have begun to hatch while the popup was open, and then it stays silent.
  if (lastViewName == "PetSpeedUpView") eggBubble_->SetTalking(pet_.IsEgg && !hatching_.IsRunning());
}

Sequence PetsView::HatchEgg() {
  ViewController::CloseView("PetSpeedUpView");
  countdown_.Hide();
  speedUp_.Hide();
  eggBubble_->SetTalking(false);
  co_await spineManager_->ShowEggSpineAnimation(EggSkinName::D1, 8);
  gesture_->EndStroke();  // rubbing the egg must not count as stroking the pet

  PlaySound("combo");
  ViewController::ShowView("PetHatchSuccessView");
  // The pet is changed and stored before the message is sent, because PetItem::UpdateIcon reads
  // the stored record to choose between egg and pet.
  Pets::Hatch(pet_, UnixSeconds());
  GameData::UpdatePetInfo(pet_);
  Send("UpdatePetIcon");
  UpdatePetUI(true);
  // The report contains both counters, so they are set to zero only after it. The next egg then
  // starts its own count.
  ReportHatch();
  UserData::PlayGamesCount = 0;
  UserData::watchVideoCount = 0;
}

void PetsView::ReportHatch() const {
  const std::vector<std::string> levels = GameData::LevelIds(GameCategoryEnum::CalmoGame);
  // Levels count from 1, so level 1 has the id levels[0]. A level outside the list is reported
  // with an empty id.
  const int level = UserData::GetCategoryLevel("CalmoGame");
  EventLogger::LogToAll("EggHatched",
                        {{"number", int(GameData::UserPetInfo().UserPetList.size())},
                         {"playGamesCount", int(UserData::PlayGamesCount)},
                         {"watchVideoCount", int(UserData::watchVideoCount)},
                         {"where", fromWhere_},
                         {"pet_id", pet_.ID},
                         {"hatch_Time", Now().hour},
                         {"gameType", std::string("CalmoGame")},
                         {"level", level},
                         {"levelId", level >= 1 && level <= std::ssize(levels) ? levels[level - 1] : ""}});
}

// ---- Needs and wishes

Sequence PetsView::KeepUpToDate() {
  for (;;) {
    co_await 60s;
    UpdateCurrentPetState(true);
    namePlate_->ShowAge(pet_);
  }
}

void PetsView::UpdateCurrentPetState(bool doAnimation) {
  // Brings the needs up to the present time. The result is stored at once, so the stored record
  // and the bars agree.
  Pets::UpdateCurrentPetState(pet_, UnixSeconds(), Global::RemoteConfig().PetStatusReduceRate);
  GameData::UpdatePetInfo(pet_);
  ShowBars(doAnimation);
}

void PetsView::ShowBars(bool doAnimation) {
  for (StateType need : Pets::allNeeds) bars_->SetAnimalState(need, ValueOf(pet_, need), doAnimation);
}

// Plays a random idle clip, or the sleeping one, and updates the bubbles.
void PetsView::Rest() {
  using enum SpineAniName;
  constexpr SpineAniName idles[] = {Idle_01, Idle_02, Idle_03, Idle_04};
  // The choice excludes its upper bound, so the capybara never plays Idle_04.
  const int choice = pet_.ID == GameConfig::Name::PET_CAPYBARA ? 3 : 4;
  spineManager_->PlayAnimationByAniName(AsItLooks(isAsleep_ ? Sleep : idles[Random::Int(0, choice)]));
  UpdateBubbleState();
}

SpineAniName PetsView::AsItLooks(SpineAniName clean) const {
  return Lacks(pet_, StateType::Washer) ? Dirty(clean) : clean;
}

void PetsView::UpdateBubbleState() {
  // The order of this list ties the bubbles to their needs: BubbleButtonClicked uses a bubble's
  // index to look up the need here.
  bubbles_ = Pets::Bubbles(pet_, UserData::IsHatchGuideCompleted());
  bubbleRoot_.Show(!isAsleep_);
  for (size_t place = 0; Node bubble : bubbleRoot_.Children()) {
    bubble.Show(place < bubbles_.size());
    if (place < bubbles_.size()) {
      bubble.Child("Wish").SetSprite(GameData::GetPetsItemsSpriteIcon(WishOf(pet_, bubbles_[place])));
      // The bubbles pop up one after another: the first at once, the third after 0.12 seconds.
      bubble.Child("Cloud").ScaleTo(1, 0.35s, Ease::OutBack).From(0.f).Delay(0.06s * float(place));
    }
    place++;
  }
}

void PetsView::BubbleButtonClicked(size_t place) {
  PlaySound("button");
  const StateType need = bubbles_[place];
  // The heart has no shelf, so it must not reach BringIntoView below, which uses the shelf
  // unchecked.
  if (need == StateType::Heart) {
    if (Ref<PetHatchGuideView> guide = PetHatchGuideView::Find()) guide->OnHeartTapped();
    return;
  }
  // The shelf is opened first, since that loads the cells among which BringIntoView searches.
  buttons_->OnButtonClicked(int(need), true);
  const bool isGuided = !UserData::IsHatchGuideCompleted();
  // In the tutorial this moves on to TakeFood. LeadGuideTo then shows GiveFood with the cell that
  // was found, while the tap below opens the shop.
  if (isGuided && need == StateType::Food) DoNextGuide();
  Ref<FeedItem> wanted = buttons_->BringIntoView(int(need), WishOf(pet_, need));
  if (!wanted) return;
  if (isGuided) Run(LeadGuideTo(wanted));
  wanted->OnBtnClick(true);
}

// ---- Care

void PetsView::OnStrokeBegin() {
  if (pet_.IsEgg) return;
  isAsleep_ = false;
  bubbleRoot_.Hide();
  spineManager_->PlayAnimationByAniName(AsItLooks(SpineAniName::Play));
  spineManager_->PlayHeartAnimation();
  // The popup may also have been opened from the heart's bar after the tutorial was completed.
  // Then no step is saved, and only the dimmed bars and the popup are cleared away.
  if (Ref<PetHatchGuideView> guide = PetHatchGuideView::Find()) {
    if (!UserData::IsHatchGuideCompleted()) guide->SetGuideStepCompleted();
    buttons_->ResetButtonAlpha();
    guide->Close();
  }
  purring_ = PlaySound("touchpet", Looping);
  EventLogger::LogToAll("TouchPet", {{"isSad", pet_.Intimacy <= 50}, {"clockTime", Now().hour}});
}

void PetsView::OnStroke() {
  if (pet_.IsEgg) return;
  // Called every half second during a stroke, so 1.6 seconds give three times 5 for the heart. The
  // pet is stored only when the stroke ends.
  Satisfy(pet_, StateType::Heart, 5, UnixSeconds());
  ShowBars(true);
}

void PetsView::OnStrokeEnd() {
  if (pet_.IsEgg) return;
  SoundMgr::StopSoundGradual();
  purring_.Stop();
  GameData::UpdatePetInfo(pet_);
  Rest();
  spineManager_->StopHeartAnimation();
  if (UserData::IsHatchGuideCompleted()) return;
  // OnStrokeBegin has closed the popup and saved its step, so it opens again at the step that
  // follows.
  OpenGuide();
  EventLogger::LogToAll("GuideFirstTouchPet");
}

// The pet is fed at once, in case the player leaves during the animation. The bars change when the item arrives.
Sequence PetsView::ShowFeedAnim(ItemType type, Node foodIcon, GameData::PetResourceItem item) {
  using enum SpineAniName;
  gesture_->EndStroke();
  // Touches stay blocked until the clip has ended, so a second item can't be given during the
  // animation.
  BlockTouches(true);
  Satisfy(pet_, NeedFor(type), item.StatusValue, UnixSeconds());
  GameData::UpdatePetInfo(pet_);
  flyingItem_.SetSprite(GameData::GetPetsItemsSpriteIcon(item.iconName));
  co_await flyingItem_->startPlayAnimation(foodIcon.Position(), mouth_.Position());

  // The pet is now awake, so Rest picks an idle clip at the end instead of the sleeping one.
  isAsleep_ = false;
  bubbleRoot_.Hide();
  ShowBars(true);
  struct {
    SoundName sound;
    SpineAniName clip;
  } const deeds[] = {
      {"eatfood", AsItLooks(item.nameId.empty() ? BigEat : HandEat)}, {"drink", AsItLooks(HandDrink)}, {"bath", Bath}};
  // Food comes first in the table, so its index is 0. Food without a nameId is eaten with BigEat,
  // other food with HandEat.
  const auto [sound, clip] = deeds[int(type) - int(ItemType::Food)];
  Lasting heard = PlaySound(sound, Looping);
  co_await spineManager_->PlayAnimationByStringAndNameId(type, clip, item.nameId);
  BlockTouches(false);
  Rest();
}

void PetsView::BlockTouches(bool isBlocked) {
  object.Get<Group>()->EnableButtons(!isBlocked);
  gesture_->SetEnabled(!isBlocked);  // also stops a finger that is already down
}

// ---- The tutorial

// Players who left the tutorial after the step Stroke don't see the rest: it counts as completed.
void PetsView::TryOpenGuide() {
  if (UserData::IsHatchGuideCompleted()) return;
  if (UserData::GetHatchGuideStep() <= PetHatchGuideView::Stroke) return OpenGuide();
  UserData::SetHatchGuideStep(PetHatchGuideView::GiveFood);
  // The bubbles depend on whether the tutorial is completed, which has just changed.
  UpdateBubbleState();
}

void PetsView::OpenGuide() {
  if (!UserData::IsHatchGuideCompleted() && !PetHatchGuideView::Find())
    ViewController::ShowView("PetHatchGuideView", false, {UserData::GetHatchGuideStep()});
}

// Starts at Stroke whether or not the tutorial is completed, so the heart's bar can always explain
// how to stroke the pet.
void PetsView::ShowTouchGuide() {
  if (!PetHatchGuideView::Find())
    ViewController::ShowView("PetHatchGuideView", false, {int(PetHatchGuideView::Stroke)});
}

void PetsView::DoNextGuide(Node item) {
  // Without an open tutorial nothing happens. PetNameView relies on this, as it calls here each
  // time it closes, even if the player has only changed a name.
  if (Ref<PetHatchGuideView> guide = PetHatchGuideView::Find()) Run(guide->ShowGuide(item));
}

Sequence PetsView::LeadGuideTo(Node item) {
  co_await 0.8s;  // until the item's shelf has slid in
  DoNextGuide(item);
}
COMPONENT(PetsView);
