// Controls for screens (sliders, switches, text fields, drop-down lists), and layouts that arrange child nodes.
#ifndef ENGINE_CONTROLS_H
#define ENGINE_CONTROLS_H

#include "engine/ui.h"

namespace engine {

// The node's own image is the track. The child "Fill" shows its filled part, and the child "Knob" moves along it.
class Slider : public Widget {
 public:
  Slider();
  float Value() const { return value_; }  // from 0 to 1
  void SetValue(float);                   // doesn't call OnChange
  void OnChange(Callback<float> callback) { changed_ = std::move(callback); }

 private:
  void CopyFrom(const Component& original) override { SetValue(static_cast<const Slider&>(original).value_); }
  bool HandlePress(const Finger&) override;
  bool HandleDragBegin(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void MoveTo(const Finger&);

  Node knob_;
  Ref<Image> fill_;
  float value_;
  Callback<float> changed_;
};

// The children "On" and "Off" show the two states of the switch. An optional child "Knob" slides between them; draw the
// knob in its "on" position.
class Switch : public Button {
 public:
  Switch();
  bool IsOn() const { return isOn_; }
  void Set(bool isOn);  // without animation, and doesn't call OnChange
  void OnChange(Callback<bool> callback) { changed_ = std::move(callback); }

 private:
  void CopyFrom(const Component& original) override {
    Button::CopyFrom(original);
    CopyFields(original, &Switch::knobAt_);
    Set(static_cast<const Switch&>(original).isOn_);
  }
  void Flip();
  void EveryFrame(Seconds) override;
  void Show();

  Node on_, off_, knob_;
  Vec knobAt_;
  bool isOn_;
  float progress_;  // position of the knob, from 0 (off) to 1 (on)
  Callback<bool> changed_;
};

// A text field with one line. The child "Text" shows the value, the child "Hint" is shown while the field is blank and
// has no focus.
class TextInput : public Widget {
 public:
  TextInput();
  const std::string& Value() const { return value_; }
  int Letters() const;  // the number of characters
  bool IsBlank() const { return text_->Size().x == 0; }
  void SetValue(std::string_view);
  void Focus();
  void LeaveFocus();
  bool HasFocus() const;
  // Calls back with true when the field gets the focus, and with false when it loses it
  void OnFocus(Callback<bool> callback) { focused_ = std::move(callback); }
  void OnChange(Callback<> callback) { changed_ = std::move(callback); }

  static bool IsWanted();  // a text field has the focus, so the window must accept text input
  static void Type(std::string_view letters);
  static void EraseLetter();
  static void Finish();  // to be called when the return key is pressed

 private:
  void CopyFrom(const Component& original) override { SetValue(static_cast<const TextInput&>(original).value_); }
  bool HandlePress(const Finger&) override { return true; }
  void HandleClick(const Finger&) override { Focus(); }
  void EveryFrame(Seconds) override;
  void WhenHidden() override { LeaveFocus(); }
  void Show();

  Ref<Text> text_;
  Node hint_, caret_;
  int longest_;  // maximum number of characters
  std::string value_;
  int frames_ = 0;
  Callback<bool> focused_;
  Callback<> changed_;
};

// A tap opens the child "Options", in which each option is a copy of the child "Option". The child "Text" shows the
// chosen option.
class DropDown : public Widget {
 public:
  DropDown();
  void SetOptions(std::vector<std::string>);
  void Choose(int);  // doesn't call OnChange; -1 chooses none
  void OnChange(Callback<int> callback) { changed_ = std::move(callback); }

 private:
  bool HandlePress(const Finger&) override { return true; }
  void HandleClick(const Finger&) override;

  Ref<Text> text_;
  Node list_, option_;
  std::vector<std::string> options_;
  Callback<int> changed_;
};

// Base class of Row, Column and Grid. Arranges the visible children, and again whenever one is added, removed or
// resized. To open a gap smoothly in a centred row, let the size of an empty child grow.
class ChildLayout : public Component {
 public:
  ChildLayout();
  void Arrange();  // immediately, for code that needs the new positions within this frame

 protected:
  virtual Vec PlaceOf(size_t, const std::vector<Vec>& sizes) const;
  float spacing_, padding_;
  bool isCentred_;

 private:
  void AfterMoves(Seconds) override;
  std::vector<std::pair<Node, Vec>> Shown() const;
  std::vector<std::pair<Node, Vec>> arranged_;
};
class Row : public ChildLayout {};
class Column : public ChildLayout {
  Vec PlaceOf(size_t, const std::vector<Vec>& sizes) const override;
};
class Grid : public ChildLayout {
 public:
  Grid();

 private:
  Vec PlaceOf(size_t, const std::vector<Vec>& sizes) const override;
  int columns_;
  float rowSpacing_;
};

}  // namespace engine
#endif
