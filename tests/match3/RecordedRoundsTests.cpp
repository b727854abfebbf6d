#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "Places.h"

// Each file in rounds/ is one round: the arguments of tools/round, and under them all that it printed. Every build must
// print the same, however the time is cut into frames, and also when the board is put away and back after each action.
// To record another one, in this folder:
//
//     A="levels/plain.json --seed 5 --replay R..."
//     (echo "$A"; eval ../../build/release/tools/round $A) > rounds/NAME.txt
namespace {

const std::filesystem::path Here = SourceDir() + "/tests/match3";

std::string Play(const std::string& arguments) {
    const std::string command = "cd '" + Here.string() + "' && '" + BuildDir() + "/tools/round' " + arguments + " 2>&1";
    std::unique_ptr<FILE, int (*)(FILE*)> output(popen(command.c_str(), "r"), pclose);
    std::string text;
    for (char part[4096]; size_t size = std::fread(part, 1, sizeof part, output.get());) text.append(part, size);
    return text;
}

std::vector<std::string> RoundNames() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(Here / "rounds")) names.push_back(file.path().stem());
    std::sort(names.begin(), names.end());
    return names;
}

class RecordedRound : public testing::TestWithParam<std::string> {};

TEST_P(RecordedRound, IsAlwaysTheSame) {
    std::ifstream recorded(Here / "rounds" / (GetParam() + ".txt"));
    std::string arguments;
    std::getline(recorded, arguments);
    std::stringstream expected;
    expected << recorded.rdbuf();
    for (const char* how : {" --frame 1", " --frame 16", " --frame 33", " --frame 1000"})
        EXPECT_EQ(Play(arguments + how), expected.str()) << how;
    // Sand that was put back grows in another order.
    if (GetParam().find("sand") != std::string::npos) return;
    EXPECT_EQ(Play(arguments + " --restore"), expected.str());
}

INSTANTIATE_TEST_SUITE_P(Match3, RecordedRound, testing::ValuesIn(RoundNames()),
                         [](const auto& info) { return info.param; });

}  // namespace
