/*
 * Implements the parts from which PetsView builds its screen. The bars of the needs double as
 * buttons, which open one shelf at a time. The gesture area turns a drag into a begin, a tick
 * every half second and an end, and passes them on as callbacks. The name plate, the egg's bubble
 * and the flying item run their own animations, which must be stopped or reset before they are
 * used again.
 */
#include "pets/PetsView/pet_widgets.h"

#include "engine/random.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"

// ---- Bars

void AnimalStateManager::SetAnimalState(Pets::StateType type, double value, bool doAnimation) {
  const Node bar = object.Child(int(type));
  bar.Child("Percent").Get<Text>()->SetText(std::to_string(int(value)) + "%");
  Ref<Image> fill = bar.Child("Fill").Get<Image>();
  Tween& move = moves_[int(type)];
  // An animation still running from the last update would go on overwriting the new value.
  move.Stop();
  if (doAnimation) move = fill->FillTo(float(value / 100), 0.5s);
  else fill->SetFill(float(value / 100));
}

// ---- Buttons and shelves

void PetButtonManager::Fill() {
  for (Node button : stateButtons_.Children())
    button.Add<Button>()->OnClick({this, [this, button] { OnButtonClicked(button.Index(), false); }});
  // Index 0 belongs to the heart, which has no shelf, so the shelves are filled from 1.
  for (int index = 1; auto* items : {&GameData::FoodList(), &GameData::DrinkList(), &GameData::WashToolList()}) {
    Ref<PetSelectTypeWidget> shelf = itemGroups_[index++];
    shelf->SetSelectData("", *items, {}, false);
    shelf.Child("CloseShelf").Add<Button>()->OnClick({this, &PetButtonManager::Close});
    shelf.Hide();
  }
}

void PetButtonManager::OnButtonClicked(int index, bool fromBubble) {
  if (!itemGroups_[index]) {
    Close();
    DimAllBut(index);
    return heart_();
  }
  // While a shelf slides in, taps on the bars are ignored. Taps on bubbles aren't: an item bought there drops onto its
  // shelf, which must be open.
  if (slide_.IsRunning() && !fromBubble) return;
  PlaySound("button");
  // A second tap on the same bar closes its shelf, but a tap on a bubble leaves it open.
  if (index != selected_) ShowSelectedPanel(index);
  else if (!fromBubble) Close();
}

void PetButtonManager::ShowSelectedPanel(int index) {
  Close();
  selected_ = index;
  DimAllBut(index);
  Ref<PetSelectTypeWidget> shelf = itemGroups_[index];
  shelf->Load();
  const Vec place = shelf.LocalPosition(), screenWidth(Canvas().width, 0);
  // The shelf starts one canvas width to the right of its place: with a canvas 1080 wide and a
  // place at x 0, it comes in from x 1080.
  slide_ = shelf.LocalMoveTo(place, 0.8s, Ease::OutBack).From(place + screenWidth);
}

Ref<FeedItem> PetButtonManager::BringIntoView(int index, std::string_view iconName) {
  Ref<ScrollView> list = itemGroups_[index]->GetScrollArea();
  for (Ref<FeedItem> cell : list.All<FeedItem>())
    if (cell->GetModel().iconName == iconName) {
      list->ScrollTo(cell, 0s);
      return cell;
    }
  return nullptr;
}

void PetButtonManager::Close() {
  slide_.Stop();
  // The selection is cleared before ResetButtonAlpha reads it, so all the bars become bright
  // again.
  if (selected_ != none) itemGroups_[std::exchange(selected_, none)].Hide();
  ResetButtonAlpha();
}

void PetButtonManager::ResetButtonAlpha() { DimAllBut(selected_); }

void PetButtonManager::DimAllBut(int index) {
  for (Node button : stateButtons_.Children()) button.SetAlpha(index == none || index == button.Index() ? 1 : 0.5f);
}

// ---- Strokes

void PetGestureAnimation::SetTouchDownCallbackAndMoveCallbackAndTouchUpCallback(Callback<> down, Callback<> touching,
                                                                                Callback<> up) {
  touchDown_ = std::move(down);
  touching_ = std::move(touching);
  touchUp_ = std::move(up);
}

bool PetGestureAnimation::HandlePress(const Finger& finger) {
  if (finger.isNew) pointerDown_();
  return true;
}

bool PetGestureAnimation::HandleDragBegin(const Finger&) {
  if (ticking_.IsRunning()) return false;  // one finger at a time
  ticking_ = Tick();
  touchDown_();
  return true;
}

// The first tick comes after half a second, so a shorter stroke reports no touching, and one of
// 1.2 seconds reports it twice.
Sequence PetGestureAnimation::Tick() {
  Vibration::VibratePop();
  for (;;) {
    co_await 0.5s;
    touching_();
  }
}

void PetGestureAnimation::EndStroke() {
  // The end of the drag, the hiding of the widget and PetsView can all end a stroke. This check
  // makes touchUp_ run once for each stroke.
  if (!ticking_.IsRunning()) return;
  ticking_.Stop();
  touchUp_();
}
COMPONENT(PetGestureAnimation);

// ---- The name

PetNamePlate::PetNamePlate() {
  object.Add<Button>()->OnClick([] { ViewController::ShowView("PetNameView"); });
}

void PetNamePlate::ShowPet(const Pets::PetInfo& pet) {
  constexpr float widest = 203, gap = 15, speed = 5, smallest = 0.7f;
  icon_.SetSprite(GameData::GetPetsItemsSpriteIcon(pet.ID));
  ShowAge(pet);
  for (Ref<Text> text : {name_, nameAgain_}) text->SetText(pet.Name.value_or(""));
  // A name 250 wide is scaled to 0.81 and fits into 203. One 406 wide would need 0.5, which is
  // below the smallest size, so it keeps its full size and scrolls. An empty name has width 0, and
  // the limit of 1 keeps its scale finite.
  const float drawn = name_->Size().x, size = std::min(widest / drawn, 1.f);
  const bool fits = size >= smallest;
  names_.SetScale(fits ? size : 1);
  const float width = fits ? std::min(drawn, widest) : drawn;
  object.Child("NoName").Show(drawn == 0);
  names_.StopTweens();
  names_.SetLocalPosition({.x = middle_});
  nameAgain_.Show(width > widest);
  if (width <= widest) return;
  // A name that is too long starts with its first letter in view.
  names_.SetLocalPosition({.x = middle_ + (width - widest) / 2});
  nameAgain_.SetLocalPosition({.x = width + gap});
  // The copy follows at a distance of width + gap, and the scroll covers just that distance: 421
  // for a name 406 wide, in about 84 seconds. The copy then stands where the name began, so the
  // restart of the loop can't be seen.
  names_.LocalMoveTo({.x = -(width + gap)}, Seconds((width + gap) / speed), Ease::Linear).Relative().Repeat(Looping);
}

void PetNamePlate::ShowAge(const Pets::PetInfo& pet) {
  const int days = Pets::AgeInDays(pet, UnixSeconds());
  age_->SetText(Translate(days == 1 ? "Age: _N_ day" : "Age: _N_ days", days));
}

// ---- The egg's speech bubble

void EggBubble::SetTalking(bool isTalking) {
  // The sequence is stopped before the bubble is hidden, or it would show it again after its next
  // pause.
  talking_.Stop();
  object.StopTweens();
  object.Hide();
  if (isTalking) talking_ = Talk();
}

Sequence EggBubble::Talk() {
  constexpr const char* texts[] = {"Crack! Crack...", "Crack! Crack... Crack!", "Crack!"};
  co_await 3s;
  for (;;) {
    words_->SetText(Translate(texts[Random::Int(0, std::size(texts))]));
    cloud_->SetSize({.x = words_->Size().x + 120});
    object.Show();
    object.ScaleTo(1, 0.5s, Ease::OutBack).From(0.f);
    co_await 3s;
    co_await object.ScaleTo(0, 0.5s);
    object.Hide();
    co_await 19.5s;
  }
}

// ---- The flight of an item

Sequence ImageTranslation::startPlayAnimation(Vec pointA, Vec pointC) {
  const Vec end = pointC - Vec(0, 1.027);
  Vec pointB = (pointA + end) / 2;
  // Pushes the bend of the path to the right: a middle at x -1 gives 1, one at 0.3 gives 1.5, and
  // one at 1 gives 5, which is limited to 2.
  pointB.x = std::min(pointB.x < 0 ? 1 : 5 * pointB.x, 2.f);
  // The last flight has faded the picture out, so it must be made opaque again.
  object.SetAlpha(1);
  object.SetPosition(pointA);
  object.Show();
  co_await object.MoveTo(end, 0.7s, Ease::Linear).CurvedThrough({pointB});
  co_await object.FadeTo(0, 0.2s);
  object.Hide();
}
