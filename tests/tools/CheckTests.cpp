#include <gmock/gmock.h>

#include <fstream>

#include "TempFolder.h"

namespace {

namespace fs = std::filesystem;

TEST(Check, NamesEachMistakeWhereItStandsAndWhatAnotherBundleWouldHave) {
    TempFolder folder;
    auto write = [&](const fs::path& file, const char* text) {
        fs::create_directories((folder.path / file).parent_path());
        std::ofstream(folder.path / file) << text;
    };
    write("ui/Button.xml",
          "<rect>\n<Picture sprite='star'/><Label/>\n<rect><Picture sprite='map/star'/></rect></rect>");
    write("ui/Shop.xml", "<rect><use template='Button'/>\n<Labl/></rect>");
    write("ui/Cut.xml", "<rect>");
    write("ui/Grey.xml", "<Material shade='Gray'/>");
    write("ui/click.ogg", "junk");
    write("common/star.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'></svg>");
    write("map/star.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'></svg>");
    write("bundles.json", R"({"ui": {"id": 1, "folders": ["ui"], "needs": ["shared"]},
                              "shared": {"id": 2, "folders": ["common"]},
                              "zone": {"id": 3, "folders": ["map"]}})");

    TempFolder out;
    const std::string command = "'" BUILD_DIR "/tools/check' --in '" + folder.path.string() + "' '" +
                                out.path.string() + "' > '" + (out.path / "said").string() + "' 2>/dev/null";
    EXPECT_NE(std::system(command.c_str()), 0);
    std::ifstream said(out.path / "said");
    std::vector<std::string> complaints;
    for (std::string line; std::getline(said, line);)
        if (!line.starts_with("packed")) complaints.push_back(line.substr(line.rfind('/', line.find(':')) + 1));
    EXPECT_THAT(complaints, testing::UnorderedElementsAre(
                                "Button.xml:2: an object shows one thing: Button",
                                "Button.xml:3: 'map/star' is in zone, which ui doesn't need",
                                "Shop.xml:2: no component Labl", "Cut.xml:1: Start-end tags mismatch",
                                "Grey.xml:1: expected one of Picture, Grey, Light", testing::StartsWith("click: ")));
}

}  // namespace
