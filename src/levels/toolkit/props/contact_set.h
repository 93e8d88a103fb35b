// A set of spots, each taken once: drops, tufts, crumbs between teeth.
#ifndef LEVELS_TOOLKIT_PROPS_CONTACT_SET_H
#define LEVELS_TOOLKIT_PROPS_CONTACT_SET_H

#include "levels/toolkit/props/contacts.h"

// It sits beside the collider of a tool, or of its "Bristles". Only the spots that it is given count, and one without a
// collider gets a box.
//   Lasting turn = floss_->BeginTurn();
//   co_await edge_->MeetAll(crumbs_.Children(), {this, &Level::FallOut});
class ContactSet : public SweptTrigger {
 public:
  Sequence MeetAll(std::vector<Node> spots, Callback<Node> met, int spared = 0);  // but for so many
  const std::vector<Node>& Left() const { return left_; }

 private:
  void WhenMet(Ref<Collider>) override;
  void WhileMet(Ref<Collider> other) override { WhenMet(other); }  // it may lie on one from the start

  std::vector<Node> left_;
  Callback<Node> met_;
  int spared_ = 0;
};

#endif
