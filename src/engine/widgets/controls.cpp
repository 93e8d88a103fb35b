#include "engine/controls.h"

#include <algorithm>

#include "engine/camera.h"
#include "engine/inside.h"
#include "engine/touches.h"
#include "engine/widgets/area.h"

namespace engine {

using inside::Object;

namespace {

Vec FingerAt(const Node& node, const Finger& finger) {
  return node.ToLocal(CameraNamed("UICamera")->ToWorld({finger.position.x, finger.position.y, 10}));
}

}  // namespace

// ---- Slider

Slider::Slider() : knob_(Child("Knob")), value_(FromScene("value", 1)) {
  if (Node fill = object.Child("Fill")) fill_ = fill.Add<Image>();
  SetValue(value_);
}

void Slider::SetValue(float value) {
  value_ = std::clamp(value, 0.f, 1.f);
  Rect track = inside::AreaOf(*Object::Of(object));
  float end = track.height / 2;
  if (knob_) knob_.SetLocalPosition({.x = track.x + end + (track.width - 2 * end) * value_});
  if (fill_) fill_->SetFill(value_);
}

void Slider::MoveTo(const Finger& finger) {
  Rect track = inside::AreaOf(*Object::Of(object));
  float before = value_;
  SetValue((FingerAt(object, finger).x - track.x - track.height / 2) / (track.width - track.height));
  if (value_ != before) changed_(value_);
}

bool Slider::HandlePress(const Finger& finger) {
  MoveTo(finger);
  return true;
}
bool Slider::HandleDragBegin(const Finger&) { return true; }
void Slider::HandleDrag(const Finger& finger) { MoveTo(finger); }
COMPONENT(Slider);

// ---- Switch

Switch::Switch()
    : on_(Child("On")),
      off_(Child("Off")),
      knob_(object.Child("Knob")),
      isOn_(FromScene("isOn", true)),
      progress_(isOn_) {
  if (knob_) knobAt_ = knob_.LocalPosition();
  OnClick({this, &Switch::Flip});
  on_.Show();
  off_.Show();
  Show();
}

void Switch::Set(bool isOn) {
  isOn_ = isOn;
  progress_ = isOn;
  Show();
}

void Switch::Flip() {
  isOn_ = !isOn_;
  changed_(isOn_);
}

void Switch::EveryFrame(Seconds time) {
  Button::EveryFrame(time);
  constexpr float speed = 0.3f;  // fraction of the remaining distance per frame
  float end = isOn_;
  if (progress_ == end) return;
  progress_ += (end - progress_) * speed;
  if (std::abs(end - progress_) < 0.01f) progress_ = end;
  Show();
}

void Switch::Show() {
  on_.SetAlpha(progress_);
  off_.SetAlpha(progress_ < 1 ? 1 : 0);  // stays opaque behind on_, so that the background doesn't shine through
  if (knob_) knob_.SetLocalPosition({.x = knobAt_.x * (2 * progress_ - 1)});
}
COMPONENT(Switch);

// ---- Text input

namespace {

Ref<TextInput> focus;

bool BeginsLetter(char byte) { return (byte & 0xc0) != 0x80; }

void EraseLast(std::string& text) {
  while (!text.empty() && !BeginsLetter(text.back())) text.pop_back();
  if (!text.empty()) text.pop_back();
}

}  // namespace

TextInput::TextInput()
    : text_(Child("Text")),
      hint_(object.Child("Hint")),
      caret_(object.Child("Caret")),
      longest_(FromScene("longest", 10)) {
  Show();
}

int TextInput::Letters() const { return int(std::ranges::count_if(value_, BeginsLetter)); }

void TextInput::SetValue(std::string_view value) {
  value_ = value;
  while (Letters() > longest_) EraseLast(value_);
  Show();
}

void TextInput::Show() {
  if (text_) text_->SetText(value_);
  if (hint_) hint_.Show(IsBlank() && !HasFocus());
  if (!caret_) return;
  caret_.Show(HasFocus() && frames_ / 32 % 2 == 0);
  if (text_) caret_.SetLocalPosition({.x = text_.LocalPosition().x + text_->Size().x / 2 + 8});
}

void TextInput::EveryFrame(Seconds) {
  if (HasFocus() && ++frames_ % 32 == 0) Show();
}

bool TextInput::HasFocus() const { return focus && focus == object; }

void TextInput::Focus() {
  if (HasFocus()) return;
  if (focus) focus->LeaveFocus();
  focus = this;
  frames_ = 0;
  Show();
  focused_(true);
}

void TextInput::LeaveFocus() {
  if (!HasFocus()) return;
  focus = nullptr;
  Show();
  focused_(false);
}

bool TextInput::IsWanted() { return bool(focus); }

// Adds letters to the input that has the focus. An old text of only invisible characters is replaced: the player can't
// see it, but it would count towards the maximum length.
void TextInput::Type(std::string_view letters) {
  if (!focus) return;
  focus->SetValue((focus->IsBlank() ? "" : focus->value_) + std::string(letters));
  focus->changed_();
}

void TextInput::EraseLetter() {
  if (!focus || focus->value_.empty()) return;
  EraseLast(focus->value_);
  focus->Show();
  focus->changed_();
}

void TextInput::Finish() {
  if (focus) focus->LeaveFocus();
}
COMPONENT(TextInput);

// ---- Drop-down list

DropDown::DropDown() : text_(Child("Text")), list_(Child("Options")), option_(list_.Child("Option")) {
  list_.Hide();
  option_.Hide();
  SetOptions(FromScene("options", std::vector<std::string>()));
}

void DropDown::SetOptions(std::vector<std::string> options) {
  options_ = std::move(options);
  for (Node old : list_.Children())
    if (old != option_) old.Destroy();
  float height = inside::AreaWithAllBelow(Object::Must(option_)).height;
  Vec first = option_.LocalPosition();
  for (int i = 0; i < int(options_.size()); i++) {
    Node option = list_.CreateCopy(option_);
    option.SetName("Option" + std::to_string(i));
    option.SetLocalPosition({.y = first.y - height * float(i)});
    option.Show();
    if (auto texts = option.All<Text>(); !texts.empty()) texts[0]->SetText(options_[i]);
    option.Add<Button>()->OnClick({this, [this, i] {
                                     Choose(i);
                                     list_.Hide();
                                     changed_(i);
                                   }});
  }
  Choose(options_.empty() ? -1 : 0);
}

void DropDown::Choose(int option) {
  if (option >= int(options_.size())) return;
  text_->SetText(option < 0 ? std::string() : options_[option]);
}

void DropDown::HandleClick(const Finger&) { list_.Show(!list_.IsShown()); }
COMPONENT(DropDown);

// ---- Rows, columns, grids

ChildLayout::ChildLayout()
    : spacing_(FromScene("spacing", 0)), padding_(FromScene("padding", 0)), isCentred_(FromScene("isCentred", true)) {}

std::vector<std::pair<Node, Vec>> ChildLayout::Shown() const {
  std::vector<std::pair<Node, Vec>> shown;
  for (Object* child : Object::Must(object).children) {
    if (!child->isActive) continue;
    Rect area = inside::AreaWithAllBelow(*child);
    shown.emplace_back(child->Handle(), Vec(area.width, area.height));
  }
  return shown;
}

void ChildLayout::AfterMoves(Seconds) {
  if (Shown() != arranged_) Arrange();
}

void ChildLayout::Arrange() {
  arranged_ = Shown();
  std::vector<Vec> sizes;
  for (auto& [child, size] : arranged_) sizes.push_back(size);
  for (size_t i = 0; i < arranged_.size(); i++) {
    Node child = arranged_[i].first;
    child.SetLocalPosition(PlaceOf(i, sizes) - inside::AreaWithAllBelow(Object::Must(child)).Centre());
  }
}

namespace {

// Returns the centre of one item in a row, measured from the start of the row, or with isCentred from its middle.
float Along(size_t which, const std::vector<Vec>& sizes, float Vec::* side, float spacing, bool isCentred) {
  float at = 0, middle = 0;
  for (size_t i = 0; i < sizes.size(); i++) {
    if (i == which) middle = at + sizes[i].*side / 2;
    at += sizes[i].*side + spacing;
  }
  return isCentred ? middle - (at - spacing) / 2 : middle;
}

}  // namespace

// Returns the centre of a child. The origin is the middle of the row if it is centred, or else the upper left corner.
Vec ChildLayout::PlaceOf(size_t which, const std::vector<Vec>& sizes) const {
  float x = Along(which, sizes, &Vec::x, spacing_, isCentred_);
  return isCentred_ ? Vec(x, 0) : Vec(x + padding_, -padding_ - sizes[which].y / 2);
}

Vec Column::PlaceOf(size_t which, const std::vector<Vec>& sizes) const {
  float y = Along(which, sizes, &Vec::y, spacing_, isCentred_);
  return isCentred_ ? Vec(0, -y) : Vec(padding_ + sizes[which].x / 2, -y - padding_);
}

Grid::Grid() : columns_(std::max(int(FromScene("columns", 2)), 1)), rowSpacing_(FromScene("rowSpacing", spacing_)) {}

Vec Grid::PlaceOf(size_t which, const std::vector<Vec>& sizes) const {
  Vec cell;
  for (Vec size : sizes) cell = {std::max(cell.x, size.x), std::max(cell.y, size.y)};
  int rows = (int(sizes.size()) + columns_ - 1) / columns_, column = int(which) % columns_, row = int(which) / columns_;
  Vec step(cell.x + spacing_, cell.y + rowSpacing_);
  if (isCentred_)
    return {(float(column) - float(columns_ - 1) / 2) * step.x, -(float(row) - float(rows - 1) / 2) * step.y};
  return {padding_ + cell.x / 2 + float(column) * step.x, -padding_ - cell.y / 2 - float(row) * step.y};
}
COMPONENT(Row);
COMPONENT(Column);
COMPONENT(Grid);

}  // namespace engine
