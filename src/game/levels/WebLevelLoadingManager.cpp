/*
 * Serves level texts from the device where it can and from the web otherwise. Each request is
 * wrapped in callbacks for the queue: when its turn comes, the file is looked for on the device,
 * and if it isn't there an HTTP call is sent whose answer ends in Finish. Finish saves a good text
 * and hands it on, or reports the error. Both ways call the same onDone, so a requester can't tell
 * them apart.
 */
#include "game/levels/WebLevelLoadingManager.h"

#include "base/Log.h"
#include "base/Text.h"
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

void WebLevelLoadingManager::AddRequest(Request wanted) {
    auto request = std::make_shared<const Request>(std::move(wanted));
    auto begin = [this, request](assets::DownloadQueue::OnAnswer onAnswer) -> assets::DownloadQueue::Call {
        // Looked for when the queue begins this request, not when it is added: a file saved by an
        // earlier request for the same level is then found.
        const auto text = TryGetLevel(*request);
        if (!text)
            return engine::Http::Instance()->Send(
                {.url = request->uri, .timeout = LongestDownload, .limit = LargestLevel}, std::move(onAnswer));
        Tell(request->onDone, *text);
        // The text has already been handed over, so there is no call to return and onAnswer stays
        // unused.
        return nullptr;
    };
    _queue.Add({.begin = std::move(begin),
                .onDone = [this, request](const engine::HttpAnswer& answer) { Finish(*request, answer); },
                .onStart = request->onStart,
                .onProgressChange = request->onProgressChange});
}

void WebLevelLoadingManager::Finish(const Request& request, const engine::HttpAnswer& answer) const {
    const int id = request.libItem->id;
    if (answer.outcome != engine::HttpAnswer::Outcome::Success) {
        logs::Error("web level loading error: uri={} message: {}, level id: {}", request.uri, answer.error, id);
        Tell(request.onError, answer.error);
    } else if (answer.body.empty()) {
        // An empty body isn't saved: HasLevel asks only whether the file exists, so an empty one
        // would pass for the level from then on.
        logs::Error("null web level loaded: uri={}, level id: {}", request.uri, id);
        Tell(request.onError, "level is null");
    } else {
        // Saved before the listener hears, so HasLevel can already find the file inside onDone. A
        // save that returns false is only logged, and the text is still handed on.
        SaveLevel(request, answer.body);
        Tell(request.onDone, answer.body);
    }
}

bool WebLevelLoadingManager::HasLevel(const std::string& file) const { return UniversalFile::Exists(PathOf(file)); }

void WebLevelLoadingManager::DeleteLevel(const std::string& file) const {
    engine::Guarded([&] { UniversalFile::Delete(PathOf(file)); });
}

std::optional<std::string> WebLevelLoadingManager::TryGetLevel(const Request& request) const {
    try {
        if (HasLevel(request.libItem->file)) return UniversalFile::Load(PathOf(request.libItem->file));
    } catch (const std::exception&) {
        // A copy that can't be read counts as none, and the level is downloaded.
        logs::Error("Something goes wrong with loading level from web cache");
    }
    return {};
}

void WebLevelLoadingManager::SaveLevel(const Request& request, const std::string& text) const {
    const std::string& file = request.libItem->file;
    const auto parts = text::Split(file, '/');
    for (std::string folder : {"level", "eventLevel", "control"}) {
        if (!file.starts_with(folder)) continue;
        // "level/3/12.json" has three parts and needs the folder "level/3"; "level/12.json" has
        // two and needs just "level".
        if (folder != "control" && parts.size() == 3) folder.append("/").append(parts[1]);
        UniversalFile::CreateDirectory(PathOf(folder));
    }
    if (!UniversalFile::Save(PathOf(file), text)) logs::Error("Something goes wrong with saving level from web");
}

}  // namespace game::levels
