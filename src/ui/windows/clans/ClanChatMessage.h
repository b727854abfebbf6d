#pragma once
#include "engine/canvas/Label.h"
#include "engine/scene/Template.h"
#include "game/server/requests/Clans.h"
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"

namespace ui {

// A row of the clan's chat. It makes only the part that its message needs.
class ClanChatMessage final : public engine::Component {
public:
    void Load(const game::server::IClanMessage& message);
    // Whether the row shows this message, also an earlier state of it.
    bool Shows(const game::server::IClanMessage& message) const;
    void Fields(engine::FieldList& list) override;

private:
    using Part = std::shared_ptr<const engine::Template>;
    const Part& PartFor(const game::server::IClanMessage& message) const;

    Part _usualMessage, _playerMessage, _systemMessage, _helpRequestMessage, _joinClanMesage;
    std::string _id;
    int _type = -1;
    engine::Ref<engine::Object> _part;
};

// What such a part has in common.
class ClanMessageItem : public engine::Component {
public:
    // Shows the message; called again when that has changed.
    virtual void Load(const game::server::IClanMessage& message) = 0;
};

class UsualClanMessageItem final : public ClanMessageItem {
public:
    void Load(const game::server::IClanMessage& message) override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _senderName, _message, _time;
    engine::Ref<BaseButton> _infoBtn;
    bool _isFilled = false;
    Subscription _click;
};

// Somebody has come or gone, or has another rank.
class SystemClanMessageItem final : public ClanMessageItem {
public:
    void Load(const game::server::IClanMessage& message) override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _message;
    engine::Ref<BaseButton> _button;
    Subscription _click;
};

// Somebody wants to join: the head and the deputies answer.
class JoinClanMessageItem final : public ClanMessageItem {
public:
    void Load(const game::server::IClanMessage& message) override;
    void Fields(engine::FieldList& list) override;

private:
    void Accept(int uid);
    void Refuse(int uid);

    engine::Ref<engine::Label> _userName, _messageLabel;
    engine::Ref<IconButton> _acceptBtn, _refuseBtn;
    engine::Ref<BaseButton> _playerInfoBtn;
    Subscriptions _clicks;
};

// A place in the bar that fills up with those who have helped.
class HelpRequestItemMessageProgress final : public engine::Component {
public:
    enum ProgressPosition { LEFT, MIDDLE, RIGHT };
    void Load(ProgressPosition position, bool isComplete);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Picture> _image;
    engine::SpritePtr _leftSprite, _leftCompleteSprite, _rigthSprite, _rigthCompleteSprite, _middleSprite,
        _middlCompleteSprite;
};

// Somebody asks for lives or turns.
class HelpRequestMessageItem final : public ClanMessageItem {
public:
    void Load(const game::server::IClanMessage& message) override;
    void Fields(engine::FieldList& list) override;

private:
    using HelpRequest = game::server::ClanGetCurrentResponse::HelpRequests::HelpRequest;
    void ShowHelpers(const HelpRequest& request, int most);
    void Help(int uid, int kind);

    engine::Ref<engine::Label> _userName, _typeLabel, _getLabel;
    engine::Ref<engine::Picture> _typeImage;
    engine::SpritePtr _livesSprite, _turnsSprite;
    engine::Ref<SimpleTextButton> _sendBtn;
    engine::Ref<engine::Object> _progressPlace;
    std::shared_ptr<const engine::Template> _progressItem;
    engine::Ref<BaseButton> _infoBtn;
    std::vector<int> _helpedUids;
    int _places = -1;
    Subscriptions _clicks;
};

}  // namespace ui
