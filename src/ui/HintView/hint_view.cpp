// Shows what the player is to make. Given: which of a level's pictures; nothing if it has only one
#include "game/services.h"
#include "game/view.h"

struct HintView : PopUpView {
  Ref<Area> transFrame_ = Child("Frame");
  Ref<Image> imgIcon_ = Child("Icon");

  void Init(const Values& data) override {
    int hint_img_num = data.Get<int>(0);
    std::string path = "Main/Sprite/Hint/" + GameController::CurrentLevelId() + "_hint";
    if (hint_img_num > 0) path += "_" + std::to_string(hint_img_num);
    if (!imgIcon_->SetSpriteIfThere(path + ".jpg")) return LogWarning("提示图为 null");  // a card is there
    constexpr float lowPicture = 858 / 100.f, less = 250;  // the frame gets as low as the picture
    if (imgIcon_.SpriteSize().y == lowPicture) transFrame_->SetSize({.y = transFrame_->Size().y - less});
  }
};
COMPONENT(HintView);
