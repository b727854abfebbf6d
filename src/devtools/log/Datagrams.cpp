/*
 * Looks up hosts on threads of their own and sends texts through one connected UDP socket. Connect
 * and FindOwnAddress both go through Begin, which keeps a search beside its callback. Poll later
 * picks up what is finished, and only there are callbacks run and _socket replaced. The object and
 * a thread share nothing but the Search, whose isDone tells when its other fields may be read.
 */
#include "devtools/log/Datagrams.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstring>
#include <thread>

#include "engine/device/Machine.h"

namespace devtools {

// A thread's; it may outlive whoever has asked.
struct Datagrams::Search {
    std::string host, port;
    std::string error;
    int socket = -1;      // to the first address that could be connected
    std::string address;  // the first one, if it is of IPv4
    std::atomic<bool> isDone = false;

    // Closes a socket that nobody took over, as when the Datagrams ended before its search did.
    // Poll leaves -1 behind when it takes one.
    ~Search() {
        if (socket >= 0) close(socket);
    }
    void Run();
    void Connect(const addrinfo& to);
};

void Datagrams::Search::Run() {
    // Without a port only an address is wanted, so IPv4 alone is looked up and no socket is made.
    // With a port, both IPv4 and IPv6 are tried.
    const addrinfo wanted{.ai_family = port.empty() ? AF_INET : AF_UNSPEC, .ai_socktype = SOCK_DGRAM};
    addrinfo* found = nullptr;
    if (const int code = getaddrinfo(host.c_str(), port.empty() ? nullptr : port.c_str(), &wanted, &found); code != 0)
        error = gai_strerror(code);
    for (const addrinfo* each = found; each && socket < 0; each = each->ai_next) {
        if (address.empty() && each->ai_family == AF_INET) {
            char text[INET_ADDRSTRLEN] = "";
            inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(each->ai_addr)->sin_addr, text, sizeof(text));
            address = text;
        }
        if (!port.empty()) Connect(*each);
    }
    if (found) freeaddrinfo(found);
    // Has to come last: from here on Poll may read the results and take the socket.
    isDone = true;
}

void Datagrams::Search::Connect(const addrinfo& to) {
    socket = ::socket(to.ai_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_BROADCAST, &yes, sizeof(yes));
    // For UDP this only fixes where datagrams go, so success does not mean that anybody listens
    // there. It also wipes the error that an earlier address left.
    if (connect(socket, to.ai_addr, to.ai_addrlen) == 0) return error.clear();
    error = std::strerror(errno);
    if (socket >= 0) close(std::exchange(socket, -1));
}

Datagrams::Datagrams() = default;

Datagrams::~Datagrams() {
    if (_socket >= 0) close(_socket);
}

void Datagrams::Begin(const std::string& host, int port, std::function<void(const Search&)> onDone) {
    auto search = std::make_shared<Search>();
    search->host = host;
    if (port > 0) search->port = std::to_string(port);
    _searches.emplace_back(search, std::move(onDone));
    // The thread holds the search and not this object, which may be gone before the lookup
    // returns.
    std::thread([search] { search->Run(); }).detach();
}

void Datagrams::Poll() {
    for (size_t i = 0; i < _searches.size();) {
        if (!_searches[i].first->isDone) {
            ++i;
            continue;
        }
        // Taken out of the list before the callback runs, since that may begin another search or
        // destroy this object.
        const auto [search, onDone] = std::move(_searches[i]);
        _searches.erase(_searches.begin() + static_cast<std::ptrdiff_t>(i));
        // A search that failed, or one for an address only, has no socket, and the present one
        // stays in use.
        if (search->socket >= 0) {
            if (_socket >= 0) close(_socket);
            _socket = std::exchange(search->socket, -1);
        }
        onDone(*search);
        return;  // who was told may have ended this; the others are next in the frames to come
    }
}

void Datagrams::Connect(const std::string& host, int port, std::function<void(const std::string&)> onDone) {
    Begin(host, port, [onDone = std::move(onDone)](const Search& search) { onDone(search.error); });
}

void Datagrams::FindOwnAddress(std::function<void(const std::string&)> onDone) {
    Begin(engine::machine::Name(), 0, [onDone = std::move(onDone)](const Search& search) { onDone(search.address); });
}

void Datagrams::Send(std::string_view text) const {
    // Without a connection the text is dropped. A full buffer drops it too, instead of making the
    // caller wait, and the result is ignored.
    if (_socket >= 0) static_cast<void>(send(_socket, text.data(), text.size(), MSG_DONTWAIT | MSG_NOSIGNAL));
}

}  // namespace devtools
