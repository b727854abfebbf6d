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
        std::filesystem::path content;   // as it was packed
        std::filesystem::path accounts;  // a folder; what is there goes on
        int port = 0;                    // 0: any that is free
        engine::Course course;           // of its clock; games need the same
        bool isEverybodyAdmin = false;
        bool isSociable = false;  // who is new finds three friends and two letters
    };
    using Log = std::function<void(const std::string&)>;  // a line for each request; called by any thread

    explicit Server(const Setup& setup, Log log = {});
    ~Server();  // waits for games that are still connected

    const std::string& Host() const;            // with its port
    const std::string& SupportSite() const;     // see SupportPage
    std::filesystem::path Certificate() const;  // which games have to trust

    void Plan(const Fault& fault);
    void ForgetFaults();
    void Change(const std::function<void(World&)>& change);  // or only look at it; what is changed is kept

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

}  // namespace devserver
