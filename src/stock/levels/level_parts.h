// Further functions for tools, ornaments and shelves in levels.
#ifndef STOCK_LEVELS_LEVEL_PARTS_H
#define STOCK_LEVELS_LEVEL_PARTS_H

#include "levels/care/BellyButtonController/belly_tools.h"
#include "levels/care/Bookworm/bookworm.h"
#include "levels/storage/row_board.h"
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/props/decoration.h"

// Shows the glove of this name, or keeps the present image if there is none
void SetToolWithFingerName(Ref<HTFingerDragScript>, const std::string& name);
void TranslateScreen(Node tool, Vec pixels);  // moves the tool by screen pixels, and keeps it on the screen
// Limits the fold to an area of this size around the film's position, in the units of the film's parent
void FoldAround(Ref<FlipScript>, Vec size);
void ShowShades(Ref<Decoration>, bool areShown);
void OnlyShowCola(Ref<RowBoard>);                  // for testers: hides all items that don't stand in rows
Sequence PlayEyeDropsSound(const BookwormLevel&);  // plays when the drops land

#endif
