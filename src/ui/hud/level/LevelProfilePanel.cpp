/*
 * Picks the cat's animation when the board comes to rest. A changed number of turns leads from
 * OnSystemSetStable to GetTurnResultEmotion, which weighs the nearest defeat, the turns left and
 * the best moves, and ShowAnim then looks up a clip for the result. The clip that is playing
 * serves as state too: a new mood is taken up only from idle, and delight is refused during
 * goAway.
 */
#include "ui/hud/level/LevelProfilePanel.h"

#include <algorithm>
#include <limits>

#include "engine/scene/Fields.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/match/MatchType.h"
#include "match3/mechs/snitch/SnitchMech.h"
#include "match3/mechs/timerbomb/TimerBombMech.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/hud/level/CurrentRound.h"

namespace ui {

COMPONENT(LevelProfilePanel, Panel, _animator, Bg)

using AnimType = LevelProfilePanel::AnimType;

void LevelProfilePanel::ShowAnim(AnimType type) {
    // Playing() is compared with "goAway" and "idle" elsewhere in this code, so those names must
    // change together with this table.
    static constexpr std::pair<AnimType, const char*> Clips[] = {{AnimType::Default, "default"},
                                                                 {AnimType::Idle, "idle"},
                                                                 {AnimType::Delight, "delight"},
                                                                 {AnimType::GoAwayHide, "goAway"},
                                                                 {AnimType::GoAwayShow, "comeBack"}};
    if (type == AnimType::Delight && _animator->Playing() == "goAway") return;  // there is nobody
    for (const auto& [shown, clip] : Clips)
        if (shown == type) _animator->Play(clip);
}

void LevelProfilePanel::AttachListeners() {
    listeners += game::match3scene::LevelRoundView::Instance()->OnSystemSetStable.Add([this] { OnSystemSetStable(); });
}

void LevelProfilePanel::OnSystemSetStable() {
    const int left = CurrentRound().TurnMech->TurnsCountBalance().LeftCount();
    // The new count is stored and compared in one step. The board can come to rest without a turn
    // being spent, and the mood and the snitch mark then stay as they are.
    if (std::exchange(_turnsCount, left) == left) return;
    if (_animator->Playing() == "idle") ShowAnim(GetTurnResultEmotion());  // else it is still glad
    NeedShowSnitchBorn = false;
}

// The turns until the level is lost, by a bomb or by a snitch that gets away.
static int TurnsTillFailure() {
    // With neither bombs nor snitches in the round the result stays the largest int, which reads
    // as no threat.
    const match3::LevelRound& round = *game::match3scene::Match3Scene::Instance()->LevelRound();
    int soonest = std::numeric_limits<int>::max();
    if (const auto* bombs = round.FindMech<match3::TimerBombMech>())
        for (const match3::TimerBombTile* bomb : bombs->Tiles()) soonest = std::min(soonest, bomb->timer);
    if (const auto* mech = round.FindMech<match3::SnitchMech>())
        for (const match3::SnitchTile* snitch : mech->Snitches()) {
            const int lifts =
                mech->GetEstimatedLiftCountTillFatalLifting(snitch);  // the largest number if it is buried
            // A snitch with 0 lifts to spare is lost on the next turn, hence the 1 added: with a
            // bomb at 3 and a snitch at 1 the result is 2. A buried snitch never passes the
            // comparison, so the addition can't overflow.
            if (lifts < soonest) soonest = lifts + 1;
        }
    return soonest;
}

AnimType LevelProfilePanel::GetTurnResultEmotion() {
    constexpr int Soon = 4;
    const match3::MechApi& round = CurrentRound();
    const int failure = TurnsTillFailure();
    // The order is the priority. A failure in 1 turn gives Unhappy and in 2 or 3 gives FearBomb;
    // only without such a threat do 3 turns left give Sadness, while 4 don't.
    if (failure == 1) return AnimType::Unhappy;
    if (failure < Soon) return AnimType::FearBomb;
    if (round.TurnMech->TurnsCountBalance().LeftCount() < Soon) return AnimType::Sadness;
    // Types are compared by address, and one best move that is not a plain row of three is enough.
    if (std::ranges::any_of(round.MatchMech->GetBestAvailableMoves(),
                            [](auto& move) { return move.type != &match3::Row3MatchType; }))
        return AnimType::Curiosity;
    return NeedShowSnitchBorn ? AnimType::Snitch : AnimType::Default;
}

}  // namespace ui
