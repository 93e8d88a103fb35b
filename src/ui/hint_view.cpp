// Shows what the player is to make. Given: which of a level's pictures; nothing if it has only one
#include "game/services.h"
#include "game/view.h"

struct HintView : PopUpView {
  Ref<Area> m_trans_frame = Child("Frame");
  Ref<Image> m_img_icon = Child("Icon");

  void Init(const Values& data) override {
    int hint_img_num = data.Get<int>(0);
    std::string path = "Main/Sprite/Hint/" + GameController::CurrentLevelId() + "_hint";
    if (hint_img_num > 0) path += "_" + std::to_string(hint_img_num);
    path += ".jpg";
    if (ResManager::IsExist(path)) ShowPicture(ResManager::Load<draw::Picture>(path));
    else LogWarning("提示图为 null");  // a card shows instead
  }

  void ShowPicture(const draw::Picture& picture) {
    constexpr int lowPicture = 858;    // pixels: the frame gets as low
    constexpr float less = 250;
    if (picture.height == lowPicture) m_trans_frame->SetSize({.y = m_trans_frame->Size().y - less});
    m_img_icon->SetPicture(picture);
  }
};
COMPONENT(HintView);
