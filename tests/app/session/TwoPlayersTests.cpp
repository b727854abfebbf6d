#include <gtest/gtest.h>

#include "TempFolder.h"
#include "together/TwoPlayers.h"

namespace {

TEST(Clans, TwoGamesAreTwoPeopleInOne) {
    TempFolder folder;
    int stages = 0;
    EXPECT_NO_THROW(together::PlayInOneClan(
        folder.path, [&](const auto& player, const auto&, const auto&) { stages += player == "head"; }));
    EXPECT_EQ(stages, 4);
}

}  // namespace
