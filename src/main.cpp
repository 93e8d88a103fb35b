// Calmo: the game, and the tools of whoever makes its levels.
#include <filesystem>
#include <iostream>
#include <random>

#include "data/game_setup.h"
#include "data/translations.h"
#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/run/frame.h"
#include "engine/run/window.h"
#include "engine/store/files.h"
#include "engine/store/web.h"
#include "engine/ui.h"
#include "game/start.h"
#include "play/game.h"
#include "play/overlay.h"
#include "play/picture.h"
#include "play/script.h"
#include "play/sheet.h"
#include "play/tile_pictures.h"
#include "play/times.h"

namespace {

void OpenResources() {
  engine::inside::OpenPackage(std::filesystem::canonical("/proc/self/exe").parent_path() / "resources");
  engine::SetTranslator([](const std::string& text) { return Translate(text); });
}

bool OpenWindow() {
  if (engine::OpenGameWindow("Calmo")) return true;
  std::cerr << "There is no display here to play on. \"./play picture TurnOnLight\" writes a picture of a level,\n"
               "and \"./play sheet TurnOnLight\" a sheet of pictures along the way.\n";
  return false;
}

int RunGame(const std::string& level) {
  if (level.empty() && !engine::LockDataFolder()) {  // one level by itself has a saved game of its own
    std::cerr << "Calmo is running already.\n";
    return 1;
  }
  if (!OpenWindow()) return 1;
  engine::Random::Seed(std::random_device{}());  // another game each time; play scripts always get the same one
  engine::UseWeb(std::make_unique<engine::HostedWeb>(GameSetup::appConfig().Hosts));
  if (level.empty()) GameLauncher::Instance();
  else if (!play::Start(level)) return 1;
  while (engine::NextFrameInWindow()) continue;
  return 0;
}

int Watch(const std::string& name) {
  if (!OpenWindow()) return 1;
  play::Hand* shown = nullptr;
  play::Hand hand([&] {
    if (!engine::NextFrameInWindow([&] { play::DrawHand(*shown); })) std::exit(0);
  });
  shown = &hand;
  hand.SetPace(0.6f);
  std::string failure = play::Play(play::ReadScript(play::FindScript(name)), hand);
  if (!failure.empty()) std::cerr << failure << "\n";
  hand.Wait(std::chrono::seconds(1));
  return failure.empty() ? 0 : 1;
}

// As fast as the machine can. When it fails and a file is named, that gets a picture of what was to be seen.
int Test(const play::Options& options) {
  engine::draw::Open(engine::draw::Display::Hidden, options.screen);
  play::Hand hand(engine::NextFrameOfGame);
  std::string failure = play::Play(play::ReadScript(play::FindScript(options.name)), hand);
  if (failure.empty()) return 0;
  std::cerr << failure << "\n";
  if (!options.file.empty()) play::SavePicture(options.file, &hand);
  return 1;
}

}  // namespace

int main(int count, char** words) {
  auto options = play::ReadOptions({words + 1, words + count});
  if (!options) return 1;
  if (!options->command.empty())  // what a player does is told to testers of the game, not to makers of levels
    engine::ListenToLog([](engine::LogLevel level, const std::string&) { return level >= engine::LogLevel::Warning; });
  OpenResources();
  engine::SetScreen(int(options->screen.x), int(options->screen.y));
  bool isUnsaid = options->command.empty() && options->language.empty();
  LocalizationManager::ChooseLanguage(isUnsaid ? engine::DeviceLocale() : options->language);
  if (options->command == "picture") return play::TakePicture(*options);
  if (options->command == "sheet") return play::WriteSheet(*options);
  if (options->command == "watch") return Watch(options->name);
  if (options->command == "tiles")
    return options->name.empty() ? play::MakeTilePictures() : play::MakeTilePicture(options->name);
  if (options->command == "times") return options->name.empty() ? play::TimeLevels() : play::TimeLevel(options->name);
  if (options->command == "test") return Test(*options);
  return RunGame(options->name);
}
