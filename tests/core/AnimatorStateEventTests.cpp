/*
 * Checks that an action bound to a clip's name runs when the animator enters that clip by itself,
 * using a small object built from text and moved on by the hub.
 */
#include "core/util/AnimatorStateEvent.h"

#include <gtest/gtest.h>

#include "Hub.h"
#include "NoAssets.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace {

TEST(AnimatorStateEvent, TellsOnceThatAClipHasBegun) {
    Hub hub;
    NoAssets assets;
    const std::string lid = R"(<object>
        <Animator><clip name="closed"/><clip name="opening" length="0.1" next="open"/><clip name="open" length="9"/></Animator>
        <AnimatorStateEvent animator="."/></object>)";
    engine::Object& object = engine::Template("Lid", lid, "", assets).Instantiate(engine::World::Root());
    std::string begun;
    for (const char* clip : {"closed", "open"})
        object.Get<core::AnimatorStateEvent>()->statesEnterActions[clip] = [&begun, clip] { begun += clip; };
    hub.Run(2);
    object.Get<engine::Animator>()->Play("opening");
    hub.Run(20);
    // "opening" passes into "open" after 0.1. The action of "closed", the clip it began with,
    // stays silent.
    EXPECT_EQ(begun, "open");
}

}  // namespace
