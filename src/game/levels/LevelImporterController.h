#pragma once
#include <optional>

#include "core/Action.h"
#include "core/util/TObject.h"
#include "game/levels/LevelImporterLoaders.h"
#include "game/shared/LevelsCacheInfo.h"

namespace game::library {
struct LibrariesData;
}

namespace game::levels {

// Finds the file of a level, among those that come with the game or in the content network, and reads it.
class LevelImporterController final : public core::TObject {
public:
    static LevelImporterController* Instance() { return InstanceOf<LevelImporterController>::Current(); }
    LevelImporterController(WebLevelLoadingManager& downloads,
                            WebLevelImporterLoader::GetFullStaticUrl getFullStaticUrl)
        : _downloads(downloads), _getFullStaticUrl(std::move(getFullStaticUrl)) {}

    // To be run once, before anything else. Without the list of shipped levels, all come from the network.
    void CreateInitProcess(core::Action onDone);

    // Nothing is told inside the call, and nothing if the loader is dropped. None for no item.
    [[nodiscard]] std::unique_ptr<BaseLevelImporterLoader> GetLevelImporter(
        const library::Row<library::LevelLibItem>& levelLibItem, std::function<void(LevelImporterPtr)> onDone);

    // The file of the level that somebody has asked for last, once it was read; empty: none yet.
    const std::string& LastFile() const { return _lastFile; }

    // Whether this device has the level, so that no network is needed.
    bool HasLevel(const library::LevelLibItem& levelLibItem) const;
    bool CheckInCache(const library::LevelLibItem& levelLibItem) const;
    // Whether the level comes with the game.
    bool CheckInStreamingAssets(const library::LevelLibItem& levelLibItem) const;

    // Reads a level from its text; throws if it is none.
    static LevelImporterPtr CreateImporter(std::string_view json, const std::string& fileName);
    // A level from any address. Without one the text begins with "error: " and says why. Dropping the call ends it.
    [[nodiscard]] static std::unique_ptr<engine::HttpCall> CreateImporterFromFileAsync(
        const std::string& url, std::function<void(LevelImporterPtr, const std::string& error)> onDone);

    // The levels of the zone that the player is in, by a document of tables that needn't be the current one.
    static std::vector<library::Row<library::LevelLibItem>> GetLevelsForStart(
        const std::shared_ptr<const library::LibrariesData>& document);

    Life life;

private:
    void PerformDispose() override;

    InstanceOf<LevelImporterController> _instance{this};
    WebLevelLoadingManager& _downloads;
    WebLevelImporterLoader::GetFullStaticUrl _getFullStaticUrl;
    std::optional<shared::LevelsCacheInfo> _levelsCacheInfo;
    std::string _lastFile;
};

}  // namespace game::levels
