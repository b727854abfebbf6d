#pragma once
#include <memory>
#include <vector>

#include "base/Event.h"
#include "base/InstanceOf.h"
#include "game/match3scene/ScoreController.h"
#include "game/match3scene/board/BoardView.h"
#include "game/match3scene/round/HintController.h"
#include "game/match3scene/round/MechView.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/boost/RevertTurnBoost.h"

namespace game::match3scene {

// All that is seen of a round: the board, its tiles, and a view for each mechanic that has one. Made once with the
// scene, loaded for each level.
class LevelRoundView final : public match3::IMechApiListener, public match3::IRevertTurnBoostListener {
public:
    static LevelRoundView* Instance() { return InstanceOf<LevelRoundView>::Current(); }

    Life life;
    Event<> OnSystemSetStable;
    Event<> OnSystemSetUnstable;
    Event<> OnRevertTurnsDone;

    void Load();
    void Clear();  // clears what the level has left, also after a Load that failed

    // The scene's own lock of the board. An open window locks it too.
    void ActivateInteractions();
    void DeactivateInteractions();

    template <class T>
    T* GetMechView() const {
        for (auto& view : _mechViews)
            if (T* found = dynamic_cast<T*>(view.get())) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetMechViewsOfType() const {
        std::vector<T*> found;
        for (auto& view : _mechViews)
            if (T* one = dynamic_cast<T*>(view.get())) found.push_back(one);
        return found;
    }
    BaseMechView* GetMechViewByMech(const match3::BaseMech* mech) const;
    // The cell at that place; null outside the board.
    match3::BoardCell* GetBoardCell(const match3::GridCell& pos) const;
    HintController& Hints() { return _hintController; }
    ScoreController Score;

private:
    void OnSystemBecomeStable() override;
    void OnSystemBecomeUnstable() override;
    void OnRevertTurnIsAboutToApply() override;
    void OnRevertTurnApplied() override;
    void CheckInputGate();
    void StartMusic();

    InstanceOf<LevelRoundView> _instance{this};
    BoardView _boardView;
    std::vector<std::unique_ptr<BaseMechView>> _mechViews;  // in the order of the round's mechs
    match3::LevelRound* _levelRound = nullptr;
    HintController _hintController;
    engine::Tween _music;  // starts the music once the sound of the start is over
    bool _lockedForMethods = false;
    Subscriptions _windows;
};

}  // namespace game::match3scene
