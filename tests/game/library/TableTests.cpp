/*
 * Loads small JSON documents into the game's tables and checks what the lookups then answer. A
 * text is laid over the minimal document by TestDocument, LoadData fills the tables from the
 * result, and the tests reach them through the static Instance() of each library. The tables
 * belong to a list, so a TestLibrary has to be alive before an Instance() is used. Some tests need
 * no list: they work on a bare document or parse single rows with FromJson. A TestPlayer is never
 * passed on; the lookups that depend on the player find it by themselves.
 */
#include <gmock/gmock.h>

#include "LogLines.h"
#include "engine/Random.h"
#include "game/library/LibrariesDataUtil.h"
#include "game/library/LocalizationLibrary.h"
#include "game/library/TestLibrary.h"

namespace {

using namespace game::library;
using namespace game::shared;
using testing::ElementsAre;

// An empty row becomes 0, so that gaps in a result show in the expected numbers instead of
// crashing the test.
template <class Items>
std::vector<int> Ids(const Items& items) {
    std::vector<int> ids;
    for (auto& item : items) ids.push_back(item ? item->id : 0);
    return ids;
}
// Likewise gives 0 for a lookup that found nothing, so a failed comparison prints numbers.
template <class Item>
int Id(const Row<Item>& row) {
    return row ? row->id : 0;
}

// Guards against a part that is added to LibrariesData without a table in the list, and the other
// way round.
TEST(Tables, TakeEveryPartOfTheDocument) {
    // A default document still writes out its parts, which gives their names without a sample
    // file. The filter is a JSON record whose keys are the names of the tables.
    const Json document = json::Write(LibrariesData()), filter = Json::Parse(LibraryList().GetFilter());
    std::vector<std::string> parts, tables;
    // Parts that are plain values have no table, so just the lists and records are compared.
    for (auto& [key, part] : std::get<Json::Record>(document.value))
        if (std::holds_alternative<Json::List>(part.value) || std::holds_alternative<Json::Record>(part.value))
            parts.push_back(key);
    for (auto& [name, fields] : std::get<Json::Record>(filter.value)) tables.push_back(name);
    EXPECT_THAT(tables, testing::UnorderedElementsAreArray(parts));
}

TEST(Tables, AnotherDocumentTakesThemAll) {
    TestLibrary library(R"({"level":[{"id":1,"title":"first"}],"bundle":[{"id":1,"title":"first"}]})");
    // Kept across the reload below, where the table drops this row.
    const Row<LevelLibItem> held = LevelLibrary::Instance()->GetItem(1);

    // TestDocument starts from the minimal document again, so nothing of the first text is left:
    // level 1 is gone and level 2 is there.
    library.list.LoadData(TestDocument(R"({"level":[{"id":2}],"bundle":[{"id":1,"title":"second"}]})"));
    EXPECT_THAT(Ids(LevelLibrary::Instance()->EnumerateItems()), ElementsAre(2));
    EXPECT_FALSE(LevelLibrary::Instance()->GetItem(1));
    // Bundle 1 still exists but is called "second" now, so the lookup by name has to be renewed
    // along with the rows. With true, a name that isn't found gives an empty row instead of an
    // exception.
    EXPECT_FALSE(BundleLibrary::Instance()->GetBundleByName("first", true));
    EXPECT_EQ(held->title, "first") << "whoever keeps a row isn't disturbed";
    // Neither text names the control part; the client comes from the minimal document.
    EXPECT_TRUE(ControlLibrary::Instance()->Client());

    // Clearing empties the tables but leaves their instances usable, unlike the end of the list.
    library.list.ClearData();
    EXPECT_EQ(LevelLibrary::Instance()->ItemCount(), 0);
    EXPECT_FALSE(ControlLibrary::Instance()->Client());
    EXPECT_FALSE(LocaleLibrary::Instance()->Locale());
}

// The instances live as long as the list: none before it, and a new list may be made once the
// former is gone.
TEST(Tables, ExistWithTheListOnly) {
    EXPECT_FALSE(LevelLibrary::Instance());
    { TestLibrary library; }
    TestLibrary library;
    // A second list beside a living one is refused with an exception, and that failed attempt must
    // not take away the instances of the first, which the next line checks.
    EXPECT_THROW(LibraryList(), std::logic_error);
    EXPECT_TRUE(LevelLibrary::Instance());
    // Pins the compact form of the filter and the order of its names, as it is compared as text.
    EXPECT_THAT(library.list.GetFilter(), testing::StartsWith(R"({"advTargeting":{},"avatars":{},)"));
}

TEST(Tables, TellOfTwoRowsWithOneIdOnce) {
    TestLibrary library(R"({"currency":[{"id":1,"title":"first"},{"id":1,"title":"second"}]})");
    // The duplicate is reported by the first lookup, not by LoadData. From then on the table
    // works, and the later of the two rows has the id.
    EXPECT_THROW(CurrencyLibrary::Instance()->GetItem(1), std::logic_error);
    EXPECT_EQ(CurrencyLibrary::Instance()->GetItem(1)->title, "second");
    EXPECT_FALSE(CurrencyLibrary::Instance()->GetItem(2));
}

// Setting a key again changes its text but not its place: "yes" came first and stays first, so
// "no" is still the last pair after writing and reading.
TEST(Localization, KeepsTheOrderOfItsTexts) {
    LocalizationLibrary texts;
    // Makes this very object the one that Instance() returns, so the text set through Instance()
    // on the next line lands in texts.
    texts.Init();
    LocalizationLibrary::Instance()->dict.Set("yes", "Да");
    texts.dict.Set("no", "Нет");
    texts.dict.Set("yes", "Ага");
    // Must leave the entries of texts alone, since they are written out right afterwards.
    LocalizationLibrary::Clear();
    const auto read = FromJson<LocalizationLibrary>(ToJson(texts));
    EXPECT_EQ(read.dict.GetValue("yes"), "Ага");
    EXPECT_EQ(read.dict.Pairs().back().key, "no");
    EXPECT_EQ(ToJson(LanguagesList{{"en"}, "en"}), R"({"available":["en"],"default":"en"})");
}

// A server's tables may not have the youngest ones yet.
TEST(Tables, SayWithOlderTextsWhatTheyLack) {
    // Just the older texts are given. The younger ones are filled from them while the table is
    // loaded, so that a window has something to say.
    TestLibrary library(R"({"locale":{"windows":{
        "alert":{"title":"Oops","somethingDescription":"Try later","btn":"OK"},
        "bank":{"closed":"It is closed"},
        "lastLevelAlert":{"description":"The end"},
        "outOfTurns":{"confirmWindow":{"question":"All is lost?"}},
        "statuesCollection":{"lockHint":"Play on"}}}})");
    const auto& windows = LocaleLibrary::Instance()->Locale()->windows;
    EXPECT_EQ(windows.bank.closed, "It is closed");
    // Taken from somethingDescription of the alert window, as bank has no text of its own for it.
    EXPECT_EQ(windows.bank.closedDescription, "Try later");
    EXPECT_EQ(windows.lastLevelAlert.endlessDescription, "The end");
    EXPECT_EQ(windows.outOfTurns.confirmWindow.questionWithLife, "All is lost?");
    // Borrowed from another window, statuesCollection.
    EXPECT_EQ(windows.avatar.lockHint, "Play on");
    // All three texts of noRoom come from alert: "Oops", "Try later" and "OK", joined here to
    // compare them at once.
    EXPECT_EQ(windows.noRoom.title + windows.noRoom.description + windows.noRoom.okBtn, "OopsTry laterOK");
}

// IsDataValid gets the document as an argument, so the documents refused here are never loaded
// into the tables.
TEST(Tables, DocumentsThatTheGameCouldNotRunWith) {
    TestLibrary library;
    // One document that passes, to show that the check doesn't simply refuse everything. It adds a
    // level with a file and a point, a last level and a bundle to the minimal document.
    EXPECT_TRUE(library.list.IsDataValid(*TestDocument(
        R"({"level":[{"id":1,"file":"a","pointId":1}],"control":{"client":{"lastLevel":1}},"bundle":[{"id":1}]})")));
    // Each pair is a change and a part of the message expected for it. Some need a second look:
    // with lastLevel 3 and levels at points 1 and 3, point 2 is the gap; a level whose typeLevel
    // is 1 doesn't fill point 1; a week of three days is too short; and the chests need one of
    // type 3 with a count as well as one of type 1 with a rating, both with drops.
    for (
        auto [changes, reason] : std::initializer_list<std::pair<const char*, const char*>>{
            {R"({"level":[{"id":7}]})", "Уровень id7 - нет файла!"},
            {R"({"level":[{"id":7,"file":"a","pointId":2000000000}]})", "no point 2000000000"},
            {R"({"level":[{"id":7,"file":"a"},{"id":7,"file":"b"}]})", "two have the id 7"},
            {R"({"zone":[{"id":1,"order":3},{"id":2,"order":3}]})", "zone 2: another one has order 3"},
            {R"({"control":{"client":{"lives":{"autoIncrementTime":0}}}})", "autoIncrementTime"},
            {R"({"control":{"client":{"lastLevel":-1}}})", "lastLevel is -1"},
            {R"({"currency":[{"id":1},{"id":2},{"id":1}]})", "currency: two have the id 1"},
            {R"({"zone":[]})", "zone: there is none"},
            {R"({"level":[{"id":1,"file":"a","pointId":1}],"control":{"client":{"lastLevel":1}},
                 "zone":[{"id":1,"levels":[1],"pictureMap":7}],"bundle":[{"id":1}]})",
             "bundle 7"},
            {R"({"level":[{"id":1,"file":"a","pointId":1},{"file":"b","pointId":3}],"control":{"client":{"lastLevel":3}}})",
             "there is no level 2"},
            {R"({"level":[{"file":"a","pointId":1,"typeLevel":{"typeLevel":1}}],"control":{"client":{"lastLevel":1}}})",
             "there is no level 1"},
            {R"({"chests":[{"type":{"type":1,"rating":20},"arrayDrop":[{}]}]})", "the one for levels"},
            {R"({"chests":[{"type":{"type":1},"arrayDrop":[{}]},{"type":{"type":3,"count":1},"arrayDrop":[{}]}]})",
             "the one for stars"},
            {R"({"chests":[{"type":{"type":1,"rating":1}},{"type":{"type":3,"count":1},"arrayDrop":[{}]}]})",
             "the one for stars"},
            {R"({"daily":[{"id":1,"days":[{},{},{},{},{},{},{}]},{"id":2,"days":[{},{},{}]}]})", "week 2"},
            {R"({"boost":[{"id":1},{"id":2},{"id":3},{"id":4},{"id":12}]})", "boost: there is no 17"},
            {R"({"market":[{"id":12},{"id":15}]})", "market: there is no 14"},
            {R"({"tutorialStep":[{"id":1}]})", "(id1) requires a trigger"},
            {R"({"tutorialStep":[{"id":2,"trigger":{"typeId":2,"params":"x"},"m3Mode":true}]})", "parsing error"},
            {R"({"tutorialStep":[{"id":3,"trigger":{"typeId":6},"actionMode":true}]})", "for action!"},
            {R"({"tutorialStep":[{"id":4,"trigger":{"typeId":6}}]})", "for show!"}}) {
        // Made anew for each document, so that Last() can't return a line logged for the one
        // before.
        LogLines log;
        EXPECT_FALSE(library.list.IsDataValid(*TestDocument(changes))) << changes;
        // Compares the last line alone: a document may break several rules, and its text has to be
        // the one reported last.
        EXPECT_THAT(log.Last(), testing::HasSubstr(reason));
    }
}

// Names are compared without regard to case, so bundles 1 and 3 share a name, and the later row is
// the one found.
TEST(Bundles, AreFoundByNameWhateverItsLetters) {
    TestLibrary library(R"({"bundle":[{"id":1,"title":"UI/main"},{"id":2,"title":"map"},{"id":3,"title":"ui/MAIN"}]})");
    const auto& bundles = *BundleLibrary::Instance();
    EXPECT_EQ(Id(bundles.GetBundleByName("ui/Main", false)), 3);
    EXPECT_FALSE(bundles.GetBundleByName("font", true));
    // With false the caller insists on the bundle, so an unknown name throws. An empty name throws
    // even with true.
    EXPECT_THROW(bundles.GetBundleByName("font", false), std::logic_error);
    EXPECT_THROW(bundles.GetBundleByName("", true), std::logic_error);
    // The checksum in file is read as hexadecimal and goes before the number in crc. The extra
    // parentheses keep the macro from splitting its argument at the commas inside the braces.
    EXPECT_EQ((BundleLibItem{.file = {.crc = "f00d5eed"}, .crc = 7}.Checksum()), 0xf00d5eedu);
    // "undefined" and an empty text both count as no checksum, and the number in crc is used.
    for (const char* none : {"undefined", ""})
        EXPECT_EQ((BundleLibItem{.file = {.crc = none}, .crc = 7}.Checksum()), 7u);
    const BundleLibItem place{.file = {.dependencies = {"ui/main", "map/1", "map/2"}}};
    // The argument is a prefix; the dependencies that begin with it come back whole and in their
    // order.
    EXPECT_THAT(place.GetDependencies("map/"), ElementsAre("map/1", "map/2"));
}

// These functions take the document itself, so no tables are loaded here.
TEST(Bundles, OfTheBuildAndOfThePlayersMap) {
    TestPlayer player(6);
    // By order the zones are 2, 3, 1 and 4, with the maps 11, 12, 13 and 14. Rows are out of order
    // on purpose, so that taking the first rows instead of the lowest orders would fail.
    const char* text = R"({"control":{"client":{"zonesInBuild":2,"lastLevel":5}},
        "bundle":[{"id":1,"inBuild":true},{"id":11},{"id":12},{"id":13},{"id":14},{"id":2,"inBuild":true}],
        "zone":[{"id":1,"order":3,"pictureMap":13},{"id":2,"order":1,"pictureMap":11},{"id":3,"order":2,"pictureMap":12},
                {"id":4,"order":4,"pictureMap":14,"levels":[8,105]}],
        "level":[{"id":8,"pointId":5,"typeLevel":{"typeLevel":1}},{"id":105,"pointId":5}]})";
    const auto document = TestDocument(text);
    // Bundles 1 and 2 are marked inBuild, and zonesInBuild 2 adds the maps of the first two zones
    // by order, 11 and 12. The result follows the order of the bundle list, which is why 2 comes
    // last.
    EXPECT_THAT(Ids(LibrariesDataUtil::GetBundlesForEmbedding(document)), ElementsAre(1, 11, 12, 2));
    // The player is at 6 but the last level is 5, so point 5 is looked up. Level 105 stands there,
    // in zone 4, which adds map 14 to the bundles for embedding.
    EXPECT_THAT(Ids(LibrariesDataUtil::GetBundlesForStart(document)), ElementsAre(1, 11, 12, 14, 2))
        << "the player stands beyond the last level: the map of that one counts";

    const auto other = TestDocument(R"({"bundle":[{"id":1,"file":{"crc":"5f"}},{"id":11},{"id":99}]})");
    // Lists bundles of the first document that the second has with another checksum, like 1, or
    // doesn't have at all, like 99. Bundle 11 is the same in both, and those that just the second
    // document has aren't told of.
    EXPECT_THAT(Ids(LibrariesDataUtil::GetDifferentBundles(other, document)), ElementsAre(1, 99));
}

// Tables for the tests about maps, zones and statues. Zone order, row order and level order differ
// from each other, so a lookup that follows the wrong one gives another answer.
struct MapTables : testing::Test {
    // Two maps. Levels 1, 2 and 5 stand in the first zone, 3 is a bonus level there.
    TestLibrary library{R"({
        "level":[{"id":101,"pointId":1},{"id":102,"pointId":2},{"id":103,"pointId":3,"typeLevel":{"typeLevel":1}},
                 {"id":105,"pointId":5},{"id":106,"pointId":6}],
        "zone":[{"id":1,"order":10,"pictureMap":1,"levels":[105,103,101,102]},
                {"id":2,"order":30,"pictureMap":2,"levels":[106]},
                {"id":3,"order":20,"pictureMap":1,"levels":[103]}],
        "statue":[{"id":1,"art_main":2,"levels":[103,9]},{"id":2,"art_main":1,"levels":[103]},{"id":3,"art_main":1}]})"};
    // Has to stay below library: members are built in this order, and the instance exists once the
    // list does.
    const ZoneLibrary& zones = *ZoneLibrary::Instance();
    // A plain reference doesn't keep its row as a Row would, so a test that loads another document
    // mustn't use first or third afterwards.
    const ZoneLibItem& first = *zones.GetItem(1);
    const ZoneLibItem& third = *zones.GetItem(3);
};

TEST_F(MapTables, LevelsByTheirPlace) {
    // The index is the pointId. Slot 0 and slot 4 have no level, and slot 3 is empty because level
    // 103 is a bonus level. The result reaches up to the highest point, 6.
    EXPECT_THAT(Ids(LevelLibrary::Instance()->LevelsByOrder()), ElementsAre(0, 101, 102, 0, 0, 105, 106));
    LevelLibItem level;
    // A level whose difficulty was never set has none to convert, and asking for it throws.
    EXPECT_THROW(level.Difficulty(), std::out_of_range);
    level.difficulty = ELevelHardness::Hard;
    EXPECT_EQ(level.Difficulty(), LevelDifficulty::Hard);
}

TEST_F(MapTables, ZonesAndTheirLevels) {
    EXPECT_EQ(Id(zones.FirstZone()), 1);
    // Orders are 10, 20 and 30 for the zones 1, 3 and 2, so the last one is 2 although 3 is the
    // last row.
    EXPECT_EQ(Id(zones.LastZone()), 2);
    EXPECT_EQ(Id(zones.GetItemByOrder(20)), 3);
    // Takes the id of a level, not its point. Level 103 is listed in zones 1 and 3, and zone 1 is
    // the answer.
    EXPECT_EQ(Id(zones.GetZoneByLevel(103)), 1);
    EXPECT_FALSE(zones.GetZoneByLevel(99));
    // Zones 1 and 3 share picture map 1; the zone passed in just tells which map is meant.
    EXPECT_EQ(Id(zones.GetFirstZoneOfMap(third)), 1);
    EXPECT_EQ(Id(zones.GetLastZoneOfMap(first)), 3);
    // Levels of zone 1 followed by those of zone 3, as they are listed and with 103 twice: nothing
    // is sorted or made unique.
    EXPECT_THAT(zones.GetAllLevelsInMapByZone(third), ElementsAre(105, 103, 101, 102, 103));
    EXPECT_THAT(zones.GetUsualLevelsInZone(first), ElementsAre(105, 101, 102));
    // The zone lists 105 first, so the lowest has to be searched for.
    EXPECT_EQ(zones.GetMinLevelInZone(first), 101);
    EXPECT_EQ(zones.GetMaxLevelInZone(first), 105);
    // Zone 3 has a bonus level alone, and without a usual level the answer is 0.
    EXPECT_EQ(zones.GetMaxLevelInZone(third), 0);
}

// The flag tells whether the player's own zone is included. At 6 the player is at level 106 in
// zone 2, so zone 1 lies before it; zone 3 has no usual level and appears in neither list. At 3
// stands just the bonus level and at 99 nothing, so no zone is known and both lists are empty.
TEST_F(MapTables, ZonesUpToThePlayers) {
    TestPlayer player;
    for (auto [level, without, with] : std::initializer_list<std::tuple<int, std::vector<int>, std::vector<int>>>{
             {1, {}, {1}}, {6, {1}, {1, 2}}, {3, {}, {}}, {99, {}, {}}}) {
        // Changed in place: the lookups ask the same player object again on each call.
        player.level = level;
        EXPECT_EQ(Ids(zones.GetAllZonesBeforeLevel(false)), without) << level;
        EXPECT_EQ(Ids(zones.GetAllZonesBeforeLevel(true)), with) << level;
    }
}

TEST_F(MapTables, Statues) {
    const auto& statues = *StatueLibrary::Instance();
    // Goes by art_main, which is 1 for the statues 2 and 3; that statue 3 has no levels doesn't
    // matter.
    EXPECT_THAT(Ids(statues.GetAllInMap(first)), ElementsAre(2, 3));
    // Goes by the levels instead: statue 1 shares level 103 with the zone although its art_main is
    // 2. Statue 2 has that level too, and the first row is taken.
    EXPECT_EQ(Id(statues.GetInZone(third)), 1);
    EXPECT_EQ(Id(statues.GetByLevel(103)), 1);
    EXPECT_FALSE(statues.GetByLevel(101));
}

// A step with trigger 1 follows the step whose id is in its params, which makes chains; the search
// for a boost goes along them from the steps that start on the level.
TEST(TutorialSteps, TeachBoostsSomewhereInTheirChain) {
    TestLibrary library(R"({"tutorialStep":[
        {"id":1,"trigger":{"typeId":2,"params":"7"},"object":{"typeId":11}},
        {"id":2,"trigger":{"typeId":1,"params":"1"},"object":{"typeId":3,"params":"17"}},
        {"id":3,"trigger":{"typeId":2,"params":"7"},"object":{"typeId":3,"params":"1"}},
        {"id":4,"trigger":{"typeId":5,"params":"8"},"object":{"typeId":16,"params":"10"}},
        {"id":5,"trigger":{"typeId":2,"params":"9"}},
        {"id":6,"trigger":{"typeId":2,"params":" 10"},"object":{"typeId":3,"params":"1"}},
        {"id":7,"trigger":{"typeId":2,"params":"11"},"object":{"typeId":3,"params":"whip"}},
        {"id":8,"trigger":{"typeId":1,"params":"9"}},
        {"id":9,"trigger":{"typeId":1,"params":"8"}}]})");
    const auto& steps = *TutorialStepLibrary::Instance();
    // Step 1 starts on level 7 and teaches no boost, but step 2 follows it and has object 3 with
    // 17. That answer comes before step 3, which names boost 1 for the same level.
    EXPECT_EQ(steps.HasBoostTutorialForUsualLevel(7), 17);
    EXPECT_EQ(steps.HasStartBoostTutorialForUsualLevel(8), 10);
    // Level 8 has a step with another kind of trigger, the step for 9 has no object, and the one
    // for " 10" isn't found because of the space in front.
    for (int level : {8, 9, 10}) EXPECT_FALSE(steps.HasBoostTutorialForUsualLevel(level)) << level;
    // The step for level 11 names its boost "whip", and reading that as a number throws.
    EXPECT_THROW(steps.HasBoostTutorialForUsualLevel(11), std::invalid_argument);
    EXPECT_THAT(Ids(steps.EnumerateChainedItems(steps.GetItem(1))), ElementsAre(1, 2));
    // A chain that returns to itself would never end, so it is reported as an error.
    EXPECT_THROW(steps.EnumerateChainedItems(steps.GetItem(8)), std::logic_error) << "8 and 9 follow each other";
}

TEST(TutorialSteps, NeedTheirNumbers) {
    // Needed for its instances alone: IsValid is called on the table but judges the steps it is
    // given.
    const TestLibrary library("{}");
    // Builds one step that starts on a usual level; trigger and params are the two texts that may
    // have to be numbers.
    const auto isValid = [](const std::string& trigger, int object, const std::string& params) {
        TutorialStepLibItem step{.trigger = {TutorialTrigger::Match3UsualLevelStarted, trigger},
                                 .object = {static_cast<TutorialObject>(object), params}};
        return TutorialStepLibrary::Instance()->IsValid({step});
    };
    // Spaces around the number and one sign are allowed.
    for (const char* number : {"7", " 7 ", "+7", "-1"}) EXPECT_TRUE(isValid(number, 3, number)) << number;
    for (const char* text : {"", "x", "7x", "+-7", "+ 7"}) {
        // Object 2 ignores its params, so this refusal can come from the trigger alone.
        EXPECT_FALSE(isValid(text, 2, "")) << text;
        // Here the trigger is a good number and the object's params are at fault, for each kind of
        // object that needs one.
        for (const int object : {1, 3, 13, 16}) EXPECT_FALSE(isValid("7", object, text)) << object << ": " << text;
        EXPECT_TRUE(isValid("7", 2, text)) << "it needs none";
    }
}

TEST(Shop, FindsWhatSellsSomething) {
    TestLibrary library(R"({"bundle":[{"id":4}],
        "market":[{"id":1,"drop":[{"_id":1,"data":{"currency":[{"currencyID":5,"count":1}]}}],"bundle":3},
                  {"id":2,"drop":[{"_id":3},{"_id":2,"data":{"boost":[{"boostID":7},{"boostID":5}]}}],"bundle":4},
                  {"id":3,"drop":[{"_id":2,"data":{"boost":[{"boostID":5}]}}],"bundle":4}],
        "bank":[{"id":1,"identificator":"Coins","type":9},{"id":2,"identificator":"coins","type":1},{"id":3,"type":9}],
        "bankType":[{"id":9,"incompatibility":[11,12]}]})");
    const auto& market = *MarketLibrary::Instance();
    // Item 2 has its boosts in the second drop, so looking into the first drop alone would miss
    // them.
    EXPECT_EQ(Id(market.GetItemWithBoostDrop(MarketLibrary::ID_TIMER_BOMB_LOSE)), 2);
    EXPECT_FALSE(market.GetItemWithBoostDrop(1));
    // Items 2 and 3 both name bundle 4; the first row is taken.
    EXPECT_EQ(Id(market.GetItemByBundle(BundleLibrary::Instance()->GetItem(4).get())), 2);
    // Item 1 names bundle 3, which the bundle table doesn't have.
    EXPECT_FALSE(market.GetItem(1)->Bundle());
    const BundleLibItem missing{.id = 3};
    // A bundle made by hand with the same number isn't enough: the item has to be linked to a row
    // of the table.
    EXPECT_FALSE(market.GetItemByBundle(&missing));

    // Unlike the names of bundles, store ids are compared with their case, so "Coins" in row 1
    // doesn't match.
    EXPECT_EQ(Id(BankLibrary::Instance()->GetItemByStoreId("coins")), 2);
    EXPECT_THAT(Ids(BankLibrary::Instance()->GetItemsByType(BankType::Piggy)), ElementsAre(1, 3));
    EXPECT_THAT(BankTypeLibrary::Instance()->GetItem(BankType::Piggy)->incompatibility,
                ElementsAre(BankType::Newbie, BankType::Premium));
}

TEST(Shop, BoostsKnowTheirKind) {
    TestLibrary library(R"({"boost":[{"id":9,"type":1},{"id":10,"type":1},{"id":11,"type":1},{"id":16,"type":1},
        {"id":12,"properties":[{"field":"turns","value":5},{"field":"turns","value":9}]}]})");
    const auto& boosts = *BoostLibrary::Instance();
    std::vector<match3::StartBoostId> ids;
    // Boost 12 has no type in the text and must not be among the start boosts.
    for (auto& boost : boosts.GetStartBoostItems()) ids.push_back(boost->ToStartBoostId());
    using enum match3::StartBoostId;
    EXPECT_THAT(ids, ElementsAre(Coin, ColorBomb, CatBomb, LineAndBomb));
    const auto turns = boosts.GetItem(BoostLibrary::EXTRA_TURNS_ON_LEVEL);
    // It isn't a start boost, so there is no StartBoostId for it and the conversion throws.
    EXPECT_THROW(turns->ToStartBoostId(), std::invalid_argument);
    // The field "turns" is given twice, and the first value counts.
    EXPECT_EQ(turns->GetTurns(), 5);
    // No property of that name is given, which reads as 0.
    EXPECT_EQ(turns->GetCount(), 0);
}

// Merging takes the rewards apart by kind: one entry for each currency and boost, then one for
// lives and one for unlLives, which are there even with 0. Currency 1 has 10 in the first list and
// 5 in the second, so 15 is expected.
TEST(Rewards, AreAddedUp) {
    std::vector<DropData> first(1), second(2);
    FromJson(R"({"_id":1,"data":{"currency":[{"currencyID":1,"count":10},{"currencyID":2,"count":1}]}})", first[0]);
    // The kind may be given as "id" or "_id". This entry says 3 but also carries currency, which
    // must not be lost in the merge.
    FromJson(R"({"id":3,"data":{"lives":2,"currency":[{"currencyID":1,"count":5}]}})", second[0]);
    FromJson(R"({"id":2,"data":{"boost":[{"boostID":7,"count":3}]}})", second[1]);
    EXPECT_EQ(
        ToJson(DropData::MergeDropDatas({first, second})),
        R"([{"id":1,"_id":0,"data":{"currency":[{"currencyID":1,"count":15}],"boost":[],"lives":0,"unlLives":0}},)"
        R"({"id":1,"_id":0,"data":{"currency":[{"currencyID":2,"count":1}],"boost":[],"lives":0,"unlLives":0}},)"
        R"({"id":2,"_id":0,"data":{"currency":[],"boost":[{"boostID":7,"count":3}],"lives":0,"unlLives":0}},)"
        R"({"id":3,"_id":0,"data":{"currency":[],"boost":[],"lives":2,"unlLives":0}},)"
        R"({"id":4,"_id":0,"data":{"currency":[],"boost":[],"lives":0,"unlLives":0}}])");
    // Adding the 5 of the second list would overflow an int, so the sum has to stop at INT_MAX.
    first[0].data.currency[0].count = INT_MAX;
    EXPECT_EQ(DropData::MergeDropDatas({first, second})[0].GetCurrencyCount(1), INT_MAX);
    first[0].data.currency[0].count = 10;
    EXPECT_EQ(first[0].Id(), DropData::CURRENCY);
    EXPECT_EQ(first[0].GetCurrencyCount(1), 10);
    EXPECT_EQ(first[0].GetBoostCount(1), 0);
}

TEST(Rewards, ArePickedByWeight) {
    // A fixed seed makes the counts below the same on each run.
    engine::random::Seed(1);
    // Counts how often each index is picked in 1000 draws. The result goes into a std::map to have
    // the indexes sorted, whichever was picked first.
    auto picks = [](const auto& row) {
        OrderedMap<int, int> counts;
        for (int i = 0; i < 1000; ++i) ++counts[row.GetDropDataByWeight().index];
        return std::map<int, int>(counts.begin(), counts.end());
    };
    using testing::AllOf, testing::Ge, testing::Le, testing::Pair;
    // The margin of 100 allows for chance: weight 50 of 200 in all should give 250 of the 1000
    // draws, so 150 to 350 pass.
    const auto about = [](int count) { return AllOf(Ge(count - 100), Le(count + 100)); };
    // In a free spin a weight of 1 is never picked, so index 1 gets all the draws.
    EXPECT_THAT(picks(FromJson<FreeSpinLibItem>(R"({"rewards":[{"weight":1},{"weight":5}]})")),
                ElementsAre(Pair(1, 1000)));
    EXPECT_THAT(picks(FromJson<FreeSpinLibItem>(R"({"rewards":[{"weight":50},{"weight":100},{"weight":50}]})")),
                ElementsAre(Pair(0, about(250)), Pair(1, about(500)), Pair(2, about(250))));
    // Index -1 says that nothing was picked: no rewards, no weight, or just the weight of 1.
    for (const char* none : {"{}", R"({"rewards":[{"weight":0}]})", R"({"rewards":[{"weight":1}]})"})
        EXPECT_THAT(picks(FromJson<FreeSpinLibItem>(none)), ElementsAre(Pair(-1, 1000))) << none;
    // The daily ads differ from the free spins here, as a weight of 1 is enough for them.
    EXPECT_THAT(picks(FromJson<DailyAdsTVLibItem>(R"({"rewards":[{"weight":1}]})")), ElementsAre(Pair(0, 1000)));
}

TEST(Events, KeysWithACyrillicLetter) {
    // The capital letter in the first key is Cyrillic though it looks Latin. Retyping it would
    // change what is tested.
    auto event = FromJson<EventData>(R"({"spins":{"paidSpin":{"twoСolumns":3,"threeColumns":4}}})");
    EXPECT_EQ(event.spins.paidSpin.twoColumns, 3);
    EXPECT_EQ(event.spins.paidSpin.threeColumns, 0) << "this key was written with the Latin one";
    // The text has no iteration; -1 tells that from a real 0.
    EXPECT_EQ(event.iteration, -1);
}

TEST(Prompts, ForThisPlayer) {
    TestPlayer player(15);
    TestLibrary library(R"({
        "advTargeting":[{"id":1,"type":9,"order":1},
                        {"id":2,"type":9,"order":2,"targeting":[{"data":{"level":{"min":10,"max":20}}}]},
                        {"id":3,"type":9,"order":3,"targeting":[{"data":{"level":{"min":50,"max":60}}}]},
                        {"id":4,"type":2,"order":9}],
        "rateWindow":[{"id":1,"order":3,"showTrigger":[{"triggerType":"winLevel","value":"15"}]},
                      {"id":2,"order":1,"showTrigger":[{"triggerType":"winLevel","value":"16"}]},
                      {"id":3,"order":1,"showTrigger":[{"triggerType":"winLevel","value":"15"}],
                       "showTargeting":[{},{"targeting":[{"data":{"level":{"min":50,"max":60}}}]}]},
                      {"id":4,"order":2,"showTrigger":[{"triggerType":"winLevel","value":"2"},
                                                       {"triggerType":"winLevel","value":"15"}]},
                      {"id":5,"order":2,"showTrigger":[{"triggerType":"winLevel","value":"15"}]}],
        "dailyAdsTV":[{"id":1},{"id":2,"targeting":[{"data":{"level":{"min":50,"max":60}}}]},{"id":3},{"id":4},{"id":5}]})");
    // Advertisements 1 and 2 fit level 15, and the higher order wins. Number 3 has a higher one
    // still but wants levels from 50 on.
    EXPECT_EQ(Id(AdvTargetingLibrary::Instance()->GetItemByTargeting(EAdsPlace::Bank)), 2);
    EXPECT_FALSE(AdvTargetingLibrary::Instance()->GetItemByTargeting(EAdsPlace::Main));
    // Here the lowest order wins. Window 2 waits for level 16, and window 3 is out because all
    // entries of showTargeting have to fit. Windows 4 and 5 tie at order 2, and the first row is
    // taken; one of its triggers is enough.
    EXPECT_EQ(Id(RateUsWindowLibrary::Instance()->GetSuitableItem("winLevel")), 4);
    EXPECT_FALSE(RateUsWindowLibrary::Instance()->GetSuitableItem("loseLevel"));
    EXPECT_EQ(RateUsWindowLibItem::GetIDByType("giftBefore"), 6);
    EXPECT_EQ(RateUsWindowLibItem::GetIDByType("other"), 0);
    // Row 2 doesn't fit the player, and row 5 is left out because three are the limit.
    EXPECT_THAT(Ids(DailyAdsTVLibrary::Instance()->GetSuitableItems()), ElementsAre(1, 3, 4));
}

}  // namespace
