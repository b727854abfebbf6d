/*
 * Checks the small helpers of the core: time, logging, language, JSON, numbers, lists, paths in
 * the scene, disposal and the older asynchronous processes. Much of what they use is shared by the
 * whole program, such as the clock, the system log and the LANG variable. Tests that change these
 * put them back or begin from a known state, so that they can run in any order. HeldClock does so
 * for time: it stops the clock when built, moves it by Pass and lets it follow real time again
 * when destroyed.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <cmath>

#include "LogLines.h"
#include "core/device/OperatingSystem.h"
#include "core/log/Debug.h"
#include "core/log/Syslog.h"
#include "core/process/ProcessOld.h"
#include "core/util/HierarchyPath.h"
#include "core/util/InternetChecker.h"
#include "core/util/JsonUtility.h"
#include "core/util/SerializeDictionary.h"
#include "core/util/SortedMultiValueList.h"
#include "core/util/TObject.h"
#include "core/util/TWExtension.h"
#include "core/util/TimeUtil.h"
#include "engine/Clock.h"
#include "engine/scene/World.h"

namespace {

using namespace core;

// The clocks stand at this moment, three hours east of Greenwich.
struct HeldClock {
    // The clock takes milliseconds for the moment but seconds for the zone, hence the two
    // different factors.
    explicit HeldClock(int64_t utcSeconds = 0) { engine::Clock::Instance().TakeInHand(utcSeconds * 1000, 3 * 3600); }
    ~HeldClock() { engine::Clock::Instance().FollowReal(); }
    void Pass(double seconds) { engine::Clock::Instance().Pass(seconds); }
};

TEST(TimeUtil, CutsTimestampsTowardsZero) {
    // DateTime takes milliseconds. The timestamp drops the fraction, so -1900 gives -1 where
    // rounding down would give -2.
    EXPECT_EQ(TimeUtil::GetTimestamp(DateTime(1900)), 1);
    EXPECT_EQ(TimeUtil::GetTimestamp(DateTime(-1900)), -1);
    // The parts of a date do round down: one millisecond before 1970 belongs to second 59 of the
    // minute before.
    EXPECT_EQ(DateTime(-1).second, 59);
    HeldClock clock(4102444800);  // in 2100, beyond 32 bits
    clock.Pass(2.5);
    EXPECT_EQ(TimeUtil::GetTimestampInMilliseconds(), 4102444802500);
    EXPECT_EQ(TimeUtil::GetLocalTimestamp(), 4102444802 + 3 * 3600);
    EXPECT_EQ(TimeUtil::GetDateFormat(), "2100-01-01");
    // The places count from the year at 0, so 3, 4 and 5 are hour, minute and second. The hour is
    // 00 and not 03, as this text ignores the local zone.
    EXPECT_EQ(TimeUtil::GetDateTimeFormat("{3}:{4}:{5} {0}"), "00:00:02 2100");
}

TEST(TimeUtil, DaysAndNightsAreLocal) {
    HeldClock clock;
    // At 21:00 in Greenwich the local day begins, three hours ahead, so one second before it is
    // already another day.
    const int midnight = 21 * 3600;  // in Greenwich
    EXPECT_FALSE(TimeUtil::IsSameDay(midnight - 1, midnight));
    EXPECT_TRUE(TimeUtil::IsSameDay(midnight, midnight + 86399));
    // Night lasts from 22:00 to 11:00 local time, and a moment within it moves to 11 o'clock with
    // its seconds kept: 23:40:05 plus 11 hours 20 minutes is 11:00:05 the next day. Both edges are
    // here: 22:00:00 moves, while 21:59:59 and 11:00:00 stay.
    const struct {
        int hour, minute, second, moved;
    } cases[] = {{23, 40, 5, 11 * 3600 + 1200},
                 {22, 0, 0, 13 * 3600},
                 {0, 0, 0, 11 * 3600},
                 {10, 59, 0, 60},
                 {11, 0, 0, 0},
                 {21, 59, 59, 0}};
    for (auto& c : cases) {
        // Takes the three hours of the zone off the local time. The extra day keeps the result
        // positive for hours before three.
        int offset = 86400 + (c.hour - 3) * 3600 + c.minute * 60 + c.second;
        EXPECT_EQ(TimeUtil::MissNightTime(offset), offset + c.moved) << c.hour << ":" << c.minute;
    }
}

TEST(TimeUtil, WritesClockTexts) {
    // 90061 seconds are one day, one hour, one minute and one second, so every part shows 01.
    EXPECT_EQ(TimeUtil::SecondsToTime(90061, true, true, true, true), "01:01:01:01");
    EXPECT_EQ(TimeUtil::SecondsToTime(3725, false, true, true, false), "01:02");
    const TimeUtil::Time units{"s", "m", "h", "d"};
    // Without zeros an empty unit is skipped and uses up no part: 86401 seconds in two parts give
    // 1d1s, though hours and minutes lie between. A limit of 0 parts still writes one.
    const struct {
        int64_t seconds;
        bool zeros;
        int parts;
        const char* text;
    } cases[] = {{3725, false, 2, "1h2m"},  {3725, false, 3, "1h2m5s"}, {0, false, 4, ""},    {0, true, 4, "0d0h0m0s"},
                 {86401, false, 2, "1d1s"}, {86400, true, 0, "1d"},     {59, false, 1, "59s"}};
    for (auto& c : cases) EXPECT_EQ(TimeUtil::GetShortTimeInHoursAndMin(units, c.seconds, c.zeros, c.parts), c.text);
}

TEST(Debug, ErrorsAreStampedAndTheRestCanBeBuiltOut) {
    HeldClock clock;
    clock.Pass(12.341);
    LogLines log;
    // The second argument looks like a placeholder and must come out as it is, so arguments aren't
    // formatted again.
    Debug::LogError("a {} {}", 5, "{0}");
    EXPECT_EQ(log.Last(), "E: [12.34s] a 5 {0}");
    int evaluated = 0;
    // The increments show whether the macros evaluate their arguments: with logging built out they
    // must not, so nothing with a needed side effect belongs in such a call.
    DEBUG_LOG("{}", ++evaluated);
    DEBUG_LOG_WARNING("{}", ++evaluated);
    EXPECT_EQ(evaluated, Debug::LogEnabled ? 2 : 0);
    Debug::Glt("text", "red", true, "more");
    EXPECT_EQ(
        log.Last(),
        "I: <color=red><b>#GLT > text</b></color>\n<color=red>- - - - - - - - - -\nmore\n- - - - - - - - - -</color>");
}

TEST(OperatingSystem, KnowsALanguageByEachOfItsCodes) {
    for (const char* system : {"no_NO", "nb_NO.UTF-8", "nn_NO"}) {
        SDL_setenv("LANG", system, 1);  // which may have a copy of the environment
        EXPECT_STREQ(OperatingSystem::LanguageName("English").c_str(), "Norwegian") << system;
    }
    // Leaves no Norwegian behind for tests that run later in the same process.
    SDL_setenv("LANG", "", 1);
}

TEST(Syslog, StartsAnewAtItsLimit) {
    HeldClock clock(3661);
    // Each line ends with a line break, so the split yields one empty piece at the end that isn't
    // a line.
    auto lines = [] { return text::Split(Syslog::GetLog(), '\n').size() - 1; };
    // 3661 seconds are 01:01:01 in Greenwich and 04:01:01 on this clock.
    const std::string anew = "[i] 04:01:01 [0.00s] log has been truncated\n[e] 04:01:01 [0.00s] last\n";
    // Neither limit takes effect, as the thousand lines held further down show.
    for (int limit : {0, -5}) Syslog::SetAppendLinesLimit(limit);
    for (int i = 0; i < 1000 && Syslog::GetLog() != anew; ++i) Syslog::LogError("last");  // others may have begun it
    EXPECT_EQ(Syslog::GetLog(), anew);
    // The notice and the line after it make two, so 998 more reach the limit of 1000 exactly. The
    // next one starts the log anew.
    for (int i = 0; i < 998; ++i) Syslog::LogInfo("line");
    EXPECT_EQ(lines(), 1000u);
    Syslog::LogError("last");
    EXPECT_EQ(Syslog::GetLog(), anew);
    Syslog::SetAppendLinesLimit(1);
    Syslog::LogState("map");
    Syslog::LogState("");
    EXPECT_TRUE(Syslog::GetLog().ends_with("map=>\n"));
    // The limit belongs to the whole process and has to be usable again for others.
    Syslog::SetAppendLinesLimit(1000);
}

struct Goal {
    std::string kind;
    FIELDS(kind)
};

TEST(JsonUtility, LogsOnlyTheBeginningOfWhatItCantRead) {
    LogLines log;
    // The number in kind is what can't be read as text. The 200 letters push the id beyond the
    // part that is logged.
    std::string json = R"({"kind": 5, "name": ")" + std::string(200, 'x') + R"(", "id": "secret"})";
    EXPECT_THROW(JsonUtility::FromJson<Goal>(json), JsonError);
    EXPECT_NE(log.Last().find("Goal] source JSON:[{\"kind\": 5"), std::string::npos);
    EXPECT_EQ(log.Last().find("secret"), std::string::npos);
}

TEST(TWExtension, Numbers) {
    using namespace TWExtension;
    EXPECT_EQ(ToString(1.5f, 3, true), "1.5");
    EXPECT_EQ(ToString(2, 3, true), "2");
    // Zeros are cut after the decimal point only; those of 100 must stay.
    EXPECT_EQ(ToString(100, 0, true), "100");
    EXPECT_EQ(ToLimited(5, 0, 3), 3);
    // When the limits are crossed, the lower one wins.
    EXPECT_EQ(ToLimited(5, 7, 3), 7);
    // Halves go to the even neighbour: 0.5 to 0, 1.5 to 2 and -2.5 to -2.
    EXPECT_EQ(Round({0.5f, 1.5f, -2.5f}), engine::Vec3(0, 2, -2));
    EXPECT_EQ(LinearInterp(0, 0, 10, 100, 5), 50);
    // Two points at the same place have no slope. If their values agree, that value is the answer;
    // if they differ, the result is not a number.
    EXPECT_EQ(LinearInterp(1, 7, 1, 7, 5), 7);
    EXPECT_TRUE(std::isnan(LinearInterp(1, 7, 1, 8, 5)));
    // The fifth argument is the power: halfway from 0 to 2, a height of 8 gives 8 * 0.5 * 0.5 = 2.
    EXPECT_EQ(NonlinearInterp(0, 0, 2, 8, 2, 1), 2);
    EXPECT_EQ(Pow(4, 0.5f), 2);
}

TEST(TWExtension, ListsAndTables) {
    using namespace TWExtension;
    std::vector<char> list{'a', 'b', 'c', 'd'};
    // The elements go to the front one after another, so the last one named, b, ends up first.
    SetToFirst(list, {'d', 'b'});
    EXPECT_EQ(list, (std::vector{'b', 'd', 'a', 'c'}));
    // Splice leaves its list as it was: Pop below still finds c at the end and three elements
    // remain. A start beyond the end gives an empty list.
    EXPECT_EQ(Splice(list, 1, 2), (std::vector{'d', 'a'}));
    EXPECT_EQ(Splice(list, 9, 2), std::vector<char>());
    EXPECT_EQ(GetRandomElement(std::vector<int>()), 0);
    EXPECT_EQ(Pop(list), 'c');
    EXPECT_EQ(list.size(), 3u);
    // First means first put in, not the smallest key, so b comes before a.
    EXPECT_EQ(FirstValue(OrderedMap<char, int>{{'b', 2}, {'a', 1}}), 2);
    EXPECT_EQ(FirstValue(OrderedMap<char, int>()), 0);
    struct Weighted {
        int id;
        float Weight;
    };
    int picks[2] = {};
    const std::vector<Weighted> weighted{{0, 1}, {1, 3}};
    for (int i = 0; i < 4000; ++i) ++picks[GetRandomElementByWeight(weighted)->id];
    // Three quarters of 4000 picks are 3000, with a standard deviation of about 27. The margin of
    // 200 is over seven times that, so chance practically can't fail this.
    EXPECT_NEAR(picks[1], 3000, 200);
}

struct Lamp final : engine::Component {
    void Fields(engine::FieldList& list) override;
    float _glow = 0.5f;
    engine::Ref<engine::Object> _stand;
};
COMPONENT_FIELDS(Lamp, Component, _glow, Optional(_stand))

TEST(TWExtension, FindsFieldsByTheNamesThatTemplatesUse) {
    using namespace TWExtension;
    engine::World world;
    Lamp& lamp = engine::World::Root().Add<Lamp>();
    // The name is asked for without its leading underscore. A wrong type gives null instead of a
    // pointer that would misread the value.
    EXPECT_EQ(GetReference<float>(lamp, "glow"), &lamp._glow);
    EXPECT_EQ(GetReference<int>(lamp, "glow"), nullptr);
    EXPECT_EQ(GetField(lamp, "stand"), &lamp._stand);
    for (const char* name : {"_glow", "enabled", ""}) EXPECT_EQ(GetField(lamp, name), nullptr) << name;
}

TEST(TWExtension, ShortensTextsToTheirWidth) {
    struct Label {
        void SetText(const std::string& value) { text = value; }
        // Each letter is one wide, so widths count letters and not the two bytes that a Cyrillic
        // one takes in UTF-8.
        engine::Vec2 PreferredSize() const { return {static_cast<float>(text::Length(text)), 1}; }
        std::string text;
    } label;
    // The two dots are the least that is shown, even where there is no width at all.
    const struct {
        float width;
        const char* shown;
    } cases[] = {{7, "Людмила"}, {5, "Людм.."}, {1, ".."}, {0, ".."}};
    for (auto& c : cases) {
        TWExtension::SetTextSize(label, "Людмила", c.width);
        EXPECT_EQ(label.text, c.shown);
    }
}

TEST(TWExtension, NamesTakeLettersDigitsAndBlanks) {
    // Such a literal ends with a zero character, which the loop visits too. It passes in both
    // loops, because a refused character also gives 0.
    for (char32_t c : U"AZaz09 АЯаяЁё") EXPECT_EQ(TWExtension::TMPValidate(c), c);
    for (char32_t c : U"_!éіЀ\n") EXPECT_EQ(TWExtension::TMPValidate(c), 0u);
}

TEST(SerializeDictionary, IsStoredAsPairs) {
    auto table = FromJson<SerializeDictionary<std::string, int>>(R"({"_list":[{"key":"a","value":1}]})");
    table.Set("b", 2);
    // Setting a key that is there replaces its value in place, so a stays before b in the stored
    // list.
    table.Set("a", 3);
    EXPECT_EQ(ToJson(table), R"({"_list":[{"key":"a","value":3},{"key":"b","value":2}]})");
    table.Remove("a");
    EXPECT_EQ(table.GetValue("a"), 0);
}

TEST(SortedMultiValueList, WalksKeysInOrderAndValuesAsTheyCame) {
    SortedMultiValueList<int, char> list;
    list.Add(2, 'a');
    list.Add(1, 'b');
    list.Add(2, 'c');
    std::string seen;
    list.ForEach([&](char value) { seen += value; });
    EXPECT_EQ(seen, "bac");
    // Counts keys, not values: three values lie under two keys.
    EXPECT_EQ(list.Count(), 2);
    EXPECT_THROW(list.GetValues(3), std::out_of_range);
    // Removes by position in the order of keys, and position 0 holds the smallest key, 1.
    list.RemoveAt(0);
    EXPECT_FALSE(list.ContainsKey(1));
}

TEST(HierarchyPath, FindsObjectsByPathAndName) {
    engine::World world;
    auto& zone = engine::World::Root().AddChild("Map").AddChild("Zone");
    auto& tower = zone.AddChild("Tower");
    auto& hidden = zone.AddChild("Tower");
    auto& inner = tower.AddChild("House").AddChild("Tower");
    // It shares name and parent with the first tower, so it would turn up in the results below if
    // inactive objects counted.
    hidden.SetActive(false);
    using Found = std::vector<engine::Object*>;
    EXPECT_EQ(HierarchyPath::GetScenePath(inner), "Map/Zone/Tower/House/Tower");
    // A path may begin below the root, here at Zone, and None between two names is passed over.
    EXPECT_EQ(HierarchyPath::FindTransformInScene("Zone/None/Tower"), Found{&tower});
    // The star reaches any depth, so it finds the tower inside the house as well.
    EXPECT_EQ(HierarchyPath::FindTransformInScene("Map/*Tower"), (Found{&tower, &inner}));
    EXPECT_EQ(HierarchyPath::FindTransformInScene("None/Tower/*None"), Found());
    EXPECT_EQ(HierarchyPath::FindTransformInScene("Zone"), Found());
}

TEST(TObject, CleansUpOnceAfterItsChildren) {
    // A class local to a function can't use its ordinary variables, so the log is static and must
    // be emptied in case the test is repeated.
    static std::string log;
    log.clear();
    struct Controller : TObject {
        Controller(std::string text, IObject* parent) : TObject(parent), name(std::move(text)) {}
        void PerformDispose() override { log += name; }
        std::string name;
    };
    Controller root("r", nullptr), child("c", &root), moved("m", &root);
    // Dies at the end of this statement without Dispose. Its name is missing from the log, so
    // destruction alone doesn't call PerformDispose, and the parent doesn't reach for it later.
    std::make_unique<Controller>("gone", &root);
    moved.SetParent(&child);
    child.Dispose();
    root.Dispose();
    root.Dispose();
    // The child takes the one moved to it along first, m before c. Then the root has just itself
    // left, and its second Dispose adds nothing.
    EXPECT_EQ(log, "mcr");
}

TEST(TMonoObject, CleansUpHoweverItsObjectEnds) {
    static std::string log;
    log.clear();
    struct Item : TMonoObject {
        void PerformCreate() override { log += "created "; }
        void PerformDispose() override { log += Name() + " "; }
    };
    engine::World world;
    auto& first = engine::World::Root().AddChild("first").Add<Item>();
    auto& second = engine::World::Root().AddChild("second").Add<Item>();
    // One component ends through its object and the other through its own Dispose; both must reach
    // PerformDispose, with the name still readable.
    engine::Destroy(&first.object);
    second.Dispose();
    EXPECT_EQ(log, "created created first second ");
}

TEST(ProcessOld, HandsItsResultToEarlyAndLateComers) {
    std::function<void(const int&)> done;
    // The starter keeps the callback it is given, so the test decides when the process finishes.
    auto process = std::make_shared<ResAsyncProcessOld<int>>([&](auto d) { done = std::move(d); });
    std::string heard;
    process->Handle([&] { heard += "plain "; });
    process->Handle([&](const int& result) { heard += std::to_string(result) + " "; });
    process->Execute();
    process->Execute();
    EXPECT_NE(process->GetInfo().find(" type=ResAsyncProcess<TCallResultType> isInProgress=True isDone=False"),
              std::string::npos);
    done(7);
    // The first result stands: the handler added after this still receives 7, and at once.
    done(8);
    process->Handle([&](const int& result) { heard += std::to_string(result); });
    EXPECT_EQ(heard, "7 plain 7");
    EXPECT_EQ(process->Progress(), 1);
    process->Abort();
    EXPECT_TRUE(process->IsDestroyed());
    // Both kinds of process share one counter, so no other process may be made between these two.
    EXPECT_EQ(std::make_shared<SimpleAsyncProcessOld>()->Id(), process->Id() + 1);
}

TEST(InternetChecker, SwitchesTheNetworkOffForAll) {
    engine::OnlineStatus network;
    network.Force(true);
    std::string heard;
    auto listening = network.OnChanged.Add([&](bool isOnline) { heard += isOnline ? "+" : "-"; });
    // The switch outlives any one OnlineStatus and shows its effect at the next poll of devices.
    // It has to be turned back before the test ends.
    InternetChecker::ToggleDebugInternetConnection();
    engine::OnPollDevices()();
    network.Force(true);  // as a start on a developers' server does
    EXPECT_FALSE(network.IsOnline());
    InternetChecker::ToggleDebugInternetConnection();
    engine::OnPollDevices()();
    EXPECT_EQ(heard, "-+");
}

TEST(ProcessOld, AbortedOneIsSilentAndFinal) {
    Action done;
    int calls = 0;
    auto process = std::make_shared<SimpleAsyncProcessOld>([&](Action d) { done = std::move(d); });
    auto listening = process->OnProgress.Add([&](float) { ++calls; });
    process->Handle([&] { ++calls; });
    process->Execute();
    process->Abort();
    // An answer that arrives after Abort must reach neither the handler nor the progress listener.
    done();
    EXPECT_EQ(calls, 0);
    EXPECT_THROW(process->Execute(), std::logic_error);
    // A process made without a starter has nothing to execute, which is an error of the caller.
    EXPECT_THROW(std::make_shared<SimpleAsyncProcessOld>()->Execute(), std::logic_error);
}

}  // namespace
