// What the guides over the pets' screen have in common: dusk, a spotlight, a hand and a few words.
#ifndef PETS_PET_GUIDE_H
#define PETS_PET_GUIDE_H

#include "game/view.h"
#include "ui/widgets/guide_hand.h"

// The spotlight. It keeps to its thing, wherever a banner, a tab or a scrolling finger puts that.
class AnimationGuide : public Component {
 public:
  Awaitable SetGuideInfo(Node target);  // it closes in on that; nothing: all stays in the dusk
  Vec Place() const { return spot_.Position(); }

 private:
  void AfterMoves(Seconds) override;

  Ref<Curtain> dusk_ = Child("Dusk");
  Node spot_ = Child("Spot"), target_;
};

class PetGuide : public View {
 public:
  void Show() override;

 protected:
  // Touches reach nothing but that thing, and only once the spotlight is there.
  Sequence PlayGuideAnim(Node target, std::string message);
  void OpenSwipeAnim();
  static Node OnPetsView(std::string_view thing);

 private:
  void AfterMoves(Seconds) override { hand_.SetPosition(highlight_->Place()); }

  Ref<AnimationGuide> highlight_ = Child("Highlight");
  Ref<GuideHand> hand_ = Child("Pointer");
  Node note_ = Child("Note");
  Ref<Text> message_ = Child("TxtMsg");
};

#endif
