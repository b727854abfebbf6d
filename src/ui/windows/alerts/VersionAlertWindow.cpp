/*
 * Shows level, stars and hard currency of one saved game, and asks for a word before the choice
 * counts. Load takes what is needed later from the arguments; the button and the Enter key both
 * lead through Validate to Answer(true), while closing the window leads to Answer(false). Answer
 * closes the window first and then tells the caller.
 */
#include "ui/windows/alerts/VersionAlertWindow.h"

#include "base/Text.h"
#include "engine/motion/Frame.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(VersionAlertWindow, Window, _title, _confirmLabel, _starsCount, _lvlCount, _lvlLabel, _hardCount, _okLabel,
          _inputField, _confirmBtn)

int HardCurrencyOf(const game::player::PlayerData& data) {
    // The first entry is taken as the hard currency, whatever comes behind it: counts of 30 and 5
    // give 30.
    const auto& currencies = data.moneyData.currencyCounts;
    return currencies.empty() ? 0 : currencies.front().count;
}

void VersionAlertWindow::Load(const IWindowArgs& args) {
    const auto& alert = dynamic_cast<const VersionAlertWindowArgs&>(args);
    const auto& texts = alert.ResponseControl.window.versionAlert;
    // Callback and words are copied into members because they are used long after Load, when the
    // player answers.
    _callback = alert.InternalCloseCallback;
    _confirmationDictionary = texts.confirmationDictionary;
    _title->SetText(texts.title);
    _confirmLabel->SetText(texts.confirmLabel);
    _okLabel->SetText(texts.okLabel);
    _lvlLabel->SetText(texts.lvlLabel);
    _confirmBtn->SetText(texts.confirmBtn);
    _lvlCount->SetText(std::to_string(alert.PlayerData.levels.currentLevelOrder));
    _starsCount->SetText(std::to_string(alert.PlayerData.levels.totalStars));
    _hardCount->SetText(std::to_string(HardCurrencyOf(alert.PlayerData)));
    Root().SetClosedByHiderClick(false);
}

void VersionAlertWindow::AttachListeners() {
    listeners += _confirmBtn->OnClick.Add([this](auto&) { OnConfirmBtnClick(); });
}

void VersionAlertWindow::LateUpdate() {
    // The state is checked so that Enter does nothing before the window is open or once it is
    // closing.
    if (State() == WindowState::Open && engine::Frame::Instance().input.WentDown(engine::Key::Enter))
        OnConfirmBtnClick();
}

// Upper and lower case don't matter: "YES" matches a listed "Yes". One matching word is enough,
// but it has to be the whole text.
bool VersionAlertWindow::Validate(const std::string& typed) const {
    return _confirmationDictionary.empty() ||  // the server has sent none: nobody could go on
           std::ranges::any_of(_confirmationDictionary,
                               [&](auto& word) { return text::Lower(word) == text::Lower(typed); });
}

void VersionAlertWindow::OnConfirmBtnClick() {
    // A wrong word leaves the window open, and the player can try again.
    if (Validate(_inputField->Text())) Answer(true);
}

void VersionAlertWindow::Answer(bool isConfirmed) {
    // One answer per window: what comes while it is closing, such as a second click, is dropped,
    // so the callback isn't told twice.
    if (Root().State() == WindowState::Closing) return;
    // The copy keeps the callback usable after Close, whatever becomes of the window's members.
    const auto callback = _callback;
    Close();
    callback(isConfirmed);
}

VersionAlertWindow& OpenVersionAlertWindow(const game::shared::InitControlData& responseControl,
                                           const game::player::PlayerData& data, std::function<void(bool)> callback,
                                           bool useQueue) {
    VersionAlertWindow::VersionAlertWindowArgs args;
    args.ResponseControl = responseControl;
    args.PlayerData = data;
    args.InternalCloseCallback = std::move(callback);
    return GameWindowManager::OpenWindow<VersionAlertWindow>("VersionAlertWindow", args, useQueue);
}

}  // namespace ui
