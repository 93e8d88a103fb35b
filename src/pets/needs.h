// The needs of pets, and the hatching of eggs: functions of a pet's record and the time. None of them saves the pet.
#ifndef PETS_NEEDS_H
#define PETS_NEEDS_H

#include <array>

#include "data/pet_data.h"

namespace Pets {

using GameData::PetInfo;
using UnixTime = std::int64_t;

// ---- Needs. Their values go from 0 (worst) to 100 (satisfied).

enum class StateType { Heart, Food, Water, Washer };
constexpr StateType allNeeds[] = {StateType::Heart, StateType::Food, StateType::Water, StateType::Washer};

double ValueOf(const PetInfo&, StateType);
bool Lacks(const PetInfo&, StateType);          // the value is below 50
std::string WishOf(const PetInfo&, StateType);  // icon of the item that the pet wishes for
// The needs that get a bubble: all of them until the tutorial is completed, then those that are lacking.
std::vector<StateType> Bubbles(const PetInfo&, bool isGuideCompleted);

// Lowers all values by the time since their last update.
void UpdateCurrentPetState(PetInfo&, UnixTime now, float reduceRate);
// Raises the value. If the need is satisfied by items, the pet then wishes for another item.
void Satisfy(PetInfo&, StateType, int by, UnixTime now);

// The seconds to count for each part of the day: until 8:00, 12:00, 18:00, 22:00 and 24:00.
std::array<std::int64_t, 5> CalculateTimeSlots(UnixTime start, UnixTime end);

bool IsAsleep(const PetInfo&, UnixTime now);  // more than two hours since the pet was last saved; saving wakes it
int AgeInDays(const PetInfo&, UnixTime now);  // 1 in the first 24 hours

// ---- Eggs

int SecondsToHatch(const PetInfo& egg);
// Returns the number of the clip that the egg loops: 1, 3, 5 or 7. Clips 2, 4 and 6 are the transitions between these.
int EggStage(int secondsToHatch);
void Hatch(PetInfo&, UnixTime now);

}  // namespace Pets

#endif
