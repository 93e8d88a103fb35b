// What tools draw over a picture.
#ifndef PLAY_OVERLAY_H
#define PLAY_OVERLAY_H

#include "engine/draw/words.h"

namespace play {

class Hand;

void DrawGrid();       // a ruler in world units
void DrawNames();      // of all that is shown
void DrawColliders();  // what a finger meets
void DrawHand(const Hand&, engine::draw::Texture target = {});
void DrawWords(engine::draw::Words, engine::Vec middle);

std::vector<engine::draw::Vertex> RoundedRect(engine::Rect, float radius, engine::Color);  // with a whole picture on it

}  // namespace play
#endif
