#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/SocialData.h"

namespace game::meta {

// The pictures that the player owns, and the one that others see. That of the social network stands beside them.
class AvatarsController final : public player::PlayerSubcontroller {
public:
    enum class SocialAvatar { None = 0, Facebook = 8 };  // the latter is also its row in the table

    static AvatarsController* Instance() { return InstanceOf<AvatarsController>::Current(); }

    bool IsAvatarOwned(int id) const;
    bool IsAvatarChosen(int id) const;
    int GetActiveAvatarId() const;  // the chosen picture; 0: none
    SocialAvatar GetSocialAvatarId() const { return static_cast<SocialAvatar>(_data->socialAvatar); }

    void ChangeAvatarsData(int id);  // chooses a picture, which is owned from then on
    void ChangeAvatarsData(SocialAvatar id);
    void AddAvatarsData(int id, bool setToDefault);

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    void FixAvatarsData();

    InstanceOf<AvatarsController> _instance{this};
    player::AvatarsData* _data = nullptr;
};

}  // namespace game::meta
