// In these tests a string stands for a backpack: a letter for each item, a dot for a gap.
#include "puzzles/triple_match/backpack.h"

#include <gtest/gtest.h>

namespace {

using Backpack = TripleMatch::Backpack<int>;

// Creates a backpack from such a string. The value of each item is its first slot.
Backpack Packed(std::string_view letters) {
  Backpack backpack;
  // A gap starts as an item named after its index, which matches no letter and so keeps its place.
  // Equal letters must stand side by side in the string, or Insert would bring them together and
  // shift the slots.
  for (int i = 0; i < int(letters.size()); i++)
    backpack.Insert(letters[i] == '.' ? std::to_string(i) : std::string(1, letters[i]), i);
  // The gaps are cut only when all items are in, because Insert closes gaps.
  for (int i = 0; i < int(letters.size()); i++)
    if (letters[i] == '.') backpack.Remove(i);
  return backpack;
}

std::string Letters(const Backpack& backpack) {
  std::string letters;
  for (const auto& slot : backpack.AllSlots()) letters += slot ? slot->name : ".";
  // Cuts the dots behind the last item. In an empty backpack nothing is found, and npos + 1 wraps
  // to 0, which gives an empty string.
  return letters.substr(0, letters.find_last_not_of('.') + 1);
}

TEST(Backpack, InsertsItemBehindItemsOfTheSameKind) {
  struct {
    const char *before, *picked, *after;
    // Empty if the item is refused, as with AABBCCD, which has no free slot.
    std::optional<int> slot;
  } cases[] = {
      {"", "A", "A", 0},       {"AB", "C", "ABC", 2},        {"AAB", "A", "AAAB", 2}, {"ABBCDE", "A", "AABBCDE", 1},
      {"AAA", "A", "AAAA", 3}, {"A...BBC", "B", "ABBBC", 3}, {".A", "B", "AB", 1},    {"AABBCCD", "A", "AABBCCD", {}}};
  for (const auto& one : cases) {
    Backpack backpack = Packed(one.before);
    EXPECT_EQ(backpack.Insert(one.picked, 9), one.slot) << one.before;
    EXPECT_EQ(Letters(backpack), one.after) << one.before;
  }
}

// AABBCCC fills seven slots too, but its three C will merge and make room.
TEST(Backpack, IsFullOnlyIfNoTripleIsAboutToMerge) {
  for (auto [letters, isFull] :
       {std::pair{"AABBCCD", true}, {"ABCDEFG", true}, {"AABBCCC", false}, {"AABBCC", false}, {"AA.BCDE", false}})
    EXPECT_EQ(Packed(letters).IsFull(), isFull) << letters;
}

TEST(Backpack, MergesFirstThreeMatchingItemsThatHaveArrived) {
  using Slots = std::optional<std::array<int, 3>>;
  struct {
    const char* letters;
    // The value of the item to skip, which here equals its slot; -1 skips none.
    int flying;
    Slots merged;
  } cases[] = {{"BAAA", -1, {{1, 2, 3}}},
               {"AAAA", -1, {{0, 1, 2}}},
               {"AAAA", 1, {{0, 2, 3}}},
               {"AAAB", 2, {}},
               {"AABBB", -1, {}}};
  for (const auto& one : cases)
    EXPECT_EQ(Packed(one.letters).FindTriple("A", [&](int item, int) { return item != one.flying; }), one.merged)
        << one.letters;
}

// Each kind is judged alone: with three free slots, A...BCD lists all four kinds, though the eight
// missing items wouldn't fit together.
TEST(Backpack, ListsItemsMissingForTriplesThatStillFit) {
  for (auto [letters, expected] : {std::pair{"", ""},
                                   {"ABB", "A2B1"},
                                   {"AAAB", "B2"},
                                   {"ABBCDE", "B1"},
                                   {"AABBCCD", ""},
                                   {"A...BCD", "A2B2C2D2"}}) {
    std::string lacks;
    for (const auto& [name, count] : Packed(letters).Lacks()) lacks += name + std::to_string(count);
    EXPECT_EQ(lacks, expected) << letters;
  }
}

}  // namespace
