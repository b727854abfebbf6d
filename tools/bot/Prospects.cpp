/*
 * Rates a board with one number, higher being better, so that moves can be compared by what they
 * leave behind. ProspectsOf subtracts the hits that obstacles still need and the alarm of bombs
 * and snitches, then adds the progress of the goals and the worth of special tiles. It only reads
 * the round, and mechs that the level lacks count as 0.
 */
#include "bot/Prospects.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/bubble/BubbleMech.h"
#include "match3/mechs/chain/ChainMech.h"
#include "match3/mechs/chest/ChestMech.h"
#include "match3/mechs/dirt/DirtMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/mouse/MouseMech.h"
#include "match3/mechs/shell/ShellMech.h"
#include "match3/mechs/snitch/SnitchMech.h"
#include "match3/mechs/tablet/TabletMech.h"
#include "match3/mechs/timerbomb/TimerBombMech.h"

using namespace match3;

namespace {

// ---- What is still to be broken, hit by hit, and what threatens

template <class Layers>
int SumOf(const Layers& layers) {
    int sum = 0;
    for (auto& [place, count] : layers) sum += count;
    return sum;
}

// A chain counts as one hit per cell; the elements below add up their levels.
int LeftOf(const ChainMech& mech) { return static_cast<int>(mech.ChainElementCells().size()); }
int LeftOf(const ChestMech& mech) { return SumOf(mech.chestLevelsByCell()); }
int LeftOf(const DirtMech& mech) { return SumOf(mech.elementLevelsByCell()); }
int LeftOf(const TabletMech& mech) { return SumOf(mech.tabletLevelsByCell()); }
int LeftOf(const BubbleMech& mech) { return SumOf(mech.BubbleLevelsByTile()); }

int LeftOf(const ShellMech& mech) {
    int sum = 0;
    for (auto& [cell, shell] : mech.shellsByCell()) sum += shell.level;
    return sum;
}

int LeftOf(const MouseMech& mech) {  // the cells that they still have to walk
    int sum = 0;
    // Only columns count: from column 2 to a receiver in column 6 there are 4 cells to go. A mouse
    // without a receiver adds nothing.
    for (auto& mouse : mech.mouses())
        if (mouse->receiverCell) sum += mouse->receiverCell->Pos().col - mouse->stayCell->Pos().col;
    return sum;
}

// Whole division makes the alarm rise steeply near the end: 6 for one turn left, 3 for two, 2 for
// three, 1 for four to six, and 0 beyond. Zero or less counts as one turn.
int Alarm(int turnsLeft) { return 6 / std::max(turnsLeft, 1); }

int LeftOf(const TimerBombMech& mech) {
    int sum = 0;
    for (const TimerBombTile* bomb : mech.Tiles()) sum += Alarm(bomb->timer);
    return sum;
}

int LeftOf(const SnitchMech& mech) {
    int sum = 0;
    for (const SnitchTile* snitch : mech.Snitches()) sum += Alarm(mech.GetEstimatedLiftCountTillFatalLifting(snitch));
    return sum;
}

template <class... Mechs>
int LeftOfAll(MechApi* api) {
    auto left = [](auto* mech) { return mech ? LeftOf(*mech) : 0; };
    return (left(api->FindMech<Mechs>()) + ...);
}

// ---- Tiles

float WorthOf(const Tile* tile) {
    switch (tile->ParentMech->Id()) {
        case MechId::LINE:
        case MechId::COIN: return 1;
        case MechId::BOMB: return 1.5f;
        case MechId::COLOR_BOMB:
        case MechId::CAT_BOMB: return 3;
        // Worth more with each row: 4 in row 8. This rewards moves that bring runes there.
        case MechId::RUNE: return 0.5f * static_cast<float>(tile->fixedCell->Pos().row);
        default: return 0;
    }
}

// Boost tiles that a goal wants, once they are there, are more than half the way.
float ShareDone(MechApi* api, const Goal& goal) {
    const auto* mech = dynamic_cast<const BaseMech*>(goal.ProviderMech);
    const bool wantsBoostTiles =
        mech == api->FindMech<BaseMech>(MechId::LINE) || mech == api->FindMech<BaseMech>(MechId::BOMB);
    const auto made = std::ranges::count_if(api->BoardTiles(), [mech](auto* tile) { return tile->ParentMech == mech; });
    // No more tiles count than the goal still lacks. With 4 of 10 lines done and 3 line tiles on
    // the board, the share is (4 + 0.6 * 3) / 10 = 0.58.
    const int waiting = wantsBoostTiles ? std::min(static_cast<int>(made), goal.Progress.LeftCount()) : 0;
    return (static_cast<float>(goal.Progress.CurrentCount()) + 0.6f * static_cast<float>(waiting)) /
           static_cast<float>(goal.Progress.TotalCount());
}

}  // namespace

float ProspectsOf(MechApi* api) {
    constexpr float GoalWorth = 60;  // of a hit, or of a line
    float prospects = -static_cast<float>(LeftOfAll<ChainMech, ChestMech, DirtMech, TabletMech, BubbleMech, ShellMech,
                                                    MouseMech, TimerBombMech, SnitchMech>(api));
    // One step of a goal of 20 is worth 60 / 20 = 3 hits. The cap keeps an overfulfilled goal from
    // making up for another.
    for (const Goal& goal : api->GoalMech->RoundGoals()) prospects += GoalWorth * std::min(ShareDone(api, goal), 1.f);
    for (const Tile* tile : api->BoardTiles()) prospects += WorthOf(tile);
    return prospects;
}
