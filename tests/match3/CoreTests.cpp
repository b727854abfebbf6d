/*
 * Tests the parts that rounds and recordings rest on: grid geometry, rounded math, the pool, the
 * random generator, the time line, replay texts, level import and the order of the mechs. Many
 * expected values are exact bits, states or texts, because a recorded round has to run the same on
 * every machine. The import tests go through CodeOf, which turns a refusal into a number, and they
 * change one valid file or build small ones in memory. No test uses the results of another.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "Places.h"
#include "base/File.h"
#include "base/Text.h"
#include "level/LevelDrawing.h"
#include "match3/core/GridRect.h"
#include "match3/core/LevelImporterFactory.h"
#include "match3/core/LevelRound.h"
#include "match3/core/M3.h"
#include "match3/core/M3Math.h"
#include "match3/core/M3Pool.h"
#include "match3/core/M3Randomizer.h"
#include "match3/core/MechId.h"
#include "match3/core/Replay.h"
#include "match3/core/ReplayData.h"
#include "match3/core/Tile.h"
#include "match3/core/ViewsDotCoder.h"
#include "match3/mechs/board/BoardLevelMech.h"
#include "match3/mechs/goal/GoalLevelMech.h"
#include "match3/mechs/input/InputActions.h"

namespace match3 {
namespace {

TEST(Grid, DirectionsFollowTheirRules) {
    // The row part decides here although the column part is larger. In the next line both are
    // equal, and the column part wins.
    EXPECT_EQ(GridVector({1, 5}).MainDir(), GridDir::DOWN);
    EXPECT_EQ(GridVector({2, -2}).MaxProjectionVector(), GridVector({0, -2}));
    // Exact equality works because the length is rounded to four decimals.
    EXPECT_EQ(GridVector({1, 1}).EuclideanMagnitude(), 1.4142f);
    EXPECT_EQ(GridDir::FromTo(GridCell(5, 5), GridCell(2, 9)), GridDir::UP_RIGHT);
    EXPECT_EQ(GridDir::FromNearbyDirs(GridDir::RIGHT, GridDir::UP), GridDir::UP_RIGHT);
    // Two diagonals meet in the direction between them; opposite directions have none, so they
    // throw.
    EXPECT_EQ(GridDir::FromNearbyDirs(GridDir::DOWN_RIGHT, GridDir::DOWN_LEFT), GridDir::DOWN);
    EXPECT_THROW(GridDir::FromNearbyDirs(GridDir::RIGHT, GridDir::LEFT), std::runtime_error);
    // A node is the corner at the upper left of the cell with its numbers. Cell 3,3 touches node
    // 4,4 from the upper left, while 4,5 doesn't touch it and is an error.
    EXPECT_EQ(GridDir::FromTo(GridNode{4, 4}, GridCell(3, 3)), GridDir::UP_LEFT);
    EXPECT_THROW(GridDir::FromTo(GridNode{4, 4}, GridCell(4, 5)), std::runtime_error);
    for (GridDir dir : GridDir::ALL_8_DIRS) EXPECT_EQ(dir.Cw90Dir().Ccw45Dir().Ccw45Dir().BackDir().BackDir(), dir);
}

TEST(Grid, HashesAreTheSameEverywhere) {
    // 0x143 is 3 combined with 5 shifted up by six bits: 3 + 320. In the next line -1 has all bits
    // set and the shifted 1 flips one of them, which gives 0xFFFFFFBF. The edge is the node's
    // value doubled, plus 1 for its flag.
    EXPECT_EQ(GridHash(GridNode{3, 5}), 0x143u);
    EXPECT_EQ(GridHash(GridVector{-1, 1}), 0xFFFFFFBFu);
    EXPECT_EQ(GridHash(GridEdge(3, 5, true)), 0x287u);
    EXPECT_EQ(GridHash(GridRect(1, 2, 3, 4)), 0x103081u);
    EXPECT_EQ(GridHash(GridPoint{0.5f, 1}), 0xC1000000u);
    // The two zeros differ in their sign bit but compare equal, and equal keys must have equal
    // hashes or a hashed container would miss them.
    EXPECT_EQ(GridHash(GridPoint{-0.f, 0}), GridHash(GridPoint{0, -0.f})) << "they are equal";
    EXPECT_EQ(std::hash<TileVariant>()({40, 3}), 2563u);
}

TEST(GridRect, IndexesAndWalksAgree) {
    // Starts at row 1, column 2, with 3 rows and 4 columns.
    const GridRect rect(1, 2, 3, 4);
    const auto cells = rect.Cells();
    const auto edges = rect.Edges();
    for (size_t i = 0; i < cells.size(); ++i) EXPECT_EQ(rect.IndexOfCell(cells[i]), static_cast<int>(i));
    for (size_t i = 0; i < edges.size(); ++i) {
        EXPECT_EQ(rect.GetEdgeByIndex(static_cast<int>(i)), edges[i]);
        EXPECT_EQ(rect.IndexOfEdge(edges[i]), static_cast<int>(i));
        // Two flags that differ: each edge is either inner or on the bound, never both and never
        // neither.
        EXPECT_NE(rect.HasInnerEdge(edges[i]), rect.HasBoundEdge(edges[i]));
    }
    // Of 12 cells only the 1 by 2 block in the middle isn't on the bound.
    EXPECT_EQ(rect.BoundCells().size(), 10u);
    EXPECT_EQ(rect.BoundEdges().size() + rect.InnerEdges().size(), edges.size());
    // The first covers rows 0 to 2 and the other starts at row 3. They share a border but no cell,
    // so the intersection has zero rows and doesn't count as one.
    EXPECT_EQ(GridRect(0, 0, 3, 3).GetIntersection({3, 0, 2, 2}), GridRect(3, 0, 0, 2));
    EXPECT_FALSE(GridRect(0, 0, 3, 3).Intersects({3, 0, 2, 2}));
}

TEST(ViewsDotCoder, TellsWhichCellsAroundANodeBelong) {
    const OrderedSet<GridCell> area{{0, 0}, {0, 1}, {1, 0}};
    // The cell to the lower right of the node counts 8, and it is the only one of the four in the
    // area. Node 1,1 has the other three around it, and 8 is missing because cell 1,1 isn't in the
    // area.
    EXPECT_EQ(ViewsDotCoder::GetDotCodeInArea(area, {0, 0}), 8);
    EXPECT_EQ(ViewsDotCoder::GetDotCodeInArea(area, {1, 1}), 1 + 2 + 4);
}

TEST(M3Math, RoundsToWhatEveryMachineHas) {
    // Results are cut to four decimals, which hides the last bits in which math libraries may
    // differ. That is why the sine of pi is exactly 0 here.
    const std::pair<float, float> cases[] = {{M3Math::Sqrt(2), 1.4142f},  {M3Math::Sin(M3Math::PI), 0},
                                             {M3Math::Tan(1), 1.5574f},   {M3Math::Asin(1), 1.5708f},
                                             {M3Math::Acos(-1), 3.1416f}, {M3Math::Atan(-1), -0.7854f}};
    for (auto [result, expected] : cases) EXPECT_EQ(result, expected);
    // Halves go to the even neighbor: 2.5 to 2 and -3.5 to -4.
    EXPECT_EQ(M3Math::Round(2.5f), 2);
    EXPECT_EQ(M3Math::Round(-3.5f), -4);
    EXPECT_EQ(M3Math::Pow(3, 10), 59049);
    // Whole numbers only, so one half becomes 0.
    EXPECT_EQ(M3Math::Pow(2, -1), 0);
}

TEST(M3Pool, GivesTheLastReleasedFirstAndMakesNoMoreThanNeeded) {
    int made = 0;
    // Starts with two items, so Populate(1) finds enough and makes none. The items come back
    // newest first, 2 and then 1, which gives 1 + 2 * 10. The pool is then empty and the next
    // request makes item 3.
    M3PoolWithConstructor<int> pool([&] { return std::make_unique<int>(++made); }, 2);
    pool.Populate(1);
    int *second = pool.GetItem(), *first = pool.GetItem();
    EXPECT_EQ(*first + *second * 10, 21);
    EXPECT_EQ(*pool.GetItem(), 3);
    pool.ReleaseItem(second);
    pool.ReleaseItem(first);
    EXPECT_EQ(pool.GetItem(), first);
    // One item is in the pool after the last request, so filling up to two makes just one more,
    // the fourth.
    pool.Populate(2);
    EXPECT_EQ(made, 4);
}

TEST(M3Randomizer, DrawsTheSameEverywhere) {
    M3Randomizer random;
    random.SetSeed(1);
    // With seed 1 the first state is the multiplier itself, and the value is the state divided by
    // two to the 31st.
    EXPECT_EQ(random.GetValue(), 16807 * 0x1p-31f);
    // Starts at 1 because one number has been drawn already, which makes ten thousand in all.
    for (int i = 1; i < 10000; ++i) random.GetValue();
    EXPECT_EQ(random.State(), 1043618065);  // the known ten-thousandth state of this generator
}

// Delays count from the time of the call. At 10 "a" runs and adds "!" for the same time, which
// still runs before the line moves on. It also adds "c" for 20, where "b" was put first and so
// runs first.
TEST(TimeLine, TasksOfOneTimeRunInTheOrderTheyCame) {
    LevelRoundTimeLine line;
    std::string order;
    line.AddAction(20, [&] { order += 'b'; });
    line.AddAction(10, [&] {
        order += 'a';
        line.AddAction(0, [&] { order += '!'; });
        line.AddAction(10, [&] { order += 'c'; });
    });
    while (line.HasTasks()) {
        line.SetPassedTime(line.GetNearestTaskTimeStamp());
        line.ExecuteNearestTasks();
    }
    EXPECT_EQ(order, "a!bc");
}

TEST(Replay, TextIsReadBackToTheSameText) {
    const std::string text = "RZRL010012D687000309B0164R19F01A2UW114E0B021000039";
    Replay replay;
    // Spaces, tabs and line breaks may stand between the parts and don't come back when the replay
    // is written again.
    ASSERT_EQ(DecodeReplay("RZRL 01 0012D687\t0003 09B0164R\r\n19F01A2U\nW114E0B 021000039", replay),
              ReplayDecodeError::None);
    EXPECT_EQ(replay.levelId, 57);
    EXPECT_EQ(replay.inputActionLogItems[2].time, 80000);
    EXPECT_EQ(EncodeReplay(replay), text);
    // The third action, at 80000, is beyond the cut, and the two before it stay.
    replay.TruncateTime(9120);
    EXPECT_EQ(replay.inputActionLogItems.size(), 2u);
    // A text cut off anywhere must fail and leave no actions behind, even though the replay is
    // reused and held some. Size 0 is left out since an empty text is told as no replay at all.
    for (size_t size = 1; size < text.size(); ++size) {
        EXPECT_EQ(DecodeReplay(text.substr(0, size), replay), ReplayDecodeError::ReadError) << size;
        EXPECT_TRUE(replay.inputActionLogItems.empty());
    }
}

TEST(Replay, ForeignAndHostileTextsAreTold) {
    Replay replay;
    // The head is judged from left to right: the first letter, the project, then the version.
    // Times are stored as steps from the action before. ZFFFFFFFB is a step of -5, and Z7FFFFFFF
    // twice goes over what an int holds; both have to be refused, not wrapped around.
    for (auto& [text, error] : std::initializer_list<std::pair<const char*, ReplayDecodeError>>{
             {"", ReplayDecodeError::NotReplay},
             {" \t\r\n", ReplayDecodeError::NotReplay},
             {"rZRL01", ReplayDecodeError::NotReplay},
             {"RABC01", ReplayDecodeError::UnknownProject},
             {"RZRL02", ReplayDecodeError::UnknownVersion},
             {"RZRL01000000010001"
              "0000"
              "6"
              "02000001",
              ReplayDecodeError::NotSupportedData},
             {"RZRL01000000010001"
              "ZFFFFFFFB"
              "B"
              "02000001",
              ReplayDecodeError::ReadError},  // time runs backwards
             {"RZRL01000000010002"
              "Z7FFFFFFF"
              "B"
              "Z7FFFFFFF"
              "B",
              ReplayDecodeError::ReadError},  // or over
             {"RZRL01000000010000"
              "021F00001",
              ReplayDecodeError::NotSupportedData}})  // no such start boost
        EXPECT_EQ(DecodeReplay(text, replay), error) << text;
}

TEST(ReplayData, SmartNumbersAtTheirBorders) {
    // Up to four hex digits stand without a mark. W announces five digits, X six, Y seven and Z
    // eight. A negative number takes the eight digits of its bits, so -5 is written as ZFFFFFFFB.
    for (auto& [value, text] : std::initializer_list<std::pair<int, const char*>>{{65535, "FFFF"},
                                                                                  {65536, "W10000"},
                                                                                  {1048576, "X100000"},
                                                                                  {16777216, "Y1000000"},
                                                                                  {268435456, "Z10000000"},
                                                                                  {-5, "ZFFFFFFFB"}}) {
        ReplayDataWriter writer;
        writer.WriteSmartLongInt(value);
        EXPECT_EQ(writer.GetResult(), text);
        EXPECT_EQ(ReplayDataReader(text).ReadSmartLongInt(), value);
    }
    EXPECT_THROW(ReplayDataWriter().WriteSmartByte(256), std::out_of_range);
}

TEST(ReplayData, EdgesAndListsAreReadBack) {
    const GridEdge edges[] = {{3, 20, true}, {0, 5, false}};
    const std::vector<int> sixteen(16, 7);
    ReplayDataWriter writer;
    for (const GridEdge& edge : edges) writer.WriteCellEdge(edge);
    auto writeItem = [&](int item) { writer.WriteHalfByte(item); };
    // Sixteen items are too many for a small collection. It has to throw before it writes
    // anything, since the text checked below holds no trace of it.
    EXPECT_THROW(writer.WriteSmallCollection(sixteen, writeItem), std::length_error);
    writer.WriteMediumCollection(sixteen, writeItem);
    writer.WriteLargeCollection(std::vector{1}, writeItem);
    writer.WriteCellDir(GridDir::ZERO);
    const std::string text = writer.GetResult();
    // The first edge is 3, then 20 as Z14, then D for its true flag; the second is 0, 5 and R. The
    // medium list has a count of two hex digits, 10 for sixteen, and the large list one of four,
    // 0001.
    EXPECT_EQ(text,
              "3Z14D05R"
              "107777777777777777"
              "00011"
              "0");

    ReplayDataReader reader(text);
    for (const GridEdge& edge : edges) EXPECT_EQ(reader.ReadCellEdge(), edge);
    std::vector<int> list;
    auto readItem = [&] { return reader.ReadHalfByte(); };
    reader.ReadMediumCollection(list, readItem);
    EXPECT_EQ(list, sixteen);
    // The list still holds the sixteen items, so reading has to replace them and not append.
    reader.ReadLargeCollection(list, readItem);
    EXPECT_EQ(list, std::vector{1});
    // The flag says whether no direction is allowed; without it the same "0" is an error.
    EXPECT_EQ(reader.ReadCellDir(true), GridDir::ZERO);
    EXPECT_THROW(ReplayDataReader("0").ReadCellDir(false), ReplayDataReader::ReadException);
}

// A level file's frame with one thing changed.
int CodeOf(const std::string& text) {
    // Drops what an earlier failure left behind, so that each call is judged by itself.
    M3Exception::ForgetFirst();
    try {
        Level level;
        level.Import(JsonLevelImporter(text, "test"));
        return -1;
    } catch (const M3Exception& error) {
        return error.code();
    }
}

TEST(LevelImporter, RefusesWhatItCantRead) {
    const std::string good = ReadFile(SourceDir() + "/tests/match3/levels/plain.json");
    EXPECT_EQ(CodeOf(good), -1);
    // Makes sure that the text to change is there. Otherwise the good file would be read unchanged
    // and the test would say nothing about the change.
    auto changed = [&](std::string_view from, std::string_view to) {
        EXPECT_NE(good.find(from), std::string::npos) << from;
        return text::Replace(good, from, to);
    };
    EXPECT_EQ(CodeOf(""), 1);
    EXPECT_EQ(CodeOf("[]"), 2);
    EXPECT_EQ(CodeOf(changed("\"buildVer\": 1", "\"buildVer\": 0")), 3);
    // The blocks are of the wrong kind too, but the version is looked at first, so a file of a
    // foreign version is told as such.
    EXPECT_EQ(CodeOf(R"({"buildVer": 0, "blocks": "of another kind"})"), 3);
    EXPECT_EQ(CodeOf(changed("\"reqVer\": 3", "\"reqVer\": 4")), 4);
    EXPECT_EQ(CodeOf(changed("\"reqVer\": 6", "\"reqVer\": 10")), 5);
    EXPECT_EQ(CodeOf(changed("\"id\": \"turn\"", "\"id\": \"painter\"")), 6);
    EXPECT_EQ(CodeOf(changed("zembrel", "Zembrel")), 7);
    EXPECT_EQ(CodeOf(changed("\"id\": \"turn\"", "\"id\": \"nothing\"")), 0);
    // Sizes and cells come from a downloaded file.
    for (const char* size : {"0", "-9", "257", "2000000000"})
        EXPECT_EQ(CodeOf(changed("\\\"colCount\\\":9", std::string("\\\"colCount\\\":") + size)), 0) << size;
    EXPECT_EQ(CodeOf(changed("[0,1,2,3", "[81,1,2,3")), 0);
    EXPECT_EQ(CodeOf(changed("[0,1,2,3", "[-1,1,2,3")), 0);
    // The untouched file is still read after all the refusals.
    EXPECT_EQ(CodeOf(good), -1);
}

TEST(LevelImporter, ReadsOldFiles) {
    struct Case {
        int coreVersion;  // 0 in files from before there was one
        const char* id;
        int version;
        GridRect area;
    };
    // Rows come before columns: small is what the data say, 2 by 3, and fixed is 9 by 11 whatever
    // they say. The empty one marks files that must be refused.
    const GridRect small(0, 0, 2, 3), fixed(0, 0, 9, 11), refused;
    // The board's version alone doesn't settle its size. Version 1 is small in a file without a
    // core version but fixed under core version 3.
    for (auto& [coreVersion, id, version, area] : std::initializer_list<Case>{{0, "board", 20, fixed},
                                                                              {0, "board", 23, small},
                                                                              {0, "board", 1, small},
                                                                              {0, "board", 4, refused},
                                                                              {0, "mech:board", 1, fixed},
                                                                              {3, "board", 1, fixed},
                                                                              {3, "board", 2, small}}) {
        const std::string text = fmt::format(
            R"({{"project":"zembrel","buildVer":1,"buildCoreVer":{},"blocks":[{},{},{},{},{}]}})", coreVersion,
            LevelBlock(id, version, R"({"rowCount":2,"colCount":3,"cells":[0,1,4]})"), LevelBlock("turn", 1, "{}"),
            LevelBlock("line", 1, R"({"goal":{"on":1,"cnt":2}})"),
            LevelBlock("mech:simple-tile", 1, R"({"goals":[{"cnt":9,"clr":3}]})"), LevelBlock("generator", 1, "{}"));
        SCOPED_TRACE(text);
        ASSERT_EQ(CodeOf(text), area == refused ? 0 : -1);
        if (area == refused) continue;
        Level level;
        level.Import(JsonLevelImporter(text, "old"));
        EXPECT_EQ(level.BoardMech->Area, area);
        // Index 4 is counted in the area that was chosen: row 1, column 1 in the small one, but
        // row 0, column 4 in the fixed one.
        EXPECT_EQ(level.BoardMech->EnabledCells.back(), area.GetCellByIndex(4));
        // Each block has goals of its own; those of plain tiles come first.
        ASSERT_EQ(level.Goals().size(), 2u);
        EXPECT_EQ(level.Goals()[0].SrcMechId, MechId::SIMPLE_TILE);
        EXPECT_EQ(level.Goals()[1].SrcMechId, MechId::LINE);
        // 9 plain tiles and 2 lines.
        EXPECT_EQ(level.GetTotalGoalTargetCount(), 11);
        EXPECT_EQ(CodeOf(text::Replace(text, ":9,", ":2000000000,")), 0) << "so many can't be";
    }
}

TEST(LevelBlocks, SayWhichVersionTheyNeed) {
    struct Case {
        const char* id;
        int version;
        const char* data;
        // The least version that can read these data, which may be below the version of the block;
        // 0 means that the block asks for nothing.
        int needed;
    };
    // Some mechs ask for their version even with empty data, such as "mummy" with 6. Others ask
    // only once something is set: "line" needs 0 when empty and 1 with a goal.
    const Case cases[] = {
        {"board", 2, "{}", 2},
        {"turn", 1, "{}", 1},
        {"generator", 1, "{}", 1},
        {"chain", 1, "{}", 1},
        {"mummy", 6, "{}", 6},
        {"simple-tile", 1, "{}", 0},
        {"simple-tile", 1, R"({"goals":[{"cnt":9}]})", 1},
        {"simple-tile", 6, R"({"noTiles":[4]})", 6},
        {"painter", 1, "{}", 0},
        {"painter", 1, R"({"colorGroupMarks":[1]})", 1},
        {"line", 1, R"({"goal":{"on":2}})", 1},
        {"line", 6, "{}", 0},
        {"bomb", 6, R"({"tiles":[{"p":1}]})", 6},
        {"color-bomb", 1, "{}", 0},
        {"cat-bomb", 1, R"({"bombs":[1]})", 1},
        {"coin", 1, "{}", 0},
        {"boost", 1, "{}", 0},
        {"boost", 1, R"({"boosts":[6]})", 1},
        {"boost", 9, "{}", 9},
        {"start-boost", 5, "{}", 0},
        {"start-boost", 5, R"({"prohibitedCells":[1]})", 5},
        {"portal", 2, "{}", 1},
        {"portal", 2, R"({"portals":[{"in":1,"out":2}]})", 2},
    };
    for (const Case& c : cases) {
        // The name is looked up and used without a check, so each id in the table must be a
        // registered mech.
        auto block = M3::FindMechByName(c.id)->CreateDataBlockImporter(c.version);
        block->LoadSourceJsonText(c.data);
        EXPECT_EQ(block->GetMinRequiredVersion(), c.needed) << c.id << " " << c.version << " " << c.data;
    }
}

// What decides recorded rounds. New mechanics may stand anywhere between these.
TEST(Registry, KeepsItsOrder) {
    const std::vector<int> known{1,  42, 52, 67, 45, 30, 61, 74, 76, 44, 43, 50, 64, 75, 22, 68,
                                 32, 20, 14, 10, 41, 34, 73, 77, 12, 66, 37, 70, 31, 69, 60, 65,
                                 38, 51, 62, 35, 40, 72, 33, 53, 15, 63, 71, 21, 78, 24};
    // Mechs that aren't listed are passed over, so adding one changes nothing here. A listed one
    // that is missing, moved or doubled makes the lists differ.
    std::vector<int> ids;
    for (const MechDescriptor& mech : M3::Mechs())
        if (std::ranges::count(known, mech.Id)) ids.push_back(mech.Id);
    EXPECT_EQ(ids, known);
}

TEST(LevelRound, CanBeLoadedAgainAfterAFailure) {
    M3Exception::ForgetFirst();
    LevelRound round;
    Level level;
    level.Import(*LevelImporterFactory::CreateImporterFromFile(SourceDir() + "/tests/match3/levels/plain.json"));
    // A negative seed makes Load throw, which leaves the round half loaded for the steps below.
    level.RandomSeed = -1;
    EXPECT_THROW(round.Load(&level), M3Exception);
    level.RandomSeed = 7;
    for (int times = 0; times < 2; ++times) {
        // Needed before each Load: the first time it clears away the failed attempt, the second
        // time a round that has already run.
        round.Clear();
        ASSERT_EQ(round.Load(&level), 0);
        round.Update(25);
        EXPECT_EQ(round.PassedTime(), 25);
    }
}

TEST(Level, HasTheDataOfEachMechByItsNumber) {
    M3Exception::ForgetFirst();
    Level level;
    level.Import(*LevelImporterFactory::CreateImporterFromFile(SourceDir() + "/tests/match3/levels/plain.json"));
    for (int id : {MechId::BOARD, MechId::TURN, MechId::GOAL}) EXPECT_EQ(level.GetMech<BaseLevelMech>(id)->id, id);
    // The plain level has no data for this mech, and asking for them throws instead of giving
    // null.
    EXPECT_THROW(level.GetMech<BaseLevelMech>(MechId::OWL), M3Exception);
}

TEST(Level, ComesFromBlocksInMemory) {
    const std::string text = ReadFile(SourceDir() + "/tests/match3/levels/elements_1.json");
    const Json file = Json::Parse(text);
    BackupLevelData backup;
    // Takes id, required version and data from each block and leaves out the rest of the file,
    // such as its project and build version.
    for (const Json& block : std::get<Json::List>(file.Find("blocks")->value))
        backup.blocks.push_back({std::get<std::string>(block.Find("id")->value),
                                 static_cast<int>(std::get<int64_t>(block.Find("reqVer")->value)),
                                 std::get<std::string>(block.Find("data")->value)});
    const auto importer = LevelImporterFactory::CreateImporterFromBackup(backup, "backup");
    EXPECT_EQ(importer->GetFileName(), "backup");
    // Both ways of reading must name the same extra mechs. The importer's file name is just the
    // label it was given.
    EXPECT_EQ(importer->EnumerateExtraMechIds(), JsonLevelImporter(text, "").EnumerateExtraMechIds());
}

}  // namespace
}  // namespace match3
