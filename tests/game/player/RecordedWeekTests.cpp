#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "Places.h"
#include "TempFolder.h"

// weeks/ has what players did in a few days, and what that changed: lines with "$" are calls of tools/player, one after
// the other in one folder, and under each stands what it printed. A file beside it may have tables of its own. After a
// change that is meant, this in the same folder writes them anew:
//
//     RECORD=1 ../../../../build/release/tests/game_player_tests --gtest_filter='RecordedWeek.*'
namespace {

const std::filesystem::path Weeks = SourceDir() + "/tests/game/player/weeks";

std::string Call(const std::filesystem::path& folder, const std::filesystem::path& tables, const std::string& steps) {
    const std::string command = "exec '" + BuildDir() + "/tools/player' '" + folder.string() + "/game' --tables '" +
                                tables.string() + "' --time 1700000000 " + steps + " 2>&1";
    std::unique_ptr<FILE, int (*)(FILE*)> output(popen(command.c_str(), "r"), pclose);
    std::string text;
    for (char part[4096]; size_t size = std::fread(part, 1, sizeof part, output.get());) text.append(part, size);
    return text;
}

TEST(RecordedWeek, IsAlwaysTheSame) {
    for (const auto& file : std::filesystem::directory_iterator(Weeks)) {
        if (file.path().extension() != ".txt") continue;
        TempFolder player;
        const auto own = std::filesystem::path(file.path()).replace_extension(".json");
        std::string recorded, played;
        std::ifstream lines(file.path());
        for (std::string line; std::getline(lines, line);) {
            recorded += line + "\n";
            if (line.starts_with("$ "))
                played += line + "\n" + Call(player.path, exists(own) ? own : Weeks / "tables.json", line.substr(2));
        }
        if (std::getenv("RECORD")) std::ofstream(file.path()) << played;
        EXPECT_EQ(played, std::getenv("RECORD") ? played : recorded) << file.path();
    }
}

TEST(RecordedWeek, NothingIsPlayedForHelpOrWithAnIncompleteOption) {
    const TempFolder player;
    for (const char* steps : {"--help", "win --help", "--time", "--adverts --time 5 win", "win --time"}) {
        Call(player.path, Weeks / "tables.json", steps);
        EXPECT_TRUE(is_empty(player.path)) << steps;
    }
}

}  // namespace
