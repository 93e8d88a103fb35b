#include "levels/toolkit/props/own_room.h"

OwnRoom::OwnRoom(Node level, const std::string& picture) : room_(level.CreateFrom(picture)) {
  room_.SetLayer(Layer::Bottom);
}

void OwnRoom::Play(std::string_view clip) const {
  room_.Child("Onlooker").Get<Puppet>()->Play(clip);
  room_.Child("Sparkles").Get<Particles>()->Play();
}
