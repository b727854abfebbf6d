#include <filesystem>

#include "core/Config.h"
#include "devtools/steps/Step.h"
#include "engine/device/Settings.h"
#include "game/assets/BundleCache.h"
#include "game/levels/WebLevelLoadingManager.h"
#include "game/library/LocalLibraryProvider.h"

namespace devtools {

// What the game can't start with any more may be among it. Beside it lies the player, who stays.
static void ForgetDownloads(game::player::Player& player) {
    core::ServerConfig::DEBUG_HOST_URL.clear();
    engine::Settings::Instance()->Delete("DEBUG_HOST");
    player.SetMainLibraryMode();
    for (const char* folder :
         {game::library::LocalLibraryProvider::LIBRARY_PERSISTENT_FOLDER, game::assets::BundleCache::CachePath,
          game::levels::WebLevelLoadingManager::LevelPersistentPath}) {
        std::error_code ignored;
        std::filesystem::remove_all(engine::UserFolder::Instance()->PathOf(folder), ignored);
    }
}

static const Step forget{"forget", "", "(developers) deletes downloaded tables, bundles and levels", ForgetDownloads};

}  // namespace devtools
