/*
 * Checks how a number of seconds becomes a short text, whose unit words come from the locale table
 * loaded at the time.
 */
#include <gtest/gtest.h>

#include "game/library/TestLibrary.h"
#include "game/library/TimeUtil.h"

TEST(Durations, AreTheirLargestParts) {
    using game::library::TimeUtil;
    TestLibrary library(R"({"locale":{"shared":{"time":{"seconds":"s","minutes":"m","hours":"h","days":"d"}}}})");
    struct {
        // Needs 64 bits, as 3'000'000'000 doesn't fit an int: 34722 days and 5 hours, the rest
        // dropped.
        int64_t seconds;
        const char *text, *withSeconds;
    } cases[] = {{0, "0s", "0s"},
                 {59, "59s", "59s"},
                 {60, "1m", "1m 0s"},
                 {3600, "1h 0m", "1h 0m 0s"},
                 {86400 + 3661, "1d 1h", "1d 1h"},
                 {3'000'000'000, "34722d 5h", "34722d 5h"}};
    for (auto& c : cases) {
        EXPECT_EQ(TimeUtil::SecondsToTimeString(c.seconds, false), c.text);
        EXPECT_EQ(TimeUtil::SecondsToTimeString(c.seconds, true), c.withSeconds);
    }
}

TEST(Durations, AreEmptyAsLongAsThereAreNoWords) {
    // Without a document there are no unit words.
    const game::library::LibraryList list;
    EXPECT_EQ(game::library::TimeUtil::GetShortTimeInHoursAndMin(60, false, 2), "");
}
