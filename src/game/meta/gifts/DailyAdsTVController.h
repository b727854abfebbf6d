#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// The day's adverts with a gift each.
class DailyAdsTVController final : public player::PlayerSubcontroller {
public:
    static DailyAdsTVController* Instance() { return InstanceOf<DailyAdsTVController>::Current(); }

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    InstanceOf<DailyAdsTVController> _instance{this};
};

}  // namespace game::meta
