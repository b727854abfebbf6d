/*
 * Starts the built game, its tools and its server from shell commands, and judges them by exit
 * status, by what they print and by the rights they leave on folders. Each test sets XDG_DATA_HOME
 * to a new TempFolder, so nothing carries over from one to the next. Where words matter, the shell
 * puts each program's output into a file there, which is read once the shell has ended.
 */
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
        // The first game gets far more frames than the test needs and runs in the background; the
        // loop holds the others back until it has printed something. The link gives the game's
        // folder a second name, so the player tool must find the open game by the folder and not
        // by how its path is written. The bare wait at the end gives 0 even though the first game
        // was killed, so the status says nothing of the programs, only the files do.
        const std::string games = "cd '" + data.path.string() + "' && export XDG_DATA_HOME=$PWD player='" + BuildDir() +
                                  "/tools/player' game='" + BuildDir() + R"(/zembrel'
        "$game" --headless --frames 1000000 >first 2>&1 &
        until [ -s first ]; do sleep 0.1; done
        "$game" --headless --frames 1 >second 2>&1
        ln -s zembrel link
        "$player" link/ lives:-2 >third 2>&1
        DISPLAY= WAYLAND_DISPLAY=none "${game}_players" --help >fourth 2>&1
        kill -9 $!
        wait)";
        EXPECT_EQ(system(games.c_str()), 0);
        EXPECT_THAT(ReadFile(data.path / "second"), testing::HasSubstr("open already"));
        EXPECT_THAT(ReadFile(data.path / "third"), testing::HasSubstr("open there")) << "nor what changes it";
        EXPECT_THAT(ReadFile(data.path / "fourth"),
                    testing::AllOf(testing::HasSubstr("open already"), testing::Not(testing::HasSubstr("./play"))))
            << "players have neither options nor ./play";
    }
}

// Who has seen to what the message says needn't find it first.
TEST(Game, StartsAgainWhileItsMessageIsOpen) {
    const TempFolder data;
    // A script named zenity comes first in PATH, so whoever wants to show a message starts a
    // second game instead, just while the message would be open. The single quotes keep $game as
    // it is until the script runs, which is why it has to be exported.
    const std::string games = "cd '" + data.path.string() + "' && export XDG_DATA_HOME=$PWD PATH=$PWD:$PATH game='" +
                              BuildDir() + R"(/zembrel'
        printf '#!/bin/sh\n"$game" --headless --frames 1 >second 2>&1' >zenity  # shows messages where X11 can't
        chmod +x zenity
        DISPLAY= WAYLAND_DISPLAY=none "${game}_players" >first 2>&1)";
    EXPECT_NE(system(games.c_str()), 0);
    EXPECT_THAT(ReadFile(data.path / "first"), testing::HasSubstr("no screen"));
    EXPECT_THAT(ReadFile(data.path / "second"), testing::Not(testing::HasSubstr("open already")));
}

// Whoever reads the player's login can play as them.
TEST(Game, FolderIsItsOwnersAlone) {
    using std::filesystem::perms;
    const auto rights = [](const std::filesystem::path& folder) {
        return std::filesystem::status(folder).permissions();
    };
    const TempFolder data;
    const std::filesystem::path game = data.path / "zembrel", server = data.path / "zembrel-server";
    for (const std::filesystem::path& folder : {data.path, game, server}) {
        std::filesystem::create_directory(folder);
        // Set outright, because the umask has a say in what create_directory gives. The folders
        // are there and open to readers beforehand, so the programs must narrow what they find,
        // not only what they create.
        std::filesystem::permissions(folder, perms(0755));
    }
    const std::string play = "XDG_DATA_HOME='" + data.path.string() + "' '" + BuildDir() + "/tools/server' --run '" +
                             BuildDir() + "/zembrel' --headless --frames 1 >/dev/null 2>&1";
    EXPECT_EQ(std::system(play.c_str()), 0);
    EXPECT_EQ(rights(game), perms::owner_all);
    EXPECT_EQ(rights(server), perms::owner_all);
    EXPECT_EQ(rights(data.path), perms(0755));  // others' things are there, too
}

}  // namespace
