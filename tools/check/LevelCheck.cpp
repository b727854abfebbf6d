/*
 * Tests a level's text in two stages and throws a std::runtime_error with the complaint at the
 * first failure: CheckBoard imports it and looks at its settings, then CheckIsEverWon has it
 * played.
 */
#include "check/LevelCheck.h"

#include <algorithm>
#include <stdexcept>

#include "bot/Judge.h"
#include "match3/core/Level.h"
#include "match3/core/LevelImporter.h"
#include "match3/mechs/board/BoardLevelMech.h"
#include "match3/mechs/bubble/BubbleMech.h"
#include "match3/mechs/shell/ShellMech.h"
#include "match3/mechs/timerbomb/TimerBombMech.h"

using namespace match3;

static void Require(bool isSo, const char* complaint) {
    if (!isSo) throw std::runtime_error(complaint);
}

static void CheckBoard(const std::string& text) {
    constexpr int LongestSide = 9;  // that the camera sees
    constexpr int ShellPictures = 2;
    Level level;
    level.Import(JsonLevelImporter(text, "level"));
    const GridRect& area = level.GetMech<BoardLevelMech>()->Area;
    Require(std::max(area.rowCount, area.colCount) <= LongestSide, "the board is larger than 9 by 9");
    // The pointer may be null: a level without shells has nothing to check here, and the same goes
    // for bubbles and timer bombs below.
    if (auto* data = level.GetMech<ShellLevelMech>(true))
        Require(std::ranges::all_of(data->Shells, [](auto& shell) { return shell.Level <= ShellPictures; }),
                "a shell has more than two layers");
    if (auto* data = level.GetMech<BubbleLevelMech>(true))
        Require(data->BubbleLevel > 0, "bubbles want lvl: there are none without");
    if (auto* data = level.GetMech<TimerBombLevelMech>(true))
        Require(data->DefaultTimer > 0, "timer bombs want gen.timer: who buys a rescue would lose again at once");
}

static void CheckIsEverWon(const std::string& text) {
    constexpr int RoundCount = 20;
    Judge judge(text);
    // One win is enough, so an easy level may cost a single game; a level is refused after the
    // seeds 1 to 20 are all lost.
    for (int seed = 1; seed <= RoundCount; ++seed)
        if (judge.Play(seed, Judge::Player::Careful).IsWon()) return;
    throw std::runtime_error("too hard: even a careful player never wins");
}

void CheckLevel(const std::string& text) {
    // Comes first, as it needs no playing and its complaint names the exact setting.
    CheckBoard(text);
    CheckIsEverWon(text);
}
