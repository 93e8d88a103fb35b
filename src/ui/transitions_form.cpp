// A coloured curtain closes over the screen, and opens again when all behind it has changed.
#include "engine/random.h"
#include "ui/forms.h"

namespace {

struct TransitionsForm : View {
  static constexpr const char* colorStrings[] = {"#D7BDA1", "#AB92C1", "#CC8F79", "#C67E7F",
                                                 "#DCB972", "#5F95AD", "#73A3A5", "#497875"};
  Ref<Curtain> bg_sprite = Child("Curtain");
  std::vector<std::string> sprites = FromScene("holes");
  std::vector<float> scales = FromScene("scales");  // at which nothing is seen of the curtain

  void Init(const Values& data) override {
    object.Add<Group>()->TakeAllTouches();
    bg_sprite.SetColor(colorStrings[Random::Whole(0, 8)]);
    int shape = Random::Whole(0, int(sprites.size()));
    Run(CloseAndOpen(object.Child(sprites[shape]), scales[shape], data.Get<Callback<>>(0), data.Get<Callback<>>(1)));
  }

  Sequence CloseAndOpen(Node maskObj, float open, Callback<> middle, Callback<> completed) {
    bg_sprite->SetHole(maskObj);
    maskObj.SetScale(open);
    co_await maskObj.ScaleTo(0, 0.45s).OnEnd(middle);
    co_await AtEndOfFrame;
    co_await maskObj.ScaleTo(open, 0.45s, Ease::Linear).OnEnd(completed);
    Close();
  }
};
COMPONENT(TransitionsForm);

}  // namespace
