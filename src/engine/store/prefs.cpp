#include "engine/store/prefs.h"

#include "engine/store/journal.h"

namespace engine {

namespace {

constexpr size_t longText = 1000;  // bytes; such texts are rarely written, and don't slow down the small values

}  // namespace

using inside::Journal;

Preferences::Preferences(const std::string& path)
    : values_(std::make_unique<Journal>(path)), longTexts_(std::make_unique<Journal>(path + ".texts")) {
  if (IsKept()) {  // both or none: a value in one takes the place of that in the other
    values_->BeginWriting();
    longTexts_->BeginWriting();
  }
  for (const auto& [key, value] : values_->All()) longTexts_->Delete(key);  // the game died before it did that
}

Preferences::~Preferences() = default;

bool Preferences::IsKept() const { return values_->MayBeWritten() && longTexts_->MayBeWritten(); }

template <class T> const T* Preferences::Find(std::string_view key) const {
  const Journal::Value* value = values_->Find(key);
  if (!value) value = longTexts_->Find(key);
  return value ? std::get_if<T>(value) : nullptr;
}

int Preferences::GetInt(std::string_view key, int otherwise) const {
  const int* value = Find<int>(key);
  return value ? *value : otherwise;
}

float Preferences::GetReal(std::string_view key, float otherwise) const {
  const float* value = Find<float>(key);
  return value ? *value : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) const {
  const std::string* value = Find<std::string>(key);
  return value ? *value : std::string(otherwise);
}

bool Preferences::Has(std::string_view key) const { return values_->Find(key) || longTexts_->Find(key); }

void Preferences::SetInt(std::string_view key, int value) {
  values_->Set(key, value);
  longTexts_->Delete(key);
}

void Preferences::SetReal(std::string_view key, float value) {
  values_->Set(key, value);
  longTexts_->Delete(key);
}

void Preferences::SetText(std::string_view key, std::string_view value) {
  bool isLong = value.size() > longText;
  (isLong ? longTexts_ : values_)->Set(key, std::string(value));
  (isLong ? values_ : longTexts_)->Delete(key);
}

void Preferences::Delete(std::string_view key) {
  values_->Delete(key);
  longTexts_->Delete(key);
}

void Preferences::DeleteAll() {
  values_->DeleteAll();
  longTexts_->DeleteAll();
}

void Preferences::Save() {
  values_->Save();
  longTexts_->Save();
}

}  // namespace engine
