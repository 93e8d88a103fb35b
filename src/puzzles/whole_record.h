// Reads JSON files in which no member may be missing, because an incomplete puzzle can't be played.
#ifndef PUZZLES_WHOLE_RECORD_H
#define PUZZLES_WHOLE_RECORD_H

#include <algorithm>

#include "engine/store/record.h"
#include "foundation/res_manager.h"

// Whether `said` has all members of Record, and a list for each member that is a list.
template <class Record> bool IsWhole(const Json& said) {
  const Json whole = ToJson(Record());
  return std::ranges::all_of(whole.AllMembers(), [&](const Json::Member& member) {
    const Json* value = said.Find(member.name);
    return value && value->IsList() == member.value.IsList();
  });
}

// Returns false and logs an error if the file is missing, broken or incomplete.
template <class Record> bool ReadWhole(const std::string& file, Record& record) {
  if (!ResManager::IsExist(file)) return ResManager::LogMissing(file), false;
  const Json said = ResManager::Load<Json>(file);
  if (IsWhole<Record>(said) && FromJson(said, record)) return true;
  return LogError(file + " is incomplete"), false;
}

#endif
