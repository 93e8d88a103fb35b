#include "engine/store/prefs.h"

#include "engine/store/journal.h"

namespace engine {

namespace {

// In bytes. Longer texts go to a file of their own: they rarely change, and must not slow down the small values.
constexpr size_t longText = 10'000;

}  // namespace

using inside::Journal;

Preferences::Preferences(const std::string& path)
    : values_(std::make_unique<Journal>(path)), longTexts_(std::make_unique<Journal>(path + ".texts")) {
  if (!CanSave()) return;  // if one file can't be written, writes to neither, because their values belong together
  values_->BeginWriting();
  longTexts_->BeginWriting();
}

Preferences::~Preferences() = default;

bool Preferences::CanSave() const { return values_->MayBeWritten() && longTexts_->MayBeWritten(); }
bool Preferences::HasUnsavedChanges() const { return values_->HasUnsavedChanges() || longTexts_->HasUnsavedChanges(); }
bool Preferences::WasDamaged() const { return values_->WasDamaged() || longTexts_->WasDamaged(); }

// A key stays in the same file, however long its value becomes: moving it would take two writes, and either could fail.
// Earlier versions moved texts that grew, and may have left the old text behind.
Journal& Preferences::JournalOf(std::string_view key, size_t size) const {
  if (longTexts_->Find(key)) return *longTexts_;
  return size <= longText || values_->Find(key) ? *values_ : *longTexts_;
}

template <class T> const T* Preferences::Find(std::string_view key) const {
  const Journal::Value* value = JournalOf(key).Find(key);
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

bool Preferences::Has(std::string_view key) const { return JournalOf(key).Find(key); }

void Preferences::SetInt(std::string_view key, int value) { JournalOf(key).Set(key, value); }
void Preferences::SetReal(std::string_view key, float value) { JournalOf(key).Set(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) {
  JournalOf(key, value.size()).Set(key, std::string(value));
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
