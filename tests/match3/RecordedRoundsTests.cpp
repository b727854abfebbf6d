#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

// Each file in rounds/ is one round: the arguments of tools/round, and under them all that it printed. However the time
// is cut into frames, it must print the same. To record another one, in this folder:
//
//     A="levels/plain.json --seed 5 --replay R..."; (echo "$A"; ../../build/dev/tools/round $A) > rounds/NAME.txt
namespace {

const std::filesystem::path Here = SOURCE_DIR "/tests/match3";

std::string Play(const std::string& arguments, int frame) {
    const std::string command = "cd " + Here.string() + " && " BUILD_DIR "/tools/round " + arguments + " --frame " +
                                std::to_string(frame) + " 2>&1";
    std::unique_ptr<FILE, int (*)(FILE*)> output(popen(command.c_str(), "r"), pclose);
    std::string text;
    for (char part[4096]; size_t size = std::fread(part, 1, sizeof part, output.get());) text.append(part, size);
    return text;
}

TEST(RecordedRounds, AreTheSameForAnySplitOfTime) {
    int count = 0;
    for (const auto& file : std::filesystem::directory_iterator(Here / "rounds")) {
        std::ifstream recorded(file.path());
        std::string arguments;
        std::getline(recorded, arguments);
        std::stringstream expected;
        expected << recorded.rdbuf();
        for (int frame : {1, 16, 33, 1000})
            EXPECT_EQ(Play(arguments, frame), expected.str()) << file.path().filename() << " in frames of " << frame;
        ++count;
    }
    EXPECT_GT(count, 0);
}

}  // namespace
