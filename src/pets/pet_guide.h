// Base of the tutorials over the pets' screen: they darken the screen, and show a spotlight, a hand and a message.
#ifndef PETS_PET_GUIDE_H
#define PETS_PET_GUIDE_H

#include "game/view.h"
#include "ui/widgets/guide_hand.h"

// The spotlight. It follows its target when the target is moved by a banner, a tab or scrolling.
class AnimationGuide : public Component {
 public:
  Awaitable SetGuideInfo(Node target);  // closes in on the target; without a target, the whole screen stays dark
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
  // Touches only reach the target, and only after the spotlight has arrived there.
  Sequence PlayGuideAnim(Node target, std::string message);
  void OpenSwipeAnim();
  static Node OnPetsView(std::string_view node);

 private:
  void AfterMoves(Seconds) override { hand_.SetPosition(highlight_->Place()); }

  Ref<AnimationGuide> highlight_ = Child("Highlight");
  Ref<GuideHand> hand_ = Child("Pointer");
  Node note_ = Child("Note");
  Ref<Text> message_ = Child("TxtMsg");
};

#endif
