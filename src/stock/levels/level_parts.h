// More of what tools, ornaments and shelves in levels can do.
#ifndef STOCK_LEVELS_LEVEL_PARTS_H
#define STOCK_LEVELS_LEVEL_PARTS_H

#include "levels/care/BellyButtonController/belly_tools.h"
#include "levels/care/Bookworm/bookworm.h"
#include "levels/storage/row_board.h"
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/props/decoration.h"

void SetToolWithFingerName(Ref<HTFingerDragScript>, const std::string& name);  // its own, if there is no such glove
void TranslateScreen(Node tool, Vec pixels);                                   // as far as the screen goes
void FoldAround(Ref<FlipScript>, Vec size);  // only that part folds: in units of its parent, around its place
void ShowShades(Ref<Decoration>, bool areShown);
void OnlyShowCola(Ref<RowBoard>);                  // for testers: nothing but what stands in rows
Sequence PlayEyeDropsSound(const BookwormLevel&);  // when they have landed

#endif
