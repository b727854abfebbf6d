#pragma once
#include <functional>

#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// The place for friends that are kept with the player. There are none: rankings and social network have their own.
class FriendsController final : public player::PlayerSubcontroller {
public:
    void GetFriends(const std::function<void()>&) {}

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}
};

}  // namespace game::meta
