// Pictures of the running game, for those who make it.
#ifndef STOCK_GAME_GAME_PICTURES_H
#define STOCK_GAME_GAME_PICTURES_H

#include "game/game_controller.h"
#include "services/outside.h"

// The player's own pictures
struct Gallery {
  virtual ~Gallery() = default;
  virtual Answer<bool> Save(std::string album, std::string name, std::string picture);  // false: the player says no
};

namespace GameController {

void ScreenshotForEveryLevel();                    // of the current category
void CaptureAndSave(const std::string& fileName);  // what is to be seen now, in the player's gallery

}  // namespace GameController
#endif
