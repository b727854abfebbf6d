// Any level, at any progress, with any tiles.
#include <fmt/format.h>

#include <algorithm>

#include "base/Text.h"
#include "devtools/hud/FormWidget.h"
#include "devtools/hud/TakeStep.h"
#include "game/library/ControlLibrary.h"
#include "game/match3scene/ILevelGame.h"
#include "game/shared/IApp.h"

namespace devtools {
namespace {

using game::library::LevelLibItem;
using game::library::LevelLibrary;

// ---- Which tiles

std::string SeedInUse() {
    // Only a number above 0 is reported as a common seed.
    const int seed = game::player::SessionGameSettings::DebugSetSeed;
    return seed > 0 ? fmt::format("All levels have the seed {}", seed) : "Each level has a seed of its own";
}
void SetSeed(int seed) { game::player::SessionGameSettings::DebugSetSeed = seed; }

Refusal ApplySeed(FormWidget& panel) {
    // Just one int is larger, 2147483647, and it is refused. Numbers of 0 or less pass and are
    // stored as they are; SeedInUse then reports that there is no common seed.
    constexpr int Largest = 2'147'483'646;  // from the next one on each draw would be the same
    const int seed = panel.Number("Seed");
    if (seed > Largest) return fmt::format("A seed is at most {}", Largest);
    SetSeed(seed);
    return {};
}

// The text has no period and is asked for in each frame, so Reset can leave the panel open and its
// effect is seen at once.
const NewTool levelSeed{
    {.name = "LevelSeed",
     .title = "Seed",
     .group = Group::Levels,
     .isVisible = InGame,
     .text = SeedInUse,
     .fields = {{"Seed"}},
     .buttons = {{"Apply", Then::CloseAll, ApplySeed}, {"Reset", Then::Stay, [] { SetSeed(0); }}, Cancel()}}};

// ---- The level for tests

// It stands in no table but for its file.
Refusal StartTestLevel() {
    // Made for this one start, with nothing but its file filled in.
    auto level = std::make_shared<LevelLibItem>();
    level->file = game::library::ControlLibrary::Instance()->Client()->testLevel;
    // Checked before the start: the refusal keeps the panel open and no level is begun.
    if (level->file.empty()) return "The tables have no test level";
    game::match3scene::ILevelGame::Instance()->TryStartLevel({.level = level, .debugMode = true, .disableBg = true});
    return {};
}
const NewTool testLevel{{.name = "TestLevel",
                         .title = "Test level",
                         .group = Group::Levels,
                         .isVisible = OnMap,
                         .text = [] { return "Start the test level?"; },
                         .buttons = {{"Yes", Then::CloseAll, StartTestLevel}, {"No", Then::ClosePanel, [] {}}}}};

// ---- Progress, and any other level

bool goesById = false;  // else by the number on the map

// Has to follow each change of goesById, or the button would name the wrong way of counting.
void ShowWhatNumberIs(FormWidget& panel) { panel.SetButton("Nr", goesById ? "ID" : "Nr"); }

game::library::Row<LevelLibItem> LevelOnMap(int number) {
    const auto& levels = LevelLibrary::Instance()->LevelsByOrder();
    // Numbers on the map begin at 1, and the entry at 0 is never given out. With 4 entries, 1 to 3
    // give a level; 0, 4 and negative numbers give null.
    return number > 0 && static_cast<size_t>(number) < levels.size() ? levels[static_cast<size_t>(number)] : nullptr;
}

Refusal NoSuchLevel(int number) { return fmt::format("There is no level {}", number); }

Refusal SetLevel(FormWidget& panel) {
    const int won = panel.Number("Levels won");
    // Only the last level won has to exist; the one after it isn't checked here.
    if (!LevelOnMap(won)) return NoSuchLevel(won);
    // What isn't a number counts as 0 stars, and 7 becomes 3.
    const int stars = std::clamp(text::ToNumber<int>(panel.Typed("Stars each")).value_or(0), 0, 3);
    // The step wants the level to be played next: 12 levels won with 3 stars each make
    // "level:13:3".
    Refusal refusal = TakeStep("level", won + 1, stars);
    // Only a step that was taken is worth a reload; after a refusal the game goes on as it was.
    if (refusal.empty()) game::shared::IApp::Instance()->TryReloadGame({});
    return refusal;
}

Refusal StartLevel(FormWidget& panel) {
    const int number = panel.Number("Play level");
    // The same number can mean two different levels here. Either way leads to the level's row, and
    // its id is what gets passed on.
    const auto level = goesById ? LevelLibrary::Instance()->GetItem(number) : LevelOnMap(number);
    if (!level) return NoSuchLevel(number);
    game::shared::IApp::Instance()->TryPlayCertainLevel({.levelId = level->id, .debugMode = true});
    return {};
}

const NewTool level{{.name = "Level",
                     .title = "Level",
                     .group = Group::Levels,
                     .isVisible = InGame,
                     .fields = {{"Levels won"}, {"Stars each", "3"}, {"Play level"}},
                     .buttons = {{"Set level", Then::CloseAll, SetLevel},
                                 {"Nr", Then::Stay,
                                  [](FormWidget& panel) {
                                      goesById = !goesById;
                                      ShowWhatNumberIs(panel);
                                  }},
                                 {"Start level", Then::CloseAll, StartLevel},
                                 Cancel()},
                     .onOpen = [](FormWidget& panel) {
                         // The flag outlives the panel, so without this a panel opened again would
                         // still go by ID if that was chosen last.
                         goesById = false;
                         ShowWhatNumberIs(panel);
                     }}};

}  // namespace
}  // namespace devtools
