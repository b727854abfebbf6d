/*
 * Lists gifts of lives and suggestions in one scroll, and keeps it in step with MailController.
 * The mails stay in the controller: a change there leads to ShowMails, which gives the scroll the
 * new count, and the scroll has Fill load its rows. The id of a tapped suggestion is kept in the
 * window until a social request succeeds, when that friend's letter is removed.
 */
#include "ui/windows/social/PostWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/SocialTexts.h"
#include "game/meta/mail/MailController.h"
#include "game/meta/social/PlayerSocial.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/windows/social/PostItems.h"

namespace ui {

using game::meta::MailController;

COMPONENT(PostWindow, Window, _title, _takeAllBtn, _scroll)

void PostWindow::Load(const IWindowArgs&) {
    _title->SetText(Texts<game::library::SocialTexts>().post.title);
    _takeAllBtn->SetText(Texts<game::library::SocialTexts>().post.takeAll);
}

void PostWindow::AttachListeners() {
    listeners += _takeAllBtn->OnClick.Add([](auto&) { MailController::Instance()->GetAllLives([] {}); });
    listeners += _scroll->OnFill.Add([this](int index, engine::Object& row) { Fill(static_cast<size_t>(index), row); });
    listeners += game::meta::PlayerSocial::Instance()->Actions().OnRequestSuccess.Add(
        [this] { MailController::Instance()->TryRemoveFakeMail(_trySendFakeMailUserUid); });
    // In the next frame: the button of a row is about to go.
    listeners += MailController::Instance()->OnMailsChanged.Add(
        [this] { core::Juggler::Invoke(this, 0, [this] { ShowMails(); }); });
    // The first filling. OnMailsChanged tells of later changes, and can't be relied on for the
    // mails that are there already.
    core::Juggler::Invoke(this, 0, [this] { ShowMails(); });
}

// Gifts come first.
void PostWindow::Fill(size_t index, engine::Object& row) {
    const auto& mails = *MailController::Instance();
    // With 2 gifts and 3 suggestions, row 1 is gift 1, row 3 is suggestion 1 (3 - 2), and row 5 is
    // left as it is.
    const size_t lives = mails.UserLiveMails().size();
    if (index >= lives + mails.FakeMails().size()) return;  // taken, and the list still glides
    PostItem& item = *row.Get<PostItem>();
    if (index < lives) return item.LoadLives(mails.UserLiveMails()[index]);
    item.LoadFakeMail(mails.FakeMails()[index - lives],
                      [this](const std::string& uid) { _trySendFakeMailUserUid = uid; });
}

void PostWindow::ShowMails() {
    const auto& mails = *MailController::Instance();
    const auto count = static_cast<int>(mails.UserLiveMails().size() + mails.FakeMails().size());
    _scroll->InitData(count);
    // Taking the last mail closes the window, unless it isn't shown at that moment.
    if (count == 0 && IsShown()) Close();
}

void OpenPostWindow(bool useQueue, engine::Object* opener) {
    IWindowArgs args;
    args.CloseCallback = [] { services::GameAnalyticsController::LogEvent(services::CloseWindowMetaData("mail")); };
    services::GameAnalyticsController::LogEvent(services::OpenWindowMetaData("mail"));
    // What changes after the window has opened reaches it through OnMailsChanged.
    MailController::Instance()->CheckMails();
    MailController::Instance()->SetHasNewMail(false);
    GameWindowManager::OpenWindow<PostWindow>("PostWindow", args, useQueue, opener);
}

}  // namespace ui
