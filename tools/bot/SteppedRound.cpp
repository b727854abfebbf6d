/*
 * Drives a round by explicit updates: Begin, TryMake and PutBack change the round and then call
 * Run, which updates it until it has ended or awaits the player.
 */
#include "bot/SteppedRound.h"

#include <stdexcept>

#include "match3/core/Level.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechApiStateData.h"
#include "match3/mechs/goal/GoalMech.h"

using namespace match3;

void SteppedRound::Begin(Level& level) {
    constexpr int ManyTurns = 10'000;
    _round.Clear();
    if (int result = _round.Load(&level)) throw std::runtime_error(GetLoadingResultMessageByCode(result));
    Api()->TurnMech->ChangeTurnsCountForDebug(ManyTurns);
    // Comes before Run, so that nothing the first updates report is missed.
    _referee.Attach(Api());
    Run();
}

bool SteppedRound::TryMake(const std::shared_ptr<BaseInputAction>& move) {
    if (!_round.TryTriggerInputAction(move)) return false;
    Run();
    return true;
}

void SteppedRound::PutBack(MechApiStateData& board, const M3Randomizer& random) {
    Api()->AddInstability();
    Api()->LoadState(board);
    Api()->RemoveInstability();
    Run();  // to the rest that this brings
    // Set last, because the run may draw numbers and the next move has to start from the saved
    // generator.
    Api()->Random() = random;
}

int SteppedRound::TurnsSpent() const { return Api()->TurnMech->TurnsCountBalance().CurrentCount(); }
bool SteppedRound::IsWon() const { return Api()->GoalMech->TestAllRoundGoalsCompleted(); }
// A question that waits for an answer counts as a loss, since nobody here answers it.
const char* SteppedRound::LostBy() const { return _referee.end ? NameOf(*_referee.end) : NameOf(_referee.question); }

// In whole steps of the model: where between two steps a move comes decides how tiles fall.
void SteppedRound::Run() {
    constexpr int LongEnough = 60'000;
    // Counted from here, so the limit holds for one run and not for the whole round.
    const int start = _round.PassedTime();
    do {
        _round.Update(LevelRound::UPDATE_STEP_TIME);
        if (_round.PassedTime() - start > LongEnough) throw std::runtime_error("the board doesn't come to rest");
    } while (!HasEnded() && !_referee.AwaitsPlayer(_round));
}
