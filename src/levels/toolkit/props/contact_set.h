// Spots that a tool has to touch, each once: drops, tufts, or crumbs between teeth.
#ifndef LEVELS_TOOLKIT_PROPS_CONTACT_SET_H
#define LEVELS_TOOLKIT_PROPS_CONTACT_SET_H

#include "levels/toolkit/props/contacts.h"

// Attach it to the node with the tool's collider, or to the tool's "Bristles". Only spots that are passed to MeetAll
// count. A spot without a collider gets a box collider.
//   Lasting current = floss_->MakeCurrent();
//   co_await edge_->MeetAll(crumbs_.Children(), {this, &Level::FallOut});
class ContactSet : public SweptTrigger {
 public:
  Sequence MeetAll(std::vector<Node> spots, Callback<Node> met, int spared = 0);  // waits until `spared` spots are left
  const std::vector<Node>& Left() const { return left_; }

 private:
  void WhenMet(Ref<Collider>) override;
  // Also counts spots that the tool already touches when MeetAll begins.
  void WhileMet(Ref<Collider> other) override { WhenMet(other); }

  std::vector<Node> left_;
  Callback<Node> met_;
  int spared_ = 0;
};

#endif
