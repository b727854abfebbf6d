/*
 * Runs the built check tool on small content folders full of mistakes and compares what it prints.
 * Complaints writes the files, starts the tool through the shell, expects it to fail and returns
 * its messages without their folders. Most tests look for certain messages among others, because
 * such a scanty folder lacks much else as well. The last one has the tool paint single templates
 * and looks at the exit code alone.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "Places.h"
#include "TempFolder.h"

namespace {

namespace fs = std::filesystem;

// What the check command says about a content folder of these files.
std::vector<std::string> Complaints(std::initializer_list<std::pair<const char*, const char*>> files) {
    TempFolder folder, out;
    for (auto [file, text] : files) {
        // The files may lie in folders of their own, which a stream wouldn't create.
        fs::create_directories((folder.path / file).parent_path());
        std::ofstream(folder.path / file) << text;
    }
    // The output path has an apostrophe and a space in it, so it stands in double quotes here, and
    // the tool has to cope with such a name itself.
    const std::string command = "'" + BuildDir() + "/tools/check' --in '" + folder.path.string() + "' \"" +
                                (out.path / "Tom's games").string() + "\" > '" + (out.path / "said").string() +
                                "' 2>/dev/null";
    EXPECT_NE(std::system(command.c_str()), 0);
    std::ifstream said(out.path / "said");
    std::vector<std::string> complaints;
    // Cuts the folders off the front, up to the last slash before the first colon:
    // /tmp/x/ui/Shop.xml:2: no component Labl becomes Shop.xml:2: no component Labl. Slashes after
    // the colon stay, as in 'map/star'. A line without a slash stays whole, because npos + 1 is 0.
    for (std::string line; std::getline(said, line);)
        if (!line.starts_with("packed")) complaints.push_back(line.substr(line.rfind('/', line.find(':')) + 1));
    return complaints;
}

TEST(Check, NamesEachMistakeWhereItStandsAndWhatAnotherBundleWouldHave) {
    // The bundle ui needs shared, so its star may be used, while map/star belongs to zone, which
    // ui doesn't name. Picture and Label on one object are two graphics. The window b is the other
    // half of a pair and must not start inactive.
    const auto complaints =
        Complaints({{"ui/Button.xml",
                     "<rect>\n<Picture sprite='star'/><Label/>\n<rect><Picture sprite='map/star'/></rect></rect>"},
                    {"ui/Shop.xml", "<rect><use template='Button'/>\n<Labl/></rect>"},
                    {"ui/Title.xml", "<FontAsset file='Lost'/>"},
                    {"ui/Grey.xml", "<Material shade='Gray'/>"},
                    {"ui/Twins.xml",
                     "<rect><OrientableWindow verticalWindow='.' horizontalWindow='b'/>\n<rect name='b' active='false'>"
                     "<OrientableWindow verticalWindow='..' horizontalWindow='..'/></rect></rect>"},
                    {"ui/click.ogg", "junk"},
                    {"common/star.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'></svg>"},
                    {"map/star.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'></svg>"},
                    {"bundles.json", R"({"ui": {"id": 1, "folders": ["ui"], "needs": ["shared"]},
                              "shared": {"id": 2, "folders": ["common"]},
                              "zone": {"id": 3, "folders": ["map"]}})"}});
    // The list is complete: a further complaint, such as one about the permitted star, would fail
    // the test too. For the sound just the beginning is compared.
    EXPECT_THAT(complaints,
                testing::UnorderedElementsAre(
                    "Button.xml:2: an object has one Graphic at most: Button",
                    "Button.xml:3: 'map/star' is in zone, which ui doesn't need", "Shop.xml:2: no component Labl",
                    "Title.xml: there is no font Lost", "Grey.xml:1: expected one of Picture, Grey, Light",
                    "Twins.xml:1: 'b' has to be active: it is a twin", testing::StartsWith("click.ogg: ")));
}

TEST(Check, NamesWhatTheLibraryLacks) {
    // The mistakes are small and stand apart, so that each has its own message. No file is written
    // for level 5, which zone 1 names. Level 2 wants 99 red in a single turn, level 3 is ten cells
    // wide where nine are allowed, and the shell of level 4 has three layers where two are
    // allowed. The Russian boost 2 has a title, but without the {0} of the English one.
    const auto complaints = Complaints(
        {{"bundles.json", "{}"},
         {"library/market.json", R"([{"id":1,"bundle":99},{"id":2,"prise":[]},{"id":2},{}])"},
         {"library/zone.json", R"([{"id":1,"levels":[5],"pictureMap":101}])"},
         {"library/avatars.json", R"([{"id":4,"typeOfReceipt":{"achievement":[{"data":{"level":{"min":21}}}]}}])"},
         {"library/en/locale.json", R"({"windows":{"bank":{"title":"Shop"}}})"},
         {"library/en/.locale.json.swp", "an editor's"},
         {"library/en/boost.json", R"([{"id":1,"title":"Whip"},{"id":2,"title":"{0} turns"}])"},
         {"library/ru/boost.json", R"([{"id":2,"title":"Ходы"}])"},
         {"library/ru/locale.json", "{}"},
         {"levels/1.level", "zone 1\nturns 9\ncolors red blue\ngoal 5 green\n\nvv\n??\n??\n"},
         {"levels/2.level",
          "zone 1\nturns 1\ncolors red blue yellow green\ngoal 99 red\n\nvvvv\n????\n????\n????\n????\n"},
         {"levels/3.level", "zone 1\ngoal 9 red\n\n??????????\n"},
         {"levels/4.level", "zone 1\ngoal 1 shell\n\n???\n\nshell\n.3.\n"},
         {"levels/6.level", "zone 1\ngoal 1 timer-bomb\n\n???\n\ntimer-bomb\n.3.\n"},
         {"levels/7.level", "zone 1\ngoal 1 bubble\n\n???\n\nbubble\n.x.\n"},
         {"levels/8.level", "zone 1\ngoal 1 owl\n\n???\n"}});
    // Each text has to equal a whole line, so changing the wording of a message in the tool means
    // changing it here as well.
    for (const char* complaint :
         {"market 1: there is no bundle 99", "market: the game doesn't know prise", "market: two rows are called 2",
          "market: row 4 has no id", "avatars 4: typeOfReceipt.achievement.data.level lacks its max",
          "zone 1: there is no level 5", "zone 1: there is no bundle 101", "en: locale.windows.bank.free is empty",
          "ru: locale.windows.bank.title is empty", "ru: boost 1: no title", "ru: boost 2: title lacks {0}",
          "boost: 17 is missing", "market: nothing sells boost 17 for currency 1", "bundle: ui/main_ui is missing",
          "notificationMobile: lives.respawn is missing", "level 2: too hard: even a careful player never wins",
          "level 3: the board is larger than 9 by 9", "level 4: a shell has more than two layers",
          "level 6: timer bombs want gen.timer: who buys a rescue would lose again at once",
          "level 7: bubbles want lvl: there are none without",
          "level 8: M3 Error! [m:goal] Goal provider mech is not found!"})
        EXPECT_THAT(complaints, testing::Contains(complaint));
    EXPECT_THAT(complaints, testing::Contains(testing::StartsWith("level 1: ")));
    // The English title of the bank window is there, so only the Russian one may be reported as
    // empty.
    EXPECT_THAT(complaints, testing::Not(testing::Contains("en: locale.windows.bank.title is empty")));
}

TEST(Check, NamesWhatKeepsAnOfferFromComing) {
    // Offers 1 and 2 are of the same type 10, so 1 comes first and 2 never gets its turn. Offer 3
    // has a type without a row. Offers 4 and 6 share type and bundle and so are partners, but only
    // 6 has a targeting. Type 8 shuts out 10 without the reverse. The art folder has an icon and
    // no fullArt.
    const auto complaints =
        Complaints({{"bundles.json", R"({"offer": {"id": 5, "folders": ["art"]}})"},
                    {"art/icon.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'></svg>"},
                    {"library/bankType.json", R"([{"id":8,"incompatibility":[10]},{"id":10}])"},
                    {"library/bank.json",
                     R"([{"id":1,"type":10,"duration":9,"bundle":5},{"id":2,"type":10,"duration":9},{"id":3,"type":9},
              {"id":4,"type":8,"duration":9,"bundle":5},
              {"id":6,"type":8,"duration":9,"bundle":5,"targeting":[{"data":{"level":{"min":1,"max":2}}}]}])"},
                    {"library/en/locale.json", "{}"}});
    for (const char* complaint :
         {"bankType 8: shuts out 10, which doesn't shut it out", "bank 1: it brings nothing",
          "bank 2: it never comes: it has no bundle of pictures", "bank 2: it never comes: 1 comes first",
          "bank 3: it never comes: bankType has no row for its kind", "bank 3: it never stands: it has no duration",
          "bank 3: minCurrency, maxCurrency and coef don't make a piggy bank",
          "bank 4: its targeting isn't that of its partner 6", "bank 4: market has no row for its bundle 5",
          "bank 4: no picture offer/fullArt"})
        EXPECT_THAT(complaints, testing::Contains(complaint));
}

TEST(Check, NamesZonesThatTheMapCantShowAsTheTablesHaveThem) {
    // Each map lacks something else. The first has one pillow where 2 are wanted, no Relics and
    // the slides of one direction only. The second has no location at all, and the third uses a
    // template that doesn't exist. The rows stand in the order 1, 3, 2, so a zone has to be found
    // by its numbers and not by its place in the table.
    const auto complaints =
        Complaints({{"bundles.json", R"({"map/1": {"id": 101, "folders": ["one"]},
                                         "map/2": {"id": 102, "folders": ["two"]},
                                         "map/3": {"id": 103, "folders": ["three"]}})"},
                    {"one/location.xml",
                     "<object><object name='PillowsAndBonus'><object name='Pillows'><object "
                     "name='1'/></object></object></object>"},
                    {"one/ComicsSlides_v_1.xml", "<rect/>"},
                    {"two/Other.xml", "<object/>"},
                    {"three/location.xml", "<object><use template='Lost'/></object>"},
                    {"library/zone.json", R"([{"id":1,"order":1,"pictureMap":101},{"id":3,"order":3,"pictureMap":103},
                                    {"id":2,"order":2,"pictureMap":102}])"},
                    {"library/statue.json", R"([{"id":1,"levels":[2],"art_main":101}])"},
                    {"library/en/locale.json", "{}"},
                    {"levels/1.level", "zone 1\ngoal 1 red\n\n???\n"},
                    {"levels/2.level", "zone 1\ngoal 1 red\n\n???\n"}});
    // The messages start with 1 or 2 because Complaints has cut the bundle's name, such as map/1,
    // at its slash.
    for (const char* complaint :
         {"location.xml:1: no template 'Lost'", "1, for zone 1: there is no template ComicsSlides_h_1",
          "1, for zone 1: PillowsAndBonus/Pillows has 1 objects, the tables want 2",
          "1, for zone 1: the map's bar covers level 1", "1, for zone 1: Relics has 0 objects, the tables want 1",
          "2, for zone 2: there is no template location"})
        EXPECT_THAT(complaints, testing::Contains(complaint));
    // These slides are there, so no message may name them, in whatever wording.
    EXPECT_THAT(complaints, testing::Not(testing::Contains(testing::HasSubstr("ComicsSlides_v_1"))));
}

// No folder is passed in, so these templates aren't the test's own. An exit code of 0 is what
// counts: the painted file is written to the temporary folder and not looked at.
TEST(Check, PaintsTemplatesWhosePartsAskForThePlayerOrForWhatTheyAreOpenedWith) {
    const TempFolder folder;
    for (const char* name : {"BankWindow", "ClansCreateTab", "FpsPanel"}) {
        const std::string command = "'" + BuildDir() + "/tools/check' --show " + name + " '" +
                                    (folder.path / name).string() + "' > /dev/null 2>&1";
        EXPECT_EQ(std::system(command.c_str()), 0) << name;
    }
}

}  // namespace
