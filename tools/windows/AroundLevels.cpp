// How a level begins and ends.
#include "ui/windows/level/LevelCompleteWindow.h"
#include "ui/windows/level/LevelQuitWindow.h"
#include "ui/windows/level/RestartLevelWindow.h"
#include "ui/windows/level/StartLevelWindow.h"
#include "windows/Sample.h"

namespace {

const auto& Level(int number) { return game::library::LevelLibrary::Instance()->LevelsByOrder()[number]; }

template <int level>
void Begin() {
    ui::StartLevelWindow& window = ui::OpenStartLevelWindow(Level(level), level % 4, [](bool, const auto&) {});
    if (level != 15) return;
    auto& slot = *window.object.Find("Boosts/Slots/1")->Get<ui::ChooseBoostButton>();
    window.object.Parent()->Get<ui::StartLevelBaseWindow>()->ChosenBoosts().push_back(slot.Boost());
    slot.ChangeState();
}
// As developers start one.
void Try(bool isReplay) {
    ui::StartLevelWindow::StartLevelWindowArgs args;
    args.Level = Level(7);
    args.InternalCloseCallback = [](bool, const auto&) {};
    args.Trial.debugMode = true;
    match3::Replay recorded;
    recorded.startBoostIds = {match3::StartBoostId::ColorBomb};
    if (isReplay) args.Trial.replay = std::make_shared<match3::Replay>(recorded);
    ui::OpenStartLevelWindow(args);
}
template <int stars>
void Win() {
    ui::OpenLevelCompleteWindow(Level(9 + stars), stars, [](bool, bool) {});
}
template <int endlessMinutes>
void Lose() {
    windows::SetLives(4, endlessMinutes);
    ui::OpenRestartLevelWindow(Level(12), [](bool, const auto&) {});
}
template <int endlessMinutes>
void Leave() {
    windows::SetLives(4, endlessMinutes);
    ui::OpenLevelQuitWindow({});
}

const windows::Sample samples[] = {{"StartLevelWindow", Begin<2>},
                                   {"StartLevelWindow with a booster", Begin<15>},
                                   {"StartLevelWindow of a developer", [] { Try(false); }},
                                   {"StartLevelWindow of a replay", [] { Try(true); }},
                                   {"LevelCompleteWindow with a star", Win<1>},
                                   {"LevelCompleteWindow with two stars", Win<2>},
                                   {"LevelCompleteWindow with all stars", Win<3>},
                                   {"RestartLevelWindow", Lose<0>},
                                   {"RestartLevelWindow with endless lives", Lose<30>},
                                   {"LevelQuitWindow", Leave<0>},
                                   {"LevelQuitWindow with endless lives", Leave<90>}};

}  // namespace
