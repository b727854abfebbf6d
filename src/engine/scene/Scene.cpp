#include "engine/scene/Scene.h"

#include "engine/motion/Frame.h"
#include "engine/scene/Template.h"

namespace engine {

static Routine Load(std::shared_ptr<AsyncOperation> operation, std::string name, Assets& assets) {
    co_await NextFrame();
    auto scene = assets.Find<const Template>(name);
    if (!scene) throw std::runtime_error("no scene '" + name + "'");
    operation->progress = 0.5f;
    co_await NextFrame();
    scene->Instantiate(World::Root());
    operation->progress = 1;
    operation->completed.Raise();
}

std::shared_ptr<AsyncOperation> LoadScene(std::string name, Assets& assets) {
    static const struct { Life life; } loading;
    auto operation = std::make_shared<AsyncOperation>();
    Frame::Instance().routines.Start(&loading, Load(operation, std::move(name), assets));
    return operation;
}

}  // namespace engine
