#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// What goes on for some days only.
class EventsController final : public player::PlayerSubcontroller {
public:
    static EventsController* Instance() { return InstanceOf<EventsController>::Current(); }

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    InstanceOf<EventsController> _instance{this};
};

}  // namespace game::meta
