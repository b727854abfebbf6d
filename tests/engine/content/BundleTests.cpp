/*
 * Checks how a Bundle turns the entries of an archive into sprites, textures, materials, fonts and
 * templates, by name. Tests gather entries with Add and AddPage, and Open packs them and leaves
 * the list empty for the next bundle. Then come the lifetimes of bundles that lean on each other,
 * loading spread over frames, and the refusal of damaged content.
 */
#include "engine/content/Bundle.h"

#include <gtest/gtest.h>

#include <chrono>

#include "LogLines.h"
#include "Places.h"
#include "base/File.h"
#include "engine/Stage.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextureMemory.h"
#include "engine/scene/Template.h"

namespace {

using namespace engine;

// Gives a PNG of one opaque colour, with four bytes to a pixel.
std::string Square(int side, uint8_t red) {
    Image image{side, side, {}};
    for (int i = 0; i < side * side; ++i) image.pixels.insert(image.pixels.end(), {red, 0, 0, 255});
    return image.Png();
}

struct Bundles : testing::Test {
    // Keeps what the entries point to.
    std::string& Keep(std::string text) { return *kept.emplace_back(std::make_unique<std::string>(std::move(text))); }
    void Add(AssetKind kind, const char* name, std::string bytes) {
        entries.push_back({kind, name, Keep(std::move(bytes))});
    }
    // A page is an Atlas entry and a Texture entry under one name. Calling this again with the
    // same name adds a further page to that atlas.
    void AddPage(const char* atlas, const char* sprites, std::string picture) {
        Add(AssetKind::Atlas, atlas, "{\"sprites\": [" + std::string(sprites) + "]}");
        Add(AssetKind::Texture, atlas, std::move(picture));
    }
    std::shared_ptr<Bundle> Open() { return Bundle::Open(Archive::Write(std::exchange(entries, {}))); }

    // Each text has a place of its own on the heap, so the entries stay valid when this vector
    // grows.
    std::vector<std::unique_ptr<std::string>> kept;
    std::vector<ArchiveEntry> entries;
    Stage stage{{.width = 60, .height = 60, .hidden = true}};
    LogLines log;
};

TEST_F(Bundles, GiveWhatIsAskedForByItsName) {
    AddPage("ui",
            R"({"name": "star", "x": 0, "y": 0, "w": 4, "h": 4}, {"name": "moon", "x": 4, "y": 0, "w": 4, "h": 4})",
            Square(8, 10));
    AddPage("ui", R"({"name": "sky", "x": 0, "y": 0, "w": 16, "h": 16})", Square(16, 20));
    AddPage("map", R"({"name": "star", "x": 1, "y": 1, "w": 2, "h": 2})", Square(4, 30));
    Add(AssetKind::Data, "grey", "<Material shade='Grey' amount='0.5'/>");
    Add(AssetKind::Font, "OpenSans", ReadFile(SourceDir() + "/content/fonts/OpenSans-Bold.ttf"));
    Add(AssetKind::Data, "Title font", "<FontAsset file='OpenSans' fallbacks='OpenSans'/>");
    auto bundle = Open();

    // Both atlases have a star, 4 wide in the first and 2 in the second. The bare name gives the
    // first, and a path with the atlas picks one.
    EXPECT_EQ(bundle->Own<const Sprite>("star")->part.width, 4) << "of the first atlas";
    EXPECT_EQ(bundle->Own<const Sprite>("ui/star"), bundle->Own<const Sprite>("star"));
    EXPECT_EQ(bundle->Own<const Sprite>("map/star")->part.width, 2);
    EXPECT_EQ(bundle->Own<const Sprite>("ui/star")->texture, bundle->Own<const Sprite>("ui/moon")->texture);
    // A sprite that fills its whole page, here 16 of 16, can also be had as a texture. The moon
    // takes 4 of 8 and can't.
    EXPECT_EQ(bundle->Own<const Texture>("sky")->Width(), 16) << "of the second page";
    EXPECT_FALSE(bundle->Own<const Texture>("moon")) << "it is only a part of one";
    EXPECT_EQ(bundle->Own<const Material>("grey")->amount, 0.5f);
    // Asking twice gives the same object, not a second copy.
    EXPECT_EQ(bundle->Own<const Material>("grey"), bundle->Own<const Material>("grey"));
    EXPECT_TRUE(bundle->Own<Font>("Title font"));
    // The name exists, but as a material, so asking for a font gives nothing.
    EXPECT_FALSE(bundle->Own<Font>("grey"));
    EXPECT_FALSE(bundle->Own<const Sprite>("sun"));
    EXPECT_TRUE(bundle->Contains("map/star") && bundle->Contains("OpenSans") && !bundle->Contains("sun"));
}

TEST_F(Bundles, TemplatesTakeWhatTheirBundleLacksFromOthersAndOutliveIt) {
    AddPage("ui", R"({"name": "star", "x": 0, "y": 0, "w": 8, "h": 8})", Square(8, 10));
    auto shared = Open();
    Add(AssetKind::Template, "Star", "<object><SpriteRenderer sprite='ui/star'/></object>");
    Add(AssetKind::Template, "Stars", "<object><use template='Star' name='1'/></object>");
    auto bundle = Open();
    // Until elsewhere is set, the bundle looks only at its own entries and reports the sprite as
    // lacking.
    EXPECT_EQ(bundle->Check(), std::vector<std::string>{"Star.xml:1: no Sprite 'ui/star'"});
    // Captures the shared bundle by its pointer, so that it lives as long as this function does.
    bundle->elsewhere = [shared](const std::type_info& kind, std::string_view name) {
        return shared->FindOwn(kind, name);
    };
    auto stars = bundle->Own<const Template>("Stars");
    std::weak_ptr<Bundle> unloaded = bundle;
    // The template must still find Star and the sprite after the test has let go of the bundle.
    bundle.reset();
    Object& made = stars->Instantiate(World::Root());
    EXPECT_EQ(made.Find("1")->Get<SpriteRenderer>()->Sprite(), shared->Own<const Sprite>("star"));
    stars.reset();
    // With the template gone the bundle has to be freed, although the object made from it still
    // stands; a circle of pointers would keep it alive.
    EXPECT_TRUE(unloaded.expired());
}

TEST_F(Bundles, PreloadingReadsAllAtlasesBesideTheFrames) {
    // The sprite leaves out one row of its page, 299 of 300, and the third page is no picture at
    // all.
    for (const char* name : {"a", "b", "c", "d", "e", "f"})
        AddPage(name, R"({"name": "most", "x": 0, "y": 0, "w": 300, "h": 299})",
                name[0] == 'c' ? "junk" : Square(300, 1));
    auto bundle = Open();
    auto loading = bundle->Preload();
    EXPECT_FALSE(loading->completed.Happened());
    const auto last = bundle->Own<const Sprite>("f/most");
    EXPECT_TRUE(last) << "one may be asked for meanwhile";
    float before = 0;
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);  // others may keep the machine busy
    while (!loading->completed.Happened() && std::chrono::steady_clock::now() < end) {
        stage.Run(0.01f);
        // The exchange gives the progress of the frame before and stores the new one, so this
        // checks that it doesn't fall.
        EXPECT_GE(loading->progress, std::exchange(before, loading->progress));
    }
    EXPECT_TRUE(loading->completed.Happened());
    EXPECT_TRUE(TextureMemory::Instance().Prepare(*last->texture)) << "it is there already";
    EXPECT_EQ(log.size(), 1u) << "the damaged one";
    // The damaged page didn't stop the preloading, which only logged it, but asking for its sprite
    // throws.
    EXPECT_THROW(bundle->Own<const Sprite>("c/most"), std::runtime_error);
    bundle->Preload();
    // Drops the bundle right after a new preload was asked for; the frame that follows has to cope
    // with that.
    bundle.reset();
    stage.Run(0.01f);
}

TEST_F(Bundles, DamagedOnesAreRefused) {
    Add(AssetKind::Atlas, "ui", "{}");
    EXPECT_THROW(Open(), ArchiveError);
    // The failed Open has already emptied the entries, so this page is alone in the next archive.
    AddPage("ui", "{", Square(1, 1));
    EXPECT_THROW(Open(), std::runtime_error);
}

}  // namespace
