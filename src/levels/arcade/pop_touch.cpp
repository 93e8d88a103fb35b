// A silicone toy full of bubbles. The player presses every one of them.
#include "levels/toolkit/guides.h"
#include "levels/toolkit/poke_drag.h"

// Play counts the bubbles, and Press counts them off until both numbers are equal. That needs each
// bubble to count once, which is why Press switches its collider off.
struct PopTouchController : BaseController {
  const std::string popName = FromScene("popName");  // "Pop_1_e1c2a2": the toy, and its background
  Ref<Particles> popParObj = Child("Pop");
  Node m_Toy = object.CreateFrom(popName);
  int popTotalCount = 0, popTouchCount = 0;
  Ref<PokeBubbleWrapDragScript> m_Finger = object.Add<PokeBubbleWrapDragScript>();
  Lasting _clickObj;

  Sequence Play() override {
    for (Node bubble : m_Toy.Child("bg").Children()) {
      bubble.Add<BoxCollider>();
      popTotalCount++;
    }
    if (Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView"))
      view->ShowAlbumButton(InGameView::E_AlbumType::Pop);
    _clickObj = ShowTapGuide(object, m_Toy.Child("Hint").Position());
    m_Finger->bubbleCallback = {this, &PopTouchController::Press};
    m_Finger->Init();
    co_await Until([this] { return popTouchCount == popTotalCount; });

    m_Finger->Unload();
    LockButtons();
    // Cuts off the background after the last underscore: "Pop_1_e1c2a2" unlocks "Pop_1".
    UserData::SetPopUnlock(popName.substr(0, popName.rfind('_')));
    m_Toy.ScaleTo(1.06, 0.18s, Ease::OutQuad).ThereAndBack();
    co_await FinishAfter(0.7s);
  }

  void Press(Node bubble) {
    static constexpr SoundName sounds[] = {"pop_1", "pop_2", "pop_3"};
    // The first press ends the hint, whichever bubble it hits.
    _clickObj.Stop();
    // The index is taken before the count goes up, so the sounds run pop_1, pop_2, pop_3 and then
    // start over.
    PlaySound(sounds[popTouchCount++ % 3]);
    bubble.Get<BoxCollider>()->SetEnabled(false);
    bubble.SetColor({1, 1, 1, 0});

    Node pressed = bubble.Child(0);
    pressed.Show();
    pressed.ScaleTo(1, 0.25s, Ease::OutBack).From(0.8);
    // Each press gets its own copy, so that quick presses can burst in several places at once.
    Ref<Particles> burst = object.CreateCopy(popParObj).Get<Particles>();
    burst.SetPosition(bubble.Position());
    burst->Play();
    burst.Destroy(0.65s);
  }
};
COMPONENT(PopTouchController);
