// The program: the game itself, and the commands for authors of levels.
#include <filesystem>
#include <iostream>
#include <random>

#include "data/engine_setting.h"
#include "data/translations.h"
#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/run/frame.h"
#include "engine/run/window.h"
#include "engine/store/files.h"
#include "engine/ui.h"
#include "game/start.h"
#include "game/start_setup.h"
#include "play/long_play.h"
#include "play/loudness.h"
#include "play/names.h"
#include "play/overlay.h"
#include "play/picture.h"
#include "play/poster.h"
#include "play/rough_play.h"
#include "play/sheet.h"
#include "play/tile_pictures.h"
#include "play/times.h"
#include "play/toy_sheet.h"

namespace {

bool OpenResources() {
  std::string folder = std::filesystem::canonical("/proc/self/exe").parent_path() / "resources";
  engine::inside::OpenPackage(folder);
  engine::SetTranslator([](const std::string& text) { return Translate(text); });
  if (engine::inside::IsInPackage("SplashView.scene")) return true;  // the splash screen reports any other missing file
  std::cerr << "Calmo's pictures and sounds are missing in " << folder << ". Run \"./play\" to build them.\n";
  return false;
}

bool CheckName(const play::Options& options) {
  bool needsScript = !options.command.empty() && options.command != "picture";
  std::string wrong = options.name.empty() ? "" : play::WhatIsWrongWith(options.name, needsScript);
  if (!wrong.empty()) std::cerr << wrong << "\n";
  return wrong.empty();
}

// Locks the player's data folder. It also contains the log, which a second instance would overwrite.
bool TakePlayersFolder() {
  if (!engine::LockDataFolder()) {
    std::cerr << "Calmo is already running.\n";
    return false;
  }
  engine::PrintLogFrom(engine::LogLevel::Error);
  engine::DataFolder().Write("log.txt", "");  // creates a file that only the player can read
  engine::KeepLogIn(engine::DataFolder().PathOf("log.txt"));
  if (!EngineSetting::CanSave())
    std::cerr << "Your saved game in " << engine::DataFolder().Path() << " can't be read. It is left unchanged.\n"
              << "You can play from the beginning, but your progress won't be saved.\n";
  return true;
}

bool OpenWindow() {
  if (engine::OpenGameWindow("Calmo")) return true;
  std::cerr << "Can't open a window. Without a display, \"./play picture TurnOnLight\" saves a picture of a level,\n"
               "and \"./play sheet TurnOnLight\" screenshots along its play script.\n";
  return false;
}

int RunGame(const std::string& level) {
  if (level.empty() && !TakePlayersFolder()) return 1;  // a single level is played with a temporary saved game
  if (!OpenWindow()) return 1;
  engine::Random::Seed(std::random_device{}());  // a different game each time; the other commands keep the default seed
  const engine::Lasting online = GameSetup::GoOnline();
  if (level.empty()) GameLauncher::Instance();
  else if (!play::Begin(level)) return 1;
  else if (GameSetup::InDebugMode()) GameLauncher::OpenDebugPanel();
  while (engine::NextFrameInWindow()) continue;
  return 0;
}

int Watch(const play::Options& options) {
  if (!OpenWindow()) return 1;
  play::Hand* shown = nullptr;
  play::Hand hand([&] {
    if (!engine::NextFrameInWindow([&] { play::DrawHand(*shown); })) std::exit(0);
  });
  shown = &hand;
  // Slow enough to watch. Runs with --fingers keep the tests' speed, so that they repeat a test exactly.
  if (!options.fingers) hand.SetPace(0.6f);
  std::string failure = play::Play(play::ScriptFor(options), hand);
  if (!failure.empty()) std::cerr << failure << "\n";
  hand.Wait(std::chrono::seconds(1));
  return failure.empty() ? 0 : 1;
}

// Runs a play script as fast as possible. If it fails, saves a screenshot to options.file, if set.
int Test(const play::Options& options) {
  engine::draw::Open(engine::draw::Display::Hidden, options.screen);
  play::Hand hand(engine::NextFrameOfGame);
  std::string failure = play::Play(play::ScriptFor(options), hand);
  if (failure.empty()) return 0;
  std::cerr << failure << "\n";
  if (!options.file.empty()) play::SavePicture(options.file, &hand);
  return 1;
}

}  // namespace

int main(int count, char** words) {
  auto options = play::ReadOptions({words + 1, words + count});
  if (!options) return 1;
  engine::PrintLogFrom(engine::LogLevel::Warning);  // authors don't need the detailed log
  if (!OpenResources()) return 1;
  if (options->command == "toy") return play::WriteToySheet(*options);
  if (options->command == "poster") return play::WritePoster(*options);
  if (options->command != "through" && !CheckName(*options)) return 1;
  engine::SetScreen(int(options->screen.x), int(options->screen.y));
  bool isUnsaid = options->command.empty() && options->language.empty();
  LocalizationManager::ChooseLanguage(isUnsaid ? engine::DeviceLocale() : options->language);
  if (LocalizationManager::customLanguage == LocalizationManager::CustomLanguage::None && !options->language.empty() &&
      !options->language.starts_with("en")) {
    std::cerr << "Unknown language " << options->language << ". See \"./play --help\".\n";
    return 1;
  }
  if (options->command == "picture") return play::TakePicture(*options);
  if (options->command == "sheet") return play::WriteSheet(*options);
  if (options->command == "watch") return Watch(*options);
  if (options->command == "tiles")
    return options->name.empty() ? play::MakeTilePictures() : play::MakeTilePicture(play::LevelNamed(options->name));
  if (options->command == "times") return options->name.empty() ? play::TimeLevels() : play::TimeLevel(options->name);
  if (options->command == "loudness")
    return options->name.empty() ? play::TellLoudnessOfAll() : play::TellLoudness(*options);
  if (options->command == "test") return Test(*options);
  if (options->command == "through") return play::PlayThrough(*options);
  return RunGame(options->name);
}
