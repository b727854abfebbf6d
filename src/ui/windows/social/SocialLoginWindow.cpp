/*
 * Asks whether to sign in before playing, and reports the choice when the window closes. Window
 * and opener share one Answer: a button sets its flag and closes the window, and the close
 * callback reads both flags. A tap on a link in the privacy text opens a web view, and the window
 * stays.
 */
#include "ui/windows/social/SocialLoginWindow.h"

#include "base/Log.h"
#include "engine/device/Outside.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/SocialTexts.h"

namespace ui {

COMPONENT(SocialLoginWindow, Window, _title, _description, _footnote, _privatePolicy, _withLoginBtn, _playBtn)

void SocialLoginWindow::Load(const IWindowArgs& args) {
    _answer = dynamic_cast<const SocialLoginWindowArgs&>(args).answer;
    const auto locale = game::library::Texts<game::library::SocialTexts>();
    const auto& texts = locale->socialLogin;
    _title->SetText(texts.title);
    _description->SetText(texts.description);
    _footnote->SetText(texts.footnote);
    _privatePolicy->SetText(texts.privatePolicy);
    _withLoginBtn->SetText(texts.withLoginBtn);
    _playBtn->SetText(texts.playBtn);
}

void SocialLoginWindow::AttachListeners() {
    listeners += _withLoginBtn->OnClick.Add([this](auto&) {
        _answer->withLogin = true;
        Close();
    });
    listeners += _playBtn->OnClick.Add([this](auto&) {
        _answer->play = true;
        Close();
    });
}

void SocialLoginWindow::OnPointerClick(const engine::PointerEvent& event) {
    const std::string link(_privatePolicy->LinkAt(event.position));
    // Clicks beside a link arrive here too, and do nothing.
    if (link.empty()) return;
    logs::Info("Open link {}", link);
    engine::Outside::Instance()->webView->Open(link);
}

void OpenSocialLoginWindow(std::function<void(bool, bool)> onAnswer, bool useQueue, engine::Object* opener) {
    SocialLoginWindow::SocialLoginWindowArgs args;
    // The callback holds the answer itself, so it can read it when the window has gone. Closing by
    // neither button gives false and false.
    args.CloseCallback = [answer = args.answer, onAnswer = std::move(onAnswer)] {
        onAnswer(answer->withLogin, answer->play);
    };
    GameWindowManager::OpenWindow<SocialLoginWindow>("SocialLoginWindow", args, useQueue, opener);
}

}  // namespace ui
