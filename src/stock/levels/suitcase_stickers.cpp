#include "stock/levels/suitcase_stickers.h"

bool StickerCollisionDetector::Overlaps() const {
  return !CollidersTouching(object.Get<Collider>(), {.nameContains = "sticker"}).empty();
}

void StickerCollisionDetector::AfterMoves(Seconds) {
  if (Overlaps() == isRed_) return;
  isRed_ = !isRed_;
  tinting_.Stop();
  tinting_ = object.ColorTo(isRed_ ? Color("#FF0000") : Color("#FFFFFF"), 0.25s);
}
COMPONENT(StickerCollisionDetector);

Sequence SuitcaseTearStickerController::Play() {
  for (Node sticker : stickers_.Children()) sticker.Add<StickerCollisionDetector>();
  picker_->takes = {"sticker"};
  picker_->order = 5;
  picker_->onTake = [](Node sticker) { sticker.ScaleTo(1.1, 0.15s); };
  picker_->onDrop = {this, [this](Node sticker) { Run(PutDown(sticker)); }};
  picker_->EnableTouchInput();
  co_await Until([this] { return areAllSticked_; });
  picker_->Unload();
  co_await FinishAfter(0.25s);
}

Sequence SuitcaseTearStickerController::PutDown(Node sticker) {
  sticker.SetOrder(1);
  co_await sticker.ScaleTo(1, 0.15s);
  CheckItem(sticker);
  if (CheckAllSticked()) areAllSticked_ = true;
  else PlaySound("roll_paper");
}

void SuitcaseTearStickerController::CheckItem(Node sticker) const {
  if (sticker.Get<StickerCollisionDetector>()->Overlaps()) PlaySound("error");
  else if (IsWhollyOn(sticker)) PlaySound("put_right");
}

bool SuitcaseTearStickerController::CheckAllSticked() const {
  return std::ranges::all_of(stickers_.All<StickerCollisionDetector>(),
                             [this](auto sticker) { return !sticker->Overlaps() && IsWhollyOn(sticker); });
}

bool SuitcaseTearStickerController::IsWhollyOn(Node sticker) const {
  return CornersOnSuitcase(sticker) == sticker.Get<Collider>()->Shape().corners.size();
}

size_t SuitcaseTearStickerController::CornersOnSuitcase(Node sticker) const {
  return std::ranges::count_if(sticker.Get<Collider>()->WorldShape().corners,
                               [this](Vec corner) { return suitcase_.Get<Collider>()->Contains(corner); });
}
COMPONENT(SuitcaseTearStickerController);
