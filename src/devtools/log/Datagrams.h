#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/device/Later.h"

namespace devtools {

// Sends texts to another machine, each as one datagram, and hears nothing from anywhere. Neither names that have to be
// looked up nor a network that is busy ever holds up the game.
class Datagrams {
public:
    Datagrams();
    ~Datagrams();

    // The answer comes in a later frame: what was wrong, or nothing. Until then, and after a failure, it goes on
    // sending to where it did.
    void Connect(const std::string& host, int port, std::function<void(const std::string& error)> onDone);
    void Send(std::string_view text) const;  // sends the text; it may get lost

    // The first IPv4 address that this machine's name has; empty if there is none.
    void FindOwnAddress(std::function<void(const std::string& address)> onDone);

private:
    struct Search;
    void Begin(const std::string& host, int port, std::function<void(const Search&)> onDone);
    void Poll();

    int _socket = -1;
    std::vector<std::pair<std::shared_ptr<Search>, std::function<void(const Search&)>>> _searches;
    Subscription _polling = engine::OnPollDevices().Add([this] { Poll(); });
};

}  // namespace devtools
