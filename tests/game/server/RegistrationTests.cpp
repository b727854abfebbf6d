/*
 * Checks that a second Registration for the same folder blocks in its constructor until the
 * settings there contain a player's pid.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <future>

#include "TempFolder.h"
#include "server/Registration.h"

namespace {

using namespace std::chrono_literals;

TEST(Registration, OneGameRegistersThePlayerAndTheOthersWaitForIt) {
    const TempFolder folder;
    const devserver::Registration first(folder.path);
    // Needs a thread of its own, because the constructor blocks.
    auto other = std::async(std::launch::async, [&] { const devserver::Registration turn(folder.path); });
    EXPECT_EQ(other.wait_for(300ms), std::future_status::timeout);
    std::filesystem::create_directories(folder.path / "zembrel/settings");
    // first is still alive here, so it is the file that lets the other go on.
    std::ofstream(folder.path / "zembrel/settings/PlayerSettings.txt") << R"({"pid":"7"})";
    EXPECT_EQ(other.wait_for(20s), std::future_status::ready);
}

}  // namespace
