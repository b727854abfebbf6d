/*
 * Packs small libraries and levels that the tests write themselves, and compares the JSON that
 * comes out. A test fills the content folder with Write, then Pack runs PackLibrary over it and
 * reads back one language's document from the shipped folder; Complaint turns a refusal into text
 * to compare. Levels are tried both through the whole packing and alone, as a LevelFile. Most of
 * the expected numbers follow from SmallLevel, so changing that text changes many of them.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "TempFolder.h"
#include "base/File.h"
#include "base/Text.h"
#include "engine/device/Gzip.h"
#include "game/library/LibraryFileList.h"
#include "game/shared/LevelsCacheInfo.h"
#include "level/LevelFile.h"
#include "pack/Library.h"

namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;

constexpr const char* SmallLevel = R"(zone 2
difficulty hard
turns 7
colors red teal
goal 5 teal
goal 1 line

vv-
???
?#-
???

portal
.a.
.#A
...

rotator delay 2 period 3
...
.#x
...

step
ab.
.#x
...
)";

struct LibraryPackTest : testing::Test {
    void Write(const fs::path& file, const std::string& text) {
        fs::create_directories((content / file).parent_path());
        // The stream is a temporary, so the text is in the file by the end of the statement and
        // can be packed right away. A file that exists is replaced.
        std::ofstream(content / file) << text;
    }
    // Packs all languages, whichever is asked for; the locale only chooses the document to unpack
    // and parse. Packing again goes into the same shipped folder, so a test can see what a second
    // run leaves or removes.
    Json Pack(const std::string& locale) {
        fs::create_directories(shipped);
        PackLibrary(content, shipped, {{.id = 4, .title = "ui"}});
        return Json::Parse(engine::Gunzip(ReadFile(shipped / ("Library_" + locale + ".bin"))));
    }
    // Gives "" if nothing was thrown, which none of the beginnings, endings or parts that the
    // tests look for can match. So an action that wrongly succeeds fails its test, too.
    std::string Complaint(const std::function<void()>& action) {
        try {
            action();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    }

    // Has to stay above content and shipped: members are set up in the order they are declared,
    // and both paths are made from it.
    TempFolder folder;
    fs::path content = folder.path / "content", shipped = folder.path / "shipped";
};

TEST_F(LibraryPackTest, EachLanguageGetsTheCommonTablesWithItsOwnTexts) {
    Write("library/currency.json", R"([{"id":1,"title":"keys"}])");
    // The link leads nowhere, but its name ends in .json like a table's, so packing must pass over
    // it rather than try to read it.
    fs::create_symlink("somebody@here.123", content / "library/.#currency.json");  // an editor has it open
    Write("library/boost.json", R"([{"id":17,"title":"maul"}])");
    // Prices and drops are written in words and looked up by title: "20 keys" becomes 20 of
    // currency 1, as currency.json calls that one keys, and "3 maul" becomes 3 of boost 17. The 15
    // minutes need no table and come out as unlLives, in an entry of their own.
    Write("library/market.json", R"([{"id":1,"price":"20 keys","drop":"3 maul, 15 minutes"}])");
    // Rows are matched by id. The English row 17 adds a description and keeps the common title,
    // while row 18 is in no common table and is added. The Russian row 17 replaces the title, and
    // Russian gets no row 18, since one language's rows mustn't leak into another's.
    Write("library/en/boost.json", R"([{"id":17,"description":"Clears a row"},{"id":18,"title":"Paw"}])");
    Write("library/ru/boost.json", R"([{"id":17,"title":"Молот"}])");
    const Json english = Pack("en"), russian = Pack("ru");
    EXPECT_EQ(english.Find("boost")->Write(),
              R"([{"id":17,"title":"maul","description":"Clears a row"},{"id":18,"title":"Paw"}])");
    EXPECT_EQ(russian.Find("boost")->Write(), R"([{"id":17,"title":"Молот"}])");
    EXPECT_THAT(english.Find("bundle")->Write(), HasSubstr(R"("title":"ui")"));
    EXPECT_EQ(english.Find("market")->Write(),
              R"([{"id":1,"price":[{"_id":1,"data":{"currency":[{"currencyID":1,"count":20}],"lives":0}}],"drop":[)"
              R"({"id":0,"_id":2,"data":{"currency":[],"boost":[{"boostID":17,"count":3}],"lives":0,"unlLives":0}},)"
              R"({"id":0,"_id":4,"data":{"currency":[],"boost":[],"lives":0,"unlLives":15}}]}])");

    auto list = FromJson<game::library::LibraryGetFileListResponseData>(ReadFile(shipped / "LibraryList.txt")).response;
    EXPECT_EQ(list.localeDefault, "en");
    ASSERT_EQ(list.files.size(), 2u);
    EXPECT_EQ(list.files[1].locale, "ru");
    EXPECT_FALSE(list.files[1].fileName.empty());

    // Nothing here is called coins, "keys" lacks a number, and a maul is a boost, which can be
    // dropped but isn't money to pay with.
    for (const char* price : {"20 coins", "keys", "1 maul"}) {
        Write("library/market.json", std::string(R"([{"id":1,"price":")") + price + R"("}])");
        EXPECT_THAT(Complaint([&] { Pack("en"); }), testing::StartsWith("market: ")) << price;
    }
}

TEST_F(LibraryPackTest, LevelsBringTheirRowsAndTheirZones) {
    Write("levels/2.level", SmallLevel);
    Write("levels/10.level", SmallLevel);
    // Its first line makes it a bonus level of level 10. It is listed among the event levels and
    // its zone has it, but it doesn't count as the last level: that stays 10, not 1001.
    Write("levels/1001.level", std::string("bonus-of 10\n") + SmallLevel);
    Write("test.level", SmallLevel);
    Write("library/zone.json", R"([{"id":2,"order":1}])");
    Write("library/level.json", R"([{"id":10,"drop":[]}])");
    Write("library/en/zone.json", R"([{"id":2,"title":"Harbour"}])");
    const Json document = Pack("en");
    // The levels are in the order of their numbers; by file name, 10 and 1001 would come before 2.
    // The zone's row is put together from three places: the levels that say "zone 2", the common
    // table and the English one.
    EXPECT_EQ(document.Find("zone")->Write(), R"([{"id":2,"levels":[2,10,1001],"order":1,"title":"Harbour"}])");

    auto list = FromJson<game::shared::LevelsCacheInfo>(ReadFile(shipped / "LevelsCacheInfo.txt"));
    // Levels 2 and 10 and the test level, in this order, which is why index 1 below is level 10
    // and index 2 is the test level.
    ASSERT_EQ(list._levels.size(), 3u);
    ASSERT_EQ(list._eventLevels.size(), 1u);
    EXPECT_EQ(document.Find("control")->Write(),
              R"({"client":{"lastLevel":10,"testLevel":")" + list._levels[2].fileName + "\"}}");
    const std::string name = list._levels[1].fileName;
    // The listed name has a slash, but the shipped folder is flat, so the slash is an underscore
    // on disk. The size in the level's row is that of this file in bytes.
    const std::string shippedText = ReadFile(shipped / text::Replace(name, "/", "_"));
    EXPECT_EQ(std::get<Json::List>(document.Find("level")->value)[1].Write(),
              R"({"id":10,"file":")" + name + R"(","pointId":10,"typeLevel":{"typeLevel":0,"levelData":0},"size":)" +
                  std::to_string(shippedText.size()) + R"(,"difficulty":3,"drop":[]})");
    EXPECT_THAT(document.Find("level")->Write(), HasSubstr(R"("typeLevel":{"typeLevel":1,"levelData":10})"));

    // Other contents have to give the level another name, and the file with the old name has to
    // go.
    Write("levels/10.level", text::Replace(SmallLevel, "turns 7", "turns 8"));
    Pack("en");
    EXPECT_FALSE(fs::exists(shipped / text::Replace(name, "/", "_"))) << "devices would keep the old one";
}

TEST_F(LibraryPackTest, LevelFilesSayWhatIsWrong) {
    Write("levels/1.level", SmallLevel);
    const LevelFile level(content / "levels/1.level");
    EXPECT_EQ(level.zone, 2);
    // The backslashes are really in the text: the boards are JSON within JSON strings, so their
    // quotes are escaped. The numbers can be traced to SmallLevel: portal leads from cell 1 to
    // cell 5, rotator has its x on cell 5 with delay 2 and period 3, and step has its a and b on
    // cells 0 and 1.
    for (const char* data : {R"({\"portals\":[{\"in\":1,\"out\":5}]})", R"({\"cells\":[5],\"delay\":2,\"period\":3})",
                             R"({\"dmi\":20,\"smi\":40,\"c\":5,\"si\":10},{\"dmi\":20,\"smi\":41,\"c\":1,\"si\":0})",
                             R"(\"colors\":[3,10])", R"({\"p\":5,\"c\":0,\"o\":1})", R"({\"count\":7})",
                             R"({\"steps\":[{\"scm\":[0,1],\"bcm\":[],\"hcm\":[5,0,1],\"h\":1}]})"})
        EXPECT_THAT(level.text, HasSubstr(data));

    // A byte order mark, a blank at the end of each line and carriage returns must leave no trace:
    // the text has to be the same to the byte.
    Write("levels/1.level", "\xef\xbb\xbf" + text::Replace(SmallLevel, "\n", " \r\n"));  // as other systems have texts
    EXPECT_EQ(LevelFile(content / "levels/1.level").text, level.text);

    // Now three rows stand above the board instead of one.
    Write("levels/1.level", text::Replace(SmallLevel, "vv-", "1A-\n?.#\nvv8"));
    EXPECT_THAT(LevelFile(content / "levels/1.level").text,
                HasSubstr(R"({\"pos\":0,\"startTiles\":[{\"m\":40,\"t\":1}]})"));

    for (auto [from, to, complaint] : std::initializer_list<std::tuple<const char*, const char*, const char*>>{
             {"turns 7", "turns many", "3: \"many\" isn't a number"},
             {"goal 5 teal", "goal 5 pink", "5: what is pink?"},
             {"goal 5 teal", "colors blue", "5: colors is set already"},
             {"turns 7", "lives 7", "3: what is \"lives 7\"?"},
             {"goal 1 line", "goal 1 lien teal", "6: what is \"goal 1 lien teal\"?"},
             {"?#-", "x#-", "10: what is x on the board?"},
             {"vv-", "*.-\nvv-", "8: what is * above the board?"},
             {"vv-", "vvV", "8: what is V above the board?"},
             {"rotator", "rotater", "18: what is rotater?"},
             {"delay", "dealy", "18: the rotator board has no dealy"},
             {"delay 2", "cells 2", "18: the rotator board has no cells"},
             {" period 3", " period", "18: period wants a number"},
             {"period 3", "delay 3", "18: delay is set already"},
             {"portal\n.a.\n.#A", "rotator\n.x.\n.#x", "18: there is a rotator board already"},
             {"#A", "#.", "14: portal a has no exit"},
             {"#x", "x", "20: the rotator board hasn't the size of the first"},
             {"#x", "#q", "20: what is q on the rotator board?"},
             {"#x", "xx", "20: there is no cell under x"},
             {"portal\n.a.", "chest\n.4.", "14: what is 4 on the chest board?"},
             {"?#-", "?#", "10: the rows aren't equally long"},
             {"vv-", "vv", "9: the rows aren't equally long"},
             {"???\n?#-\n???", "#??\n##-\n#??", "8: there is no cell under a v"},
             {"ab.", "a..", "23: a step has one a and one b, or a 1 and perhaps a 2"},
             {"\n\n", "\n", " there is no board"}}) {
        // Starts from the whole SmallLevel each time, so no case inherits the fault of the one
        // before.
        Write("levels/1.level", text::Replace(SmallLevel, from, to));
        EXPECT_THAT(Complaint([&] { LevelFile(content / "levels/1.level"); }),
                    testing::EndsWith(std::string("levels/1.level:") + complaint));
    }
    Write("library/currency.json", "[]");
    // A level's file name has to be a number. The last case has left 1.level without a board, so
    // the complaint about this name must come even so.
    Write("levels/one.level", SmallLevel);
    EXPECT_THAT(Complaint([&] { Pack("en"); }), HasSubstr("one.level"));
}

}  // namespace
