#pragma once
#include <optional>

#include "base/Event.h"
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"

namespace match3 {

enum class FinishMechFinishReason {
    PlayerWonRound,
    PlayerWonRoundByHack,  // after the goals were forced complete
    PlayerLostRoundByTurns,
    PlayerLostRoundByTimerBomb,
    PlayerLostRoundByShuffle,
    PlayerLostRoundBySnitch,
    PlayerQuitRound,
};
bool IsVictory(FinishMechFinishReason reason);

class IFinishMechListener {
public:
    virtual ~IFinishMechListener() = default;
    virtual void OnLevelRoundFinished(FinishMechFinishReason finishReason) = 0;
};

// The one place where a round ends: others charge it with a reason, and it tells the listener at the next rest. After
// that the board never rests again.
class FinishMech : public BaseMech, public IStabilityReactMech {
public:
    IFinishMechListener* listener = nullptr;

    void Start() override;
    void Dispose() override;

    bool HasPlayerQuit() const { return _finishReason == FinishMechFinishReason::PlayerQuitRound; }

    void TriggerFinish(FinishMechFinishReason reason);
    void HandleManualExit();

    int StabilityReactPriority() override { return 50; }
    void ReactOnStability() override;

private:
    void HandleMagicTimeEnded();

    Subscriptions _magicTime;
    std::optional<FinishMechFinishReason> _finishReason;
    bool _isChargedForFinish = false;
};

}  // namespace match3
