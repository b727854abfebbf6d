/*
 * Fills the rows of the mail window. PostItem holds two kinds of row and shows one at a time: a
 * gift of lives, whose button asks MailController for them, or a suggestion about a friend, whose
 * button passes the friend's id to the caller and then writes a log line. Loading a row that has a
 * button replaces its click as well as its texts, so one row can serve one mail after another.
 */
#include "ui/windows/social/PostItems.h"

#include "base/Log.h"
#include "base/Text.h"
#include "base/TypedText.h"
#include "engine/scene/Fields.h"
#include "game/library/social/FakeMailLibrary.h"
#include "game/library/texts/SocialTexts.h"
#include "game/shared/NameOf.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/people/TypedLabel.h"

namespace ui {

using game::meta::EPlatformActionType, game::meta::MailController;

COMPONENT(PostLivesItem, Component, _getButton, _senderName, _presentLabel)
COMPONENT(PostTurnsItem, Component, _senderName, _presentLabel)
COMPONENT(PlatformPostItem, Component, _getButton, _senderName, _presentLabel, _dropItem, _avatar)
COMPONENT(PostItem, Component, _livesPostItem, _platformPostItem)

static constexpr size_t LongestSender = 30;

// ---- Gifts

static auto GiftTexts() { return game::library::Texts<game::library::SocialPanelTexts>(); }

// Shared by both sorts of gift. If the sender is given as a number, NameOf gets it along with the
// name; otherwise the name stands alone, with LongestSender as its limit.
static void ShowSender(engine::Label& sender, engine::Label& gift, const game::shared::UserMail& mail) {
    gift.SetText(GiftTexts()->post.giftDescription);
    const auto uid = text::ToNumber<int>(mail.from);
    ShowName(sender, uid ? game::shared::NameOf(mail.senderFullName, *uid)
                         : text::OfPlayer(mail.senderFullName, LongestSender));
}

void PostLivesItem::Load(const game::shared::UserMail& mail) {
    _getButton->SetText(GiftTexts()->post.livesItemTakeButton);
    ShowSender(*_senderName, *_presentLabel, mail);
    // Assigning to _click drops the subscription for the mail shown before, so a reused row takes
    // just the gift it shows. The id is copied, because the mail may have gone by the time of the
    // tap.
    _click = _getButton->OnClick.Add([id = mail.mailId](auto&) {
        services::GameAnalyticsController::LogEvent(services::PostItemClickMetaData());
        MailController::Instance()->GetLives(id, [] {});
    });
}

void PostTurnsItem::Load(const game::shared::UserMail& mail) { ShowSender(*_senderName, *_presentLabel, mail); }

// ---- Suggestions

// Without the friend's id: whoever knows it can log in with it.
void NotePlatformAction(EPlatformActionType type) {
    // Anything other than a request is logged as an invitation.
    if (type == EPlatformActionType::request)
        logs::Info("OnClick_ActionBtn FriendItem Api.ShowNotification message=msg2");
    else
        logs::Info("OnClick_ActionBtn FriendItem Api.ShowInvite message=msg1");
}

void PlatformPostItem::Load(const FakeMail& mail, std::function<void(const std::string&)> onMailRequestClick) {
    const auto& friend_ = mail.friend_;
    // There may be no letter for this action; the row is then shown with blank texts.
    const auto letter = game::library::FakeMailLibrary::Instance()->GetItem(mail.actionLibItem->id);
    _avatar->Load(friend_);
    ShowName(*_senderName, text::OfPlayer(friend_.FirstName + " " + friend_.LastName, LongestSender));
    _presentLabel->SetText(letter ? letter->textBody : "");
    _getButton->SetText(letter ? letter->textButton : "");
    const auto drops = game::meta::SocialActionsController::DropListOf(mail.actionType);
    // An action that brings nothing shows no reward.
    _dropItem->object.SetActive(!drops.drop.empty());
    _dropItem->LoadOneDrop(game::player::Drops(drops.drop));
    _click = _getButton->OnClick.Add(
        [type = mail.actionType, uid = friend_.Uid, onMailRequestClick = std::move(onMailRequestClick)](auto&) {
            // Comes before the log line: PostWindow stores this id, and needs it to know whose
            // letter to remove once a request has succeeded.
            onMailRequestClick(uid);
            NotePlatformAction(type);
        });
}

// ---- Both

void PostItem::Show(bool isLives) {
    // Both halves are set each time, or the one from the previous mail would stay visible in a
    // reused row.
    _livesPostItem->object.SetActive(isLives);
    _platformPostItem->object.SetActive(!isLives);
}

void PostItem::LoadLives(const game::shared::UserMail& mail) {
    Show(true);
    _livesPostItem->Load(mail);
}

void PostItem::LoadFakeMail(const PlatformPostItem::FakeMail& mail,
                            std::function<void(const std::string&)> onMailRequestClick) {
    Show(false);
    _platformPostItem->Load(mail, std::move(onMailRequestClick));
}

}  // namespace ui
