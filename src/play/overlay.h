// Drawings that authoring tools add in front of the game's picture.
#ifndef PLAY_OVERLAY_H
#define PLAY_OVERLAY_H

#include "engine/draw/words.h"

namespace play {

class Hand;

void DrawGrid();       // a ruler in world units
void DrawNames();      // names of the level's visible images and toys
void DrawColliders();  // outlines of all colliders
void DrawHand(const Hand&, engine::draw::Texture target = {});
void DrawWords(engine::draw::TextMesh, engine::Vec middle);

// A rectangle with round corners. Its texture coordinates span a whole picture.
std::vector<engine::draw::Vertex> RoundedRect(engine::Rect, float radius, engine::Color);

}  // namespace play
#endif
