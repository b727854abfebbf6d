/*
 * Checks the small tools that the rest is built on: callbacks tied to an owner, events, single
 * instances, ordered maps, text and the log. The tests do not depend on each other, and most use
 * only local objects. Those of the log go through listeners that live as long as the returned
 * value, and two of them swap the outputs of the whole process, which they must put back before
 * they end.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "base/Event.h"
#include "base/InstanceOf.h"
#include "base/Life.h"
#include "base/Log.h"
#include "base/Ordered.h"
#include "base/Secrets.h"
#include "base/Text.h"
#include "base/TypedText.h"

namespace {

TEST(Life, CallbackDoesNothingOnceItsOwnerIsGone) {
    struct Owner {
        Life life;
    };
    int calls = 0;
    auto owner = std::make_unique<Owner>();
    // The first call adds 1. The second comes after the owner has gone and must add nothing, even
    // though a new Life now stands in its place.
    auto callback = While(owner.get(), [&](int n) { calls += n; });
    callback(1);
    owner.reset();
    Owner next;  // takes the same slot
    callback(1);
    EXPECT_EQ(calls, 1);
}

TEST(Event, ListMayChangeWhileItIsWalked) {
    auto event = std::make_unique<Event<int>>();
    std::string heard;
    Subscription second, late;
    // In the first walk "1" removes the second handler before its turn, and "3" follows. In the
    // second walk "1" replaces the late handler before that is reached, so "L" is never heard and
    // "13" is added again.
    Subscription first = event->Add([&](int) {
        heard += "1";  // what it adds is heard from the next time on
        second.reset();
        late = event->Add([&](int) { heard += "L"; });
    });
    second = event->Add([&](int) { heard += "2"; });
    Subscription third = event->Add([&](int) { heard += "3"; });
    (*event)(0);
    EXPECT_EQ(heard, "13");
    Subscription last = event->Add([&](int) { event.reset(); });
    (*event)(0);  // survives its own death
    EXPECT_EQ(heard, "1313");
}

TEST(Signal, LateHandlerRunsAtOnceAndOnlyOnce) {
    Signal ready;
    int early = 0, late = 0;
    auto a = ready.Add([&] { ++early; });
    ready.Raise();
    ready.Raise();
    // The signal has been raised already, so this handler runs within Add. The early one ran at
    // the first Raise and ignores the second.
    auto b = ready.Add([&] { ++late; });
    EXPECT_EQ(early, 1);
    EXPECT_EQ(late, 1);
}

TEST(InstanceOf, SecondInstanceIsRefusedAndTheFirstStays) {
    struct Service {
        InstanceOf<Service> instance{this};
    };
    Service first;
    // The failed constructor must not clear the entry of the instance that was there first.
    EXPECT_THROW(Service(), std::logic_error);
    EXPECT_EQ(InstanceOf<Service>::Current(), &first);
}

TEST(Ordered, KeepsTheOrderOfInsertionAtAnySize) {
    OrderedMap<std::string, int> map;
    // 7 and 1000 share no divisor, so this makes 1000 different keys in scattered order: 0, 7, 14
    // and so on. Erasing those with even i leaves the values 1, 3, 5 up to 999, which must come
    // out in that order.
    for (int i = 0; i < 1000; ++i) map[std::to_string(i * 7 % 1000)] = i;
    for (int i = 0; i < 1000; i += 2) map.erase(std::to_string(i * 7 % 1000));
    ASSERT_EQ(map.size(), 500u);
    int expected = 1;
    for (auto& [key, value] : map) {
        EXPECT_EQ(value, expected);
        EXPECT_EQ(map.at(key), expected);
        expected += 2;
    }
    EXPECT_FALSE(map.contains("0"));
    EXPECT_EQ(map.find("0"), map.end());
}

TEST(Text, OfPlayersIsOnePlainParagraph) {
    constexpr struct {
        const char *typed, *shown;
    } Cases[] = {
        {"  Old\r\n\n Tom\t", "Old Tom"},    {"\u202Egnp.\u200Btac\u0007", "gnp.tac"}, {"Кот 🐈 Том", "Кот Том"},
        {"Кот ❤️ Том", "Кот Том"}, {"A cat of many words", "A cat of"},      {"\uFEFF \n", ""},
        {"Old\u00A0Tom", "Old Tom"},         {"\u00A0\u2800\u3000\u3164", ""},         {"\u00AD\u034F\uFFF0", ""}};
    // The limit is 8 characters: "A cat of many words" ends after "A cat of". Where a sign is
    // taken out between two spaces, one space remains.
    for (const auto& [typed, shown] : Cases) EXPECT_EQ(text::OfPlayer(typed, 8), shown);
}

TEST(Text, OfPlayersStaysShortWhateverItsBytesAre) {
    // Of the thousand stray bytes two are kept, and the text behind them still gets its place.
    EXPECT_EQ(text::OfPlayer("Tom" + std::string(1'000, '\x80') + " Cat", 8), "Tom\x80\x80 Cat");
    EXPECT_EQ(text::OfPlayer("ติ€é\xE0\xB8", 8), "ติ€é\xE0\xB8") << "whole letters, and one that was cut";
    for (const char* hidden : {"\u202E", "\u200F", "\u2800"})
        EXPECT_EQ(text::OfPlayer(hidden + std::string("\x80"), 8), "") << "a broken end shows no hidden sign";
}

TEST(Text, CountsAndCutsCharactersNotBytes) {
    // Four characters in nine bytes: three letters of two bytes each and a sign of three.
    EXPECT_EQ(text::Length("мир∞"), 4u);
    EXPECT_EQ(text::Prefix("мир∞", 3), "мир");
    EXPECT_EQ(text::Prefix("мир", 9), "мир");
    EXPECT_EQ(text::WithoutEmoji("м😀и∞😀"), "ми∞");
    EXPECT_FALSE(text::ToNumber<int>("12 "));
    EXPECT_EQ(text::ToNumber<int>("-12"), -12);
}

TEST(Log, ListenersMayLogThemselves) {
    std::vector<std::string> seen;
    auto listener = logs::OnEntry().Add([&](const logs::Entry& entry) {
        seen.push_back(entry.text);
        // The entry logged here comes back to this same listener. Only the check of its kind keeps
        // that from going on forever.
        if (entry.kind == logs::Kind::Exception) logs::Info("after {}", "it");
    });
    logs::Exception(std::out_of_range("gone"));
    EXPECT_EQ(seen, (std::vector<std::string>{"std::out_of_range: gone", "after it"}));
}

TEST(Log, GoesOnWhereTheConsoleIsAFullDisk) {
    // Every write to /dev/full fails for lack of space. The copy of the real console is needed to
    // put it back afterwards.
    const int console = dup(STDERR_FILENO), full = open("/dev/full", O_WRONLY);
    dup2(full, STDERR_FILENO);
    EXPECT_NO_THROW({
        auto listener = logs::ToConsole();
        logs::Info("nobody reads this");
    });
    dup2(console, STDERR_FILENO);
    close(full);
    close(console);
}

TEST(Log, KeepsTheNumbersOfClosedOutputs) {
    int kept[3];
    // Copies are asked for from number 3 upwards, so they do not take the places that are about to
    // be closed.
    for (int output = 0; output < 3; ++output) kept[output] = fcntl(output, F_DUPFD, 3);
    for (const int output : {0, 1, 2}) close(output);
    auto listener = logs::ToConsole();
    // A newly opened file gets the lowest free number. If the console had left 0, 1 or 2 empty,
    // this file would land there and receive what is meant for an output.
    const int next = open("/dev/null", O_RDONLY);
    // The outputs return before the check, so that a failure can be printed.
    for (int output = 0; output < 3; ++output) dup2(kept[output], output);
    for (const int file : {next, kept[0], kept[1], kept[2]}) close(file);
    EXPECT_GT(next, 2);
}

TEST(Log, ShowsNoSecret) {
    std::string seen;
    auto listener = logs::OnEntry().Add([&](const logs::Entry& entry) { seen = entry.text + "|" + entry.trace; });
    // The long secret disappears from both the text and the trace, while "id" remains readable
    // although it was given to Hide as well.
    for (const char* secret : {"ad-4711-x", "", "id"}) logs::Hide(secret);
    logs::Write(logs::Kind::Info, "ad-4711-x has id 5", "of ad-4711-x");
    EXPECT_EQ(seen, "*** has id 5|of ***");
}

}  // namespace
