// Takes pictures of the running game, for developers.
#ifndef STOCK_GAME_GAME_PICTURES_H
#define STOCK_GAME_GAME_PICTURES_H

#include "game/game_controller.h"
#include "services/outside.h"

// The device's photo gallery.
struct Gallery {
  virtual ~Gallery() = default;
  // Returns false if the player refuses access
  virtual Answer<bool> Save(std::string album, std::string name, std::string picture);
};

namespace GameController {

void ScreenshotForEveryLevel();                    // all levels of the current category, except dominoes
void CaptureAndSave(const std::string& fileName);  // saves a screenshot in the gallery

}  // namespace GameController
#endif
