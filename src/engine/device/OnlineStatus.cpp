/*
 * Keeps one answer to whether there is a network, made of the last look at the interfaces, a
 * forced value and the debug switch. Poll looks at most every two seconds but compares the answer
 * each time, so a flipped debug switch is told of as well.
 */
#include "engine/device/OnlineStatus.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

#include <memory>

#include "engine/Clock.h"
#include "engine/Guard.h"

namespace engine {

// An address on an interface that runs and leads out of this machine.
bool OnlineStatus::HasNetwork() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return true;  // can't be told: requests will
    std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> all(first, freeifaddrs);
    for (ifaddrs* each = first; each; each = each->ifa_next) {
        // Loopback sets both bits, so the masked value equals IFF_RUNNING for other interfaces
        // only.
        bool runs = (each->ifa_flags & (IFF_RUNNING | IFF_LOOPBACK)) == IFF_RUNNING;
        int family = each->ifa_addr ? each->ifa_addr->sa_family : AF_UNSPEC;
        if (runs && (family == AF_INET || family == AF_INET6)) return true;
    }
    return false;
}

void OnlineStatus::Poll() {
    constexpr double LookEvery = 2;
    double now = Clock::Instance().RealTime();
    if (now >= _nextLook) {
        _nextLook = now + LookEvery;
        _online = HasNetwork();
    }
    Tell();
}

void OnlineStatus::Force(std::optional<bool> online) {
    _forced = online;
    Tell();
}

void OnlineStatus::Tell() {
    // The told value changes before the event, so a handler that calls Force compares with the new
    // one.
    if (std::exchange(_told, IsOnline()) != IsOnline()) Guarded([this] { OnChanged(IsOnline()); });
}

}  // namespace engine
