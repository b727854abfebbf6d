#pragma once
#include <string>

#include "base/Event.h"

namespace core {

enum class ENetworkType { UNKNOWN = 0, GPRS = 1, EDGE = 2, UMTS = 3, HSDPA = 8, HSUPA = 9, HSPA = 10 };

class IHardwareInfo {
public:
    virtual ~IHardwareInfo() = default;
    virtual ENetworkType NetworkType() const = 0;   // the kind of the phone's own network, such as 4G
    virtual std::string UsedRamMemory() const = 0;  // in megabytes
};

class Hardware {
public:
    static void Initialize();  // called by each game that begins: from then on it listens to that game's network
    static void Dispose();
    static const IHardwareInfo& Info();

    static inline Event<bool> OnChanged_Connectivity;  // says whether there is a network now
};

}  // namespace core
