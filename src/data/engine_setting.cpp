/*
 * Passes reads and writes of the player's saved data on to one Preferences object, which is opened
 * from the "prefs" path at the first call and then shared by the functions here. Reopen drops that
 * object, so the next call opens it anew.
 */
#include "data/engine_setting.h"

#include <memory>

#include "engine/store/files.h"
#include "engine/store/prefs.h"

namespace {

std::unique_ptr<Preferences> opened;

// The reference is valid until Reopen destroys the object, so callers use it at once and don't
// keep it.
Preferences& Store() {
  if (!opened) opened = std::make_unique<Preferences>(DataFolder().PathOf("prefs"));
  return *opened;
}

}  // namespace

namespace EngineSetting {

bool Has(std::string_view key) { return Store().Has(key); }
int GetInt(std::string_view key, int otherwise) { return Store().GetInt(key, otherwise); }
bool GetBool(std::string_view key, bool otherwise) { return GetInt(key, otherwise) != 0; }
float GetFloat(std::string_view key, float otherwise) { return Store().GetReal(key, otherwise); }
std::string GetString(std::string_view key, std::string_view otherwise) { return Store().GetText(key, otherwise); }

void SetInt(std::string_view key, int value) { Store().SetInt(key, value); }
void SetFloat(std::string_view key, float value) { Store().SetReal(key, value); }
void SetString(std::string_view key, std::string_view value) { Store().SetText(key, value); }
void Remove(std::string_view key) { Store().Delete(key); }
void RemoveAll() { Store().DeleteAll(); }

bool CanSave() { return Store().CanSave(); }
bool HasUnsavedChanges() { return Store().HasUnsavedChanges(); }
bool WasDamaged() { return Store().WasDamaged(); }
void Save() { Store().Save(); }
void Reopen() { opened = nullptr; }

}  // namespace EngineSetting
