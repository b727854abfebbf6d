/*
 * Shows the progress of loading on a bar, then the play and sign-in buttons in a panel that fits
 * the screen's orientation. SetLoadingProcess makes UpdateProgress follow a process until
 * OnLoadingProcessComplete; HideLoadingState then swaps the bar for the buttons. LoadTemplates has
 * to come before that, as it creates the panels. A tap on play runs _externalPlayAction once;
 * while that is empty, the buttons do nothing.
 */
#include "game/app/WelcomeScreen.h"

#include <algorithm>

#include "base/Log.h"
#include "core/Juggler.h"
#include "core/audio/AudioController.h"
#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/texts/OverlayTexts.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/framework/ScreenWatcher.h"

namespace game::app {

COMPONENT(WelcomeScreen, Component, _progressbar, _background, _verticalBackground, _horizontalBackground, _verticalCat,
          _horizontalCat, _verticalLogo, _horizontalLogo, _logos)

void WelcomeScreen::Start() {
    // This subscription turns only the pictures. The buttons have their own, _buttonTurns, which
    // is held only while they are shown.
    listening += ui::ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { OnOrientationChangedMain(); });
    OnOrientationChangedMain();
    if (const auto logo = GetLogo("en"))
        SetLogo(logo);
    else
        logs::Warning("Language \"en\" for WelcomeScreen not found");
}

engine::SpritePtr WelcomeScreen::GetLogo(const std::string& locale) const {
    const auto logo = std::ranges::find(_logos, locale, &Logo::language);
    return logo == _logos.end() ? nullptr : logo->sprite;
}

void WelcomeScreen::SetLogo(const engine::SpritePtr& logo) {
    for (const auto& place : {_verticalLogo, _horizontalLogo}) place->Get<engine::Picture>()->SetSprite(logo);
}

void WelcomeScreen::ChangeLogoFromLocaleForWeb(const std::string& locale) {
    const auto own = GetLogo(locale), logo = own ? own : GetLogo("en");
    // Without a logo in either language, the one on the screen stays.
    if (logo) return SetLogo(logo);
    logs::Warning("ChangeLogoFromLocaleForWeb: Language \"{}\" for WelcomeScreen not found", locale);
}

void WelcomeScreen::OnOrientationChangedMain() {
    const bool isVertical = ui::ScreenWatcher::Instance()->IsVertical();
    _background->SetSprite(isVertical ? _verticalBackground : _horizontalBackground);
    // The cat and the logo exist once for each orientation, and exactly one of each pair is
    // active.
    for (auto& object : {_verticalCat, _verticalLogo}) object->SetActive(isVertical);
    for (auto& object : {_horizontalCat, _horizontalLogo}) object->SetActive(!isVertical);
}

void WelcomeScreen::Show() {
    _tracking = nullptr;
    // The second flag makes the next step of UpdateProgress set the bar at once, so that it
    // doesn't crawl up from an old value.
    _isOpened = _needUpdateProgressBarInstantly = true;
    object.SetActive(true);
    if (!_loadingProcess) _progressbar->SetProgressWithPercent(0, true);
}

void WelcomeScreen::Hide() {
    _tracking = _buttonTurns = nullptr;
    _isOpened = false;
    // _playClick is set only after HideLoadingState has played the intro, so it tells whether
    // there is a clip to unload. It has to be read before the next line clears it.
    if (_playClick) core::AudioController::UnloadClip(*this, true);
    _playClick = _signInClick = nullptr;
    object.SetActive(false);
    _progressbar->KillSizeTween();
}

// ---- The bar

void WelcomeScreen::ShowDownload(uint64_t downloaded, uint64_t total) {
    constexpr double Megabyte = 1024 * 1024;
    // A total of 0, when the size isn't known, would divide by zero below. For 1572864 of 3145728
    // bytes the text is "1.5mb / 3.0mb" and the bar stands at 0.5.
    if (!Instance() || total == 0) return;
    const auto done = static_cast<double>(downloaded), all = static_cast<double>(total);
    ui::WelcomeProgressbar& bar = Instance()->Progressbar();
    bar.SetText(fmt::format("{:.1f}mb / {:.1f}mb", done / Megabyte, all / Megabyte));
    bar.SetProgress(static_cast<float>(done / all), false);
}

void WelcomeScreen::SetLoadingProcess(std::shared_ptr<core::Process> loadingProcess, float from, float to) {
    _loadingProcess = std::move(loadingProcess);
    _from = from;
    _to = to;
    // Lies below any real progress, so the first step passes the test for SmallestStep even at 0.
    // With _framesToWait at 0 that step comes at the first update.
    _lastProgress = -1;
    _framesToWait = 0;
    _tracking = core::Juggler::AddUpdateHandler([this] { UpdateProgress(); });
}

// It moves in visible steps, and never back.
void WelcomeScreen::UpdateProgress() {
    constexpr int FramesBetween = 5;
    constexpr float SmallestStep = 0.002f;
    // After a step the counter stands at 5: four updates return here and the fifth goes on.
    if (--_framesToWait > 0) return;
    _framesToWait = FramesBetween;
    // Maps the process onto its piece of the bar: from 0.4 to 1, a process that is half done gives
    // 0.7.
    const float progress = _from + (_to - _from) * _loadingProcess->GetProgress();
    // Also stops a step back, whose difference is negative. _lastProgress stays as it is, so small
    // gains add up: after 0.7, 0.701 is skipped but 0.703 is shown.
    if (progress - _lastProgress < SmallestStep) return;
    _lastProgress = progress;
    if (_isOpened)
        _progressbar->SetProgressWithPercent(progress, std::exchange(_needUpdateProgressBarInstantly, false));
}

void WelcomeScreen::OnLoadingProcessComplete() {
    // The tracking ends before the process is let go, because UpdateProgress uses _loadingProcess
    // without a test.
    _tracking = nullptr;
    _loadingProcess = nullptr;
    if (_isOpened) _progressbar->SetProgressWithPercent(1, false);
}

// ---- The buttons

void WelcomeScreen::LoadTemplates() {
    auto load = [this](engine::Ref<engine::Object>& part, const char* name) {
        // A second call replaces the parts from the first instead of stacking new ones on them.
        if (part) engine::Destroy(part.Get());
        part = assets::GameAssetsController::Instance()->MainUi()->InstantiateObject(name, &object);
    };
    load(_buttonsPanelHor, "WelcomeScreenButtonsPanelHor");
    load(_buttonsPanelVer, "WelcomeScreenButtonsPanelVer");
    load(_userId, "WelcomeScreenUserId");
}

void WelcomeScreen::SetUserId(uint32_t userId) {
    if (_userId) _userId->GetInChildren<engine::Label>()->SetText(fmt::format("id: {}", userId));
}

void WelcomeScreen::HideLoadingState() {
    core::AudioController::PlayClip(*this, "intro", 1, false, core::AudioController::EType::Sound);
    _progressbar->object.SetActive(false);
    ShowButtons();
}

void WelcomeScreen::ShowButtons() {
    // Also called when signing in fails, to bring the buttons back.
    _buttonTurns =
        ui::ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { OnOrientationChangedButtons(); });
    OnOrientationChangedButtons();
}

void WelcomeScreen::HideButtons() {
    // Without this, turning the screen would show a panel again while the buttons are meant to be
    // hidden.
    _buttonTurns = nullptr;
    for (const auto& panel : {_buttonsPanelVer, _buttonsPanelHor}) panel->SetActive(false);
}

engine::Object& WelcomeScreen::ButtonsPanel() const {
    return ui::ScreenWatcher::Instance()->IsVertical() ? *_buttonsPanelVer : *_buttonsPanelHor;
}

// Runs at each turn of the screen and whenever the buttons are shown. Only the panel that fits is
// filled in and wired; assigning _playClick and _signInClick drops the subscriptions to the other
// panel's buttons.
void WelcomeScreen::OnOrientationChangedButtons() {
    for (const auto& panel : {_buttonsPanelVer, _buttonsPanelHor}) panel->SetActive(panel.Get() == &ButtonsPanel());
    const auto texts = library::Texts<library::OverlayTexts>();
    const auto button = [this](const char* name) -> ui::SimpleTextButton& {
        return *ButtonsPanel().Find(name)->Get<ui::SimpleTextButton>();
    };
    auto &play = button("PlayBtn"), &signIn = button("FBLoginBtn");
    play.object.SetActive(true);
    play.SetText(texts->welcome.playBtn);
    _playClick = play.OnClick.Add([this](auto&) { OnPlayBtnClick(); });
    // isOffered is empty until SetSignIn has been called; the button is hidden then, too.
    signIn.object.SetActive(_signIn.isOffered && _signIn.isOffered());
    signIn.SetText(texts->welcome.fbBtn);
    _signInClick = signIn.OnClick.Add([this](auto&) { BeginSignIn(); });
}

// Who hasn't signed in is asked whether to.
void WelcomeScreen::OnPlayBtnClick() {
    if (IsLeaving()) return;
    services::GameAnalyticsController::LogEvent(services::ClickStartMetaData());
    if (!_signIn.isOffered || !_signIn.isOffered()) return Play();
    // Signing in takes precedence over playing. If the answer is neither, the buttons stay and the
    // player may tap again.
    _signIn.ask(While(this, [this](bool withLogin, bool play) {
        if (withLogin) return BeginSignIn();
        if (!play) return;
        HideButtons();
        Play();
    }));
}

void WelcomeScreen::Play() {
    // The action is taken out before it runs, so IsLeaving is already true while it does and a
    // second tap finds nothing to start.
    if (const core::Action action = std::exchange(_externalPlayAction, {})) action();
}

void WelcomeScreen::BeginSignIn() {
    if (IsLeaving()) return;
    logs::Info("WelcomeOverlay OnSocialBtnClick");
    HideButtons();
    // Only a failure comes back here. _externalPlayAction is untouched, so the play button works
    // again afterwards.
    _signIn.begin(While(this, [this] { ShowButtons(); }));
}

}  // namespace game::app
