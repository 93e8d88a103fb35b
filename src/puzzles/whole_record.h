// Records that count only as a whole: a puzzle without one of its parts can't be played.
#ifndef PUZZLES_WHOLE_RECORD_H
#define PUZZLES_WHOLE_RECORD_H

#include <algorithm>

#include "engine/store/record.h"
#include "foundation/res_manager.h"

// It says all members, and a list for each list.
template <class Record> bool IsWhole(const Json& said) {
  const Json whole = ToJson(Record());
  return std::ranges::all_of(whole.AllMembers(), [&](const Json::Member& member) {
    const Json* value = said.Find(member.name);
    return value && value->IsList() == member.value.IsList();
  });
}

// False: the file is missing, broken or lacks a member, and the log says so.
template <class Record> bool ReadWhole(const std::string& file, Record& record) {
  if (!ResManager::IsExist(file)) return ResManager::LogMissing(file), false;
  const Json said = ResManager::Load<Json>(file);
  if (IsWhole<Record>(said) && FromJson(said, record)) return true;
  return LogError(file + " is incomplete"), false;
}

#endif
