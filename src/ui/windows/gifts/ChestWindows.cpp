/*
 * Tells the player about the next chest, by level or by stars. ChestWindow fills the labels and
 * the button and closes on a tap; the two subclasses differ only in GetWords, which picks the
 * texts and puts a number from the chests controller into the description.
 */
#include "ui/windows/gifts/ChestWindows.h"

#include "base/Text.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/GiftTexts.h"
#include "game/player/Player.h"
#include "game/player/progress/ChestsController.h"

namespace ui {

COMPONENT_FIELDS(ChestWindow, Window, _title, _description, _nextBtn)
COMPONENT(ChestForLevelWindow)
COMPONENT(ChestForStarsWindow)

void ChestWindow::Load(const IWindowArgs&) {
    // The words are fetched at loading, so the number doesn't follow later progress while the
    // window is open.
    const Words words = GetWords();
    _title->SetText(words.title);
    _description->SetText(words.description);
    _nextBtn->SetText(words.button);
}

void ChestWindow::AttachListeners() {
    listeners += _nextBtn->OnClick.Add([this](auto&) { Close(); });
}

ChestWindow::Words ChestForLevelWindow::GetWords() {
    const auto& texts = Texts<game::library::GiftTexts>().chestForLevel;
    const int level = game::player::Player::Instance()->Chests()->NearestChestLevelProgress();
    // For level 20, {levelOrder} in the description becomes 20.
    return {texts.title, text::Replace(texts.description, "{levelOrder}", std::to_string(level)), texts.nextBtn};
}

ChestWindow::Words ChestForStarsWindow::GetWords() {
    const auto& texts = Texts<game::library::GiftTexts>().chestForStars;
    const int stars = game::player::Player::Instance()->Chests()->CountStarsForOpenChest();
    return {texts.title, text::Replace(texts.description, "{countStars}", std::to_string(stars)), texts.nextBtn};
}

void OpenChestForLevelWindow() {
    GameWindowManager::OpenWindow<ChestForLevelWindow>("ChestForLevelWindow", IWindowArgs());
}
void OpenChestForStarsWindow() {
    GameWindowManager::OpenWindow<ChestForStarsWindow>("ChestForStarsWindow", IWindowArgs());
}

}  // namespace ui
