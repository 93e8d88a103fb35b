// Plans the notifications that pets send while the game is closed: an egg is ready, a pet is hungry, good night.
#include "data/pet_data.h"
#include "engine/messages.h"
#include "engine/random.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "game/services.h"
#include "pets/needs.h"
#include "services/outside.h"

namespace {

using GameData::PetInfo;

struct Words {
  const char *title, *text;
};
using Variants = Words[3];

constexpr Words newFriend{"🌟 Surprise! 🐣", "Come and see your new adorable friend! 🐾👀💕"};
constexpr Variants hunger = {{"🍽️🔔Belly Alarm!", "😭Neighhh! I'm starving!"},
                             {"🥕Snack Moment, yum yum!", "👀Looking for a tasty snack!"},
                             {"🍎Feed Me Delicious!", "👅I'm hungry for something tasty!"}};
constexpr Variants thirst = {{"🍹Thirsty Thirsty!", "👄My mouth feels like the desert!"},
                             {"🥤Drink Time!", "💦 I could really use a drink now!"},
                             {"😣Water Please!", "🧊 I really want a cool drink!"}};
constexpr Variants morning = {{"🌅 Good Morning, Sunshine!", "☀️ Wakey - wakey, it's a new day!"},
                              {"🎶 Morning Melodies!", "😊 Start your day with a smile!"},
                              {"🍳 Bright Morning!", "🍞 Breakfast is served, yum yum!"}};
constexpr Variants bath = {{"💦Recharged in a Bath!", "🤢I need wash away the dirt!"},
                           {"😸Purr - fectly Clean！", "💦  I'm all smelly! Bath now!"},
                           {"⏰ Bubble Bath!", "😱 I can't bear this stink anymore!"}};
constexpr Variants night = {{"🥱 Yawn! Tired Paws Need Hugs!", "🐶Let's cuddle into sweet dreams."},
                            {"✨ Goodnight Cuddles!", "🌌 Have a good night, sleep well!"},
                            {"🌛 Dream With Me!", "💤 Wish you a cozy and peaceful night!"}};

struct Reminder {
  std::chrono::hours oClock;
  const Variants& words;
};
constexpr Reminder reminders[] = {{9h, morning}, {12h, hunger}, {15h, hunger}, {20h, bath}, {22h, night}};

constexpr int idBase = 100;
// The last id used, relative to idBase; saved, so that the next launch can cancel those notifications.
Saved<int> NotifidNum{"NotifidNum"};

Words OneOf(const Variants& words) { return words[Random::Int(0, std::size(words))]; }

// Subtracts the time of day from the wanted hour, and adds a day if that hour has passed: at
// 21:10, 9:00 gives -12:10 and so 11:50. At exactly the wanted hour the delay is 0, not a day.
std::chrono::seconds UntilNext(std::chrono::hours oClock) {
  const DateTime now = Now();
  const std::chrono::seconds delay = oClock - now.hour * 1h - now.minute * 1min - now.second * 1s;
  return delay < 0s ? delay + 24h : delay;
}

struct PetNotifyConfig : Singleton<PetNotifyConfig> {
  // Counts on for the whole run and isn't set back between plans, so after 101 and 102 the next
  // plan begins at 103. A new launch begins at 0 again.
  int notifiId_ = 0;

  void OnConfigPetNotification() {
    const std::vector<PetInfo>& pets = GameData::UserPetInfo().UserPetList;
    if (pets.empty()) return;
    // Must come before the planning, because a new launch uses the same ids again. With 5 saved,
    // it cancels 105 down to 101.
    for (int number = NotifidNum; number > 0; number--) The<Notices>().Cancel(idBase + number);

    for (const PetInfo& pet : pets)
      if (pet.IsEgg) Plan(Pets::SecondsToHatch(pet) * 1s, newFriend);
    // The list isn't empty here, so there is a largest element to read.
    const PetInfo& latest = *std::ranges::max_element(pets, {}, &PetInfo::UpdateOperateTimes);
    // Thirst is the text for each case in which food isn't lacking; an egg asks for neither.
    if (!latest.IsEgg) Plan(4h, OneOf(Lacks(latest, Pets::StateType::Food) ? hunger : thirst));
    for (size_t i = 0; i < pets.size(); i++) {
      // Pets take the reminders in turn, one each: the first gets 9:00, the second 12:00, and a
      // sixth gets 9:00 again.
      const Reminder& reminder = reminders[i % std::size(reminders)];
      Plan(UntilNext(reminder.oClock), OneOf(reminder.words));
    }
    // Saved after the last Plan(), since each call raises the counter.
    NotifidNum = notifiId_;
    EngineSetting::Save();
  }

  // The id and the translated texts are settled here and copied into the queued call. The counter
  // is therefore complete when the caller saves it, even if the queue runs later.
  void Plan(std::chrono::seconds delay, Words words) {
    const Notices::Notice notice{.delay = delay, .title = Translate(words.title), .text = Translate(words.text)};
    EngineMainThreadDispatcher::Enqueue([=, id = idBase + ++notifiId_] { The<Notices>().Plan(id, notice); }, false);
  }
};

const Lasting whenAsked =
    Listen("ConfigPetNotification", [] { PetNotifyConfig::Instance()->OnConfigPetNotification(); });

}  // namespace
