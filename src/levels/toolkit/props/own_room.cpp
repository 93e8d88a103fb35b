#include "levels/toolkit/props/own_room.h"

OwnRoom::OwnRoom(Node level, const std::string& picture) : room_(level.CreateFrom(picture)) {
  room_.SetLayer(Layer::Bottom);
}

void OwnRoom::Cheer() const {
  room_.Child("Onlooker").Get<Puppet>()->Play("cheers");
  room_.Child("Sparkles").Get<Particles>()->Play();
}
