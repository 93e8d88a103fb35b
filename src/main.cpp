// Calmo: the game, and the tools of whoever makes its levels.
#include <filesystem>

#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/draw/words.h"
#include "play/options.h"
#include "play/picture.h"

namespace {

void OpenResources(const char* program) {
  engine::inside::OpenPackage(std::filesystem::canonical(program).parent_path() / "resources");
  engine::draw::SetFonts({{"/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"},
                          {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc"}});
}

}  // namespace

int main(int count, char** words) {
  auto options = play::ReadOptions({words + 1, words + count});
  if (!options) return 1;
  OpenResources("/proc/self/exe");
  engine::SetScreen(int(options->screen.x), int(options->screen.y));
  if (options->command == "picture") return play::TakePicture(*options);
  return 0;
}
