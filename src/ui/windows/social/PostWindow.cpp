#include "ui/windows/social/PostWindow.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/texts/SocialTexts.h"

#include "base/TypedText.h"
#include "engine/scene/Fields.h"
#include "game/meta/mail/MailController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/TypedLabel.h"

namespace ui {

using game::meta::MailController;

COMPONENT(PostLivesItem, Component, _getButton, _senderName, _presentLabel)
COMPONENT(PostWindow, Window, _title, _closeBtn, _takeAllBtn, _scroll)

void PostLivesItem::Load(const game::shared::UserMail& mail) {
    constexpr size_t LongestName = 30;
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    _getButton->SetText(locale->panels.post.livesItemTakeButton);
    _presentLabel->SetText(locale->panels.post.giftDescription);
    ShowName(*_senderName, text::OfPlayer(mail.senderFullName, LongestName));
    _click = _getButton->OnClick.Add([id = mail.mailId](auto&) {
        services::GameAnalyticsController::LogEvent(services::PostItemClickMetaData());
        MailController::Instance()->GetLives(id, [] {});
    });
}

void PostWindow::Load(const IWindowArgs&) {
    _title->SetText(Texts<game::library::SocialTexts>().post.title);
    _takeAllBtn->SetText(Texts<game::library::SocialTexts>().post.takeAll);
}

void PostWindow::AttachListeners() {
    listeners += _closeBtn->OnClick.Add([this](auto&) { Close(); });
    listeners += _takeAllBtn->OnClick.Add([](auto&) { MailController::Instance()->GetAllLives([] {}); });
    listeners += _scroll->OnFill.Add([](int index, engine::Object& row) {
        row.Get<PostLivesItem>()->Load(MailController::Instance()->UserLiveMails()[static_cast<size_t>(index)]);
    });
    // In the next frame: the button of a row is about to go.
    listeners += MailController::Instance()->OnMailsChanged.Add(
        [this] { core::Juggler::Invoke(this, 0, [this] { ShowMails(); }); });
    core::Juggler::Invoke(this, 0, [this] { ShowMails(); });
}

void PostWindow::ShowMails() {
    const auto count = static_cast<int>(MailController::Instance()->UserLiveMails().size());
    _scroll->InitData(count);
    if (count == 0 && IsShown()) Close();
}

void OpenPostWindow(bool useQueue, engine::Object* opener) {
    IWindowArgs args;
    args.CloseCallback = [] { services::GameAnalyticsController::LogEvent(services::CloseWindowMetaData("mail")); };
    services::GameAnalyticsController::LogEvent(services::OpenWindowMetaData("mail"));
    GameWindowManager::OpenWindow<PostWindow>("PostWindow", args, useQueue, opener);
}

}  // namespace ui
