#pragma once
#include "engine/canvas/Label.h"
#include "game/meta/mail/MailController.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/people/UserAvatar.h"
#include "ui/components/rewards/DropGroup.h"

namespace ui {

// A life that somebody has sent.
class PostLivesItem final : public engine::Component {
public:
    void Load(const game::shared::UserMail& mail);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<SimpleTextButton> _getButton;
    engine::Ref<engine::Label> _senderName, _presentLabel;
    Subscription _click;
};

// Turns that somebody has sent. No list shows them.
class PostTurnsItem final : public engine::Component {
public:
    void Load(const game::shared::UserMail& mail);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _senderName, _presentLabel;
};

// A letter that nobody has written: it suggests what to do with a friend, and what that brings.
class PlatformPostItem final : public engine::Component {
public:
    using FakeMail = game::meta::MailController::PlatformFakeMail;
    void Load(const FakeMail& mail, std::function<void(const std::string& uid)> onMailRequestClick);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<SimpleTextButton> _getButton;
    engine::Ref<engine::Label> _senderName, _presentLabel;
    engine::Ref<DropGroup> _dropItem;
    engine::Ref<UserAvatar> _avatar;
    Subscription _click;
};

// A row of the mail, for either kind.
class PostItem final : public engine::Component {
public:
    void LoadLives(const game::shared::UserMail& mail);
    void LoadFakeMail(const PlatformPostItem::FakeMail& mail,
                      std::function<void(const std::string&)> onMailRequestClick);
    void Fields(engine::FieldList& list) override;

private:
    void Show(bool isLives);

    engine::Ref<PostLivesItem> _livesPostItem;
    engine::Ref<PlatformPostItem> _platformPostItem;
};

// What stands for a friend in the social network: the network itself can't be told yet.
void NotePlatformAction(game::meta::EPlatformActionType type);

}  // namespace ui
