#include "levels/toolkit/props/own_room.h"

OwnRoom::OwnRoom(Node level, const std::string& picture)
    : room_(level.CreateFrom(picture)), onlooker_(room_.Child("Onlooker")) {
  room_.SetLayer(Layer::Bottom);
  // The room is drawn as one. Who has a layer of their own there may stand in front of what is played with.
  if (onlooker_ && onlooker_.Layer() != Layer::Default) onlooker_.SetParent(level);
}

void OwnRoom::Play(std::string_view clip) const {
  onlooker_.Get<Puppet>()->Play(clip);
  room_.Child("Sparkles").Get<Particles>()->Play();
}
