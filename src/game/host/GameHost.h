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
        std::filesystem::path content;  // the folder of the content that came with the game
        std::filesystem::path user;     // the folder in which the game keeps all that lasts
        bool silent = false;
        bool hasPlayer = false;     // whether somebody sits in front of the screen
        std::string locale = {};    // in place of the player's language, for what is the same on every device
        std::string server = {};    // the game server's host; empty: the stored one; without that the game is offline
        bool isPlayersOwn = false;  // neither a test nor ./play: it asks the players' server if no other is named
        std::filesystem::path trusted = {};      // the file with that server's certificate
        std::optional<std::string> libver = {};  // the version of the tables to change to; empty: the usual ones
        services::TestAnswers testAnswers = {};  // how the stand-ins for store, adverts and social network answer
        bool printsPlugins = false;              // whether each call to a native module is printed
        std::shared_ptr<services::Outside> outside = {};  // what outlives this game; null: this game has its own
        bool isReload = false;                            // whether this run of the program has had a game before
    };
    explicit GameHost(const Setup& setup);
    ~GameHost();

    // The canvas is there long before all else, and with it, until that comes, what the first picture is made of.
    [[nodiscard]] Subscription OnCanvas(std::function<void(assets::IAssetFactory& firstPicture)> handler);
    const std::shared_ptr<core::Process>& Starting() const;  // the start's process, whose progress a bar may show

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

std::filesystem::path ShippedContent();  // the folder of content beside the program
std::filesystem::path UserPlace();

}  // namespace game::host
