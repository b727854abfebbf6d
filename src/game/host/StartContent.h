#pragma once
#include <deque>

#include "game/assets/BundleLoaders.h"
#include "game/levels/LevelImporterLoaders.h"
#include "game/library/LibrariesData.h"

namespace game::host {

// Brings to this device what the game needs at its start with certain tables: bundles and the levels of the player's
// place. These tables needn't be the current ones, so nobody else gets hold of what is loaded: each bundle is put away
// again, and its copy stays.
class StartContent {
public:
    // False: something couldn't be had, or, if it has to, didn't stay. The next call goes on with what is still
    // missing. If nothing has to stay, a place's pictures don't count.
    using OnDone = std::function<void(bool isThere)>;
    void Check(const library::Document& document, bool hasToStay, OnDone onDone);

    Event<uint64_t, uint64_t> OnProgress;  // told the bytes that have come, and those of all that was missing

private:
    void Continue();
    void LoadBundle();
    void LoadLevel();
    void Report(uint32_t size, float progress) const;
    void OnLoaded(const std::string& what, uint32_t size, bool hasStayed);
    void OnFailed(const std::string& what, const std::string& why);
    void End(bool isThere);

    std::deque<library::Row<shared::BundleLibItem>> _bundles;  // the bundles that are still missing
    std::deque<library::Row<library::LevelLibItem>> _levels;
    bool _hasToStay = false;
    uint64_t _totalSize = 0, _downloadedSize = 0;
    std::unique_ptr<assets::WebAssetBundleLoader> _bundle;  // the bundle that is being loaded
    std::unique_ptr<levels::BaseLevelImporterLoader> _level;
    Subscriptions _loading;
    OnDone _onDone;
};

}  // namespace game::host
