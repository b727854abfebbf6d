// How a level begins and ends.
#include "ui/windows/level/LevelCompleteWindow.h"
#include "ui/windows/level/LevelQuitWindow.h"
#include "ui/windows/level/RestartLevelWindow.h"
#include "ui/windows/level/StartLevelWindow.h"
#include "windows/Sample.h"

namespace {

// The number is the place in the order of levels. The samples here use places from 2 to 15, so the
// library has to hold at least those.
const auto& Level(int number) { return game::library::LevelLibrary::Instance()->LevelsByOrder()[number]; }

// A sample is given a function without arguments, so what differs between samples is a template
// argument here and below. The second value follows from the level: 2 % 4 is 2, and 15 % 4 is 3.
template <int level>
void Begin() {
    ui::StartLevelWindow& window = ui::OpenStartLevelWindow(Level(level), level % 4, [](bool, const auto&) {});
    if (level != 15) return;
    // Only level 15 shows a chosen booster. It is entered in the list of the base window, which
    // sits on the parent object, and then the slot changes its look; both are needed for the two
    // to agree.
    auto& slot = *window.object.Find("Boosts/Slots/1")->Get<ui::ChooseBoostButton>();
    window.object.Parent()->Get<ui::StartLevelBaseWindow>()->ChosenBoosts().push_back(slot.Boost());
    slot.ChangeState();
}
// As developers start one.
ui::TrialStart Trial(bool isReplay) {
    ui::TrialStart trial{.debugMode = true};
    match3::Replay recorded;
    // The recorded booster reaches the window only with a replay. Otherwise the trial keeps its
    // replay unset and is a plain developer's start.
    recorded.startBoostIds = {match3::StartBoostId::ColorBomb};
    if (isReplay) trial.replay = std::make_shared<match3::Replay>(recorded);
    return trial;
}
template <bool isReplay>
void Try() {
    ui::OpenStartLevelWindow(
        Level(7), 0, [](bool, const auto&) {}, false, nullptr, 0, Trial(isReplay));
}
template <bool isReplay>
void LoseTrial() {
    ui::OpenRestartLevelWindow(
        Level(7), [](bool, const auto&) {}, 0, Trial(isReplay));
}
// Each number of stars gets a level of its own: 1, 2 and 3 stars go with levels 10, 11 and 12.
template <int stars>
void Win() {
    ui::OpenLevelCompleteWindow(Level(9 + stars), stars, [](bool, bool) {});
}
// A developer's win is shown without stars.
void WinTrial() {
    ui::OpenLevelCompleteWindow(
        Level(7), 0, [](bool, bool) {}, true, 0, true);
}
template <int endlessMinutes>
void Lose() {
    // The lives are set before the window opens, so that it finds them when it is built. Zero
    // endless minutes leave the four lives as they are counted; 30 make them endless.
    windows::SetLives(4, endlessMinutes);
    ui::OpenRestartLevelWindow(Level(12), [](bool, const auto&) {});
}
template <int endlessMinutes>
void Leave() {
    // Set anew here too, since a sample opened earlier may have left endless lives behind.
    windows::SetLives(4, endlessMinutes);
    ui::OpenLevelQuitWindow({});
}

const windows::Sample aroundLevels[] = {{"StartLevelWindow", Begin<2>},
                                        {"StartLevelWindow with a booster", Begin<15>},
                                        {"StartLevelWindow of a developer", Try<false>},
                                        {"StartLevelWindow of a replay", Try<true>},
                                        {"LevelCompleteWindow with a star", Win<1>},
                                        {"LevelCompleteWindow with two stars", Win<2>},
                                        {"LevelCompleteWindow with all stars", Win<3>},
                                        {"LevelCompleteWindow of a developer", WinTrial},
                                        {"RestartLevelWindow", Lose<0>},
                                        {"RestartLevelWindow with endless lives", Lose<30>},
                                        {"RestartLevelWindow of a developer", LoseTrial<false>},
                                        {"RestartLevelWindow of a replay", LoseTrial<true>},
                                        {"LevelQuitWindow", Leave<0>},
                                        {"LevelQuitWindow with endless lives", Leave<90>}};

}  // namespace
