#pragma once
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "game/server/requests/Friends.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Finds a player by the number, and makes a friend of them.
class FriendInviteWindow final : public Window {
public:
    using Player = game::server::GetUserTopResponse::FriendData;
    using Search = Event<const Player*>;  // who was found: without an id nobody, null before and after a search

    struct FriendInviteWindowArgs final : IWindowArgs {
        std::shared_ptr<Search> search = std::make_shared<Search>();  // upright and lying show the same
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void Update() override;
    void OnFindClick();
    void ShowAnswer(const Player* player);
    void ShowFound(const Player& player);
    void OnInviteClick();

    engine::Ref<engine::Label> _title, _frienID, _findFriendPlaceholder, _userID, _playerName, _clanName, _playerLevel,
        _foundEror, _hasFriend;
    engine::Ref<engine::InputField> _inputField;
    engine::Ref<SimpleTextButton> _findBtn, _sendInviteBtn;
    engine::Ref<engine::Object> _searchResult, _searchFail;
    engine::Ref<engine::Object> _invitation;  // what is there before anybody was looked for
    std::shared_ptr<Search> _search;
    Subscription _answers;
    int _searchUid = 0;  // the number of the player who was found
};

void OpenFriendInviteWindow(bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui
