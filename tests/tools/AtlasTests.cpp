/*
 * Packs small folders of SVG drawings into atlas pages and reads back the pages, their lists and
 * single pixels. Each test gets a fresh folder with a red button, a blue sky and a shared
 * gradient, and its own cache, so nothing carries over from earlier runs. PackAtlas tells whether
 * it had to pack, which the tests use to see what counts as a change. The later ones disturb it by
 * saving, cutting off or spoiling files, and expect whole pages afterwards.
 */
#include "atlas/Atlas.h"

#include <fmt/core.h>
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>
#include <fstream>
#include <thread>

#include "TempFolder.h"
#include "atlas/Picture.h"
#include "base/File.h"

namespace {

namespace fs = std::filesystem;

struct AtlasTest : testing::Test {
    AtlasTest() {
        // Keeps the cache inside the temporary folder. With the user's own cache, pages drawn
        // earlier could hide a fault.
        setenv("XDG_CACHE_HOME", (folder.path / "cache").c_str(), 1);
        fs::create_directories(art);
        Write("../shared.svg",
              "<svg>\n\n"
              R"(<defs><linearGradient id="blue"><stop stop-color="#0000ff"/></linearGradient></defs></svg>)");
        Write("atlas.json", R"({"scale": 2, "pageSize": 128, "pictures": {"button-*": {"border": [1, 2, 3, 4]}}})");
        Write("button-red.svg", Square(20, "#ff0000"));
        Write("sky.svg", Square(50, "url(#blue)"));
    }
    ~AtlasTest() override { unsetenv("XDG_CACHE_HOME"); }
    void Write(const std::string& name, const std::string& text) { std::ofstream(art / name) << text; }
    static std::string Square(int size, const std::string& color) {
        return fmt::format(
            R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{0}"><path d="M0 0H{0}V{0}H0Z" fill="{1}"/></svg>)",
            size, color);
    }

    TempFolder folder;
    fs::path art = folder.path / "art/ui", out = folder.path / "out";
};

// Colour of a page's pixel as 0xAARRGGBB.
uint32_t Pixel(const fs::path& page, int x, int y) {
    Surface pixels(cairo_image_surface_create_from_png(page.c_str()));
    // The stride counts bytes, so the row is found before the cast to whole pixels.
    auto row = cairo_image_surface_get_data(pixels.get()) + y * cairo_image_surface_get_stride(pixels.get());
    return reinterpret_cast<uint32_t*>(row)[x];
}

TEST_F(AtlasTest, PicturesKeepTheirEdgesOnPagesOfTheGivenSize) {
    PackAtlas(art, out);

    // The scale of 2 makes the sky 100 wide and the button 40, and doubles the border 1, 2, 3, 4.
    // With 4 pixels of margin on each side they take 108 and 48, together more than the page's
    // 128, so the button gets a second page.
    EXPECT_EQ(
        ReadFile(out / "ui.json"),
        R"({"pixelsPerUnit":200,"sprites":[{"name":"sky","x":4,"y":4,"w":100,"h":100,"pivot":[0.5,0.5],"border":[0,0,0,0]}]})"
        "\n");
    EXPECT_EQ(
        ReadFile(out / "ui-2.json"),
        R"({"pixelsPerUnit":200,"sprites":[{"name":"button-red","x":4,"y":4,"w":40,"h":40,"pivot":[0.5,0.5],"border":[2,4,6,8]}]})"
        "\n");
    // The button covers 4 to 43, but its colour has to run on through the margin, from 0 to 47. At
    // 48 the page is empty.
    for (int at : {0, 4, 47}) EXPECT_EQ(Pixel(out / "ui-2.png", at, at), 0xffff0000) << at;
    EXPECT_EQ(Pixel(out / "ui-2.png", 48, 40), 0u);
    EXPECT_EQ(Pixel(out / "ui.png", 50, 50), 0xff0000ff) << "the shared gradient";
}

TEST_F(AtlasTest, PacksAgainOnlyAfterAChange) {
    EXPECT_TRUE(PackAtlas(art, out));
    // A link that leads nowhere must neither count as a change nor stop the packing.
    fs::create_symlink("somebody@here.123", art / ".#sky.svg");  // an editor has it open
    EXPECT_FALSE(PackAtlas(art, out));
    fs::remove(art / "sky.svg");
    EXPECT_TRUE(PackAtlas(art, out));
    EXPECT_FALSE(fs::exists(out / "ui-2.png")) << "a page that is no longer needed";
    // The button that is left doesn't use the gradient, but a change to the shared drawing still
    // counts.
    Write("../shared.svg", "<svg></svg>");
    EXPECT_TRUE(PackAtlas(art, out));
}

// Git leaves such names where the disk has no links.
TEST_F(AtlasTest, AnotherDrawingsNameStandsForIt) {
    Write("sky.svg", "../sea.svg");
    for (auto [color, pixel] : {std::pair("#00ff00", 0xff00ff00), std::pair("#ff0000", 0xffff0000)}) {
        // The text of sky.svg stays the same, so the second colour shows only if the drawing it
        // names is watched too.
        Write("../sea.svg", Square(50, color));
        PackAtlas(art, out);
        EXPECT_EQ(Pixel(out / "ui.png", 50, 50), pixel);
    }
}

TEST_F(AtlasTest, KeepsNothingOfADrawingThatIsSavedMeanwhile) {
    fs::create_directories(out);
    // So many old pages take a while to delete, which gives the other thread time to swap the
    // button after the packing has begun.
    for (int page = 1000; page > 0; --page) std::ofstream(out / fmt::format("ui-{}.png", page));
    std::ofstream(out / "ui.stamp");
    Write("blue", Square(20, "#0000ff"));
    std::thread saving([&] {
        while (fs::exists(out / "ui.stamp")) continue;  // before it draws it takes away the old pages
        fs::rename(art / "blue", art / "button-red.svg");
    });
    PackAtlas(art, out);
    saving.join();
    // Back to the first red text. Had the blue drawing been kept under the red one's name, it
    // would come back now.
    Write("button-red.svg", Square(20, "#ff0000"));
    PackAtlas(art, out);
    EXPECT_EQ(Pixel(out / "ui-2.png", 4, 4), 0xffff0000);
}

// Whatever is longer than that can't be written, as on a full disk.
struct LongestFile {
    explicit LongestFile(rlim_t bytes) {
        // Without this the signal would end the process at the limit. Ignored, it lets the write
        // fail with an error instead.
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        // Lowers the soft limit alone. The hard one stays, so the destructor may raise the limit
        // again.
        const rlimit now{bytes, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &now);
    }
    ~LongestFile() { setrlimit(RLIMIT_FSIZE, &before); }
    rlimit before{};
};

TEST_F(AtlasTest, PagesThatAFullDiskHasCutOffAreDrawnAgain) {
    Write("atlas.json", R"({"separate": true, "pictures": {"sky": {"also": ["_64", "_128", "_256"]}}})");
    fs::remove(art / "button-red.svg");
    for (int size : {50, 600}) {  // a list that is longer than its picture, and a JPEG
        Write("sky.svg", Square(size, "#0000ff"));
        PackAtlas(art, folder.path / "whole");
        // Otherwise the second packing could take finished pages from the cache, and what was cut
        // off wouldn't have to be drawn.
        fs::remove_all(folder.path / "cache");
        {
            const LongestFile disk(300);
            EXPECT_THROW(PackAtlas(art, out), std::exception) << size;
        }
        PackAtlas(art, out);
        for (auto& file : fs::directory_iterator(folder.path / "whole"))
            EXPECT_TRUE(ReadFile(out / file.path().filename()) == ReadFile(file)) << file.path();
    }
}

// Crashes and cleaners leave the folders, with less in them.
TEST_F(AtlasTest, PagesThatAreSpoiltAreDrawnAgain) {
    PackAtlas(art, out);
    const fs::path made = out / "ui.png",
                   kept = fs::directory_iterator(folder.path / "cache/zembrel-drawings")->path() / "ui.png";
    const std::string page = ReadFile(made);
    // The zeroed file keeps its length, so comparing sizes isn't enough to find it out. Each harm
    // is done to the page alone and then to the cached copy as well, and both files have to be
    // whole again afterwards.
    const std::pair<const char*, void (*)(const fs::path&)> harms[] = {
        {"deleted", [](auto& file) { fs::remove(file); }},
        {"emptied", [](auto& file) { fs::resize_file(file, 0); }},
        {"cut", [](auto& file) { fs::resize_file(file, 50); }},
        {"zeroed", [](auto& file) { WriteFile(file, std::string(fs::file_size(file), '\0')); }}};
    for (auto& [harm, spoil] : harms)
        for (auto& files : {std::vector{made}, {made, kept}}) {
            for (auto& file : files) spoil(file);
            EXPECT_TRUE(PackAtlas(art, out)) << harm;
            for (auto& file : {made, kept})
                EXPECT_TRUE(fs::exists(file) && ReadFile(file) == page) << file << " was " << harm;
        }
    EXPECT_FALSE(PackAtlas(art, out));
}

TEST_F(AtlasTest, NamesTheFileThatIsWrong) {
    std::pair<const char*, const char*> cases[] = {{"broken.svg", "<svg>\n<path></svg>"},
                                                   {"../shared.svg", "<svg>\n<g></svg>"},
                                                   {"atlas.json", R"({"pictures": {"sky": {"pivot": [1]}}})"},
                                                   {"huge.svg", "<svg width='90' height='1'/>"}};
    for (auto [name, text] : cases) {
        Write(name, text);
        try {
            PackAtlas(art, out);
            ADD_FAILURE() << name;
        } catch (const std::exception& error) {
            EXPECT_NE(std::string(error.what()).find(fs::path(name).stem()), std::string::npos) << error.what();
            const bool hasLine = std::string(error.what()).find("line 2") != std::string::npos;
            EXPECT_EQ(hasLine, std::string_view(text).starts_with("<svg>")) << error.what();
        }
        fs::remove(art / name);
        // The page size is needed again for the last case, where a width of 90 at scale 2 makes
        // 180, more than 128.
        if (name == std::string("atlas.json")) Write(name, R"({"scale": 2, "pageSize": 128})");
    }
}

}  // namespace
