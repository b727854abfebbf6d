#pragma once
#include <filesystem>

#include "base/Json.h"

namespace devserver {

// What the methods have to know of the game's tables.
struct Rules {
    struct HelpRequest {
        int id = 0;
        int mailId = 0;  // the kind of gift that helps
        int maxCount = 0, lifetime = 0;
        FIELDS(id, mailId, maxCount, lifetime)
    };
    struct Clan {
        int maxMembersCount = 0, enterCountDown = 0, messageCharacterLimit = 0;
        FIELDS(maxMembersCount, enterCountDown, messageCharacterLimit)
    };
    struct Client {
        Clan clan;
        int clanDescriptionLimit = 0;
        FIELDS(clan, clanDescriptionLimit)
    };
    struct Icon {
        int id = 0;
        FIELDS(id)
    };
    struct Control {
        Client client;
        FIELDS(client)
    };
    std::vector<HelpRequest> clanHelpRequest;
    std::vector<Icon> clanIcon;
    Control control;
    FIELDS(clanHelpRequest, clanIcon, control)
};

// The packed content, as plain files under the names that the tables use. All is read anew each time, so what has been
// packed is there for the next start of a game.
class Content {
public:
    explicit Content(std::filesystem::path folder) : _folder(std::move(folder)) {}

    std::string Read(const std::string& name) const;         // the file's content; throws if there is no such file
    std::string LibraryOf(const std::string& locale) const;  // the name of that language's tables
    Rules ReadRules() const;

private:
    std::filesystem::path _folder;
};

}  // namespace devserver
