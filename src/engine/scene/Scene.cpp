#include "engine/scene/Scene.h"

#include "engine/motion/Frame.h"
#include "engine/scene/Template.h"

namespace engine {

// The assets live at least as long as whoever waits for the scene: before each use of them somebody must still wait.
static Routine Load(std::weak_ptr<AsyncOperation> waitedFor, std::string name, Assets& assets) {
    co_await NextFrame();
    std::shared_ptr<const Template> scene;
    if (auto operation = waitedFor.lock()) {
        scene = assets.Find<const Template>(name);
        if (!scene) throw std::runtime_error("no scene '" + name + "'");
        operation->progress = 0.5f;
    }
    co_await NextFrame();
    if (auto operation = waitedFor.lock()) {
        scene->Instantiate(World::Root());
        operation->progress = 1;
        operation->completed.Raise();
    }
}

std::shared_ptr<AsyncOperation> LoadScene(std::string name, Assets& assets) {
    static const struct { Life life; } loading;
    auto operation = std::make_shared<AsyncOperation>();
    Frame::Instance().routines.Start(&loading, Load(operation, std::move(name), assets));
    return operation;
}

}  // namespace engine
