// A picture and the text beside it become things.
#ifndef ENGINE_ASSETS_SCENE_H
#define ENGINE_ASSETS_SCENE_H

#include "engine/assets/package.h"
#include "engine/objects/object.h"

namespace engine::inside {

// A thing with all that the scene holds. `before`: settings of its own component that go before the scene's.
Object* CreateScene(std::string_view path, Object& parent, const Json* before = nullptr);

// "MakeUpBox/Up": of the drawing MakeUpBox, the group Up; else the file MakeUpBox/Up.jpg; else the drawing Up, if that
// is a single picture
std::shared_ptr<const Sprite> LoadSprite(std::string_view path, IfMissing = IfMissing::Error);

// Reads it and its pictures beside the game, so that nobody waits for them later. They stay as long as this is kept.
std::shared_ptr<const void> ReadAhead(std::string_view path);
void ForgetScenes();  // and toys: those that nobody uses are read again at the next call

Make ComponentType(std::string_view name);

}  // namespace engine::inside
#endif
