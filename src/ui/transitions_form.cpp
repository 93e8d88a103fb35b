// A transition: a coloured curtain closes over the screen, and opens again.
// Arguments: a callback for when it is closed, and one for the end
#include "engine/random.h"
#include "game/view.h"

namespace {

struct TransitionsForm : View {
  static constexpr const char* colors[] = {"#D7BDA1", "#AB92C1", "#CC8F79", "#C67E7F",
                                           "#DCB972", "#5F95AD", "#73A3A5", "#497875"};
  Ref<Curtain> curtain_ = Child("Curtain");
  std::vector<std::string> holes_ = FromScene("holes");
  std::vector<float> scales_ = FromScene("scales");  // for each hole, the scale at which the curtain is fully open

  void Init(const ViewArguments& data) override {
    curtain_.SetColor(colors[Random::Int(0, 8)]);
    int shape = Random::Int(0, int(holes_.size()));
    Run(CloseAndOpen(object.Child(holes_[shape]), scales_[shape], data.Get<Callback<>>(0), data.Get<Callback<>>(1)));
  }

  Sequence CloseAndOpen(Node hole, float open, Callback<> middle, Callback<> completed) {
    curtain_->SetHole(hole);
    hole.SetScale(open);
    co_await hole.ScaleTo(0, 0.45s).OnEnd(middle);
    co_await AtEndOfFrame;
    co_await hole.ScaleTo(open, 0.45s, Ease::Linear).OnEnd(completed);
    Close();
  }
};
COMPONENT(TransitionsForm);

}  // namespace
