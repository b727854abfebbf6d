#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "base/Event.h"
#include "services/TestServices.h"

namespace core {
class Process;
}
namespace game::assets {
class IAssetFactory;
}
namespace services {
struct Outside;
}

namespace game::host {

// What everything of the game stands on: the devices, the player, the tables, the content, the canvas and the windows.
// Nothing is played yet: whoever wants something of it makes it once this is ready. Frames run outside.
class GameHost {
public:
    struct Setup {
        std::filesystem::path content;  // what came with the game
        std::filesystem::path user;     // what it keeps
        bool silent = false;
        bool hasPlayer = false;   // somebody sits in front of the screen
        std::string locale = {};  // in place of the player's language, for what is the same on every device
        std::string server = {};  // its host; without one the stored one counts, and without that the game is offline
        std::filesystem::path trusted = {};      // that server's certificate
        std::optional<std::string> libver = {};  // the version of the tables to change to; empty: the usual ones
        services::TestAnswers testAnswers = {};  // of the stand-ins for store and adverts
        bool printsPlugins = false;              // each call to a native module
        std::shared_ptr<services::Outside> outside = {};  // what outlives this; without it there is one only for this
    };
    explicit GameHost(const Setup& setup);
    ~GameHost();

    // The canvas is there long before all else, and with it, until that comes, what the first picture is made of.
    [[nodiscard]] Subscription OnCanvas(std::function<void(assets::IAssetFactory& firstPicture)> handler);
    const std::shared_ptr<core::Process>& Starting() const;  // for a bar

    // The handler runs once: when all is there, or at once if it already is.
    [[nodiscard]] Subscription OnReady(std::function<void()> handler);
    bool IsReady() const;
    // Content that the server has new is on its way: bytes that have come, and of all.
    [[nodiscard]] Subscription OnDownload(std::function<void(uint64_t downloaded, uint64_t total)> handler);
    // The server has said whose account it is: user, admin or system.
    [[nodiscard]] Subscription OnUserType(std::function<void(const std::string& type)> handler);
    // What is shown no longer holds: another language, or the server's copy of the player. Whoever has made this makes
    // it anew.
    [[nodiscard]] Subscription OnReloadWanted(std::function<void()> handler);

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

std::filesystem::path ShippedContent();  // beside the program
std::filesystem::path UserPlace();

}  // namespace game::host
