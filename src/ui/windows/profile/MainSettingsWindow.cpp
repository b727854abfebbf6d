/*
 * Runs the settings window: sound, music, clan chat, sign-in, language and support. Load writes
 * the texts that stay the same, while ShowSwitches draws all that can change, reading it anew from
 * the settings, the clan controller and the sign-in state. The window keeps no copy of these, so a
 * listener changes the source first and then calls ShowSwitches.
 */
#include "ui/windows/profile/MainSettingsWindow.h"

#include "core/device/OperatingSystem.h"
#include "game/library/texts/ProfileTexts.h"
#include "game/meta/clans/ClanController.h"
#include "game/player/Player.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/windows/profile/LanguageSettingsWindow.h"
#include "ui/windows/profile/OpenSupportPage.h"
#include "ui/windows/social/SignIn.h"

namespace ui {

using game::meta::ClanController;
using game::player::Player;

COMPONENT(MainSettingsWindow, Window, _title, _uid, _version, _library, _signInFBButton, _signOutFBButton,
          _languageButton, _helpButton, _chatButton, _soundSettingsBtn, _musicSettingsBtn, _soundBtnDesign,
          _musicDesignBtn)

static void LogTab(const char* tab) {
    services::GameAnalyticsController::LogEvent(services::SettingsMetaData({.status = "tab", .tab = tab}));
}
static game::player::SettingsController& Switches() { return Player::Instance()->Settings(); }

void MainSettingsWindow::Load(const IWindowArgs&) {
    const auto& texts = Texts<game::library::ProfileTexts>().mainSettings;
    _title->SetText(texts.title);
    _signInFBButton->SetText(texts.signInFBButton);
    _signOutFBButton->SetText(texts.signOutFBButton);
    _languageButton->SetText(texts.languageButton);
    _helpButton->SetText(texts.supportButton);
    _version->SetText("Version: " + core::OperatingSystem::Info().GameVersion());
    _uid->SetText("User id: " + std::to_string(Switches().Id()));
    _library->SetText(Player::Instance()->GetCurrentLibver());
}

// The switches are read on showing rather than in Load, so they match the state at that moment.
void MainSettingsWindow::BeginShow() {
    Window::BeginShow();
    ShowSwitches();
}

void MainSettingsWindow::ShowSwitches() {
    auto show = [](IconButton& button, const BtnDesign& design, bool on) {
        button.SetSprite(on ? design.enabled : design.disabled);
    };
    show(*_soundSettingsBtn, _soundBtnDesign, Switches().IsSoundsEnabled());
    show(*_musicSettingsBtn, _musicDesignBtn, Switches().IsMusicEnabled());
    const auto& texts = Texts<game::library::ProfileTexts>().mainSettings;
    // The button names what a tap will do, not the present state: with the chat active it offers
    // to disable it.
    _chatButton->SetText(ClanController::Instance()->ChatIsActive() ? texts.disableChat : texts.enableChat);
    // The two buttons are set independently, so where signing in isn't possible and nobody is
    // signed in, neither is seen.
    _signInFBButton->object.SetActive(CanSignIn());
    _signOutFBButton->object.SetActive(IsSignedIn());
}

void MainSettingsWindow::AttachListeners() {
    listeners += _soundSettingsBtn->OnClick.Add([this](auto&) {
        Switches().SetSoundsEnabled(!Switches().IsSoundsEnabled());
        // Read again after the change, so the log names the new state: sound that was on is logged
        // as "soundoff".
        LogTab(Switches().IsSoundsEnabled() ? "soundon" : "soundoff");
        ShowSwitches();
    });
    listeners += _musicSettingsBtn->OnClick.Add([this](auto&) {
        Switches().SetMusicEnabled(!Switches().IsMusicEnabled());
        LogTab(Switches().IsMusicEnabled() ? "musicon" : "masicoff");
        ShowSwitches();
    });
    listeners += _chatButton->OnClick.Add([this](auto&) {
        // The target state is worked out once, before the change, and serves both the controller
        // and the log.
        const bool isActive = !ClanController::Instance()->ChatIsActive();
        ClanController::Instance()->SetChatActive(isActive);
        LogTab(isActive ? "chaton" : "chatoff");
        ShowSwitches();
    });
    // The result is ignored, because ShowSwitches asks for the sign-in state itself; after a
    // failed attempt the buttons simply stay as they were.
    listeners += _signInFBButton->OnClick.Add([this](auto&) { SignIn(While(this, [this](bool) { ShowSwitches(); })); });
    listeners += _signOutFBButton->OnClick.Add([](auto&) { SignOut(); });
    listeners += _languageButton->OnClick.Add([this](auto&) {
        // This window closes first, and the language window is then opened with useQueue false, in
        // direct answer to the tap.
        Close();
        LogTab("language");
        OpenLanguageSettingsWindow(false);
    });
    listeners += _helpButton->OnClick.Add([](auto&) {
        LogTab("support");
        OpenSupportPage();
    });
}

MainSettingsWindow& OpenSettingsWindow(bool useQueue, engine::Object* opener) {
    // Logged on each call, before the window manager is asked, so the entry records the request to
    // open.
    services::GameAnalyticsController::LogEvent(services::SettingsMetaData({.status = "open"}));
    return GameWindowManager::OpenWindow<MainSettingsWindow>("SettingsWindow", IWindowArgs(), useQueue, opener);
}

}  // namespace ui
