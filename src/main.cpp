// Calmo: the game, and the tools of whoever makes its levels.
#include <filesystem>
#include <iostream>

#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/draw/words.h"
#include "engine/run/frame.h"
#include "play/options.h"
#include "play/picture.h"
#include "play/script.h"

namespace {

void OpenResources() {
  engine::inside::OpenPackage(std::filesystem::canonical("/proc/self/exe").parent_path() / "resources");
  engine::draw::SetFonts({{"/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"},
                          {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc"}});
}

int PlayThrough(const std::string& file) {
  play::Hand hand(engine::NextFrameOfGame);
  std::string failure = play::Play(play::ReadScript(file), hand);
  if (!failure.empty()) std::cerr << failure << "\n";
  return failure.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char** words) {
  auto options = play::ReadOptions({words + 1, words + count});
  if (!options) return 1;
  OpenResources();
  engine::SetScreen(int(options->screen.x), int(options->screen.y));
  if (options->command == "picture") return play::TakePicture(*options);
  if (options->command == "test") return PlayThrough(options->name);
  return 0;
}
