#include "play/game.h"

#include <charconv>

#include "game/level.h"

namespace play {

namespace {

int calls = 0;

std::any ToValue(const std::string& word) {
  int number = 0;
  if (word == "callback") return Callback<>([] { calls++; });
  auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
  return error == std::errc() && end == word.data() + word.size() ? std::any(number) : std::any(word);
}

}  // namespace

bool Start(const std::string& name) {
  ForgetOutcome();
  Node scene = Scene().CreateFrom(name);
  if (Ref<BaseController> level = scene.Get<BaseController>()) Run(level->Play());
  return bool(scene);
}

bool StartInCategory(const std::string& category, const std::string&) { return Start(category); }

bool Open(const std::string& screen, const std::vector<std::string>& words) {
  auto value = [&](size_t place) { return place < words.size() ? ToValue(words[place]) : std::any(); };
  return bool(ViewController::ShowView(screen, false, {value(0), value(1), value(2), value(3), value(4), value(5)}));
}

int TimesCalled() { return calls; }

}  // namespace play
