#pragma once
#include <string>

namespace services {

// Who is to get an event. These are masks: an event on one that covers others reaches those, too.
enum class EBroadcastChannel {
    Default = 1,  // everybody
    Facebook = 2,
    AppsFlyer = 4,
    Orvex = 8,
    Dizoravad = 22,
    Amplitude = 50,
    Yandex = 100,
    Firebase = 296,
};

class EventData {
public:
    EventData(const char* name, EBroadcastChannel broadcastChannel)
        : _name(name), _broadcastChannel(broadcastChannel) {}
    virtual ~EventData() = default;

    const std::string& Name() const { return _name; }
    EBroadcastChannel BroadcastChannel() const { return _broadcastChannel; }

private:
    std::string _name;
    EBroadcastChannel _broadcastChannel;
};

}  // namespace services
