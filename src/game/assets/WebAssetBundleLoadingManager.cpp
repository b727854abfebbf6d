#include "game/assets/WebAssetBundleLoadingManager.h"

#include <future>

#include "base/Log.h"
#include "core/Juggler.h"
#include "engine/content/Bundle.h"
#include "game/assets/GameAssetsController.h"

namespace game::assets {

using engine::HttpAnswer;
using shared::BundleLibItem;
using Outcome = HttpAnswer::Outcome;

namespace {

constexpr float LongestDownload = 1800, LongestSilence = 30;
constexpr size_t LargestBundle = 256u << 20;

// Work that would hold up a frame. What it uses has to be its own: it may outlive whoever waits for it.
engine::Routine Beside(std::function<void()> work) {
    const auto result = std::async(std::launch::async, std::move(work));
    do co_await engine::NextFrame();  // also for work that is done at once: nobody is answered inside the call
    while (result.wait_for(std::chrono::seconds(0)) != std::future_status::ready);
}

// Gives the device's copy of a bundle, or downloads it and leaves one.
class CachedDownload final : public engine::HttpCall {
public:
    CachedDownload(std::string uri, BundleLibItem item, BundleCache cache, DownloadQueue::OnAnswer onAnswer)
        : _uri(std::move(uri)), _item(std::move(item)), _cache(std::move(cache)), _onAnswer(std::move(onAnswer)) {
        core::Juggler::StartCoroutine(this, Run());
    }
    float Progress() const override { return _call ? _call->Progress() : 0; }

    Life life;

private:
    // The work has names of its own, because this compiler destroys unnamed closures twice in a co_await.
    engine::Routine Run() {
        const auto answer = std::make_shared<HttpAnswer>();
        const std::function<void()> read = [answer, item = _item, cache = _cache] { answer->body = cache.Read(item); };
        const std::function<void()> keep = [answer, item = _item, cache = _cache] { Keep(*answer, item, cache); };
        co_await Beside(read);
        if (!answer->body.empty()) {
            answer->outcome = Outcome::Success;
        } else {
            Download(answer);
            while (!_isAnswered) co_await engine::NextFrame();
            if (answer->outcome == Outcome::Success) co_await Beside(keep);
        }
        const auto onAnswer = std::move(_onAnswer);
        onAnswer(std::move(*answer));  // it ends this call
    }

    void Download(const std::shared_ptr<HttpAnswer>& answer) {
        _call = engine::Http::Instance()->Send(
            {.url = _uri, .timeout = LongestDownload, .silence = LongestSilence, .limit = LargestBundle},
            [this, answer](HttpAnswer given) {
                *answer = std::move(given);
                _isAnswered = true;
            });
    }

    // Wrong bytes never get as far as a copy.
    static void Keep(HttpAnswer& answer, const BundleLibItem& item, const BundleCache& cache) {
        if (BundleCache::Fits(item, answer.body)) return cache.Write(item, answer.body);
        answer = {.outcome = Outcome::NetworkFailure, .error = "wrong checksum"};
    }

    const std::string _uri;
    const BundleLibItem _item;
    const BundleCache _cache;
    DownloadQueue::OnAnswer _onAnswer;
    std::unique_ptr<engine::HttpCall> _call;
    bool _isAnswered = false;
};

}  // namespace

void WebAssetBundleLoadingManager::AddRequest(Request wanted) {
    const auto request = std::make_shared<const Request>(std::move(wanted));
    auto begin = [this, request](DownloadQueue::OnAnswer onAnswer) {
        return std::make_unique<CachedDownload>(_getFullStaticUrl(request->libItem.file.binary), request->libItem,
                                                _cache, std::move(onAnswer));
    };
    _queue.Add({.begin = std::move(begin),
                .onDone = [this, request](HttpAnswer answer) { Finish(*request, std::move(answer)); },
                .onProgressChange = request->onProgressChange});
}

// Without it the map would come up as ever, and each level stand still.
static bool HasScene(const BundleLibItem& item, const engine::Bundle& bundle) {
    return item.title != GameAssetsController::MAIN_M3_BUNDLE_ID || bundle.Contains("Match3");
}

void WebAssetBundleLoadingManager::Finish(const Request& request, HttpAnswer answer) const {
    const BundleLibItem& item = request.libItem;
    if (answer.outcome != Outcome::Success) {
        logs::Error("web bundle loading error: uri={} message: {}, bundle id: {}", _getFullStaticUrl(item.file.binary),
                    answer.error, item.id);
        return request.onError(answer.error);
    }
    std::shared_ptr<engine::Bundle> bundle;
    try {
        bundle = engine::Bundle::Open(std::move(answer.body));
        if (!HasScene(item, *bundle)) throw engine::ArchiveError("it has no scene");
    } catch (const std::exception&) {
        _cache.Delete(item);  // without a checksum anything may have come
        logs::Error("null web bundle loaded: uri={}, bundle id: {}", _getFullStaticUrl(item.file.binary), item.id);
        return request.onError("asset bundle is null");
    }
    request.onDone(std::move(bundle));
}

}  // namespace game::assets
