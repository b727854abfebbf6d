/*
 * Moves a tile's springy offset on by hand: an impulse gives it speed, Update takes the seconds
 * that have passed, and the height is read back from the tile's transform. The fixture puts the
 * settings on the tile before it builds the pulsator.
 */
#include "engine/Stage.h"
#include "game/match3scene/board/TileViewPulsator.h"

#include <gtest/gtest.h>

namespace {

using namespace game::match3scene;

struct Pulsator : testing::Test {
    engine::Stage stage{{.width = 30, .height = 30, .hidden = true}};
    engine::Object& tile = engine::World::Root().AddChild("Tile");
    PulsatorSettings& settings = tile.Add<PulsatorSettings>();
    TileViewPulsator pulsator{tile};
    float Height() { return tile.transform.Position().y; }
};

TEST_F(Pulsator, ALandingTileDipsSwingsBackAndRests) {
    pulsator.AddImpulse({0, -1.5f});
    pulsator.Update(1 / 7.f);  // half of the first swing
    EXPECT_NEAR(Height(), -0.107f, 0.001f);
    // The 1/7 s brings the tile back to its place, and 0.057 s more is half the second swing, now
    // above it.
    pulsator.Update(1 / 7.f + 0.057f);  // half of the second
    EXPECT_NEAR(Height(), 0.6f * 0.6f / 21, 0.001f);
    for (int i = 0; i < 60; ++i) pulsator.Update(1 / 60.f);
    EXPECT_EQ(Height(), 0);
}

TEST_F(Pulsator, PushesAgainstItsMotionAddUp) {
    pulsator.AddImpulse({0, -1});
    pulsator.Update(0.05f);
    pulsator.AddImpulse({0, 1});  // it stands now, off its place
    pulsator.Update(0.01f);
    for (int i = 0; i < 200; ++i) pulsator.Update(1 / 60.f);
    EXPECT_EQ(Height(), 0);
}

}  // namespace
