#pragma once
#include <string>

#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/SocialData.h"

namespace game::meta {

// How the player calls himself.
class MyDataController final : public player::PlayerSubcontroller {
public:
    static constexpr size_t LONGEST_NAME = 16;  // in characters

    static MyDataController* Instance() { return InstanceOf<MyDataController>::Current(); }

    const std::string& Nickname() const { return _data->me.nickname; }
    void SetNickname(const std::string& name) { Set(_data->me.nickname, name); }
    bool NickNameIsSet() const { return _data->me.nickNameIsSet; }  // whether the player has chosen the name himself
    void SetNickNameIsSet(bool set) { Set(_data->me.nickNameIsSet, set); }
    bool SetNickNameWindowIsShowedOneTime() const { return _data->me.setNickNameWindowIsShowedOneTime; }
    void SetSetNickNameWindowIsShowedOneTime(bool shown) { Set(_data->me.setNickNameWindowIsShowedOneTime, shown); }

    std::string ShownName() const;  // the name, or one made of the player's number
    // Stores a name made of the player's number, once there is one, so that others see it, too.
    void TryStoreDefaultName();
    void SetTypedName(const std::string& typed);

    void ChangeData(const player::MeData& newData);

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override { _data = nullptr; }
    void Init() override;
    void Dispose() override { Clear(); }

private:
    template <class T>
    void Set(T& field, const T& value) {
        field = value;
        DispatchInternalDataChanged();
    }

    InstanceOf<MyDataController> _instance{this};
    player::MeData* _data = nullptr;
};

}  // namespace game::meta
