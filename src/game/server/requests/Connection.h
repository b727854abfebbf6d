#pragma once
#include "game/server/RequestController.h"
#include "game/shared/InitControlData.h"
#include "game/shared/Targeting.h"

namespace game::server {

// A version of the tables, and where its document lies among the plain files.
struct LibraryData {
    std::string version, overrideVersion, url;
    FIELDS(version, overrideVersion, url)
};

// The greeting: where this player is looked after from now on, and which tables there are.
struct InitConnectionResponse {
    struct AuthvarsData {
        std::string platformId, locale;
        FIELDS(platformId, locale)
    };
    struct GameData {
        std::string apiUrl, staticUrl, pid;
        uint32_t userId = 0;
        AuthvarsData authvars;
        FIELDS(apiUrl, staticUrl, pid, userId, authvars)
    };
    struct AbTestingItemData {
        int id = 0;
        std::vector<LibraryData> library;
        // Which players may enter the test, and which have to leave it.
        std::vector<shared::ResponseTargeting> targeting, exitTargeting;
        bool available = false;
        FIELDS(id, library, targeting, exitTargeting, available)
    };

    GameData game;
    // None isn't the same as an empty list, nor is one that lacks a test: its players would have to leave it.
    Spare<std::optional<std::vector<AbTestingItemData>>> abTesting;
    shared::InitControlData initControl;
    // The versions that were asked for: the usual one, the player's, the next one.
    std::vector<Spare<LibraryData>> libraryList;
    FIELDS(game, abTesting, initControl, libraryList)
};

struct InitConnectionRequest {
    static constexpr const char* method = "initV2";
    // Registers a player whom the server doesn't know yet.
    static Sent<InitConnectionResponse> Send(const std::string& initLibver, const std::vector<std::string>& needLibvers,
                                             int sessionId);
};

// What the server makes of a signed call with fixed arguments.
struct TestSigResponse {
    std::string value, digitSig;
    FIELDS(value, digitSig)
};
struct TestSigRequest {
    static Sent<TestSigResponse> Send();
};

// Asks for nothing but the server's time.
struct PingRequest {
    static constexpr const char* method = "ping";
    static Sent<Response> Send();
};

// A report of an error.
struct LogRequest {
    static Sent<Response> Send(const std::string& index, const std::string& type, const std::string& doc);
};

// What players do, in batches.
struct StatRequest {
    static Sent<Response> Send(const std::string& logData, bool isSafe, int sessionId);
};

// Which test the player takes part in from now on.
struct AbStartV2Response {
    int abId = 0;         // the test's id; 0: the player is in none
    std::string abTrack;  // the group of the test that the player is in
    LibraryData library;
    FIELDS(abId, abTrack, library)
};
struct AbStartRequest {
    static Sent<AbStartV2Response> Send(const std::vector<int>& ab, const std::string& mainLibrary, int sessionId);
};

}  // namespace game::server
