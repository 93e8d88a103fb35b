// Shows the picture of the level's solution.
// Argument: the number of the picture, or 0 if the level has only one
#include "game/services.h"
#include "game/view.h"
#include "ui/widgets/buttons.h"

namespace {

struct HintView : PopUpView {
  Ref<ScreenRect> frame_ = Child("Frame");
  Ref<Image> icon_ = Child("Icon");

  void Init(const ViewArguments& data) override {
    int number = data.Get<int>(0);
    std::string path = "Main/Sprite/Hint/" + GameController::CurrentLevelId() + "_hint";
    if (number > 0) path += "_" + std::to_string(number);
    if (!icon_->SetSpriteIfThere(path + ".jpg"))
      return LogWarning("提示图为 null (there is no " + path + ".jpg)");  // the popup still opens
    // Reduces the frame's height by `less` pixels if the picture has the height `lowPicture`, in world units.
    constexpr float lowPicture = 858 / 100.f, less = 250;
    if (icon_.SpriteSize().y == lowPicture) frame_->SetSize({.y = frame_->Size().y - less});
  }

  void Show() override {
    PopUpView::Show();
    object.SetLayer(Layer::Top);  // in front of the guide hands of the level
    Child("Veil").Add<BesideCard>()->OnClick({this, &HintView::Dismiss});
  }
};
COMPONENT(HintView);

}  // namespace
