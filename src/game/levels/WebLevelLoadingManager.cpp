#include "game/levels/WebLevelLoadingManager.h"

#include "base/Log.h"
#include "base/Text.h"
#include "core/Juggler.h"
#include "core/storage/UniversalFile.h"
#include "engine/Guard.h"

namespace game::levels {

using core::UniversalFile;

namespace {

constexpr float LongestDownload = 60;

std::string PathOf(const std::string& file) {
    return std::string(WebLevelLoadingManager::LevelPersistentPath) + "/" + file;
}

// Whoever hears may throw: the others still get their levels.
template <class... Args>
void Tell(const std::function<void(Args...)>& callback, std::type_identity_t<Args>... args) {
    if (callback) engine::Guarded([&] { callback(args...); });
}

}  // namespace

void WebLevelLoadingManager::AddRequest(Request request) {
    _requests.push_back(std::make_shared<Request>(std::move(request)));
    TryProcessNextRequest();
}

void WebLevelLoadingManager::TryProcessNextRequest() {
    while (!_active && !_requests.empty() && !_isWaiting) {
        if (_isPaused || !_isCacheReady()) {
            _isWaiting = true;
            core::Juggler::StartCoroutine(this, WaitToProcess());
            return;
        }
        const RequestPtr request = _requests.front();
        _requests.pop_front();
        if (auto text = TryGetLevel(*request))
            Tell(request->onDone, *text);
        else
            StartDownload(request);
    }
}

engine::Routine WebLevelLoadingManager::WaitToProcess() {
    do co_await engine::NextFrame();
    while (_isPaused || !_isCacheReady());
    _isWaiting = false;
    TryProcessNextRequest();
}

void WebLevelLoadingManager::StartDownload(const RequestPtr& request) {
    auto call = engine::Http::Instance()->Send({.url = request->uri, .timeout = LongestDownload},
                                               [this](const engine::HttpAnswer& answer) { FinishDownload(answer); });
    _active.reset(new Download{request, std::move(call)});
    Tell(request->onStart, *_active->call);
    if (_active && request->onProgressChange)
        core::Juggler::StartCoroutine(_active.get(), ReportProgress(request, *_active->call));
}

// It ends with the download.
engine::Routine WebLevelLoadingManager::ReportProgress(RequestPtr request, const engine::HttpCall& call) {
    for (;; co_await engine::NextFrame()) request->onProgressChange(call.Progress());
}

void WebLevelLoadingManager::FinishDownload(const engine::HttpAnswer& answer) {
    const RequestPtr request = std::exchange(_active, nullptr)->request;
    const int id = request->libItem->id;
    if (answer.outcome != engine::HttpAnswer::Outcome::Success) {
        logs::Error("web level loading error: uri={} message: {}, level id: {}", request->uri, answer.error, id);
        Tell(request->onError, answer.error);
    } else if (answer.body.empty()) {
        logs::Error("null web level loaded: uri={}, level id: {}", request->uri, id);
        Tell(request->onError, "level is null");
    } else {
        SaveLevel(*request, answer.body);
        Tell(request->onDone, answer.body);
    }
    TryProcessNextRequest();
}

void WebLevelLoadingManager::Pause() {
    _isPaused = true;
    if (!_active) return;
    _requests.push_front(std::exchange(_active, nullptr)->request);
    TryProcessNextRequest();
}

bool WebLevelLoadingManager::HasLevel(const std::string& file) const { return UniversalFile::Exists(PathOf(file)); }

void WebLevelLoadingManager::DeleteLevel(const std::string& file) const {
    engine::Guarded([&] { UniversalFile::Delete(PathOf(file)); });
}

std::optional<std::string> WebLevelLoadingManager::TryGetLevel(const Request& request) const {
    try {
        if (HasLevel(request.libItem->file)) return UniversalFile::Load(PathOf(request.libItem->file));
    } catch (const std::exception&) {
        logs::Error("Something goes wrong with loading level from web cache");
    }
    return {};
}

void WebLevelLoadingManager::SaveLevel(const Request& request, const std::string& text) const {
    const std::string& file = request.libItem->file;
    const auto parts = text::Split(file, '/');
    for (std::string folder : {"level", "eventLevel", "control"}) {
        if (!file.starts_with(folder)) continue;
        if (folder != "control" && parts.size() == 3) folder.append("/").append(parts[1]);
        UniversalFile::CreateDirectory(PathOf(folder));
    }
    if (!UniversalFile::Save(PathOf(file), text)) logs::Error("Something goes wrong with saving level from web");
}

}  // namespace game::levels
