#pragma once
#include <deque>

#include "engine/device/Http.h"
#include "engine/motion/Routine.h"

namespace game::assets {

// Downloads one thing at a time, in the order in which they were asked for.
class DownloadQueue {
public:
    using Call = std::unique_ptr<engine::HttpCall>;
    using OnAnswer = std::function<void(engine::HttpAnswer)>;
    struct Request {
        // Begins the download, also anew after a pause. Null: nothing had to be downloaded, and all has been told.
        std::function<Call(OnAnswer onAnswer)> begin;
        OnAnswer onDone;
        std::function<void(const engine::HttpCall&)> onStart = {};
        std::function<void(float)> onProgressChange = {};  // told in each frame which part has come, 0 to 1
    };

    // Nothing begins before the device's cache of downloads is ready.
    explicit DownloadQueue(std::function<bool()> isCacheReady) : _isCacheReady(std::move(isCacheReady)) {}

    void Add(Request request);  // a request that needs no download may be done inside the call

    void Pause();  // a download under way begins anew after Start, before all others
    void Start() { _isPaused = false; }
    bool IsPaused() const { return _isPaused; }
    void Clear();  // forgets all requests; nobody hears of them

    Life life;

private:
    using RequestPtr = std::shared_ptr<const Request>;  // its callbacks may pause it, or end whatever else holds it
    struct Download {
        RequestPtr request;
        Call call;
        Life life;
    };

    void TryProcessNextRequest();
    engine::Routine WaitToProcess();
    void StartDownload(const RequestPtr& request);
    static engine::Routine ReportProgress(RequestPtr request, const engine::HttpCall& call);
    void FinishDownload(engine::HttpAnswer answer);

    std::function<bool()> _isCacheReady;
    std::deque<RequestPtr> _requests;
    std::unique_ptr<Download> _active;
    bool _isPaused = false, _isWaiting = false;
};

}  // namespace game::assets
