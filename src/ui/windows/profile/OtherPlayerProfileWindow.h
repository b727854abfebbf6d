#pragma once
#include "game/library/map/StatueLibrary.h"
#include "game/server/requests/Friends.h"
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/people/Portrait.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/InfiniteScroll.h"
#include "ui/windows/profile/ClanCard.h"

namespace ui {

// What another player shows of himself.
class OtherPlayerProfileWindow final : public Window {
public:
    struct OtherPlayerProfileWindowArgs final : IWindowArgs {
        game::server::UserGetProfileResponse Info;
        int Uid = 0;
    };
    void Load(const IWindowArgs& args) override;
    // Shows the player's own picture of the social network, if this is the one who has signed in.
    void ShowOwnPicture();
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void OpenClan();

    engine::Ref<engine::Label> _title, _playerName, _level, _levelCount, _stars, _starsCount;
    engine::Ref<SimpleTextButton> _statuesBtn;
    engine::Ref<IconButton> _clanBlockBtn;
    engine::Ref<Portrait> _portrait;
    engine::Ref<ClanCard> _clan;
    game::server::UserGetProfileResponse _info;
    int _uid = 0;
    Subscription _picture;  // a picture that is on its way
};

// One of another player's statues.
class OtherPlayerStatueItem final : public engine::Component {
public:
    void Load(const game::library::StatueLibItem& statue);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _statueLabel, _zoneLabel;
    engine::Ref<engine::Picture> _statueIco;
};

class OtherPlayerStatuesWindow final : public Window {
public:
    struct OtherPlayerStatuesWindowArgs final : IWindowArgs {
        std::vector<int> UnlockStatuesId;
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void BeginShow() override;

    engine::Ref<engine::Label> _title;
    engine::Ref<InfiniteScroll> _scroll;
    engine::Ref<engine::Object> _cat;  // what is there instead of statues
    game::library::StatueLibrary::Items _statues;
};

// `uid` is the player's number.
OtherPlayerProfileWindow& OpenOtherPlayerProfileWindow(const game::server::UserGetProfileResponse& profile, int uid,
                                                       bool useQueue = true, engine::Object* opener = nullptr);
OtherPlayerStatuesWindow& OpenOtherPlayerStatuesWindow(const std::vector<int>& statues, bool useQueue = true,
                                                       engine::Object* opener = nullptr);

// Asks the server for the profile first. Without an answer nothing opens.
void TryOpenOtherPlayerProfileWindow(int uid);

}  // namespace ui
