#include "ui/level_picker.h"

static std::string TextOf(int level) { return "关卡： " + std::to_string(level); }

void LevelPicker::Init(const ViewArguments& data) {
  resultText_->SetText(TextOf(data.Get<int>(0, 1)));
  totalLevel_ = data.Get<int>(1);
  selectLevelCallback_ = data.Get<Callback<int>>(2);
  close_->OnClick({this, &LevelPicker::Close});
}

void LevelPicker::Show() {
  const std::vector<Entry> entries = Entries();
  std::vector<std::string> texts;
  for (const Entry& entry : entries) texts.push_back(entry.text);
  myDropdown_->SetOptions(texts);
  myDropdown_->OnChange({this, [this, entries](int chosen) {
                           resultText_->SetText(entries[chosen].text);
                           selectLevelCallback_(entries[chosen].level);
                         }});
}

std::vector<LevelPicker::Entry> LevelPicker::Entries() const {
  std::vector<Entry> entries;
  for (int level = 1; level <= totalLevel_; level++) entries.push_back({TextOf(level), level});
  return entries;
}
