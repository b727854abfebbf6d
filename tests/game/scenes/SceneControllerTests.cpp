/*
 * Loads, activates and disposes of scenes through a real SceneController. The fixture is also the
 * source of assets: it makes a template from the bare name of a scene, and the Island in it writes
 * each step of its life into one shared string. The tests compare that string, so the order of the
 * steps counts as much as their number. Load drives the loading process by running the hub.
 */
#include "game/scenes/SceneController.h"

#include <gmock/gmock.h>

#include "LogLines.h"
#include "core/Hub.h"
#include "core/process/ProcessFactory.h"
#include "engine/content/Assets.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"

namespace {

using namespace game::scenes;

std::string heard;

class Island final : public BaseScene {
public:
    Island() : BaseScene("Island") {}

private:
    std::shared_ptr<core::Process> PerformCreateInitProcess() override {
        return core::ProcessFactory::FromSyncAction([] { heard += "init "; });
    }
    void PerformActivate() override { heard += "activate "; }
    void PerformDeactivate() override { heard += "deactivate "; }
    void PerformDispose() override { heard += "dispose "; }
};
COMPONENT(Island)

struct Scenes : testing::Test, engine::Assets {
    Scenes() { heard.clear(); }
    std::shared_ptr<void> FindAny(const std::type_info&, std::string_view name) override {
        // A name other than "Empty" gets an Island, so "Desert" loads well but holds a component
        // that calls itself by another name.
        const std::string component = name == "Empty" ? "" : "<Island/>";
        return std::make_shared<engine::Template>(std::string(name), "<object>" + component + "</object>", "", *this);
    }
    bool Load(const std::string& name) {
        bool done = false;
        auto process = controller.GetLoadSceneProcess(name, *this);
        process->Execute([&] { done = true; });
        hub.Run(5);
        // The callback refers to the local variable done, so a process that is still unfinished
        // has to end before this method returns.
        process->KillIfIncomplete();
        return done;
    }
    LogLines log;
    Hub hub;
    SceneController controller;
};

TEST_F(Scenes, AreLoadedOnceAndAgainAfterTheirEnd) {
    EXPECT_TRUE(Load("Island"));
    EXPECT_TRUE(Load("Island"));
    // The second load succeeds without another "init", so the scene that is already there is used
    // again.
    EXPECT_EQ(heard, "init ");
    controller.FindScene("Island")->Dispose();
    EXPECT_FALSE(controller.FindScene("Island"));
    EXPECT_TRUE(Load("Island"));
    EXPECT_EQ(heard, "init dispose init ");
}

TEST_F(Scenes, OneIsActiveAtATime) {
    Load("Island");
    BaseScene& island = *controller.FindScene("Island");
    Subscriptions listeners;
    listeners += island.OnActivate.Add([] { heard += "active "; });
    listeners += island.OnDeactivate.Add([] { heard += "ending "; });
    // Drops the "init" that loading has written.
    heard.clear();
    controller.ActivateScene(island);
    controller.ActivateScene(island);
    EXPECT_EQ(controller.CurrentScene(), &island);
    controller.DeactivateScene(island);
    controller.DeactivateScene(island);
    EXPECT_FALSE(controller.CurrentScene());
    // The repeated calls add nothing. On the way in the scene's own step comes before the
    // listeners, on the way out the listeners come first.
    EXPECT_EQ(heard, "activate active ending deactivate ");
}

TEST_F(Scenes, OnesWithoutTheirComponentAreNamed) {
    EXPECT_FALSE(Load("Empty"));
    EXPECT_THAT(log, testing::Contains(testing::HasSubstr("not found in loaded scene: Empty")));
    EXPECT_FALSE(Load("Desert"));  // it has the component of another
    EXPECT_THAT(log, testing::Contains(testing::HasSubstr("Desert has the component of Island")));
}

}  // namespace
