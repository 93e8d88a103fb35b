#include "ui/widgets/select_widgets.h"

#include "data/pet_data.h"
#include "engine/random.h"
#include "engine/time.h"
#include "game/services.h"
#include "game/view.h"

using GameData::ResState;

// ---- A cell

void CommonSelectItem::SetData(Selectable res, Callback<Ref<CommonSelectItem>, bool> onChange, ItemType type) {
  baseRes = std::move(res);
  changed_ = std::move(onChange);
  object.Add<Button>()->OnClick({this, &CommonSelectItem::OnBtnClick});
  onAllResReady();
  ShowIcon();
  if (dynamic_cast<const GameData::PetResourceItem*>(baseRes.get())) SetDataPet(type);
}

void CommonSelectItem::onIconLoaded(const GameData::BaseRes& res) {
  if (res.ResType == baseRes->ResType && res.Name == baseRes->Name) ShowIcon();
  onDependenceLoaded(res.ResType, res.Name);
}

void CommonSelectItem::onDependenceLoaded(int type, std::string_view name) {
  if (type == baseRes->ResType && name == baseRes->Name) onAllResReady();
}

void CommonSelectItem::onAllResReady() {
  state_ = UserData::CheckState(*baseRes);
  ShowState();
}

void CommonSelectItem::ShowState() {
  ShowPart("AD", state_ == ResState::Ad);
  ShowPart("Cost", state_ == ResState::Cost);
}

void CommonSelectItem::ShowPart(std::string_view name, bool isShown) const {
  if (Node part = object.Child(name)) part.Show(isShown);
}

void CommonSelectItem::OnBtnClick() {
  if (state_ != ResState::Ad && state_ != ResState::Cost) return ShowSelect();
  ViewController::ShowView("UnlockResForm", false,
                           {object.Name(),
                            object.Child("Icon"),
                            baseRes,
                            {this, &CommonSelectItem::UnlockResAndSelect},
                            isBaseMapColorSelect_});
}

void CommonSelectItem::ForceFree() {
  state_ = ResState::Free;
  ShowState();
}

void CommonSelectItem::UnlockResAndSelect() {
  ForceFree();
  UserData::UnlockRes(*baseRes);
  ShowSelect();
}

void CommonSelectItem::ShowSelect() {
  IsSelectOn = true;
  changed_(this, true);
  for (const char* mark : {"Select", "SelectIcon"}) ShowPart(mark, true);
}

void CommonSelectItem::HideSelect() {
  IsSelectOn = false;
  for (const char* mark : {"Select", "SelectIcon"}) ShowPart(mark, false);
}
COMPONENT(CommonSelectItem);

// ---- A strip

void NormalSelectWidget::Fill(std::string_view title, std::vector<Selectable> datas, Callback<Selectable> onSelect,
                              Begin begin) {
  Init();
  ShowTitle(title);
  selected_ = std::move(onSelect);
  std::ranges::stable_sort(datas, {}, [](const Selectable& data) { return data->Order; });
  for (Selectable& data : datas) AddCell(std::move(data));
  if (items_.empty()) return;

  float first = FirstCellX();
  for (size_t i = 0; i < items_.size(); i++) items_[i].SetLocalPosition({.x = first + float(i) * Step()});
  std::vector<Ref<CommonSelectItem>> free;
  for (Ref<CommonSelectItem> item : items_)
    if (item->baseRes->State == "free") free.push_back(item);
  bool isAtFreeOne = begin.isAtFreeOne && !free.empty();
  Ref<CommonSelectItem> chosen = isAtFreeOne ? free[size_t(Random::Int(0, int(free.size())))] : items_[0];
  if (begin.isFirstChosen) {
    chosen->ForceFree();
    chosen->SelectOver();
  }
  if (begin.isAtFreeOne) {
    object.Show();
    scrollArea_->ScrollTo(chosen, 0s);
  } else if (begin.isAnywhere) {
    scrollArea_->SetPosition(Random::Float(0, 1));
  }
}

Ref<CommonSelectItem> NormalSelectWidget::AddCell(Selectable data) {
  Node cell = scrollArea_->Content().CreateCopy(itemTemplate_);
  cell.Show();
  if (petItemType_ == CommonSelectItem::ItemType::WashTool) {  // items for washing have no plate
    cell.Child("Plate").Hide();
    Node item = cell.Child("Item");
    item.SetLocalPosition({.y = item.LocalPosition().y - 80});
  }
  Ref<CommonSelectItem> item = items_.emplace_back(cell.Add<CommonSelectItem>());
  item->SetData(std::move(data), {this, &NormalSelectWidget::OnChangeItem}, petItemType_);
  return item;
}

// A few cells are centred; many begin at the left edge.
float NormalSelectWidget::FirstCellX() const {
  float all = float(items_.size()) * Step() - spacing_, window = scrollArea_.Add<ScreenRect>()->Size().x;
  return (itemWidth_ - std::min(all, window - 2 * margin_)) / 2;
}

void NormalSelectWidget::OnChangeItem(Ref<CommonSelectItem> item, bool useful) {
  if (!useful || (item == chosen_ && !canRepeatClick_)) return;
  if (chosen_) chosen_->SelectOn(false);
  chosen_ = item;
  selected_(item->baseRes);
}

// ---- Showing and hiding

void NormalSelectWidget::Init() {
  for (Node cell : scrollArea_->Content().Children()) cell.Destroy();
  items_.clear();
  chosen_ = nullptr;
  scrollArea_->SetScrollOffset(0);
  object.StopTweens();
  object.SetLocalPosition(viewRemovePosition);
}

void NormalSelectWidget::PlaceAt(Vec place) {
  object.StopTweens();
  object.SetLocalPosition(place);
  object.Show();
}

void PetSelectTypeWidget::Load() { PlaceAt({2, Global::IS_IPAD ? 367.f : 337.f}); }
void FinishViewSelectTypeWidget::Load() { PlaceAt({0, isNew_ ? 280.f : -391.f}); }
COMPONENT(PetSelectTypeWidget);
COMPONENT(FinishViewSelectTypeWidget);

// ---- Cards

void SelectGameTypeWidget::Load() {
  PlaceAt({0, 136});
  scrollArea_->OnDragBegin({this, &SelectGameTypeWidget::OnBeginDrag});
  scrollArea_->OnDragEnd({this, &SelectGameTypeWidget::OnEndDrag});
}

void SelectGameTypeWidget::EveryFrame(Seconds) {
  // `smallestFrom` and `chosenWithin`: distance from the middle, in pixels.
  constexpr float smallest = 0.76f, smallestFrom = 780, chosenWithin = 300;
  for (size_t i = 0; i < items_.size(); i++) {
    float away = std::abs(float(i) * Step() - scrollArea_->ScrollOffset());
    items_[i].Child("Body").SetScale(std::lerp(1.f, smallest, std::min(away / smallestFrom, 1.f)));
    if (away >= chosenWithin) continue;
    middle_ = int(i);
    if (items_[i] != chosen_) items_[i]->SelectOn(true);
  }
}

void SelectGameTypeWidget::OnBeginDrag() {
  dragFrom_ = scrollArea_->PointerPosition();
  dragBegan_ = TimeSinceStart();
}

// Snaps to the card in the middle, or after a quick swipe to the card next to it, even if that card is still far from
// the middle.
void SelectGameTypeWidget::OnEndDrag() {
  if (items_.empty()) return;
  float way = (scrollArea_->PointerPosition().x - dragFrom_.x) / Screen().width;
  bool isSwipe = std::abs(way) > swipeThreshold_ && TimeSinceStart() - dragBegan_ < swipeTime_;
  int goal = middle_ + (isSwipe ? (way > 0 ? -1 : 1) : 0);
  if (goal < 0 || goal >= int(items_.size())) return;
  Change(this, scrollArea_->ScrollOffset(), float(goal) * Step(), 0.25s, [this](float now) {
    scrollArea_->SetScrollOffset(now);
  }).OwnedBy(scrollArea_);
}
COMPONENT(SelectGameTypeWidget);
