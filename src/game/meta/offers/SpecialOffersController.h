#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// Offers that come and go.
class SpecialOffersController final : public player::PlayerSubcontroller {
public:
    static SpecialOffersController* Instance() { return InstanceOf<SpecialOffersController>::Current(); }

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    InstanceOf<SpecialOffersController> _instance{this};
};

}  // namespace game::meta
