/*
 * Keeps the mail button on the map while there are mails of lives or fake mails, and opens the
 * post window on a tap.
 */
#include "ui/hud/map/PostPanel.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/SocialTexts.h"
#include "game/meta/mail/MailController.h"
#include "ui/windows/social/PostWindow.h"

namespace ui {

using game::meta::MailController;

COMPONENT(PostPanel, SidePanel, _postBtn, _hint)

void PostPanel::Load() {
    _hint->SetText(game::library::Texts<game::library::SocialPanelTexts>()->post.hint);
    const auto follow = [this] {
        SetWanted(MailController::Instance()->HasLivesMails() || MailController::Instance()->HasFakeMails());
    };
    _mails = MailController::Instance()->OnMailsChanged.Add(follow);
    // The subscription tells only of later changes, so the present state is taken up here.
    follow();
}

void PostPanel::AttachListeners() {
    listeners += _postBtn->OnClick.Add([](auto&) { OpenPostWindow(); });
}

}  // namespace ui
