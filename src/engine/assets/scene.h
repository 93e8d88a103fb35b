// Creates nodes from a drawing and its .json file.
#ifndef ENGINE_ASSETS_SCENE_H
#define ENGINE_ASSETS_SCENE_H

#include "engine/assets/package.h"
#include "engine/objects/object.h"

namespace engine::inside {

// Returns the scene's root, or null if the scene is missing or has destroyed itself at once. `before` contains settings
// for the root's first component, which override the scene's.
Object* CreateScene(std::string_view path, Object& parent, const Json* before = nullptr);

// Loads "MakeUpBox/Up": the group Up of the drawing MakeUpBox, or else the file MakeUpBox/Up.jpg or .png, or else the
// group Up or the only sprite of the drawing Up.
std::shared_ptr<const Sprite> LoadSprite(std::string_view path, IfMissing = IfMissing::Error);

// Loads a scene, and its images in the background, so that it can be created without a delay. The scene stays in memory
// until the returned handle is destroyed.
std::shared_ptr<const void> ReadAhead(std::string_view path);
void ForgetScenes();  // frees the scenes and toy models that nothing uses

Make ComponentType(std::string_view name);

}  // namespace engine::inside
#endif
