/*
 * Starts the server tool with small shell commands in place of a game, and checks what it hands to
 * them, what it says and how it ends. Each case has its own TempFolder as XDG_DATA_HOME, so its
 * server meets only those the case itself has started. What follows --run is the command to run,
 * and a server can be given there as well, which is how two of them are made to run at once.
 */
#include <fmt/core.h>
#include <gtest/gtest.h>

#include <fstream>

#include "NoLocks.h"
#include "Places.h"
#include "TempFolder.h"
#include "base/File.h"

namespace {

namespace fs = std::filesystem;

// A game in another time has all that is remembered of its player: who has logged in, and what was bought.
TEST(Server, CopiesAllThatBelongsToAPlayer) {
    for (const std::string as : {"", " --as friend"}) {
        TempFolder data;
        const fs::path today = as.empty() ? data.path : data.path / "zembrel-players/friend";
        fs::create_directories(today / "zembrel");
        // Each file holds its own name and a blank, so the output shows which were copied, and in
        // which order.
        for (const char* file : {"zembrel/data", "zembrel-network", "zembrel-store.json"})
            std::ofstream(today / file) << file << " ";
        // The single quotes leave XDG_DATA_HOME to the inner shell, which sees the folder the
        // server gives it. The pattern takes whatever begins with "zembrel-", so a file too many
        // would show as well as one too few.
        const std::string out = data.path / "out",
                          play = "XDG_DATA_HOME='" + data.path.string() + "' '" + BuildDir() +
                                 "/tools/server' --offline --ahead 1d" + as +
                                 " --run sh -c 'cd \"$XDG_DATA_HOME\"; cat zembrel/data zembrel-*' > '" + out + "'";
        EXPECT_EQ(std::system(play.c_str()), 0);
        EXPECT_EQ(ReadFile(out), "zembrel/data zembrel-network zembrel-store.json ");
    }
}

TEST(Server, SaysHowAGameHasEndedThatCrashed) {
    const TempFolder data;
    const std::string said = data.path / "said",
                      play = "XDG_DATA_HOME='" + data.path.string() + "' '" + BuildDir() + "/tools/server' --offline ";
    // $$ is the inner shell itself, so the command dies of a signal instead of exiting with a
    // status. The texts are compared whole, so nothing else may be printed.
    EXPECT_NE(std::system((play + "--run sh -c 'kill -SEGV $$' 2> '" + said + "'").c_str()), 0);
    EXPECT_EQ(ReadFile(said), "The game was ended: Segmentation fault\n");
    EXPECT_NE(std::system((play + "2> '" + said + "'").c_str()), 0);
    EXPECT_EQ(ReadFile(said), "--offline wants --run\n");
}

TEST(Server, InvitesTheGameAlsoWhereItsLogIsOnAFullDisk) {
    const TempFolder data;
    // The word "game" becomes $0 of the inner shell, so $1 is the first argument that the server
    // adds. Its comparison gives the exit status, the only sign left when all output fails to be
    // written.
    const std::string play = "XDG_DATA_HOME='" + data.path.string() + "' '" + BuildDir() +
                             "/tools/server' --run sh -c '[ \"$1\" = --server ]' game >/dev/full 2>&1";
    EXPECT_EQ(std::system(play.c_str()), 0);
}

TEST(Server, IsOneForAllWhoPlayAlsoWhereTheDiskHasNoLocks) {
    const TempFolder data;
    // The second server is the first one's game, so it surely starts while the first still runs,
    // with no waiting. The command "true" is the second one's game in turn.
    const std::string said = data.path / "said",
                      play =
                          "export XDG_DATA_HOME='" + data.path.string() + "' server='" + BuildDir() +
                          "/tools/server'; \"$server\" --run \"$server\" --accounts \"$XDG_DATA_HOME/zembrel-server\"" +
                          " --run true >'" + said + "' 2>&1";
    EXPECT_EQ(SystemWithoutLocks(play.c_str()), 0);
    EXPECT_NE(ReadFile(said).find("joins the server that runs"), std::string::npos) << ReadFile(said);
}

TEST(Server, HasTheSecondGameJoinIfItWantsNoOtherAdmins) {
    // The second server wants --admin in both cases. If the first has it too, they agree and the
    // game joins; if not, the whole command must fail.
    for (const auto& [first, joins] : {std::pair("--admin", true), {"", false}}) {
        const TempFolder data;
        // The innermost shell exits with 1 if "admin" is among its arguments, so success also
        // means that the option wasn't handed down to the game.
        const std::string said = data.path / "said",
                          play = fmt::format(R"(export XDG_DATA_HOME='{}' server='{}/tools/server'
            "$server" {} --run "$server" --accounts "$XDG_DATA_HOME/zembrel-server" --admin \
                --run sh -c 'case $* in *admin*) exit 1; esac' >'{}' 2>&1)",
                                             data.path.string(), BuildDir(), first, said);
        EXPECT_EQ(std::system(play.c_str()) == 0, joins) << ReadFile(said);
    }
}

}  // namespace
