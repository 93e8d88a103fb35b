#include "levels/toolkit/props/contact_set.h"

#include "levels/toolkit/guide/reminder.h"

Sequence ContactSet::MeetAll(std::vector<Node> spots, Callback<Node> met, int spared) {
  for (Node spot : spots)
    if (!spot.Get<Collider>()) spot.Add<BoxCollider>();
  left_ = std::move(spots);
  met_ = std::move(met);
  spared_ = spared;
  Lasting reminder = Remind([this] {
    if (left_.empty()) return NextMove();
    return NextMove{
        .node = HandleOf(object), .offset = left_[0].Position() - object.Position(), .done = float(left_.size())};
  });
  co_await Until([this] { return std::ssize(left_) <= spared_; });
}

void ContactSet::WhenMet(Ref<Collider> other) {
  if (std::ssize(left_) > spared_ && std::erase(left_, Node(other)) > 0) met_(other);
}
COMPONENT(ContactSet);
