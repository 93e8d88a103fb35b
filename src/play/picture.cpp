/*
 * Runs a level without a visible window and writes a frame of it to an image file. The order
 * matters: the scene is drawn first, then the overlays, and draw::Read takes the result.
 */
#include "play/picture.h"

#include <fstream>
#include <iostream>

#include "engine/draw/scene.h"
#include "engine/run/frame.h"
#include "play/overlay.h"
#include "play/script.h"

namespace play {

bool Save(const draw::Picture& picture, const std::string& file) {
  std::vector<std::uint8_t> bytes = file.ends_with(".jpg") ? draw::ToJpg(picture, 85) : draw::ToPng(picture);
  std::ofstream out(file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
  // Closing writes what is still buffered, so a full disk shows up before the check below.
  out.close();
  if (out) std::cout << file << std::endl;
  else std::cerr << "Can't write " << file << "\n";
  return bool(out);
}

bool SavePicture(const std::string& file, const Hand* hand) {
  inside::DrawScene();
  if (hand) DrawHand(*hand);
  return Save(draw::Read(), file);
}

int TakePicture(const Options& options) {
  draw::Open(draw::Display::Hidden, options.screen);
  if (!Begin(options.name)) return 1;
  // Rounds to whole frames at 60 per second and plays one more: 0.5 s gives 31 frames, and 0 s
  // still gives one.
  for (int frames = int(options.after.count() * 60 + 0.5f); frames >= 0; frames--) NextFrameOfGame();
  inside::DrawScene();
  if (options.showsGrid) DrawGrid();
  if (options.showsColliders) DrawColliders();
  if (options.showsNames) DrawNames();
  return Save(draw::Read(), options.file.empty() ? options.name + ".png" : options.file) ? 0 : 1;
}

}  // namespace play
