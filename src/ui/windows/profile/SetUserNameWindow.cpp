/*
 * Asks the player for a nickname and stores one as the window goes. The root picks a proposal into
 * progressName; the window on it shows that in its field and writes each change back to the root,
 * so what was typed outlives a turn of the screen. The button, Enter and Close() all lead to
 * ApplyUserName, which stores the name, tells SaveAndCloseEvent and then closes.
 */
#include "ui/windows/profile/SetUserNameWindow.h"

#include "base/TypedText.h"
#include "engine/Random.h"
#include "engine/motion/Frame.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/texts/ProfileTexts.h"
#include "game/meta/profile/MyDataController.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/shared/ITutorial.h"

namespace ui {

using game::library::ControlLibrary;
using game::meta::MyDataController;

COMPONENT(SetUserNameBaseWindow)
COMPONENT(SetUserNameWindow, Window, _userNameTitle, _title, _inputField, _saveBtn, _background)

static std::string AnyName() {
    const auto& names = ControlLibrary::Instance()->Client()->defaultUserNames;
    // An empty list gives an empty name, as there is nothing to draw an index from.
    if (names.empty()) return {};
    return names[static_cast<size_t>(engine::random::Below(static_cast<int>(names.size())))];
}

void SetUserNameBaseWindow::Load(const IWindowArgs& args) {
    const MyDataController& me = *MyDataController::Instance();
    progressName = me.NickNameIsSet() ? me.Nickname() : AnyName();
    TypedNameWindow::Load(args);
}

void SetUserNameBaseWindow::PerformOpened() {
    TypedNameWindow::PerformOpened();
    game::shared::ITutorial::Instance().ActivateTrigger(game::shared::TutorialTrigger::SetUserNameWindowOpen);
}

bool SetUserNameWindow::IsWantsToOpen() {
    // The level has to be strictly above the required one: with 5 required, order 5 is not enough
    // and 6 is.
    return !MyDataController::Instance()->SetNickNameWindowIsShowedOneTime() &&
           game::player::Player::Instance()->Levels()->CurrentLevelOrder() >
               ControlLibrary::Instance()->Client()->userNameWindowRequiredLevelNum;
}

void SetUserNameWindow::Load(const IWindowArgs& args) {
    const auto& texts = dynamic_cast<const SetUserNameWindowArgs&>(args);
    _title->SetText(texts.Title);
    _userNameTitle->SetText(texts.UserNameTitle);
    _saveBtn->SetText(texts.SaveButton);
    _inputField->SetLimit(MyDataController::LONGEST_NAME);
    // Marked at loading, not at saving, so IsWantsToOpen says no from here on.
    MyDataController::Instance()->SetSetNickNameWindowIsShowedOneTime(true);
}

void SetUserNameWindow::BeginShow() {
    Window::BeginShow();
    // A copy goes in, because the OnChanged listener assigns to progressName: the text must not
    // change under SetText if that fires the event.
    _inputField->SetText(std::string(Name().progressName));
    // Whoever was typing when the screen turned can go on without touching the field again.
    if (Name().setNameInProgress) _inputField->Select();
}

void SetUserNameWindow::AttachListeners() {
    listeners += _saveBtn->OnClick.Add([this](auto&) { ApplyUserName(); });
    listeners += _inputField->OnSelect.Add([this] { Name().setNameInProgress = true; });
    listeners += _inputField->OnChanged.Add([this](const std::string& typed) { Name().progressName = typed; });
    listeners += _inputField->OnEndEdit.Add([this](const std::string&) { Name().setNameInProgress = false; });
}

void SetUserNameWindow::LateUpdate() {
    if (State() == WindowState::Open && engine::Frame::Instance().input.WentDown(engine::Key::Enter)) ApplyUserName();
}

void SetUserNameWindow::ApplyUserName() {
    if (!Root().IsShown()) return;
    MyDataController& me = *MyDataController::Instance();
    const std::string typed = text::OfPlayer(_inputField->Text(), MyDataController::LONGEST_NAME);
    // If nothing is left of the typed text, a default name is drawn instead.
    me.SetNickname(typed.empty() ? AnyName() : typed);
    me.SetNickNameIsSet(true);
    SaveAndCloseEvent();
    // The base is named outright, since this class's own Close() only leads back here.
    Window::Close();
}

SetUserNameWindow& OpenSetUserNameWindow(core::Action onClosed, bool useQueue, engine::Object* opener) {
    const auto& texts = game::library::Texts<game::library::ProfileTexts>()->setUserName;
    SetUserNameWindow::SetUserNameWindowArgs args;
    args.Title = texts.title;
    args.UserNameTitle = texts.userNameTitle;
    args.SaveButton = texts.saveButton;
    args.CloseCallback = std::move(onClosed);
    return GameWindowManager::OpenWindow<SetUserNameWindow>("SetUserNameWindow", args, useQueue, opener);
}

}  // namespace ui
