#include "pets/needs.h"

#include "data/user_data.h"

namespace Pets {

namespace {

constexpr double full = 100, half = 50;
constexpr int hour = 3600, day = 24 * hour;
constexpr int slotEnds[] = {8, 12, 18, 22, 24};  // the hours at which the parts of the day end

struct Need {
  double PetInfo::* value;
  UnixTime PetInfo::* updated;
  std::string PetInfo::* wish = nullptr;
  std::string (*newWish)() = nullptr;
  const std::vector<GameData::PetResourceItem>& (*items)() = nullptr;
  int cutOff = 0;                        // after more seconds than this, the value is 0
  std::array<float, 5> secondsAPoint{};  // seconds in which a point is lost, for each part of the day
};

const Need& NeedOf(StateType type) {
  // clang-format off
  static constexpr Need needs[] = {
      {&PetInfo::Intimacy, &PetInfo::Intimacy_LastUpdateTime},
      {&PetInfo::Food, &PetInfo::Food_LastUpdateTime, &PetInfo::WantEatItemIconName,
       GameData::GetRandomFoodIconName, GameData::FoodList, 36000, {240, 288, 360, 288, 240}},
      {&PetInfo::Drink, &PetInfo::Drink_LastUpdateTime, &PetInfo::WantDrinkItemIconName,
       GameData::GetRandomDrinkIconName, GameData::DrinkList, 14400, {144, 144, 144, 144, 144}},
      {&PetInfo::Wash, &PetInfo::Wash_LastUpdateTime, &PetInfo::WantWashItemIconName,
       GameData::GetRandomWashIconName, GameData::WashToolList, 60000, {360, 450, 600, 450, 360}}};
  // clang-format on
  return needs[int(type)];
}

size_t SlotOf(int oClock) { return std::ranges::upper_bound(slotEnds, oClock) - std::begin(slotEnds); }

// Returns how many points are lost. A loss of less than a point in a part of the day is ignored, so that a pet doesn't
// get hungry while the player watches it.
double CalculateValue(const Need& need, UnixTime start, UnixTime end, float reduceRate) {
  if (end - start > need.cutOff) return full;
  const auto slots = CalculateTimeSlots(start, end);
  double decay = 0;
  for (size_t i = 0; i < slots.size(); i++)
    if (double term = double(reduceRate * (1 / need.secondsAPoint[i])) * double(slots[i]) * 0.5; term >= 1)
      decay += term;
  return decay;
}

void Add(PetInfo& pet, const Need& need, double points, UnixTime now) {
  pet.*need.value = std::clamp(pet.*need.value + points, 0.0, full);
  pet.*need.updated = now;
}

}  // namespace

// ---- Needs

double ValueOf(const PetInfo& pet, StateType type) { return pet.*NeedOf(type).value; }
bool Lacks(const PetInfo& pet, StateType type) { return ValueOf(pet, type) < half; }

std::string WishOf(const PetInfo& pet, StateType type) {
  return type == StateType::Heart ? pet.ID + "_PlayIcon" : pet.*NeedOf(type).wish;
}

std::vector<StateType> Bubbles(const PetInfo& pet, bool isGuideCompleted) {
  std::vector<StateType> bubbles;
  for (StateType type : allNeeds)
    if (!isGuideCompleted || Lacks(pet, type)) bubbles.push_back(type);
  return bubbles;
}

void UpdateCurrentPetState(PetInfo& pet, UnixTime now, float reduceRate) {
  for (StateType type : allNeeds) {
    const Need& need = NeedOf(type);
    const UnixTime since = pet.*need.updated;  // later than `now` if the clock was set back
    const double decay = type == StateType::Heart ? reduceRate * (1 / 36.f) * float(now - since)
                                                  : CalculateValue(need, since, now, reduceRate);
    Add(pet, need, -decay, now);
    if (need.wish && !std::ranges::count(need.items(), pet.*need.wish, &GameData::PetResourceItem::iconName))
      pet.*need.wish = need.newWish();  // an update of the game has removed the item that the pet wished for
  }
}

void Satisfy(PetInfo& pet, StateType type, int by, UnixTime now) {
  const Need& need = NeedOf(type);
  Add(pet, need, by, now);
  if (need.wish) pet.*need.wish = need.newWish();
}

// Not exact: the part of the day that contains `end` gets all full hours since midnight, but at most the whole absence.
// So an absence within one part of the day usually counts twice. The needs' rates are tuned to that.
std::array<std::int64_t, 5> CalculateTimeSlots(UnixTime start, UnixTime end) {
  const std::int64_t span = end - start;
  const int first = LocalTime(start).hour, last = LocalTime(end).hour;
  std::array<std::int64_t, 5> slots{};
  for (size_t i = 0; i < slots.size(); i++) slots[i] = span / day * (slotEnds[i] - (i ? slotEnds[i - 1] : 0)) * hour;
  slots[SlotOf(first)] += std::min(span, std::int64_t(slotEnds[SlotOf(first)] - first) * hour);
  slots[SlotOf(last)] += std::min(span, std::int64_t(last) * hour);
  return slots;
}

bool IsAsleep(const PetInfo& pet, UnixTime now) { return !pet.IsEgg && now - pet.UpdateOperateTimes > 2 * hour; }

int AgeInDays(const PetInfo& pet, UnixTime now) {
  return int(std::max<UnixTime>(now - UnixSecondsOf(pet.HatchTime), 0) / day) + 1;
}

// ---- Eggs

// Only the newest egg has a countdown. Older eggs are ready to hatch.
int SecondsToHatch(const PetInfo& egg) {
  return egg.IsHatchOver || egg.ID != UserData::GetLastEggID() ? 0 : UserData::GetHatchRetainTime();
}

int EggStage(int secondsToHatch) {
  if (secondsToHatch > 18 * hour) return 1;
  if (secondsToHatch > 12 * hour) return 3;
  return secondsToHatch > 6 * hour ? 5 : 7;
}

void Hatch(PetInfo& pet, UnixTime now) {
  pet.IsEgg = false;
  pet.IsHatchOver = true;
  pet.HatchTime = LocalTime(now);
  for (StateType type : allNeeds) pet.*NeedOf(type).updated = now;
}

}  // namespace Pets
