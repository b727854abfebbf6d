/*
 * Asks a question and runs the action that belongs to the answer. The openers fill the same
 * arguments and differ in texts, colour and the name of the window. Load keeps both actions, and
 * either button ends in Answer, as does the cross when it stands for cancel.
 */
#include "ui/windows/alerts/ConfirmWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/AlertTexts.h"
#include "game/library/texts/LevelTexts.h"

namespace ui {

COMPONENT(ConfirmWindow, Window, _title, _description, _confirmBtn, _cancelBtn, _redBtnSprite)

void ConfirmWindow::Load(const IWindowArgs& args) {
    const auto& question = dynamic_cast<const ConfirmWindowArgs&>(args);
    const auto& usual = Texts<game::library::AlertTexts>().confirm;
    // The app quit window, for one, gives only a description, so its title and both buttons get
    // the usual words.
    auto choose = [](const std::string& given, const std::string& usual) { return given.empty() ? usual : given; };
    _title->SetText(choose(question.Title, usual.title));
    _description->SetText(choose(question.Description, usual.description));
    _confirmBtn->SetText(choose(question.ConfirmButton, usual.confirm));
    _cancelBtn->SetText(choose(question.CancelButton, usual.cancel));
    if (question.RedConfirmButton) _confirmBtn->object.Get<engine::Picture>()->SetSprite(_redBtnSprite);
    // Copied, because the player may answer long after the arguments are gone.
    _onConfirmClick = question.OnConfirmClick;
    _onCancelClick = question.OnCancelClick;
    Root().SetClosedByHiderClick(false);
}

void ConfirmWindow::AttachListeners() {
    listeners += _confirmBtn->OnClick.Add([this](auto&) { Answer(_onConfirmClick); });
    listeners += _cancelBtn->OnClick.Add([this](auto&) { Answer(_onCancelClick); });
}

bool ConfirmWindow::PressCross() {
    // With a cancel action, "no" does something of its own, so the cross must not choose it and
    // nothing happens. Without one the cross counts as a click on the cancel button. The result is
    // true in both cases.
    if (!_onCancelClick) _cancelBtn->ManualClick();
    return true;
}

void ConfirmWindow::Answer(const core::Action& answer) {
    // Closes first, so that an action which opens another window finds this one already closing.
    // An answer without an action just closes.
    Close();
    if (answer) answer();
}

ConfirmWindow& OpenConfirmWindow(const ConfirmWindow::ConfirmWindowArgs& args, bool useQueue, engine::Object* opener) {
    return GameWindowManager::OpenWindow<ConfirmWindow>("ConfirmWindow", args, useQueue, opener);
}

ConfirmWindow& OpenAppQuitWindow(core::Action onConfirmed, core::Action onCanceled, bool useQueue) {
    ConfirmWindow::ConfirmWindowArgs args;
    args.Description = game::library::Texts<game::library::LevelTexts>()->quit.description;
    args.OnConfirmClick = std::move(onConfirmed);
    args.OnCancelClick = std::move(onCanceled);
    return GameWindowManager::OpenWindow<ConfirmWindow>("AppQuitWindow", args, useQueue);
}

ConfirmWindow& OpenOutOfTurnsConfirmWindow(bool takesLife, core::Action onConfirmed, core::Action onCanceled,
                                           bool useQueue) {
    const auto& texts = game::library::Texts<game::library::LevelTexts>()->outOfTurns.confirmWindow;
    ConfirmWindow::ConfirmWindowArgs args;
    args.Title = texts.title;
    // The flag only picks the question; taking the life isn't done here.
    args.Description = takesLife ? texts.questionWithLife : texts.question;
    args.ConfirmButton = texts.apply;
    args.CancelButton = texts.cancel;
    args.RedConfirmButton = true;
    args.OnConfirmClick = std::move(onConfirmed);
    args.OnCancelClick = std::move(onCanceled);
    return GameWindowManager::OpenWindow<ConfirmWindow>("OutOfTurnsConfirmWindow", args, useQueue);
}

}  // namespace ui
