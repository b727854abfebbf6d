#include <gmock/gmock.h>

#include "NoLocks.h"
#include "Places.h"
#include "TempFolder.h"
#include "base/File.h"

namespace {

// Two games would undo each other's progress.
TEST(Game, IsOpenOnceForAPlayer) {
    for (auto* system : {std::system, SystemWithoutLocks}) {
        const TempFolder data;
        const std::string games = "cd '" + data.path.string() + "' && export XDG_DATA_HOME=$PWD player='" + BuildDir() +
                                  "/tools/player' game='" + BuildDir() + R"(/zembrel'
        "$game" --headless --frames 1000000 >first 2>&1 &
        until [ -s first ]; do sleep 0.1; done
        "$game" --headless --frames 1 >second 2>&1
        "$player" zembrel/ lives:-2 >third 2>&1
        kill -9 $!
        wait)";
        EXPECT_EQ(system(games.c_str()), 0);
        EXPECT_THAT(ReadFile(data.path / "second"), testing::HasSubstr("open already"));
        EXPECT_THAT(ReadFile(data.path / "third"), testing::HasSubstr("open there")) << "nor what changes it";
    }
}

}  // namespace
