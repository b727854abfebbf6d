/*
 * Fetches static content as text or into files, either with callbacks or by waiting. Both ways
 * build their requests with TextRequest or FileRequest and judge the answers with IsThere. Files
 * that are fetched with callbacks go through Batch, even a single one; it keeps a limited number
 * of calls running and begins another when one has come. The caller must hold on to the returned
 * handle, as the running calls belong to it.
 */
#include "game/server/StaticContentUtil.h"

#include <map>

#include "base/Life.h"
#include "base/Log.h"
#include "core/Juggler.h"
#include "game/server/RequestController.h"

namespace game::server {

using engine::HttpAnswer, engine::HttpRequest;

namespace {

constexpr size_t LongestText = 4u << 20;  // read as tables they take thirty times as much memory
// For each file, not for the whole set.
constexpr float LongestDownload = 60;

using StaticContentUtil::StaticUrl;

// Empty if something is missing: the download fails then, and nobody is asked.
std::string FullUrl(const StaticUrl& staticUrl, const std::string& subUrl) {
    // A place that is given but empty is an error. One that isn't given at all means the server's
    // own, which the last line asks for.
    if (staticUrl && staticUrl->empty()) {
        logs::Error("invalid static url: ");
        return {};
    }
    if (subUrl.empty()) {
        logs::Error("invalid sub url: ");
        return {};
    }
    return staticUrl ? *staticUrl + subUrl : RequestController::Instance()->GetFullStaticUrl(subUrl);
}

HttpRequest TextRequest(const std::string& subUrl, float timeout, const StaticUrl& staticUrl) {
    const std::string url = FullUrl(staticUrl, subUrl);
    logs::Info("FULL URL: {}", url);
    return {.url = url, .timeout = timeout, .limit = LongestText};
}

// Nothing for a name that is refused.
std::optional<HttpRequest> FileRequest(const StaticContentUtil::Job& job, const engine::Folder& folder, float timeout,
                                       const StaticUrl& staticUrl) {
    // Whatever is thrown here ends as an empty optional, on which the callers give up their whole
    // set. An empty address doesn't count as refused: the request is made and fails later.
    try {
        const std::filesystem::path file = folder.PathOf(job.file);
        // job.file may name subfolders, which have to exist before the download can write there.
        std::filesystem::create_directories(file.parent_path());
        return HttpRequest{.url = FullUrl(staticUrl, job.subUrl), .file = file, .timeout = timeout};
    } catch (const std::exception& failure) {
        logs::Error("url loading failed: {}", failure.what());
        return {};
    }
}

bool IsThere(const std::string& url, const HttpAnswer& answer) {
    if (answer.outcome == HttpAnswer::Outcome::Success) return true;
    logs::Error("OrvexWebRequest failed: {}, {}", answer.error, url);
    return false;
}

// Many downloads that the caller holds as one call. _begun counts the jobs that were started and
// _done those that have come; _active holds the ones between, by job number. Whenever ProcessJobs
// starts, _begun equals _done plus the size of _active.
class Batch final : public engine::HttpCall {
public:
    using OnDone = std::function<void(bool)>;
    using OnProgress = std::function<void(size_t, size_t)>;
    using Token = std::shared_ptr<const StaticContentUtil::CancellationToken>;

    Batch(StaticContentUtil::Jobs jobs, const engine::Folder& folder, OnDone onDone, OnProgress onProgress,
          float timeout, Token token, StaticUrl staticUrl)
        : _jobs(std::move(jobs)),
          _folder(folder),
          _onDone(std::move(onDone)),
          _onProgress(std::move(onProgress)),
          _timeout(timeout),
          _token(std::move(token)),
          _staticUrl(std::move(staticUrl)) {
        core::Juggler::InvokeAfterWaitFrame(
            this, [this] { ProcessJobs(); }, 0);  // nobody is answered in the call
    }
    float Progress() const override {
        // A batch without jobs counts as finished, which also avoids a division by zero.
        return _jobs.empty() ? 1 : static_cast<float>(_done) / static_cast<float>(_jobs.size());
    }
    Life life;

private:
    void ProcessJobs() {
        // Looked at on the first run and after each file that has come. End then drops the calls
        // that are still running.
        if (_token && _token->isCanceled) return End(false);
        // Three files report 1, 2 and 3 of 3, with nothing at the start. An empty batch reports 0
        // of 0 once, before it succeeds.
        if (_onProgress && (_done > 0 || _jobs.empty())) {
            // The id and the callback are copied to the stack because the callback may destroy
            // this batch: the function must outlive its own call, and the check after it can't
            // touch members.
            const Life::Id own = life.id();
            const OnProgress onProgress = _onProgress;
            onProgress(_done, _jobs.size());
            if (!Life::Alive(own)) return;  // it has dropped this one
        }
        if (_done == _jobs.size()) return End(true);
        // Fills the free places: of 40 jobs the first run begins numbers 0 to 15, and each file
        // that comes lets in one more.
        while (_begun < _jobs.size() && _active.size() < StaticContentUtil::MAX_PARALLEL_DOWNLOAD_COUNT) {
            const size_t number = _begun++;
            const auto request = FileRequest(_jobs[number], _folder, _timeout, _staticUrl);
            // Names are checked only when their turn comes, so earlier files may already be there.
            // No member may be used after End, hence the return.
            if (!request) return End(false);
            _active[number] =
                engine::Http::Instance()->Send(*request, [this, number, url = request->url](const HttpAnswer& answer) {
                    // One failure ends the whole batch: the other calls are dropped and no further
                    // job begins.
                    if (!IsThere(url, answer)) return End(false);
                    ++_done;
                    // Taken out before ProcessJobs runs, so that its place is free for the next
                    // job.
                    _active.erase(number);
                    ProcessJobs();
                });
        }
    }
    void End(bool success) {
        // Dropped before the result is told, so no other answer can come in after the end.
        _active.clear();
        // Moved to the stack, or a callback that drops this batch would destroy itself while it
        // runs.
        const OnDone onDone = std::move(_onDone);
        onDone(success);  // it may end this one
    }

    const StaticContentUtil::Jobs _jobs;
    // A copy, as the caller's folder may be gone before the later jobs begin.
    const engine::Folder _folder;
    OnDone _onDone;
    const OnProgress _onProgress;
    const float _timeout;
    const Token _token;
    const StaticUrl _staticUrl;
    size_t _begun = 0, _done = 0;
    std::map<size_t, std::unique_ptr<engine::HttpCall>> _active;
};

}  // namespace

std::unique_ptr<engine::HttpCall> StaticContentUtil::LoadTextAsync(
    const std::string& subUrl, float timeout, std::function<void(const std::optional<std::string>&)> onDone,
    const StaticUrl& staticUrl) {
    const HttpRequest request = TextRequest(subUrl, timeout, staticUrl);
    // The address is captured for the log, as the request itself is gone when the answer comes.
    return engine::Http::Instance()->Send(request,
                                          [url = request.url, onDone = std::move(onDone)](const HttpAnswer& answer) {
                                              // An empty file gives an empty string, which isn't
                                              // the same as the nothing given after a failure.
                                              if (IsThere(url, answer)) return onDone(answer.body);
                                              onDone({});
                                          });
}

std::unique_ptr<engine::HttpCall> StaticContentUtil::DownloadToFileAsync(const Job& job, const engine::Folder& folder,
                                                                         std::function<void(bool)> onDone,
                                                                         const StaticUrl& staticUrl) {
    // A batch of one, without progress or token, so it begins in a later frame like the others.
    return DownloadFilesAsync({job}, folder, std::move(onDone), {}, LongestDownload, {}, staticUrl);
}

std::unique_ptr<engine::HttpCall> StaticContentUtil::DownloadFilesAsync(Jobs jobs, const engine::Folder& folder,
                                                                        std::function<void(bool)> onDone,
                                                                        std::function<void(size_t, size_t)> onProgress,
                                                                        float timeoutPerFile,
                                                                        std::shared_ptr<const CancellationToken> token,
                                                                        StaticUrl staticUrl) {
    return std::make_unique<Batch>(std::move(jobs), folder, std::move(onDone), std::move(onProgress), timeoutPerFile,
                                   std::move(token), std::move(staticUrl));
}

std::optional<std::string> StaticContentUtil::LoadText(const std::string& subUrl, float timeout,
                                                       const StaticUrl& staticUrl) {
    const HttpRequest request = TextRequest(subUrl, timeout, staticUrl);
    auto answers = engine::Http::Instance()->SendAndWait({request});
    if (!IsThere(request.url, answers[0])) return {};
    return std::move(answers[0].body);
}

bool StaticContentUtil::DownloadToFile(const Job& job, const engine::Folder& folder, const StaticUrl& staticUrl) {
    return DownloadFiles({job}, folder, staticUrl);
}

bool StaticContentUtil::DownloadFiles(const Jobs& jobs, const engine::Folder& folder, const StaticUrl& staticUrl) {
    std::vector<HttpRequest> requests;
    for (const Job& job : jobs) {
        // Unlike in Batch, all names are checked before anything is sent: one refused name means
        // no download at all, though folders may have been made by then.
        const auto request = FileRequest(job, folder, LongestDownload, staticUrl);
        if (!request) return false;
        requests.push_back(*request);
    }
    const auto answers = engine::Http::Instance()->SendAndWait(requests, MAX_PARALLEL_DOWNLOAD_COUNT);
    // Answers belong to requests by position. The first failure decides and is the only one
    // logged; files that did come stay.
    for (size_t i = 0; i < answers.size(); ++i)
        if (!IsThere(requests[i].url, answers[i])) return false;
    return true;
}

}  // namespace game::server
