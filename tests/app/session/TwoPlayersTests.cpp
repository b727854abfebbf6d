/*
 * Runs scenes between two players, each test in a temporary folder of its own, and passes when
 * none of them throws.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "together/TwoPlayers.h"

namespace {

TEST(TwoPlayers, AreInOneClan) {
    TempFolder folder;
    // Counts the stages reported for "head", so a scene that ends early without throwing fails
    // too.
    int stages = 0;
    EXPECT_NO_THROW(together::PlayInOneClan(
        folder.path, [&](const auto& player, const auto&, const auto&) { stages += player == "head"; }));
    EXPECT_EQ(stages, 4);
}

TEST(TwoPlayers, SeeEachOthersFaces) {
    TempFolder folder;
    EXPECT_NO_THROW(together::ShowFaces(folder.path, [](const auto&...) {}));
}

TEST(TwoPlayers, BecomeFriendsAndSendALife) {
    TempFolder folder;
    EXPECT_NO_THROW(together::BecomeFriends(folder.path, [](const auto&...) {}));
}

}  // namespace
