// A popup to name the pet that is shown.
#include "engine/controls.h"
#include "pets/PetsView/pets_view.h"

namespace {

constexpr float aboveKeyboard = 422;

// A tap outside the text field hides the keyboard.
struct BesideTheField : Widget {
  bool HandlePress(const Finger&) override { return true; }
  void HandleClick(const Finger&) override { TextInput::Finish(); }
};
COMPONENT(BesideTheField);

struct PetNameView : PopUpView {
  Node body_ = Child("Body"), picture_ = Child("Portrait");
  Ref<TextInput> input_ = Child("NameInput");
  Ref<Text> count_ = Child("CountTip");
  Ref<Button> save_ = Child("Save");
  Ref<PetsView> pets_ = PetsView::Find();

  void Show() override {
    PopUpView::Show();
    if (pets_) picture_.SetSprite(GameData::GetPetsItemsSpriteIcon(pets_->CurPetInfo().ID));
    input_->OnFocus({this, [this](bool hasFocus) { body_.LocalMoveTo({.y = hasFocus ? aboveKeyboard : 0}, 0.2s); }});
    input_->OnChange({this, &PetNameView::OnTextChange});
    save_->OnClick({this, &PetNameView::OnBtnSave});
    OnTextChange();
  }

  void OnTextChange() {
    const bool isSeen = !input_->IsBlank();  // a blank name can't be saved, as the pet would seem to have none
    save_->SetInteractive(isSeen);
    count_.Show(isSeen);
    count_->SetText("<color=green>" + std::to_string(input_->Letters()) + "</color>/10");
  }

  void OnBtnSave() {
    if (pets_) pets_->Rename(input_->Value());
    Run(Dismiss());
  }

  void Close() override {
    if (pets_) pets_->DoNextGuide();
    View::Close();
  }
};
COMPONENT(PetNameView);

}  // namespace
