/*
 * Checks how asset bundles are downloaded, verified and kept on the device, and how their progress
 * is counted. The first fixture queues requests with a loading manager and runs the hub until a
 * callback fills heard; network.Asked() then tells whether the bytes came over the network or from
 * a copy. The second feeds the dispatcher by hand and records its two events.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "LogLines.h"
#include "Network.h"
#include "TempFolder.h"
#include "core/Hub.h"
#include "engine/content/Bundle.h"
#include "game/assets/DownloadDispatcher.h"
#include "game/assets/WebAssetBundleLoadingManager.h"

namespace {

using namespace game::assets;
using engine::Archive;
using game::shared::BundleLibItem;
using testing::ElementsAre;

// A bundle that holds one template.
std::string BundleWith(const std::string& name) {
    return Archive::Write({{engine::AssetKind::Template, name, "<object/>"}});
}

struct Downloads : testing::Test {
    static BundleLibItem Item(const std::string& binary, const std::string& bytes, uint32_t version = 1) {
        // The checksum comes from bytes and not from what the network will serve, so a test can
        // make the two differ.
        return {7, "", {.version = version, .crc = fmt::format("{:x}", Archive::Checksum(bytes)), .binary = binary}};
    }
    void Ask(const BundleLibItem& item, const std::string& content) {
        web.AddRequest({item,
                        [=, this](auto bundle) { heard.push_back(bundle->Contains(content) ? content : "another"); },
                        [this](auto& error) { heard.push_back(error); }, [this](float) { ++reports; }});
    }
    // heard is emptied first, so its first entry belongs to this request. The ASSERT in RunUntil
    // leaves just RunUntil, hence the check before heard[0].
    std::string Load(const BundleLibItem& item, const std::string& content) {
        heard.clear();
        Ask(item, content);
        RunUntil([&] { return !heard.empty(); });
        return heard.empty() ? "nothing" : heard[0];
    }
    void RunUntil(const std::function<bool()>& happened) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!happened() && std::chrono::steady_clock::now() < end) {
            hub.Run(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(happened());
    }
    // The last part is the version, here 1 as in Item's default.
    std::filesystem::path CopyOf(const char* name) const { return user.path / "Bundles" / name / "1"; }

    TempFolder user;
    LogLines log;
    Hub hub;
    Network network;
    engine::Http http;
    WebAssetBundleLoadingManager web{engine::Folder(user.path), [this](auto& file) { return network.Url(file); }};
    std::vector<std::string> heard;
    int reports = 0;
    const std::string shop = BundleWith("Shop"), bank = BundleWith("Bank");
};

TEST_F(Downloads, LeaveACopyOfEachVersion) {
    network.files = {{"ui/a-1.bin", shop}};
    const BundleLibItem first = Item("ui/a-1.bin", shop), second = Item("ui/a-1.bin", bank, 2);
    EXPECT_FALSE(web.HasCached("a-1"));
    EXPECT_EQ(Load(first, "Shop"), "Shop");
    EXPECT_TRUE(web.HasCached("a-1"));
    network.files = {{"ui/a-1.bin", bank}};
    EXPECT_EQ(Load(second, "Bank"), "Bank");
    // The network now serves the bytes of version 2, so version 1 has to come from its own copy,
    // without a third request.
    EXPECT_EQ(Load(first, "Shop"), "Shop");
    EXPECT_EQ(network.Asked().size(), 2u);

    EXPECT_TRUE(web.DeleteCached("a-1"));
    EXPECT_FALSE(web.HasCached("a-1") || web.DeleteCached("a-1") || web.DeleteCached("..") || web.DeleteCached(""));
    EXPECT_EQ(Load(second, "Bank"), "Bank");
    EXPECT_EQ(network.Asked().size(), 3u);
}

TEST_F(Downloads, WithWrongBytesFailAndLeaveNothing) {
    BundleLibItem unchecked = Item("page-1.bin", "");
    // A crc that is no checksum turns the check off, so the page gets as far as being opened as a
    // bundle and fails there with another message.
    unchecked.file.crc = "undefined";
    network.files = {
        {"changed-1.bin", bank}, {"short-1.bin", shop.substr(0, 40)}, {"page-1.bin", "<html>Log in</html>"}};
    EXPECT_EQ(Load(Item("changed-1.bin", shop), "Shop"), "wrong checksum");
    EXPECT_EQ(Load(Item("short-1.bin", shop), "Shop"), "wrong checksum");
    EXPECT_EQ(Load(Item("none-1.bin", shop), "Shop"), "HTTP status 404");
    EXPECT_EQ(log.Last(), "E: web bundle loading error: uri=" + network.Url("none-1.bin") +
                              " message: HTTP status 404, bundle id: 7");
    EXPECT_EQ(Load(unchecked, "Shop"), "asset bundle is null");
    for (const char* name : {"changed-1", "short-1", "none-1", "page-1"}) EXPECT_FALSE(web.HasCached(name)) << name;
    network.files["page-1.bin"] = shop;
    EXPECT_EQ(Load(unchecked, "Shop"), "Shop");
}

// With tables that have such a one the map would come up, and each level stand still.
TEST_F(Downloads, OfTheBoardWithoutItsSceneFail) {
    // Both files match their checksums and open as bundles. The title m3/main_m3 also demands the
    // Match3 template, and without it the bundle is refused and no copy stays.
    const std::string board = BundleWith("Match3");
    network.files = {{"m3/a-1.bin", shop}, {"m3/b-1.bin", board}};
    BundleLibItem without = Item("m3/a-1.bin", shop), with = Item("m3/b-1.bin", board);
    without.title = with.title = "m3/main_m3";
    EXPECT_EQ(Load(without, "Shop"), "asset bundle is null");
    EXPECT_FALSE(web.HasCached("a-1"));
    EXPECT_EQ(Load(with, "Match3"), "Match3");
}

TEST_F(Downloads, ReplaceADamagedCopy) {
    network.files = {{"a-1.bin", shop}};
    const BundleLibItem item = Item("a-1.bin", shop);
    EXPECT_EQ(Load(item, "Shop"), "Shop");
    // The next load notices the cut copy, downloads again and writes a new one, which serves the
    // last load: three loads, two requests.
    std::filesystem::resize_file(CopyOf("a-1"), shop.size() / 2);
    EXPECT_EQ(Load(item, "Shop"), "Shop");
    EXPECT_EQ(Load(item, "Shop"), "Shop");
    EXPECT_EQ(network.Asked().size(), 2u);
}

TEST_F(Downloads, ServeAlsoWhereNoCopyCanBeKept) {
    std::ofstream(user.path / "Bundles") << "in the way";
    network.files = {{"a-1.bin", shop}};
    EXPECT_EQ(Load(Item("a-1.bin", shop), "Shop"), "Shop");
    EXPECT_FALSE(web.HasCached("a-1"));
}

TEST_F(Downloads, ForgetWhatNobodyUses) {
    network.files = {{"a-1.bin", shop}, {"b-1.bin", bank}};
    Load(Item("a-1.bin", shop), "Shop");
    Load(Item("b-1.bin", bank), "Bank");
    // Both copies are made to look 31 days old. Loading a-1 again renews its time, so the limit of
    // 30 days removes b-1 alone.
    for (const char* name : {"a-1", "b-1"})
        std::filesystem::last_write_time(CopyOf(name),
                                         std::filesystem::file_time_type::clock::now() - std::chrono::hours(24 * 31));
    Load(Item("a-1.bin", shop), "Shop");
    // The largest int has to work as no limit; counting back that many days must not overflow and
    // make the copies look old.
    web.DeleteUnused(std::numeric_limits<int>::max());
    EXPECT_TRUE(web.HasCached("b-1")) << "never";
    web.DeleteUnused(30);
    EXPECT_TRUE(web.HasCached("a-1"));
    EXPECT_FALSE(web.HasCached("b-1"));
}

TEST_F(Downloads, GoOneByOneUntilPausedOrCleared) {
    network.files = {{"a-1.bin", shop}, {"b-1.bin", bank}};
    // A held network takes a request without finishing it, so b-1 waits for its turn and is not
    // asked for yet.
    network.isHeld = true;
    Ask(Item("a-1.bin", shop), "Shop");
    Ask(Item("b-1.bin", bank), "Bank");
    RunUntil([&] { return network.Asked().size() == 1; });
    EXPECT_GT(reports, 0);
    // Pausing gives up the running download. Start asks for a-1 from the beginning, which is why
    // it stands twice in Asked().
    web.Pause();
    network.isHeld = false;
    hub.Run(5);
    EXPECT_TRUE(heard.empty());
    web.Start();
    RunUntil([&] { return heard.size() == 2; });
    EXPECT_THAT(heard, ElementsAre("Shop", "Bank"));
    EXPECT_THAT(network.Asked(), ElementsAre("a-1.bin", "a-1.bin", "b-1.bin"));

    heard.clear();
    // Now a-1 needs a download while b-1 still has its copy, so Clear has to drop both kinds of
    // request.
    web.DeleteCached("a-1");
    Ask(Item("a-1.bin", shop), "Shop");
    Ask(Item("b-1.bin", bank), "Bank");
    web.Clear();
    hub.Run(5);
    EXPECT_TRUE(heard.empty());
    EXPECT_EQ(Load(Item("b-1.bin", bank), "Bank"), "Bank");
}

// The subscriptions belong to book and write into heard, so both are declared before them and
// outlive them.
struct Book : testing::Test {
    AssetsDownloadDispatcher book;
    const BundleLibItem a{.id = 1, .file = {.size = 4'000'000}}, b{.id = 2, .file = {.size = 1'000'000}};
    std::vector<std::string> heard;
    Subscription downloaded = book.OnDownloaded.Add([this](auto&item) { heard.push_back(std::to_string(item.id)); }),
                 complete = book.OnComplete.Add([this](bool hasErrors) { heard.push_back(hasErrors ? "no" : "yes"); });
};

TEST_F(Book, CountsWhatHasComeUntilAllHasEnded) {
    for (auto& item : {a, a, b}) book.AddAsset(item);
    EXPECT_EQ(book.TotalCount(), 2);
    EXPECT_EQ(book.TotalBytes(), 5'000'000u);
    // A quarter of 4,000,000 bytes is 1,000,000. When a is done its full size replaces that share,
    // giving 4,000,000 and not 5,000,000.
    book.SetProgressChange(a, 0.25f);
    EXPECT_EQ(book.DownloadedBytes(), 1'000'000u);
    book.SetDownloaded(a);
    EXPECT_EQ(book.DownloadedBytes(), 4'000'000u) << "counted once";
    EXPECT_EQ(book.DownloadedCount(), 1);
    book.SetDownloaded(b);
    EXPECT_EQ(book.TotalCount(), 0);
    // The book was emptied when its last item ended, so a second report of b is ignored.
    book.SetDownloaded(b);
    EXPECT_THAT(heard, ElementsAre("1", "2", "yes"));
}

TEST_F(Book, TellsOfFailuresAtTheEnd) {
    for (bool failsFirst : {true, false}) {
        heard.clear();
        book.AddAsset(a);
        book.AddAsset(b);
        if (failsFirst) book.SetError(b);
        book.SetDownloaded(a);
        if (!failsFirst) book.SetError(b);
        EXPECT_THAT(heard, ElementsAre("1", "no"));
    }
}

TEST_F(Book, WaitsForAFailedOneThatIsAskedForAgain) {
    for (auto& item : {a, b}) book.AddAsset(item);
    book.SetError(a);
    // Asking again makes a pending once more and takes back its failure. So b does not end the
    // book, and the end is reported without errors.
    book.AddAsset(a);
    book.SetDownloaded(b);
    EXPECT_EQ(book.TotalCount(), 2);
    book.SetDownloaded(a);
    EXPECT_THAT(heard, ElementsAre("2", "1", "yes"));
}

}  // namespace
