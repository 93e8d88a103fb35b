// Records that count only as a whole: a puzzle without one of its parts can't be played.
#ifndef PUZZLES_WHOLE_RECORD_H
#define PUZZLES_WHOLE_RECORD_H

#include <algorithm>

#include "engine/store/record.h"

// It says all members, and a list for each list.
template <class Record> bool IsWhole(const engine::Json& said) {
  const engine::Json whole = engine::ToJson(Record());
  return std::ranges::all_of(whole.AllMembers(), [&](const engine::Json::Member& member) {
    const engine::Json* value = said.Find(member.name);
    return value && value->IsList() == member.value.IsList();
  });
}

#endif
