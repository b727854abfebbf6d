/*
 * Packs a small content folder into bundles and checks the archives, the list and the rows that
 * describe them, what a second run packs again, and what is refused. The fixture writes pictures,
 * windows, sounds and a plan that share them out among three bundles; tests change single files or
 * the plan and call Pack again. PackContent returns the names of the bundles it packed and throws
 * where the content can't be shipped. The same folders serve all runs of a test, so the order of
 * the runs matters.
 */
#include "pack/Pack.h"

#include <fmt/core.h>
#include <gtest/gtest.h>

#include <fstream>

#include "TempFolder.h"
#include "base/File.h"
#include "game/assets/BundlesCacheInfo.h"
#include "game/shared/BundleLibItem.h"
#include "pack/Plan.h"

namespace {

namespace fs = std::filesystem;
using engine::Archive;
using engine::AssetKind;

struct PackTest : testing::Test {
    PackTest() {
        // Keeps the cache within the test's own folder, so pictures made by earlier runs can't
        // stand in for those packed here.
        setenv("XDG_CACHE_HOME", (folder.path / "cache").c_str(), 1);
        Write("art/ui/star.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'></svg>");
        // In none of the bundles, and yet packing goes through: a picture right under art may stay
        // out, while a window that no bundle has is refused.
        Write("art/shared.svg", "<svg></svg>");
        Write(
            "art/sky/sky.svg",
            "<svg xmlns='http://www.w3.org/2000/svg' width='600' height='600'><rect width='600' height='600'/></svg>");
        // "also" gives the picture a second name, sky_64, for the same rectangle, so the atlas has
        // two sprites and the texture holds the pixels once.
        Write("art/sky/atlas.json", R"({"separate": true, "pictures": {"sky": {"also": ["_64"]}}})");
        // What a window file becomes depends on its root element, not on its folder. The tag
        // within the comment mustn't be taken for the root: Shop has to come out as a template,
        // and Grey, whose root is Material, as data. Both are found by file name alone, without
        // "deep".
        Write("windows/deep/Shop.xml", "<!-- <B> --><rect/>");
        Write("windows/Grey.xml", "<?xml version='1.0'?><Material/>");
        Write("sounds/a.ogg", "Ogg a");
        Write("sounds/b.ogg", "Ogg b");
        Write("sounds/b.score", "no asset");
        Write("bundles.json", R"({
            "ui/main": {"id": 4, "folders": ["art/ui", "windows"], "needs": ["map/1"]},
            "map/1": {"id": 5, "folders": ["art/sky"]},
            "audio": {"id": 6, "folders": ["sounds"], "audioDatabase": "All"}})");
    }
    // Runs before the members are destroyed, so the variable is gone before the folder it points
    // into.
    ~PackTest() override { unsetenv("XDG_CACHE_HOME"); }
    void Write(const fs::path& file, const std::string& text) {
        fs::create_directories((content / file).parent_path());
        std::ofstream(content / file) << text;
    }
    std::vector<std::string> Pack() { return PackContent(content, shipped, folder.path / "made"); }
    Archive Read(const char* bundle) { return Archive(ReadFile(shipped / bundle)); }

    TempFolder folder;
    fs::path content = folder.path / "content", shipped = folder.path / "shipped";
};

TEST_F(PackTest, EachBundleIsAFileThatListAndRowsDescribe) {
    Pack();
    Archive ui = Read("bundles_ui_main"), audio = Read("bundles_audio"), sky = Read("bundles_map_1");
    EXPECT_EQ(ui.Entries().size(), 4u);
    EXPECT_TRUE(ui.Find(AssetKind::Atlas, "ui") && ui.Find(AssetKind::Texture, "ui"));
    EXPECT_TRUE(ui.Find(AssetKind::Template, "Shop") && ui.Find(AssetKind::Data, "Grey"));
    EXPECT_EQ(audio.Find(AssetKind::Sound, "b")->bytes, "Ogg b");
    // Made from the plan's "audioDatabase", with the name given there, and lists the sounds of the
    // bundle. The score lies in the same folder but is neither listed nor refused.
    EXPECT_EQ(audio.Find(AssetKind::Data, "All")->bytes, R"(<AudioDatabase name="All" clips="a, b"/>)");
    EXPECT_TRUE(sky.Find(AssetKind::Texture, "sky")->bytes.starts_with("\xFF\xD8")) << "large and opaque: a JPEG";
    EXPECT_EQ(sky.Find(AssetKind::Atlas, "sky")->bytes,
              R"({"pixelsPerUnit":100,"sprites":[)"
              R"({"name":"sky","x":0,"y":0,"w":600,"h":600,"pivot":[0.5,0.5],"border":[0,0,0,0]},)"
              R"({"name":"sky_64","x":0,"y":0,"w":600,"h":600,"pivot":[0.5,0.5],"border":[0,0,0,0]}]})"
              "\n");

    auto rows = FromJson<std::vector<game::shared::BundleLibItem>>(ReadFile(folder.path / "made/bundle.json"));
    ASSERT_EQ(rows.size(), 3u);
    const std::string file = ReadFile(shipped / "bundles_ui_main");
    const std::string crc = fmt::format("{:08x}", Archive::Checksum(file));
    // One checksum appears in two forms: as a decimal number in "version" and the last "crc", and
    // as eight hex digits in the file's "crc" and in the name it is fetched by. On disk the name
    // is only bundles_ui_main, so a new checksum changes the address but not the shipped file's
    // name.
    EXPECT_EQ(ToJson(rows[0]),
              fmt::format(R"({{"id":4,"title":"ui/main","file":{{"version":{},"crc":"{}",)"
                          R"("binary":"ui/main-{}.bin","dependencies":["map/1"],"size":{}}},"inBuild":true,"crc":{}}})",
                          Archive::Checksum(file), crc, crc, file.size(), Archive::Checksum(file)));
    EXPECT_FALSE(rows[1].inBuild) << "nobody waits for a place who isn't there yet";
    // The list and the rows are written apart, so both must lead to the same name.
    auto list = FromJson<game::assets::BundlesCacheInfo>(ReadFile(shipped / "BundlesCacheInfo.txt"));
    EXPECT_EQ(list.GetUrl(4), rows[0].file.binary);
    EXPECT_TRUE(list.HasInfo(rows[2].file.binary));
}

TEST_F(PackTest, OnlyWhatChangedIsPackedAgain) {
    EXPECT_EQ(Pack().size(), 3u);
    EXPECT_EQ(Pack(), std::vector<std::string>());
    // map/1 isn't packed again, though ui/main needs it: only a bundle's own contents count.
    Write("windows/deep/Shop.xml", "<rect size='1'/>");
    EXPECT_EQ(Pack(), std::vector<std::string>{"ui/main"});
    // The content is the same but shared out anew, so the new bundle is packed and the files of
    // those no longer in the plan have to go.
    Write("bundles.json", R"({"all": {"id": 1, "folders": ["art/ui", "art/sky", "windows", "sounds"]}})");
    EXPECT_EQ(Pack(), std::vector<std::string>{"all"});
    EXPECT_FALSE(fs::exists(shipped / "bundles_map_1"));
}

TEST_F(PackTest, WhatCannotBeShippedIsRefused) {
    // Left open on purpose, within its list of folders: each case adds folders, closes the
    // brackets and may add more bundles. In the format strings a doubled brace stands for one.
    const char* rest = R"("rest": {"id": 1, "folders": ["art/ui", "art/sky", "sounds")";
    // The folder windows has windows/deep in it already, so holding both would take Shop twice.
    // a/b and a_b would both be the file bundles_a_b, as a slash becomes an underscore. The last
    // pair shares the id 1. The lone brace is no JSON, and there the complaint has to begin with
    // the file's path.
    const std::pair<std::string, const char*> cases[] = {
        {fmt::format(R"({{{}, "windows", "lost"]}}}})", rest), "rest wants lost, which isn't there"},
        {fmt::format(R"({{{}]}}}})", rest), "windows/Grey.xml is in no bundle"},
        {fmt::format(R"({{{}, "windows", "windows/deep"]}}}})", rest), "rest can't hold both"},
        {fmt::format(R"({{{}, "windows"], "needs": ["b"]}}}})", rest), "rest needs b, which isn't there"},
        {fmt::format(R"({{{}, "windows"]}}, "a/b": {{"id": 2}}, "a_b": {{"id": 3}}}})", rest), "a/b and a_b would be"},
        {fmt::format(R"({{{}, "windows"]}}, "c-1": {{"id": 2}}, "c-2": {{"id": 3}}}})", rest), "c-1 and c-2 would be"},
        {fmt::format(R"({{{}, "windows"]}}, "a": {{"id": 1}}}})", rest), "rest and a would be"},
        {"{", "content/bundles.json: "}};
    // The try is the whole body of the loop, so a refusal ends one case and the next still runs.
    // ADD_FAILURE is reached only if Pack has thrown nothing.
    for (auto& [plan, complaint] : cases) try {
            Write("bundles.json", plan);
            Pack();
            ADD_FAILURE() << plan;
        } catch (const std::exception& error) {
            EXPECT_NE(std::string(error.what()).find(complaint), std::string::npos) << error.what();
        }
}

TEST_F(PackTest, ATemplateThatCannotBeReadIsRefusedWithItsLine) {
    for (auto [xml, line] : {std::pair{"<rect>\n  <rect>\n</object></rect>", "Shop.xml:3: "},
                             {"<rect/>\n<rect/>", "Shop.xml:2: "},
                             {"", "Shop.xml:1: "}})
        try {
            Write("windows/deep/Shop.xml", xml);
            Pack();
            ADD_FAILURE() << xml;
        } catch (const std::exception& error) {
            EXPECT_NE(std::string(error.what()).find(line), std::string::npos) << error.what();
        }
}

}  // namespace
