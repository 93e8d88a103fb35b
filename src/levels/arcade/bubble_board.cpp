/*
 * Lets the player press a set of bubbles and waits until all are done. The finger script calls
 * Press, which counts in pressed_ and switches the bubble's collider off; the reminder takes an
 * enabled collider as a bubble still to press. An override of Press has to call this one, or
 * PressAll never ends. pressed_ isn't reset, so PressAll works once per object.
 */
#include "levels/arcade/bubble_board.h"

#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/touch/poking.h"

Sequence BubbleBoard::PressAll(std::vector<Node> bubbles) {
  for (Node bubble : bubbles) bubble.Add<BoxCollider>();
  Ref<PokeBubbleWrapDragScript> finger = object.Add<PokeBubbleWrapDragScript>();
  finger->bubbleCallback = {this, &BubbleBoard::Press};
  finger->Init();
  Lasting reminder = Remind([&] {
    const auto left = std::ranges::find_if(bubbles, [](Node bubble) { return bubble.Get<Collider>()->IsEnabled(); });
    return NextMove{.node = left == bubbles.end() ? Node() : *left, .done = float(pressed_)};
  });
  co_await Until([&] { return pressed_ == bubbles.size(); });
  finger->Unload();
}

void BubbleBoard::Press(Node bubble) {
  static constexpr SoundName sounds[] = {"pop_1", "pop_2", "pop_3"};
  PlaySound(sounds[pressed_++ % 3]);
  bubble.Get<BoxCollider>()->SetEnabled(false);
  bubble.SetColor({1, 1, 1, 0});

  Node pressed = PressedLook(bubble);
  pressed.Show();
  pressed.ScaleTo(1, 0.25s, Ease::OutBack).From(0.8);
  Ref<Particles> burst = object.CreateCopy(burst_).Get<Particles>();
  burst.SetPosition(bubble.Position());
  burst->Play();
  burst.Destroy(0.65s);
}
