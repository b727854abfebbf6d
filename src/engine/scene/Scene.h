#pragma once
#include <memory>
#include <string>

#include "engine/motion/AsyncOperation.h"

namespace engine {

class Assets;

// A scene is a template: its root object stands for the scene, what is directly below are the scene's own objects.
// World::Root().Find(name) is a loaded one, and Destroy unloads it; what is moved to World::Root() outlives it.
//
// It is read and made in the next frames, unless whoever has asked lets go of the operation before: the assets are
// needed until then, no longer. A scene that isn't there is logged, and never completes.
std::shared_ptr<AsyncOperation> LoadScene(std::string name, Assets& assets);

}  // namespace engine
