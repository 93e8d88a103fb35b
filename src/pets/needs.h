// What a pet needs, and how an egg ripens: plain functions of its record and the clock. None of them saves.
#ifndef PETS_NEEDS_H
#define PETS_NEEDS_H

#include <array>

#include "data/pet_data.h"

namespace Pets {

using GameData::PetInfo;
using UnixTime = std::int64_t;  // seconds

// ---- Needs. At 100 nothing is lacking.

enum class StateType { Heart, Food, Water, Washer };
constexpr StateType allNeeds[] = {StateType::Heart, StateType::Food, StateType::Water, StateType::Washer};

double ValueOf(const PetInfo&, StateType);
bool Lacks(const PetInfo&, StateType);                                  // it is below a half
std::string WishOf(const PetInfo&, StateType);                          // the icon of what it would like best
std::vector<StateType> Bubbles(const PetInfo&, bool isGuideCompleted);  // what it asks for

void UpdateCurrentPetState(PetInfo&, UnixTime now, float reduceRate);  // all fall by the time that has passed
void Satisfy(PetInfo&, StateType, int by, UnixTime now);               // after an item it wishes for another

// The seconds that count for each part of the day: night, morning, afternoon, evening, night
std::array<std::int64_t, 5> CalculateTimeSlots(UnixTime start, UnixTime end);

bool IsAsleep(const PetInfo&, UnixTime now);  // nobody has looked after it for two hours; to save it wakes it
int AgeInDays(const PetInfo&, UnixTime now);  // 1 on its first day

// ---- Eggs

int SecondsToHatch(const PetInfo& egg);
int EggStage(int secondsToHatch);  // 1, 3, 5 or 7: the clip that it rests in. The one before leads there.
void Hatch(PetInfo&, UnixTime now);

}  // namespace Pets

#endif
