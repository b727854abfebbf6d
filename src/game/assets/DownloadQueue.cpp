#include "game/assets/DownloadQueue.h"

#include "core/Juggler.h"
#include "engine/Guard.h"

namespace game::assets {

void DownloadQueue::Add(Request request) {
    _requests.push_back(std::make_shared<Request>(std::move(request)));
    TryProcessNextRequest();
}

void DownloadQueue::TryProcessNextRequest() {
    while (!_active && !_requests.empty() && !_isWaiting) {
        if (_isPaused || !_isCacheReady()) {
            _isWaiting = true;
            core::Juggler::StartCoroutine(this, WaitToProcess());
            return;
        }
        const RequestPtr request = _requests.front();
        _requests.pop_front();
        StartDownload(request);
    }
}

engine::Routine DownloadQueue::WaitToProcess() {
    do co_await engine::NextFrame();
    while (_isPaused || !_isCacheReady());
    _isWaiting = false;
    TryProcessNextRequest();
}

void DownloadQueue::StartDownload(const RequestPtr& request) {
    Call call = request->begin([this](engine::HttpAnswer answer) { FinishDownload(std::move(answer)); });
    if (!call) return;
    _active.reset(new Download{request, std::move(call)});
    if (request->onStart) engine::Guarded([&] { request->onStart(*_active->call); });
    if (_active && request->onProgressChange)
        core::Juggler::StartCoroutine(_active.get(), ReportProgress(request, *_active->call));
}

// It ends with the download.
engine::Routine DownloadQueue::ReportProgress(RequestPtr request, const engine::HttpCall& call) {
    for (;; co_await engine::NextFrame()) request->onProgressChange(call.Progress());
}

// Whoever hears may throw: the others still get what they wait for.
void DownloadQueue::FinishDownload(engine::HttpAnswer answer) {
    const RequestPtr request = std::exchange(_active, nullptr)->request;
    engine::Guarded([&] { request->onDone(std::move(answer)); });
    TryProcessNextRequest();
}

void DownloadQueue::Pause() {
    _isPaused = true;
    if (!_active) return;
    _requests.push_front(std::exchange(_active, nullptr)->request);
    TryProcessNextRequest();
}

void DownloadQueue::Clear() {
    _requests.clear();
    _active.reset();
}

}  // namespace game::assets
