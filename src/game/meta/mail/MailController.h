#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// Letters to the player.
class MailController final : public player::PlayerSubcontroller {
public:
    static MailController* Instance() { return InstanceOf<MailController>::Current(); }

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    InstanceOf<MailController> _instance{this};
};

}  // namespace game::meta
