// A muddy shoe stands on the bench. The player rubs it with a rag until it is clean.
#include "levels/toolkit/carry/drag_tool.h"
#include "levels/toolkit/rub/rubbed_layer.h"

struct CleanShoe : BaseController {
  Node m_Shoe = Child("Shoe");
  Ref<RubbedLayer> m_Dirt = Child("Dirt");
  Ref<SingleToolNoTargetDragScript> m_Rag = Child("Rag");
  float m_RagInitY = m_Rag.LocalPosition().y;

  Sequence Play() override {
    m_Shoe.LocalMoveTo({.y = 2.1}, 0.6s);
    Run(BringRag());
    co_await m_Dirt->RubbedOff(0.02, "roll_paper");
    m_Rag->Unload();
    m_Rag.LocalMoveTo({.y = m_RagInitY}, 0.4s);
    co_await FinishAfter(1.2s);
  }

  Sequence BringRag() {
    co_await m_Rag.LocalMoveTo({.y = -6.5}, 0.6s);
    m_Rag->EnableTouchInput();
  }
};
COMPONENT(CleanShoe);
