// The choice between two saved games. Its texts come from the server.
#include "game/library/texts/AlertTexts.h"
#include "ui/windows/alerts/VersionAlertWindow.h"
#include "ui/windows/alerts/VersionControlWindow.h"
#include "windows/Sample.h"

namespace {

// Tells the language by the loaded confirm text, so the texts must be loaded before this is
// called. Any language but Russian gets the English words.
game::shared::InitControlData Texts() {
    const bool isRussian = game::library::Texts<game::library::AlertTexts>()->confirm.confirm == "Да";
    game::shared::InitControlData texts;
    if (isRussian) {
        texts.window.versionControl = {"Две игры",
                                       "Слева: игра на этом устройстве. Справа: игра на сервере. С какой продолжить?",
                                       "Выбрать", "Дата: ", "Уровень"};
        // The list at the end holds the word that the player has to type, so it must agree with
        // the word that the message asks for, here and in the English texts.
        texts.window.versionAlert = {
            "Точно?", "Другая игра исчезнет. Чтобы продолжить, напиши: да", "", "", "Готово", "Уровень", {"да"}};
    } else {
        texts.window.versionControl = {
            "Two games", "Left: the one on this device. Right: the one on the server. Which do you want to continue?",
            "Choose", "Date: ", "Level"};
        texts.window.versionAlert = {
            "Are you sure?", "The other game will be gone. Type yes to go on.", "", "", "Done", "Level", {"yes"}};
    }
    return texts;
}

// Makes a saved game from level and keys; the stars follow from the level, so level 17 has 2 * 17
// + 3 = 37 and level 42 has 87. Both games carry the same stamp.
game::player::PlayerData Game(uint32_t level, int keys) {
    game::player::PlayerData data{.stamp = 1764000000};
    data.levels.currentLevelOrder = level;
    data.levels.totalStars = 2 * level + 3;
    data.moneyData.currencyCounts[0].count = keys;
    return data;
}

// The time passed after the two games is 1,000,000 seconds past their stamp, about eleven and a
// half days, so the two dates differ visibly. The empty callbacks let a choice be made without any
// game being replaced.
const windows::Sample versionWindows[] = {
    {"VersionControlWindow",
     [] { ui::OpenVersionControlWindow(Texts(), Game(17, 120), Game(42, 1205), 1765000000, [](bool) {}); }, nullptr},
    {"VersionAlertWindow", [] { ui::OpenVersionAlertWindow(Texts(), Game(42, 1205), [](bool) {}); }}};

}  // namespace
