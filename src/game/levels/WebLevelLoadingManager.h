#pragma once
#include <optional>

#include "game/assets/DownloadQueue.h"
#include "game/library/map/LevelLibrary.h"

namespace game::levels {

// Downloads level files, one at a time and in the order in which they were asked for, and keeps them on the device: one
// that is there isn't downloaded again.
class WebLevelLoadingManager {
public:
    struct Request {
        std::string uri;
        library::Row<library::LevelLibItem> libItem;
        // Called when a download starts, also when a paused one starts anew.
        std::function<void(const engine::HttpCall&)> onStart = {};
        std::function<void(const std::string& text)> onDone = {};
        std::function<void(const std::string& error)> onError = {};
        std::function<void(float)> onProgressChange = {};  // called with the part that has come, 0 to 1
    };
    static constexpr const char* LevelPersistentPath = "Levels";
    static constexpr size_t LargestLevel = 1u << 20;  // in bytes: a longer file is no level

    // Nothing begins before the device's cache of downloads is ready.
    explicit WebLevelLoadingManager(std::function<bool()> isCacheReady) : _queue(std::move(isCacheReady)) {}

    void AddRequest(Request request);  // a level that is on the device may be done inside the call

    void Pause() { _queue.Pause(); }  // a download under way begins anew after Start
    void Start() { _queue.Start(); }
    bool IsPaused() const { return _queue.IsPaused(); }

    bool HasLevel(const std::string& file) const;     // whether the device has this level's file
    void DeleteLevel(const std::string& file) const;  // deletes this level's file from the device

private:
    void Finish(const Request& request, const engine::HttpAnswer& answer) const;
    std::optional<std::string> TryGetLevel(const Request& request) const;
    void SaveLevel(const Request& request, const std::string& text) const;

    assets::DownloadQueue _queue;
};

}  // namespace game::levels
