#include "levels/toolkit/props/edges.h"

float BeyondLeftEdge(Node thing) { return MainCamera()->View().x - thing.Bounds().width / 2; }

float BeyondRightEdge(Node thing) {
  const Rect view = MainCamera()->View();
  return view.x + view.width + thing.Bounds().width / 2;
}

float BeyondNearerEdge(Node thing) {
  const bool isAtLeft = thing.Position().x < MainCamera()->View().Centre().x;
  return isAtLeft ? BeyondLeftEdge(thing) : BeyondRightEdge(thing);
}
