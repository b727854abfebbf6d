#pragma once
#include <string>

namespace game::server {

// Where the server is reached, and as whom.
struct AuthData {
    std::string project, serverKey;  // the key signs requests
    std::string platformId;          // the player's id there; empty until it is registered
    std::string platform;
    std::string apiUrl;  // host, without "https://"
    std::string staticUrl = {};
    std::string pid = {};  // the server's process that looks after this player
    std::string sid = {}, locale = {};
    std::string platformName = {};  // the social network that has given platformId; empty: the server itself has
    std::string mobileId = {};      // the id of the device's own player, whoever has signed in there
    int unanswered = 0;             // how many requests in a row have got no answer
};

}  // namespace game::server
