#include "levels/toolkit/props/contact_set.h"

Sequence ContactSet::MeetAll(std::vector<Node> spots, Callback<Node> met, int spared) {
  for (Node spot : spots)
    if (!spot.Get<Collider>()) spot.Add<BoxCollider>();
  left_ = std::move(spots);
  met_ = std::move(met);
  spared_ = spared;
  co_await Until([this] { return std::ssize(left_) <= spared_; });
}

void ContactSet::WhenMet(Ref<Collider> other) {
  if (std::ssize(left_) > spared_ && std::erase(left_, Node(other)) > 0) met_(other);
}
COMPONENT(ContactSet);
