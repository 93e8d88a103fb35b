// Smaller things that a player sets: sliders, switches, names and lists to choose from.
#ifndef ENGINE_CONTROLS_H
#define ENGINE_CONTROLS_H

#include "engine/ui.h"

namespace engine {

// Its own picture is the track, "Fill" the part of it that is full, and "Knob" runs along it.
class Slider : public Widget {
 public:
  Slider();
  float Value() const { return value_; }  // 0 to 1
  void SetValue(float);                   // nobody is told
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

// "On" and "Off" are its two looks. With a "Knob" between them, drawn where it stands when it is on, that slides over.
class Switch : public Button {
 public:
  Switch();
  bool IsOn() const { return isOn_; }
  void Set(bool isOn);  // at once, and nobody is told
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
  float share_;  // of the way to "on" that the knob has gone
  Callback<bool> changed_;
};

// A line that the player types. "Text" shows it, or "Hint" while nothing of it can be seen.
class TextInput : public Widget {
 public:
  TextInput();
  const std::string& Value() const { return value_; }
  int Letters() const;  // how many there are
  bool IsBlank() const { return text_->Size().x == 0; }
  void SetValue(std::string_view);
  void Focus();
  void LeaveFocus();
  bool HasFocus() const;
  void OnFocus(Callback<bool> callback) { focused_ = std::move(callback); }  // got it, or lost it
  void OnChange(Callback<> callback) { changed_ = std::move(callback); }

  static bool IsWanted();  // somebody waits for letters: the window asks the system for them
  static void Type(std::string_view letters);
  static void EraseLetter();
  static void Finish();  // the return key

 private:
  void CopyFrom(const Component& original) override { SetValue(static_cast<const TextInput&>(original).value_); }
  bool HandlePress(const Finger&) override { return true; }
  void HandleClick(const Finger&) override { Focus(); }
  void EveryFrame(Seconds) override;
  void WhenHidden() override { LeaveFocus(); }
  void Show();

  Ref<Text> text_;
  Node hint_, caret_;
  int longest_;  // in letters
  std::string value_;
  int frames_ = 0;
  Callback<bool> focused_;
  Callback<> changed_;
};

// A tap opens "Options", made of copies of its child "Option", one for each; "Text" shows the one that is chosen.
class DropDown : public Widget {
 public:
  DropDown();
  void SetOptions(std::vector<std::string>);
  void Choose(int);  // nobody is told
  void OnChange(Callback<int> callback) { changed_ = std::move(callback); }

 private:
  bool HandlePress(const Finger&) override { return true; }
  void HandleClick(const Finger&) override;

  Ref<Text> text_;
  Node list_, option_;
  std::vector<std::string> options_;
  Callback<int> changed_;
};

// Puts its children in order, and again whenever one of them comes, goes or gets another size. What stands in a row
// about its middle makes room softly: an empty child whose size grows is a gap that opens.
class ChildLayout : public Component {
 public:
  ChildLayout();
  void Arrange();  // at once, for whoever reads places in this very frame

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
