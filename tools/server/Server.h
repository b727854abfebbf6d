#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/Course.h"

namespace devserver {

struct Fault;
struct World;

// The game server for developers: all of its methods over TLS, for this machine only, on one small world of players and
// clans; and the packed content as plain files. It answers in threads of its own until it is destroyed.
class Server {
public:
    struct Setup {
        std::filesystem::path content;   // the folder of packed content
        std::filesystem::path accounts;  // the folder in which players are kept; those that are there go on
        int port = 0;                    // the port; 0: any that is free
        engine::Course course;           // the course of the server's clock; games need the same
        bool isEverybodyAdmin = false;
        bool isSociable = false;  // whether a new player finds three friends and two letters
    };
    using Log = std::function<void(const std::string&)>;  // a line for each request; called by any thread

    explicit Server(const Setup& setup, Log log = {});
    ~Server();  // ends the server; waits for games that are still connected

    const std::string& Host() const;            // the server's address, with its port
    const std::string& SupportSite() const;     // the address of the support page, see SupportPage
    std::filesystem::path Certificate() const;  // the file of the certificate that games have to trust

    void Plan(const Fault& fault);
    void ForgetFaults();
    void Change(const std::function<void(World&)>& change);  // changes the world, or only looks at it; changes are kept

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

}  // namespace devserver
