#pragma once
#include "base/InstanceOf.h"
#include "game/shared/Targeting.h"

namespace game::shared {

// What the rooms below the player ask about it. The player's root implements it.
class PlayerFacts {
public:
    static PlayerFacts* Instance() { return InstanceOf<PlayerFacts>::Current(); }
    virtual ~PlayerFacts() = default;

    virtual bool CheckTargeting(const std::vector<ResponseTargeting>& targeting) const = 0;
    virtual int CurrentLevelOrder() const = 0;     // the player's next level, never beyond the last one that is offered
    virtual int RawCurrentLevelOrder() const = 0;  // the next level even if it isn't offered yet

private:
    InstanceOf<PlayerFacts> _instance{this};
};

// What this device keeps of the player whatever the server says. Changes are stored at once.
class DeviceSettings {
public:
    static DeviceSettings* Instance() { return InstanceOf<DeviceSettings>::Current(); }
    virtual ~DeviceSettings() = default;
    virtual std::string Locale() const = 0;
    virtual void SetLocale(const std::string& locale) = 0;
    virtual int LibVersionCode() const = 0;  // the version of the game that last unpacked the tables that came with it
    virtual void SetLibVersionCode(int versionCode) = 0;

private:
    InstanceOf<DeviceSettings> _instance{this};
};

}  // namespace game::shared
