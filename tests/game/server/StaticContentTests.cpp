/*
 * Checks how the addresses of static files are built and how such files are fetched into a folder.
 * The fixture starts a development server over the built content and turns its list of bundles
 * into download jobs. The tests fetch these jobs and compare what lands in a temporary folder with
 * the server's own files. Downloads in the background report through callbacks, so the fixture has
 * to run frames itself until it is told the outcome.
 */
#include <gmock/gmock.h>

#include <thread>

#include "LogLines.h"
#include "Places.h"
#include "TempFolder.h"
#include "base/File.h"
#include "core/Hub.h"
#include "game/assets/BundlesCacheInfo.h"
#include "game/server/RequestController.h"
#include "game/server/StaticContentUtil.h"
#include "server/Server.h"

namespace {

using namespace game::server;

TEST(StaticUrl, GoesByHttpsWhateverTheHostsNameIs) {
    constexpr struct {
        const char *host, *url;
    } Cases[] = {{"files.example/", "https://files.example/a"},
                 {"https://files.example/", "https://files.example/a"},
                 {"https-files.example/", "https://https-files.example/a"}};
    // A bare host gets the scheme in front, and a host that has it is left alone.
    // "https-files.example/" begins with the same letters but has no scheme, so looking for
    // "https" alone would not be enough.
    for (const auto& [host, url] : Cases) {
        RequestController controller{{.staticUrl = host}};
        EXPECT_EQ(controller.GetFullStaticUrl("a"), url);
    }
}

// All bundles that the development server has.
struct StaticFiles : testing::Test {
    // The file name is what the server is asked for, and the id names the local file: the bundle
    // with id 7 goes to "new/7".
    StaticFiles() {
        const auto list = FromJson<game::assets::BundlesCacheInfo>(
            ReadFile(std::filesystem::path(BuildDir() + "/content") / game::assets::BundlesCacheInfo::FILE_NAME));
        for (auto& bundle : list.bundles) jobs.push_back({bundle.fileName, "new/" + std::to_string(bundle.id)});
    }
    // What it ended with, and the last progress that was told.
    std::string Download(std::shared_ptr<const StaticContentUtil::CancellationToken> token = {}) {
        std::string outcome, progress;
        const auto batch = StaticContentUtil::DownloadFilesAsync(
            jobs, files, [&](bool success) { outcome = success ? "all" : "failed"; },
            [&](size_t done, size_t total) { progress = " " + std::to_string(done) + "/" + std::to_string(total); }, 60,
            std::move(token));
        // The outcome stays empty until the first callback fills it. 20000 frames with a sleep of
        // 0.5 ms make at least ten seconds, after which a download that never ends gives back its
        // progress alone and fails the comparison instead of hanging.
        for (int frame = 0; outcome.empty() && frame < 20000; ++frame) {
            engine::OnPollDevices()();
            hub.Run(1, 0);
            std::this_thread::sleep_for(std::chrono::microseconds(500));
        }
        // With three jobs a full success reads "all 3/3". If no progress was told, only the word
        // remains.
        return outcome + progress;
    }
    bool IsWhole(const StaticContentUtil::Job& job) const {
        return files.Exists(job.file) && files.Read(job.file) == ReadFile(BuildDir() + "/content/" +
                                                                          game::assets::GetLocalBundleName(job.subUrl));
    }

    LogLines log;
    // Members are made in this order, and later ones take from earlier ones: the folder its path,
    // the server the accounts, the HTTP client the certificate, the controller the host. Moving
    // one up would read a member that isn't made yet.
    TempFolder accounts, own;
    engine::Folder files{own.path};
    Hub hub;
    devserver::Server server{{.content = BuildDir() + "/content", .accounts = accounts.path}};
    engine::Http http{server.Certificate()};
    RequestController controller{{"vaderuzoza", SERVER_KEY, "", "and", server.Host(), server.Host() + "/static/"}};
    StaticContentUtil::Jobs jobs;
};

TEST_F(StaticFiles, ComeTogetherOrAreWaitedFor) {
    const std::string total = std::to_string(jobs.size());
    EXPECT_EQ(Download(), "all " + total + "/" + total);
    for (auto& job : jobs) EXPECT_TRUE(IsWhole(job)) << job.subUrl;
    // The blocking download writes the same files, so the first ones have to go, or the check
    // would pass on what was left over.
    std::filesystem::remove_all(own.path / "new");
    EXPECT_TRUE(StaticContentUtil::DownloadFiles(jobs, files));
    for (auto& job : jobs) EXPECT_TRUE(IsWhole(job)) << job.subUrl;
}

TEST_F(StaticFiles, FailTogetherAndLeaveWhatWasThere) {
    files.Replace("old", "as before");
    // One job asks for something the server doesn't have, the other for a real bundle but with a
    // target that leaves the folder.
    const StaticContentUtil::Job missing{"not/there", "old"}, outside{jobs[0].subUrl, "../outside"};
    for (const auto& wrong : {missing, outside}) {
        EXPECT_FALSE(StaticContentUtil::DownloadToFile(wrong, files));
        // The wrong job stands before good ones, so a single failure has to fail the whole batch.
        // How far the others got isn't fixed, hence only the start of the result is compared.
        jobs.insert(jobs.begin(), wrong);
        EXPECT_THAT(Download(), testing::StartsWith("failed"));
        jobs.erase(jobs.begin());
    }
    EXPECT_EQ(files.Read("old"), "as before");
    EXPECT_FALSE(std::filesystem::exists(own.path.parent_path() / "outside"));
    for (const char* nothing : {"not/there", ""}) EXPECT_FALSE(StaticContentUtil::LoadText(nothing, 5)) << nothing;
    EXPECT_THAT(log, testing::Contains(testing::StartsWith("E: OrvexWebRequest failed: ")));
    // The token is cancelled before the download starts. The exact match also demands that no
    // progress was told.
    EXPECT_EQ(
        Download(std::make_shared<StaticContentUtil::CancellationToken>(StaticContentUtil::CancellationToken{true})),
        "failed");
}

TEST_F(StaticFiles, ComeFromAnotherPlaceIfThatIsNamed) {
    const std::string place = controller.GetFullStaticUrl("");
    // The working address was taken before this line. From here on the controller's own one is of
    // no use, so the download can only succeed through the address handed to it.
    controller.GetAuthData().staticUrl = "https://localhost:1/";
    EXPECT_TRUE(StaticContentUtil::DownloadToFile(jobs[0], files, place));
    EXPECT_TRUE(IsWhole(jobs[0]));
    for (const StaticContentUtil::StaticUrl& wrong : {StaticContentUtil::StaticUrl{}, StaticContentUtil::StaticUrl("")})
        EXPECT_FALSE(StaticContentUtil::LoadText(jobs[0].subUrl, 5, wrong));
}

}  // namespace
